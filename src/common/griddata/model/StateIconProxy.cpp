/*
 * Chooses the icon for an item by walking from its running state along the first next states until
 * one has a reward. Dragged items, items without a state and those on a foreign grid get none, and
 * a missing road connection goes before any reward.
 */
#include "common/griddata/model/StateIconProxy.h"

#include "common/griddata/GridCompanions.h"
#include "common/griddata/model/GridDataProxy.h"
#include "modules/gui/GuiDefines.h"

#include <algorithm>

QString StateIconProxy::getMetaIconByItemInstance(const Ref<GameItemInstanceVO>& instance) const
{
    if (instance->isDragged || !instance->stateInstance || !find<GridDataProxy>()->isOwnGrid())
        return {};
    if (const auto roads = find<IConnections>(); roads && !roads->checkConnectionRequirements(instance))
        return GuiDefines::STATE_ICON_DISCONNECTED;
    return getMetaIconByState(instance->stateInstance->state);
}

QString StateIconProxy::getMetaIconByState(const Ref<StateVo>& state) const
{
    std::vector<Ref<StateVo>> passed;
    auto current = state;
    while (current && !current->reward) {
        passed.push_back(current);
        current = current->nextStates.empty() ? Ref<StateVo>() : current->nextStates.front().lock();
        // States may lead in a circle without any reward, and the walk would then never end.
        if (std::ranges::find(passed, current) != passed.end())
            return {};
    }
    if (!current)
        return {};
    // A tie counts as contracts: 50 money and 50 contracts give the contracts icon.
    return current->reward->standardMoney > current->reward->contracts
        ? GuiDefines::STATE_ICON_PRODUCED
        : GuiDefines::STATE_ICON_CONTRACTS_PRODUCED;
}
