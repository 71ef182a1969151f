#pragma once

#include "runtime/core/List.h"

// The parameters of requests, one record a kind. Members that may stay away are left off the wire while they
// hold nothing. `userServer` is the shown or the own user's `userServerId`.

using Ids = Ref<List<QString>>;

/// "grid/StoreItem".
class UnplaceItemParameters : public Object {
public:
    UnplaceItemParameters(const QString& flashId = "", const QString& userServer = "")
        : flashId(flashId)
        , userServer(userServer)
    {
    }
    QString flashId;
    QString userServer;
    static void describe(Description& d);
};

/// "grid/PlaceItem". Cells count from the grid's corner.
class PlaceItemParameters : public Object {
public:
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
    QString flashId;
    QString item;
    QString grid;
    int firstHorizontalCell;
    int firstVerticalCell;
    QString positionAngle;
    int withPremiumMoney;
    QString userServer;
    static void describe(Description& d);
};

/// "grid/ChangeState".
class ChangeStateParameters : public Object {
public:
    ChangeStateParameters(const QString& userServer = {}, const QString& flashId = {},
        const QString& profileId = {}, int withPremiumMoney = 0)
        : userServer(userServer)
        , flashId(flashId)
        , profileId(profileId)
        , withPremiumMoney(withPremiumMoney)
    {
    }
    QString userServer;
    QString flashId;
    QString profileId; // of the new state
    int withPremiumMoney;
    static void describe(Description& d);
};

/// "grid/MoveItem" and "grid/UpgradeItem".
class MoveItemParameters : public Object {
public:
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
    QString flashId;
    int firstHorizontalCell;
    int firstVerticalCell;
    QString positionAngle;
    int withPremiumMoney;
    QString userServer;
    static void describe(Description& d);
};

/// "grid/GetItemInstances". The user is named by his `userServerId`.
class GetGridItemsParameters : public Object {
public:
    GetGridItemsParameters(const QString& grid, const QString& user)
        : grid(grid)
        , user(user)
    {
    }
    QString grid;
    QString user;
    static void describe(Description& d);
};

/// "grid/DestroyItem".
class RemoveItemParameters : public Object {
public:
    explicit RemoveItemParameters(const QString& flashId, const QString& userServer = "")
        : flashId(flashId)
        , userServer(userServer)
    {
    }
    QString flashId;
    QString userServer;
    static void describe(Description& d);
};

/// "user/GetGrids". The user is named by his `id`.
class GetGridsParameters : public Object {
public:
    GetGridsParameters(const QString& user, int gridVersion)
        : user(user)
        , gridVersion(gridVersion)
    {
    }
    QString user;
    int gridVersion;
    static void describe(Description& d);
};

/// "user/GetUsers".
class GetUserDataParameters : public Object {
public:
    explicit GetUserDataParameters(const Ref<AnyList>& users)
        : users(users)
    {
    }
    Value users; // a list of ids
    static void describe(Description& d);
};

/// "team/GetTeams".
class GetTeamsParameters : public Object {
public:
    explicit GetTeamsParameters(const Ref<AnyList>& teams)
        : teams(teams)
    {
    }
    Value teams; // a list of ids
    static void describe(Description& d);
};

/// "team/GetTeam".
class GetTeamParameters : public Object {
public:
    GetTeamParameters(const QString& team, const QString& userServer)
        : userServer(userServer)
        , team(team)
    {
    }
    QString userServer;
    QString team;
    static void describe(Description& d);
};

/// "team/CreateTeam", "team/ChangeLogo", "team/ChangeName" and "team/IncreasePlayerLimit".
class TeamParameters : public Object {
public:
    /// The emblem is sent as JSON, also if there is none.
    TeamParameters(const QString& grid, const QString& name, const QString& team, const QString& club,
        const QString& userServer, const Value& logo = {});
    QString name;
    QString grid;
    QString userServer;
    QString team;
    QString club;
    QString logoData;
    static void describe(Description& d);
};

/// "user/SetQuestViewed".
class SetQuestViewedParameters : public Object {
public:
    SetQuestViewedParameters(const Ref<AnyList>& questTaskInstances, const QString& userServer)
        : userServer(userServer)
        , questTaskInstances(questTaskInstances)
    {
    }
    QString userServer;
    Value questTaskInstances; // a list of ids
    static void describe(Description& d);
};

/// "player/StartTraining".
class StartTrainingParameters : public Object {
public:
    StartTrainingParameters(const QString& training, const Ref<AnyList>& players,
        const QString& userServer = {}, int withPremiumMoney = 0)
        : userServer(userServer)
        , training(training)
        , withPremiumMoney(withPremiumMoney)
        , players(players)
    {
    }
    QString userServer;
    QString training;
    int withPremiumMoney;
    Value players; // a list of ids
    static void describe(Description& d);
};

/// "team/SetLineUp": the players of each zone of a LineUpVo.
class TeamLineupParameters : public Object {
public:
    explicit TeamLineupParameters(const Value& lineup, const QString& userServer = {});
    QString team;
    Ids keeper;
    Ids defender;
    Ids midfielder;
    Ids offender;
    QString userServer;
    static void describe(Description& d);
};

/// "team/SetTactics", of a TempLineUpVo.
class TeamTacticsParameters : public Object {
public:
    explicit TeamTacticsParameters(const Value& lineup, const QString& userServer = {});
    QString team;
    int hardness;
    int tacticalAlignment;
    QString userServer;
    static void describe(Description& d);
};

/// "player/AddPlayerToTransferMarket" and "player/BuyPlayerFromTransferMarket".
class PlayerTransferParameters : public Object {
public:
    explicit PlayerTransferParameters(const QString& player, int withPremiumMoney = 0,
        const QString& targetTeam = {}, const QString& userServer = {})
        : player(player)
        , withPremiumMoney(withPremiumMoney)
        , targetTeam(targetTeam)
        , userServer(userServer)
    {
    }
    QString player;
    int withPremiumMoney;
    QString targetTeam;
    QString userServer;
    static void describe(Description& d);
};

/// "player/GetPlayersFromTransferMarket".
class GetTransferMarketPlayersParameters : public Object {
public:
    GetTransferMarketPlayersParameters(int page, const QString& playerType)
        : page(page)
        , playerType(playerType)
    {
    }
    int page;
    QString playerType; // a zone of the line-up; none for all
    QString country;
    static void describe(Description& d);
};

/// "player/GetPlayersByTeam".
class GetTeamPlayersParameters : public Object {
public:
    explicit GetTeamPlayersParameters(const QString& team)
        : team(team)
    {
    }
    QString team;
    static void describe(Description& d);
};

/// "tournament/GetPendingMatches".
class GetScheduledMatchesParameters : public Object {
public:
    GetScheduledMatchesParameters(const QString& team, const QString& userServer)
        : team(team)
        , userServer(userServer)
    {
    }
    QString team;
    QString userServer;
    static void describe(Description& d);
};

/// "tournament/ScheduleFriendlyMatch".
class StartMatchParameters : public Object {
public:
    explicit StartMatchParameters(const QString& opposingTeam, const QString& userServer = {})
        : userServer(userServer)
        , opposingTeam(opposingTeam)
    {
    }
    QString userServer;
    QString opposingTeam;
    static void describe(Description& d);
};
