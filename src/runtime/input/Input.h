#pragma once

#include "runtime/display/Stage.h"
#include "runtime/input/KeyEvent.h"
#include "runtime/input/PointerEvent.h"

#include <map>
#include <optional>

/// A node with text that the player can write or select. Its answer to a press, key or wheel comes after the
/// event's listeners, and not if one of them prevented the default.
class TextInput {
public:
    virtual ~TextInput() = default;
    /// Whether it answers at all: a press then gives it the focus.
    virtual bool takesFocus() const = 0;
    virtual void focusIn() = 0;
    virtual void focusOut() = 0;
    virtual void typeText(const QString& text) = 0;
    virtual void pressKey(const KeyEvent& key) = 0;
    /// Moves the caret there; `extend` selects the text on the way.
    virtual void pressText(QPointF stagePosition, bool extend) = 0;
    /// Selects the word there. Extending it adds whole words.
    virtual void pressWord(QPointF stagePosition) = 0;
    virtual void turnText(int notches) = 0;
};

/// A second tree below the stage, which gets what no listener of the stage's own nodes has stopped.
class TouchReceiver {
public:
    enum class Phase { Hover, Begin, Move, End };
    virtual ~TouchReceiver() = default;
    /// A finger that was taken away ends `PointerEvent::NOWHERE`.
    virtual void touch(Phase phase, int finger, QPointF stagePosition, bool shift) = 0;
};

/// Turns what mouse, fingers and keyboard do into events of the stage's nodes. The window and the tests feed
/// it.
class Input : public Object {
public:
    /// `Mouse`: mouse and first finger raise the mouse family. `Touch`: a finger raises the touch family,
    /// then the mouse family.
    enum class Mode { Mouse, Touch };

    explicit Input(Stage& stage);

    static constexpr int MOUSE = 0;
    void press(QPointF position, int finger = MOUSE, bool shift = false);
    void move(QPointF position, int finger = MOUSE, bool shift = false);
    void release(QPointF position, int finger = MOUSE, bool shift = false);
    /// The system has taken the finger away, for a gesture of its own. What it held is let go; nothing is
    /// tapped, and nothing dropped on anything.
    void cancel(int finger);
    void turnWheel(QPointF position, int notches);
    /// To the stage's listeners and the node that has the focus.
    void key(KeyEvent& event);
    /// A held key repeats in texts only; no listener hears of it.
    void repeatKey(const KeyEvent& event);
    void type(const QString& text);

    Mode mode() const { return m_mode; }
    void setMode(Mode mode) { m_mode = mode; }
    /// Whether fingers raise the mouse family too in touch mode. Switching it off never swallows a release.
    void setMapsTouchToMouse(bool on) { m_mapsTouchToMouse = on; }

    /// Of the mouse, or of the first finger; the others don't count.
    QPointF position() const { return m_mousePosition; }
    QPointF positionIn(const Node& node) const { return node.toLocal(m_mousePosition); }
    /// The topmost node below the mouse.
    Ref<Node> hovered() const { return m_hovered[int(Family::Mouse)].lock(); }

    /// The node that typed text goes to; none takes the focus away.
    void setFocus(const Ref<Node>& node);
    Ref<Node> focus() const { return m_focus.lock(); }

    /// The node follows the mouse or the first finger until `stopDrag`, held inside a rectangle of its
    /// parent. Either its origin lies on the pointer, or it keeps the place where it was grabbed.
    void startDrag(const Ref<Node>& node, bool originOnPointer = false, std::optional<QRectF> limits = {});
    void stopDrag() { m_dragged = nullptr; }

    void setReceiver(const Ref<TouchReceiver>& receiver) { m_receiver = receiver; }

    /// The priority with which the second tree listens at the stage: below all that the game installs.
    static constexpr int RECEIVER_PRIORITY = -1000;

private:
    struct Press {
        Weak<Node> target;
        uint64_t tap = 0;
        bool mouse = false; // the mouse family was told of it
    };
    struct Click {
        Weak<Node> target;
        QPointF position;
        double time = 0;
    };
    enum class Family { Mouse, Touch };

    void notice(QPointF position, int finger, bool shift);
    void end(int finger, const Ref<Node>& target);
    Ref<Node> nodeAt(QPointF position);
    Ref<PointerEvent> event(const QString& type, int finger, bool bubbles = true);
    /// False if a listener prevented the default.
    bool pass(const QString& type, const Ref<Node>& target, int finger, uint64_t tap);
    void hover(Family family, const Ref<Node>& target, int finger);
    void forward(PointerEvent& event);
    void forwardDirectly(TouchReceiver::Phase phase, int finger);
    bool raisesMouse(int finger) const;
    void moveDragged();
    /// Whether a press is the second of a double click.
    bool isSecondClick(const Ref<Node>& target);

    Stage& m_stage;
    Mode m_mode = Mode::Mouse;
    bool m_mapsTouchToMouse = true;
    QPointF m_position; // of the event that is being told
    QPointF m_mousePosition;
    bool m_shift = false;
    uint64_t m_lastTap = 0;
    std::map<int, Press> m_presses;
    Click m_firstClick; // that a second one may follow
    Weak<Node> m_hovered[2];
    Weak<Node> m_focus;
    Weak<Node> m_dragged;
    QPointF m_grab;
    std::optional<QRectF> m_dragLimits;
    Ref<TouchReceiver> m_receiver;
};
