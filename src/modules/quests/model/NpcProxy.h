#pragma once

#include "common/communicator2/Requests.h"
#include "modules/quests/model/vo/NpcVo.h"
#include "runtime/mvc/Proxy.h"

/// The characters that popups and quests show, by id and by key ("trainer").
class NpcProxy : public Proxy {
public:
    static constexpr auto NAME = "NpcProxy";

    NpcProxy()
        : Proxy(NAME)
    {
    }

    /// The callback gets the roster, a record.
    void fetchNpcs(const Handler& callback = {});
    void setNpcList(const Ref<ResponseVo>& response, const Handler& callback = {});

    /// None if there is no such character.
    Ref<NpcVo> getNpcById(const QString& key) const { return m_roster->get(key).as<NpcVo>(); }
    Ref<NpcVo> getRandomNpc() const;

private:
    const Ref<Dict> m_roster = make<Dict>();
    std::vector<Ref<NpcVo>> m_npcs;
};
