/*
 * Stacks an emblem from library clips: silhouette, coloured ground, pattern, icons and gloss, with
 * masks that cut ground, pattern and gloss to the shape. The constructor builds the fixed layers
 * once; render() then sets frames and colours through showShape() and fits the number of icon
 * clips to the data through showIcons(). When icons may be dragged, grab() starts a drag and
 * drop() ends it and reports the new places through movedSignal. The emblem's data isn't changed
 * here.
 */
#include "modules/team/view/LogoRenderer.h"

#include "runtime/app/Application.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/display/Filters.h"

namespace {

constexpr double DRAWN_SIZE = 500; // of the artwork

} // namespace

LogoRenderer::LogoRenderer(const Ref<Container>& holder, QSizeF size, Options options)
    : AbstractRenderer(make<Container>())
    , m_size(size)
    , m_options(options)
    , m_view(displayObject().as<Container>())
    , m_ground(make<Shape>())
{
    // The shorter side decides, so the artwork keeps its proportions: a box of 50 by 80 gives 0.1.
    const double scale = std::min(size.width(), size.height()) / DRAWN_SIZE;
    const auto layer = [&](const char* symbol) {
        const auto clip = ClipLibrary::shared().make(symbol);
        clip->setPosition(m_size.width() / 2, m_size.height() / 2);
        clip->setScale(scale);
        clip->setTouchable(false);
        m_view->add(clip);
        return clip;
    };
    m_silhouette = layer("EmblemSecondaryColor");
    // The order of adding is the order of drawing, so the ground has to come between silhouette
    // and pattern.
    m_view->add(m_ground);
    m_groundMask = layer("EmblemPrimaryColor");
    m_ground->setMask(m_groundMask);
    m_pattern = layer("Pattern");
    m_patternMask = layer("EmblemPrimaryColor");
    m_pattern->setMask(m_patternMask);
    m_gloss = layer("EmblemGlow");
    m_gloss->setAlpha(0.75);
    m_glossMask = layer("EmblemSecondaryColor");
    m_gloss->setMask(m_glossMask);

    // Grows with the diagonal: a box of 50 by 50 gets a blur of about 3.5.
    const double blur = std::hypot(size.width(), size.height()) / 20;
    m_view->setFilters({ make<GlowFilter>(GlowFilter::Style { .color = 0, .blurX = blur, .blurY = blur }) });
    m_view->setCached(true);
    // Named with its class because virtual calls don't reach subclasses from a constructor.
    // Without data it sets up the hidden, empty emblem.
    LogoRenderer::render({});
    if (holder)
        holder->add(m_view);
}

void LogoRenderer::render(const Value& data)
{
    if (m_options.clipped)
        m_view->setScrollRect(QRectF({}, m_size));
    auto logo = data.as<LogoVO>();
    if (!logo) {
        logo = make<LogoVO>();
        // A negative shape makes showShape() hide the layers, so missing data needs no path of its
        // own.
        logo->shape = -1;
    }
    showShape(*logo);
    showIcons(logo->icons ? logo->icons->items : std::vector<Ref<IconVo>>());
}

void LogoRenderer::showShape(const LogoVO& logo)
{
    const bool hasShape = logo.shape >= 0;
    // Shapes count from 0 and frames from 1. The masks must show the same shape as the silhouette,
    // or the layers would be cut to another outline.
    for (const auto& clip : { m_silhouette, m_groundMask, m_patternMask, m_glossMask })
        clip->goToAndStop(hasShape ? logo.shape + 1 : 1);
    m_pattern->goToAndStop(std::max(logo.pattern, 0) + 1);
    m_gloss->goToAndStop(1);
    for (const auto& layer : { Ref<Node>(m_silhouette), Ref<Node>(m_ground), Ref<Node>(m_gloss) })
        layer->setVisible(hasShape);
    // Pattern -1 means none: its clip rests on frame 1 and is hidden here.
    m_pattern->setVisible(hasShape && logo.pattern >= 0);

    m_silhouette->setColorTransform(ColorTransform::tint(logo.shapeColor));
    m_pattern->setColorTransform(ColorTransform::tint(logo.secondaryColor));
    m_ground->canvas().clear().fill(logo.primaryColor).rectangle({ {}, m_size });
}

