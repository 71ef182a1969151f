/*
 * Sends requests through loaders and hands their answers to the handlers that came with them. A
 * request gets an entry in the responder list, passes through the queue or around it, and goes on
 * a transport. Its answer is mapped and handled, its events are dispatched, and the queue lets the
 * next requests go. Work that would make a frame too long is put aside, to be done one answer per
 * frame. After a lost connection sendRequest only queues what is new until a retry of the failed
 * request is answered.
 */
#include "common/communicator2/CommunicatorRequestProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorDefines.h"
#include "common/communicator2/CommunicatorEventProxy.h"
#include "common/communicator2/RequestWriter.h"
#include "common/communicator2/ResponseMapper.h"
#include "common/logging/Log.h"
#include "common/timer/SuperTimerProxy.h"
#include "modules/main/MainDefines.h"
#include "modules/popups/Messages.h"
#include "runtime/app/Errors.h"
#include "runtime/core/Mistakes.h"
#include "runtime/data/Digest.h"
#include "runtime/data/Json.h"
#include "runtime/locale/Texts.h"

#include <ranges>

namespace {

constexpr double POLL_INTERVAL = 10'000;
constexpr double FRAME_SHARE = 50; // ms; what takes longer goes on in later frames
constexpr double LAST_MOMENT = 8.64e15; // ms; no date is later

bool isSpecial(int code)
{
    return std::ranges::find(CommunicatorDefines::SPECIAL_ERROR_CODES, code)
        != std::end(CommunicatorDefines::SPECIAL_ERROR_CODES);
}

/// What a log line may tell of an address: its query may hold secrets.
QString pathOf(const RequestVo& request) { return request.url.left(request.url.indexOf('?')); }

/// Nothing for what can't be read.
Value readAnswer(const UrlLoader& loader)
{
    try {
        return readJson(loader.text());
    } catch (const Error&) {
        return {};
    }
}

} // namespace

CommunicatorRequestProxy::CommunicatorRequestProxy()
    : Proxy(NAME)
{
}

// The timer runs from the start, but poll() does nothing until enableEvents() has been called.
void CommunicatorRequestProxy::onRegister()
{
    m_events = find<CommunicatorEventProxy>();
    m_pollTimer = make<Timer>(POLL_INTERVAL);
    m_pollTimer->tickSignal.add(this, &CommunicatorRequestProxy::poll);
    m_pollTimer->start();
}

void CommunicatorRequestProxy::onRemove()
{
    // This spares the failed request and error reports that are still on their way, so the
    // remaining responders are dropped separately afterwards.
    stopAllRequests();
    m_responders.clear();
    m_lastFailedRequest = nullptr;
}

// Sending

void CommunicatorRequestProxy::sendRequest(const Ref<RequestVo>& request, const Handler& onSuccess,
    const Handler& onError, std::vector<Value> extraArguments)
{
    takeResponders(*request); // it may be sent once more
    m_responders.push_back({ request, randomUuid(), onSuccess, onError, std::move(extraArguments) });
    const bool goesAhead
        = request->hasPriority && !m_lastFailedRequest && !RequestQueue::keepsOrder(*request);
    // The queue is asked before the connection, since add() must run even while the connection is
    // lost: the request then stays in the queue until finish() sends it after the reconnect.
    if (goesAhead || (m_queue.add(request) && !m_lastFailedRequest))
        transmit(request);
}

bool CommunicatorRequestProxy::sendOnce(
    const Value& thing, const Ref<RequestVo>& request, const Handler& onSuccess, const Handler& onError)
{
    if (isSentFor(request->url, thing))
        return false;
    request->about.push_back(thing);
    sendRequest(request, onSuccess, onError, { thing });
    return true;
}

// Reads the responder list, where a request stays from sendRequest() until answer() takes its
// entry out. So it finds queued requests, sent ones and those whose answer is put aside.
std::vector<Ref<RequestVo>> CommunicatorRequestProxy::underWay(const QString& url, const Value& thing) const
{
    std::vector<Ref<RequestVo>> requests;
    for (const auto& request : m_responders | std::views::transform(&Responders::request))
        if ((url.isEmpty() || request->url == url) && (!thing || std::ranges::count(request->about, thing)))
            requests.push_back(request);
    return requests;
}

