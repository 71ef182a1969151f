#pragma once

#include "Accounts.h"
#include "Call.h"
#include "Content.h"

#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <set>
#include <thread>

namespace httplib {
class Server;
struct Request;
struct Response;
} // namespace httplib

namespace localbackend {

/// How the backend treats the requests that match `path`, in place of answering them as it should.
struct Fault {
    enum Kind {
        NONE, ///< answers properly, after the delay
        DROP, ///< closes the connection without a word; the request has no effect
        STATUS_500, ///< the web server's own error page; the request has no effect
        NOT_JSON, ///< text that can't be read; the request has no effect
        REFUSE, ///< an error envelope with `code` and `message`; the request has no effect
        CUT_SHORT, ///< half of the proper answer, then closes the connection
        REPEAT, ///< answers properly; the next answer brings its server events again, the last one first
    };
    Kind kind = NONE;
    std::string path = "*"; ///< "auth/Device", "grid/*", "static/*.png"
    int times = 1; ///< -1: until `behave()`
    int every = 1; ///< 3: every third matching request
    int delay = 0; ///< milliseconds that the request is on its way
    int answerDelay = 0; ///< milliseconds that its answer is
    int code = 0;
    std::string message = "";

    int seen = 0; // matching requests so far
    int timesBehaved = 0; // before the request came
};

/// A request that the backend got.
struct Received {
    std::string method;
    std::string path; ///< "user/GetUser", "static/data/productlist.json"
    bool isApi = false; ///< sent to the game's API, not to the content server
    std::multimap<std::string, std::string> parameters;
    std::multimap<std::string, std::string> headers; ///< names in lower case
    std::string parameter(const std::string& name) const;
    std::string header(const std::string& name) const;
};

/// The game's backend and content server for one machine, on loopback only. All calls may come from any
/// thread.
class LocalBackend {
public:
    struct Settings {
        std::vector<std::filesystem::path> content
            = {}; ///< folders served as one; the first that has a file wins
        std::string world = "running club"; ///< or "new player"
        std::string secret = ""; ///< signs device logins; the game has the same
        std::filesystem::path state = ""; ///< file that keeps the accounts over restarts
        bool greets = false; ///< opens the bonus of the day after the game's start
        bool isControlled = false; ///< lets whoever reaches it misbehave, move the clock and so on
    };

    /// Throws when another backend has these accounts, or when they can't be read.
    explicit LocalBackend(Settings);
    ~LocalBackend();

    /// Listens on the given port, else on the one it had before, else on a free one. Throws when it can't.
    void start(int port = 0);
    void stop();

    int port() const { return m_port; }
    std::string baseUrl() const; ///< the launch setting "baseUrl"
    std::string apiBaseUrl() const; ///< the launch setting "apiBaseURL"

    void misbehave(Fault);
    void behave(); ///< ends delays too
    int delayed() const; ///< requests and answers that are on their way

    std::vector<Received> requests(const std::string& pathPattern = "*") const;
    void forgetRequests();

    /// Sends a server event to a player, or to all.
    void push(const std::string& event, Json values = nullptr, const std::string& userId = "");

    void shiftClock(std::int64_t milliseconds); ///< delays pass with it
    void holdClock(); ///< from now on `shiftClock` alone lets time pass
    std::int64_t now() const; ///< server clock, milliseconds

    /// Takes requests without a login as this player's, whom it adds when there is none: for tests of what
    /// comes after the login. Returns the user object.
    Json admit();

    /// Reads or changes the world while no request does.
    void edit(const std::function<void(World&)>&);
    /// Answers a path in place of the feature that has it.
    void answer(const std::string& path, Endpoint);

private:
    struct Answer;
    struct SentAnswer {
        std::string order; ///< the request's own id, which it keeps when it is sent again
        Json envelope;
        std::string newSession;
    };
    void handle(const httplib::Request&, httplib::Response&, const std::string& body);
    Fault meet(const Received&);
    void delay(std::unique_lock<std::mutex>&, int milliseconds, int timesBehaved);
    Answer answerTo(const Received&, const Fault&);
    Endpoint endpointFor(const Received&) const;
    Answer call(const Endpoint&, const Received&, bool repeatsEvents = false);
    Json control(const std::string& action, const Received&);
    std::int64_t clock() const;
    std::int64_t newTime();

    const Settings m_settings;
    const Content m_content;
    int m_port = 0;
    std::unique_ptr<httplib::Server> m_server;
    std::thread m_thread;

    mutable std::mutex m_mutex; ///< guards all below
    std::condition_variable m_endOfDelays;
    bool m_stopped = true;
    int m_timesBehaved = 0;
    std::multiset<std::pair<int, std::int64_t>> m_delays; ///< m_timesBehaved at their begin, and their ends
    Accounts m_accounts;
    bool m_hasWarned = false; ///< that nothing is saved
    std::set<std::string> m_troubles; ///< that the terminal has told of
    World m_world;
    std::int64_t m_machineStarted = 0; ///< ms, as the club's time counts
    std::optional<std::int64_t> m_heldAt; ///< ms since the machine's start
    std::map<std::string, Endpoint> m_endpoints;
    std::vector<std::function<void(Call&)>> m_passages;
    std::vector<std::function<void(Call&, const std::string& path)>> m_followers;
    std::int64_t m_passedAt = 0; ///< second
    std::string m_guestSession;
    std::vector<Fault> m_faults;
    std::deque<Received> m_requests;
    std::deque<SentAnswer> m_sentAnswers; ///< the latest
};

} // namespace localbackend

using localbackend::Fault;
using localbackend::LocalBackend;
