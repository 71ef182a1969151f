/*
 * Holds the actions and the current mode, and decides what an item allows. onRegister pairs each
 * action with a validator, which judges by the item, by whose grid it is on and by whether a
 * tester is at work. Actions without a tag can be set as modes; those with one belong to certain
 * buildings and take the place of the default action there. applyGridAction brings it together: it
 * picks the action, has it validated, and then queues it or sends its notification.
 */
#include "modules/gridactions/model/GridActionsProxy.h"

#include "common/gamedata/GameDataDefines.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/griddata/model/vo/GridDataQueuedActionVO.h"
#include "modules/gridactions/GridActionsDefines.h"
#include "modules/gridactions/model/GridActionQueueProxy.h"
#include "modules/gridactions/model/errors/GridActionError.h"
#include "modules/gridactions/model/validator/custom/CustomActionValidators.h"
#include "modules/gridactions/notifications/GridActionNotificationVo.h"

using namespace GridActionsDefines;

namespace {

// Gives the table below a plain function for each validator, so it can be constant although
// validators are made only once there is a core.
template <class Validator> Ref<IGridActionValidator> by(const Ref<Core>& core)
{
    return make<Validator>(core);
}

struct ActionRow {
    const char* name;
    const char* icon; // in the wheel
    const char* notification; // that does it
    Ref<IGridActionValidator> (*makeValidator)(const Ref<Core>& core);
    bool isCancelable = false;
    const char* tag = nullptr; // of a custom action
};

// The order counts: of several custom actions that suit a building, getCustomActionMode takes the
// first that is allowed. Names must be unique, since a mode is found by its name. Placing has no
// notification, so applying it sends nothing by itself.
constexpr ActionRow ACTIONS[] {
    { MOVE_MODE_ACTION, MOVE_MODE_ACTION_FRAMELABEL, CMD_MOVE_ITEM_INSTANCE, by<MoveActionValidator>, true },
    { WRECK_MODE_ACTION, WRECK_MODE_ACTION_FRAMELABEL, CMD_REMOVE_ITEM_INSTANCE, by<RemoveActionValidator> },
    { INVENTORY_MODE_ACTION, INVENTORY_MODE_ACTION_FRAMELABEL, CMD_STORE_ITEM_INSTANCE,
        by<InventoryActionValidator> },
    { LEVELUP_MODE_ACTION, LEVELUP_MODE_ACTION_FRAMELABEL, CMD_LEVELUP_ITEM_INSTANCE,
        by<LevelUpActionValidator> },
    { DEFAULT_MODE_ACTION, nullptr, CMD_SELECT_ITEM_INSTANCE, by<ChangeStateActionValidator> },
    { PLACE_ITEM_ACTION, nullptr, nullptr, by<PlaceItemActionValidator>, true },
    { CANCEL_STATE_MODE, CANCEL_STATE_ACTION_FRAMELABEL, GridDataDefines::CMD_FINISH_ITEM_INSTANCE_STATE,
        by<FinishStateActionValidator> },
    { TRAINING_MODE, "training", CMD_CUSTOM_OVERLAY_ACTION, by<CustomOverlayActionValidator>, false,
        GameDataDefines::ITEM_TAG_TRAINING_CENTER },
    { FRIENDLY_MATCH_MODE, "friendlymatch", CMD_STADIUM_ACTION, by<FriendlyMatchActionValidator>, false,
        GameDataDefines::ITEM_TAG_STADION_ELEMENT },
    { BET_MODE, "bet", CMD_BET_ACTION, by<BetActionValidator>, false,
        GameDataDefines::ITEM_TAG_BETTING_OFFICE },
};

} // namespace

GridActionsProxy::GridActionsProxy()
    : Proxy(NAME)
{
}

void GridActionsProxy::onRegister()
{
    m_grids = find<GridDataProxy>();
    m_items = find<GridItemInstanceProxy>();
    // Done here and not in the constructor, because the validators need the core.
    for (const ActionRow& row : ACTIONS)
        m_entries.push_back({ make<GridActionVO>(row.name, row.icon, row.isCancelable, row.notification),
            row.makeValidator(core()), row.tag });
    // Set directly, so the first mode isn't announced as a change.
    m_current = getActionModeByName(DEFAULT_MODE_ACTION);
}

// The current mode

void GridActionsProxy::setActionModeByName(const QString& name, bool isCheating)
{
    // Kept apart from the mode: setting the same mode again can switch it, and then no change is
    // announced. It holds until a mode is next set by name.
    m_isCheating = isCheating;
    const auto action = getActionModeByName(name);
    if (!action)
        throw Error("invalid action mode");
    makeCurrent(action);
}

void GridActionsProxy::setDefaultActionMode() { makeCurrent(getActionModeByName(DEFAULT_MODE_ACTION)); }

void GridActionsProxy::makeCurrent(const Ref<GridActionVO>& action)
{
    // Listeners hear of real changes only.
    if (action == m_current)
        return;
    m_current = action;
    send(INFO_CURRENT_ACTION_MODE_CHANGED, action);
}

bool GridActionsProxy::isDefaultActionMode() const { return m_current->name == DEFAULT_MODE_ACTION; }

Ref<GridActionVO> GridActionsProxy::getActionModeByName(const QString& name) const
{
    // Custom actions are skipped, as they make sense only together with a building. Asking for
    // TRAINING_MODE therefore gives none.
    for (const Entry& entry : m_entries)
        if (entry.tag.isEmpty() && entry.action->name == name)
            return entry.action;
    return {};
}

// What concerns one item

