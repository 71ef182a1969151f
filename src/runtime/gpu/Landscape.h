#pragma once

#include "runtime/gpu/Sprite.h"

namespace gpu {

/// Holds many things that are spread wide, and paints only those that are seen.
class Landscape : public Sprite {
protected:
    void drawContent(QPainter&, const QTransform& global, double alpha) const override;

private:
    struct Thing {
        Node* node = nullptr;
        uint64_t look = 0;
        QRectF painted; // in its own coordinates
        QRectF place; // in the landscape's
    };
    void lookAround() const;

    mutable std::vector<Thing> m_things; // the children as they were at that look
    mutable uint64_t m_seenLook = ~uint64_t(0);
};

} // namespace gpu
