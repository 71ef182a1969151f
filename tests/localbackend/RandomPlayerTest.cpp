/*
 * Plays the local backend over HTTP with random requests and checks that the accounts still make
 * sense. Each seed gives one player, who plays for an evening or several: a round of random
 * requests, then the requests of a game start, then a check of the whole world. Parameter tables
 * name kinds of records, which are replaced by ids noted from the world shortly before. Refused
 * requests must leave the accounts as they were, and what the backend writes to stderr is searched
 * for signs of trouble at the end.
 */
#include "localbackend/Catalogue.h"
#include "localbackend/Clubs.h"
#include "localbackend/Footballers.h"
#include "localbackend/Grounds.h"
#include "localbackend/LocalBackend.h"
#include "localbackend/MatchPlay.h"
#include "localbackend/Matches.h"
#include "localbackend/QuestBook.h"
#include "localbackend/features/features.h"

#include <httplib.h>

#include <random>

#include <gmock/gmock.h>

using namespace localbackend;
using namespace testing;

namespace {

using Values = std::vector<std::string>;

constexpr std::int64_t MINUTE = 60'000, DAY = 24 * 60 * MINUTE; // ms

// Picked in place of a fitting value about once in 40 times. The long number exceeds 64 bits, and
// the last entry isn't valid UTF-8.
const Values NONSENSE { "", "0", "-1", "99999999999999999999", ",", "null", "{}", "[", "\xff" };

/// What parameters hold, by their names. A kind of record stands for the ids of those that there are.
const std::map<std::string, Values> PARAMETERS {
    { "access_token", { "nico", "marta" } },
    { "action", { "ViewSquad", "ZoomIn" } },
    { "action_card", { "CARD" } },
    { "club", { "elbdeich" } },
    { "contracts", { "25", "250" } },
    { "country", { "de", "br" } },
    { "first_horizontal_cell", { "CELL" } },
    { "first_vertical_cell", { "CELL" } },
    { "flash_id", { "PLACED", "new 1", "new 2", "new 3" } },
    { "grid", { "GRID" } },
    { "guest_result", { "0", "1" } },
    { "halftime_segment", { "SEGMENT" } },
    { "hardness", { "0", "100" } },
    { "home_result", { "0", "1" } },
    { "id", { "USER", "GRID", "TEAM" } },
    { "item", { "KIND" } },
    { "key", { "enable_music" } },
    { "lang", { "en" } },
    { "logo_data", { "null", "{}" } },
    { "match", { "MATCH", "OWN MATCH" } },
    { "name", { "Random FC", "Marta FC", "Random 1" } },
    { "object", { "user", "team" } },
    { "opposing_team", { "TEAM" } },
    { "page", { "1", "2" } },
    { "player", { "FOOTBALLER", "OFFER" } },
    { "player_type", { "keeper" } },
    { "position_angle", { "N", "E" } },
    { "profile_id", { "", "shop_3600", "shop_14400" } },
    { "quest", { "QUEST" } },
    { "tactical_alignment", { "-100", "100" } },
    { "target_user", { "USER" } },
    { "team", { "TEAM" } },
    { "tournament", { "SEASON" } },
    { "tournament_instance", { "GROUP" } },
    { "training", { "shooting", "match_play", "recovery", "free_kicks" } },
    { "user", { "USER" } },
    { "value", { "1" } },
    { "with_premium_money", { "0", "1", "100" } },
};
/// The same for lists.
const std::map<std::string, Values> LISTS {
    { "action_cards", { "CARD" } },
    { "defender", { "defender" } },
    { "keeper", { "keeper" } },
    { "loot_items", { "LOOT" } },
    { "matches", { "MATCH" } },
    { "midfielder", { "midfielder" } },
    { "offender", { "offender" } },
    { "players", { "FOOTBALLER" } },
    { "quest_task_instances", { "QUEST" } },
    { "quests", { "QUEST" } },
    { "teams", { "TEAM" } },
    { "users", { "USER" } },
};

/// Sends requests of all kinds, sensible or not, while time jumps and the backend ends and begins anew.
class RandomPlayer {
public:
    // Odd seeds begin as a new player and even ones with a running club, while the first two of
    // every four seeds are rich, so seeds 0 to 3 cover all four combinations. Process id and seed
    // in the state's name keep players that run side by side from sharing accounts.
    explicit RandomPlayer(unsigned seed)
        : m_random(seed)
        , m_settings { .world = seed % 2 ? "new player" : "running club",
            .state = std::filesystem::path(TempDir())
                / ("random-player-" + std::to_string(getpid()) + "-" + std::to_string(seed)) }
    {
        for (const Feature& feature : features())
            for (const auto& [path, endpoint] : feature.endpoints)
                m_paths.push_back(path);
        // The login has to come before the edit below, which finds the player by the id in m_user.
        start();
        signIn();
        if (seed % 4 < 2) // who can afford all gets farther
            m_backend->edit([&](World& world) {
                Player& rich = world.player(m_user["id"]);
                for (const char* amount : { "standard_money", "premium_money", "contracts" })
                    rich["user"][amount] = 1'000'000;
                rich["user"]["experience_level"] = 30;
                // Level and points are set together so that they agree.
                rich["user"]["experience_points"] = pointsForLevel(30);
                rich["action_cards"] = { { "hard_shot", 9 }, { "wall", 9 } };
                rich["loot"] = { { "laces", 9 }, { "cone", 9 }, { "whistle", 9 } };
            });
    }
    ~RandomPlayer()
    {
        // The backend ends first, since it has the state file in use until then.
        m_backend.reset();
        for (const char* file : { "", ".lock" })
            std::filesystem::remove(m_settings.state.string() + file);
    }

