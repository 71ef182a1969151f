/*
 * Runs UrlLoader against web servers within the test program and checks the events, texts and
 * statuses that come back. The fixture's load() starts a request, waits until Log has noted an
 * end, and returns the noted events while emptying the log, so one test can load many times.
 * Handlers that play a silent server loop until isOver is set, so their tests set it before they
 * finish. The idle timeout is shared by all loaders, so tests that change it put it back.
 */
#include "runtime/net/UrlLoader.h"
#include "runtime/files/Files.h"
#include "runtime/files/Folders.h"
#include "support/Damages.h"
#include "support/Waiting.h"
#include "support/WebServer.h"

#include <QStandardPaths>

#include <gtest/gtest.h>

namespace {

/// Writes down what a loader tells.
class Log : public Object {
public:
    explicit Log(UrlLoader& loader)
    {
        for (const char* type : { LoadEvent::OPEN, LoadEvent::PROGRESS, LoadEvent::COMPLETE })
            loader.on(type, this, &Log::note);
        for (const char* type : { ErrorEvent::IO_ERROR, ErrorEvent::SECURITY_ERROR })
            loader.on(type, this, &Log::noteError);
    }
    void note(Event& event)
    {
        // How often PROGRESS comes depends on how the bytes arrive, so repeats in a row are noted
        // once and a list can be compared with success.
        if (events.isEmpty() || events.last() != event.type)
            events << event.type;
    }
    void noteError(ErrorEvent& event)
    {
        note(event);
        text = event.text;
    }
    bool hasEnded() const
    {
        return events.contains(LoadEvent::COMPLETE) || events.contains(ErrorEvent::IO_ERROR)
            || events.contains(ErrorEvent::SECURITY_ERROR);
    }
    QStringList events;
    QString text;
};

class UrlLoaderTest : public testing::Test {
protected:
    QStringList load(const UrlRequest& request)
    {
        loader->load(request);
        // Nothing may be told before load has returned, not even for an address that is refused.
        EXPECT_TRUE(log->events.isEmpty());
        EXPECT_TRUE(waitUntil([&] { return log->hasEnded(); }));
        EXPECT_FALSE(loader->isLoading());
        // Emptying the log matters for the next call, as hasEnded would otherwise find the old end
        // and return at once.
        return std::exchange(log->events, {});
    }

    const QStringList success { LoadEvent::OPEN, LoadEvent::PROGRESS, LoadEvent::COMPLETE };
    // Members are destroyed in reverse order, so the flag outlives the server whose handlers read
    // it.
    std::atomic<bool> isOver = false; // read by the server's threads
    WebServer server;
    Ref<UrlLoader> loader = make<UrlLoader>();
    Ref<Log> log = make<Log>(*loader);
};

} // namespace

TEST_F(UrlLoaderTest, queryAndHeadersAreSentAsTheyWereBuilt)
{
    server.Get("/echo", [](const httplib::Request& request, httplib::Response& response) {
        response.set_content(request.target + "|" + request.get_header_value("os-major"), "text/plain");
    });
    // The handler echoes the raw target, so this shows that escapes such as %2C aren't decoded on
    // the way, and that characters such as ' and ( aren't escaped.
    const QString query
        = "name=M%C3%BCller%20%26%20S%C3%B6hne%2B1%3D2%2C!~*'()-_.&url=http%3A%2F%2Fx%23&empty=";
    EXPECT_EQ(load({ .address = server.address("echo"), .query = query, .headers = { { "os-major", "7" } } }),
        success);
    EXPECT_EQ(loader->text(), "/echo?" + query + "|7");
    EXPECT_EQ(loader->status(), 200);
    EXPECT_EQ(loader->bytesTotal(), loader->bytesLoaded());
}

