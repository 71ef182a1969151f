/*
 * Joins the view of the grounds to the model: what the camera and the fingers tell becomes
 * notifications, and notifications become changes to camera, sprites and scenes. While an object
 * is placed or moved, showGhost lifts its sprite into the ghost scene, dragObject moves it and
 * releaseGhost puts it down or gives it up; returnGhost brings the sprite back to the content
 * scene. The constructor only connects things; the proxies and m_finger are there from onRegister
 * on, and the handlers rely on them.
 */
#include "isoengine/view/IsoEngineMediator.h"

#include "isoengine/IsoEngineDefines.h"
#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/common/IsoEngineModes.h"
#include "isoengine/model/IsoEngineActionProxy.h"
#include "isoengine/model/IsoEngineGridProxy.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "isoengine/ui/IIsoEngineObjectUi.h"
#include "modules/match/MatchDefines.h"
#include "runtime/app/Application.h"
#include "runtime/core/List.h"
#include "runtime/core/Mistakes.h"
#include "tessaly/events/IsoEvent.h"

#include <unordered_set>

namespace {

/// What may be seen around a grid, in pixels of the projected world.
QRectF limitsOf(const IsoEngineGridVo& grid)
{
    // A grid of exactly 30 cells still counts as small, and only its x is looked at.
    constexpr double SMALL_GRID = 30; // cells
    return grid.bounds.x() > SMALL_GRID ? QRectF(-2048, -512, 4096, 2816) : QRectF(-1918, -768, 3838, 2716);
}

/// Finds the flat things that lie on another one, in any cell, and on each other in turn. Ground pieces don't
/// count.
class Above {
public:
    explicit Above(const IsoEngineGridProxy& grid)
        : m_grid(grid)
    {
    }
    /// What lies on another one comes before it.
    CellStack of(const Ref<IsoEngineItemInstanceVO>& item)
    {
        // The item itself is found last, after everything above it, and is taken off again.
        visit(item);
        m_found.pop_back();
        return m_found;
    }

private:
    void visit(const Ref<IsoEngineItemInstanceVO>& item)
    {
        // Things that share several cells are met more than once. This also ends circles, in which
        // two things lie on each other in different cells.
        if (!m_seen.insert(item.get()).second)
            return;
        item->eachCell([&](int x, int y) {
            const CellStack* stack = m_grid.getContentAt(x, y);
            // Goes from the top of the cell down to the item and leaves alone what lies below it.
            // A cell without a stack counts as empty.
            for (size_t i = stack ? stack->size() : 0; i-- > 0 && (*stack)[i] != item;)
                if ((*stack)[i]->bounds.z == 0 && !(*stack)[i]->unlocksArea)
                    visit((*stack)[i]);
        });
        // Added only after what lies on it: with C on B on the item, the list is C, B.
        m_found.push_back(item);
    }

    const IsoEngineGridProxy& m_grid;
    std::unordered_set<const IsoEngineItemInstanceVO*> m_seen;
    CellStack m_found;
};

} // namespace

