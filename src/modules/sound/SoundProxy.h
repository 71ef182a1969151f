#pragma once

#include "common/communicator2/Requests.h"
#include "modules/sound/SoundVO.h"
#include "runtime/mvc/Proxy.h"

/// The sound catalogue; its data is a record in which each sound stands under its id and under its name.
class SoundProxy : public Proxy {
public:
    static constexpr auto NAME = "SoundProxy";

    SoundProxy()
        : Proxy(NAME, make<Dict>())
    {
    }

    void loadAllSounds();
    /// One that isn't loaded yet is an empty record, which the catalogue fills when it comes.
    Ref<SoundVO> getSoundById(const QString& id);
    /// None for no ids.
    Ref<List<Ref<SoundVO>>> getSoundsByIds(const Ref<AnyList>& ids);
    /// None if the catalogue has no such sound.
    Ref<SoundVO> getSoundByName(const QString& name) const { return sounds()->get(name).as<SoundVO>(); }

private:
    void setSounds(const Ref<ResponseVo>& response);
    Ref<Dict> sounds() const { return data().as<Dict>(); }
};
