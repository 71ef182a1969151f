/*
 * Loads the player's invitations and their rewards from the backend and keeps them as objects that
 * later records update in place. The answer to loadUserInventations and the records of single
 * events both go through updateInventation, so whoever holds an object from here sees its new
 * values. Changes are told by notifications.
 */
#include "modules/gui/model/InventationProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/gui/GuiDefines.h"
#include "runtime/core/Reading.h"

void InventationProxy::loadUserInventations()
{
    const auto user = find<UserDataProxy>()->myUser();
    if (!user)
        return;
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(
            CommunicatorApiDefines::BONUS_GET_INVENTATIONS, make<Dict>(Dict { { "id", user->id } })),
        Handler(this, &InventationProxy::setInventations), Handler(this, [] {})); // what is known stays
}

void InventationProxy::setInventations(const Ref<ResponseVo>& response)
{
    const Value invitations = readMember(response->data, "invitations");
    // Without a list of invitations the answer is dropped whole, its rewards too.
    if (!invitations.is<AnyList>())
        return;
    for (const Value& values : elements(invitations))
        updateInventation(values);
    // Once after all records, so that the count is complete and sent a single time.
    updateJoined();
    send(GuiDefines::INFO_INVENTATIONS_PARSED, m_inventations);

    const Value rewards = readMember(response->data, "rewards");
    if (!rewards.is<AnyList>())
        return;
    for (const Value& values : elements(rewards))
        updateReward(values);
    send(GuiDefines::INFO_REWARDS_PARSED, m_rewards);
}

Ref<InventationVo> InventationProxy::getInventationById(const QString& id)
{
    if (!m_inventations->has(id))
        m_inventations->set(id, make<InventationVo>(id));
    return m_inventations->get(id).as<InventationVo>();
}

Ref<InventationRewardVo> InventationProxy::getRewardByInventations(int invitations)
{
    for (const auto& reward : *m_rewards)
        if (reward->invitations == invitations)
            return reward;
    // Kept as well as returned, so that the next question for this number gets the same object.
    m_rewards->add(make<InventationRewardVo>(invitations));
    return m_rewards->items.back();
}

void InventationProxy::updateInventation(const Value& values)
{
    // The id picks the record before the mapper fills it; the mapper then takes invited_user_id
    // for the field id.
    m_mapper->mapData(getInventationById(readMember(values, "invited_user_id").to<QString>()), values);
}

void InventationProxy::updateReward(const Value& values)
{
    m_mapper->mapData(getRewardByInventations(readInteger(readMember(values, "invitations"))), values);
}

void InventationProxy::updateJoined()
{
    const int joined = std::ranges::count_if(*m_inventations,
        [](const auto& entry) { return entry.second.template as<InventationVo>()->isJoined; });
    send(GuiDefines::INFO_JOINS_UPDATED, joined);
}

void InventationProxy::setBonusPopupVisible(bool visible)
{
    // Set before sending, so that a listener asking bonusPopupVisible gets the new value.
    m_bonusPopupVisible = visible;
    send(GuiDefines::INFO_OPEN_DAILY_LOGIN_POPUP, visible);
}
