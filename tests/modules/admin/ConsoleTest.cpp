/*
 * Runs the admin console inside the whole game, against a backend that records what it is asked.
 * Without the right to cheat neither the key nor the commands may lead to a request. With it, a
 * test opens the console, searches for the player, picks the row found and edits a value, and the
 * requests and the shared user object show the effect. The last test hands the payment proxy
 * prepared data and checks the merged rows.
 */
#include "common/userdata/UserDataProxy.h"
#include "modules/RunningGame.h"
#include "modules/admin/CheatDefines.h"
#include "modules/admin/CheatModule.h"
#include "modules/admin/model/CheatProxy.h"
#include "runtime/net/Browser.h"
#include "runtime/time/Background.h"

using namespace CheatDefines;

namespace {

struct ConsoleTest : RunningGame {
    ConsoleTest()
    {
        enter();
        user = core()->proxy<UserDataProxy>()->myUser();
    }
    void allow()
    {
        // An answer still under way could bring the old right along and undo the one given below.
        player.waitUntil([] { return background::Awaited::count() == 0; }); // what is told of the player
        // The right is kept in two places: the backend's world, here for its players, and the
        // running game's own user object, set after this.
        backend.edit([](localbackend::World& world) {
            for (auto& [id, player] : world.players)
                player["user"]["can_cheat"] = true;
        });
        user->canCheat = true;
    }
    void openConsole()
    {
        // Function keys have consecutive codes, so this is F12.
        player.pressKey(KeyEvent::F1 + 11);
        player.waitFor(CONSOLE);
    }
    void searchMyself()
    {
        player.tap(QPointF(344, 73)); // the field at the top left
        player.type("Robin");
        player.pressKey(KeyEvent::ENTER);
        player.waitFor("userListContainer/TextField");
    }
    /// The addresses that were asked for, in their order.
    QStringList asked(const std::string& pattern = "cheat/*")
    {
        // Patterns narrow the list down, and the order of the requests is kept, so a test can
        // compare a whole sequence.
        QStringList paths;
        for (const auto& request : backend.requests(pattern))
            paths << QString::fromStdString(request.path);
        return paths;
    }

    static constexpr auto CONSOLE = "com.orvane.kesta.AdminConsole";
    Ref<UserDataVO> user;
};

} // namespace

TEST_F(ConsoleTest, onlyWhoMayCheatGetsAnything)
{
    player.pressKey(KeyEvent::F1 + 11);
    EXPECT_FALSE(core()->hasCommand(CMD_LOAD_CHEAT_CONSOLE));
    // The key didn't even register the commands. Starting the module by hand does, so that the
    // sends below reach its commands and these have to refuse by themselves.
    make<CheatModule>(CheatModule::NAME, "Main")->startup();
    const auto entry = make<Dict>(Dict { { "id", user->id } });
    core()->send(CMD_LOAD_CHEAT_CONSOLE);
    core()->send(CMD_SEARCH_USER, "Robin");
    core()->send(CMD_LOGIN_USER, entry);
    core()->send(CMD_CHANE_VALUE, make<List<>>(std::vector<Value> { MODULE_USER, entry, "contracts", "9" }));
    // Requests get time to go out; an empty list straight after the sends would prove little.
    player.wait(500);
    EXPECT_EQ(asked(), QStringList());
    EXPECT_EQ(asked("static/admin/*"), QStringList());
}