IsoEngineMediator::IsoEngineMediator(const Ref<IsoView>& view)
    : Mediator(NAME, view)
    , m_view(view)
    , m_camera(make<CameraControl>(view))
{
    m_view->mainContainer()->setName("isoView");
    m_camera->movedSignal.add(this, [this] { send(IsoEngineDefines::INFO_PANNING_VIEW); });
    m_camera->stoppedSignal.add(this, [this] { send(IsoEngineDefines::INFO_VIEW_PANNED); });
    m_camera->pinchedSignal.add(
        this, [this](bool isCloser) { send(IsoEngineDefines::INFO_VIEW_ZOOMED, isCloser); });
    // This notification is also heard below: zoomChanged brings the camera back into the limits at
    // each step of a zoom.
    m_camera->zoomingSignal.add(
        this, [this] { send(IsoEngineDefines::INFO_ZOOM_LEVEL_CHANGED, m_view->currentZoom()); });

    hear(IsoEngineInternalDefines::INFO_ISO_SPACE_CHANGED, { this, &IsoEngineMediator::spaceChanged });
    hear(IsoEngineInternalDefines::INFO_GRID_CLEARED, { this, &IsoEngineMediator::gridChanged });
    hear(IsoEngineProxy::INFO_GRID_SIZE_CHANGED, { this, &IsoEngineMediator::centreOnGrid });
    hear(MatchDefines::INFO_CENTER_CAMERA_ON_MATCH_START, { this, &IsoEngineMediator::centreOnGrid });
    hear(IsoEngineInternalDefines::INFO_ACTION_GHOST_ADDED, { this, &IsoEngineMediator::showGhost });
    hear(IsoEngineInternalDefines::INFO_ACTION_GHOST_REMOVED, { this, &IsoEngineMediator::returnGhost });
    hear(IsoEngineDefines::INFO_OBJECT_UPDATED, { this, &IsoEngineMediator::rotateItemInstance });
    hear(IsoEngineDefines::INFO_OBJECT_ROTATED, { this, &IsoEngineMediator::rotateItemInstance });
    hear(IsoEngineDefines::INFO_MOUSE_EVENTS_ENABLED, { this, &IsoEngineMediator::registerEvents });
    hear(IsoEngineDefines::INFO_MOUSE_EVENTS_DISABLED, { this, &IsoEngineMediator::unregisterEvents });
    hear(IsoEngineDefines::INFO_OVERLAY_OPENED, { this, [this] { m_finger->forget(); } });
    hear(IsoEngineDefines::INFO_ZOOM_LEVEL_CHANGE, { this, &IsoEngineMediator::zoomRequested });
    hear(IsoEngineDefines::INFO_ZOOM_LEVEL_CHANGED, { this, &IsoEngineMediator::zoomChanged });
    hear(IsoEngineDefines::INFO_ZOOM_IN, { this, [this] { stepZoom(true); } });
    hear(IsoEngineDefines::INFO_ZOOM_OUT, { this, [this] { stepZoom(false); } });
    hear(IsoEngineDefines::INFO_ZOOM_RESET_REQUESTED, { this, [this] { m_view->resetMainContainer(); } });
}

void IsoEngineMediator::onRegister()
{
    m_engine = find<IsoEngineProxy>();
    m_action = find<IsoEngineActionProxy>();
    m_grid = find<IsoEngineGridProxy>();
    // Its constructor looks up proxies through this mediator, so it is made here, next to the
    // other lookups.
    m_finger = make<FingerControl>(*this, m_view, m_camera);
    m_finger->carriedSignal.add(
        { this, [this](QPoint position) { dragObject(m_action->actionObject(), position); } });
    m_finger->tappedSignal.add(this, &IsoEngineMediator::tapped);
    m_finger->pannedSignal.add({ this, [this] { send(IsoEngineDefines::INFO_VIEW_PANNED); } });
    // The order matters: the ghost scene is added last and so lies above the content.
    for (const auto& [scene, id] :
        { std::pair(m_contentScene, "contentScene"), { m_ghostScene, "ghostScene" } }) {
        scene->setId(id);
        scene->container()->setName(id);
        m_view->addScene(scene);
    }
    m_view->setCurrentZoom(1);
    m_view->on(IsoEvent::RESIZE, this, &IsoEngineMediator::resized);
}

void IsoEngineMediator::onRemove()
{
    m_view->off(IsoEvent::RESIZE, this, &IsoEngineMediator::resized);
    unregisterEvents();
    // A coast or a zoom under way would otherwise go on moving the view.
    m_camera->stop();
}

void IsoEngineMediator::spaceChanged()
{
    registerEvents();
    m_view->render();
}

void IsoEngineMediator::gridChanged()
{
    const auto& grid = m_grid->grid();
    m_camera->setLimits(grid ? std::optional(limitsOf(*grid)) : std::nullopt);
}

/// Wherever a finger, or its last push, was about to lead the camera.
void IsoEngineMediator::centreOnGrid()
{
    // The limits come first, as the grid may have another size now. Then coasting and the finger
    // are ended, so that neither pulls the camera away from the middle again.
    gridChanged();
    m_camera->grab();
    m_finger->forget();
    const auto middle = make<IsoEngineMoveViewToPositionNotificationVO>();
    middle->duration = 0;
    send(IsoEngineDefines::CMD_MOVE_VIEW_TO_POSITION, middle);
}

void IsoEngineMediator::registerUiFactory(const Ref<IIsoEngineObjectUiFactory>& factory, const Class& objects)
{
    // A second factory for the same class takes the place of the first.
    m_factories[&objects] = factory;
}