    void play(int requests)
    {
        for (int i = 0; i < requests; ++i) {
            // True for the first request as well, so the ids are known before any parameter is
            // drawn. Later rounds pick up what has been built, bought or played since.
            if (i % 10 == 0)
                look();
            if (isOneOf(4))
                passTime();
            if (isOneOf(100))
                restart();
            // Every request carries all parameters, whatever its path, so that paths and values
            // can be drawn independently of each other.
            httplib::Params parameters;
            for (const auto& [name, values] : PARAMETERS)
                parameters.emplace(name, valueOf(values));
            for (const auto& [name, values] : LISTS) {
                std::string list = valueOf(values);
                // Adds another entry with a chance of one half each time, so a list holds two on
                // average. Entries may repeat or be nonsense.
                while (!isOneOf(2))
                    list += "," + valueOf(values);
                parameters.emplace(name, list);
            }
            // A path that only reads is drawn again once, and the second draw counts even if it
            // reads too. If half of the paths were such, they would make up a quarter of the
            // requests.
            std::string path = oneOf(m_paths);
            if (path.find("/Get") != std::string::npos || path.starts_with("cheat"))
                path = oneOf(m_paths); // what changes something comes more often
            // What is due by now happens before, else this request would see to it.
            for (const char* due : { "grid/GetItemInstance", "player/GetPlayersFromTransferMarket",
                     "player/GetPlayersByTeam", "bet/GetMyBets", "tournament/GetNextTournament" })
                ask(due, { { "team", m_user["team_id"] } });
            // Taken after the due work and directly before the request, so that a difference can
            // only come from the request or from time.
            const auto [second, before] = accounts();
            const Json answer = ask(path, parameters);
            // Accounts are compared only if both snapshots fall into the same second, as passing
            // time changes them too. is_object() must be asked first, because value() throws on
            // anything else, such as an answer that wasn't JSON; an answer without a status counts
            // as not refused. The message shows up to 200 characters from the first difference on.
            if (const auto [now, after] = accounts();
                now == second && answer.is_object() && answer.value("status", 1) == 0 && after != before)
                ADD_FAILURE() << path << " was refused (" << answer["error"] << "), but changed this: ..."
                              << after.substr(std::ranges::mismatch(after, before).in1 - after.begin(), 200);
            if (ask("user/GetUser", {})["data"]["id"] != m_user["id"])
                signIn(); // the request has ended the login, or begun another one
        }
    }

