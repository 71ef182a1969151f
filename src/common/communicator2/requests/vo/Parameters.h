/*
 * Records that hold what a request sends; a caller builds one and hands it to a RequestVo as its
 * parameters. The members' names matter beyond this program, so renaming one changes what the
 * backend gets. Fields that aren't marked optional belong to the request even with a default such
 * as 0 or "". Many constructors take several texts in a row, where a swapped pair compiles without
 * a warning.
 */
#pragma once

#include "runtime/core/List.h"

// The parameters of requests, one record a kind. Members that may stay away are left off the wire while they
// hold nothing. `userServer` is the shown or the own user's `userServerId`.

using Ids = Ref<List<QString>>;

/// "grid/StoreItem".
class UnplaceItemParameters : public Object {
public:
    // Both arguments have defaults, so an empty record can be made first and filled member by
    // member.
    UnplaceItemParameters(const QString& flashId = "", const QString& userServer = "")
        : flashId(flashId)
        , userServer(userServer)
    {
    }
    FIELDS_OF(UnplaceItemParameters)
    FIELD(QString, flashId);
    FIELD(QString, userServer, .optional());
    static void describe(Description& d);
};

/// "grid/PlaceItem". Cells count from the grid's corner.
class PlaceItemParameters : public Object {
public:
    // `userServer` comes before `withPremiumMoney` here but after it among the fields. `flashId`,
    // `item` and `grid` are three texts in a row, which the compiler can't tell apart.
    PlaceItemParameters(const QString& flashId = "", const QString& item = "", const QString& grid = "",
        int firstHorizontalCell = 0, int firstVerticalCell = 0, const QString& positionAngle = "",
        const QString& userServer = "", int withPremiumMoney = 0)
        : flashId(flashId)
        , item(item)
        , grid(grid)
        , firstHorizontalCell(firstHorizontalCell)
        , firstVerticalCell(firstVerticalCell)
        , positionAngle(positionAngle)
        , withPremiumMoney(withPremiumMoney)
        , userServer(userServer)
    {
    }
    FIELDS_OF(PlaceItemParameters)
    FIELD(QString, flashId);
    FIELD(QString, item);
    FIELD(QString, grid);
    FIELD(int, firstHorizontalCell);
    FIELD(int, firstVerticalCell);
    // A text, unlike the cells above, so a caller that has the angle as a number must convert it
    // first.
    FIELD(QString, positionAngle);
    // Not optional: it goes out as 0, too, when the caller leaves it away.
    FIELD(int, withPremiumMoney);
    FIELD(QString, userServer, .optional());
    static void describe(Description& d);
};

/// "grid/ChangeState".
class ChangeStateParameters : public Object {
public:
    // Here `userServer` stands first, not behind the ids as in the records for placing and moving.
    // A call that follows their order may compile and still put the ids under the wrong names.
    ChangeStateParameters(const QString& userServer = {}, const QString& flashId = {},
        const QString& profileId = {}, int withPremiumMoney = 0)
        : userServer(userServer)
        , flashId(flashId)
        , profileId(profileId)
        , withPremiumMoney(withPremiumMoney)
    {
    }
    FIELDS_OF(ChangeStateParameters)
    FIELD(QString, userServer, .optional());
    FIELD(QString, flashId);
    FIELD(QString, profileId, .optional()); // of the new state
    FIELD(int, withPremiumMoney);
    static void describe(Description& d);
};

/// "grid/MoveItem" and "grid/UpgradeItem".
class MoveItemParameters : public Object {
public:
    // Has neither item nor grid, unlike the record for placing: the `flashId` alone says what is
    // moved or upgraded.
    MoveItemParameters(const QString& flashId = "", int firstHorizontalCell = 0, int firstVerticalCell = 0,
        const QString& positionAngle = "", const QString& userServer = "", int withPremiumMoney = 0)
        : flashId(flashId)
        , firstHorizontalCell(firstHorizontalCell)
        , firstVerticalCell(firstVerticalCell)
        , positionAngle(positionAngle)
        , withPremiumMoney(withPremiumMoney)
        , userServer(userServer)
    {
    }
    FIELDS_OF(MoveItemParameters)
    FIELD(QString, flashId);
    FIELD(int, firstHorizontalCell);
    FIELD(int, firstVerticalCell);
    FIELD(QString, positionAngle);
    FIELD(int, withPremiumMoney);
    FIELD(QString, userServer, .optional());
    static void describe(Description& d);
};

