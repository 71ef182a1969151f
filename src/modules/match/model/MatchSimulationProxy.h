#pragma once

#include "modules/match/model/vo/MatchVO.h"
#include "modules/team/TeamModels.h"
#include "runtime/mvc/Proxy.h"

#include <limits>
#include <map>
#include <optional>
#include <set>

/// Replays running matches on the server clock, so that everybody sees the same minute. The backend has
/// decided them and tells them piece by piece.
///
/// What is announced, such as a move, stays linked to its segment and half until the replay ends.
class MatchSimulationProxy : public Proxy, public IMatchSimulation {
public:
    static constexpr auto NAME = "MatchSimulationProxy";

    MatchSimulationProxy()
        : Proxy(NAME)
    {
    }

    /// An error if it is replayed already.
    void startMatch(const Ref<MatchVO>& match);
    /// Plays the player's card in the current segment; an error if there is none.
    void playActionCard(const Ref<ActionCardVo>& card, const Ref<MatchVO>& match, const Ref<TeamVO>& team);
    /// Who plays for whom changes nothing in the replay.
    void addRawSubstitutionEvent(const Value&) { }

    /// What is replayed now, in the order in which it was started. The list lives: copy it before a loop that
    /// sends something.
    const Ref<Matches>& activeMatches() const { return m_active; }
    bool hasActiveMatches() const override { return !m_active->isEmpty(); }

    /// The latest one told; none without any.
    Ref<HalfTimeVo> getCurrentHalftime(const Ref<MatchVO>& match) const;
    /// The half's last one while it is played; else none.
    Ref<SegmentVo> getCurrentSegment(const Ref<HalfTimeVo>& half) const;
    /// Ms of play since the kick-off. After a highlight it can be lower than before.
    double getCurrentIngameTime(const Ref<MatchVO>& match) const;
    /// So far.
    Standing getCurrentStanding(const Ref<MatchVO>& match) const;
    /// Goals of the first half once it is over; none before.
    std::optional<Standing> getHalftimeStanding(const Ref<MatchVO>& match) const;
    /// What has happened so far, the newest move first; none if the match isn't loaded.
    Ref<MatchEvents> getLastEvents(
        const Ref<MatchVO>& match, int limit = std::numeric_limits<int>::max()) const;
    std::vector<Ref<PlayerVo>> getSuspendedPlayers(
        const Ref<MatchVO>& match, const Ref<TeamVO>& team) const override;
    void markPlayers(const Ref<TeamVO>& team) override;
    /// Those of the players who were injured in the match.
    std::vector<Ref<PlayerVo>> getInjuredPlayers(
        const Ref<MatchVO>& match, const Ref<Players>& players) const;

private:
    /// What has been announced of a match.
    struct Replay {
        std::set<QString> moves; // by segment and place in it: answers tell segments again
        bool halftime = false;
        bool restart = false;
        std::vector<Ref<List<Ref<HalfTimeVo>>>> told; // views may still hold parts of earlier answers
    };

    void announce(const QString& name, const Value& body) const;
    void onMatchUpdated(const Ref<MatchVO>& match);
    void updateMatch(const Ref<MatchVO>& match);
    void planUpdate(double time, const Ref<MatchVO>& match);
    void planBreak(const Ref<MatchVO>& match, const Ref<SegmentVo>& lastSegment);
    void onMatchHalftime(const Ref<MatchVO>& match);
    void onMatchRestart(const Ref<MatchVO>& match);
    void onMatchMove(const Ref<MoveVo>& move, const QString& place, const Ref<MatchVO>& match);
    void applyEvent(const Ref<MatchEventVo>& event, const Ref<MatchVO>& match) const;
    void keepStrengths(const MatchVO& match) const;
    void onMatchFinished(const Ref<MatchVO>& match);

    const Ref<Matches> m_active = make<Matches>();
    std::map<QString, Replay> m_replays; // by match id
};
