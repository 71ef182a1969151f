/*
 * Turns a tap on the grid into a command or an open wheel, and a choice in the wheel into a
 * command. A selection is first narrowed to one item; if its default action is allowed, that is
 * sent at once, otherwise the wheel opens with what is available. One wheel serves all items, so
 * opening it for another closes it first. While it is open, m_item and m_target are set and a
 * frame handler keeps the display current; close() undoes all of this.
 */
#include "modules/gridactions/view/GridActionWheelMediator.h"

#include "common/gamedata/model/ItemProxy.h"
#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/model/StateIconProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/common/IsoEngineModes.h"
#include "isoengine/view/IsoEngineMediator.h"
#include "modules/gridactions/GridActionsDefines.h"
#include "modules/gridactions/model/GridActionsProxy.h"
#include "modules/gridactions/notifications/GridActionNotificationVo.h"
#include "modules/gui/GuiDefines.h"
#include "modules/gui/NumberFormatter.h"
#include "modules/main/MainDefines.h"
#include "modules/main/util/StringUtils.h"
#include "modules/overlays/OverlaysModule.h"
#include "modules/overlays/view/ItemInstanceOverlayMediator.h"
#include "modules/popups/PopupDefines.h"
#include "modules/shop/PremiumOffer.h"
#include "runtime/locale/Texts.h"
#include "runtime/time/Clock.h"

GridActionWheelMediator::GridActionWheelMediator()
    : Mediator(NAME)
{
    hear(IsoEngineDefines::INFO_OBJECTS_SELECTED, { this, &GridActionWheelMediator::select });
    hear(GridDataDefines::INFO_ITEM_INSTANCE_STATE_SELCTION_REQUIRED,
        { this, &GridActionWheelMediator::open });
    hear(GridDataDefines::INFO_ITEM_INSTANCE_STATE_CHANGED, { this, &GridActionWheelMediator::itemChanged });
    hear(GuiDefines::INFO_FADE_OUT, { this, &GridActionWheelMediator::close });
}

void GridActionWheelMediator::onRegister()
{
    // Found once and kept; the handlers use both without testing them.
    m_overlays = find<ItemInstanceOverlayMediator>(OverlaysDefines::GIRD_ACTION_MEDIATOR_NAME);
    m_actions = find<GridActionsProxy>();
}

// Opening and closing

/// The objects on the tapped cell, or the item whose icon was tapped.
void GridActionWheelMediator::select(const Value& selection)
{
    // An empty selection closes the wheel, whereas a tap that finds no item, below, leaves it as
    // it is.
    if (!selection)
        return close();
    auto item = selection.as<GameItemInstanceVO>();
    if (!item)
        item = m_actions->filterInteractionObject(elements<IsoEngineObjectVO>(selection))
                   .as<GameItemInstanceVO>();
    if (!item)
        return;
    // What can be collected is collected at once, without the wheel.
    const auto collect = m_actions->getActionModeByName(GridActionsDefines::DEFAULT_MODE_ACTION);
    if (m_actions->isGridActionAllowed(collect, item))
        send(GridActionsDefines::CMD_APPLY_GRID_ACTION, make<GridActionNotificationVo>(item, collect));
    else
        open(item);
}

void GridActionWheelMediator::open(const Ref<GameItemInstanceVO>& item)
{
    // Another tap on the same item leaves the wheel alone instead of building it up again.
    if (isOpen() && m_item == item)
        return;
    close();
    // The signals are connected only here, with the wheel's making. Connected at each opening,
    // they would call choose() several times for one choice.
    if (!m_wheel) {
        m_wheel = make<ActionWheelUi>();
        m_wheel->closeSignal.add(this, &GridActionWheelMediator::close);
        m_wheel->selectSignal.add(this, &GridActionWheelMediator::choose);
    }
    // Comes before m_item and m_target are set, so there is nothing to undo when the wheel stays
    // closed.
    if (!showActions(item))
        return;
    const auto kind = item->gameItem();
    m_wheel->setItem(*kind, int(find<ItemProxy>()->getLevelUpInheritanceList(kind).size()));
    m_item = item;
    // An item in a group has the wheel over the whole group. Closing must therefore go by
    // m_target, not by m_item.
    const auto group = item->group.lock();
    m_target = group ? Ref<IsoEngineObjectVO>(group) : Ref<IsoEngineObjectVO>(item);
    m_overlays->addOverlay(m_target, m_wheel, true, true);
    send(MainDefines::CMD_ADD_RETURN_BTN_SIGNAL, Handler(this, &GridActionWheelMediator::close));
    Clock::get().onFrame(this, &GridActionWheelMediator::showState);
    // Fills in the state now rather than with the next frame.
    showState();
}

void GridActionWheelMediator::close()
{
    Clock::get().offFrame(this, &GridActionWheelMediator::showState);
    m_item = nullptr;
    m_isGliding = false;
    // Emptied before the overlay is removed, so that a close() called meanwhile ends at the test
    // below. The same test makes it harmless to close a wheel that isn't open.
    const auto target = std::exchange(m_target, nullptr);
    if (!target)
        return;
    m_overlays->removeOverlay(target);
    // Must name the same handler as open() did, to take back the one added there.
    send(MainDefines::CMD_SPLICE_RETURN_BTN_SIGNAL, Handler(this, &GridActionWheelMediator::close));
}

/// The item may have gone and taken the wheel along.
bool GridActionWheelMediator::isOpen() const
{
    return m_target && m_overlays->getOverlay(m_target) == m_wheel;
}

