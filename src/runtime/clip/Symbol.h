#pragma once

#include "runtime/clip/Drawing.h"
#include "runtime/text/TextFormat.h"

#include <functional>

/// What a text field in a clip looks like as drawn.
struct TextLook {
    QString text;
    TextFormat format;
    bool wraps = false;
    bool isInput = false;
    bool isFitted = false;
    uint32_t shadowColor = 0;
    double shadowDistance = 0;
    bool operator==(const TextLook&) const = default;
};

/// One clip class: what its clips are made of on which frames. Read from a document, shared by all its clips.
class Symbol : public Object {
public:
    /// Something that is seen on a span of frames. Parts of one name are one child of the clip.
    struct Part {
        QString name; // null if it has none
        int firstFrame = 1;
        int lastFrame = 1;
        // One of these.
        Ref<Drawing> drawing;
        Ref<Symbol> symbol;
        std::optional<TextLook> text;

        QTransform transform;
        double alpha = 1;
        std::optional<QRectF> box; // of a text, and of a clip that is made in a size of its own
        bool startsHidden = false;
        int startFrame = 0; // on which the child stands still at first; 0 if it starts as its class does
        QStringList maskOf; // siblings that are seen through it
    };
    struct Label {
        QString name;
        int frame;
    };

    QString name; // of the class; null for a group within one
    QString place; // for messages: `"GenericPopup.header" in popups.svg`
    int frameCount = 1;
    std::vector<Label> labels; // by frame
    bool standsStill = false; // until it is told to play
    bool liesInPlace = false; // a single shape, drawn where it lies in the clip around it
    std::vector<Part> parts; // the last one is drawn on top
    std::optional<QMarginsF> slices;
    std::optional<QRectF> viewBox;

    /// What it was drawn in: its view box, or the box around the shapes of its first frame.
    QRectF box() const;
    /// Whether the same parts are seen on both frames.
    bool isSame(int frame, int otherFrame) const;

    /// How many nodes a clip of it has, those on other frames included.
    double weight = 1;
    std::set<int> changes; // frames with other parts than the frame before
};

/// Reads what an element of a document makes: a symbol, a group or a single shape.
/// `resolve` gives the symbol that a `<use>` names, or none if it names shapes.
class SymbolReader {
public:
    using Resolve = std::function<Ref<Symbol>(const Element& use)>;

    SymbolReader(const Ref<Markup>& markup, Resolve resolve)
        : m_markup(markup)
        , m_resolve(std::move(resolve))
    {
    }

    Ref<Symbol> read(const Element& element, const QString& path);

private:
    struct Span {
        int first;
        int last;
    };
    /// Where a group's content stands in the clip.
    struct Context {
        QTransform transform;
        double alpha;
        Span frames;
    };

    bool isStructure(const Element& element);
    void readGroup(Symbol& symbol, const Element& group, const Context& context);
    void readChild(Symbol& symbol, const Element& element, const Context& context);
    Span readFrames(Symbol& symbol, const Element& element, Span around);
    TextLook readText(const Element& element) const;
    void finish(Symbol& symbol);

    Ref<Markup> m_markup;
    Resolve m_resolve;
    const Element* m_clip = nullptr;
    QString m_path;
    QHash<const Element*, bool> m_structure;
    int m_lastFrame = 0; // that a group named so far
};
