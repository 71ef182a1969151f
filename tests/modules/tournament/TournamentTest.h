/*
 * Provides the fixture for tests of the tournament feature: a club, the modules the feature needs,
 * and short ways to feed the backend and read the models. The constructor prepares everything but
 * the feature itself, so a test can still change configuration and answers before it calls
 * start(). The three proxies are empty until then, so load() and next() must come after it.
 */
#pragma once

#include "common/crafting/CraftingModule.h"
#include "common/userdata/UserSettingsProxy.h"
#include "modules/match/MatchModule.h"
#include "modules/team/TeamScreenTest.h"
#include "modules/tournament/TournamentDefines.h"
#include "modules/tournament/TournamnetModule.h"
#include "modules/tournament/model/TournamentInstanceProxy.h"
#include "modules/tournament/model/TournamentProxy.h"
#include "modules/tournament/model/TournamentScheduleProxy.h"
#include "runtime/time/Clock.h"

constexpr int MINUTE = 60;

/// A club that takes part in seasons. `start` starts the feature, as the game does.
struct TournamentTest : TeamScreenTest {
    TournamentTest()
    {
        configuration->tournamentOffset = 2 * MINUTE * 1000;
        make<CraftingModule>("test")->startup();
        make<MatchModule>(MatchModule::NAME, "test")->startup();
    }
    void start()
    {
        const auto module = make<TournamnetModule>("test");
        module->startup();
        stage.add(module);
        seasons = core->proxy<TournamentProxy>();
        schedule = core->proxy<TournamentScheduleProxy>();
        groups = core->proxy<TournamentInstanceProxy>();
        settle();
    }
    /// A season that begins in so many seconds.
    Json season(const char* id, double ahead, bool isFinished = false)
    {
        // The backend counts in seconds and now() in milliseconds. A negative value for ahead
        // gives a season that has already begun.
        return { { "id", id }, { "tournament_id", id }, { "time", now() / 1000 + ahead },
            { "is_finished", isFinished } };
    }
    void load(const std::vector<Json>& joined)
    {
        answer("tournament/GetTournaments", joined);
        seasons->loadPendingTournaments(teams->myTeam());
        settle();
    }
    QString next() const
    {
        const auto season = seasons->getNextTournament();
        return season ? season->id : QString();
    }
    // Gives the id of the season the player declined, "-1" after joining, or an empty value before
    // any answer.
    Value declined() const
    {
        return core->proxy<UserSettingsProxy>()->getValue(
            TournamentDefines::USER_SETTINGS_KEY_TOURNAMENT_CANCELED);
    }
    // Only moves the clock; call settle() afterwards where a backend answer is expected.
    void pass(int seconds) { Clock::get().advance(seconds * 1000); }
    int asked(const char* path) const { return int(backend.requests(path).size()); }

    Ref<TournamentProxy> seasons;
    Ref<TournamentScheduleProxy> schedule;
    Ref<TournamentInstanceProxy> groups;
};
