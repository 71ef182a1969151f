/*
 * Gives a touch to one of two display trees by two means: a listener on the stage, which cuts
 * short pointer events that a classic node has taken, and a listener on the GPU root, which
 * switches the classic tree's touchability. begin() and watch() attach them separately, and
 * giveBackClassicTree() undoes the switch.
 */
#include "modules/main/TouchArbiter.h"

#include "runtime/app/Application.h"

namespace {

constexpr const char* POINTER_EVENTS[] = { PointerEvent::MOUSE_DOWN, PointerEvent::MOUSE_UP,
    PointerEvent::TOUCH_BEGIN, PointerEvent::TOUCH_END, PointerEvent::TOUCH_MOVE, PointerEvent::TOUCH_OUT,
    PointerEvent::TOUCH_ROLL_OUT, PointerEvent::TOUCH_ROLL_OVER };

Stage& stage() { return Application::get().stage(); }

} // namespace

TouchArbiter::TouchArbiter(const Ref<Container>& classicTree)
    : m_classicTree(classicTree)
{
}

TouchArbiter::~TouchArbiter() { stage().off(this); }

void TouchArbiter::begin()
{
    for (const auto event : POINTER_EVENTS)
        stage().on(event, this, &TouchArbiter::keepFromGpu, { .priority = -1 });
}

void TouchArbiter::watch(const Ref<Node>& gpuRoot)
{
    gpuRoot->on(gpu::TouchEvent::TOUCH, this, &TouchArbiter::onGpuTouch);
}

void TouchArbiter::keepFromGpu(Event& event)
{
    if (event.target != Ref<EventDispatcher>(&stage()))
        event.stopImmediatePropagation();
}

void TouchArbiter::onGpuTouch(gpu::TouchEvent& event)
{
    // An empty list counts as all over too, so front() below has an element to look at.
    if (std::ranges::all_of(event.touches, &gpu::Touch::isOver))
        setClassicTreeInReach(true);
    else if (event.touches.front().phase == gpu::Touch::Phase::Began)
        setClassicTreeInReach(false);
}

void TouchArbiter::setClassicTreeInReach(bool on)
{
    if (const auto tree = m_classicTree.lock())
        tree->setTouchable(on);
    Application::get().input().setMapsTouchToMouse(on);
}
