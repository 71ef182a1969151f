#pragma once

#include "common/communicator2/Requests.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/gui/model/vo/InventationVo.h"
#include "runtime/mvc/Proxy.h"

/// The friends whom the player has invited, and what it brings when they join. It also passes on that the
/// backend wants to greet with the bonus of the day.
class InventationProxy : public Proxy {
public:
    static constexpr auto NAME = "InventationProxy";

    InventationProxy()
        : Proxy(NAME)
    {
    }

    void loadUserInventations();

    // Made when they are first asked for.
    Ref<InventationVo> getInventationById(const QString& id);
    Ref<InventationRewardVo> getRewardByInventations(int invitations);

    // From records of the backend.
    void updateInventation(const Value& values);
    void updateReward(const Value& values);
    /// Counts anew who has joined, and tells it.
    void updateJoined();

    bool bonusPopupVisible() const { return m_bonusPopupVisible; }
    void setBonusPopupVisible(bool visible);

private:
    void setInventations(const Ref<ResponseVo>& response);

    const Ref<Dict> m_inventations = make<Dict>(); // by the friends' ids
    const Ref<List<Ref<InventationRewardVo>>> m_rewards = make<List<Ref<InventationRewardVo>>>();
    const Ref<ConventionMapper> m_mapper
        = make<ConventionMapper>(QHash<QString, QString> { { "invited_user_id", "id" } });
    bool m_bonusPopupVisible = false;
};
