/*
 * Checks in which order the request channel sends, how it holds and repeats requests when the
 * connection is lost, and whom it tells. The local backend is made to delay, drop, cut short or
 * refuse chosen paths, and `behave` releases what a long delay holds back. Outcomes are noted in
 * `answers` and notifications in `heard`, so a test mostly provokes a situation, waits for a
 * number of entries and compares the lists, whose order is the point.
 */
#include "common/BackendTest.h"
#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorDefines.h"
#include "common/communicator2/CommunicatorEventProxy.h"
#include "common/communicator2/NewestRecords.h"
#include "runtime/time/Clock.h"

#include <QDateTime>

using localbackend::Json;

namespace {

struct ChannelTest : BackendTest {
    ChannelTest()
    {
        backend.admit();
        listen({ CommunicatorDefines::INFO_REQUEST_COMPLETED, CommunicatorDefines::INFO_REQUEST_FAILED,
            MainDefines::INFO_CONNECTION_LOST, MainDefines::INFO_CONNECTION_ESTABLISHED,
            MainDefines::CMD_HANDLE_APPLICATION_RELOAD });
        for (const auto path : { "test/A", "test/B", "test/C" })
            backend.answer(path, [](localbackend::Call&) { return Json("fine"); });
    }

    // One handler serves for success and failure, and the entry tells which it was: "A" for an
    // answer, "A failed 102 extra" for error 102 with an extra value.
    Handler note(const QString& name)
    {
        return Handler([this, name](const Ref<ResponseVo>& response, const Value& extra) {
            answers << name + (response->status ? "" : " failed " + QString::number(response->error->code))
                    + (extra.isNone() ? "" : " " + extra.toString());
        });
    }
    void ask(const QString& path, bool priority = false)
    {
        // Named after the last letter of the path: "test/A" is noted as "A", "user/logout" as "t".
        const Handler answer = note(path.right(1));
        channel->sendRequest(
            make<RequestVo>(path, Value(), RequestOptions { .hasPriority = priority }), answer, answer);
    }
    // Entries that a test adds for server events count as well.
    bool answered(int count)
    {
        return waitUntil([&] { return answers.size() >= count; });
    }

    QStringList answers;
};

} // namespace

