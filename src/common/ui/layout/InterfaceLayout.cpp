/*
 * Works out a scale from screen and stage and places a node by it, anew at each resize of the
 * stage. The node's place is its anchor plus m_offset, which setTo changes at once and a fade
 * frame by frame, both through layout. Off the stage, moves are kept as pending and made up for in
 * enterStage.
 */
#include "common/ui/layout/InterfaceLayout.h"

#include "runtime/core/Reading.h"
#include "runtime/device/Device.h"
#include "runtime/time/Clock.h"

namespace {

constexpr double FADE_SPEED = 0.4; // device pixels a millisecond

/// The begin of something of that size within a side of the surroundings.
double anchor(int align, double begin, double room, double size, double margin)
{
    // In a room of 1000 that begins at 0, a size of 200 and a margin of 10 give 10 at the near
    // edge, 790 at the far one and 410 in the middle.
    if (align < 0)
        return roundHalfUp(begin + margin);
    if (align > 0)
        return roundHalfUp(begin + room - size - margin);
    return roundHalfUp(begin + room / 2 - size / 2 + margin);
}

double approach(double from, double to, double way)
{
    return from < to ? std::min(from + way, to) : std::max(from - way, to);
}

double interfaceScale(double stageWidth, double stageHeight)
{
    const Device& device = Device::get();
    if (device.isDebugger && device.system.contains("Windows"))
        return 1;
    // The stage's size only picks the formula, the screen's size gives the value. With both at
    // 1920 by 1080 the scale is 1080 / 768, about 1.41; with both at 1024 by 768 it is 1024 / 1280
    // = 0.8.
    const QSizeF screen = device.screenSize();
    const auto [shorter, longer] = std::minmax({ screen.width(), screen.height() });
    // Nearer to 4 : 3 than to 16 : 9; 3 : 2 counts as wide.
    const bool isNarrow = 9 * stageWidth < 14 * stageHeight && 2 * stageWidth != 3 * stageHeight;
    return isNarrow ? longer / 1280 : shorter / 768;
}

} // namespace

double getInterfaceScale(double stageWidth, double stageHeight, const Ref<Node>& displayObject)
{
    if (!displayObject)
        return 1;
    displayObject->setScale(1);
    return interfaceScale(stageWidth, stageHeight);
}

InterfaceLayout::InterfaceLayout(const Ref<Node>& displayObject, std::optional<QPointF> size, int hAlign,
    int vAlign, double hMargin, double vMargin, const Callback<>& rendered)
    : m_displayObject(displayObject)
    , m_size(size)
    , m_hAlign(hAlign)
    , m_vAlign(vAlign)
    , m_hMargin(hMargin)
    , m_vMargin(vMargin)
    , m_rendered(rendered)
{
    displayObject->on(Node::ADDED_TO_STAGE, this, &InterfaceLayout::enterStage);
    displayObject->on(Node::REMOVED_FROM_STAGE, this, &InterfaceLayout::leaveStage);
    if (stage())
        enterStage();
}

Ref<Stage> InterfaceLayout::stage() const { return m_displayObject ? m_displayObject->stage() : nullptr; }

double InterfaceLayout::scale() const
{
    return interfaceScale(stage()->stageWidth(), stage()->stageHeight());
}

void InterfaceLayout::enterStage()
{
    stage()->on(Stage::RESIZE, this, &InterfaceLayout::layout);
    layout();
    // Both are taken out first, because setTo stops fades and would drop the pending one. The
    // layout before has set m_scale, by which the fade's steps divide.
    const auto offset = std::exchange(m_pendingOffset, {});
    const auto fade = std::exchange(m_pendingFade, {});
    if (offset)
        setTo(*offset);
    if (fade)
        startFade(*fade);
}

void InterfaceLayout::leaveStage() { stage()->off(Stage::RESIZE, this, &InterfaceLayout::layout); }

void InterfaceLayout::layout()
{
    if (!stage())
        return;
    Node& node = *m_displayObject;
    const double scale = m_scale = this->scale();
    node.setScale(scale);

    const auto measured = node.scrollRect() ? node.scrollRect()->size() : QSizeF(node.width(), node.height());
    // Each side is decided for itself: at scale 2 a size of (100, -1) gives a width of 200 and the
    // measured height, which isn't multiplied again.
    const QPointF size = m_size.value_or(QPointF(-1, -1)) * scale;
    const double width = size.x() >= 0 ? size.x() : measured.width();
    const double height = size.y() >= 0 ? size.y() : measured.height();

    QRectF room(0, 0, stage()->stageWidth(), stage()->stageHeight());
    if (const auto& other = m_orientationObject)
        room = { other->x(), other->y(), other->width(), other->height() };
    const QPointF offset = m_offset * scale;
    node.setX(anchor(m_hAlign, room.x(), room.width(), width, m_hMargin * scale) + roundHalfUp(offset.x()));
    node.setY(anchor(m_vAlign, room.y(), room.height(), height, m_vMargin * scale) + roundHalfUp(offset.y()));
    m_rendered();
}

void InterfaceLayout::setTo(QPointF offset)
{
    stopFade();
    if (!stage()) {
        m_pendingOffset = offset;
        return;
    }
    m_offset = offset;
    layout();
}

void InterfaceLayout::fadeTo(QPointF offset, double duration, const Callback<>& faded)
{
    // The default NAN isn't below 1, so it slides; beyond this test the duration has no effect.
    if (duration < 1) {
        setTo(offset);
        faded();
    } else if (stage())
        startFade({ offset, faded });
    else
        m_pendingFade = { offset, faded };
}

// Takes the place of a running fade, whose callback is then not called, and goes on from the
// present offset.
void InterfaceLayout::startFade(const Fade& fade)
{
    m_fade = fade;
    m_time = Clock::get().now();
    Clock::get().onFrame(this, &InterfaceLayout::stepFade);
}

void InterfaceLayout::stopFade()
{
    m_fade = {};
    m_pendingFade = {};
    Clock::get().offFrame(this, &InterfaceLayout::stepFade);
}

void InterfaceLayout::stepFade()
{
    const double now = Clock::get().now();
    // 16 ms at scale 2 make 6.4 device pixels, which are 3.2 design pixels on each axis; the axis
    // with the shorter way arrives first.
    const double way = (now - std::exchange(m_time, now)) * FADE_SPEED / m_scale;
    const QPointF target = m_fade->target;
    m_offset = { approach(m_offset.x(), target.x(), way), approach(m_offset.y(), target.y(), way) };
    if (m_offset == target) {
        // Copied since stopFade clears m_fade, and called after it so that a fade begun by the
        // callback isn't stopped. If the callback disposes of the layout, stage() is null and the
        // call below does nothing.
        const Callback<> faded = m_fade->faded;
        stopFade();
        faded();
    }
    layout();
}

void InterfaceLayout::setOrientationObject(const Ref<Node>& object, QPointF offset, bool fade)
{
    m_orientationObject = object;
    if (fade)
        fadeTo(offset);
    else
        setTo(offset);
}

void InterfaceLayout::resetOrientationObject()
{
    m_offset = {};
    m_orientationObject = nullptr;
}

void InterfaceLayout::dispose()
{
    if (!m_displayObject)
        return;
    stopFade();
    if (stage())
        leaveStage();
    m_displayObject->off(this);
    m_rendered = {};
    m_displayObject = nullptr;
    m_orientationObject = nullptr;
}
