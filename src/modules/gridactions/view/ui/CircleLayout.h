#pragma once

#include "ui/components/layout/PooledLayout.h"

/// A renderer that shows by itself in which direction of a circle it stands.
class IRotatable {
public:
    virtual ~IRotatable() = default;
    virtual void setRotation(double radians) = 0; // clockwise, from the top
};

/// Around a circle, clockwise from the top.
class CircleLayout : public PooledLayout {
public:
    explicit CircleLayout(double radius)
        : m_radius(radius)
    {
    }

    /// Lets the elements appear one after the other, as the last one passes on the way to its place.
    void fadeIn(double milliseconds = 500);

    std::optional<QPointF> getElementSize() override { return QPointF(); }

    static void describe(Description& d) { d.field("way", &CircleLayout::m_way); }

protected:
    void place() override;

private:
    double angleOf(int index) const;
    void put(int index, double angle) const;
    void sweep();

    const double m_radius;
    double m_way = 1; // of the last element, from 0 to 1
};
