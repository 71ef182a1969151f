#pragma once

#include "common/communicator2/Requests.h"
#include "data/mapper/Records.h"
#include "modules/gridactions/BettingModels.h"
#include "modules/match/model/vo/MatchVO.h"
#include "runtime/mvc/Proxy.h"

#include <deque>

class MatchDataMapper;

/// The matches met so far: one record for each id, as long as somebody holds it, which later answers fill.
///
/// An answer goes to a function or to the notification of that name; its body is the match.
class MatchProxy : public Proxy, public ILoadableMatches {
public:
    static constexpr auto NAME = "MatchProxy";

    MatchProxy();

    /// With teams: both come with their squads first.
    void loadMatchById(const QString& id, bool reload, bool withTeams, const Value& answerTo = {}) override;
    /// Without teams.
    void reloadMatch(const Ref<MatchVO>& match, const Value& answerTo = {});
    /// Fills the match that a record of the backend tells of; an error if it can't be read.
    Ref<MatchVO> createMatch(const Value& told);
    /// Of a list of records; those that can't be read are left out.
    std::vector<Ref<MatchVO>> createMatches(const Value& records);
    /// An empty one, which counts as finished, until it is loaded; none without an id.
    Ref<MatchVO> getMatchById(const QString& id) override;

    /// Lets go of what other clubs have played and nobody holds any more, such as the matches of an earlier
    /// season.
    void forgetPast();

    /// Those that the own team has chosen, whether the backend has confirmed them or not.
    Ref<List<Ref<ActionCardVo>>> getChosenCards(const Ref<MatchVO>& match) const;
    /// An error without a match.
    void setActionCardsForNextMatch(const Ref<List<Ref<ActionCardVo>>>& cards, const Ref<MatchVO>& match);

protected:
    void onRegister() override;

private:
    /// A request for a match, and how often it failed.
    struct Load : Object {
        QString id;
        bool withTeams = false;
        Value answerTo;
        int retries = 3; // left
        double pause = 0; // before each of them, ms
        double longerPause = 1000; // before the next one after an answer that makes no sense, ms
    };
    /// A match that waits for its teams.
    struct MatchInitQueueVo : Object {
        Ref<MatchVO> match;
        std::vector<Value> askers; // functions or notifications; none once it is handed over
    };

    void request(const Ref<Load>& load);
    void onLoaded(const Ref<ResponseVo>& response, const Ref<Load>& load);
    void onLoadFailed(const Ref<ResponseVo>& response, const Ref<Load>& load);
    void requestIn(double pause, const Ref<Load>& load);

    void loadTeams(const Ref<MatchVO>& match, const Value& answerTo);
    void startFirst();
    void loadTeam(Ref<TeamVO> MatchVO::*side, const Ref<MatchInitQueueVo>& entry);
    void finishFirst(const Ref<MatchInitQueueVo>& entry);

    Records<MatchVO> m_matches;
    Ref<MatchDataMapper> m_mapper;
    std::deque<Ref<MatchInitQueueVo>> m_queue; // teams are loaded for the first one alone
};