TEST_F(ChannelTest, requestsGoOneByOneButPriorityOnesAtOnce)
{
    // While A is held back, only a request that skips the queue can be answered. C therefore comes
    // first, and B, which waits for A, last.
    backend.misbehave({ .path = "test/A", .delay = 60'000 });
    ask("test/A");
    ask("test/B");
    ask("test/C", true);
    ASSERT_TRUE(answered(1));
    backend.behave();
    ASSERT_TRUE(answered(3));
    EXPECT_EQ(answers, QStringList({ "C", "A", "B" }));
    EXPECT_EQ(heard.count("INFO_REQUEST_COMPLETED"), 3);
}

TEST_F(ChannelTest, changesOfTheGroundsKeepAnOrderOfTheirOwn)
{
    // `about` names the building that a change belongs to. The expectations below rely on it:
    // changes to building 1 follow one another, while the one to building 2 may run beside them.
    const auto change = [&](const char* path, const char* building) {
        backend.answer(path, [](localbackend::Call&) { return true; });
        channel->sendRequest(make<RequestVo>(path, make<Dict>(Dict { { "flashId", building } }),
                                 RequestOptions { .hasPriority = true, .about = { building } }),
            note(QString(path).section('/', 1) + " " + building));
    };
    backend.misbehave({ .path = "test/A", .delay = 60'000 });
    ask("test/A"); // the grounds don't wait for the queue
    // Losing the first change holds up the four behind it, so that their order after the retry can
    // be seen.
    backend.misbehave({ .kind = Fault::DROP, .path = "grid/PlaceItem" });
    change("grid/PlaceItem", "1");
    change("grid/MoveItem", "1");
    change("grid/ChangeState", "1");
    change("grid/ChangeState", "2"); // collecting from one building doesn't wait for another
    change("grid/ChangeState", "1");
    ASSERT_TRUE(hears("INFO_CONNECTION_LOST"));
    backend.misbehave({ .path = "grid/ChangeState", .times = -1, .delay = 60'000 });
    channel->retryLastRequest();
    const auto collected = [&] { return backend.requests("grid/ChangeState"); };
    // These two are the first ones for buildings 1 and 2. The second one for building 1 has to
    // wait until the first is answered, so the count stays at 2 while the delay lasts.
    ASSERT_TRUE(waitUntil([&] { return collected().size() == 2; }));
    EXPECT_EQ(answers, QStringList({ "PlaceItem 1", "MoveItem 1" }));
    EXPECT_NE(collected()[0].parameter("flash_id"), collected()[1].parameter("flash_id"));
    backend.answer("user/logout", [](localbackend::Call&) { return true; });
    channel->sendRequest(make<RequestVo>("user/logout"), note("logout")); // the game would forget the rest
    backend.behave();
    // Seven entries: one placing, one move, three changes of state, A and the sign-out. The
    // sign-out was asked for while four of them were still open and must come after them all.
    ASSERT_TRUE(answered(7));
    EXPECT_EQ(answers.last(), "logout");
}

TEST_F(ChannelTest, whatWasPaidForIsToldBeforeTheSignOut)
{
    for (const auto path : { "payment/P", "payment/Q", "user/logout" })
        backend.answer(path, [](localbackend::Call&) { return true; });
    // Q takes longer than P on purpose. A sign-out that waited only for the payment made before it
    // would be sent after about 100 ms and overtake Q.
    backend.misbehave({ .path = "payment/P", .delay = 100 });
    backend.misbehave({ .path = "payment/Q", .delay = 300 });
    ask("payment/P", true);
    ask("test/A");
    ask("user/logout");
    ask("payment/Q", true); // paid while the sign-out waits
    ASSERT_TRUE(answered(4));
    // The "t" is the sign-out, by the last letter of its path.
    EXPECT_EQ(answers.last(), "t");
}

TEST_F(ChannelTest, whatWaitsInTheQueueIsSentAgainOnceWhenTheConnectionWasLost)
{
    backend.misbehave({ .kind = Fault::DROP, .path = "test/A", .delay = 60'000 });
    backend.misbehave({ .kind = Fault::DROP, .path = "test/B" });
    ask("test/A");
    // A has to be at the backend before B breaks the connection. Otherwise it would be held back
    // unsent, and there would be nothing to repeat.
    ASSERT_TRUE(waitUntil([&] { return backend.delayed() == 1; }));
    ask("test/B", true);
    ASSERT_TRUE(hears("INFO_CONNECTION_LOST"));
    backend.behave(); // now A is lost, too
    ASSERT_TRUE(waitUntil([] { return isIdle(); }));
    channel->retryLastRequest();
    // Waits until nothing is under way, so that a needless third sending of A would show in the
    // count below.
    settle();
    EXPECT_EQ(answers, QStringList({ "B", "A" }));
    // The attempt that was lost and a single repetition.
    EXPECT_EQ(backend.requests("test/A").size(), 2u);
}

TEST(NewestRecords, anOlderAnswerAddsOnlyWhatNoNewerOneHasTold)
{
    NewestRecords records;
    const auto tell = [&](double time, const char* json) {
        return writeJson(records.complete(Class::of<RequestVo>(), readJson(json), time));
    };
    EXPECT_EQ(tell(20, R"({"id":"7","money":20})"), R"({"id":"7","money":20})");
    // This answer is older (10 against 20), so the money stays 20 and only the name, which no
    // newer answer has told, comes through.
    EXPECT_EQ(tell(10, R"({"id":"7","money":10,"name":"Robin"})"), R"({"id":"7","money":20,"name":"Robin"})");
    EXPECT_EQ(tell(10, R"({"id":"8","money":10})"), R"({"id":"8","money":10})") << "another record";
    EXPECT_EQ(tell(20, R"({"item_id":"tree","count":1})"), R"({"item_id":"tree","count":1})");
    // Records without an `id` are told apart by their `item_id`: the older count of the tree gives
    // way to 1, while the fir on the next line is new and keeps its 3.
    EXPECT_EQ(tell(10, R"({"item_id":"tree","count":2})"), R"({"item_id":"tree","count":1})");
    EXPECT_EQ(tell(10, R"({"item_id":"fir","count":3})"), R"({"item_id":"fir","count":3})");
    // An answer without a time can't be put in order and passes unchanged, though 20 was told
    // before.
    EXPECT_EQ(tell(NAN, R"({"id":"7","money":5})"), R"({"id":"7","money":5})") << "no time";
    records.forget();
    // After `forget`, the time 10 is no longer older than anything, so its money is taken.
    EXPECT_EQ(tell(10, R"({"id":"7","money":10})"), R"({"id":"7","money":10})");
}

TEST_F(ChannelTest, itKnowsWhatIsSentAndNotAnsweredYet)
{
    backend.misbehave({ .path = "test/*", .delay = 60'000 });
    const auto send = [&](const QString& path, int number) {
        channel->sendOnce(
            make<Dict>(Dict { { "number", number } }), make<RequestVo>(path), note(path.right(1)));
    };
    send("test/A", 1); // under way
    send("test/A", 2); // waits for it
    send("test/B", 3);
    // Both the request that was sent and the one still waiting in the queue count; the one to B
    // has another path.
    EXPECT_EQ(channel->underWay("test/A").size(), 2);
    EXPECT_EQ(channel->lastSent<Dict>("test/A")->get<int>("number"), 2);
    EXPECT_FALSE(channel->lastSent<Dict>("test/C"));
    // What is still under way isn't sent a second time, and the result says so.
    EXPECT_FALSE(channel->sendOnce(channel->lastSent<Dict>("test/A"), make<RequestVo>("test/A")));
    backend.behave();
    ASSERT_TRUE(answered(3));
    EXPECT_TRUE(channel->underWay("test/A").empty());
    // A new request is open when everything is stopped. It gets no answer, so its entry has to go
    // with the stop itself.
    send("test/A", 4);
    channel->stopAllRequests();
    EXPECT_TRUE(channel->underWay("test/A").empty()) << "nobody will answer it any more";
}

TEST_F(ChannelTest, parametersAndHeadersArriveAsTheBackendReadsThem)
{
    MainDefines::DEVICE_ID = "my-device";
    // The "&" and "=" would split the parameter if they weren't escaped, and "ß" needs more than
    // one byte. The backend is expected to read the names in snake case and the list as one text
    // with commas.
    const auto parameters = make<Dict>(Dict {
        { "teamName", "Rot & Weiß = 1" }, { "flag", true }, { "ids", make<List<int>>(List<int> { 1, 2 }) } });
    channel->sendRequest(make<RequestVo>("test/A", parameters), note("A"));
    channel->sendRequest(
        make<RequestVo>("test/B", parameters, RequestOptions { .method = "POST" }), note("B"));
    channel->sendRequest(
        make<CachedRequestVo>(QString::fromStdString(backend.baseUrl()) + "static/data/productlist.json"),
        note("C"));
    ASSERT_TRUE(answered(3));
    const auto get = backend.requests("test/A").at(0);
    EXPECT_EQ(get.parameter("team_name"), "Rot & Weiß = 1");
    EXPECT_EQ(get.parameter("flag"), "true");
    EXPECT_EQ(get.parameter("ids"), "1,2");
    EXPECT_EQ(get.parameter("events"), "0");
    EXPECT_EQ(get.header("device-id"), "my-device");
    EXPECT_EQ(backend.requests("test/B").at(0).parameter("team_name"), "Rot & Weiß = 1");
    const auto file = backend.requests("static/data/*").at(0);
    // The language comes from the locale that the fixture puts into the flash vars.
    EXPECT_EQ(file.parameter("lang"), "de");
    EXPECT_EQ(file.header("device-id"), ""); // the content server needn't know who plays
}

TEST_F(ChannelTest, aLostConnectionHoldsAllTrafficUntilARetryGetsThrough)
{
    backend.misbehave({ .kind = Fault::DROP, .path = "test/A" });
    ask("test/A");
    ask("test/B");
    ASSERT_TRUE(hears("INFO_CONNECTION_LOST"));
    // Priority doesn't help while the connection is lost: C is held too and is answered last.
    ask("test/C", true);
    const ExpectedMistakes mistakes;
    // An observer that throws must not keep the held requests from going out. `mistakes` is there
    // because this error is meant to happen.
    core->observe(MainDefines::INFO_CONNECTION_ESTABLISHED, [] { throw Error("on purpose"); });
    backend.behave();
    channel->retryLastRequest();
    ASSERT_TRUE(answered(3));
    EXPECT_EQ(answers, QStringList({ "A", "B", "C" }));
    EXPECT_EQ(heard.count("INFO_CONNECTION_ESTABLISHED"), 1);
    EXPECT_EQ(backend.requests("test/A").size(), 2u); // the retry alone sends it again
    heard.clear();
    // With nothing left to repeat, a retry asks for a reload of the application instead.
    channel->retryLastRequest();
    EXPECT_EQ(heard, QStringList({ "CMD_HANDLE_APPLICATION_RELOAD" }));
}

TEST_F(ChannelTest, anOrderWhoseAnswerWasLostIsCarriedOutOnceAndItsEventsArrive)
{
    int orders = 0;
    backend.answer("test/A", [&](localbackend::Call& call) {
        // The number rises each time the backend really carries out the order, so a repetition
        // that was carried out anew would show up as a higher one.
        call.tell("User::UPDATED", { { "id", std::to_string(++orders) } });
        return Json("fine");
    });
    core->proxy<CommunicatorEventProxy>()->registerNotification("User::UPDATED", "updated");
    core->observe("updated", [this](const Notification& notification) {
        answers << "order " + readMember(notification.body, "values.id").toString();
    });
    channel->enableEvents();
    for (int i = 0; i < 2; ++i) { // the same request on purpose is another order
        // Without this, the second round would find the lost connection of the first and go on too
        // early.
        heard.clear();
        backend.misbehave({ .kind = Fault::CUT_SHORT, .path = "test/A" });
        ask("test/A");
        ASSERT_TRUE(hears("INFO_CONNECTION_LOST"));
        channel->retryLastRequest();
        // Each round adds an answer and its event, which makes 2 entries after the first and 4
        // after the second.
        ASSERT_TRUE(answered(2 * i + 2));
    }
    EXPECT_EQ(answers, QStringList({ "A", "order 1", "A", "order 2" }));
}

TEST_F(ChannelTest, anAnswerThatCameLateTellsNothingOld)
{
    int money = 0;
    for (const auto path : { "test/A", "test/B" })
        backend.answer(path, [&](localbackend::Call& call) {
            call.tell("User::UPDATED", { { "id", "7" }, { "standard_money", money += 10 } });
            return Json("fine");
        });
    core->proxy<CommunicatorEventProxy>()->registerNotification("User::UPDATED", "updated");
    core->observe("updated", [this](const Notification& notification) {
        answers << readMember(notification.body, "values.standard_money").toString();
    });
    channel->enableEvents();
    // B is asked first but held back, so that A is carried out before it and gets the older sum.
    backend.misbehave({ .path = "test/B", .delay = 60'000 });
    ask("test/B", true);
    backend.misbehave({ .kind = Fault::CUT_SHORT, .path = "test/A" });
    ask("test/A");
    ASSERT_TRUE(hears("INFO_CONNECTION_LOST"));
    backend.behave();
    ASSERT_TRUE(answered(2));
    channel->retryLastRequest();
    ASSERT_TRUE(answered(4));
    // A was carried out first and made the sum 10, but its answer was lost; B then made it 20 and
    // was heard first. When the retry brings A's answer, its older 10 gives way to the 20 already
    // told.
    EXPECT_EQ(answers, QStringList({ "B", "20", "A", "20" }));
}

TEST_F(ChannelTest, failuresGoToTheirResponderOrToThePlayer)
{
    backend.misbehave({ .kind = Fault::REFUSE, .path = "test/A", .code = 102, .message = "expired" });
    backend.misbehave({ .kind = Fault::NOT_JSON, .path = "test/B" });
    backend.misbehave({ .kind = Fault::REFUSE, .path = "test/C", .code = 7 });
    // A has only a handler for failures, and C has none at all, so its outcome can show in the
    // notifications only.
    channel->sendRequest(make<RequestVo>("test/A"), {}, note("A"), { "extra" });
    ask("test/B");
    channel->sendRequest(make<RequestVo>("test/C"));
    ASSERT_TRUE(hears("INFO_REQUEST_COMPLETED"));
    // A refusal keeps the backend's code, and the extra value reaches the handler. A reply that
    // isn't JSON has no code of its own and is told as -1.
    EXPECT_EQ(answers, QStringList({ "A failed 102 extra", "B failed -1" }));
    EXPECT_EQ(heard, QStringList({ "INFO_REQUEST_FAILED", "INFO_REQUEST_FAILED", "INFO_REQUEST_COMPLETED" }));
}

TEST_F(ChannelTest, aResponderMayRefuseAnAnswerAndNoErrorStopsTheQueue)
{
    const ExpectedMistakes mistakes;
    // Throwing `InvalidResponseError` hands the answer to the failure handler. It notes a plain
    // "A", because the response itself still has the status of a success.
    channel->sendRequest(make<RequestVo>("test/A"),
        Handler([](const Ref<ResponseVo>&) { throw InvalidResponseError(" A"); }), note("A"));
    channel->sendRequest(
        make<RequestVo>("test/B"), Handler([](const Ref<ResponseVo>&) { throw Error("broken"); }), note("B"));
    ask("test/C");
    ASSERT_TRUE(answered(2));
    // B is missing: another error in its handler is logged as a mistake and doesn't lead to the
    // failure handler. C shows that the queue goes on.
    EXPECT_EQ(answers, QStringList({ "A", "C" }));
    ASSERT_EQ(mistakes.told.size(), 1);
    EXPECT_TRUE(mistakes.told[0].contains("test/B broken"));
}

TEST_F(ChannelTest, serverEventsFollowTheResponderAlsoOfAFailedAnswer)
{
    const auto events = core->proxy<CommunicatorEventProxy>();
    events->registerNotification("Player::ADDED", "added");
    core->observe("added", [this](const Notification& notification) {
        answers << "event " + readMember(notification.body, "values.id").toString();
    });
    channel->enableEvents();
    // The program must have begun to ask for events before one is pushed.
    ASSERT_TRUE(
        waitUntil([&] { return !backend.requests(CommunicatorApiDefines::GET_ASYNC_EVENTS).empty(); }));
    backend.push("Player::ADDED", { { "id", "7" } });
    ask("test/A");
    ASSERT_TRUE(answered(2));
    EXPECT_EQ(answers, QStringList({ "A", "event 7" }));
}

TEST_F(ChannelTest, answersCorrectTheClock)
{
    backend.shiftClock(3'600'000);
    channel->sendRequest(make<RequestVo>("test/A"), Handler([&](const Ref<ResponseVo>& response) {
        // The clock has to be right already when the handler runs, not just afterwards.
        EXPECT_NEAR(now(), response->time, 2000);
        answers << "A";
    }));
    ASSERT_TRUE(answered(1));
    // The backend is an hour ahead, 3,600,000 ms; asking for more than 3,000,000 leaves ten
    // minutes of room.
    EXPECT_GT(now(), QDateTime::currentMSecsSinceEpoch() + 3'000'000.0);
}

TEST_F(ChannelTest, theEventsOfAnAnswerThatTookLongWaitForALaterFrame)
{
    backend.answer("test/A", [](localbackend::Call& call) {
        call.tell("Player::ADDED", { { "id", "7" } });
        return Json("fine");
    });
    core->proxy<CommunicatorEventProxy>()->registerNotification("Player::ADDED", "added");
    channel->enableEvents();
    settle(); // else the answer to the first poll could bring the event along
    int frames = 0; // since the answer
    // Kept in a variable because the same callback is needed to take it off the clock again, which
    // must happen before `frames` goes out of scope.
    const Callback<> count = [&] { ++frames; };
    Clock::get().onFrame(count);
    channel->sendRequest(make<RequestVo>("test/A"), Handler([&] {
        // Makes the clock count 60 ms as used up by this handler, so that the event isn't handed
        // over in the same frame. The count starts anew here, and 1 stands for the next frame.
        Clock::get().spend(60);
        frames = 0;
        answers << "A";
    }));
    core->observe("added", [&] { answers << QString("event in frame %1").arg(frames); });
    EXPECT_TRUE(answered(2));
    Clock::get().offFrame(count);
    EXPECT_EQ(answers, QStringList({ "A", "event in frame 1" }));
}

TEST_F(ChannelTest, theSignedLoginIsAccepted)
{
    MainDefines::DEVICE_ID = "f81d4fae-7dec-4d0a-a765-00a0c91e6bf6";
    const auto request = make<RequestVo>("auth/Device", Value(), RequestOptions { .method = "POST" });
    // The fixture gives the program and the backend the same secret, without which the signature
    // wouldn't match.
    request->isSignedRequest = true;
    channel->sendRequest(make<RequestVo>("game/Ping"), note("ping"));
    // The handler is given for failures too, so a refusal would appear as "login failed" with its
    // code in the comparison instead of a wait that runs out.
    channel->sendRequest(request, note("login"), note("login"));
    ASSERT_TRUE(answered(2));
    EXPECT_EQ(answers, QStringList({ "ping", "login" }));
}