void CommunicatorRequestProxy::renew(const QString& url)
{
    if (underWay(url).size() != 1) // of two, the second hasn't been sent yet
        return;
    // A copy, since sendRequest() adds to m_responders and could move the entry. The handlers run
    // for the first answer and again for the second.
    const Responders list = *std::ranges::find_if(
        m_responders, [&](const Responders& responders) { return responders.request->url == url; });
    // A new RequestVo gets an entry of its own; with the old one, the first answer would use up
    // the only entry.
    sendRequest(make<RequestVo>(url, list.request->parameters), list.onSuccess, list.onError, list.arguments);
}

void CommunicatorRequestProxy::transmit(const Ref<RequestVo>& request)
{
    // Answers bring events too, so the poll timer starts over: it is reset here and runs again
    // from the next answer.
    stopEventPolling();
    Log::info("send: " + pathOf(*request));
    const auto loader = make<UrlLoader>();
    m_transports.push_back({ loader, request });
    loader->on(LoadEvent::OPEN, this, &CommunicatorRequestProxy::onOpen);
    loader->on(LoadEvent::COMPLETE, this, &CommunicatorRequestProxy::onAnswer);
    loader->on(ErrorEvent::IO_ERROR, this, &CommunicatorRequestProxy::onTransportError);
    loader->on(ErrorEvent::SECURITY_ERROR, this, &CommunicatorRequestProxy::onTransportError);
    // The order id stays with the responders until the answer is handled, so a retry carries the
    // same id as the first attempt.
    const auto responders = std::ranges::find(m_responders, request, &Responders::request);
    loader->load(RequestWriter(*this).write(
        *request, responders == m_responders.end() ? QString() : responders->order, m_includeEvents));
}

// Calling this again while the retry is still on its way sends nothing more.
void CommunicatorRequestProxy::retryLastRequest()
{
    Log::info("retryLastRequest - " + (m_lastFailedRequest ? pathOf(*m_lastFailedRequest) : "null"));
    if (!m_lastFailedRequest)
        send(MainDefines::CMD_HANDLE_APPLICATION_RELOAD);
    else if (!isUnderWay(m_lastFailedRequest))
        transmit(m_lastFailedRequest);
}

// Transports and put-aside answers go first, so that isUnderWay() then spares just the responders
// of error reports. The failed request keeps its entry too, and with it the handlers and the order
// id for a later retry.
void CommunicatorRequestProxy::stopAllRequests()
{
    std::erase_if(m_transports, [](const Transport& transport) {
        // The report of an error goes on: errors seldom come alone, and the next one stops all requests.
        if (transport.request->url == CommunicatorApiDefines::LOG_ERROR)
            return false;
        transport.loader->removeAllListeners();
        transport.loader->close();
        return true;
    });
    m_queue.clear();
    m_deferredResponses.clear();
    m_deferredEvents.clear();
    std::erase_if(m_responders, [this](const Responders& responders) {
        return responders.request != m_lastFailedRequest && !isUnderWay(responders.request);
    });
    stopEventPolling();
    watchFrames();
    endWaiting(*this);
}

// Server events

void CommunicatorRequestProxy::enableEvents()
{
    m_includeEvents = true;
    poll();
}

void CommunicatorRequestProxy::startEventPolling() { m_pollTimer->start(); }
void CommunicatorRequestProxy::stopEventPolling() { m_pollTimer->reset(); }

// A poll goes around the queue: it enters its responders itself and is transmitted directly, so no
// other request waits for it.
void CommunicatorRequestProxy::poll()
{
    if (!m_includeEvents)
        return;
    const auto request = make<RequestVo>(CommunicatorApiDefines::GET_ASYNC_EVENTS);
    // With a handler of its own, a failed poll doesn't send INFO_REQUEST_COMPLETED, as fail() does
    // for requests without one.
    const Handler onError(this, [this](const Ref<ResponseVo>& response) {
        Log::debug("Async Events Error: ");
        send(CommunicatorDefines::INFO_REQUEST_FAILED, response);
    });
    m_responders.push_back({ request, randomUuid(), {}, onError, {} });
    transmit(request);
}

// Answers

Ref<RequestVo> CommunicatorRequestProxy::takeTransport(const Event& event)
{
    const auto found = std::ranges::find_if(m_transports,
        [&](const Transport& transport) { return Ref<EventDispatcher>(transport.loader) == event.target; });
    if (found == m_transports.end())
        return {};
    const Transport transport = *found;
    m_transports.erase(found);
    transport.loader->removeAllListeners();
    return transport.request;
}

