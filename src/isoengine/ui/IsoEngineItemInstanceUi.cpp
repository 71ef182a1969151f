/*
 * Stacks what its renderer draws and what others have put onto the item into one sprite. The
 * renderer hands over its picture through a callback, while content comes in through calls from
 * outside; both end in showAll, which builds the whole list anew. The size comes from the item's
 * footprint and not from the picture, so it holds while a picture is still loading.
 */
#include "isoengine/ui/IsoEngineItemInstanceUi.h"

#include "runtime/display/Filters.h"
#include "runtime/time/Tween.h"

namespace {

constexpr double FADE_TIME = 0.5; // seconds

/// A dark red silhouette.
const ColorMatrix RED { { 0.8, 0, 0, 0, 0, /**/ 0, 0, 0, 0, 0, /**/ 0, 0, 0, 0, 0, /**/ 0, 0, 0, 0.8, 0 } };

} // namespace

IsoEngineItemInstanceUi::IsoEngineItemInstanceUi(const Ref<IsoEngineItemInstanceVO>& itemInstance,
    const Ref<IsoEngineConfigurationVO>& options, const Ref<IIsoEngineObjectRenderer>& renderer)
    : IIsoEngineObjectUi(options->gridCellSize)
    , m_itemInstance(itemInstance)
    , m_renderer(renderer)
{
    m_renderer->init(itemInstance, options, { this, &IsoEngineItemInstanceUi::showPicture });
    measure();
}

void IsoEngineItemInstanceUi::update()
{
    m_renderer->render();
    measure();
}

/// Flat things have no depth: a building behind them may be drawn above them. Who walks there would be
/// hidden, so that from the first time on they count as a little higher.
void IsoEngineItemInstanceUi::measure()
{
    constexpr double SLIGHT = 0.1; // cells
    Pt size = m_itemInstance->bounds;
    // An item of height 0 counts as 0.1 cells high once it has carried something, which makes 5
    // units with a cell size of 50; a higher one keeps its height.
    if (m_hasCarried)
        size.z = std::max(size.z, SLIGHT);
    takeSize(size);
}

void IsoEngineItemInstanceUi::setPosition(double x, double y, double z)
{
    IIsoEngineObjectUi::setPosition(x, y, z);
    m_renderer->setPosition(x, y);
}

void IsoEngineItemInstanceUi::glideTo(double x, double y, double z)
{
    IIsoEngineObjectUi::glideTo(x, y, z);
    m_renderer->setPosition(x, y);
}

void IsoEngineItemInstanceUi::setHighlight(bool on)
{
    // Repeated calls with true keep the filter that is there instead of making a new one each
    // time; false takes off whatever filters the container has.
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
    // Only the first content can change the size, so later ones need no measuring. The flag stays
    // set when content is removed.
    if (!std::exchange(m_hasCarried, true))
        measure();
    showAll();
}

void IsoEngineItemInstanceUi::removeContent(const Ref<::Node>& content)
{
    if (std::erase(m_additionalContent, content))
        showAll();
}

void IsoEngineItemInstanceUi::showAll()
{
    // The picture goes first and the content after it, in the order it was added, which keeps
    // content above the picture.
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
    // Taking the renderer out of its field first makes a second dispose skip it.
    if (const auto renderer = std::exchange(m_renderer, nullptr))
        renderer->dispose();
    // Content is only taken off and not disposed, since it belongs to whoever added it.
    for (const auto& content : std::exchange(m_additionalContent, {}))
        content->removeFromParent();
    m_picture = nullptr;
    m_itemInstance = nullptr;
    IsoSprite::dispose();
}

QString IsoEngineItemInstanceUi::toString() const
{
    const auto item = m_itemInstance.lock();
    return "IsoEngineGridSprite: " + Value(item).toString() + " id: " + id();
}
