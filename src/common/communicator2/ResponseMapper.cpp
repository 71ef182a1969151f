/*
 * Sorts a parsed answer into a ResponseVo: a plain document passes through whole, an envelope is
 * taken apart field by field, and an error record is added unless status, code and error all speak
 * of success.
 */
#include "common/communicator2/ResponseMapper.h"

#include "common/communicator2/Requests.h"

namespace {

/// "error" holds entries, each with a list of "messages" or one "message"; the first one found speaks for
/// all.
QString firstMessage(const Value& error)
{
    // What is neither a filled record nor a list leaves the entry empty, and the message becomes
    // "".
    Value entry;
    if (const auto entries = error.as<Dict>(); entries && entries->size() > 0)
        entry = entries->begin()->second;
    else if (const auto list = error.as<AnyList>())
        entry = list->get(0);
    const auto record = entry.as<Dict>();
    if (!record)
        return "";
    const auto messages = record->get("messages").as<AnyList>();
    const Value message = messages ? messages->get(0) : record->get("message");
    return message.isNone() ? QString("") : message.toString();
}

} // namespace

void ResponseMapper::mapData(const Value& target, const Value& source)
{
    const auto response = target.as<ResponseVo>();
    const auto envelope = source.as<Dict>();
    // One of the two keys is enough to make it an envelope. For a plain file the time stays NAN.
    if (!envelope || (envelope->get("time").isNone() && envelope->get("status").isNone())) {
        response->data = source;
        response->status = true;
        return;
    }
    response->status = statusTruth(envelope->get("status"));
    response->time = plainNumber(envelope->get("time"));
    response->data = envelope->get("data");
    response->forceReload = statusTruth(envelope->get("force_reload"));

    const int code = readInteger(envelope->get("error_code"));
    const Value error = envelope->get("error");
    // Status alone isn't enough: with status true, code 7 and error "", the answer gets an error
    // record of code 7 while its status stays true.
    if (response->status && code <= 0 && error == Value(""))
        return;
    response->error = make<RequestErrorVo>();
    response->error->message = firstMessage(error);
    response->error->code = code;
}
