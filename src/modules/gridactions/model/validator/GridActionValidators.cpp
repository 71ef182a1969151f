/*
 * Answers for each kind of action whether it may be done with an item now, and what its button
 * says. The checks run from hard to soft: where the grid isn't the player's own or the item is
 * queued, most answer with an empty result, which refuses without a reason, and only later come
 * refusals with a message or the tags that cheating can make up for. Everything is looked up
 * afresh through the core, so an answer holds only for the moment it is given.
 */
#include "modules/gridactions/model/validator/GridActionValidators.h"

#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/griddata/model/EarlyCollection.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "isoengine/model/IsoEngineGridProxy.h"
#include "modules/gui/NumberFormatter.h"
#include "modules/main/util/StringUtils.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/team/model/TrainingInstanceProxy.h"
#include "runtime/locale/Texts.h"

namespace {

/// Cheating helps against a missing tag, but the reason is told all the same.
GridActionValidationResultVO needsTag(bool hasTag, bool isCheating, const QString& message)
{
    if (hasTag)
        return { true };
    // A cheater without the tag gets { true, { message } }, so a message alone doesn't mean a
    // refusal: read isAllowed.
    return { isCheating, { message } };
}

// False also for an item without a state, so callers needn't test for one first.
bool isInState(const Ref<GameItemInstanceVO>& item, const char* state)
{
    return item->stateInstance && item->stateInstance->state && item->stateInstance->state->name == state;
}

} // namespace

/// What carries something else has to stay.
bool IGridActionValidator::canLeaveGrid(const Item& item) const
{
    try {
        // The engine refuses by throwing, which becomes a plain no here. Only Error is caught;
        // anything else passes through.
        find<IsoEngineGridProxy>()->checkRemoval({ item });
        return true;
    } catch (const Error&) {
        return false;
    }
}

bool IGridActionValidator::hasTag(const Item& item, const char* tag) const
{
    return find<GridItemInstanceProxy>()->isItemInstanceWithTag(item, tag);
}

GridActionValidationResultVO MoveActionValidator::isAllowed(const Item& item, bool isOwnGrid, bool isCheating)
{
    // Comes before the tag, so that cheating can't get round it.
    if (!isOwnGrid || item->inQueue)
        return {};
    return needsTag(
        hasTag(item, GameDataDefines::ITEM_TAG_MOVEABLE), isCheating, _("This item is not moveable."));
}

QString MoveActionValidator::getActionLabel(const Item&, bool, bool) { return _("Move"); }

GridActionValidationResultVO RemoveActionValidator::isAllowed(
    const Item& item, bool isOwnGrid, bool isCheating)
{
    if (!isOwnGrid || item->inQueue)
        return {};
    const QString refusal = _("This item can't be sold.");
    // Asked apart from needsTag(), because cheating mustn't override it: a cheater may sell an
    // untagged item, but not one that has to stay.
    if (!canLeaveGrid(item))
        return { false, { refusal } };
    // Either tag is enough.
    const bool isForSale = hasTag(item, GameDataDefines::ITEM_TAG_DESTROYABLE)
        || hasTag(item, GameDataDefines::ITEM_TAG_INSTANT_DESTROYABLE);
    return needsTag(isForSale, isCheating, refusal);
}

QString RemoveActionValidator::getActionLabel(const Item& item, bool, bool)
{
    const int price = item->gameItem()->sellStandardPrice;
    // A price of 0 means that there is nothing to gain, so the label names no sum.
    return price ? StringUtils::replace(_("Sell for %1$s"), { NumberFormatter().format(price) }) : _("Wrack");
}

GridActionValidationResultVO InventoryActionValidator::isAllowed(
    const Item& item, bool isOwnGrid, bool isCheating)
{
    // On a visited grid cheating alone decides, and neither the queue nor the tag is looked at.
    if (!isOwnGrid)
        return { isCheating };
    if (item->inQueue)
        return {};
    const QString refusal = _("This item cannot be stored.");
    if (!canLeaveGrid(item))
        return { false, { refusal } };
    return needsTag(hasTag(item, GameDataDefines::ITEM_TAG_STROREABLE), isCheating, refusal);
}