TEST_F(UrlLoaderTest, postSendsAForm)
{
    server.Post("/form", [](const httplib::Request& request, httplib::Response& response) {
        response.set_content(request.get_header_value("Content-Type") + "|" + request.body, "text/plain");
    });
    load({ .address = server.address("form"),
        .method = "POST",
        .form = { { "team_name", "A&B = 1%20ü" }, { "id", "3" } } });
    // In a form a space becomes + and a percent sign becomes %25, so "1%20ü" arrives as
    // "1%2520%C3%BC". The id comes first although it was given second.
    EXPECT_EQ(loader->text(), "application/x-www-form-urlencoded|id=3&team_name=A%26B+%3D+1%2520%C3%BC");
}

TEST_F(UrlLoaderTest, anErrorStatusFailsWithAReadableBodyUnlessItMayComplete)
{
    server.Get(".*", [](const httplib::Request& request, httplib::Response& response) {
        // The path chooses the status: "/404" is answered with 404.
        response.status = std::stoi(request.path.substr(1));
        response.set_content(R"({"error":1})", "application/json");
    });
    for (const int status : { 400, 401, 403, 404, 500, 503 }) {
        UrlRequest request { .address = server.address(QString::number(status)), .query = "token=secret" };
        EXPECT_EQ(load(request).last(), ErrorEvent::IO_ERROR) << status;
        // The message has to end with the path and the status, such as "/404 failed: status 404",
        // which leaves no room for the query and its token.
        EXPECT_TRUE(log->text.endsWith(QString("/%1 failed: status %1").arg(status)))
            << log->text.toStdString();
        EXPECT_EQ(loader->text(), R"({"error":1})");
        request.anyStatusCompletes = true;
        EXPECT_EQ(load(request), success) << status;
        EXPECT_EQ(loader->status(), status);
    }
}