Ref<IsoEngineObjectVO> GridActionsProxy::filterInteractionObject(
    const std::vector<Ref<IsoEngineObjectVO>>& objects) const
{
    // The last object in the list counts as the topmost, hence the search from the back.
    const auto topmost = [&](auto isMeant) {
        const auto found = std::find_if(objects.rbegin(), objects.rend(), isMeant);
        return found == objects.rend() ? nullptr : *found;
    };
    // An item that can be acted on wins over whatever lies above it. From a stadium that allows
    // its action and a lamp above it at height 2, the stadium is taken. If no item allows
    // anything, the topmost object above the ground follows, then simply the topmost. An empty
    // list gives none.
    if (const auto item = topmost([this](const auto& object) {
            const auto item = object.template as<GameItemInstanceVO>();
            return item && isGridActionAllowed(getCustomActionMode(item), item);
        }))
        return item;
    if (const auto high = topmost([](const auto& object) { return object->bounds.z > 0; }))
        return high;
    return topmost([](const auto&) { return true; });
}

Ref<GridActionVO> GridActionsProxy::getCustomActionMode(const Ref<GameItemInstanceVO>& item) const
{
    // In other modes the mode itself applies: a tap on the training center while moving moves it,
    // and opens no trainings.
    if (isDefaultActionMode())
        for (const Entry& entry : m_entries)
            if (isCustomActionOf(entry, item) && validate(entry, item).isAllowed)
                return entry.action;
    return m_current;
}

std::vector<Ref<GridActionVO>> GridActionsProxy::getAvailableActionsByItemInstance(
    const Ref<GameItemInstanceVO>& item) const
{
    if (!item)
        throw ArgumentError("no item instance given");
    std::vector<Ref<GridActionVO>> actions;
    // Actions without a tag are tried on every item, custom ones only on their buildings. The
    // current mode plays no part, so the wheel can offer all that is allowed.
    for (const Entry& entry : m_entries)
        if ((entry.tag.isEmpty() || isCustomActionOf(entry, item)) && validate(entry, item).isAllowed)
            actions.push_back(entry.action);
    // Sorted by the internal names and not by the labels, so "levelUpAction" comes before
    // "moveAction" and that before "wreckAction", whatever the language.
    std::ranges::sort(actions, {}, &GridActionVO::name);
    return actions;
}

bool GridActionsProxy::isGridActionAllowed(
    const Ref<GridActionVO>& action, const Ref<GameItemInstanceVO>& item) const
{
    // The action has to be one from this proxy; for others, even with the same name, entryOf
    // throws.
    return validate(entryOf(action), item).isAllowed;
}

QString GridActionsProxy::getActionLabel(
    const Ref<GridActionVO>& action, const Ref<GameItemInstanceVO>& item) const
{
    return entryOf(action).validator->getActionLabel(item, m_grids->isOwnGrid(), m_isCheating);
}

void GridActionsProxy::applyGridAction(
    const Ref<GameItemInstanceVO>& item, const Ref<GridActionVO>& wanted, int withPremiumMoney)
{
    // A plain tap names no action. The building's own is taken then, else that of the current
    // mode.
    const auto action = wanted ? wanted : getCustomActionMode(item);
    const Entry& entry = entryOf(action);
    // Validated even if the wheel has offered it, because the item may have changed in the
    // meantime.
    const auto validation = validate(entry, item);
    if (!validation.isAllowed)
        throw GridActionError(action, validation.messages);

    const bool isOwnGrid = m_grids->isOwnGrid();
    const auto queueing = entry.validator->isQueued(item, isOwnGrid);
    // A queued action is sent later by the queue, with the bare item as its body. One that isn't
    // queued goes out at once with the action and the premium money, and marked if a tester is at
    // work.
    if (queueing.isQueued) {
        const auto queued = make<GridDataQueuedActionVO>();
        queued->gridActionNotification
            = make<GridActionNotificationVo>(item, Ref<GridActionVO>(), withPremiumMoney);
        queued->actionMode = action;
        // An action that needs no confirmation counts as confirmed from the start, so it doesn't
        // hold up the one behind it.
        queued->confirmed = !queueing.mustBeConfirmed;
        // The queue drops the action if the item has left this state when its turn comes.
        queued->requiredState = queueing.requiredState;
        queued->label = entry.validator->getQueueLabel(item, isOwnGrid);
        find<GridActionQueueProxy>()->addToQueue(queued);
    } else if (!action->notification.isEmpty())
        send(action->notification, make<GridActionNotificationVo>(item, action, withPremiumMoney),
            m_isCheating ? TYPE_CHEATED : QString());
}

// The reference points into m_entries and is valid only as long as that list isn't changed.
// Actions are compared as objects, not by name.
const GridActionsProxy::Entry& GridActionsProxy::entryOf(const Ref<GridActionVO>& action) const
{
    const auto found = std::ranges::find(m_entries, action, &Entry::action);
    if (found == m_entries.end())
        throw ArgumentError("unknown grid action: " + Value(action).toString());
    return *found;
}

GridActionValidationResultVO GridActionsProxy::validate(
    const Entry& entry, const Ref<GameItemInstanceVO>& item) const
{
    return entry.validator->isAllowed(item, m_grids->isOwnGrid(), m_isCheating);
}

bool GridActionsProxy::isCustomActionOf(const Entry& entry, const Ref<GameItemInstanceVO>& item) const
{
    // Some buildings are known by a tag, others by the uuid of their kind, and either may fit.
    // Entries without a tag are ruled out first, so a plain action isn't taken for a custom one.
    return !entry.tag.isEmpty()
        && (m_items->isItemInstanceWithTag(item, entry.tag) || (item->item && item->item->uuid == entry.tag));
}
