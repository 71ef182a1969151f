#include "isoengine/ui/IsoEngineItemInstanceUi.h"

#include "runtime/display/Filters.h"
#include "runtime/time/Tween.h"

namespace {

constexpr double GLIDE_TIME = 0.1; // seconds
constexpr double FADE_TIME = 0.5;

/// A dark red silhouette.
const ColorMatrix RED { { 0.8, 0, 0, 0, 0, /**/ 0, 0, 0, 0, 0, /**/ 0, 0, 0, 0, 0, /**/ 0, 0, 0, 0.8, 0 } };

} // namespace

IsoEngineItemInstanceUi::IsoEngineItemInstanceUi(const Ref<IsoEngineItemInstanceVO>& itemInstance,
    const Ref<IsoEngineConfigurationVO>& options, const Ref<IIsoEngineObjectRenderer>& renderer)
    : m_itemInstance(itemInstance)
    , m_cellSize(options->gridCellSize)
    , m_renderer(renderer)
{
    m_renderer->init(itemInstance, options, { this, &IsoEngineItemInstanceUi::showPicture });
    takeSize();
}

void IsoEngineItemInstanceUi::update()
{
    m_renderer->render();
    takeSize();
}

void IsoEngineItemInstanceUi::takeSize()
{
    const Pt bounds = m_itemInstance->bounds;
    setSize(int(bounds.x * m_cellSize), int(bounds.y * m_cellSize), int(bounds.z * m_cellSize));
}

void IsoEngineItemInstanceUi::setPosition(double x, double y, double z)
{
    Tween::stopAll(this);
    moveTo(x * m_cellSize, y * m_cellSize, z * m_cellSize);
    render();
    m_renderer->setPosition(x, y);
}

void IsoEngineItemInstanceUi::glideTo(double x, double y, double z)
{
    Tween::to(this, GLIDE_TIME, { { "x", x * m_cellSize }, { "y", y * m_cellSize }, { "z", z * m_cellSize } },
        { .onStep = { this, &IsoEngineItemInstanceUi::glide },
            .onEnd = { this, &IsoEngineItemInstanceUi::arrive } });
    m_renderer->setPosition(x, y);
}

void IsoEngineItemInstanceUi::arrive()
{
    if (const auto scene = parent().as<IsoContainer>())
        scene->render();
}

void IsoEngineItemInstanceUi::setHighlight(bool on)
{
    if (!on)
        container()->setFilters({});
    else if (container()->filters().empty())
        container()->setFilters({ make<ColorMatrixFilter>(RED) });
}

void IsoEngineItemInstanceUi::fadeOut(const Callback<const Ref<IsoEngineItemInstanceUi>&>& done)
{
    const Ref<IsoEngineItemInstanceUi> self(this); // the tween may be the last one to hold it
    Tween::to(container(), FADE_TIME, { { "alpha", 0 } }, { .onEnd = [self, done] { done(self); } });
}

void IsoEngineItemInstanceUi::showPicture(const Ref<::Node>& picture)
{
    m_picture = picture;
    if (m_picture)
        m_picture->setY(0);
    showAll();
}

void IsoEngineItemInstanceUi::addContent(const Ref<::Node>& content)
{
    if (!content || std::ranges::find(m_additionalContent, content) != m_additionalContent.end())
        return;
    m_additionalContent.push_back(content);
    showAll();
}

void IsoEngineItemInstanceUi::removeContent(const Ref<::Node>& content)
{
    if (std::erase(m_additionalContent, content))
        showAll();
}

void IsoEngineItemInstanceUi::showAll()
{
    const auto all = make<List<>>();
    if (m_picture)
        all->add(m_picture);
    for (const auto& content : m_additionalContent)
        all->add(content);
    setSprites(all);
    renderSprites();
}

void IsoEngineItemInstanceUi::dispose()
{
    if (const auto renderer = std::exchange(m_renderer, nullptr))
        renderer->dispose();
    m_picture = nullptr;
    m_itemInstance = nullptr;
    IsoSprite::dispose();
}

QString IsoEngineItemInstanceUi::toString() const
{
    const auto item = m_itemInstance.lock();
    return "IsoEngineGridSprite: " + Value(item).toString() + " id: " + id();
}
