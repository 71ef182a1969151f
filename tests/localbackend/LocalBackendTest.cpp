#include "localbackend/LocalBackend.h"
#include "localbackend/Text.h"

#include <httplib.h>

#include <fstream>

#include <gmock/gmock.h>

using namespace testing;
using localbackend::Json;

namespace {

const std::string SECRET = "abcdefghijklmnopqrstuvwxyz012345";

// Signed with the openssl program for the device "5F2C-demo" at the second 1400000000.
const std::string SIGNED_LOGIN
    = "MzIyOWRhZjc0MmE2YzE2ZDdiZTRmNTE4ZDJkMWE2ZDQ0ZGQwYzQ2MGJiZGUyMjczMjIxYzNjNjgyZTBkOTQ5ZQ==."
      "eyJhbGdvcml0aG0iOiJI"
      "TUFDLVNIQTI1NiIsImlzc3VlZF9hdCI6MTQwMDAwMDAwMCwiZGV2aWNlX2lkIjoiNUYyQy1kZW1vIn0=";
constexpr std::int64_t SIGNED_AT = 1'400'000'000'000;

/// Talks to the backend as the game does: keeps its cookie and reads the envelope.
class Player {
public:
    explicit Player(const LocalBackend& backend)
        : m_http("127.0.0.1", backend.port())
    {
        m_http.set_read_timeout(60);
    }

    Json get(const std::string& path) { return read(m_http.Get("/index.php/api/" + path, headers())); }
    Json post(const std::string& path, const httplib::Params& form)
    {
        return read(m_http.Post("/index.php/api/" + path, headers(), form));
    }
    httplib::Result file(const std::string& path) { return m_http.Get("/" + path); }

    httplib::Error error = httplib::Error::Success;

private:
    httplib::Headers headers() const
    {
        return m_cookie.empty() ? httplib::Headers {} : httplib::Headers { { "Cookie", m_cookie } };
    }
    Json read(const httplib::Result& result)
    {
        error = result.error();
        if (!result)
            return nullptr;
        const std::string cookie = result->get_header_value("Set-Cookie");
        if (!cookie.empty())
            m_cookie = cookie.substr(0, cookie.find(';'));
        return Json::parse(result->body, nullptr, false);
    }

    httplib::Client m_http;
    std::string m_cookie;
};

struct Backend : Test {
    Backend()
    {
        std::filesystem::create_directories(folder / "content/static");
        backend.start();
    }
    ~Backend() override { std::filesystem::remove_all(folder); }

    void write(const std::string& path, const std::string& text) { std::ofstream(folder / path) << text; }

    const std::filesystem::path folder = std::filesystem::path(TempDir())
        / ("localbackend-" + std::to_string(getpid()) + UnitTest::GetInstance()->current_test_info()->name());
    LocalBackend backend { { .content = { folder / "content" }, .secret = SECRET, .isControlled = true } };
};

Json signIn(Player& player, LocalBackend& backend, const std::string& login = SIGNED_LOGIN)
{
    backend.shiftClock(SIGNED_AT - backend.now());
    return player.post("auth/Device",
        { { "version", "1.0" }, { "events", "0" },
            { "signed_request", httplib::detail::encode_query_param(login) } });
}

} // namespace

