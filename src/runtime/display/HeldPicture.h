#pragma once

#include <QImage>
#include <QPainter>

/// What the whole device showed when it was first looked at: shown again until it is forgotten, whatever has
/// changed meanwhile.
class HeldPicture {
public:
    /// `draw` paints it on a painter of its own.
    template <class Draw> void show(QPainter& painter, double alpha, Draw draw) const
    {
        const QSize size(painter.device()->width(), painter.device()->height());
        if (m_picture.size() != size) {
            m_picture = QImage(size, QImage::Format_ARGB32_Premultiplied);
            m_picture.fill(Qt::transparent);
            QPainter holding(&m_picture);
            draw(holding);
        }
        painter.resetTransform();
        painter.setOpacity(alpha);
        painter.drawImage(0, 0, m_picture);
    }
    void forget() { m_picture = {}; }

private:
    mutable QImage m_picture;
};