Ref<IIsoEngineObjectUi> IsoEngineMediator::createUi(const Ref<IsoEngineObjectVO>& object) const
{
    // Only the object's own class is looked up, so a factory for a base class doesn't serve the
    // classes derived from it.
    const auto found = m_factories.find(&object->type());
    if (found == m_factories.end())
        throw ArgumentError("no factory makes the sprites of " + object->type().name());
    return found->second->createUi(object, m_engine->options());
}

void IsoEngineMediator::raiseWhatLiesOn(const Ref<IsoEngineObjectVO>& object)
{
    const auto item = object.as<IsoEngineItemInstanceVO>();
    if (!item || item->bounds.z != 0 || !item->sprite)
        return;
    // Ground pieces are lowered instead, and nothing on them has to be raised.
    if (item->unlocksArea) {
        m_contentScene->lowerChild(item->sprite);
        return;
    }
    const CellStack above = Above(*m_grid).of(item);
    // Backwards, from the lowest to the topmost, because each one is added on top of the last: for
    // C, B it adds B and then C. What isn't in the content scene itself, such as a member of a
    // group, stays where it is.
    for (auto flat = above.rbegin(); flat != above.rend(); ++flat)
        if (m_contentScene->removeChild((*flat)->sprite))
            m_contentScene->addChild((*flat)->sprite);
}

void IsoEngineMediator::forceRender(const Ref<IsoContainer>& container)
{
    if (container)
        container->render(false);
    m_view->render(true);
}

void IsoEngineMediator::rotateItemInstance(const Ref<IsoEngineObjectVO>& object)
{
    if (object->sprite)
        object->sprite->update();
}

void IsoEngineMediator::setHighlight(const Ref<IsoEngineObjectVO>& object, bool hasValidPosition)
{
    // The highlight marks a bad place, hence the negation.
    if (object && object->sprite)
        object->sprite->setHighlight(!hasValidPosition);
}

QPointF IsoEngineMediator::cellOf(const Pt& position) const
{
    // Positions count from the grid's origin: with an origin of (-10, -10), position (4, 6) is
    // cell (-6, -4). There must be a grid.
    return m_grid->grid()->origin + position.flat();
}

/// Lifts it above all other objects. It is red until its first place was looked at.
void IsoEngineMediator::showGhost(const Ref<IsoEngineObjectVO>& ghost)
{
    if (!ghost)
        return;
    if (const auto sprite = ghost->sprite) {
        const QPointF cell = cellOf(ghost->position);
        sprite->update();
        sprite->setPosition(cell.x(), cell.y());
        setHighlight(ghost, false);
        m_ghostScene->addChild(sprite);
        m_ghostScene->render();
    }
    send(IsoEngineDefines::INFO_GHOST_ADDED, ghost);
    if (m_action->actionMode() == IsoEngineModes::PLACE_OBJECT_ACTION) {
        // Starts the 300 ms in which a tap doesn't put the new object down.
        m_finger->guardNewGhost();
        bringIntoView(ghost);
    }
}

/// A new object begins in the middle of the grid. Players who look elsewhere find it in front of them, or
/// look at it where it has to stay, as stands do.
void IsoEngineMediator::bringIntoView(const Ref<IsoEngineObjectVO>& ghost)
{
    const Stage& stage = Application::get().stage();
    const QRectF screen(0, 0, stage.stageWidth(), stage.stageHeight());
    const double right = screen.width() / 6, down = screen.height() / 6; // at the edges, buttons may hide it
    // A function, because the object or the camera may move between the checks and the place must
    // be worked out anew.
    const auto place
        = [&] { return getIScreenCoordinates(ghost, IsoEngineCoordinatesDefines::BOTTOM_CENTER); };
    // On a stage of 1200 by 600, this goes from 200 to 1000 across and from 100 to 500 down.
    const QRectF inFront = screen.adjusted(right, down, -right, -down);
    if (inFront.contains(place()))
        return;
    // A made-up touch, only to learn which cell lies in the middle of the stage; without a grid
    // there is none, and the object isn't dragged.
    gpu::Touch middle {};
    middle.global = screen.center();
    if (const auto position = getGridPositionByTouch(middle))
        dragObject(ghost, *position);
    // If the object is still not in front, the camera goes to it as far as the limits let it: from
    // a middle of 600 to an object at 1500, it pans by 900 pixels.
    if (!inFront.contains(place()))
        m_camera->pan(place() - screen.center());
}