QString InventoryActionValidator::getActionLabel(const Item&, bool, bool) { return _("Transfer to stock"); }

GridActionValidationResultVO LevelUpActionValidator::isAllowed(
    const Item& item, bool isOwnGrid, bool isCheating)
{
    const auto kind = item->gameItem();
    // Null on a visited grid, for an item without a kind and where no upgrade is found, so the one
    // test below covers all three.
    const auto next = isOwnGrid && kind ? find<ItemProxy>()->getItemById(kind->upgradeItemId) : nullptr;
    if (!next)
        return {};
    // The level that counts is the one the upgrade needs, not the present item. Equal is enough:
    // if 5 is needed, a user at 5 passes and one at 4 is refused unless cheating.
    if (next->staticPurchaseRequirements->level > find<UserDataProxy>()->myUser()->experienceLevel)
        return { isCheating };
    if (isInState(item, GameDataDefines::ITEM_STATE_BUILDING) || item->inQueue)
        return {};
    if (!hasTag(item, GameDataDefines::ITEM_TAG_TRAINING_CENTER))
        return { true };
    // Not while anybody trains there.
    const auto trainings = find<TrainingInstanceProxy>();
    const auto teams = find<TeamProxy>();
    // Only the current team's trainings count. If either proxy is missing, the upgrade is allowed.
    return { !trainings || !teams || trainings->getTrainingInstancesByTeam(teams->currentTeam()).empty() };
}

QString LevelUpActionValidator::getActionLabel(const Item&, bool, bool) { return _("Upgrade"); }

GridActionValidationResultVO ChangeStateActionValidator::isAllowed(const Item& item, bool isOwnGrid, bool)
{
    const auto timers = find<SuperTimerProxy>();
    // The timers are tested before their server time is read, so without them the answer is no.
    // Cheating makes no difference here.
    return { isOwnGrid && timers && !item->inQueue
        && canBeCollected(item->stateInstance, timers->serverTime())
        && !find<GridItemInstanceProxy>()->isStepOrdered(item) };
}

QString ChangeStateActionValidator::getActionLabel(const Item& item, bool isOwnGrid, bool isCheating)
{
    const auto running = item->stateInstance;
    if (!running || !running->state)
        return "";
    QString label;
    // A pending state keeps its label although it can't be led on yet. Otherwise the label stays
    // empty unless the action is allowed, and then no time is added either.
    if (running->pending || isAllowed(item, isOwnGrid, isCheating).isAllowed)
        label = running->state->label.isEmpty() ? running->state->name : running->state->label;
    const auto timers = find<SuperTimerProxy>();
    const auto progress = timers ? timers->getProgressByContent(running) : nullptr;
    if (!label.isEmpty() && progress)
        label += " " + m_time.formatTime(progress->timeRemaining);
    return label;
}

QString ChangeStateActionValidator::getQueueLabel(const Item& item, bool)
{
    const auto running = item->stateInstance;
    if (!running || !running->state)
        return "";
    if (!running->pending)
        return running->state->labelNext;
    // While the state is pending, the label is taken one state further on. With A followed by B,
    // it is A's labelNext at first and B's while A is pending; if nothing follows, it is empty.
    const auto& next = running->state->nextStates;
    return next.empty() ? "" : next.front().lock()->labelNext;
}

GridActionValidationResultVO FinishStateActionValidator::isAllowed(const Item& item, bool isOwnGrid, bool)
{
    // Only a building under construction can be finished, and not once its step has been ordered.
    // Cheating doesn't help.
    return { isOwnGrid && isInState(item, GameDataDefines::ITEM_STATE_BUILDING) && !item->inQueue
        && !find<GridItemInstanceProxy>()->isStepOrdered(item) };
}

QString FinishStateActionValidator::getActionLabel(const Item&, bool, bool) { return _("Finish instantly"); }

QString FinishStateActionValidator::getQueueLabel(const Item&, bool) { return _("Ending building phase"); }
