/*
 * Starts the match module on top of a team test and supplies match records to the tests built on
 * it. The constructor registers the proxies and commands before it fetches the proxies for direct
 * use. What record() builds, read() turns into the stored object, so a known match is changed by
 * reading another record with its id.
 */
#pragma once

#include "common/crafting/CraftingModule.h"
#include "common/gamedata/model/TrackingProxy.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/controller/MatchCommands.h"
#include "modules/match/model/MatchProxy.h"
#include "modules/match/model/MatchResultProxy.h"
#include "modules/match/model/MatchScheduleProxy.h"
#include "modules/match/model/MatchSimulationProxy.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/team/TeamTest.h"

/// A running club whose matches go on at any speed, without their views.
struct MatchTest : TeamTest {
    MatchTest()
    {
        core->registerProxy(make<TrackingProxy>());
        make<CraftingModule>("test")->startup();
        core->registerProxy(make<MatchProxy>());
        core->registerProxy(make<MatchSimulationProxy>());
        core->registerProxy(make<MatchScheduleProxy>());
        core->registerProxy(make<MatchResultProxy>());
        registerMatchCommands(*core);
        matches = core->proxy<MatchProxy>();
        schedule = core->proxy<MatchScheduleProxy>();
        replay = core->proxy<MatchSimulationProxy>();
        results = core->proxy<MatchResultProxy>();
        own = teams->myTeam();
        other = teams->getTeamById(aFriend()->teamId);
        settle();
    }

    /// The backend's record of a match of the own team, at home, that began so many seconds ago.
    Json record(const char* id, double secondsAgo, Json more = Json::object())
    {
        // The clock counts milliseconds, the record seconds. A negative secondsAgo lies ahead:
        // -300 is a kick-off in five minutes.
        Json match { { "id", id }, { "home_team_id", own->id.toStdString() },
            { "guest_team_id", other->id.toStdString() }, { "is_finished", false },
            { "start_timestamp", now() / 1000 - secondsAgo }, { "pause_duration", 10 } };
        // Replaces top-level keys as a whole, so more can even exchange the teams.
        match.update(more);
        return match;
    }
    Ref<MatchVO> read(const Json& record)
    {
        return matches->createMatch(readJson(QString::fromStdString(record.dump())));
    }

    Ref<MatchProxy> matches;
    Ref<MatchScheduleProxy> schedule;
    Ref<MatchSimulationProxy> replay;
    Ref<MatchResultProxy> results;
    Ref<TeamVO> own, other;
};
