/*
 * Draws a curtain whose state is one number, m_way, from 0 for open to 1 for closed. Both fades go
 * through begin, which starts a frame handler; step turns the elapsed time into m_way, and place
 * turns that into positions. place also needs the size that resize stores, so a size has to be
 * given before a fade can look right.
 */
#include "modules/gui/view/ui/GridLoaderUi.h"

#include "runtime/clip/ClipLibrary.h"
#include "runtime/time/Clock.h"
#include "ui/gpu/FlashToGpuDisplayObject.h"

namespace {

constexpr double DURATION = 500; // ms

/// A square that joins with itself on all sides.
Ref<gpu::Texture> pattern()
{
    constexpr QRectF TILE(0, 0, 256, 256);
    return make<FlashToGpuDisplayObject>(ClipLibrary::shared().make("CurtainTile"), TILE)->texture();
}

} // namespace

GridLoaderUi::GridLoaderUi()
    : m_top(make<gpu::Image>(pattern()))
    , m_bottom(make<gpu::Image>(m_top->texture()))
{
    m_curtain->add(m_top);
    m_curtain->add(m_bottom);
}

void GridLoaderUi::fadeIn() { begin(true, {}); }

void GridLoaderUi::fadeOut(const Callback<>& opened) { begin(false, opened); }

void GridLoaderUi::begin(bool closes, const Callback<>& arrived)
{
    m_closes = closes;
    // Replaces the callback of a run that is still under way, which is then not called any more.
    m_arrived = arrived;
    m_startTime = Clock::get().now();
    Clock::get().onFrame(this, &GridLoaderUi::step);
}

void GridLoaderUi::step()
{
    const double part = std::min(1., (Clock::get().now() - m_startTime) / DURATION);
    m_way = m_closes ? part : 1 - part;
    place();
    if (part < 1)
        return;
    Clock::get().offFrame(this, &GridLoaderUi::step);
    // The member is emptied before the call, so a callback that starts another fade doesn't have
    // its new callback wiped.
    std::exchange(m_arrived, {})();
}

void GridLoaderUi::resize(double width, double height)
{
    m_size = { width, height };
    // A half is height / 2 high and shows 2 tiles downwards, so a square tile measures height / 4.
    // At 1600 x 800 that is 200, and 8 columns fit.
    const double columns = 4 * width / height;
    for (const auto& half : { m_top, m_bottom }) {
        half->setTexturePoint(gpu::Image::TOP_RIGHT, { columns, 0 });
        half->setTexturePoint(gpu::Image::BOTTOM_LEFT, { 0, 2 });
        half->setTexturePoint(gpu::Image::BOTTOM_RIGHT, { columns, 2 });
    }
    place();
}

void GridLoaderUi::place()
{
    const double half = m_size.height() / 2;
    for (const auto& image : { m_top, m_bottom }) {
        image->setWidth(m_size.width());
        image->setHeight(half);
    }
    // At way 0 the halves stand at -half and 2 * half, just outside; at 1 they stand at 0 and half
    // and meet.
    m_top->setY(half * (m_way - 1));
    m_bottom->setY(half * (2 - m_way));
}

void GridLoaderUi::dispose()
{
    Clock::get().offFrame(this, &GridLoaderUi::step);
    m_curtain->removeFromParent();
    m_curtain->dispose();
}