    /// Nothing that the game asks for at its start may be refused.
    void startGame()
    {
        // The random requests may have left another user signed in, or none.
        signIn();
        const Json grid = ask("user/GetGrids", { { "user", m_user["id"] } })["data"][0]["id"];
        for (const char* path :
            { "game/Ping", "game/GetAllSounds", "game/GetLevelBalances", "game/GetAllNpcs",
                "game/GetAllClubs", "game/GetAllLeagueSteps", "bet/GetMyBets", "game/GetPortalConfiguration",
                "user/GetQuestTaskInstances", "game/GetAllCategories", "actioncard/GetAllLootItems",
                "actioncard/GetLootItemInventory", "actioncard/GetAllActionCards",
                "actioncard/GetActionCardInventory", "game/GetAllTrainings", "game/GetAllCountries",
                "tournament/GetNextTournament", "game/GetAllHelpTopics", "game/GetPaymentProfiles",
                "user/GetFriends", "game/GetQuests", "game/GetShop", "user/GetInventory",
                "communication/GetSystemMessages", "team/GetTeam", "tournament/GetTournamentInstances",
                "grid/GetItemInstances", "team/GetTeams", "player/GetPlayersByTeam",
                "tournament/GetPendingMatches", "tournament/GetTournaments", "team/GetTrainingInstances",
                "communication/GetAllNews", "user/GetMessages", "user/GetAsynchronousEvents" }) {
            const Json answer = ask(path, { { "grid", grid }, { "team", m_user["team_id"] } });
            EXPECT_EQ(answer["status"], 1) << path << ": " << answer["error"];
        }
    }

    // Looks at the stored world directly instead of through requests, so it also covers players
    // and clubs other than the own one. The failures name the player or club by SCOPED_TRACE.
    void expectSense()
    {
        m_backend->edit([](World& world) {
            const std::int64_t second = world.newestTime / 1000;
            for (auto& [id, player] : world.players) {
                SCOPED_TRACE(player["user"]["name"]);
                for (const char* amount :
                    { "standard_money", "premium_money", "contracts", "experience_points" })
                    EXPECT_GE(player["user"][amount].get<std::int64_t>(), 0) << amount;
                // An entry whose count reaches zero has to be removed, not kept with 0.
                for (const char* counts : { "inventory", "loot", "action_cards" })
                    for (const auto& [what, count] : player[counts].items())
                        EXPECT_GT(count, 0) << what;
                // Each placed item is checked against the grounds as they are now, so an item that
                // was moved, turned or made obsolete by a neighbour shows up here.
                for (const Json& item : player["items"])
                    EXPECT_NO_THROW(Grounds(player, second).checkPlace(item)) << item;
            }
            eachClub(world, "squad", [&](Player& club) {
                SCOPED_TRACE(club["team"]["name"]);
                EXPECT_GE(club["squad"].size(), size_t(SMALLEST_SQUAD));
                // A footballer who leaves the squad must leave the line-up too, else an id here
                // leads nowhere.
                for (const Json& zone : club["team"]["line_up"])
                    for (const std::string id : zone)
                        EXPECT_TRUE(club["squad"].contains(id)) << id;
                for (const Json& footballer : club["squad"]) {
                    EXPECT_THAT(freshnessOf(footballer, second), AllOf(Ge(0), Le(100))) << footballer;
                    EXPECT_THAT(strengthOf(footballer), AllOf(Ge(1), Le(100))) << footballer;
                }
            });
            // The entries are kept by team. Json's operator[] creates a null when it is asked for
            // a missing key of a changeable object, so a null here tells that a team was looked up
            // without having an entry.
            for (const Json& match : matches(world))
                for (const char* byTeam : { "cards", "results", "contracted" })
                    for (const Json& own : match[byTeam])
                        EXPECT_FALSE(own.is_null()) << byTeam << " of " << match["id"];
        });
    }

private:
    // Also used to begin anew: m_settings names the same state file each time, so the accounts
    // outlive the backend. The port is asked for with every request, as it may differ afterwards.
    void start()
    {
        m_backend.reset(); // only one at a time has the accounts
        m_backend = std::make_unique<LocalBackend>(m_settings);
        m_backend->start();
    }

