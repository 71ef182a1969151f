/*
 * Measures how long the magazine takes to open with a full season, against a simple message, and
 * how long its news take with 5,000 entries, against 50. The backend gets a made-up schedule,
 * loaded once and waited for outside of the timing. opening() times an order together with the
 * next frame on the screen. Afterwards the popup is closed and the magazine's mediator removed, so
 * that the next opening starts from nothing.
 */
#include "bench/Figure.h"
#include "bench/Stadium.h"
#include "localbackend/Clubs.h"
#include "modules/klubMagazin/KlubMagazineDefines.h"
#include "modules/klubMagazin/view/KlubMagazineMediator.h"
#include "modules/news/model/NewsProxy.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/tournament/TournamentDefines.h"

#include <QElapsedTimer>

using localbackend::Json;

namespace {

// With 18 clubs a half has 17 days and the season 34.
constexpr int CLUBS = 18, DAYS_OF_A_HALF = CLUBS - 1, MATCH_DAYS = 2 * DAYS_OF_A_HALF;

/// Everybody plays everybody twice. Half of it is over.
Json makeSchedule(localbackend::Call& call)
{
    // The own club has to come first, as the loop below leaves out whoever equals teams[0]. The
    // pairing reaches up to teams.at(17), which throws if the world has fewer clubs.
    std::vector<std::string> teams { localbackend::teamId(localbackend::ownClub(call)) };
    localbackend::eachClub(call.world, "team", [&](localbackend::Player& club) {
        if (teams.size() < CLUBS && localbackend::teamId(club) != teams[0])
            teams.push_back(localbackend::teamId(club));
    });
    Json matches = Json::array();
    // Day 0 pairs team 0 with 1, 2 with 17, 3 with 16 and so on to 9 with 10, so everybody plays
    // once a day. The indices turn modulo 17, so day 17 has the pairs of day 0 again.
    for (int day = 0; day < MATCH_DAYS; ++day)
        for (int pair = 0; pair < CLUBS / 2; ++pair) {
            // Match days are an hour apart: day 0 began 17 hours ago, and day 17, the first that
            // isn't over, begins now.
            const bool isOver = day < DAYS_OF_A_HALF;
            // From 0 to 3, all for the home team. The first half is written down with 0 and the
            // second with the full number.
            const int goals = (day + pair) % 4;
            // One stays, the others turn around it.
            Json match = { { "id", "bench" + std::to_string(matches.size()) }, { "matchday", day + 1 },
                { "home_team_id", teams.at(pair ? 1 + (day + pair) % DAYS_OF_A_HALF : 0) },
                { "guest_team_id", teams.at(1 + (day + DAYS_OF_A_HALF - pair) % DAYS_OF_A_HALF) },
                { "start_timestamp", call.seconds() + (day - DAYS_OF_A_HALF) * 3600 },
                { "is_finished", isOver }, { "home_result", isOver ? goals : 0 }, { "guest_result", 0 },
                { "halftimes_data", Json::array() }, { "tournament_instance_id", "bench" },
                { "tournament_phase", "season" }, { "tournament_group", "1" } };
            // Matches still to come keep an empty list of halves.
            for (int half = 0; isOver && half < 2; ++half)
                match["halftimes_data"].push_back(
                    { { "number", half + 1 }, { "is_finished", true }, { "home_result", half ? goals : 0 },
                        { "guest_result", 0 }, { "halftime_segments_data", Json::array() } });
            matches.push_back(match);
        }
    return matches;
}

/// Seconds from the order to the first picture.
template <class F> double opening(F order)
{
    QElapsedTimer timer;
    timer.start();
    order();
    Clock::get().advance(Stadium::FRAME);
    Stadium::get().draw([](QPainter& painter) { Application::get().stage().paint(painter, {}, 1); });
    return double(timer.nsecsElapsed()) / 1e9;
}

/// Made anew as for its first opening, with the table and the matches as they come. Only the loading of the
/// season doesn't count.
double openMagazine()
{
    Stadium& stadium = Stadium::get();
    const auto core = stadium.core();
    const auto season = core->proxy<TournamentMatchScheduleProxy>();
    // Serves twice: for the first load, and after each opening.
    const auto load = [&] {
        stadium.player.waitUntil([&] { return season->standings() && season->standings()->size() == CLUBS; });
        return season->standings();
    };
    static const auto standings = [&] {
        // Has to be set before the command below asks for the schedule.
        stadium.backend.answer("tournament/GetTournamentMatchesSchedule", makeSchedule);
        core->send(TournamentDefines::CMD_LOAD_TOURNAMENT_RESULTS);
        return load();
    }();
    // A shorter season would give a figure that means nothing, so this stops the run.
    if (season->matchDays()->size() != MATCH_DAYS)
        throw Error("the season hasn't come");
    const double seconds = opening([&] {
        core->send(KlubMagazineDefines::INFO_FEED_LIST_REQUIRED);
        core->send(TournamentDefines::INFO_TOURNAMENT_RESULTS_UPDATE, standings);
    });
    // Waits, after the timing, until the table has its 18 rows again, and closes the magazine
    // then.
    load();
    stadium.player.pressKey(KeyEvent::BACK);
    core->removeMediator(KlubMagazineMediator::NAME);
    return seconds;
}

// The message is concluded after its time is taken, so that it doesn't lie over the next opening.
const Figure magazine
    = Figure::ofTimes("the magazine with 34 match days opens, against a message", 4, &openMagazine, [] {
          const auto message = make<InfoPopupVo>();
          message->message = "Hello";
          const auto core = Stadium::get().core();
          const double seconds = opening([&] { core->send(PopupDefines::INFO_MESSAGE_OCCURED, message); });
          core->send(PopupDefines::INFO_MESSAGE_CONCLUDED);
          return seconds;
      });

/// The player's news, so many of them.
double openNews(int count)
{
    Stadium& stadium = Stadium::get();
    const auto core = stadium.core();
    const auto news = core->proxy<NewsProxy>()->newsList();
    // Both sides share the one list of the proxy: it is filled up with blank news for 5,000 and
    // cut down again for 50.
    while (news->size() < count)
        news->add(make<NewsVo>());
    news->items.resize(count);
    core->send(KlubMagazineDefines::INFO_FEED_LIST_REQUIRED);
    stadium.player.wait(500);
    // Looked up before the timer starts, so that the click and the frame after it are what counts.
    const auto button = stadium.player.find("newsBtn");
    const double seconds = opening([&] {
        PointerEvent click(PointerEvent::CLICK, {});
        button->dispatch(click);
    });
    stadium.player.pressKey(KeyEvent::BACK);
    core->removeMediator(KlubMagazineMediator::NAME);
    return seconds;
}

const Figure news = Figure::ofTimes(
    "5,000 news open, against 50", 1.2, [] { return openNews(5'000); }, [] { return openNews(50); });

} // namespace
