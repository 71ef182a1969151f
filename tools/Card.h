/*
 * Supplies the parts of a picture card: helpers that make a stopped clip, an icon or a text, and a
 * panel with a heading that lays out what it is given. The card counts what it has shown and
 * derives the next grid place from that count, while things placed by coordinates leave the count
 * alone.
 */
#pragma once

#include "runtime/clip/ClipLibrary.h"
#include "runtime/text/TextField.h"

// What the pictures for those who make the game are put together from.

constexpr uint32_t INK = 0x1C2B3A, FAINT_INK = 0x5B6B7A;

// Stops the clip before choosing a frame, so it stands still also when no frame is given.
inline Ref<Clip> clip(const QString& symbol, const QString& frame = {})
{
    const auto clip = ClipLibrary::shared().make(symbol);
    clip->stop();
    if (!frame.isEmpty())
        clip->goToAndStop(frame);
    return clip;
}

inline Ref<Clip> icon(const QString& name, double scale = 1)
{
    const auto icon = clip("Icons", name);
    icon->setScale(scale);
    return icon;
}

// Size, font and colour are defaults; markup in the text can override them for a part.
inline Ref<TextField> text(const QString& html, double size, QSizeF box, uint32_t color = INK)
{
    const auto field = make<TextField>(box.width(), box.height());
    field->setWordWrap(true);
    field->setDefaultFormat({ .font = "Lato", .size = size, .color = color });
    field->setHtml(html);
    return field;
}

/// A frame with a heading; what is shown stands in rows, each thing with a caption.
class Card : public Container {
public:
    // Holds two rows of the default height: 50 + 2 * 108 = 266, within 284.
    static constexpr QSizeF SIZE { 440, 284 };

    explicit Card(const QString& title, int columns = 1, QSizeF size = SIZE, double rowHeight = 108)
        : m_columns(columns)
        , m_size(size)
        , m_rowHeight(rowHeight)
    {
        // The panel is added first, so that it lies behind all that follows.
        const auto panel = clip("Panel");
        panel->setWidth(size.width());
        panel->setHeight(size.height());
        add(panel);
        const auto heading = text(title, 20, { size.width() - 50, 32 }, 0x1D5A9E);
        heading->setTextFormat({ .font = "Lato Black" });
        heading->setPosition(24, 16);
        add(heading);
    }

    QSizeF size() const { return m_size; }

    /// With its origin in the middle of the next place, or the middle of its box there.
    void show(const QString& caption, const Ref<Node>& node, bool byBox = true)
    {
        // Places fill row by row. With 4 columns a place is (440 - 40) / 4 = 100 wide; the sixth
        // thing (count 5) gets x = 20 + 1.5 * 100 = 170 and y = 50 + 1.5 * 108 = 212. The row
        // relies on integer division.
        const double width = (m_size.width() - 40) / m_columns;
        const double x = 20 + (m_count % m_columns + 0.5) * width;
        const double y = 50 + (m_count / m_columns + 0.5) * m_rowHeight;
        // The holder takes the shift, so the node keeps its own position, scale and turn, and its
        // box is measured with them.
        const auto holder = make<Container>();
        holder->add(node);
        const QPointF middle = byBox ? holder->bounds().center() : QPointF();
        holder->setPosition(x - middle.x(), y - middle.y());
        add(holder);
        label(caption, x - width / 2, y + m_rowHeight / 2 - 14, width);
        ++m_count;
    }
    void place(const Ref<Node>& node, double x, double y)
    {
        node->setPosition(x, y);
        add(node);
    }
    // The caption is inserted as markup, so special characters must come as entities.
    void label(const QString& caption, double x, double y, double width)
    {
        place(text("<p align='center'>" + caption + "</p>", 13, { width, 22 }, FAINT_INK), x, y);
    }

private:
    int m_columns;
    QSizeF m_size;
    double m_rowHeight;
    // Things shown so far; place() and label() don't raise it.
    int m_count = 0;
};