/// "grid/GetItemInstances". The user is named by the `userServerId`.
class GetGridItemsParameters : public Object {
public:
    // There are no defaults, as neither member is optional. The `userServerId` goes under the name
    // `user` here, not `userServer`.
    GetGridItemsParameters(const QString& grid, const QString& user)
        : grid(grid)
        , user(user)
    {
    }
    FIELDS_OF(GetGridItemsParameters)
    FIELD(QString, grid);
    FIELD(QString, user);
    static void describe(Description& d);
};

/// "grid/DestroyItem".
class RemoveItemParameters : public Object {
public:
    // Explicit, so that a lone text isn't turned into a record by accident.
    explicit RemoveItemParameters(const QString& flashId, const QString& userServer = "")
        : flashId(flashId)
        , userServer(userServer)
    {
    }
    FIELDS_OF(RemoveItemParameters)
    FIELD(QString, flashId);
    FIELD(QString, userServer, .optional());
    static void describe(Description& d);
};

/// "user/GetGrids". The user is named by the `id`.
class GetGridsParameters : public Object {
public:
    // Wants the user's `id`. The `userServerId` that GetGridItemsParameters takes is a text as
    // well and would pass unnoticed.
    GetGridsParameters(const QString& user, int gridVersion)
        : user(user)
        , gridVersion(gridVersion)
    {
    }
    FIELDS_OF(GetGridsParameters)
    FIELD(QString, user);
    FIELD(int, gridVersion);
    static void describe(Description& d);
};

/// "user/GetUsers".
class GetUserDataParameters : public Object {
public:
    // The field is a Value and could hold anything; it is this signature that makes callers pass a
    // list.
    explicit GetUserDataParameters(const Ref<AnyList>& users)
        : users(users)
    {
    }
    FIELDS_OF(GetUserDataParameters)
    FIELD(Value, users); // a list of ids
    static void describe(Description& d);
};

/// "team/GetTeams".
class GetTeamsParameters : public Object {
public:
    // Asks for several teams at once. GetTeamParameters takes a single id instead and has a
    // `userServer`, which is missing here.
    explicit GetTeamsParameters(const Ref<AnyList>& teams)
        : teams(teams)
    {
    }
    FIELDS_OF(GetTeamsParameters)
    FIELD(Value, teams); // a list of ids
    static void describe(Description& d);
};

/// "team/GetTeam".
class GetTeamParameters : public Object {
public:
    // The arguments come in another order than the fields. Members are set up in the order of
    // their declaration, which is why the list below starts with `userServer`.
    GetTeamParameters(const QString& team, const QString& userServer)
        : userServer(userServer)
        , team(team)
    {
    }
    FIELDS_OF(GetTeamParameters)
    FIELD(QString, userServer, .optional());
    FIELD(QString, team);
    static void describe(Description& d);
};

/// "team/CreateTeam", "team/ChangeLogo", "team/ChangeName" and "team/IncreasePlayerLimit".
class TeamParameters : public Object {
public:
    /// The emblem is sent as JSON, also if there is none.
    TeamParameters(const QString& grid, const QString& name, const QString& team, const QString& club,
        const QString& userServer, const Value& logo = {});
    // Four actions share this record, so all its members are optional, and a caller passes empty
    // texts for what its action doesn't need. With five texts in a row, check the order of the
    // arguments at each call.
    FIELDS_OF(TeamParameters)
    FIELD(QString, name, .optional());
    FIELD(QString, grid, .optional());
    FIELD(QString, userServer, .optional());
    FIELD(QString, team, .optional());
    FIELD(QString, club, .optional());
    // Holds finished text: the constructor writes the JSON, so an emblem that is changed
    // afterwards doesn't change the request.
    FIELD(QString, logoData, .converted().optional());
    static void describe(Description& d);
};

/// "user/SetQuestViewed".
class SetQuestViewedParameters : public Object {
public:
    // Both arguments must be given; an empty `userServer` is the way to leave it out.
    SetQuestViewedParameters(const Ref<AnyList>& questTaskInstances, const QString& userServer)
        : userServer(userServer)
        , questTaskInstances(questTaskInstances)
    {
    }
    FIELDS_OF(SetQuestViewedParameters)
    FIELD(QString, userServer, .optional());
    FIELD(Value, questTaskInstances); // a list of ids
    static void describe(Description& d);
};

