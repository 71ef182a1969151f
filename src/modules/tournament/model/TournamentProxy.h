#pragma once

#include "common/communicator2/Requests.h"
#include "data/mapper/ConventionMapper.h"
#include "data/mapper/Records.h"
#include "modules/team/TeamModels.h"
#include "modules/team/model/vo/TeamVO.h"
#include "modules/tournament/model/vo/TournamentVos.h"
#include "runtime/mvc/Proxy.h"

/// The seasons that the own team has joined.
class TournamentProxy : public Proxy, public ITournaments {
public:
    static constexpr auto NAME = "TournamentProxy";

    TournamentProxy();

    void loadPendingTournaments(const Ref<TeamVO>& team, const Value& answerTo = {}) override;
    // Of server events, which name the season in "tournament_id".
    void addRawTournament(const Value& record);
    void removeRawTournament(const QString& id);

    /// The record of that season; an empty one if it isn't known.
    Ref<TournamentVo> getTournamentById(const QString& id) { return m_seasons.get(id); }
    /// Whether it is known which ones these are.
    bool isLoaded() const { return m_isLoaded; }
    /// The joined one that starts next; none if none lies ahead.
    Ref<TournamentVo> getNextTournament() const;

    /// Whether the team has asked to join that season. The backend takes a while to tell of it.
    bool hasAskedFor(const QString& seasonId) const { return m_askedFor == seasonId; }

    // What comes of them is told by server events.
    void joinTournament(const QString& seasonId, const Ref<TeamVO>& team);
    void leaveTournament(const QString& seasonId, const Ref<TeamVO>& team);

private:
    void setTournaments(const Ref<ResponseVo>& response, const Value& answerTo);
    void watchStart(const Ref<TournamentVo>& season);
    void sortByStart();
    void adjustCanceled();
    void tellSeasons();
    void request(const char* url, const QString& seasonId, const Ref<TeamVO>& team);

    const Ref<ConventionMapper> m_mapper;
    Records<TournamentVo> m_seasons;
    Ref<List<Ref<TournamentVo>>> m_joined; // by start; none before there are any
    bool m_isLoaded = false;
    QString m_askedFor;
};
