#pragma once

#include "modules/resources/model/vo/ResourceVO.h"
#include "modules/team/model/vo/ClubVo.h"
#include "modules/team/model/vo/ZoneVo.h"
#include "runtime/core/List.h"

#include <limits>

class TeamVO;

class CardVo : public Object {
public:
    static constexpr auto YELLOW = "y";
    static constexpr auto RED = "r";
    static constexpr auto YELLOW_RED = "yr";

    FIELDS_OF(CardVo)
    FIELD(QString, type);
    FIELD(QString, matchId);
    FIELD(double, time) = 0; // never told

    static void describe(Description& d);
};

class InjuryVo : public Object {
public:
    FIELDS_OF(InjuryVo)
    FIELD(QString, matchId);
    FIELD(double, time, .multiplied(1000)) = 0; // server ms when the player is fit again; 0: not injured

    static void describe(Description& d);
};

/// A footballer.
class PlayerVo : public Object {
public:
    explicit PlayerVo(const QString& id = {})
        : id(id)
    {
    }

    FIELDS_OF(PlayerVo)
    FIELD(QString, id);
    FIELD(Ref<CountryVo>, country); // of players on the market
    Weak<TeamVO> team; // none once the player has left it
    FIELD(QString, firstname) = "";
    FIELD(QString, lastname) = "";
    FIELD(int, shirtNumber, .tag("Untold")) = 0;
    FIELD(int, defense) = 0; // what freshness leaves of the base value
    FIELD(int, midfield) = 0;
    FIELD(int, offense) = 0;
    FIELD(int, freshness) = 0; // 0 to 100
    FIELD(int, baseOffense) = 0;
    FIELD(int, baseMidfield) = 0;
    FIELD(int, baseDefense) = 0;
    FIELD(int, defenseMaximumValue) = 0;
    FIELD(int, midfieldMaximumValue) = 0;
    FIELD(int, offenseMaximumValue) = 0;
    FIELD(int, age) = 0;
    FIELD(int, performanceIndex, .tag("Untold")) = 0;
    FIELD(Ref<ZoneVo>, zone); // where the player can be lined up
    FIELD(int, price) = 0;
    FIELD(int, premiumPrice) = 0;
    FIELD(double, style) = 0; // tells the face
    FIELD(int, neededContracts) = 0; // to line the player up
    Ref<ResourceVO> resource;
    FIELD(int, requiredLeague) = 0;
    FIELD(Ref<List<Ref<CardVo>>>, cardsData); // none before the first card
    FIELD(Ref<InjuryVo>, injuriesData); // none before the first injury
    FIELD(Ref<List<QString>>, suspendedMatchIds); // none before the first suspension
    FIELD(bool, isDummy) = true; // also until the player is loaded
    FIELD(bool, isPremiumPlayer) = false;
    FIELD(int, stars) = 0; // talent, up to 6
    double timeStamp = 0; // when the backend last told of the player, server ms

    QString fullName() const { return firstname + " " + lastname; }
    static void describe(Description& d);
};

using Players = List<Ref<PlayerVo>>;

/// Whether a player can take part in a match.
class PlayerStatusVo : public Object {
public:
    Ref<CardVo> activeCard; // that keeps the player out or warns; none without
    bool activeTraining = false;
    int numSuspendedMatches = 0;
    double injuryCuredTimestamp = -1; // server ms; -1: not injured
};

/// A planned change of one of a player's values by one point.
class PlayerUpdateVo : public Object {
public:
    Ref<PlayerVo> player;
    double nextUpdateTimestamp = 0; // server ms
    int difference = 0; // 1 or -1
    QString value; // the member's name
    int max = std::numeric_limits<int>::max();
    int min = std::numeric_limits<int>::min();
};
