#pragma once

#include <QColor>
#include <QImage>
#include <QPainter>

class Node;

/// How the trees are drawn wherever they are seen.
inline constexpr QPainter::RenderHints SMOOTH = QPainter::Antialiasing | QPainter::SmoothPixmapTransform;

/// Switches a hint of the painter for a while; costs next to nothing where it is as wished already.
class RenderHint {
public:
    RenderHint(QPainter& painter, QPainter::RenderHint hint, bool on)
        : m_painter(painter)
        , m_hint(hint)
        , m_before(painter.testRenderHint(hint))
        , m_changed(m_before != on)
    {
        if (m_changed)
            m_painter.setRenderHint(hint, on);
    }
    ~RenderHint()
    {
        if (m_changed)
            m_painter.setRenderHint(m_hint, m_before);
    }
    RenderHint(const RenderHint&) = delete;

private:
    QPainter& m_painter;
    QPainter::RenderHint m_hint;
    bool m_before;
    bool m_changed;
};

/// The picture in the format that both paint engines draw without converting it anew each time. An opaque one
/// stays opaque: nothing that lies below it has to be mixed in.
QImage drawable(const QImage& picture);

/// The picture of a tree, as a window of that size would show it.
QImage paintToImage(const Node& tree, QSize size, const QColor& background = Qt::transparent);