void IsoEngineMediator::returnGhost(const Ref<IsoEngineObjectVO>& ghost)
{
    if (const auto sprite = ghost ? ghost->sprite : nullptr) {
        const QPointF cell = cellOf(ghost->localPosition());
        sprite->setHighlight(false);
        sprite->update();
        sprite->setPosition(cell.x(), cell.y());
        m_contentScene->addChild(sprite);
        // The sprite now lies on top of the content, also over flat things that belong on it.
        raiseWhatLiesOn(ghost);
    }
    renderContent();
}

void IsoEngineMediator::zoomRequested(const Value& zoom)
{
    const auto request = zoom.as<Dict>();
    // The request is a bare zoom or a Dict with "zoomFactor" and "pan"; a bare zoom stays in the
    // limits. This must be set before zoomTo, because keepInLimits reads it at each step, and it
    // holds until the next request or step.
    m_staysInLimits = !request || request->get<bool>("pan");
    m_camera->zoomTo((request ? request->get("zoomFactor") : zoom).to<double>());
}

/// The player's own steps always stay in the limits.
void IsoEngineMediator::stepZoom(bool isCloser, std::optional<QPointF> centre)
{
    m_staysInLimits = true;
    if (isCloser)
        m_camera->zoomIn(centre);
    else
        m_camera->zoomOut(centre);
}

void IsoEngineMediator::zoomChanged(const Value& zoom)
{
    if (zoom)
        keepInLimits();
}

void IsoEngineMediator::resized()
{
    m_camera->settle();
    // The zoom goes first, since the ends between which the camera may stand depend on it. Unlike
    // keepInLimits, this doesn't ask m_staysInLimits.
    m_camera->keepZoomInLimits();
    m_camera->keepInLimits(); // also where a match has led the camera
}

void IsoEngineMediator::keepInLimits()
{
    m_camera->keepZoomInLimits();
    if (m_staysInLimits)
        m_camera->keepInLimits();
}

QPointF IsoEngineMediator::getIScreenCoordinates(
    const Ref<IsoEngineObjectVO>& object, const QString& anchor, bool precise) const
{
    using namespace IsoEngineCoordinatesDefines;
    // An anchor that is none of the three named here means the corner at the object's position, on
    // the ground.
    const bool isCentre = anchor == TOP_CENTER || anchor == BOTTOM_CENTER;
    const bool isTop = anchor == TOP_CENTER || anchor == TOP_LEFT;
    const double cellSize = m_engine->options()->gridCellSize;
    const QPointF cell = cellOf(object->position) + (isCentre ? object->bounds.flat() / 2 : QPointF());
    // With an origin of (-10, -10), cells of 20 and an object of 2 by 2 by 3 at (4, 6), TOP_CENTER
    // is cell (-5, -3) and so the point (-100, -60, 60) before the projection.
    const QPointF seen = m_view->isoToLocal(
        { cell.x() * cellSize, cell.y() * cellSize, isTop ? object->bounds.z * cellSize : 0 });
    return precise ? seen : QPointF(std::trunc(seen.x()), std::trunc(seen.y()));
}

void IsoEngineMediator::registerEvents()
{
    m_view->displayObject()->on(gpu::TouchEvent::TOUCH, m_finger.get(), &FingerControl::touched);
    // The wheel is heard on the whole stage, touches only on the view.
    Application::get().stage().on(PointerEvent::WHEEL, this, &IsoEngineMediator::turnWheel);
}

void IsoEngineMediator::unregisterEvents()
{
    // Event, receiver and method must be the same as in registerEvents, or the handlers stay
    // connected.
    m_view->displayObject()->off(gpu::TouchEvent::TOUCH, m_finger.get(), &FingerControl::touched);
    Application::get().stage().off(PointerEvent::WHEEL, this, &IsoEngineMediator::turnWheel);
}

void IsoEngineMediator::turnWheel(PointerEvent& event)
{
    const bool isCloser = event.wheel > 0;
    stepZoom(isCloser, event.stagePosition);
    // Told here, because the camera's pinchedSignal comes only from two fingers.
    send(IsoEngineDefines::INFO_VIEW_ZOOMED, isCloser);
}

