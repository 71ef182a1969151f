/*
 * Sets timers for planned changes of players' values. addPlayerData() keeps the updates by player
 * in m_updates; applyValueUpdate() strikes one off there and writes the new value, so
 * removePlayerData() is left with those still to come.
 */
#include "modules/team/model/PlayerValuesProxy.h"

#include "common/timer/SuperTimerProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/mapper/PlayerMapper.h"

void PlayerValuesProxy::addPlayerData(const Ref<PlayerVo>& player, const Value& record)
{
    removePlayerData(player);
    const auto updates = make<Updates>();
    PlayerUpdateMapper().mapData(updates, record);
    m_updates[player.get()] = updates;
    for (const auto& update : std::vector(updates->items)) { // those that are due leave the list
        update->player = player;
        find<SuperTimerProxy>()->addTimeout(
            update->nextUpdateTimestamp, update, TeamDefines::CMD_UPDATE_PLAYER_VALUES);
    }
}

void PlayerValuesProxy::applyValueUpdate(const Ref<PlayerUpdateVo>& update)
{
    const auto player = update->player;
    if (const auto updates = m_updates.find(player.get()); updates != m_updates.end())
        updates->second->remove(update);
    // The limits hold for the sum, not for the difference: 95 with a difference of 10 and a max of
    // 100 becomes 100.
    const double value = plainNumber(readMember(player, update->value)) + update->difference;
    writeMember(player, update->value, std::clamp<double>(value, update->min, update->max));
    send(TeamDefines::INFO_PLAYER_UPDATE, player);
}

void PlayerValuesProxy::removePlayerData(const Ref<PlayerVo>& player)
{
    const auto updates = m_updates.find(player.get());
    if (updates == m_updates.end())
        return;
    // The timers go first: once the list is erased, nothing here knows which ones to stop.
    for (const auto& update : *updates->second)
        find<SuperTimerProxy>()->removeTimerByContent(update);
    m_updates.erase(updates);
}
