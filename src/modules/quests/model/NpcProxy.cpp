/*
 * Loads the characters once asked to, maps their records to `NpcVo` objects and hands the finished
 * roster to the caller's callback. Lookups find nothing until the answer has come.
 */
#include "modules/quests/model/NpcProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/sound/SoundProxy.h"
#include "runtime/core/Random.h"

void NpcVo::describe(Description& d) { d.fields<NpcVo>(); }

void NpcProxy::fetchNpcs(const Handler& callback)
{
    // The caller's callback travels along as an extra argument of `setNpcList`, which calls it
    // after the last record.
    find<CommunicatorRequestProxy>()->sendRequest(make<CachedRequestVo>(CommunicatorApiDefines::GET_NPC_LIST,
                                                      Value(), RequestOptions { .hasPriority = true }),
        Handler(this, &NpcProxy::setNpcList), {}, { callback });
}

void NpcProxy::setNpcList(const Ref<ResponseVo>& response, const Handler& callback)
{
    const auto mapper = make<ConventionMapper>();
    if (const auto sounds = find<SoundProxy>())
        mapper->addDataProvider("sound_ids", "sounds", Handler(sounds.get(), &SoundProxy::getSoundsByIds));
    for (const Value& record : elements(response->data)) {
        const auto npc = make<NpcVo>();
        mapper->mapData(npc, record);
        // One object under two keys, so both lookups give the same character.
        m_roster->set(npc->id, npc);
        m_roster->set(npc->datasetName, npc);
        m_npcs.push_back(npc);
    }
    callback(m_roster);
}

Ref<NpcVo> NpcProxy::getRandomNpc() const
{
    // The product is cut to an index: 0.7 of 4 characters is 2.8, which gives index 2.
    return m_npcs.empty() ? Ref<NpcVo>() : m_npcs[size_t(randomNumber() * m_npcs.size())];
}