/// What goes wrong in the commands that it sets off is no matter of the player's: the touch has ended.
void IsoEngineMediator::tapped(QPoint position, bool shift)
{
    try {
        // While there is a ghost, a tap decides about it and selects nothing. The tapped cell
        // doesn't matter then: the ghost is put down where it stands.
        if (const auto ghost = m_action->actionObject())
            return releaseGhost(ghost, shift);
        const auto objects = m_engine->getObjectsAt(position.x(), position.y());
        // Nothing hit is told as an empty value, not as an empty list.
        send(IsoEngineDefines::INFO_OBJECTS_SELECTED,
            objects.empty() ? Value() : make<List<Ref<IsoEngineObjectVO>>>(objects));
    } catch (const std::exception& error) {
        reportMistake(QString("error after a tap on the grounds: ") + error.what());
    }
}

/// The cell becomes the middle of the object's footprint.
void IsoEngineMediator::dragObject(const Ref<IsoEngineObjectVO>& object, QPoint position)
{
    // Sent before the move, while the object is still at its old place; its counterpart at the end
    // works from the new one. The two must enclose the move.
    send(IsoEngineInternalDefines::CMD_FADE_IN_SURROUNDING_ITEM_INSTANCES, object);
    const auto step = make<IsoEngineObjectNotificationVO>();
    step->object = object;
    // Halves are cut to whole cells: an object of 5 by 4 dragged to cell (10, 10) gets position
    // (8, 8).
    step->position = position - QPoint(int(object->bounds.x / 2), int(object->bounds.y / 2));
    send(IsoEngineInternalDefines::CMD_MOVE_OBJECT, step);
    if (object->sprite) {
        // Read after the command, so the sprite goes where the model has the object, even if that
        // isn't the cell that was asked for. The check for the highlight also needs the new place.
        const QPointF cell = cellOf(object->localPosition());
        object->sprite->glideTo(cell.x(), cell.y());
    }
    setHighlight(object, m_engine->isPositionValid(object));
    send(IsoEngineInternalDefines::CMD_FADE_OUT_SURROUNDING_ITEM_INSTANCES, object);
}

/// Puts it down where it can stand, else gives it up.
void IsoEngineMediator::releaseGhost(const Ref<IsoEngineObjectVO>& ghost, bool shift)
{
    if (!m_engine->isPositionValid(ghost)) {
        send(IsoEngineDefines::CMD_CANCEL_CURRENT_INTERACTION);
        return;
    }
    // Both are copied before the ghost is removed, as the action may be gone afterwards. A mode
    // that isn't named below leaves the ghost as it is.
    const Value request = m_action->actionParams();
    const QString mode = m_action->actionMode();
    if (mode == IsoEngineModes::PLACE_OBJECT_ACTION) {
        send(IsoEngineInternalDefines::CMD_REMOVE_ACTION_GHOST);
        // With Shift held, the type asks for placing to go on.
        send(IsoEngineDefines::CMD_ADD_OBJECT, request,
            shift ? IsoEngineDefines::TYPE_CONTINIOUSLY : QString());
    } else if (mode == IsoEngineModes::MOVE_MODE_ACTION) {
        send(IsoEngineInternalDefines::CMD_REMOVE_ACTION_GHOST);
        send(IsoEngineInternalDefines::CMD_SET_OBJECT_POSITION, request);
        renderContent();
    } else if (mode == IsoEngineModes::LEVELUP_MODE_ACTION) {
        // Unlike the two modes above, this one sends no command to remove the ghost but hands it
        // over as the object to add. The engine's validator is taken away, and the one from the
        // request goes along instead. The request must be an
        // IsoEngineUpgradeItemInstanceNotificationVO, as the cast isn't checked.
        m_engine->setPositionValidator({});
        const auto placing = make<IsoEngineObjectNotificationVO>();
        placing->object = ghost;
        placing->positionValidator
            = request.as<IsoEngineUpgradeItemInstanceNotificationVO>()->positionValidator;
        placing->placedBefore = true;
        send(IsoEngineDefines::CMD_ADD_OBJECT, placing);
        send(IsoEngineDefines::INFO_ITEM_INSTANCE_UPGRADED, request);
        renderContent();
    }
}
