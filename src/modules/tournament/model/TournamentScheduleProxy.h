#pragma once

#include "common/communicator2/Requests.h"
#include "modules/tournament/model/vo/TournamentVos.h"
#include "runtime/mvc/Proxy.h"

/// The season that can be joined. Some time before it starts it closes, and the next one is asked for.
class TournamentScheduleProxy : public Proxy {
public:
    static constexpr auto NAME = "TournamentScheduleProxy";

    TournamentScheduleProxy()
        : Proxy(NAME)
    {
    }

    void loadSchedule();
    /// None while none is open.
    const Ref<TournamentScheduleVo>& getNextSchedule() const { return m_open; }

private:
    void setSchedule(const Ref<ResponseVo>& response);
    void close(const Ref<TournamentScheduleVo>& season);
    void show(const Ref<TournamentScheduleVo>& season);

    Ref<TournamentScheduleVo> m_open;
};
