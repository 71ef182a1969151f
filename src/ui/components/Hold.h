#pragma once

#include "runtime/gpu/TouchEvent.h"
#include "runtime/input/PointerEvent.h"

/// A finger, or the mouse, that holds something: made by a press, it tells of that finger's moves and of its
/// end, wherever they are. Whoever drops it lets go, and hears nothing more.
class Hold : public Object {
public:
    struct Told {
        Callback<> start = {}; // before the first move
        Callback<> move = {}; // also once more when it is let go, as time has passed
        Callback<> end = {};
        /// How far the finger may tremble before it moves, in units of what it lies on. From then on nobody
        /// else hears of its moves, though others heard of the press.
        double tremble = 0;
        bool touchOnly = false; // the mouse's events don't count
    };

    /// `ground` is what the finger moves over.
    Hold(const Ref<Node>& ground, const PointerEvent& press, const Told& told);
    Hold(const Ref<Node>& ground, const gpu::Touch& press, const Told& told);
    ~Hold() override;

    int finger() const { return m_finger; }
    /// On the stage; `PointerEvent::NOWHERE` at the end of a finger that was taken away.
    QPointF position() const { return m_position; }

private:
    Hold(const Ref<Node>& ground, int finger, QPointF position, const Told& told);
    void followPointer(PointerEvent& event);
    void followTouch(gpu::TouchEvent& event);
    void follow(QPointF position, Event& event, bool ends);

    const Ref<Node> m_ground;
    Ref<Node> m_source; // tells of all that the finger does
    const int m_finger;
    const Told m_told;
    const QPointF m_start; // on the ground
    QPointF m_position;
    bool m_isMoving = false;
};