void LogoRenderer::showIcons(const std::vector<Ref<IconVo>>& icons)
{
    // Clips are reused between renderings; just the surplus is removed from the end.
    for (; m_icons.size() > icons.size(); m_icons.pop_back())
        m_icons.back()->removeFromParent();
    while (m_icons.size() < icons.size()) {
        const auto clip = ClipLibrary::shared().make("EmblemLogoSecondaryColor");
        clip->setPointerChildren(false);
        // Inserted right below the gloss, so that it still covers icons added later.
        m_view->insert(clip, m_view->indexOf(m_gloss));
        // Done once when the clip is made; doing it for reused clips would repeat it with each
        // rendering.
        if (m_options.interactive)
            clip->on(PointerEvent::MOUSE_DOWN, this, &LogoRenderer::grab);
        m_icons.push_back(clip);
    }
    const double scale = std::min(m_size.width(), m_size.height()) / DRAWN_SIZE;
    for (size_t i = 0; i < icons.size(); ++i) {
        const IconVo& icon = *icons[i];
        const auto& clip = m_icons[i];
        clip->setVisible(icon.type >= 0);
        clip->goToAndStop(std::max(icon.type, 0) + 1);
        clip->setColorTransform(ColorTransform::tint(icon.color));
        clip->setScale(scale * icon.scale);
        // Emblems keep places relative to the centre, with the axes reversed: 0 is the middle, 1
        // the left or top edge, -1 the right or bottom. In a box 50 wide, 0.5 lands at 12.5.
        clip->setPosition(m_size.width() / 2 * (1 - icon.x), m_size.height() / 2 * (1 - icon.y));
    }
}

std::vector<QPointF> LogoRenderer::positions() const
{
    std::vector<QPointF> positions;
    // Reverses the formula of showIcons(): 12.5 in a box 50 wide gives 0.5 again. Hidden icons are
    // included, so the indices match those of the emblem.
    for (const auto& icon : m_icons)
        positions.emplace_back(1 - icon->x() / (m_size.width() / 2), 1 - icon->y() / (m_size.height() / 2));
    return positions;
}

void LogoRenderer::grab(Event& event)
{
    // Ends a drag that is still going on, so its listeners don't stay behind.
    drop();
    m_dragged = event.currentTarget.as<Clip>();
    // Kept because drop() also runs when the icon leaves the stage, and it must take its listener
    // off the same one.
    m_stage = m_view->stage();
    Application::get().input().startDrag(m_dragged, false, QRectF({}, m_size));
    m_stage->on(PointerEvent::MOUSE_UP, this, &LogoRenderer::drop, { .capture = true });
    m_dragged->on(Node::REMOVED_FROM_STAGE, this, &LogoRenderer::drop);
}

void LogoRenderer::drop()
{
    // Emptied first, so a further call, such as the one from dispose(), finds nothing to do.
    const auto icon = std::exchange(m_dragged, {});
    if (!icon)
        return;
    Application::get().input().stopDrag();
    m_stage->off(PointerEvent::MOUSE_UP, this, &LogoRenderer::drop, true);
    icon->off(Node::REMOVED_FROM_STAGE, this, &LogoRenderer::drop);
    m_stage = nullptr;
    movedSignal.dispatch(positions());
}

void LogoRenderer::dispose()
{
    // Goes before drop(), which would otherwise report a move to listeners while the renderer is
    // being taken down.
    movedSignal.removeAll();
    drop();
    if (m_view)
        m_view->dispose();
    m_view = nullptr;
    m_icons.clear();
    AbstractRenderer::dispose();
}
