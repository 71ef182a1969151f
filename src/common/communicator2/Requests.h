#pragma once

#include "runtime/core/List.h"
#include "runtime/net/UrlLoader.h"

#include <cmath>

/// How a request goes out: `make<RequestVo>(url, parameters, RequestOptions { .method = "POST" })`.
struct RequestOptions {
    QString method = "GET"; // "POST" sends a form, all else a query
    bool hasPriority = false; // sent beside the queue
    bool reloadOnError = true;
    double standardMoney = 0; // that the backend takes for it; balls stand in the parameters
    std::vector<Value> about; // what it changes or brings: see `CommunicatorRequestProxy::underWay`
};

/// One request to the backend. It is kept until its answer has been handled; a retry sends the same one
/// again.
class RequestVo : public Object {
public:
    explicit RequestVo(const QString& url, const Value& parameters = {}, const RequestOptions& options = {})
        : url(url)
        , parameters(parameters)
        , reloadOnError(options.reloadOnError)
        , hasPriority(options.hasPriority)
        , standardMoney(options.standardMoney)
        , about(options.about)
        , method(options.method)
    {
    }

    FIELDS_OF(RequestVo)
    FIELD(QString, url); // "controller/Action", or a whole address
    Value parameters; // a typed record, or a plain one
    bool reloadOnError;
    FIELD(bool, hasPriority);
    double standardMoney;
    std::vector<Value> about;
    double responseTimestamp = 0; // when the answer began, in the program's own milliseconds
    FIELD(QString, method);
    FIELD(bool, cacheResponse) = false; // the answer may be kept and served again
    FIELD(bool, isSignedRequest) = false;

    static void describe(Description& d);
};

/// A request for a catalogue that seldom changes.
class CachedRequestVo : public RequestVo {
public:
    explicit CachedRequestVo(
        const QString& url, const Value& parameters = {}, const RequestOptions& options = {})
        : RequestVo(url, parameters, options)
    {
        cacheResponse = true;
    }
};

class RequestErrorVo : public Object {
public:
    FIELDS_OF(RequestErrorVo)
    FIELD(QString, name) = "";
    FIELD(QString, message) = "";
    FIELD(int, code) = -1; // stays for errors that the client finds itself

    static void describe(Description& d);
};

/// An answer, as responders get it.
class ResponseVo : public Object {
public:
    ResponseVo(const Ref<RequestVo>& request, const Ref<UrlLoader>& raw)
        : request(request)
        , raw(raw)
    {
    }

    FIELDS_OF(ResponseVo)
    FIELD(Ref<RequestVo>, request);
    Value data; // of a plain file: the whole document
    FIELD(Ref<RequestErrorVo>, error);
    FIELD(bool, status) = false; // whether it succeeded
    FIELD(double, time) = NAN; // the backend's clock, ms
    FIELD(bool, forceReload) = false;
    Ref<UrlLoader> raw;

    static void describe(Description& d);
};

/// Something that the backend tells by itself.
class EventVo : public Object {
public:
    explicit EventVo(const QString& name = {}, const Value& values = {})
        : name(name)
        , values(values)
    {
    }

    FIELDS_OF(EventVo)
    FIELD(QString, name); // one of `CommunicatorEventDefines`
    FIELD(Value, values);

    static void describe(Description& d);
};

/// Thrown by a responder that finds a well-formed answer unusable; the answer then counts as failed.
class InvalidResponseError : public Error {
public:
    explicit InvalidResponseError(const QString& text)
        : Error("Invalid Response of" + text)
    {
    }
    QString name() const override { return "InvalidResponseError"; }
};