/// "player/StartTraining".
class StartTrainingParameters : public Object {
public:
    // Training and players are required, the rest has defaults. One request starts the same
    // training for the whole list.
    StartTrainingParameters(const QString& training, const Ref<AnyList>& players,
        const QString& userServer = {}, int withPremiumMoney = 0)
        : userServer(userServer)
        , training(training)
        , withPremiumMoney(withPremiumMoney)
        , players(players)
    {
    }
    FIELDS_OF(StartTrainingParameters)
    FIELD(QString, userServer, .optional());
    FIELD(QString, training);
    FIELD(int, withPremiumMoney);
    FIELD(Value, players); // a list of ids
    static void describe(Description& d);
};

/// "team/SetLineUp": the players of each zone of a LineUpVo.
class TeamLineupParameters : public Object {
public:
    // Reads the line-up at once and keeps only ids, so players moved later don't reach a request
    // that has been built. A retry therefore sends the same line-up again.
    explicit TeamLineupParameters(const Value& lineup, const QString& userServer = {});
    FIELDS_OF(TeamLineupParameters)
    FIELD(QString, team);
    // These four are named like the ids of the zones, by which the constructor finds them.
    // Renaming one breaks that link, and a new zone needs a member of its own here.
    FIELD(Ids, keeper);
    FIELD(Ids, defender);
    FIELD(Ids, midfielder);
    FIELD(Ids, offender);
    FIELD(QString, userServer, .optional());
    static void describe(Description& d);
};

/// "team/SetTactics", of a TempLineUpVo.
class TeamTacticsParameters : public Object {
public:
    // Expects `team.id`, `hardness` and `alignment` in the line-up; the last one goes out as
    // `tacticalAlignment`.
    explicit TeamTacticsParameters(const Value& lineup, const QString& userServer = {});
    FIELDS_OF(TeamTacticsParameters)
    FIELD(QString, team);
    FIELD(int, hardness);
    FIELD(int, tacticalAlignment);
    FIELD(QString, userServer, .optional());
    static void describe(Description& d);
};

/// "player/AddPlayerToTransferMarket" and "player/BuyPlayerFromTransferMarket".
class PlayerTransferParameters : public Object {
public:
    // Putting a player on the market and buying one share this record. Only the player is
    // required, and explicit keeps a lone id from turning into a record.
    explicit PlayerTransferParameters(const QString& player, int withPremiumMoney = 0,
        const QString& targetTeam = {}, const QString& userServer = {})
        : player(player)
        , withPremiumMoney(withPremiumMoney)
        , targetTeam(targetTeam)
        , userServer(userServer)
    {
    }
    FIELDS_OF(PlayerTransferParameters)
    FIELD(QString, player);
    FIELD(int, withPremiumMoney);
    FIELD(QString, targetTeam, .optional());
    FIELD(QString, userServer, .optional());
    static void describe(Description& d);
};

/// "player/GetPlayersFromTransferMarket".
class GetTransferMarketPlayersParameters : public Object {
public:
    // There is no argument for `country`: whoever wants to filter by it sets the member after
    // construction.
    GetTransferMarketPlayersParameters(int page, const QString& playerType)
        : page(page)
        , playerType(playerType)
    {
    }
    FIELDS_OF(GetTransferMarketPlayersParameters)
    FIELD(int, page);
    FIELD(QString, playerType, .optional()); // a zone of the line-up; none for all
    FIELD(QString, country, .optional());
    static void describe(Description& d);
};

/// "player/GetPlayersByTeam".
class GetTeamPlayersParameters : public Object {
public:
    // The team's id is all that is sent; there is no `userServer`, unlike in GetTeamParameters.
    explicit GetTeamPlayersParameters(const QString& team)
        : team(team)
    {
    }
    FIELDS_OF(GetTeamPlayersParameters)
    FIELD(QString, team);
    static void describe(Description& d);
};

/// "tournament/GetPendingMatches".
class GetScheduledMatchesParameters : public Object {
public:
    // Takes its arguments in the same order as GetTeamParameters, team first; here the fields
    // follow that order, too.
    GetScheduledMatchesParameters(const QString& team, const QString& userServer)
        : team(team)
        , userServer(userServer)
    {
    }
    FIELDS_OF(GetScheduledMatchesParameters)
    FIELD(QString, team);
    FIELD(QString, userServer, .optional());
    static void describe(Description& d);
};

/// "tournament/ScheduleFriendlyMatch".
class StartMatchParameters : public Object {
public:
    // Names only the opposing team; the own one isn't part of the record.
    explicit StartMatchParameters(const QString& opposingTeam, const QString& userServer = {})
        : userServer(userServer)
        , opposingTeam(opposingTeam)
    {
    }
    FIELDS_OF(StartMatchParameters)
    FIELD(QString, userServer, .optional());
    FIELD(QString, opposingTeam);
    static void describe(Description& d);
};
