/*
 * Loads the sound catalogue and hands out its records, even before the answer is there. Whoever
 * asks early gets a placeholder that stays in the dictionary, and setSounds() later fills that
 * same object, so players holding it find its url without asking again.
 */
#include "modules/sound/SoundProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/sound/SoundDefines.h"

void SoundVO::describe(Description& d) { d.fields<SoundVO>(); }

void SoundProxy::loadAllSounds()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<CachedRequestVo>(CommunicatorApiDefines::GET_ALL_SOUNDS), Handler(this, &SoundProxy::setSounds));
}

void SoundProxy::setSounds(const Ref<ResponseVo>& response)
{
    const auto mapper = make<ConventionMapper>();
    for (const Value& record : elements(response->data)) {
        // Reuses a placeholder that was handed out earlier; a new object here would leave its
        // holders with an empty record.
        const auto sound = getSoundById(readMember(record, "id").to<QString>());
        mapper->mapData(sound, record);
        // The id and the name lead to the same object.
        sounds()->set(sound->name, sound);
    }
    send(SoundDefines::INFO_SOUNDS_AVAILABLE, sounds());
}

Ref<SoundVO> SoundProxy::getSoundById(const QString& id)
{
    if (const auto known = sounds()->get(id).as<SoundVO>())
        return known;
    const auto placeholder = make<SoundVO>();
    sounds()->set(id, placeholder);
    return placeholder;
}

Ref<List<Ref<SoundVO>>> SoundProxy::getSoundsByIds(const Ref<AnyList>& ids)
{
    if (!ids || ids->size() == 0)
        return {};
    const auto found = make<List<Ref<SoundVO>>>();
    // The order of the ids is kept, and an id given twice yields the same record twice.
    for (const Value& id : elements(ids))
        found->add(getSoundById(id.toString()));
    return found;
}