TEST_F(ConsoleTest, aPlayerIsFoundLookedAtAndChanged)
{
    allow();
    player.pressKey(KeyEvent::F1 + 11);
    openConsole(); // asked for twice
    player.wait(500);
    // Two presses in a row, and still the console's file is loaded once.
    EXPECT_EQ(asked("static/admin/*").size(), 1);
    player.waitFor("tournamentListContainer/TextField");
    searchMyself();
    // The search has made requests of its own, which would spoil the count of five below.
    backend.forgetRequests();
    player.tap("userListContainer/TextField");
    player.waitFor("gridListContainer/TextField");
    ASSERT_TRUE(player.waitUntil([&] { return asked().size() == 5; }));
    EXPECT_EQ(asked(),
        QStringList({ "cheat/user/get/grids", "cheat/user/get/action_cards", "cheat/user/get/loot_items",
            "cheat/user/payments", "cheat/user/invitations" }));

    EXPECT_EQ(text("userProperties/value"), QString::number(user->contracts)) << "the first key";
    player.tap("userProperties/value");
    // The tap may put the caret anywhere in the number, so five rounds clear up to five digits on
    // either side of it.
    for (int i = 0; i < 5; ++i)
        player.pressKey(KeyEvent::DELETE_KEY), player.pressKey(KeyEvent::BACKSPACE);
    // The minus and the letter are dropped, which leaves 77.
    player.type("-7a7");
    player.tap("userProperties/btnOk");
    EXPECT_TRUE(player.waitUntil([&] { return user->contracts == 77; }));
    EXPECT_EQ(text("userProperties/value"), "77");

    player.tap("btnGetLog");
    // The date is compared by its first two digits, so the day of the run doesn't matter.
    EXPECT_TRUE(openedInBrowser().back().contains("cheat/user/getlog?id=" + user->id + "&date=20"));

    player.tap("userProperties/btnFadeIn");
    player.wait(100);
    player.tap("userProperties/dropOut/TextField[4]"); // first_name: only read
    // A field that can't be changed still shows its value, here the name from the list of users,
    // but its OK button can't be pressed.
    EXPECT_EQ(text("userProperties/value"), text("userListContainer/TextField"));
    EXPECT_FALSE(player.find<Clip>("userProperties/btnOk")->buttonMode());

    player.tap("btnMenuClose");
    EXPECT_FALSE(player.has(CONSOLE));
    openConsole();
    EXPECT_TRUE(player.has("gridListContainer/TextField")) << "as it was left";
}

TEST_F(ConsoleTest, purchasesAreComparedWithTheNetworkOnes)
{
    allow();
    openConsole();
    player.waitFor("tournamentListContainer/TextField");
    // Four cases: known to both sides with a successful charge, known to both without an action,
    // known to the network alone and known to the database alone.
    backend.answer("cheat/user/payments", [](localbackend::Call&) {
        return localbackend::Json::parse(R"([
            {"facebook": {"request_id": "a", "country": "DE", "actions": [{"status": "x", "type": "y"}, {"status": 1, "type": "charge"}]},
             "database": {"id": "1", "amount": 1500, "status": "1", "status_type": "charge", "user_got_premium_money": true}},
            {"facebook": {"request_id": "b", "country": "DE", "actions": []}, "database": {"user_got_premium_money": true}},
            {"facebook": {"request_id": "c", "country": "DE", "actions": [{"status": 1, "type": "charge"}]}},
            {"database": {"id": "4", "amount": 10}}])");
    });
    listen({ "CheatDefines::INFO_MODULE_CONTENT_UPDATE" });
    core()->send(CMD_SYNC_PAYMENTS, Value()); // nobody is chosen
    core()
        ->proxy<CheatProxy>("paymentCheatProxy")
        ->loadDependency(make<Dict>(Dict { { "id", "1" } }), "user");
    ASSERT_TRUE(hears("INFO_MODULE_CONTENT_UPDATE"));
    // The update's body is a list; its second element holds the rows.
    const auto rows = elements<Dict>(bodies["INFO_MODULE_CONTENT_UPDATE"].as<List<>>()->at(1));
    ASSERT_EQ(rows.size(), 4u);
    QStringList told;
    // Each row becomes its id, the word "valid" if it is, and the number of its entries.
    for (const auto& row : rows)
        told << row->get<QString>("id") + (row->get<bool>("valid") ? " valid " : " ")
                + QString::number(row->size());
    // Ids come from the network's request_id, so the last row, with just a database record, has an
    // empty one and reads " 1". Premium money alone doesn't make b valid, nor does a charge
    // without a record c.
    EXPECT_EQ(told, QStringList({ "a valid 11", "b 9", "c 5", " 1" }));
    EXPECT_EQ(text("paymentListContainer/TextField[0]").left(6), "1.500 ");
}
