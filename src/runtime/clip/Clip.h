#pragma once

#include "runtime/clip/Symbol.h"
#include "runtime/display/Container.h"

/// A drawn container with frames, made by a `ClipLibrary`.
///
/// Frames count from 1 and are played by themselves, also while the clip is hidden or off the stage, from the
/// last back to the first. A jump takes effect at once. A named child is the same object on every frame that
/// has it; a change of frame applies only what differs between the two drawings, so that what the program set
/// stays. A child that the program took out doesn't come back.
class Clip : public Container {
public:
    /// Empty, with one frame.
    Clip();
    explicit Clip(const Ref<Symbol>& symbol);
    ~Clip() override;

    int currentFrame() const { return m_frame; }
    int totalFrames() const { return m_symbol->frameCount; }
    const std::vector<Symbol::Label>& labels() const { return m_symbol->labels; }
    /// The last label up to this frame; null if there is none.
    QString currentLabel() const;
    bool hasLabel(const QString& label) const;

    void play();
    void stop();
    bool isPlaying() const { return m_playing; }
    /// A number below 1 is the first frame, one past the end the last. An unknown label is an error and
    /// changes nothing.
    void goToAndStop(int frame);
    void goToAndStop(const QString& label);
    void goToAndPlay(int frame);
    void goToAndPlay(const QString& label);

    /// The class that it is an instance of; null for a group within a clip.
    const QString& symbolName() const { return m_symbol->name; }
    bool isInstanceOf(const QString& symbol) const { return m_symbol->name == symbol; }

    /// The child at the end of a path ("bg.header"). An error that names the clip if there is none of that
    /// kind.
    template <class T = Clip> Ref<T> need(const QString& path) const
    {
        const Ref<Node> found = child(path);
        if (const auto wanted = found.as<T>())
            return wanted;
        throwNoChild(path, found, typeid(T));
    }

    /// Sets the text of the field at the end of a path.
    void write(const QString& path, const QString& text) const;

    /// A clip with slices keeps the shape of its corners; others are scaled.
    void setWidth(double width) override;
    void setHeight(double height) override;
    /// Children of a clip keep the name that they were drawn with.
    void setName(const QString& name) override;

private:
    friend class Player;
    using Nodes = std::vector<Ref<Node>>;
    /// What the drawing says of a child on a frame.
    struct Placement {
        QTransform transform;
        double alpha = 1;
        QSizeF size; // of a text, and of a clip with slices
    };
    struct Child {
        Ref<Node> node;
        Placement drawn;
        TextLook look; // of a text
        bool isTaken = false; // out of the clip, by the program
    };

    void advance();
    int frameOf(const QString& label) const;
    void show(int frame);
    void become(const Ref<Symbol>& symbol);
    void resize(QSizeF size);
    QSizeF boxSize() const;

    void setFrame(const Ref<Symbol>& symbol, int frame);
    void noticeTaken();
    Child& childOf(const Symbol::Part& part);
    Placement placementOf(const Symbol::Part& part) const;
    void place(Child& child, const Symbol::Part& part);
    Nodes drawnChildren();
    void setMasks();
    [[noreturn]] void throwNoChild(
        const QString& path, const Ref<Node>& found, const std::type_info& type) const;

    Ref<Symbol> m_symbol;
    Stretch m_stretch;
    int m_frame = 1;
    bool m_playing = true;
    bool m_isDrawn = false; // made by another clip
    std::map<QString, Child> m_named;
    std::map<const Symbol::Part*, Child> m_unnamed;
    Nodes m_shown; // what the present frame has, as drawn
    std::vector<std::pair<Ref<Node>, Ref<Node>>> m_masks; // what is seen through a window, and the window
    int m_jumps = 0;
};
