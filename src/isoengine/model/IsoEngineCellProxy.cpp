/*
 * Decides whether the items in one cell can be stacked in some order. The validators copy the
 * cell's stack, add or take out items on the copy, and let sortCell() search for an order in which
 * each item accepts the one below. The real stack stays untouched.
 */
#include "isoengine/model/IsoEngineCellProxy.h"

#include <QVarLengthArray>

namespace {

// Stacks are asked for on every step of a drag: they are tried out on the side, without allocating.
using Trial = QVarLengthArray<Ref<IsoEngineItemInstanceVO>, 16>;

Trial trialOf(const CellStack* stack) { return stack ? Trial(stack->begin(), stack->end()) : Trial(); }

void takeOut(Trial& stack, const Ref<IsoEngineItemInstanceVO>& instance, int x, int y)
{
    // The order of the others doesn't matter afterwards, as sortCell() finds its own.
    const auto place = std::find(stack.begin(), stack.end(), instance);
    if (place == stack.end())
        throw Error(QString("item instance is not located at %1,%2").arg(x).arg(y));
    stack.erase(place);
}

bool isGroundPiece(const IsoEngineItemVO& item) { return item.name.contains(QLatin1String("Ground 5x5")); }

bool isStreet(const IsoEngineItemVO& item)
{
    return item.uuid == QLatin1String(IsoEngineCellProxy::STREET_UUID)
        || item.uuid == QLatin1String(IsoEngineCellProxy::STREET_FIXED_UUID)
        || item.uuid == QLatin1String(IsoEngineCellProxy::STREET_LINK_UUID);
}

} // namespace

// Takes one item joining or one leaving, not both. An item can join an empty cell only if it needs
// no parent.
bool IsoEngineCellProxy::validateGridCell(const CellStack* stack, int x, int y,
    const Ref<IsoEngineItemInstanceVO>& joining, const Ref<IsoEngineItemInstanceVO>& leaving) const
{
    if (joining && leaving)
        throw Error("no double check implemented");
    if (leaving && !stack)
        throw Error(
            QString("no item instance is not located at %1,%2/ ").arg(x).arg(y) + leaving->toString());
    if (joining && !stack)
        return checkItemInstancePositionRequirements(*joining, nullptr);

    Trial trial = trialOf(stack);
    if (leaving)
        takeOut(trial, leaving, x, y);
    if (joining) {
        trial.append(joining);
        // The joining item is in the trial already, so a fixed street can't join an occupied cell
        // itself either.
        const bool hasFixedStreet = std::any_of(trial.begin(), trial.end(),
            [](const auto& each) { return each->item->uuid == QLatin1String(STREET_FIXED_UUID); });
        if (hasFixedStreet && !isGroundPiece(*joining->item))
            return false;
    }
    return sortCell(trial);
}

// Does the same for several items at once, which may rest on each other: they are judged together,
// not one by one.
bool IsoEngineCellProxy::validateGridCellMultiInstance(
    const CellStack* stack, int x, int y, const CellStack& joining, const CellStack& leaving) const
{
    if (!joining.empty() && !leaving.empty())
        throw Error("no double check implemented");
    if (!leaving.empty() && !stack)
        throw Error(QString("no item instance is not located at %1,%2").arg(x).arg(y));

    Trial trial = trialOf(stack);
    for (const auto& instance : leaving)
        takeOut(trial, instance, x, y);
    for (const auto& instance : joining)
        trial.append(instance);
    return sortCell(trial);
}

/// Tries one item after the other at each height, and goes back down where nothing fits on top.
bool IsoEngineCellProxy::sortCell(std::span<Ref<IsoEngineItemInstanceVO>> stack, size_t from)
{
    if (from >= stack.size())
        return true;
    const auto* below = from > 0 ? stack[from - 1].get() : nullptr;
    // If B needs A below it, the stack [B, A] fails with B at the bottom; A is swapped there, B
    // fits on it, and the result is [A, B].
    for (size_t i = from; i < stack.size(); ++i) {
        if (!checkItemInstancePositionRequirements(*stack[i], below))
            continue;
        std::swap(stack[from], stack[i]);
        if (sortCell(stack, from + 1))
            return true;
        // Undone, so that the next candidate is tried from the same order.
        std::swap(stack[from], stack[i]);
    }
    return false;
}

bool IsoEngineCellProxy::checkItemInstancePositionRequirements(
    const IsoEngineItemInstanceVO& instance, const IsoEngineItemInstanceVO* below)
{
    const IsoEngineItemVO& item = *instance.item;
    if (!below)
        return item.mandatoryParentItemIds.isEmpty();
    // A ground piece without mandatory parents lies on bare ground or on a street; its optional
    // parents don't count here.
    if (item.mandatoryParentItemIds.isEmpty() && isGroundPiece(item))
        return isStreet(*below->item);
    return item.mandatoryParentItemIds.contains(below->item->id)
        || item.optionalParentItemIds.contains(below->item->id);
}
