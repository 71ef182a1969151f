#pragma once

#include "common/communicator2/Requests.h"
#include "common/userdata/ClubModels.h"
#include "data/mapper/ConventionMapper.h"
#include "data/mapper/Records.h"
#include "modules/team/model/vo/TeamVO.h"
#include "runtime/mvc/Proxy.h"

class GridVO;

/// All teams met so far: one record for each id, always, which later answers fill.
///
/// An answer goes to a function or to the notification of that name.
class TeamProxy : public Proxy, public ITeams {
public:
    static constexpr auto NAME = "TeamProxy";

    TeamProxy();

    /// The own team; none before the player has one.
    Ref<TeamVO> myTeam() const;
    /// The team of the grid on the screen; none if it has none.
    Ref<TeamVO> currentTeam() const { return m_teams.find(m_currentTeamId); }
    /// Whether it is that one, with its grounds: not while the player is on the way there, or to another
    /// club.
    bool isShown(const Ref<TeamVO>& team) const;
    /// An empty record until the team is loaded; none without an id.
    Ref<TeamVO> getTeamById(const QString& id);
    Value teamById(const QString& id) override { return getTeamById(id); }

    /// Answers with the team, with its squad if asked for. The own one is there already.
    void loadTeamById(const QString& id, bool withPlayers, const Value& answerTo = {}) override;
    /// Answers with the teams in the order of their ids.
    void loadTeamsByIds(const Ref<AnyList>& ids, const Value& answerTo = {}) override;
    /// Makes the grid's team the current one.
    void changeCurrentTeam(const Ref<GridVO>& grid);
    /// Applies a record of the backend; none if the team isn't known.
    Ref<TeamVO> updateTeam(const Value& record);

    // The own club

    /// Founds it. What isn't given is as it was in an earlier try: players choose the favourite club in
    /// between.
    void createTeam(const QString& name = {}, const Ref<LogoVO>& logo = {}, const Ref<ClubVo>& club = {});
    /// The emblem of the last try to found the club, for the next one; none before.
    const Ref<LogoVO>& chosenLogo() const { return m_chosenLogo; }
    /// What was sent of the own club and isn't confirmed yet; none if nothing is under way.
    QString sentName() const;
    Ref<LogoVO> sentLogo() const;
    void changeTeamLogo(const Ref<TeamVO>& team, const Ref<LogoVO>& logo);
    void changeName(const QString& name);
    void unlockPlayerSlot();
    void resotoreMorale(const Ref<TeamVO>& team, int premiumMoney);

    // Its players and others'; see also `PlayerProxy`.

    void addPlayerToTeam(const Ref<PlayerVo>& player, const Ref<TeamVO>& team);
    void removePlayerFromTeam(const Ref<PlayerVo>& player, const Ref<TeamVO>& team);

    bool teamEditPopupVisible = false;
    bool clubSelectionPopupVisible = false;

protected:
    void onRegister() override;

private:
    void setTeam(const Ref<ResponseVo>& response, bool withPlayers, const Value& answerTo);
    void loadTeamsFrom(int first, const Ref<AnyList>& ids, const Value& answerTo);
    void setTeams(const Ref<ResponseVo>& response, int next, const Ref<AnyList>& ids, const Value& answerTo);
    void setCurrentTeam(const Ref<ResponseVo>& response, const Ref<GridVO>& grid);
    void teamCreated(const Ref<ResponseVo>& response);
    void logoChanged(const Ref<ResponseVo>& response, const Ref<LogoVO>& logo, const Ref<TeamVO>& team);
    void onCreationFailed();
    void onEditFailed();

    Ref<RequestVo> requestFor(const QString& teamId) const;
    Ref<TeamVO> fill(const Value& record);
    void apply(const Ref<TeamVO>& team, const Value& told);
    void loadOwnCalendar();
    QString ownUserServer() const;

    Records<TeamVO> m_teams;
    QString m_currentTeamId;
    QString m_myTeamId; // from the first time that the own team was shown
    Ref<ConventionMapper> m_mapper;
    // Chosen for the club to be founded:
    QString m_chosenName;
    Ref<LogoVO> m_chosenLogo;
    Ref<ClubVo> m_chosenClub;
};
