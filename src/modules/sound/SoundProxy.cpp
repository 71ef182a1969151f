#include "modules/sound/SoundProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/sound/SoundDefines.h"

void SoundProxy::loadAllSounds()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<CachedRequestVo>(CommunicatorApiDefines::GET_ALL_SOUNDS), Handler(this, &SoundProxy::setSounds));
}

void SoundProxy::setSounds(const Ref<ResponseVo>& response)
{
    const auto mapper = make<ConventionMapper>();
    const auto records = response->data.as<AnyList>();
    for (int i = 0; records && i < records->size(); ++i) {
        const auto sound = getSoundById(readMember(records->get(i), "id").to<QString>());
        mapper->mapData(sound, records->get(i));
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
    for (int i = 0; i < ids->size(); ++i)
        found->add(getSoundById(ids->get(i).toString()));
    return found;
}