    void restart()
    {
        // Lowers the stored shift without touching newestTime, so the next backend finds a clock
        // that is a day behind what it has already answered.
        if (isOneOf(3)) // somebody has set back the machine's clock
            m_backend->edit([](World& world) { world.clockShift -= DAY; });
        start();
    }

    // Always signs in as "nico", so the player stays the same even after a random request logged
    // in as "marta". It has to return void because ASSERT_EQ leaves the function with a plain
    // return.
    void signIn()
    {
        const Json answer = ask("user/FacebookLogin", { { "access_token", "nico" } });
        ASSERT_EQ(answer["status"], 1) << answer;
        m_user = answer["data"]["user"];
        // A new player has no club yet, but later requests need a team id, so one is founded here
        // and its id added to m_user.
        if (!m_user.contains("team_id"))
            m_user["team_id"] = ask("team/CreateTeam",
                { { "name", "Random " + std::to_string(m_random() % 1000) },
                    { "logo_data", "null" } })["data"]["id"];
    }

    // Sends one GET request with the cookie of the current login and returns the parsed answer.
    // Paths with a leading slash are taken as they are, others are put below the API's path. No
    // answer at all throws, and a status from 500 on fails the test but goes on.
    Json ask(const std::string& path, const httplib::Params& parameters)
    {
        httplib::Client http("127.0.0.1", m_backend->port());
        http.set_read_timeout(60);
        const auto answer = http.Get(
            path[0] == '/' ? path : "/index.php/api/" + path, parameters, { { "Cookie", m_cookie } });
        if (!answer)
            throw std::runtime_error("No answer to " + path);
        EXPECT_LT(answer->status, 500) << path << ": " << answer->get_header_value("EXCEPTION_WHAT");
        // Keeps the part before the first semicolon: "a=b; Path=/" gives "a=b". Without a
        // semicolon the whole value stays.
        if (const std::string cookie = answer->get_header_value("Set-Cookie"); !cookie.empty())
            m_cookie = cookie.substr(0, cookie.find(';'));
        // Told not to throw, parse() gives a discarded value for a body that isn't JSON, which
        // callers must expect.
        return Json::parse(answer->body, nullptr, false);
    }

    /// The second of the latest answer, and all that is kept.
    std::pair<std::int64_t, std::string> accounts()
    {
        std::pair<std::int64_t, std::string> accounts;
        // Both are read within one edit, so that the second belongs to the text.
        m_backend->edit([&](World& world) { accounts = { world.newestTime / 1000, toText(world) }; });
        // Cuts the text at its last comma, so what is written behind it never counts as a change.
        accounts.second.resize(accounts.second.rfind(','));
        return accounts;
    }

    // True with a chance of one in many; many must not be 0.
    bool isOneOf(int many) { return m_random() % many == 0; }
    // The list must not be empty, as its size is the divisor.
    const std::string& oneOf(const Values& list) { return list[m_random() % list.size()]; }
    std::string valueOf(const Values& values)
    {
        // The drawn word may be the name of a kind: with a1 and b2 noted as "MATCH", that word
        // becomes one of the two. If nothing of the kind was noted, the word itself is sent, and
        // the backend gets an id that doesn't exist.
        const std::string& value = isOneOf(40) ? oneOf(NONSENSE) : oneOf(values);
        const auto known = m_known.find(value);
        return known == m_known.end() ? value : oneOf(known->second);
    }

    /// Mostly a little, now and then a night or weeks, and sometimes back.
    void passTime()
    {
        // The draws are made one after the other, so the chances are about 5 percent for up to 20
        // days, 9.5 for a day, 28.5 for three minutes and 57 for 15 seconds.
        const std::int64_t most = isOneOf(20) ? 20 * DAY
            : isOneOf(10)                     ? DAY
            : isOneOf(3)                      ? 3 * MINUTE
                                              : MINUTE / 4;
        // The cast comes before the remainder so that the calculation is signed and can be turned
        // negative.
        m_backend->shiftClock(std::int64_t(m_random()) % most * (isOneOf(20) ? -1 : 1));
    }

