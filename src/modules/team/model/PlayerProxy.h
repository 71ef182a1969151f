#pragma once

#include "common/communicator2/Requests.h"
#include "data/mapper/Records.h"
#include "modules/team/model/vo/TeamVO.h"
#include "runtime/mvc/Proxy.h"

class MatchVO;
class PlayerMapper;

/// All footballers met so far, one record for each id; those on the transfer market are apart.
class PlayerProxy : public Proxy {
public:
    static constexpr auto NAME = "PlayerProxy";

    PlayerProxy();

    /// An empty record, which counts as a dummy, until the player is loaded; none without an id.
    Ref<PlayerVo> getPlayerById(const QString& id);
    Ref<Players> getPlayersByIds(const Value& ids);
    /// What keeps the player out of the match, or of any.
    Ref<PlayerStatusVo> getPlayerStatus(const Ref<PlayerVo>& player, const Ref<MatchVO>& match = {}) const;

    /// Whether the player is being sold, or has left already. Nobody pays or plans for them any more.
    bool isLeaving(const Ref<PlayerVo>& player) const;

    /// Loads the squad and answers with the team: a function, or the name of a notification.
    void loadPlayersByTeam(const Ref<TeamVO>& team, const Value& answerTo = {});
    /// Applies the records of its players. Who isn't among them stays in it.
    void fillSquad(const Ref<TeamVO>& team, const Value& records);
    // Records of server events.
    void addRawPlayer(const Value& record);
    void removeRawPlayer(const Value& record);
    /// None if the player isn't known.
    Ref<PlayerVo> updatePlayer(const Value& record);

    void addPlayerToTeam(const Ref<PlayerVo>& player, const Ref<TeamVO>& team);
    void removePlayerFromTeam(const Ref<PlayerVo>& player, const Ref<TeamVO>& team);

    // Services for premium money, which the caller has agreed with the user.
    void restorePlayerFreshnesses(const Ref<Players>& players, int premiumMoney);
    void healPlayers(const Ref<PlayerVo>& player, int premiumMoney);

    // Told by a running match.
    void addCardToPlayer(const Ref<PlayerVo>& player, const QString& type, const Ref<MatchVO>& match);
    void addInjuryToPlayer(const Ref<PlayerVo>& player, double healTime, const Ref<MatchVO>& match);

protected:
    void onRegister() override;

private:
    void setSquad(const Ref<ResponseVo>& response, const Ref<TeamVO>& team, const Value& answerTo);
    /// False if the record can't be read.
    bool fill(const Ref<PlayerVo>& player, const Value& told);
    /// True if an injury has ended.
    bool checkInjury(const Ref<PlayerVo>& player);
    void heal(const Ref<PlayerVo>& player);
    void markPlayers(const Ref<TeamVO>& team) const;

    Records<PlayerVo> m_players;
    Ref<PlayerMapper> m_mapper;
};
