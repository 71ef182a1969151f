#include "common/ui/components/RayUi.h"

#include "runtime/gpu/Quad.h"
#include "runtime/time/Clock.h"

#include <numbers>

using std::numbers::pi;

namespace {
constexpr int RAYS = 16;
constexpr int HIDDEN_FRAMES = 2; // until its owner has placed it
} // namespace

RayUi::RayUi(double size)
{
    const double length = std::trunc(size / 2);
    const double width = std::tan(2 * pi / RAYS) * length;
    const auto rays = make<gpu::Sprite>();
    for (int i = 0; i < RAYS; ++i) {
        const auto ray = make<gpu::Triangle>(width, length);
        ray->setCornerAlpha(gpu::Triangle::BASE_LEFT, 0);
        ray->setCornerAlpha(gpu::Triangle::BASE_RIGHT, 0);
        ray->setPivotX(width / 2);
        ray->setRotation(i * 2 * pi / RAYS);
        ray->setAlpha(i % 2 == 0 ? 1 : 0.7);
        rays->add(ray);
    }
    rays->setCached(true);
    m_container->add(rays);
    m_container->setVisible(false);
    Clock::get().onFrame(this, &RayUi::turn);
}

void RayUi::turn()
{
    m_container->setVisible(++m_frames > HIDDEN_FRAMES);
    m_container->setRotation(m_container->rotation() + pi / 1000);
}

void RayUi::dispose()
{
    Clock::get().offFrame(this, &RayUi::turn);
    m_container->removeFromParent();
    m_container->dispose();
}