    /// Notes what there is of each kind.
    void look()
    {
        // Begins from nothing, since records noted earlier may be gone by now.
        m_known.clear();
        const auto note
            = [&](const std::string& kind, const std::string& id) { m_known[kind].push_back(id); };
        for (const Json& kind : itemCatalogue("en"))
            note("KIND", kind["id"]);
        for (const Quest& quest : questBook())
            note("QUEST", quest.id);
        for (int cell = 10; cell < 40; ++cell)
            note("CELL", std::to_string(cell));
        m_backend->edit([&](World& world) {
            for (auto& [id, player] : world.players) {
                note("USER", id);
                note("GRID", player["grid"]["id"]);
            }
            eachClub(world, "team", [&](Player& club) { note("TEAM", teamId(club)); });
            Player& own = world.player(m_user["id"]);
            // Each pair names a collection of the own player and the kind its keys are noted
            // under. Collections that the player doesn't have yet are passed over.
            for (const auto& [records, kind] : { std::pair { "squad", "FOOTBALLER" }, { "items", "PLACED" },
                     { "loot", "LOOT" }, { "action_cards", "CARD" }, { "inventory", "KIND" } })
                if (own.count(records))
                    for (const auto& [id, record] : own[records].items())
                        note(kind, id);
            // Noted a second time under their type, from which the lists for keeper, defender,
            // midfielder and offender are filled.
            if (own.count("squad"))
                for (const auto& [id, footballer] : own["squad"].items())
                    note(footballer["player_type"], id);
            for (const auto& [id, offer] : world.common["market"].items())
                note("OFFER", id);
            // MATCH holds what isn't over yet, of any team; OWN MATCH holds all of the own team,
            // finished ones too. A running match is expected to have a segment, as the result of
            // lastSegment() is dereferenced unchecked.
            for (auto& [id, match] : matches(world).items()) {
                if (match["state"] != "over")
                    note("MATCH", id);
                if (!plays(match, m_user["team_id"]))
                    continue;
                note("OWN MATCH", id);
                if (match["state"] == "running")
                    note("SEGMENT", (*lastSegment(match))["id"]);
            }
            for (const Json& season : world.common["seasons"]) {
                note("SEASON", season["id"]);
                for (const Json& group : season["groups"])
                    note("GROUP", group["id"]);
            }
        });
        // Comes after the edit, as it sends requests; the ids have been copied by then.
        for (const std::string& team : m_known["TEAM"]) // whose footballers join when somebody looks
            ask("team/GetTeam", { { "team", team } });
    }

    // The source of all choices. One more draw anywhere changes everything that follows for a
    // given seed.
    std::mt19937 m_random;
    const LocalBackend::Settings m_settings;
    std::unique_ptr<LocalBackend> m_backend;
    Values m_paths;
    std::map<std::string, Values> m_known; ///< ids by their kind
    std::string m_cookie;
    // The user from the login's answer, with team_id added if it was missing.
    Json m_user;
};

/// VELMORA_RANDOM_PLAYERS=500 lets so many of them play, and longer.
const char* const WANTED = std::getenv("VELMORA_RANDOM_PLAYERS");

struct RandomPlayerTest : TestWithParam<int> { };

} // namespace

TEST_P(RandomPlayerTest, keepsAClubThatCanBePlayed)
{
    // Begins before the player is made, so that what the backend says at its first start is
    // captured too.
    internal::CaptureStderr();
    RandomPlayer player(GetParam());
    // Ends at the first evening with a failure, as later ones would only repeat or blur it.
    for (int evening = 0; evening < (WANTED ? 5 : 1) && !HasFailure(); ++evening) {
        player.play(40);
        player.startGame();
        player.expectSense();
    }
    const std::string said = internal::GetCapturedStderr();
    EXPECT_THAT(
        said, Not(AnyOf(HasSubstr("couldn't happen"), ContainsRegex("Match [0-9a-f]+ can't be played"))));
}

// The end isn't included: by default the seeds are 0 and 1, both rich, one with each world. Text
// that isn't a number counts as 0 and leaves no seeds.
INSTANTIATE_TEST_SUITE_P(Seeds, RandomPlayerTest, Range(0, WANTED ? std::atoi(WANTED) : 2));