TEST_F(UrlLoaderTest, aSilentOrBrokenAnswerFailsOnce)
{
    server.Get("/silent", [&](const httplib::Request&, httplib::Response&) {
        while (!isOver)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    });
    server.Get("/half", [&](const httplib::Request&, httplib::Response& response) {
        // Promises 100 bytes, sends 4 and then returns false at offset 4, which breaks off the
        // answer.
        response.set_content_provider(100, "text/plain", [](size_t offset, size_t, httplib::DataSink& sink) {
            return offset == 0 && sink.write("half", 4);
        });
    });
    // Accepting any status doesn't make a broken answer complete, but the part that came stays
    // readable.
    EXPECT_EQ(
        load({ .address = server.address("half"), .anyStatusCompletes = true }).last(), ErrorEvent::IO_ERROR);
    EXPECT_EQ(loader->text(), "half");

    UrlLoader::setIdleTimeout(50);
    // OPEN is missing from the list because no answer ever began. The message below gives the
    // address without its query, so the token stays out of it.
    EXPECT_EQ(load({ .address = server.address("silent"), .query = "token=secret" }),
        QStringList(ErrorEvent::IO_ERROR));
    EXPECT_EQ(log->text, "loading " + server.address("silent") + " failed: no answer in time");
    UrlLoader::setIdleTimeout(15'000);
    isOver = true;

    // Nothing is expected to listen on port 1, so this fails while connecting.
    EXPECT_EQ(load({ "http://127.0.0.1:1/nobody" }), QStringList(ErrorEvent::IO_ERROR));
}

TEST_F(UrlLoaderTest, eachRequestHasItsOwnTimeFromItsTurnOn)
{
    server.Get("/silent", [&](const httplib::Request&, httplib::Response&) {
        while (!isOver)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    });
    server.Get("/last", [](const httplib::Request&, httplib::Response& response) {
        response.set_content("x", "text/plain");
    });
    WebServer other;
    other.Get("/poll", [](const httplib::Request&, httplib::Response& response) {
        response.set_content("x", "text/plain");
    });
    UrlLoader::setIdleTimeout(3000);
    int failed = 0;
    for (int i = 0; i < 6; ++i) { // as many as are under way at a time
        const auto silent = make<UrlLoader>();
        silent->on(ErrorEvent::IO_ERROR, [&](Event&) { ++failed; });
        silent->load(server.address("silent"));
    }
    const auto last = make<UrlLoader>();
    const auto lastLog = make<Log>(*last);
    last->load(server.address("last"));
    // The polls keep answers coming while the six are silent. If any traffic renewed the time of
    // every request, failed would not reach 6, and the limit of 1000 would end the loop.
    for (int polls = 0; failed < 6 && polls < 1000;
         ++polls) // these answers are signs of their own life alone
        load({ other.address("poll") });
    EXPECT_EQ(failed, 6);
    UrlLoader::setIdleTimeout(15'000);
    EXPECT_TRUE(waitUntil([&] { return lastLog->hasEnded(); }));
    // This request had to wait while the six used up their 3000 ms. That wait must not count
    // against its own time, or the list would hold an error.
    EXPECT_EQ(lastLog->events, success) << "it had to wait for its turn";
    isOver = true;
}

TEST_F(UrlLoaderTest, whatIsUrgentWaitsForNothingElse)
{
    server.Get("/picture", [&](const httplib::Request&, httplib::Response&) {
        while (!isOver)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    });
    server.Get("/order", [](const httplib::Request&, httplib::Response&) {});
    // Twenty are more than may be under way at a time, so the rest queue up, and an order treated
    // as their equal would stand behind them.
    for (int i = 0; i < 20; ++i)
        make<UrlLoader>()->load(server.address("picture"));
    loader->load({ .address = server.address("order"), .isUrgent = true });
    // The limit is below the 15'000 that other tests set as idle timeout. With a longer one,
    // pictures that time out could make room and hide that the order had waited.
    EXPECT_TRUE(waitUntil([&] { return log->hasEnded(); }, 10'000)) << "it waits for pictures";
    isOver = true;
}

TEST_F(UrlLoaderTest, anAnswerWithoutAnEndFails)
{
    // The handlers run after the loop has moved on, so each copies its status. The redirect is
    // included because its own body has no end either.
    for (const int status : { 200, 302 })
        server.Get("/" + std::to_string(status), [=](const httplib::Request&, httplib::Response& response) {
            response.status = status;
            response.set_header("Location", "/elsewhere");
            // A chunked answer doesn't announce its length, and this one adds 1 MiB at each call
            // without finishing, so the loader has to give up while receiving.
            response.set_chunked_content_provider("image/png", [](size_t, httplib::DataSink& sink) {
                static const std::string piece(1 << 20, 'x');
                return sink.write(piece.data(), piece.size());
            });
        });
    for (const char* path : { "200", "302" }) {
        EXPECT_EQ(load({ server.address(path) }).last(), ErrorEvent::IO_ERROR) << path;
        // Unlike the half answer in the test above, nothing of this one is kept.
        EXPECT_TRUE(loader->bytes().isEmpty());
    }
}

TEST_F(UrlLoaderTest, nothingIsToldOnceClosed)
{
    server.Get(".*", [](const httplib::Request&, httplib::Response& response) {
        response.set_content("x", "text/plain");
    });
    const auto other = make<UrlLoader>();
    const auto otherLog = make<Log>(*other);
    const auto kept = make<UrlLoader>(Lifetime::Process);
    const auto keptLog = make<Log>(*kept);
    // One loader is closed by hand, one is ended by endRun, and one made for the whole process
    // goes on. Its end shows that there was time for the others to tell something.
    loader->load(server.address("a"));
    loader->close();
    other->load(server.address("b"));
    kept->load(server.address("c"));
    UrlLoader::endRun();
    EXPECT_TRUE(waitUntil([&] { return keptLog->hasEnded(); }));
    EXPECT_TRUE(log->events.isEmpty() && otherLog->events.isEmpty());

    // Also when it is closed, or sent on, by one of its own listeners.
    loader->on(LoadEvent::OPEN, [&](Event&) { loader->close(); });
    loader->load(server.address("a"));
    EXPECT_TRUE(waitUntil([&] { return !loader->isLoading(); }));
    // Closing within OPEN holds back PROGRESS and COMPLETE of the same load.
    EXPECT_EQ(log->events, QStringList(LoadEvent::OPEN));
    // The flag lets the listener send the loader on once; without it each COMPLETE would start
    // another load without end.
    kept->on(LoadEvent::COMPLETE, [&, again = true](Event&) mutable {
        if (std::exchange(again, false))
            kept->load(server.address("again"));
    });
    keptLog->events.clear();
    kept->load(server.address("c"));
    // Waits for both rounds in full, since hasEnded would already be true after the first.
    EXPECT_TRUE(waitUntil([&] { return keptLog->events == success + success; }));
}

TEST_F(UrlLoaderTest, manyLoadAtOnceAndLiveWithoutAnOwner)
{
    server.Get(".*", [](const httplib::Request& request, httplib::Response& response) {
        response.set_content(request.path, "text/plain");
    });
    int complete = 0;
    for (int i = 0; i < 20; ++i) {
        const auto one = make<UrlLoader>();
        // Captures a plain pointer, because a Ref held by the loader's own listener would keep the
        // loader alive for good. The pointer is valid here, as the loader itself is telling the
        // event.
        one->on(LoadEvent::COMPLETE, [&, i, one = one.get()](Event&) {
            EXPECT_EQ(one->text(), QString("/%1").arg(i));
            ++complete;
        });
        one->load(server.address(QString::number(i)));
    }
    EXPECT_TRUE(waitUntil([&] { return complete == 20; }));
}

TEST_F(UrlLoaderTest, redirectsStayOnTheWebAndKeepSecretsWithTheirHost)
{
    WebServer stranger;
    std::atomic<int> strangerCalls = 0;
    stranger.Get("/", [&](const httplib::Request&, httplib::Response&) { ++strangerCalls; });
    // The same machine under another name counts as another host, which is what the redirect to
    // "/far" needs.
    const std::string strangerAddress = stranger.address("").replace("127.0.0.1", "localhost").toStdString();
    server.Get("/end", [](const httplib::Request& request, httplib::Response& response) {
        response.set_content(request.get_header_value("Authorization"), "text/plain");
    });
    const std::pair<const char*, std::string> targets[] = { { "/near", "/end" }, { "/far", strangerAddress },
        { "/file", "file:///etc/passwd" }, { "/loop", "/loop" } };
    // Each handler copies its target, as it is called long after the loop variable has changed.
    for (const auto& [path, target] : targets)
        server.Get(path, [target](const httplib::Request&, httplib::Response& response) {
            response.set_redirect(target);
        });

    const std::vector<std::pair<QString, QString>> headers { { "Authorization", "token" } };
    EXPECT_EQ(load({ .address = server.address("near"), .headers = headers }), success);
    EXPECT_EQ(loader->text(), "token");
    // With a header of its own the request may not follow to another host: it fails before the
    // stranger is called. Without headers, the same redirect is followed below.
    EXPECT_EQ(load({ .address = server.address("far"), .headers = headers }),
        QStringList(ErrorEvent::SECURITY_ERROR));
    EXPECT_EQ(strangerCalls, 0);
    EXPECT_EQ(load({ server.address("far") }).last(), LoadEvent::COMPLETE);
    EXPECT_EQ(strangerCalls, 1);
    // A redirect to a file is a matter of security, while one that leads back to itself is an
    // ordinary failure.
    EXPECT_EQ(load({ server.address("file") }), QStringList(ErrorEvent::SECURITY_ERROR));
    EXPECT_EQ(load({ server.address("loop") }), QStringList(ErrorEvent::IO_ERROR));
}

TEST_F(UrlLoaderTest, answersAreKeptOnlyWhereAskedAndCookiesAlways)
{
    std::atomic<int> calls = 0;
    server.Get("/data", [&](const httplib::Request& request, httplib::Response& response) {
        ++calls;
        response.set_header("Cache-Control", "max-age=3600");
        response.set_header("Set-Cookie", "session=abc");
        response.set_content("cookie " + request.get_header_value("Cookie"), "text/plain");
    });
    const UrlRequest cached { .address = server.address("data"), .useCache = true };
    load(cached);
    // Answered from what the first load kept, so the count stays at 1.
    load(cached);
    EXPECT_EQ(calls, 1);
    // Without useCache the server is asked again although the kept answer is still fresh. The
    // cookie set by the earlier answer is sent along, as the echoed text shows.
    load({ server.address("data") });
    EXPECT_EQ(calls, 2);
    EXPECT_EQ(loader->text(), "cookie session=abc");
}

TEST_F(UrlLoaderTest, aKeptAnswerThatIsDamagedIsAskedForAgain)
{
    std::atomic<int> calls = 0;
    server.Get("/kept", [&](const httplib::Request& request, httplib::Response& response) {
        ++calls;
        // With that header a server may answer 304 without a body, and there would be nothing to
        // replace the damaged one with.
        EXPECT_FALSE(request.has_header("If-None-Match")) << "the answer would be that it is known";
        response.set_header("Cache-Control", "max-age=3600");
        response.set_header("ETag", "\"1\"");
        response.set_content(std::string(100, 'x'), "text/plain");
    });
    const UrlRequest cached { .address = server.address("kept"), .useCache = true };
    // Fills the cache for the first damage; later rounds damage what the round before has fetched
    // anew.
    load(cached);
    for (const Damage& damage : DAMAGES) {
        calls = 0;
        // A damage that touches nothing would prove nothing, so the result has to be above 0.
        EXPECT_GT(
            damage.inflictOn(QStandardPaths::writableLocation(QStandardPaths::CacheLocation) + "/http"), 0);
        // The first load has to notice the damage and ask again, the second has to find the new
        // answer. So one call is right: 0 would mean that the damage had no effect, 2 that the new
        // answer wasn't kept.
        for (int i = 0; i < 2; ++i) {
            load(cached);
            EXPECT_EQ(loader->text(), QString(100, 'x')) << damage.name;
        }
        EXPECT_EQ(calls, 1) << damage.name;
    }
}

TEST_F(UrlLoaderTest, filesOfTheProgramAreLoadedLikeAnythingElse)
{
    writeFile(pathInside(Folder::Application, "assets/a.json"), "[1]");
    EXPECT_EQ(load({ "app:/assets/a.json" }), success);
    EXPECT_EQ(loader->text(), "[1]");
    // A missing file fails without OPEN, just like a server that can't be reached.
    EXPECT_EQ(load({ "app-storage:/missing" }), QStringList(ErrorEvent::IO_ERROR));
    EXPECT_TRUE(log->text.contains("missing"));
}

TEST_F(UrlLoaderTest, aServerWithAnUnknownCertificateIsRefused)
{
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
    const std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), X509_free);
    // Valid from an hour ago until an hour from now, so the dates give no reason to refuse it.
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
    X509_set_pubkey(certificate.get(), key.get());
    // Signed with its own key, so no known authority vouches for it. Signing comes last because
    // the signature covers the fields set above.
    X509_sign(certificate.get(), key.get(), EVP_sha256());

    std::atomic<int> calls = 0;
    OnLoopback<httplib::SSLServer> stranger(certificate.get(), key.get());
    stranger.Get(".*", [&](const httplib::Request&, httplib::Response&) { ++calls; });
    EXPECT_EQ(
        load({ stranger.address("").replace("http:", "https:") }), QStringList(ErrorEvent::SECURITY_ERROR));
    // The refusal comes while the connection is being secured, before any request is sent.
    EXPECT_EQ(calls, 0);
}

TEST_F(UrlLoaderTest, badAddressesFailLikeThoseThatCantBeReached)
{
    // Bad addresses don't throw but end in one IO_ERROR, told after load has returned.
    // "localhost:8080/a" is among them because "localhost" reads as its scheme, and "app:/../a"
    // because it leads out of the folder.
    for (const char* address : { "", "//assets/a.png", "ftp://example.org/a", "http://", "localhost:8080/a",
             "javascript:alert(1)", "file:///etc/passwd", "app:/../a", "http:///a" })
        EXPECT_EQ(load({ address }), QStringList(ErrorEvent::IO_ERROR)) << address;
}
