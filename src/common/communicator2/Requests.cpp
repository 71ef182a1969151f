#include "common/communicator2/Requests.h"

void RequestVo::describe(Description& d)
{
    // Parameters may hold secrets and stay out of dumps.
    d.field("url", &RequestVo::url);
    d.field("hasPriority", &RequestVo::hasPriority);
    d.field("method", &RequestVo::method);
    d.field("cacheResponse", &RequestVo::cacheResponse);
    d.field("isSignedRequest", &RequestVo::isSignedRequest);
}

void RequestErrorVo::describe(Description& d)
{
    d.field("name", &RequestErrorVo::name);
    d.field("message", &RequestErrorVo::message);
    d.field("code", &RequestErrorVo::code);
}

void ResponseVo::describe(Description& d)
{
    d.field("request", &ResponseVo::request);
    d.field("error", &ResponseVo::error);
    d.field("status", &ResponseVo::status);
    d.field("time", &ResponseVo::time);
    d.field("forceReload", &ResponseVo::forceReload);
}

void EventVo::describe(Description& d)
{
    d.field("name", &EventVo::name);
    d.field("values", &EventVo::values);
}
