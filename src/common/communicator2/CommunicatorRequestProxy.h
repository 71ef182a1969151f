#pragma once

#include "common/communicator2/NewestRecords.h"
#include "common/communicator2/RequestQueue.h"
#include "runtime/core/Handler.h"
#include "runtime/mvc/Proxy.h"
#include "runtime/time/Timer.h"

class CommunicatorEventProxy;

/// The one channel to the backend.
///
/// Requests go out one after the other, priority requests at once; see `RequestQueue`. Each answer corrects
/// the server clock, is handed to its responder and brings server events. When the connection is lost all
/// traffic waits until a retry gets through.
class CommunicatorRequestProxy : public Proxy {
public:
    static constexpr auto NAME = "CommunicatorProxy";

    CommunicatorRequestProxy();

    /// The responders get the ResponseVo and the extra arguments. A failure without a responder is told to
    /// the player.
    void sendRequest(const Ref<RequestVo>& request, const Handler& onSuccess = {},
        const Handler& onError = {}, std::vector<Value> extraArguments = {});
    /// For what is done once, however often it is tapped: false, and nothing is sent, while such a request
    /// about that very thing is under way. The responders get the thing.
    bool sendOnce(const Value& thing, const Ref<RequestVo>& request, const Handler& onSuccess = {},
        const Handler& onError = {});
    /// What the player has asked for and the backend hasn't confirmed yet: the requests whose answers are
    /// still to come, the oldest first. All, those to one endpoint, or those of them about that very thing.
    std::vector<Ref<RequestVo>> underWay(const QString& url = {}, const Value& thing = {}) const;
    bool isSentFor(const QString& url, const Value& thing) const { return !underWay(url, thing).empty(); }
    /// The T that the latest of them is about; none if nothing is under way.
    template <class T> Ref<T> lastSent(const QString& url, const Value& thing = {}) const
    {
        const auto requests = underWay(url, thing);
        if (!requests.empty())
            for (const Value& sent : requests.back()->about)
                if (const auto found = sent.as<T>())
                    return found;
        return {};
    }

    /// For what changes while a whole list is on its way, which may be from before: asks for the list once
    /// more.
    void renew(const QString& url);

    /// A record of the backend, as it is by now: answers overtake each other. To be asked while the answer or
    /// the event that brings the record is handled. It is known by its own id unless another one is given.
    template <class Record> Value newest(const Value& record, const QString& id = {})
    {
        return m_records.complete(Class::of<Record>(), record, m_answerTime, id);
    }
    /// What the backend has accepted counts as told, though the answer brings no record.
    template <class Record> void accepted(const QString& id, Dict changes)
    {
        changes.set("id", id);
        newest<Record>(make<Dict>(changes));
    }

    /// Sends the request again whose connection was lost; without one the application is reloaded.
    void retryLastRequest();

    /// From now on answers bring server events; asks for those that wait.
    void enableEvents();
    void startEventPolling();
    void stopEventPolling();

    /// Closes all that is under way, but for the report of an error, and forgets all that waits.
    void stopAllRequests();

protected:
    void onRegister() override;
    void onRemove() override;

private:
    struct Responders {
        Ref<RequestVo> request;
        QString order; // an id that its retries share
        Handler onSuccess;
        Handler onError;
        std::vector<Value> arguments; // behind the response
    };
    struct Transport {
        Ref<UrlLoader> loader;
        Ref<RequestVo> request;
    };
    struct Events {
        Value list;
        double time; // of their answer
    };

    void transmit(const Ref<RequestVo>& request);
    void poll();

    void onOpen(Event& event);
    void onAnswer(Event& event);
    void reconnected();
    void onTransportError(Event& event);
    Ref<RequestVo> takeTransport(const Event& event);
    Responders takeResponders(const RequestVo& request);

    void adjustClock(const RequestVo& request, double time);
    void handle(const Ref<ResponseVo>& response);
    void answer(const Ref<ResponseVo>& response);
    void respond(const Ref<ResponseVo>& response, const Responders& responders);
    void fail(const Ref<ResponseVo>& response, const Responders& responders);
    void finish(const Ref<RequestVo>& request);
    bool isUnderWay(const Ref<RequestVo>& request) const;

    void handleDeferred();
    void dispatchDeferredEvents();
    void dispatchEvents(const Events& events);
    void watchFrames();

    Ref<CommunicatorEventProxy> m_events;
    RequestQueue m_queue;
    std::vector<Transport> m_transports;
    std::vector<Responders> m_responders; // of all requests that aren't answered, the oldest first
    std::deque<Ref<ResponseVo>> m_deferredResponses;
    std::deque<Events> m_deferredEvents;
    NewestRecords m_records;
    double m_answerTime = NAN; // the backend's, of the answer that is being handled
    Ref<Timer> m_pollTimer;
    Ref<RequestVo> m_lastFailedRequest; // holds all traffic until it gets through
    bool m_includeEvents = false;
};
