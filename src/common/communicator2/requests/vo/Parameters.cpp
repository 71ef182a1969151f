/*
 * Builds the parameter records that need more than copying, and describes the fields of them all.
 * The line-up and tactics records read their values by path from an untyped Value, so they depend
 * on names such as "zoneInstances" and "zone.id" that the compiler can't check.
 */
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
    // Only zones with a row get a list; the others keep the empty reference that they were set up
    // with.
    for (const Value& row : elements(readMember(lineup, "zoneInstances"))) {
        // Each row needs a list of its own, or the zones would share one. It is written even if it
        // has no players, so a cleared zone holds an empty list, not none.
        const auto ids = make<List<QString>>();
        // Entries without an id are skipped: "7", "" and "9" become ["7", "9"], so an index in the
        // list says nothing about the place in the zone.
        for (const Value& player : elements(readMember(row, "players")))
            if (const QString id = readMember(player, "id").to<QString>(); !id.isEmpty())
                ids->add(id);
        writeMember(this, readMember(row, "zone.id").to<QString>(), ids); // each zone's id is a member's name
    }
}

TeamTacticsParameters::TeamTacticsParameters(const Value& lineup, const QString& userServer)
    : team(readMember(lineup, "team.id").to<QString>())
    , hardness(toInt(roundHalfUp(plainNumber(readMember(lineup, "hardness")))))
    , tacticalAlignment(toInt(roundHalfUp(plainNumber(readMember(lineup, "alignment")))))
    , userServer(userServer)
{
}

// Each record describes its own class, so a new one needs its own definition here. A member counts
// only if the header declares it with FIELD.
void UnplaceItemParameters::describe(Description& d) { d.fields<UnplaceItemParameters>(); }
void PlaceItemParameters::describe(Description& d) { d.fields<PlaceItemParameters>(); }
void ChangeStateParameters::describe(Description& d) { d.fields<ChangeStateParameters>(); }
void MoveItemParameters::describe(Description& d) { d.fields<MoveItemParameters>(); }
void GetGridItemsParameters::describe(Description& d) { d.fields<GetGridItemsParameters>(); }
void RemoveItemParameters::describe(Description& d) { d.fields<RemoveItemParameters>(); }
void GetGridsParameters::describe(Description& d) { d.fields<GetGridsParameters>(); }
void GetUserDataParameters::describe(Description& d) { d.fields<GetUserDataParameters>(); }
void GetTeamsParameters::describe(Description& d) { d.fields<GetTeamsParameters>(); }
void GetTeamParameters::describe(Description& d) { d.fields<GetTeamParameters>(); }
void TeamParameters::describe(Description& d) { d.fields<TeamParameters>(); }
void SetQuestViewedParameters::describe(Description& d) { d.fields<SetQuestViewedParameters>(); }
void StartTrainingParameters::describe(Description& d) { d.fields<StartTrainingParameters>(); }
void TeamLineupParameters::describe(Description& d) { d.fields<TeamLineupParameters>(); }
void TeamTacticsParameters::describe(Description& d) { d.fields<TeamTacticsParameters>(); }
void PlayerTransferParameters::describe(Description& d) { d.fields<PlayerTransferParameters>(); }
void GetTransferMarketPlayersParameters::describe(Description& d)
{
    d.fields<GetTransferMarketPlayersParameters>();
}
void GetTeamPlayersParameters::describe(Description& d) { d.fields<GetTeamPlayersParameters>(); }
void GetScheduledMatchesParameters::describe(Description& d) { d.fields<GetScheduledMatchesParameters>(); }
void StartMatchParameters::describe(Description& d) { d.fields<StartMatchParameters>(); }
