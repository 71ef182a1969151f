/*
 * Stands elements clockwise around a circle from the top, and can fade them in by moving the last
 * one along the circle while the others appear as it passes.
 */
#include "modules/gridactions/view/ui/CircleLayout.h"

#include "runtime/time/Tween.h"

#include <numbers>

double CircleLayout::angleOf(int index) const { return 2 * std::numbers::pi * index / m_numElements; }

void CircleLayout::put(int index, double angle) const
{
    nodeAt(index).setPosition(std::sin(angle) * m_radius, -std::cos(angle) * m_radius);
    if (const auto rotatable = m_elements[index].as<IRotatable>())
        rotatable->setRotation(angle);
}

void CircleLayout::place()
{
    for (int i = 0; i < m_numElements; ++i)
        put(i, angleOf(i));
}

void CircleLayout::fadeIn(double milliseconds)
{
    m_way = 0;
    sweep();
    Tween::to(this, milliseconds / 1000, { { "way", 1 } }, { .onStep = { this, &CircleLayout::sweep } });
}

void CircleLayout::sweep()
{
    const int last = m_numElements - 1;
    if (last < 0)
        return;
    // With four elements the last one goes to 270 degrees; the second, at 90, appears when m_way
    // reaches 1/3.
    const double angle = m_way * angleOf(last);
    for (int i = 0; i < last; ++i)
        nodeAt(i).setVisible(angleOf(i) <= angle);
    put(last, angle);
}