/// Nothing is left to call if they were taken before.
CommunicatorRequestProxy::Responders CommunicatorRequestProxy::takeResponders(const RequestVo& request)
{
    const auto found = std::ranges::find_if(
        m_responders, [&](const Responders& responders) { return responders.request.get() == &request; });
    if (found == m_responders.end())
        return {};
    Responders responders = std::move(*found);
    m_responders.erase(found);
    return responders;
}

void CommunicatorRequestProxy::onOpen(Event& event)
{
    for (const auto& [loader, request] : m_transports)
        if (Ref<EventDispatcher>(loader) == event.target)
            request->responseTimestamp = Clock::get().now();
}

void CommunicatorRequestProxy::onAnswer(Event& event)
{
    const double arrival = Clock::get().now();
    const Ref<UrlLoader> loader = event.target.as<UrlLoader>();
    const Ref<RequestVo> request = takeTransport(event);
    Log::info("onRequestResponse: " + pathOf(*request));
    // Comes before finish(), which would otherwise still hold back the rest of the queue.
    if (request == m_lastFailedRequest)
        reconnected();
    if (m_includeEvents)
        startEventPolling();

    const auto response = make<ResponseVo>(request, loader);
    const Value document = readAnswer(*loader);
    if (!truth(document)) {
        response->error = make<RequestErrorVo>();
        response->error->message = _("response error : malformed Data");
        answer(response);
        finish(request);
        return;
    }
    // A cached answer may carry an old time, which would set the clock wrong.
    if (!request->cacheResponse)
        adjustClock(*request, plainNumber(readMember(document, "time")));
    ResponseMapper().mapData(response, document);

    const Value events = readMember(document, "events");
    const auto tookLong = [&] { return Clock::get().now() - arrival > FRAME_SHARE; };
    // Once an answer is put aside, later ones line up behind it and keep their order. If mapping
    // ends 60 ms after the arrival, both the answer and its events wait; if it ends at 30 ms and
    // the handler at 70 ms, only the events do.
    const bool isDeferred = !m_deferredResponses.empty() || tookLong();
    if (isDeferred)
        m_deferredResponses.push_back(response);
    else
        handle(response);
    if (isDeferred || tookLong())
        m_deferredEvents.push_back({ events, response->time });
    else
        dispatchEvents({ events, response->time });
    watchFrames();
}

/// Whatever goes wrong with the news, the answer that brought them is handled.
void CommunicatorRequestProxy::reconnected()
{
    Log::info("RECONNECTED!");
    // Cleared before the news goes out, so that requests sent by its listeners can be transmitted
    // instead of only queued.
    m_lastFailedRequest = nullptr;
    guarded("telling of the reconnect", [&] {
        endWaiting(*this);
        send(MainDefines::INFO_CONNECTION_ESTABLISHED);
    });
}

/// The backend's clock stood at that time when the answer began to arrive.
void CommunicatorRequestProxy::adjustClock(const RequestVo& request, double time)
{
    // Negated so that NaN, from an answer without a readable time, is refused too.
    if (!(time > 0 && time <= LAST_MOMENT))
        return;
    try {
        // With a time of 500,000, a stamp of 2,000 and a clock at 2,030, the server clock is set
        // to 500,030.
        find<SuperTimerProxy>()->adjustTime(time + Clock::get().now() - request.responseTimestamp);
    } catch (const std::exception& error) {
        // Timers became due; what goes wrong in them doesn't concern this answer.
        Log::error(QString("setting the server clock: ") + error.what());
    }
}

// Dispatches at most one set of waiting events after the answer. finish() comes last, so the
// queue's next requests go out after the handlers have run.
void CommunicatorRequestProxy::handle(const Ref<ResponseVo>& response)
{
    answer(response);
    dispatchDeferredEvents();
    finish(response->request);
}

void CommunicatorRequestProxy::answer(const Ref<ResponseVo>& response)
{
    // Taken out first: a responder may send the same request again.
    Responders responders = takeResponders(*response->request);
    responders.arguments.insert(responders.arguments.begin(), response);
    // newest() reads this time while the handlers run; outside of them NaN makes it return records
    // as they are told.
    m_answerTime = response->time;
    // Whatever happens to this answer, the queue goes on.
    guarded("handling the answer to " + pathOf(*response->request), [&] {
        if (response->status)
            respond(response, responders);
        else
            fail(response, responders);
    });
    m_answerTime = NAN;
}

