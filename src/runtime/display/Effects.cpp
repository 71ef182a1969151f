/*
 * Gives nodes their rarer traits: filters, colour transform, scroll and clip rectangles, caching
 * and masks. Setters create the `Effects` on first need, and getters answer defaults while there
 * is none. `paintEffects` either paints straight through `paintWindow` or shows a kept picture,
 * which `takePicture` renews when it no longer fits. A node holds its mask by a strong reference
 * and the mask knows its nodes by weak ones; `setMask` keeps the two sides in step.
 */
#include "runtime/display/Effects.h"

#include "runtime/display/Container.h"

#include <QPainter>
#include <QScopeGuard>

namespace {

/// Pixels per unit.
double scaleOf(const QTransform& toDevice) { return std::sqrt(std::abs(toDevice.determinant())); }

} // namespace

// Two rectangles that don't meet give an empty box, not an absent one: then nothing shows, whereas
// no value means no limit.
std::optional<QRectF> Effects::window() const
{
    return scrollRect && clipRect ? *scrollRect & *clipRect : scrollRect ? scrollRect : clipRect;
}

// The reaches add up because each filter works on the result of the one before: a blur that
// reaches 5 units and a glow that reaches 3 need 8.
double Effects::margin() const
{
    double sum = 0;
    for (const auto& filter : filters)
        sum += filter->margin();
    return sum;
}

Effects& Node::ownEffects()
{
    if (!m_effects)
        m_effects = std::make_unique<Effects>();
    return *m_effects;
}

const std::vector<Ref<Filter>>& Node::filters() const
{
    static const std::vector<Ref<Filter>> none;
    return m_effects ? m_effects->filters : none;
}

void Node::setFilters(const std::vector<Ref<Filter>>& filters)
{
    // Setting the default on a node without effects creates nothing; once there are effects, it
    // has to be stored, as it may replace another value.
    if (m_effects || !filters.empty())
        set(ownEffects().filters, filters);
}

void Node::setColorTransform(const ColorTransform& color)
{
    if (m_effects || color != ColorTransform())
        set(ownEffects().color, color);
}

const ColorTransform& Node::colorTransform() const
{
    static const ColorTransform plain;
    return m_effects ? m_effects->color : plain;
}

void Node::setScrollRect(const std::optional<QRectF>& rectangle)
{
    if (m_effects || rectangle)
        set(ownEffects().scrollRect, rectangle);
}

std::optional<QRectF> Node::scrollRect() const { return m_effects ? m_effects->scrollRect : std::nullopt; }

void Node::setClipRect(const std::optional<QRectF>& rectangle)
{
    if (m_effects || rectangle)
        set(ownEffects().clipRect, rectangle);
}

std::optional<QRectF> Node::clipRect() const { return m_effects ? m_effects->clipRect : std::nullopt; }

void Node::setCached(bool cached)
{
    if (m_effects || cached)
        ownEffects().cached = cached;
}

bool Node::cached() const { return m_effects && m_effects->cached; }

void Node::setMask(const Ref<Node>& mask)
{
    if (mask == this->mask())
        return;
    Effects& effects = ownEffects();
    // `before` keeps the old mask alive while its list is changed. Its effects exist, since it got
    // them when it became the mask.
    if (const Ref<Node> before = std::exchange(effects.mask, mask)) {
        // Entries of nodes that are gone don't match and stay, so `isMask` remains true for them.
        std::erase_if(
            before->m_effects->masked, [this](const Weak<Node>& node) { return node.lock() == this; });
        before->placed(true);
    }
    if (mask) {
        mask->ownEffects().masked.emplace_back(this);
        mask->placed(true);
    }
    changed();
}

Ref<Node> Node::mask() const { return m_effects ? m_effects->mask : Ref<Node>(); }

bool Node::isMask() const { return m_effects && !m_effects->masked.empty(); }

void Node::tellMasked()
{
    // A mask that is itself seen through what it masks would tell for ever.
    if (m_effects->masked.empty() || std::exchange(m_effects->isTellingMasked, true))
        return;
    for (const auto& node : m_effects->masked)
        if (const auto masked = node.lock())
            masked->changed();
    m_effects->isTellingMasked = false;
}

// Leads from the mask's coordinates to this node's; the left transform of a product acts first.
// With the mask moved to x = 30 and the node to x = 10 under one root, the mask's 0 falls on 20.
// Needs a mask.
QTransform Node::maskPlace() const
{
    const auto root = [](const Node* node) {
        while (node->m_parent)
            node = node->m_parent;
        return node;
    };
    const Node& mask = *m_effects->mask;
    if (root(&mask) != root(this)) // it stands in no tree or another one: taken as the node's neighbour
        return mask.toParent() * toParent().inverted();
    return mask.globalTransform() * globalTransform().inverted();
}