void GridActionWheelMediator::itemChanged(const Ref<GameItemInstanceVO>& item)
{
    // Changes of other items are ignored. For the shown one, showActions() has already refilled
    // the wheel when it returns true.
    if (m_item && m_item == item && !showActions(item))
        close();
}

// What is shown

bool GridActionWheelMediator::showActions(const Ref<GameItemInstanceVO>& item)
{
    const auto actions = m_actions->getAvailableActionsByItemInstance(item);
    if (item->inQueue || actions.empty())
        return false;
    std::vector<WheelEntry> entries;
    for (const auto& action : actions) {
        if (action->name != GridActionsDefines::DEFAULT_MODE_ACTION) {
            entries.push_back({ action, m_actions->getActionLabel(action, item), action->iconLabel });
            continue;
        }
        const auto steps = stepsOf(item, action);
        // With two or more states to choose from, only these are shown and the entries gathered so
        // far are dropped. A single one joins the other actions.
        if (steps.size() > 1) { // the item waits for this choice
            m_wheel->setChoices(steps);
            return true;
        }
        entries.insert(entries.end(), steps.begin(), steps.end());
    }
    m_wheel->setActions(entries);
    return true;
}

/// An entry for each state that can follow.
std::vector<WheelEntry> GridActionWheelMediator::stepsOf(
    const Ref<GameItemInstanceVO>& item, const Ref<GridActionVO>& action) const
{
    const auto icons = find<StateIconProxy>();
    // The item must have a state here, as neither pointer is tested.
    const StateVo& state = *item->stateInstance->state;
    const QString label
        = state.labelNext.isEmpty() ? m_actions->getActionLabel(action, item) : state.labelNext;
    std::vector<WheelEntry> steps;
    for (const auto& weak : state.nextStates) {
        const auto next = weak.lock();
        // A state that takes time has an icon of its own; one without a duration gets the item's.
        steps.push_back({ action, label,
            next->duration > 0 ? icons->getMetaIconByState(next) : icons->getMetaIconByItemInstance(item),
            next });
    }
    return steps;
}

void GridActionWheelMediator::showState()
{
    // Runs with each frame, and so notices when the overlay has gone; close() then takes this
    // handler off the clock.
    if (!isOpen())
        return close();
    const auto running = m_item->stateInstance;
    m_wheel->setState(running ? running->state : nullptr,
        running ? find<SuperTimerProxy>()->getProgressByContent(running) : nullptr);
    followWheel();
}

/// Where the HUD has pushed the wheel off its item, the item glides below it.
void GridActionWheelMediator::followWheel()
{
    const auto engine = find<IsoEngineMediator>();
    const auto& wheel = m_wheel->displayObject();
    const QPointF way = QPointF(wheel->x(), wheel->y())
        - engine->getIScreenCoordinates(m_target, IsoEngineCoordinatesDefines::TOP_CENTER);
    // Two thresholds keep the view from starting and stopping at every small shift. With a wheel
    // 200 wide, gliding starts beyond 200 and then goes on until the distance is 2 or less.
    m_isGliding = std::hypot(way.x(), way.y()) > (m_isGliding ? 2 : m_wheel->width());
    // A fifth of the remaining way per frame, so the glide slows towards its end: at 100 it asks
    // for 20, at 50 for 10.
    if (m_isGliding)
        engine->moveView(way / 5);
}

// What was chosen

void GridActionWheelMediator::choose(const WheelEntry& entry)
{
    // Kept before close(), which empties m_item.
    const auto item = m_item;
    close();
    if (!item)
        return;
    const auto running = item->stateInstance;
    // Only a real choice between states is sent as such. With one following state the action
    // itself is applied, although its entry names a state, too.
    if (entry.nextState && running && running->state->nextStates.size() > 1)
        send(GridDataDefines::CMD_SELECT_ITEM_INSTANCE_NEXT_STATE,
            make<List<>>(List<> { item, entry.nextState }));
    else if (entry.action->name == GridActionsDefines::CANCEL_STATE_MODE)
        askToFinish(item, entry.action);
    else
        send(GridActionsDefines::CMD_APPLY_GRID_ACTION, make<GridActionNotificationVo>(item, entry.action));
}

void GridActionWheelMediator::askToFinish(
    const Ref<GameItemInstanceVO>& item, const Ref<GridActionVO>& action) const
{
    const double left = item->stateInstance->endTime - find<SuperTimerProxy>()->serverTime();
    // The price follows from the time left by the server's clock when the question is asked, and
    // the same figure goes into the question, the offer and the command.
    const int price = find<PortalConfigurationProxy>()->calculatePremiumMoneyForTime(left);
    const auto question = make<ConfirmationPopupVo>();
    question->message = StringUtils::replace(
        _("Do you want to finish the building of %1$s immediately for %2$s {premium_money}?"),
        { item->item->name, NumberFormatter().format(price) });
    // The notice that itemChanged() hears. The wheel was closed before the question, so it has no
    // effect there unless the item's wheel is open again.
    question->abortNotification = GridDataDefines::INFO_ITEM_INSTANCE_STATE_CHANGED;
    question->abortData = item;
    offerForPremium(*question, price, find<UserDataProxy>()->purse()->premiumMoney,
        GridActionsDefines::CMD_APPLY_GRID_ACTION, make<GridActionNotificationVo>(item, action, price));
    send(PopupDefines::INFO_CONFIRMATION_REQUIRED, question);
}