void CommunicatorRequestProxy::respond(const Ref<ResponseVo>& response, const Responders& responders)
{
    if (!responders.onSuccess)
        return;
    Log::info("invoke responder: " + pathOf(*response->request));
    try {
        responders.onSuccess.call(responders.arguments);
    } catch (const InvalidResponseError& error) {
        // The handler found the answer unusable. This response is also the first of the arguments,
        // so the error handler gets to see the error set here.
        response->error = make<RequestErrorVo>();
        response->error->message = error.message();
        fail(response, responders);
        return;
    } catch (const std::exception& error) {
        // A mistake in the handler isn't a failed request: it is reported, but neither the error
        // handler nor INFO_REQUEST_COMPLETED follows.
        const auto* known = dynamic_cast<const Error*>(&error);
        reportMistake("error handling response: " + pathOf(*response->request) + " " + error.what() + "\n"
            + (known ? known->stackTrace() : QString()));
        return;
    }
    send(CommunicatorDefines::INFO_REQUEST_COMPLETED, response->request);
}

void CommunicatorRequestProxy::fail(const Ref<ResponseVo>& response, const Responders& responders)
{
    if (!responders.onError) {
        send(CommunicatorDefines::INFO_REQUEST_FAILED, response);
        send(CommunicatorDefines::INFO_REQUEST_COMPLETED, response->request);
        return;
    }
    responders.onError.call(responders.arguments);
    if (response->error && isSpecial(response->error->code))
        send(CommunicatorDefines::INFO_REQUEST_FAILED, response);
}

// A request that only waits in the queue doesn't count here, though underWay() lists it.
bool CommunicatorRequestProxy::isUnderWay(const Ref<RequestVo>& request) const
{
    return std::ranges::any_of(
               m_transports, [&](const Transport& transport) { return transport.request == request; })
        || std::ranges::any_of(
            m_deferredResponses, [&](const auto& response) { return response->request == request; });
}

/// Lets others go once a request has been answered. While the connection is lost, only those that waited for
/// it.
void CommunicatorRequestProxy::finish(const Ref<RequestVo>& request)
{
    // Sent requests stay in the queue until they are removed here, so first() can name some that
    // are already out; isUnderWay() keeps them from being sent twice.
    const auto followers = m_queue.remove(request);
    for (const auto& next : m_lastFailedRequest ? followers : m_queue.first())
        if (!isUnderWay(next))
            transmit(next);
}

void CommunicatorRequestProxy::onTransportError(Event& event)
{
    const Ref<RequestVo> request = takeTransport(event);
    Log::info("onRequestError: " + pathOf(*request));
    // While the connection is lost, any other request that fails goes back to the queue, unless it
    // is still there, and waits for the reconnect. Its responders stay as they are.
    if (m_lastFailedRequest && request != m_lastFailedRequest) {
        if (!m_queue.has(request))
            m_queue.add(request);
        return;
    }
    // A failed retry skips this step, but the loss is announced once more.
    if (!m_lastFailedRequest) {
        m_lastFailedRequest = request;
        stopEventPolling();
    }
    endWaiting(*this);
    send(MainDefines::INFO_CONNECTION_LOST);
}

// What was put aside to keep the frames short

void CommunicatorRequestProxy::watchFrames()
{
    // Older answers can come only from requests that still have responders or wait in these lists;
    // without them the remembered records are no longer needed.
    if (m_responders.empty() && m_deferredResponses.empty() && m_deferredEvents.empty())
        m_records.forget();
    if (m_deferredResponses.empty() && m_deferredEvents.empty())
        Clock::get().offFrame(this, &CommunicatorRequestProxy::handleDeferred);
    else
        Clock::get().onFrame(this, &CommunicatorRequestProxy::handleDeferred);
}

void CommunicatorRequestProxy::handleDeferred()
{
    if (m_deferredResponses.empty())
        dispatchDeferredEvents();
    else {
        // Taken off the list first, since a handler may call stopAllRequests(), which clears it.
        const auto oldest = m_deferredResponses.front();
        m_deferredResponses.pop_front();
        handle(oldest);
    }
    watchFrames();
}

void CommunicatorRequestProxy::dispatchDeferredEvents()
{
    if (m_deferredEvents.empty())
        return;
    const Events events = m_deferredEvents.front();
    m_deferredEvents.pop_front();
    dispatchEvents(events);
}

void CommunicatorRequestProxy::dispatchEvents(const Events& events)
{
    // Handlers of events may call newest() too, and it needs the time of the answer that brought
    // them.
    m_answerTime = events.time;
    m_events->dispatchEvents(events.list);
    m_answerTime = NAN;
}
