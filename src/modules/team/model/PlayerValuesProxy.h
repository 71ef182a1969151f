#pragma once

#include "modules/team/model/vo/PlayerVo.h"
#include "runtime/mvc/Proxy.h"

#include <map>

/// Changes players' values by a point at planned times.
class PlayerValuesProxy : public Proxy {
public:
    static constexpr auto NAME = "PlayerValuesProxy";

    PlayerValuesProxy()
        : Proxy(NAME)
    {
    }

    /// What the record plans takes the place of earlier plans for the player.
    void addPlayerData(const Ref<PlayerVo>& player, const Value& record);
    void applyValueUpdate(const Ref<PlayerUpdateVo>& update);
    void removePlayerData(const Ref<PlayerVo>& player);

private:
    using Updates = List<Ref<PlayerUpdateVo>>;
    std::map<const PlayerVo*, Ref<Updates>> m_updates;
};
