/*
 * Turns a press on a renderer into a drag. The behavior keeps a DragUi for each renderer; it
 * listens for presses, asks canDrag, and then moves the view after the pointer on each frame until
 * the hold reports its end. release first puts everything back through endDrag and then tells
 * where the data fell. A renderer taken out in the middle of a drag keeps its DragUi until that
 * release.
 */
#include "common/ui/behaviors/DragUi.h"

#include "modules/popups/getPopupScale.h"
#include "runtime/time/Clock.h"

DragBehavior::DragBehavior(const Ref<IRenderer>& dragView, const Ref<Container>& container,
    const Condition& condition, const DataSelector& dataSelector, const Ref<SoundPlayer>& dragSound,
    const QString& handlerRegion)
    : m_dragView(dragView)
    , m_container(container)
    , m_condition(condition)
    , m_dataSelector(dataSelector)
    , m_dragSound(dragSound)
    , m_handlerRegion(handlerRegion)
{
}

DragBehavior::~DragBehavior() = default;

void DragBehavior::applyTo(const Ref<IRenderer>& renderer)
{
    // A disposed DragUi may still be finishing its drag; it doesn't count, so a renderer that
    // comes back gets a new one.
    const bool isKnown = std::ranges::any_of(
        m_instances, [&](const auto& drag) { return drag->target() == renderer && !drag->isDisposed(); });
    if (!isKnown)
        m_instances.push_back(make<DragUi>(*this, renderer));
}

void DragBehavior::removeFrom(const Ref<IRenderer>& renderer)
{
    for (const auto& drag : m_instances)
        if (drag->target() == renderer)
            drag->dispose();
    // One that is being dragged stays, since its destructor would call the drag off; release
    // erases it later.
    std::erase_if(m_instances, [](const auto& drag) { return drag->isDisposed() && !drag->isDragged(); });
}

DragUi::DragUi(DragBehavior& behavior, const Ref<IRenderer>& target)
    : m_behavior(behavior)
    , m_target(target)
    , m_handle(handle())
{
    // Under a finger, a list would begin to scroll before the mouse is told.
    m_handle->on(PointerEvent::TOUCH_BEGIN, this, &DragUi::press);
    m_handle->on(PointerEvent::MOUSE_DOWN, this, &DragUi::press);
}

DragUi::~DragUi() { endDrag(); }

Ref<Node> DragUi::handle() const
{
    const Ref<Node>& whole = m_target->displayObject();
    const auto parts = whole.as<Container>();
    const auto part = parts && !m_behavior.m_handlerRegion.isEmpty()
        ? parts->child(m_behavior.m_handlerRegion)
        : Ref<Node>();
    return part ? part : whole;
}

void DragUi::dispose()
{
    m_disposed = true;
    m_handle->off(this);
}

void DragUi::press(PointerEvent& event)
{
    // Listeners may let go of the behavior, which owns this object through its list; this
    // reference keeps both until the end.
    const Ref<DragBehavior> alive(&m_behavior);
    // A second press during a drag, such as the mouse event after a touch, starts nothing but is
    // still stopped.
    if (!isDragged()) {
        if (!m_behavior.canDrag(m_target->data()))
            return;
        start(event);
    }
    event.stopPropagation();
}

void DragUi::start(const PointerEvent& event)
{
    const Value item = m_target->data();
    const Ref<Stage> stage = m_handle->stage();
    m_container = m_behavior.m_container ? m_behavior.m_container : Ref<Container>(stage);
    m_hold = make<Hold>(stage, event, Hold::Told { .end = { this, &DragUi::release } });
    m_data = m_behavior.m_dataSelector ? m_behavior.m_dataSelector(item) : item;
    m_view = m_behavior.m_dragView ? m_behavior.m_dragView : m_target;
    const Ref<Node> view = m_view->displayObject();
    const QPointF grabbed = event.positionIn(*m_handle);
    const QSizeF handleSize = m_handle->bounds().size();
    if (m_view == m_target) {
        // Noted before the view is added to the drag container, because that takes it away from
        // here.
        const auto parent = view->parent();
        m_home = { parent, parent->indexOf(view), view->transform() };
    } else
        m_view->setData(m_data);
    view->setScale(getPopupScale(int(stage->stageWidth()), int(stage->stageHeight())));
    // Keeps the relative place of the grip when the sizes differ: 30 on a handle 60 wide becomes
    // 50 on a view 100 wide.
    m_grab = { grabbed.x() / handleSize.width() * view->width(),
        grabbed.y() / handleSize.height() * view->height() };
    m_container->add(view);

    Clock::get().onFrame(this, &DragUi::step);
    // Places the view at once, not a frame later. The first moveSignal therefore comes before
    // dragSignal.
    step();
    if (m_behavior.m_dragSound)
        m_behavior.m_dragSound->play();
    m_behavior.dragSignal.dispatch(item);
}

void DragUi::step()
{
    const QPointF pointer = m_hold->position();
    const QPointF corner = m_container->toLocal(pointer) - m_grab;
    m_view->displayObject()->setPosition(std::trunc(corner.x()), std::trunc(corner.y()));
    m_behavior.moveSignal.dispatch(m_data, m_view, pointer);
}

void DragUi::release()
{
    const Ref<DragBehavior> alive(&m_behavior);
    // Copied because endDrag clears both the data and the hold.
    const Value data = m_data;
    const QPointF place = m_hold->position();
    endDrag();
    m_behavior.dropSignal.dispatch(data, place);
    // This may destroy the object itself, so nothing may use its members afterwards.
    std::erase_if(m_behavior.m_instances, [this](const auto& drag) { return drag == this && m_disposed; });
}

void DragUi::endDrag()
{
    if (!m_hold)
        return;
    Clock::get().offFrame(this, &DragUi::step);
    if (const Ref<Node> view = m_view->displayObject()) {
        view->removeFromParent();
        if (m_home) {
            // The parent may have lost children meanwhile: with index 5 and 3 children left, the
            // view goes in at 3, the end.
            m_home->parent->insert(view, std::min(m_home->index, m_home->parent->size()));
            view->setTransform(m_home->place);
        }
    }
    m_home.reset();
    m_view = nullptr;
    m_container = nullptr;
    m_hold = nullptr;
    m_data = {};
}
