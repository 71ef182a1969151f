/*
 * Converts positions and sizes from cells to scene units: with 50 units to a cell, cell 3 begins
 * at 150. A jump renders only this sprite, at once. A glide renders it at every step, and its
 * parent scene once on arrival.
 */
#include "isoengine/ui/IIsoEngineObjectUi.h"

#include "runtime/time/Tween.h"

namespace {

constexpr double GLIDE_TIME = 0.1; // seconds

} // namespace

void IIsoEngineObjectUi::takeSize(const Pt& bounds)
{
    setSize(int(bounds.x * m_cellSize), int(bounds.y * m_cellSize), int(bounds.z * m_cellSize));
}

void IIsoEngineObjectUi::setPosition(double x, double y, double z)
{
    // A glide still running would pull the sprite away from its new place.
    Tween::stopAll(this);
    moveTo(x * m_cellSize, y * m_cellSize, z * m_cellSize);
    render();
}

void IIsoEngineObjectUi::glideTo(double x, double y, double z)
{
    Tween::to(this, GLIDE_TIME, { { "x", x * m_cellSize }, { "y", y * m_cellSize }, { "z", z * m_cellSize } },
        { .onStep = { this, &IIsoEngineObjectUi::gliding },
            .onEnd = { this, &IIsoEngineObjectUi::arrived } });
}

void IIsoEngineObjectUi::arrived()
{
    if (const auto scene = parent().as<IsoContainer>())
        scene->render();
}
