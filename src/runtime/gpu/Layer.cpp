/*
 * Runs the GPU tree under the classic stage. The constructor disposes the layer that ran before,
 * hooks its own stage and touch input into the application, and leaves making the root to a later
 * turn of the clock. From then on the clock drives advance(), which moves the animations, and the
 * input drives touch(), which keeps the list of fingers and dispatches an event to the node under
 * one. Both do nothing while the stage is stopped, and start(), stop() and dispose() act only on
 * the layer that running() holds.
 */
#include "runtime/gpu/Layer.h"

#include "runtime/app/Application.h"
#include "runtime/display/HeldPicture.h"
#include "runtime/gpu/Animation.h"
#include "runtime/gpu/FrameStatistics.h"
#include "runtime/gpu/Painting.h"
#include "runtime/time/Clock.h"

namespace gpu {

namespace {

    Ref<Layer>& running()
    {
        // Made with new and never deleted, so no layer is destroyed among the static objects at
        // the program's exit.
        static auto& layer = *new Ref<Layer>;
        return layer;
    }

} // namespace

/// The tree's stage. While it is stopped it shows what it showed last.
class Layer::HeldStage : public Stage {
public:
    void hold(bool held)
    {
        setRunning(!held);
        m_held.forget();
        changed();
    }

protected:
    void drawContent(QPainter& painter, const QTransform& global, double alpha) const override
    {
        // A stopped tree is held at full opacity and alpha is applied when the picture is shown;
        // applied in both places, 0.5 would come out as 0.25.
        if (isRunning())
            drawTree(painter, global, alpha);
        else
            m_held.show(painter, alpha, [&](QPainter& holding) { drawTree(holding, global, 1); });
    }

private:
    void drawTree(QPainter& painter, const QTransform& global, double alpha) const
    {
        // Set once for all pictures below, which join each other without seams.
        const RenderHint joinsNeighbours(painter, QPainter::Antialiasing, false);
        const RenderHint smooth(painter, QPainter::SmoothPixmapTransform, true);
        Stage::drawContent(painter, global, alpha);
    }

