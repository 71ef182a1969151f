/*
 * Serves the game's API and content files over loopback HTTP from one shared world. A request
 * enters handle(), which turns it into a Received, asks meet() for a fault, lets answerTo() pick
 * an endpoint or a file, and sends the result, perhaps late. call() runs an endpoint: it
 * recognises a request sent again, lets due things happen, then wraps data and waiting events into
 * the envelope. The mutex is taken step by step, not for a whole request, so others can come in
 * between; an endpoint runs with it held. The world outlives stop() and a new start().
 */
#include "LocalBackend.h"

#include "Text.h"
#include "features/features.h"

#include <httplib.h>

#include <fnmatch.h>
#include <iostream>
#include <utility>

using namespace localbackend;

namespace {

const std::string API = "/index.php/api/";
const auto JSON_TYPE = "application/json; charset=utf-8";
// Both queues drop their oldest entry beyond this. ANSWERS_KEPT also limits how far back a request
// that is sent again can be recognised.
constexpr size_t REQUESTS_KEPT = 10'000, ANSWERS_KEPT = 100;

bool matches(const std::string& path, const std::string& pattern)
{
    return fnmatch(pattern.c_str(), path.c_str(), 0) == 0;
}

// The padding lets a cookie at either end be found like one in the middle, and keeps "xsession="
// from matching. "a=1; session=s7" becomes "; a=1; session=s7;": the match starts at 5, the value
// at 15, the next semicolon is at 17, which leaves "s7". Without such a cookie the result is
// empty.
std::string sessionOf(const Received& request)
{
    const std::string cookies = "; " + request.header("cookie") + ";";
    const std::string name = "; session=";
    const size_t start = cookies.find(name);
    if (start == std::string::npos)
        return "";
    return cookies.substr(start + name.size(), cookies.find(';', start + 1) - start - name.size());
}

Received received(const httplib::Request& request, const std::string& body)
{
    Received result;
    result.method = request.method;
    result.isApi = request.path.rfind(API, 0) == 0;
    // The leading slash goes too: "/static/a.png" becomes "static/a.png", while an API path loses
    // the whole prefix.
    result.path = request.path.substr(result.isApi ? API.size() : 1);
    result.parameters = request.params;
    for (const auto& [name, value] : request.headers)
        result.headers.emplace(lowered(name), value);

    // The game encodes the values of a form once by itself and the form once more.
    httplib::Params form;
    httplib::detail::parse_query_text(body, form);
    // parse_query_text has undone the outer encoding, this undoes the inner: "a%2520b" turns into
    // "a%20b" and then "a b". A plus that is left after the first pass is a real one, hence false.
    for (const auto& [name, value] : form)
        result.parameters.emplace(name, httplib::detail::decode_url(value, false));
    return result;
}

/// The id of the record that an event tells anew; empty for all other events.
std::string toldRecord(const Json& event)
{
    // Both keys have to be there: a lookup in a const record can't add a missing one.
    const std::string name = event["name"];
    const Json& record = event["values"];
    if (!name.ends_with("UPDATED") || !record.is_object())
        return "";
    // "id" goes before "flash_id". An id that isn't a string doesn't count, so such an event is
    // treated as news.
    for (const char* id : { "id", "flash_id" })
        if (const auto found = record.find(id); found != record.end() && found->is_string())
            return *found;
    return "";
}

/// Events that come late tell of a record what the game has heard of it since.
void renew(Json& events, const Json& laterEvents)
{
    // The later events run from old to new, so the last match is what stays. Replacing keeps the
    // event's place in the order.
    for (Json& event : events)
        for (const Json& later : laterEvents)
            if (later["name"] == event["name"] && !toldRecord(event).empty()
                && toldRecord(later) == toldRecord(event))
                event = later;
}

/// Who doesn't come for weeks needs only the latest that was told of each record. All else is news, and
/// waits.
void keepLatest(Json& events)
{
    // Walks from the newest event back, so the first one met for a name and record is the latest,
    // and older ones fail to enter the set. From "A updated, news, A updated" the last two remain.
    // Reversing at the end restores the order in which they were told.
    std::set<std::pair<std::string, std::string>> told;
    Json kept = Json::array();
    for (auto event = events.rbegin(); event != events.rend(); ++event)
        if (const std::string record = toldRecord(*event);
            record.empty() || told.emplace((*event)["name"], record).second)
            kept.push_back(std::move(*event));
    std::reverse(kept.begin(), kept.end());
    events = std::move(kept);
}

// Makes an endpoint that does nothing but throw, so that call() wraps such a refusal just like one
// from a feature.
Endpoint refusing(int code, const std::string& message)
{
    return [=](Call&) -> Json { throw Refusal(code, message); };
}

/// Closes the connection of a request from below: the server library would always answer something.
void hangUp(const httplib::Request& request)
{
    // The library doesn't hand out its socket, so this looks for the descriptor with the request's
    // two ports. Files and listening sockets have no peer and are skipped; a client in this same
    // process has the ports the other way round. It shuts down and doesn't close, since the
    // descriptor still belongs to the library, which closes it later.
    for (int socket = 3; socket < 4096; ++socket) {
        sockaddr_in here {}, there {};
        socklen_t size = sizeof here;
        if (getsockname(socket, reinterpret_cast<sockaddr*>(&here), &size) != 0
            || getpeername(socket, reinterpret_cast<sockaddr*>(&there), &(size = sizeof there)) != 0)
            continue;
        if (ntohs(here.sin_port) == request.local_port && ntohs(there.sin_port) == request.remote_port)
            shutdown(socket, SHUT_RDWR);
    }
}

/// Milliseconds that go on whatever somebody does to the machine's clock, also while it sleeps.
std::int64_t sinceBoot()
{
    timespec time {};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return time.tv_sec * 1000 + time.tv_nsec / 1'000'000;
}

// Jumps when the machine's clock is set. So only the constructor reads it, and sinceBoot() carries
// the time on from there.
std::int64_t wallTime()
{
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

/// Whether a page of another site asks, which a browser on this machine shows.
bool isForeign(const httplib::Request& request)
{
    // Clients other than browsers usually don't send this header; it is then empty, and the host
    // alone decides. A missing host counts as foreign.
    const std::string site = request.get_header_value("Sec-Fetch-Site");
    const std::string host = request.get_header_value("Host"); // that site's own name may lead here, too
    const std::string name = host.substr(0, host.find(':'));
    return site == "cross-site" || site == "same-site" // the latter is another port
        || (name != "127.0.0.1" && name != "localhost");
}

World newWorld(const std::string& kind)
{
    if (kind != "running club" && kind != "new player")
        throw std::runtime_error(
            "There is no world \"" + kind + "\", only \"running club\" and \"new player\"");
    World world;
    for (const std::string neighbour : { "Marta", "Jonas", "Lucie" }) {
        Json& user = world.player(addPlayer(world, neighbour, std::time(nullptr)))["user"];
        user["avatar_image_url"] = user["avatar_image_small_url"]
            = "static/images/users/" + neighbour + ".jpg";
    }
    // Has to follow the loop, because it takes the id of the first player there is. The second
    // account has no user yet.
    world.socialAccounts = {
        { "marta", { { "id", "1001" }, { "name", "Marta" }, { "user", world.players.begin()->first } } },
        { "nico", { { "id", "1002" }, { "name", "Nico" } } },
    };
    world.kind = kind;
    return world;
}

} // namespace

std::string Received::parameter(const std::string& name) const
{
    // A missing parameter and an empty one look the same to the caller.
    const auto found = parameters.find(name);
    return found == parameters.end() ? "" : found->second;
}

std::string Received::header(const std::string& name) const
{
    // The name must be given in lower case, as received() stores them.
    const auto found = headers.find(name);
    return found == headers.end() ? "" : found->second;
}

struct LocalBackend::Answer {
    int status = 200;
    std::string type = JSON_TYPE;
    std::string body;
    // Empty when the client's cookie can stay as it is; handle() then sets none.
    std::string session = "";
};

LocalBackend::LocalBackend(Settings settings)
    : m_settings(std::move(settings))
    , m_content(m_settings.content)
    , m_accounts(m_settings.state)
{
    auto known = m_accounts.read();
    // The world setting counts only when no accounts have been kept.
    m_world = known ? std::move(*known) : newWorld(m_settings.world);
    // For a club time neither runs back nor stands still: if somebody has set back the machine's clock, it
    // goes on from the latest answer, ahead of that clock until a start at which that has caught up. At most
    // a week passes at once: a clock that was years behind may be right again.
    constexpr std::int64_t WEEK = 7 * 24 * 3600'000;
    // How far the latest answer, without the shift, lies ahead of the machine's clock. Say it was
    // given at 10:00 and the clock now shows 7:00: that is 3 hours, and a lead of 0 rises to 3. At
    // a later start, with the latest answer at 12:00 and the clock at 9:30, it is 2.5 hours; the
    // lead stays 3, and the club goes on at 12:30.
    const std::int64_t behind = m_world.newestTime - m_world.clockShift - wallTime();
    m_world.clockLead = behind > 0 ? std::clamp(m_world.clockLead, behind, behind + WEEK) : 0;
    // Chosen so that adding sinceBoot() gives the wall time plus the lead at this moment. Setting
    // the machine's clock later on changes nothing until the next start.
    m_machineStarted = wallTime() + m_world.clockLead - sinceBoot();
    m_accounts.save(m_world);
    m_hasWarned = !m_accounts.unwritable().empty(); // the game's first message says so
    for (const Feature& feature : features()) {
        // insert() leaves existing keys alone, so if two features name the same path the earlier
        // one keeps it. answer() does replace.
        m_endpoints.insert(feature.endpoints.begin(), feature.endpoints.end());
        if (feature.pass)
            m_passages.push_back(feature.pass);
        if (feature.follow)
            m_followers.push_back(feature.follow);
    }
}

LocalBackend::~LocalBackend() { stop(); }

void LocalBackend::start(int port)
{
    stop();
    m_server = std::make_unique<httplib::Server>();
    m_server->set_tcp_nodelay(true);
    m_server->set_keep_alive_max_count(1); // else stopping waits for idle connections
    // Takes the place of the library's own socket options. SO_REUSEADDR lets a restart bind the
    // same port while old connections still linger.
    m_server->set_socket_options([](int socket) {
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    m_server->Get(".*", [this](const auto& request, auto& response) { handle(request, response, ""); });
    // With a content reader the library leaves the body unparsed, so that received() can decode
    // the form in its own way.
    m_server->Post(".*", [this](const auto& request, auto& response, const auto& read) {
        std::string body;
        read([&](const char* bytes, size_t count) {
            body.append(bytes, count);
            return true;
        });
        handle(request, response, body);
    });

    if (port)
        m_port = port;
    if (m_port == 0)
        m_port = m_server->bind_to_any_port("127.0.0.1");
    else if (!m_server->bind_to_port("127.0.0.1", m_port))
        throw std::runtime_error("The local backend can't listen on port " + std::to_string(m_port));
    // Must come before the thread that listens, else the first delays would end at once.
    m_stopped = false;
    m_thread = std::thread([this] { m_server->listen_after_bind(); });
    // The library's stop() has an effect only on a running server, so a stop() right after start()
    // relies on this wait.
    while (!m_server->is_running())
        std::this_thread::yield();
}

void LocalBackend::stop()
{
    // Nothing runs before the first start(), after a stop() or after a failed bind, so calling
    // this again does no harm.
    if (!m_thread.joinable())
        return;
    {
        std::lock_guard lock(m_mutex);
        m_stopped = true;
    }
    // Wakes requests that wait in delay(); otherwise the server would have to sit out their delays
    // before it could end.
    m_endOfDelays.notify_all();
    m_server->stop();
    m_thread.join();
    // Once the thread is joined no request changes the world any more, so this takes no lock.
    m_accounts.save(m_world);
}

std::string LocalBackend::baseUrl() const { return "http://127.0.0.1:" + std::to_string(m_port) + "/"; }

std::string LocalBackend::apiBaseUrl() const { return "http://127.0.0.1:" + std::to_string(m_port) + API; }

void LocalBackend::misbehave(Fault fault)
{
    std::lock_guard lock(m_mutex);
    // Faults are tried in the order in which they were added, so an earlier one that matches goes
    // first.
    m_faults.push_back(std::move(fault));
}

void LocalBackend::behave()
{
    {
        std::lock_guard lock(m_mutex);
        m_faults.clear();
        // A request remembers this count from when it came. Once the count has moved on, its later
        // answerDelay ends at once too, not just the delay it is waiting in now.
        ++m_timesBehaved;
    }
    m_endOfDelays.notify_all();
}

int LocalBackend::delayed() const
{
    std::lock_guard lock(m_mutex);
    // Entries are sorted by count, then by end. This skips those begun before the latest behave()
    // and those that are over but not yet erased. With count 2 and clock 5000, of {1, 9000}, {2,
    // 4000} and {2, 7000} one is left.
    return int(std::distance(m_delays.upper_bound({ m_timesBehaved, clock() }), m_delays.end()));
}

std::vector<Received> LocalBackend::requests(const std::string& pathPattern) const
{
    std::lock_guard lock(m_mutex);
    std::vector<Received> result;
    for (const Received& request : m_requests)
        if (matches(request.path, pathPattern))
            result.push_back(request);
    return result;
}

void LocalBackend::forgetRequests()
{
    std::lock_guard lock(m_mutex);
    m_requests.clear();
}

void LocalBackend::push(const std::string& event, Json values, const std::string& userId)
{
    std::lock_guard lock(m_mutex);
    // Events wait here until a call by that player brings them. An id that no player has is passed
    // over without an error.
    for (const auto& [id, player] : m_world.players)
        if (userId.empty() || userId == id)
            m_world.events[id].push_back({ { "name", event }, { "values", values } });
}

void LocalBackend::shiftClock(std::int64_t milliseconds)
{
    {
        std::lock_guard lock(m_mutex);
        m_world.clockShift += milliseconds;
        // Otherwise newTime() would hold on to the old, later time: after a step back of an hour,
        // answers would creep on by one millisecond each until the clock had caught up.
        if (milliseconds < 0)
            m_world.newestTime = 0;
        m_accounts.save(m_world);
    }
    m_endOfDelays.notify_all();
}

void LocalBackend::holdClock()
{
    std::lock_guard lock(m_mutex);
    // No method lets the clock go again. Holding it a second time moves it on by what has passed
    // since the first.
    m_heldAt = sinceBoot();
}

std::int64_t LocalBackend::now() const
{
    std::lock_guard lock(m_mutex);
    return clock();
}

/// No two answers have the same one, since it tells the game which of them is newer.
std::int64_t LocalBackend::newTime()
{
    // Needs the mutex held. Two answers in millisecond 5000 get 5000 and 5001.
    return m_world.newestTime = std::max(clock(), m_world.newestTime + 1);
}

// For use with the mutex held; now() is the one for callers from outside, and would deadlock in
// here.
std::int64_t LocalBackend::clock() const
{
    return m_machineStarted + (m_heldAt ? *m_heldAt : sinceBoot()) + m_world.clockShift;
}

Json LocalBackend::admit()
{
    std::lock_guard lock(m_mutex);
    // The guest's session from an earlier call finds the same player again, so just the first call
    // adds one. No answer goes out, so clock() is enough and newTime() isn't used up.
    Call call(m_world, {}, m_guestSession, clock());
    if (call.userId().empty())
        call.signIn(addPlayer(m_world, "Robin", call.seconds()));
    m_guestSession = call.session();
    return call.user();
}

void LocalBackend::edit(const std::function<void(World&)>& change)
{
    std::lock_guard lock(m_mutex);
    // Runs with the mutex held, so the function mustn't call back into methods of this class that
    // lock it. If it throws, nothing is saved here.
    change(m_world);
    m_accounts.save(m_world);
}

void LocalBackend::answer(const std::string& path, Endpoint endpoint)
{
    std::lock_guard lock(m_mutex);
    // An API path is given without its prefix, any other with a leading slash, as endpointFor()
    // looks them up.
    m_endpoints[path] = std::move(endpoint);
}

void LocalBackend::handle(
    const httplib::Request& request, httplib::Response& response, const std::string& body)
{
    if (isForeign(request)) {
        response.status = 403;
        return;
    }
    const Received got = received(request, body);
    // Goes past meet(), so a fault for "*" can't keep "behave" from getting through, and
    // requests() doesn't list controls.
    if (m_settings.isControlled && !got.isApi && got.path.rfind("control/", 0) == 0)
        return response.set_content(toText(control(got.path.substr(8), got)), JSON_TYPE);
    const Fault fault = meet(got);
    if (fault.kind == Fault::DROP)
        return hangUp(request);

    // The endpoint takes effect before the answer's delay, so other requests already see the
    // change while this answer is on its way.
    const Answer answer = answerTo(got, fault);
    {
        std::unique_lock lock(m_mutex);
        delay(lock, fault.answerDelay, fault.timesBehaved);
    }
    response.status = answer.status;
    if (!answer.session.empty())
        response.set_header("Set-Cookie", "session=" + answer.session + "; Path=/; HttpOnly");
    if (answer.body.empty() || fault.kind != Fault::CUT_SHORT)
        return response.set_content(answer.body, answer.type);
    // Announces the full length but sends half: of 100 bytes 50, and returning false ends the
    // connection. The body is copied because the library calls this after handle() has returned.
    response.set_content_provider(
        answer.body.size(), answer.type, [body = answer.body](size_t, size_t, httplib::DataSink& sink) {
            sink.write(body.data(), body.size() / 2);
            return false;
        });
}

/// Notes a request and finds the first fault whose turn it is. Its delay passes here.
Fault LocalBackend::meet(const Received& request)
{
    std::unique_lock lock(m_mutex);
    m_requests.push_back(request);
    if (m_requests.size() > REQUESTS_KEPT)
        m_requests.pop_front();
    for (Fault& fault : m_faults) {
        // The count goes up only for a fault that isn't used up and whose path matches. With every
        // 3 and times 2, the third and sixth matching requests are hit. The first fault hit ends
        // the search, so those behind it don't count this request. A negative number of times
        // never runs down.
        if (fault.times == 0 || !matches(request.path, fault.path) || ++fault.seen % fault.every != 0)
            continue;
        if (fault.times > 0)
            --fault.times;
        // A copy, since delay() gives up the lock and behave() may clear the list meanwhile.
        Fault met = fault;
        met.timesBehaved = m_timesBehaved;
        delay(lock, met.delay, met.timesBehaved);
        return met;
    }
    return {};
}

/// Lets others go on until so much time has passed on the backend's clock.
void LocalBackend::delay(std::unique_lock<std::mutex>& lock, int milliseconds, int timesBehaved)
{
    const std::int64_t end = clock() + milliseconds;
    const auto here = m_delays.insert({ timesBehaved, end });
    // The wait releases the lock. The end is a time on the backend's clock, so each waking checks
    // anew: a shift may have reached it, and while the clock is held no real time does.
    while (clock() < end && !m_stopped && m_timesBehaved == timesBehaved)
        m_endOfDelays.wait_for(lock, std::chrono::milliseconds(end - clock()));
    // Erases by iterator, so that an equal entry of another request stays.
    m_delays.erase(here);
}

LocalBackend::Answer LocalBackend::answerTo(const Received& request, const Fault& fault)
{
    if (fault.kind == Fault::STATUS_500)
        return { 500, "text/html; charset=utf-8",
            "<html><body><h1>500 Internal Server Error</h1></body></html>" };
    if (fault.kind == Fault::NOT_JSON)
        return { 200, JSON_TYPE, "Notice: undefined index in line 42 {\"status\":" };
    // Runs through call() in place of the real endpoint, so the refusal comes in a proper envelope
    // with a time of its own.
    if (fault.kind == Fault::REFUSE)
        return call(refusing(fault.code, fault.message), request);
    // Empty for a content path that nobody has taken over; the request then goes on to the files.
    if (const Endpoint endpoint = endpointFor(request))
        return call(endpoint, request, fault.kind == Fault::REPEAT);

    if (request.path == "static/generated/revisions.json")
        return { 200, JSON_TYPE, toText(m_content.revisions()) };
    if (const auto bytes = m_content.read(request.path))
        return { 200, mimeType(request.path), *bytes };
    return { 404, "text/plain; charset=utf-8", "There is no " + request.path };
}

Endpoint LocalBackend::endpointFor(const Received& request) const
{
    std::lock_guard lock(m_mutex);
    // The slash keeps content paths apart from API paths of the same name.
    const auto found = m_endpoints.find(request.isApi ? request.path : "/" + request.path);
    if (found != m_endpoints.end())
        return found->second;
    if (request.isApi)
        return refusing(Refusal::UNKNOWN_ENDPOINT, "The local backend has no endpoint " + request.path);
    return nullptr;
}

/// Runs an endpoint and wraps what it gives into the envelope that the game expects.
LocalBackend::Answer LocalBackend::call(const Endpoint& endpoint, const Received& request, bool repeatsEvents)
{
    std::lock_guard lock(m_mutex);
    const bool isRead = request.path.find("/Get") != std::string::npos;
    const std::string order = request.header("idempotency-key");
    const auto sent = std::ranges::find(m_sentAnswers, order, &SentAnswer::order);
    Json missedEvents = Json::array();
    // A request without a key mustn't match an earlier one that had none either.
    if (!order.empty() && sent != m_sentAnswers.end()) { // the game never got it
        std::for_each(std::next(sent), m_sentAnswers.end(),
            [&](const SentAnswer& later) { renew(sent->envelope["events"], later.envelope["events"]); });
        if (!isRead) {
            // The endpoint doesn't run again, so the change isn't made twice. The new time keeps
            // the game from taking this for an older answer than those it has had since.
            sent->envelope["time"] = newTime();
            return { 200, JSON_TYPE, toText(sent->envelope), sent->newSession };
        }
        missedEvents = sent->envelope["events"]; // what it asked for may have changed since
        m_sentAnswers.erase(sent);
    }
    const std::string cookie = sessionOf(request);
    // A client may still have the cookie of another backend; a guest is let in all the same.
    const bool guest = !m_guestSession.empty() && !m_world.sessions.contains(cookie);
    Call call(m_world, request.parameters, guest ? m_guestSession : cookie, newTime());
    call.contentRevision = [this] { return m_content.newestRevision(); };
    call.baseUrl = baseUrl();
    call.secret = m_settings.secret;
    call.greets = m_settings.greets;
    call.unwritable = m_accounts.unwritable();

    Json envelope { { "status", 1 }, { "time", call.now }, { "data", nullptr }, { "error", "" },
        { "error_code", 0 } };
    const auto fail = [&](int code, const char* message) {
        std::clog << request.path << " failed: " << message << " (" << code << ")" << std::endl;
        envelope["status"] = 0;
        envelope["error"] = { { { "messages", { message } } } };
        envelope["error_code"] = code;
    };
    // What happens by itself fails by itself: one record that can't be right mustn't keep the player out.
    const auto letHappen = [&](const auto& functions, const auto&... more) {
        for (const auto& function : functions)
            try {
                function(call, more...);
            } catch (const std::exception& error) {
                // The set takes a message once, so a trouble that returns is logged the first time
                // only.
                if (m_troubles.insert(error.what()).second) // it may come back each second
                    std::clog << "Something due couldn't happen: " << error.what() << std::endl;
            }
    };
    // At most once for each second of the club's time: of requests at 10.2, 10.9 and 11.0 seconds
    // the first and third do it. It comes before the endpoint, which so finds a world where all
    // that is due has been tried.
    if (std::exchange(m_passedAt, call.seconds()) != call.seconds())
        letHappen(m_passages);
    try {
        envelope["data"] = endpoint(call);
        if (call.has("lang")) // the next request may not name it
            m_world.common["language"] = call.text("lang");
        // Skipped when the endpoint throws: followers see requests that succeeded.
        letHappen(m_followers, request.path);
    } catch (const Refusal& refusal) {
        fail(refusal.code, refusal.what());
    } catch (const std::exception& error) {
        fail(Refusal::BAD_REQUEST, error.what());
    }

    // Queued before the caller's own events are taken out, so what this call told its own player
    // goes out in this same answer.
    for (auto& [user, event] : call.told)
        m_world.events[user].push_back(std::move(event));
    envelope["events"] = Json::array();
    // Taking the queue out means that its events aren't sent again by the next call. If the call
    // brings none, they stay and wait.
    if (call.bringsEvents() && m_world.events.count(call.userId()))
        envelope["events"] = std::move(m_world.events.extract(call.userId()).mapped());
    if (!call.told.empty())
        for (auto& [user, waiting] : m_world.events)
            keepLatest(waiting);
    // They are older than those just taken, so they go in front.
    envelope["events"].insert(envelope["events"].begin(), missedEvents.begin(), missedEvents.end());
    if (repeatsEvents && !envelope["events"].empty()) {
        // A copy goes back into the queue and is reversed there; this answer keeps its own order.
        Json& again = m_world.events[call.userId()] = envelope["events"];
        std::reverse(again.begin(), again.end());
    }
    isRead ? m_accounts.saveSometimes(m_world) : m_accounts.save(m_world);
    // Once: the game begins anew, and its first message tells what is wrong.
    if (!m_accounts.unwritable().empty() && !call.plainStatus && !call.userId().empty()
        && !std::exchange(m_hasWarned, true)) {
        m_world.events[call.userId()] = std::exchange(envelope["events"], Json::array());
        fail(Refusal::SESSION_EXPIRED, "Nothing is saved any more");
    }
    // Plain answers go without the envelope and aren't kept, so sending such a request again runs
    // its endpoint again.
    if (!call.plainType.empty())
        return { call.plainStatus, call.plainType, envelope["data"] };
    if (call.plainStatus)
        return { call.plainStatus, JSON_TYPE, toText(envelope["data"]) };
    // Answers without a key are kept too, as their events renew those of an earlier answer that is
    // sent again. The session is noted only if it differs from the cookie that came.
    m_sentAnswers.push_back({ order, std::move(envelope), call.session() == cookie ? "" : call.session() });
    if (m_sentAnswers.size() > ANSWERS_KEPT)
        m_sentAnswers.pop_front();
    return { 200, JSON_TYPE, toText(m_sentAnswers.back().envelope), m_sentAnswers.back().newSession };
}

/// Lets a developer do from outside what a test does with the functions above.
Json LocalBackend::control(const std::string& action, const Received& request)
{
    // Takes no lock here, since the functions it calls lock by themselves.
    const auto text = [&](const char* name) { return request.parameter(name); };
    const auto longNumber = [&](const char* name) { return std::strtoll(text(name).c_str(), nullptr, 10); };
    const auto number = [&](const char* name, int otherwise) {
        // An empty text gives the default, but one that isn't a number gives 0.
        return text(name).empty() ? otherwise : int(longNumber(name));
    };
    static const std::map<std::string, Fault::Kind> kinds {
        { "", Fault::NONE },
        { "drop", Fault::DROP },
        { "500", Fault::STATUS_500 },
        { "garbage", Fault::NOT_JSON },
        { "refuse", Fault::REFUSE },
        { "cut", Fault::CUT_SHORT },
        { "repeat", Fault::REPEAT },
    };

    // An unknown kind falls through to the message at the end.
    if (action == "misbehave" && kinds.count(text("kind")))
        misbehave({ kinds.at(text("kind")), text("path").empty() ? "*" : text("path"), number("times", 1),
            std::max(1, number("every", 1)), number("delay", 0), number("answerDelay", 0), number("code", 0),
            text("message") });
    else if (action == "behave")
        behave();
    else if (action == "push") {
        try {
            push(text("event"), fromText(text("values")), text("user"));
        } catch (const std::exception& error) {
            // Values that can't be parsed come back as the parser's message, and nothing is
            // pushed.
            return error.what();
        }
    } else if (action == "clock")
        shiftClock(longNumber("shift"));
    else if (action == "editors")
        edit([](World& world) {
            // Reaches the players there are now; whoever is added later needs it again.
            for (auto& [id, player] : world.players)
                player["user"]["can_cheat"] = true;
        });
    else
        return "There is no such control: see localbackend/README.md";
    return "done";
}
