#include "common/communicator2/requests/vo/Parameters.h"

#include "runtime/data/Json.h"

TeamParameters::TeamParameters(const QString& grid, const QString& name, const QString& team,
    const QString& club, const QString& userServer, const Value& logo)
    : name(name)
    , grid(grid)
    , userServer(userServer)
    , team(team)
    , club(club)
    , logoData(writeJson(logo))
{
}

TeamLineupParameters::TeamLineupParameters(const Value& lineup, const QString& userServer)
    : team(readMember(lineup, "team.id").to<QString>())
    , userServer(userServer)
{
    const auto zones = readMember(lineup, "zoneInstances").as<AnyList>();
    for (int i = 0; zones && i < zones->size(); ++i) {
        const auto ids = make<List<QString>>();
        const auto players = readMember(zones->get(i), "players").as<AnyList>();
        for (int j = 0; players && j < players->size(); ++j)
            if (const QString id = readMember(players->get(j), "id").to<QString>(); !id.isEmpty())
                ids->add(id);
        writeMember(this, readMember(zones->get(i), "zone.id").to<QString>(),
            ids); // each zone's id is a member's name
    }
}

TeamTacticsParameters::TeamTacticsParameters(const Value& lineup, const QString& userServer)
    : team(readMember(lineup, "team.id").to<QString>())
    , hardness(toInt(roundHalfUp(plainNumber(readMember(lineup, "hardness")))))
    , tacticalAlignment(toInt(roundHalfUp(plainNumber(readMember(lineup, "alignment")))))
    , userServer(userServer)
{
}

void UnplaceItemParameters::describe(Description& d)
{
    d.field("flashId", &UnplaceItemParameters::flashId);
    d.field("userServer", &UnplaceItemParameters::userServer).optional();
}

void PlaceItemParameters::describe(Description& d)
{
    d.field("flashId", &PlaceItemParameters::flashId);
    d.field("item", &PlaceItemParameters::item);
    d.field("grid", &PlaceItemParameters::grid);
    d.field("firstHorizontalCell", &PlaceItemParameters::firstHorizontalCell);
    d.field("firstVerticalCell", &PlaceItemParameters::firstVerticalCell);
    d.field("positionAngle", &PlaceItemParameters::positionAngle);
    d.field("withPremiumMoney", &PlaceItemParameters::withPremiumMoney);
    d.field("userServer", &PlaceItemParameters::userServer).optional();
}

void ChangeStateParameters::describe(Description& d)
{
    d.field("userServer", &ChangeStateParameters::userServer).optional();
    d.field("flashId", &ChangeStateParameters::flashId);
    d.field("profileId", &ChangeStateParameters::profileId).optional();
    d.field("withPremiumMoney", &ChangeStateParameters::withPremiumMoney);
}

void MoveItemParameters::describe(Description& d)
{
    d.field("flashId", &MoveItemParameters::flashId);
    d.field("firstHorizontalCell", &MoveItemParameters::firstHorizontalCell);
    d.field("firstVerticalCell", &MoveItemParameters::firstVerticalCell);
    d.field("positionAngle", &MoveItemParameters::positionAngle);
    d.field("withPremiumMoney", &MoveItemParameters::withPremiumMoney);
    d.field("userServer", &MoveItemParameters::userServer).optional();
}

void GetGridItemsParameters::describe(Description& d)
{
    d.field("grid", &GetGridItemsParameters::grid);
    d.field("user", &GetGridItemsParameters::user);
}

void RemoveItemParameters::describe(Description& d)
{
    d.field("flashId", &RemoveItemParameters::flashId);
    d.field("userServer", &RemoveItemParameters::userServer).optional();
}

void GetGridsParameters::describe(Description& d)
{
    d.field("user", &GetGridsParameters::user);
    d.field("gridVersion", &GetGridsParameters::gridVersion);
}

void GetUserDataParameters::describe(Description& d) { d.field("users", &GetUserDataParameters::users); }

void GetTeamsParameters::describe(Description& d) { d.field("teams", &GetTeamsParameters::teams); }

void GetTeamParameters::describe(Description& d)
{
    d.field("userServer", &GetTeamParameters::userServer).optional();
    d.field("team", &GetTeamParameters::team);
}

void TeamParameters::describe(Description& d)
{
    d.field("name", &TeamParameters::name).optional();
    d.field("grid", &TeamParameters::grid).optional();
    d.field("userServer", &TeamParameters::userServer).optional();
    d.field("team", &TeamParameters::team).optional();
    d.field("club", &TeamParameters::club).optional();
    d.field("logoData", &TeamParameters::logoData).converted().optional();
}

void SetQuestViewedParameters::describe(Description& d)
{
    d.field("userServer", &SetQuestViewedParameters::userServer).optional();
    d.field("questTaskInstances", &SetQuestViewedParameters::questTaskInstances);
}

void StartTrainingParameters::describe(Description& d)
{
    d.field("userServer", &StartTrainingParameters::userServer).optional();
    d.field("training", &StartTrainingParameters::training);
    d.field("withPremiumMoney", &StartTrainingParameters::withPremiumMoney);
    d.field("players", &StartTrainingParameters::players);
}

void TeamLineupParameters::describe(Description& d)
{
    d.field("team", &TeamLineupParameters::team);
    d.field("keeper", &TeamLineupParameters::keeper);
    d.field("defender", &TeamLineupParameters::defender);
    d.field("midfielder", &TeamLineupParameters::midfielder);
    d.field("offender", &TeamLineupParameters::offender);
    d.field("userServer", &TeamLineupParameters::userServer).optional();
}

void TeamTacticsParameters::describe(Description& d)
{
    d.field("team", &TeamTacticsParameters::team);
    d.field("hardness", &TeamTacticsParameters::hardness);
    d.field("tacticalAlignment", &TeamTacticsParameters::tacticalAlignment);
    d.field("userServer", &TeamTacticsParameters::userServer).optional();
}

void PlayerTransferParameters::describe(Description& d)
{
    d.field("player", &PlayerTransferParameters::player);
    d.field("withPremiumMoney", &PlayerTransferParameters::withPremiumMoney);
    d.field("targetTeam", &PlayerTransferParameters::targetTeam).optional();
    d.field("userServer", &PlayerTransferParameters::userServer).optional();
}

void GetTransferMarketPlayersParameters::describe(Description& d)
{
    d.field("page", &GetTransferMarketPlayersParameters::page);
    d.field("playerType", &GetTransferMarketPlayersParameters::playerType).optional();
    d.field("country", &GetTransferMarketPlayersParameters::country).optional();
}

void GetTeamPlayersParameters::describe(Description& d) { d.field("team", &GetTeamPlayersParameters::team); }

void GetScheduledMatchesParameters::describe(Description& d)
{
    d.field("team", &GetScheduledMatchesParameters::team);
    d.field("userServer", &GetScheduledMatchesParameters::userServer).optional();
}

void StartMatchParameters::describe(Description& d)
{
    d.field("userServer", &StartMatchParameters::userServer).optional();
    d.field("opposingTeam", &StartMatchParameters::opposingTeam);
}
