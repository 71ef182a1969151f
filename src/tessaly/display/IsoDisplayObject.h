#pragma once

#include "tessaly/display/IsoContainer.h"

/// An object with a place and a size in the engine's space. What shows it stands where that place is seen.
///
/// Changes are applied by the next render. A scene that holds the object hears of the first one and then
/// sorts its objects anew.
class IsoDisplayObject : public IsoContainer {
public:
    double x() const { return m_position.x; }
    double y() const { return m_position.y; }
    double z() const { return m_position.z; }
    void setX(double x) { place(&Pt::x, x); }
    void setY(double y) { place(&Pt::y, y); }
    void setZ(double z) { place(&Pt::z, z); }
    void moveTo(double x, double y, double z);
    void moveBy(double dx, double dy, double dz) { moveTo(x() + dx, y() + dy, z() + dz); }

    /// Along x, y and z; never negative.
    double width() const { return m_size.x; }
    double length() const { return m_size.y; }
    double height() const { return m_size.z; }
    virtual void setWidth(double width) { resize(&Pt::x, width); }
    virtual void setLength(double length) { resize(&Pt::y, length); }
    virtual void setHeight(double height) { resize(&Pt::z, height); }
    void setSize(double width, double length, double height);

    IBounds isoBounds() const override { return PrimitiveBounds(*this); }
    /// Where its origin is seen, and its far corner on the ground.
    double screenX() const { return screenPoint().x(); }
    double screenY() const { return screenPoint().y(); }
    double inverseOriginX() const { return farPoint().x(); }
    double inverseOriginY() const { return farPoint().y(); }
    /// The box around what it shows, as its parent's container or any other object of the display tree sees
    /// it.
    QRectF screenBounds() const;
    QRectF getBounds(const ::Node& space) const;

    double distance = std::numeric_limits<double>::quiet_NaN(); // the caller's
    /// If not, places and sizes are whole numbers, on the screen too.
    bool usePreciseValues = false;
    bool autoUpdate = false; // every change is rendered at once
    bool renderAsOrphan = false; // without a parent too

    void invalidatePosition();
    void invalidateSize();
    bool isInvalidated() const override { return m_positionInvalidated || m_sizeInvalidated; }

    /// A new object of the same class with the same size.
    virtual Ref<IsoDisplayObject> clone() const;

    static void describe(Description& d);

protected:
    void renderLogic(bool recursive) override;
    virtual void validatePosition();
    virtual void validateSize();

    /// Says that something has changed, once until the next render.
    void invalidate();
    bool isPositionInvalidated() const { return m_positionInvalidated; }
    bool isSizeInvalidated() const { return m_sizeInvalidated; }

private:
    void place(double Pt::*axis, double value);
    void resize(double Pt::*axis, double value);
    bool change(Pt& values, Pt& before, double Pt::*axis, double value);
    void tell(const QString& type, const QString& property, const Value& before, const Value& now);
    QPointF screenPoint() const;
    QPointF farPoint() const;

    static constexpr double NEVER = std::numeric_limits<double>::quiet_NaN();
    Pt m_position, m_size;
    Pt m_lastPosition { NEVER, NEVER, NEVER },
        m_lastSize = m_lastPosition; // each value before its last change
    bool m_positionInvalidated = false;
    bool m_sizeInvalidated = false;
    bool m_invalidateSent = false;
};
