#pragma once

#include "common/communicator2/Requests.h"
#include "modules/gridactions/BettingModels.h"
#include "modules/match/model/vo/MatchVO.h"
#include "runtime/mvc/Proxy.h"

/// The matches to come. The own team's next one is prepared ahead of its kick-off, at which it starts by
/// itself.
class MatchScheduleProxy : public Proxy, public IUpcomingMatches {
public:
    static constexpr auto NAME = "MatchScheduleProxy";

    MatchScheduleProxy()
        : Proxy(NAME)
    {
    }

    /// Answers with the team's pending matches: a function, or the name of a notification.
    void loadSchedulesMatchesByTeam(const Ref<TeamVO>& team, const Value& answerTo = {}) override;
    /// Asks for a friendly. It comes by a server event; a refusal is told by `INFO_MATCH_SCHEDULE_FAILED`.
    void scheduleMatch(const QString& teamId);
    /// Takes in the record of a match that the server announced.
    void matchScheduled(const Value& record);

    /// None if none is known.
    Ref<MatchVO> getNextMatchByTeam(const Ref<TeamVO>& team) const override;
    /// The earliest first; none before any match is known.
    Ref<Matches> getNextMatchesByTeam(const Ref<TeamVO>& team) const;
    /// In ms; negative once it has begun, 0 without a match.
    double getTimeUntillMatchStart(const Ref<MatchVO>& match) const;

private:
    void setMatches(const Ref<ResponseVo>& response, const Ref<TeamVO>& team, const Value& answerTo);
    void keep(const Ref<MatchVO>& match);
    void setUpAtKickOff(const Ref<MatchVO>& match);
    void setUp(const Ref<MatchVO>& match);
    void onMatchInit(const Ref<MatchVO>& match);
    void kickOff(const Ref<MatchVO>& match);
    void begin(const Ref<MatchVO>& match);

    bool isOwn(const Ref<MatchVO>& match) const;
    bool isReplayed(const Ref<MatchVO>& match) const;

    Ref<Matches> m_matches; // what is over stays
};
