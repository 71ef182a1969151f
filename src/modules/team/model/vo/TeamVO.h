#pragma once

#include "modules/team/model/vo/LogoVO.h"
#include "modules/team/model/vo/PlayerVo.h"

/// What a team has won in one step of the league.
class LeagueProgressVo : public Object {
public:
    FIELDS_OF(LeagueProgressVo)
    FIELD(QString, teamId);
    FIELD(int, wins) = 0;
    FIELD(int, leagueStep) = 0;

    static void describe(Description& d);
};

/// A club's team: the own one, the shown one, an opponent, a friend's.
class TeamVO : public Object {
public:
    explicit TeamVO(const QString& id = {})
        : id(id)
    {
    }

    FIELDS_OF(TeamVO)
    FIELD(QString, id);
    FIELD(QString, name) = "";
    FIELD(Ref<CountryVo>, country);
    FIELD(QString, userId) = "";
    FIELD(int, gender) = 0;
    Ref<Players> members = make<Players>(); // the squad, once it is loaded
    FIELD(int, rank) = 0;
    FIELD(int, fans) = 0;
    FIELD(int, fanBonus) = 0; // tenths of a percent
    FIELD(int, morale) = 0; // percent
    FIELD(Ref<LogoVO>, teamLogo); // may be none
    FIELD(Ref<ClubVo>, club); // the favourite one; may be none
    FIELD(int, leagueStep) = 0; // 1 is the highest; 0: unknown
    FIELD(double, hardness) = 0; // 0 to 100, as saved
    FIELD(double, alignment) = 0; // -100 (defensive) to 100 (offensive), as saved
    FIELD(bool, isNpc) = false; // run by the computer
    double timeStamp = 0; // server ms when team, squad, line-up or tactics were last loaded or saved
    FIELD(Ref<List<Ref<LeagueProgressVo>>>, leagueStars);

    QString toString() const override { return "TeamVO: " + name; }
    static void describe(Description& d);
};