// The scroll rectangle's corner lands on the node's origin: if it starts at x = 20, content at 20
// goes to 0 before the node's own transform acts.
QTransform Node::toParent() const
{
    if (!m_effects || !m_effects->scrollRect)
        return transform();
    const QPointF corner = m_effects->scrollRect->topLeft();
    return QTransform::fromTranslate(-corner.x(), -corner.y()) * transform();
}

QRectF Node::shownBounds(const QTransform& ofContent) const
{
    const auto window = m_effects ? m_effects->window() : std::nullopt;
    return window ? ofContent.mapRect(contentBounds({}) & *window) : contentBounds(ofContent);
}

// Takes a point in the node's content coordinates and needs existing effects. A mask whose
// transform can't be inverted lets no point through.
bool Node::letsThrough(QPointF point) const
{
    const auto window = m_effects->window();
    if (isMask() || (window && !holds(*window, point)))
        return false;
    if (!m_effects->mask)
        return true;
    const QTransform fromMask = maskPlace();
    return fromMask.isInvertible() && m_effects->mask->covers(fromMask.inverted().map(point));
}

void Node::paintWindow(QPainter& painter, const QTransform& toDevice, double alpha) const
{
    const auto window = m_effects ? m_effects->window() : std::nullopt;
    if (!window)
        return drawContent(painter, toDevice, alpha);
    painter.save();
    const auto restore = qScopeGuard([&] { painter.restore(); });
    painter.setWorldTransform(toDevice);
    painter.setClipRect(*window, Qt::IntersectClip);
    drawContent(painter, toDevice, alpha);
}

void Node::paintEffects(QPainter& painter, const QTransform& toDevice, double alpha) const
{
    Effects& effects = *m_effects;
    KeptPicture& picture = effects.picture;
    const bool needed = effects.needPicture() || (effects.cached && alpha < 1);
    if (isMask() || !toDevice.isInvertible())
        return;
    if (!needed && !(effects.cached && picture.isWorthwhile(m_look, toDevice)))
        return paintWindow(painter, toDevice, alpha);

    const QTransform maskPlace = effects.mask ? this->maskPlace() : QTransform();
    // The mask's place is worked into the picture, so a change in it calls for a new one. It is
    // stored first because `takePicture` reads it.
    if (!picture.fits(painter, m_look, toDevice) || !isSamePlace(maskPlace, effects.maskPlace)) {
        effects.maskPlace = maskPlace;
        takePicture(painter, toDevice);
    }
    picture.show(painter, toDevice, alpha);
}

QRectF Node::paintedBounds(const QTransform& toDevice) const
{
    if (!m_effects)
        return paintedContent(toDevice);
    const auto window = m_effects->window();
    const double reach = m_effects->margin() * scaleOf(toDevice);
    const QMarginsF around(reach, reach, reach, reach);
    const QRectF box
        = (window ? toDevice.mapRect(paintedContent({}) & *window) : paintedContent(toDevice)) + around;
    // Filters run before the mask, so content just outside the mask can still spill into it: the
    // mask's box is widened by their reach before it cuts.
    return m_effects->mask ? box & (m_effects->mask->paintedBounds(maskPlace() * toDevice) + around) : box;
}

void Node::takePicture(const QPainter& painter, const QTransform& toDevice) const
{
    Effects& effects = *m_effects;
    const double scale = scaleOf(toDevice);
    // Painted at full alpha: the node's own is applied when the picture is shown, so a fade needs
    // no new picture.
    const auto draw
        = [this](QPainter& inner, const QTransform& toPicture) { paintWindow(inner, toPicture, 1); };
    const auto finish = [&](QImage& picture) {
        for (const auto& filter : effects.filters)
            filter->apply(picture, scale);
        if (effects.color != ColorTransform())
            effects.color.apply(picture);
        if (!effects.mask)
            return;
        QImage window(picture.size(), QImage::Format_ARGB32_Premultiplied);
        window.fill(Qt::transparent);
        QPainter inner(&window);
        inner.setRenderHints(painter.renderHints());
        // `paintEffects` would return at once for a mask, so its window is painted directly; the
        // mask's own filters and colour transform don't count here.
        effects.mask->paintWindow(inner, effects.maskPlace * toDevice * effects.picture.toPicture(), 1);
        inner.end();
        QPainter outer(&picture);
        outer.setCompositionMode(QPainter::CompositionMode_DestinationIn);
        outer.drawImage(0, 0, window);
    };
    effects.picture.take(
        painter, paintedBounds(toDevice), effects.margin() * scale, m_look, toDevice, draw, finish);
}