TEST_F(Backend, signsADeviceInAndKnowsItAgain)
{
    Player player(backend);
    EXPECT_EQ(player.get("user/GetUser")["error_code"], 101);

    const Json first = signIn(player, backend);
    ASSERT_EQ(first["status"], 1) << first;
    EXPECT_NEAR(first["time"].get<double>(), SIGNED_AT, 10'000);
    EXPECT_EQ(player.get("user/GetUser")["data"], first["data"]["user"]);

    Player again(backend);
    EXPECT_EQ(signIn(again, backend)["data"]["user"]["id"], first["data"]["user"]["id"]);
    EXPECT_EQ(player.get("user/GetUser")["error_code"], 102) << "the account plays elsewhere";
    const std::string team = first["data"]["user"]["team_id"];
    EXPECT_EQ(again.get("player/GetPlayersByTeam?team=" + team)["data"].size(), 25);
    EXPECT_EQ(again.get("user/logout")["status"], 1);
    EXPECT_EQ(again.get("user/GetUser")["error_code"], 102);
    backend.shiftClock(60'000);
    EXPECT_EQ(again.get("team/GetTrainingInstances?team=" + team)["data"], Json::array())
        << "only neighbours train by themselves";
}

TEST_F(Backend, tellsALevelThatCameMeanwhileOnceTheGameCanShowIt)
{
    Player player(backend);
    const Json user = signIn(player, backend)["data"]["user"];
    const int level = user["experience_level"];
    player.get("user/GetUser");
    player.get("user/logout");
    backend.edit([&](localbackend::World& world) { // as by a match that was played alone
        world.player(user["id"])["user"]["experience_level"] = level + 1;
    });
    for (int start = 0; start < 2; ++start) { // the first is broken off
        EXPECT_EQ(signIn(player, backend)["data"]["user"]["experience_level"], level);
        player.get("game/GetAllSounds?events=0");
    }
    EXPECT_THAT(player.get("game/GetAllSounds")["events"].dump(),
        HasSubstr("\"experience_level\":" + std::to_string(level + 1)));
    EXPECT_EQ(signIn(player, backend)["data"]["user"]["experience_level"], level + 1);
}

TEST_F(Backend, refusesPagesOfOtherSites)
{
    httplib::Client browser("127.0.0.1", backend.port());
    const auto status = [&](const char* header, const char* value) {
        return browser.Get("/index.php/api/game/Ping", { { header, value } })->status;
    };
    EXPECT_EQ(status("Sec-Fetch-Site", "cross-site"), 403);
    EXPECT_EQ(status("Sec-Fetch-Site", "none"), 200) << "its address was typed";
    EXPECT_EQ(status("Host", "other.example:80"), 403) << "a name that leads to this machine";
}

TEST_F(Backend, refusesWhatIsNestedTooDeeply)
{
    backend.admit();
    const std::string deep = "{\"a\":" + std::string(400'000, '[') + std::string(400'000, ']') + "}";
    const std::string receipt = localbackend::toBase64(deep);
    Player player(backend);
    for (const auto& [path, form] :
        { std::pair { "team/ChangeLogo", httplib::Params { { "logo_data", deep } } },
            { "payment/VerifyITunesPayment", { { "receipt", receipt } } } })
        EXPECT_EQ(player.post(path, form)["error_code"], 400) << path;
}

TEST_F(Backend, playsOnWhereAccountsCantBeSaved)
{
    EXPECT_EQ(Player(backend).get("communication/GetSystemMessages")["data"], Json::array());
    write("file", "");
    internal::CaptureStderr();
    LocalBackend other({ .secret = SECRET, .state = folder / "file/accounts.json" });
    other.start();
    Player player(other);
    const Json warning = player.get("communication/GetSystemMessages")["data"][0];
    EXPECT_THAT(warning["message"].get<std::string>(), HasSubstr((folder / "file/accounts.json").string()));
    EXPECT_EQ(signIn(player, other)["status"], 1);
    EXPECT_EQ(player.post("user/UpdateUserSetting", { { "key", "a" }, { "value", "b" } })["status"], 1);
    const std::string said = internal::GetCapturedStderr();
    const size_t first = said.find("can't be saved");
    EXPECT_NE(first, std::string::npos);
    EXPECT_EQ(said.find("can't be saved", first + 1), std::string::npos) << said;
}

TEST_F(Backend, beginsAnewOnceWhenNothingCanBeSavedAnyMore)
{
    LocalBackend other({ .secret = SECRET, .state = folder / "state/accounts.json" });
    other.start();
    Player player(other);
    signIn(player, other);
    std::filesystem::remove_all(folder / "state");
    write("state", "");

    EXPECT_EQ(player.file("static/generated/AllItems.json")->status, 200) << "nobody reads a warning there";
    const Json expired = player.get("user/UpdateUserSetting?key=a&value=b");
    EXPECT_EQ(expired["error_code"], 102);
    EXPECT_EQ(expired["events"], Json::array());
    EXPECT_EQ(player.get("communication/GetSystemMessages?events=0")["data"].size(), 1);
    const Json next = player.get("user/GetUser");
    EXPECT_EQ(next["data"]["settings"]["a"], "b");
    EXPECT_THAT(next["events"].dump(), HasSubstr("User::UPDATED"));
}

TEST_F(Backend, refusesALoginThatIsNotSignedProperly)
{
    Player player(backend);
    std::string forged = SIGNED_LOGIN;
    forged[forged.find('.') + 20] ^= 1;
    for (const std::string& login : { std::string(), std::string("."), forged, SIGNED_LOGIN.substr(1) })
        EXPECT_EQ(signIn(player, backend, login)["status"], 0) << login;

    backend.shiftClock(3600'000);
    const Json old = player.post("auth/Device", { { "signed_request", SIGNED_LOGIN } });
    EXPECT_THAT(old["error"][0]["messages"][0], HasSubstr("too old"));
    EXPECT_EQ(player.get("user/GetUser")["error_code"], 101);
}

TEST_F(Backend, signsInThroughTheSocialNetworkAndJoinsAccounts)
{
    Player device(backend), social(backend);
    EXPECT_EQ(device.file("v2.1/me?access_token=nico")->body, R"({"id":"1002","name":"Nico"})");
    EXPECT_EQ(device.file("v2.1/me?access_token=x")->status, 400);
    EXPECT_EQ(social.get("user/FacebookLogin?access_token=x")["status"], 0);

    const std::string own = signIn(device, backend)["data"]["user"]["id"];
    EXPECT_EQ(
        device.post("facebook/GetUserByAccessToken", { { "access_token", "nico" } })["error_code"], 103);
    EXPECT_EQ(
        device.post("user/FbDeviceSync", { { "access_token", "nico" }, { "target_user", own } })["status"],
        1);
    EXPECT_EQ(social.get("user/FacebookLogin?access_token=nico")["data"]["user"]["id"], own);

    // Who chooses the social account's progress goes on with it on the device too.
    signIn(device, backend);
    const Json marta = device.post("facebook/GetUserByAccessToken", { { "access_token", "marta" } })["data"];
    EXPECT_EQ(device.post("user/FbDeviceSync",
                  { { "access_token", "marta" }, { "target_user", marta["id"] } })["status"],
        1);
    EXPECT_EQ(signIn(device, backend)["data"]["user"]["name"], "Marta");

    // Nobody plays on in a club that is left.
    EXPECT_EQ(social.get("user/FacebookLogin?access_token=nico")["data"]["user"]["id"], own);
    device.post("user/FbDeviceSync", { { "access_token", "nico" }, { "target_user", marta["id"] } });
    EXPECT_EQ(social.get("user/GetUser")["error_code"], 102);
    EXPECT_EQ(social.get("user/FacebookLogin?access_token=nico")["data"]["user"]["name"], "Marta");
}

TEST_F(Backend, keepsAccountsOverRestarts)
{
    const LocalBackend::Settings settings { .secret = SECRET, .state = folder / "state/accounts.json" };
    auto first = std::make_unique<LocalBackend>(settings);
    first->start();
    Player player(*first);
    const Json user = signIn(player, *first)["data"]["user"];
    first->shiftClock(3600'000);
    player.get("user/UpdateUserSetting?key=enable_music&value=0");
    first->shiftClock(3600'000);
    first->push("News::NOT_TOLD_YET", {});
    const int port = first->port();
    first->stop();
    EXPECT_EQ(player.get("user/GetUser"), nullptr);
    EXPECT_THROW(LocalBackend { settings }, std::runtime_error) << "both would write the accounts";
    first.reset();

    auto next = std::make_unique<LocalBackend>(settings);
    next->start(port);
    const Json answer = player.get("user/GetUser");
    EXPECT_THAT(answer["events"].dump(), HasSubstr("NOT_TOLD_YET"));
    const Json same = answer["data"];
    EXPECT_EQ(same["id"], user["id"]);
    EXPECT_EQ(same["settings"]["enable_music"], "0");
    EXPECT_GE(next->now(), SIGNED_AT + 7200'000) << "for a club time never runs back";
    /// The club's hour when the game starts again, so many hours later by the machine's clock.
    const auto hourAfter = [&](std::int64_t hours) {
        next->edit([&](localbackend::World& world) { world.clockShift += hours * 3600'000; });
        next.reset();
        next = std::make_unique<LocalBackend>(settings);
        return double(next->now() - SIGNED_AT) / 3600'000;
    };
    EXPECT_NEAR(hourAfter(-24), 2, .1) << "somebody has set it back";
    EXPECT_NEAR(hourAfter(1), 3, .1) << "time goes on all the same";
    EXPECT_NEAR(hourAfter(24), 3, .1) << "the clock is right again";
    constexpr int YEARS = 20 * 365 * 24;
    EXPECT_NEAR(hourAfter(-YEARS), 2, .1) << "its battery was empty";
    EXPECT_LT(hourAfter(YEARS - 2), 200) << "it is nearly right: the club doesn't leap ahead by years";
    next.reset();

    write("state/accounts.json", "{\"kind\": \"run");
    EXPECT_THROW(LocalBackend { settings }, std::runtime_error);
}

TEST_F(Backend, letsPlayWhoHasWhatTheCataloguesNoLongerKnow)
{
    const Json user = backend.admit();
    Player player(backend);
    const std::string team = user["team_id"], grid = user["grid_id"];
    player.get("player/GetPlayersByTeam?team=" + team);
    backend.edit([&](localbackend::World& world) {
        localbackend::Player& club = world.player(user["id"]);
        (*club["items"].begin())["item_id"] = "gone";
        (*club["squad"].begin())["training"] = { { "id", "gone" }, { "started", 0 }, { "finished", 0 } };
        club["quests"]["open"].push_back("gone");
    });
    backend.shiftClock(1000);
    for (const std::string& path :
        { "user/GetGrids?user=" + user["id"].get<std::string>(), "grid/GetItemInstances?grid=" + grid,
            "team/GetTrainingInstances?team=" + team, std::string("user/GetQuestTaskInstances") }) {
        const Json answer = player.get(path);
        EXPECT_EQ(answer["status"], 1) << answer;
        EXPECT_THAT(answer.dump(), Not(HasSubstr("gone")));
    }
}

TEST_F(Backend, misbehavesAsTold)
{
    Player player(backend);
    const auto ping = [&] { return player.get("game/Ping"); };

    backend.misbehave({ .kind = Fault::DROP, .path = "game/*", .times = 2, .every = 3 });
    std::vector<httplib::Error> errors;
    for (int i = 0; i < 9; ++i)
        errors.push_back((ping(), player.error));
    const auto fine = httplib::Error::Success, lost = httplib::Error::Read;
    EXPECT_THAT(errors, ElementsAre(fine, fine, lost, fine, fine, lost, fine, fine, fine));

    backend.misbehave({ .kind = Fault::CUT_SHORT });
    EXPECT_EQ(ping(), nullptr);
    EXPECT_EQ(player.error, httplib::Error::Read);
    backend.misbehave({ .kind = Fault::NOT_JSON });
    EXPECT_TRUE(ping().is_discarded());
    backend.misbehave({ .kind = Fault::STATUS_500 });
    EXPECT_EQ(player.file("index.php/api/game/Ping")->status, 500);
    backend.misbehave({ .kind = Fault::REFUSE, .code = 201, .message = "Closed" });
    EXPECT_EQ(ping()["error_code"], 201);

    const std::int64_t now = backend.now(), month = 30LL * 24 * 3600'000;
    player.file("control/clock?shift=" + std::to_string(month));
    EXPECT_GE(backend.now(), now + month);

    EXPECT_EQ(player.file("control/misbehave?kind=refuse&code=102&times=-1")->body, "\"done\"");
    EXPECT_EQ(player.get("user/GetUser")["error_code"], 102);
    player.file("control/behave");
    EXPECT_EQ(player.get("user/GetUser")["error_code"], 101);

    // A late answer doesn't hold up the others, nor the end of the server. It comes when its time has passed.
    backend.misbehave({ .path = "game/Ping", .answerDelay = 60'000 });
    backend.misbehave({ .path = "game/Ping", .delay = 600'000 });
    std::vector<std::thread> late;
    for (int delayed : { 1, 2 }) {
        late.emplace_back([&] { Player(backend).get("game/Ping"); });
        while (backend.delayed() < delayed)
            std::this_thread::yield();
    }
    EXPECT_EQ(ping()["status"], 1);
    backend.shiftClock(60'000);
    late[0].join();
    EXPECT_EQ(backend.delayed(), 1);
    backend.stop();
    late[1].join();
}

TEST_F(Backend, sendsServerEventsToTheirPlayerOnce)
{
    const Json user = backend.admit();
    Player player(backend);
    backend.push("Player::ADDED", { { "id", "p1" } }, user["id"]);
    backend.push("Player::REMOVED", nullptr, "somebody else");

    EXPECT_EQ(player.get("user/GetFriends?events=0")["events"], Json::array());
    const Json expected = { { { "name", "Player::ADDED" }, { "values", { { "id", "p1" } } } } };
    EXPECT_EQ(player.get("nothing/Here")["events"], expected) << "a failed answer carries them too";
    EXPECT_EQ(player.get("user/GetAsynchronousEvents")["events"], Json::array());

    backend.misbehave({ .kind = Fault::REPEAT });
    for (const char* event : { "A", "B" })
        backend.push(event);
    std::string told;
    for (int i = 0; i < 3; ++i) {
        const Json answer = player.get("user/GetAsynchronousEvents");
        for (const Json& event : answer["events"])
            told += event["name"];
    }
    EXPECT_EQ(told, "ABBA");
}

TEST_F(Backend, showsTheRequestsThatItGot)
{
    Player player(backend);
    const std::string report(20'000, '%'); // longer than the server library takes by itself
    player.post("user/LogError", { { "string", httplib::detail::encode_query_param(report) } });
    player.get("team/ChangeName?name=A%26B%20%2B%3D&users=");

    EXPECT_EQ(backend.requests("user/*").at(0).parameter("string"), report);
    const localbackend::Received second = backend.requests().at(1);
    EXPECT_EQ(second.path, "team/ChangeName");
    EXPECT_EQ(second.parameter("name"), "A&B +=");
    EXPECT_EQ(second.header("host"), "127.0.0.1:" + std::to_string(backend.port()));
}

TEST_F(Backend, servesTheContentFoldersAndNothingElse)
{
    write("secret.txt", "secret");
    write("content/static/a.json", "{}");
    write("content/empty.png", "");
    std::filesystem::create_symlink(folder / "secret.txt", folder / "content/link.txt");
    Player player(backend);

    EXPECT_EQ(player.file("./static/./a.json?rev=3")->body, "{}");
    EXPECT_EQ(player.file("empty.png")->status, 200);
    for (const char* path : { "../secret.txt", "static/../../secret.txt", "%2e%2e/secret.txt", "link.txt",
             "static", "", "/etc/passwd" })
        EXPECT_EQ(player.file(path)->status, 404) << path;

    const Json revisions = Json::parse(player.file("static/generated/revisions.json")->body);
    EXPECT_GT(revisions.at("static/a.json"), 1'700'000'000);
    EXPECT_EQ(signIn(player, backend)["data"]["revision"], revisions.at("static/a.json"));
}