    HeldPicture m_held;
};

Ref<Layer> Layer::current() { return running(); }

Layer::Layer(Application& application, const Class& rootClass)
    : m_application(application)
    , m_rootClass(rootClass)
    , m_stage(make<HeldStage>())
    , m_lastFrame(Clock::get().now())
{
    if (running())
        running()->dispose();
    running() = this;
    const QSizeF size(application.stage().stageWidth(), application.stage().stageHeight());
    m_stage->on(Stage::RESIZE, this, &Layer::fitStage);
    m_stage->resize(size);
    setViewPort({ QPointF(), size });
    application.stage().setUnderlay(m_stage);
    application.input().setReceiver(Ref<TouchReceiver>(this));

    // The clock gets one handler for the whole program, which asks for the current layer at each
    // step. One for each layer would advance the animations several times a step.
    [[maybe_unused]] static const bool isClocked = [] {
        Clock::get().onStep(Clock::Step::Clips, [] {
            if (const auto layer = current())
                layer->advance();
        });
        return true;
    }();
    Clock::get().after(0, { this, &Layer::createRoot });
}

Stage& Layer::stage() const { return *m_stage; }

void Layer::createRoot()
{
    m_root = m_rootClass.make().as<Container>();
    // Index 0 puts the root under whatever was added to the stage before this turn, such as the
    // statistics.
    m_stage->insert(m_root, 0);
    dispatch(ROOT_CREATED);
}

void Layer::start()
{
    if (running() == this && !isStarted())
        m_stage->hold(false);
}

void Layer::stop()
{
    if (running() != this || !isStarted())
        return;
    // touch() ignores fingers while the layer is stopped, so it would miss their ends and keep
    // them for good.
    clearTouches();
    m_stage->hold(true);
}

void Layer::dispose()
{
    if (running() != this)
        return;
    // running() may hold the last reference, and clearing it would then destroy the layer in the
    // middle of this method. It is cleared first, so that a nested call returns at once.
    const Ref<Layer> alive(this);
    running() = nullptr;
    m_application.stage().setUnderlay(nullptr);
    m_application.input().setReceiver(nullptr);
    m_animations.clear();
    clearTouches();
    m_stage->dispose();
    m_root = nullptr;
    removeAllListeners();
}

void Layer::showStatistics() { m_stage->add(make<FrameStatistics>()); }

void Layer::setViewPort(const QRectF& viewPort)
{
    m_viewPort = viewPort;
    fitStage();
}

void Layer::fitStage()
{
    const QSizeF size(m_stage->stageWidth(), m_stage->stageHeight());
    m_stage->setPosition(m_viewPort.x(), m_viewPort.y());
    m_stage->setScaleX(size.width() > 0 ? m_viewPort.width() / size.width() : 1);
    m_stage->setScaleY(size.height() > 0 ? m_viewPort.height() / size.height() : 1);
}

void Layer::addAnimation(const Ref<Animation>& animation)
{
    if (std::ranges::find(m_animations, animation) == m_animations.end())
        m_animations.push_back(animation);
}

void Layer::removeAnimation(const Ref<Animation>& animation) { std::erase(m_animations, animation); }

void Layer::advance()
{
    const double now = Clock::get().now();
    // The time is taken even while stopped. Otherwise the first step after a long stop would hand
    // the whole pause to the animations at once.
    const double passed = now - std::exchange(m_lastFrame, now);
    if (isStarted())
        for (const auto& animation : m_animations)
            animation->advance(passed);
}

void Layer::touch(TouchReceiver::Phase phase, int finger, QPointF position, bool shift)
{
    if (phase == TouchReceiver::Phase::Hover || !isStarted())
        return;
    // An event carries all fingers, but only one of them has news. The others must not keep the
    // phase or the movement of an earlier event.
    for (Touch& touch : m_touches) {
        touch.phase = Touch::Phase::Stationary;
        touch.previousGlobal = touch.global;
    }
    const auto isMeant = [finger](const Touch& touch) { return touch.id == finger; };
    if (phase == TouchReceiver::Phase::Begin) {
        std::erase_if(m_touches, isMeant); // its end went to somebody else
        m_touches.push_back({ finger, Touch::Phase::Began, position, position, {} });
    }
    const auto touch = std::ranges::find_if(m_touches, isMeant);
    if (touch == m_touches.end())
        return;
    const bool isCancelled = position == PointerEvent::NOWHERE;
    if (!isCancelled)
        touch->global = position;
    if (phase == TouchReceiver::Phase::Move)
        touch->phase = Touch::Phase::Moved;
    else if (phase == TouchReceiver::Phase::End)
        touch->phase = isCancelled ? Touch::Phase::Cancelled : Touch::Phase::Ended;
    // A touch stays with the node it began on, even when the finger leaves it. Another is looked
    // for only if that node is no longer on this stage; where nothing is hit, the stage takes it.
    if (!touch->target || touch->target->stage() != m_stage) { // also if it was removed meanwhile
        const auto hit = m_stage->hitTest(position);
        touch->target = hit ? hit : Ref<Node>(m_stage);
    }

    // Erasing makes `touch` invalid, so the target is kept apart, and this reference also holds
    // the node through the dispatch. That comes last, because a listener may stop or dispose the
    // layer and so empty m_touches.
    const Ref<Node> target = touch->target;
    const auto event = make<TouchEvent>(m_touches, shift);
    if (touch->isOver())
        m_touches.erase(touch);
    target->dispatch(*event);
}

// A touch counts for its target and for each container above it, so the search climbs from the
// target until it meets the node.
std::vector<Touch> TouchEvent::touchesOn(const Node& node) const
{
    std::vector<Touch> found;
    for (const Touch& touch : touches)
        for (Ref<Node> target = touch.target; target; target = target->parent())
            if (target == &node) {
                found.push_back(touch);
                break;
            }
    return found;
}

} // namespace gpu
