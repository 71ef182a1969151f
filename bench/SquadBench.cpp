/*
 * Measures the team screens at three points: reading 2,000 players from JSON into the store,
 * opening the squad with 40 players, and scrolling the transfer market. Reading works on the bare
 * team model, the other two on the running Stadium. These time themselves with secondsOf() and
 * return seconds, so that preparing and closing a screen isn't counted. What they change in the
 * game, such as the filled-up team, stays for later runs.
 */
#include "bench/Figure.h"
#include "bench/Stadium.h"
#include "bench/TeamModel.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/TransferMarketProxy.h"
#include "runtime/data/Json.h"
#include "runtime/input/Input.h"

#include <QElapsedTimer>

namespace {

// Reading a squad

constexpr int PLAYERS = 2'000;

const QByteArray& playersAsJson()
{
    static const QByteArray text = [] {
        QByteArrayList players;
        // The number goes into the id, the last name and the style: player 7 is "p7", "Müller 7"
        // with style 9745.
        for (int i = 0; i < PLAYERS; ++i)
            players << QByteArray(R"({"id":"p#","team_id":"t","firstname":"Jo\u00e3o","lastname":"Müller #",
                "player_type":"midfielder","age":24,"stars":3,"style":9#45,"defense":41,"midfield":52,
                "offense":38,"base_defense":46,"base_midfield":58,"base_offense":42,"freshness":90,
                "defense_maximum_value":70,"midfield_maximum_value":80,"offense_maximum_value":65,
                "price":12500,"premium_price":25,"needed_contracts":2,"is_premium_player":false,
                "domain_type":"Player","country_id":"de","cards_data":[],"suspended_match_ids":[],
                "injuries_data":{"time":0},"active_activities_data":[]})")
                           .replace('#', QByteArray::number(i));
        return "[" + players.join(',') + "]";
    }();
    return text;
}

const Figure squadFromJson(
    "2,000 players from JSON into the store", 3,
    [] {
        const auto team = teamModel()->proxy<TeamProxy>()->getTeamById("t");
        teamModel()->proxy<PlayerProxy>()->fillSquad(team, readJson(playersAsJson()));
        // Runs repeat on the same team, so this also fails if players pile up instead of being
        // replaced.
        if (team->members->size() != PLAYERS)
            throw Error("the players weren't read");
    },
    [] {
        if (readJson(playersAsJson()).as<AnyList>()->size() != PLAYERS)
            throw Error("the text wasn't read");
    });

// The squad's screen

Ref<Players> makePlayers(int count)
{
    // The zones come from the running game, and there must be at least one, as the index below is
    // taken modulo their number.
    const auto zones = Stadium::get().core()->proxy<LineUpProxy>()->getAllZones();
    const auto players = make<Players>();
    for (int i = 0; i < count; ++i) {
        const auto player = make<PlayerVo>("bench" + QString::number(i));
        player->firstname = "João";
        player->lastname = "Müller " + QString::number(i);
        player->zone = zones->at(i % zones->size());
        // Gives 40 different styles, from 9,000,045 for player 0 to 12,900,162 for player 39;
        // player 40 has the first one again.
        player->style = 9'000'045 + i % 40 * 100'003; // a face is painted once
        player->offense = player->midfield = player->defense = i % 100;
        player->freshness = 60 + i % 40;
        player->price = 100 * i;
        player->isDummy = false;
        players->add(player);
    }
    return players;
}

double secondsOf(const std::function<void()>& work)
{
    QElapsedTimer timer;
    timer.start();
    work();
    return double(timer.nsecsElapsed()) / 1e9;
}

void paintFrame()
{
    Clock::get().advance(Stadium::FRAME);
    Stadium::get().draw([](QPainter& painter) { Application::get().stage().paint(painter, {}, 1); });
}

/// Seconds from the order to the first picture.
double opening(const char* open, const Value& body, const char* close)
{
    const auto core = Stadium::get().core();
    // Counts the order and one painted frame; closing comes after the clock has been read.
    const double seconds = secondsOf([&] {
        core->send(open, body);
        paintFrame();
    });
    core->send(close);
    return seconds;
}

const Figure squadOpens = Figure::ofTimes(
    "the squad with 40 players opens, against a message", 3,
    [] {
        const auto team = Stadium::get().core()->proxy<TeamProxy>()->myTeam();
        // Adds only what is missing: a team of 15 gets the made players 15 to 39. From the second
        // run on the loop has nothing to do.
        while (team->members->size() < 40)
            team->members->add(makePlayers(40)->at(team->members->size()));
        return opening(TeamDefines::INFO_TEAM_MANAGEMENT_REQUESTED, {}, PopupDefines::INFO_GPU_POPUP_OPENED);
    },
    [] {
        const auto message = make<InfoPopupVo>();
        message->message = "Hello";
        return opening(PopupDefines::INFO_MESSAGE_OCCURED, message, PopupDefines::INFO_MESSAGE_CONCLUDED);
    });

/// What a turn through the market would take if all its frames were as long as the longest. Each frame counts
/// as the fastest of three rounds, so that other programs on the machine don't matter.
double scrolling(const Ref<Players>& players)
{
    constexpr int FRAMES = 30, ROUNDS = 3;
    Stadium& stadium = Stadium::get();
    const auto core = stadium.core();
    core->send(TeamDefines::INFO_TRANSFERMARKET_REQUESTED);
    const auto page = core->proxy<TransferMarketProxy>()->getCurrentPage();
    // The market's own answer has to be there before its players are replaced, or it could arrive
    // later and overwrite them.
    stadium.player.waitUntil([&] { return bool(page->players); });
    page->players = players;
    // Infinity lets the first round's time win every comparison.
    std::vector<double> frames(FRAMES, INFINITY);
    for (int round = 0; round < ROUNDS; ++round) {
        // Shows the replaced players, and does so anew in each round, which is why the list is
        // looked up again below.
        core->send(TeamDefines::INFO_TRANSFER_MARKET_PLAYERS_UPDATE);
        const auto list = stadium.player.find("TeamManagementPopup/slotContainer");
        const QPointF middle = list->bounds(&Application::get().stage()).center();
        // A big turn the other way brings the list back, and a second lets it come to rest. So
        // frame 5 of one round scrolls over the same rows as frame 5 of the next, and taking the
        // smaller time compares like with like.
        Application::get().input().turnWheel(middle, 1000);
        stadium.player.wait(1000);
        for (double& frame : frames)
            frame = std::min(frame, secondsOf([&] {
                Application::get().input().turnWheel(middle, -1);
                paintFrame();
            }));
    }
    core->send(PopupDefines::INFO_GPU_POPUP_OPENED);
    // If the best times are 4 ms but for one of 10 ms, the answer is 30 * 10 = 300 ms: one slow
    // frame isn't hidden by the others.
    return FRAMES * std::ranges::max(frames);
}

const Figure marketScrolls = Figure::ofTimes(
    "the longest frame of a scrolled market of 500 (20)", 2,
    [] {
        // Made once and kept, so that each run scrolls through the same objects.
        static const auto players = makePlayers(500);
        return scrolling(players);
    },
    [] {
        static const auto players = makePlayers(20);
        return scrolling(players);
    });

} // namespace
