/*
 * Turns a RequestVo into the UrlRequest that goes over the wire. Signing comes first, because it
 * adds a parameter that the form or query must already hold; extras, address and headers follow.
 * Settings and the server clock are looked up through the owner at each call, so the owner must
 * outlive the writer.
 */
#include "common/communicator2/RequestWriter.h"

#include "common/communicator2/HeaderInfoUtil.h"
#include "common/communicator2/RequestFormatter.h"
#include "common/timer/SuperTimerProxy.h"
#include "modules/main/FlashVarsProxy.h"
#include "modules/main/MainDefines.h"
#include "runtime/data/Digest.h"
#include "runtime/data/Json.h"
#include "runtime/device/Device.h"

UrlRequest RequestWriter::write(RequestVo& request, const QString& order, bool includesEvents) const
{
    if (request.isSignedRequest)
        sign(request);
    const auto settings = m_owner.find<FlashVarsProxy>();
    const QString base = settings->getValue("apiBaseURL").to<QString>();
    const auto extras = make<Dict>();
    if (!includesEvents || request.cacheResponse)
        extras->set("events", 0);
    if (request.cacheResponse) {
        // Revision and language become part of what is asked, so that an answer kept for one
        // language doesn't serve another. An empty locale counts as "en".
        const QString locale = settings->getValue("locale").to<QString>();
        extras->set("rev", MainDefines::REVISION);
        extras->set("lang", locale.isEmpty() ? "en" : locale);
    }

    UrlRequest wire;
    // Nothing is put between the two parts, so the base has to end with its own slash.
    wire.address = request.url.startsWith("http") ? request.url : base + request.url;
    wire.method = request.method == "POST" ? "POST" : "GET";
    if (wire.method == "POST")
        wire.form = RequestFormatter::form({ request.parameters, extras });
    else
        wire.query = RequestFormatter::query({ request.parameters, extras });
    wire.useCache = request.cacheResponse;
    wire.anyStatusCompletes = true;
    wire.isUrgent = !request.cacheResponse;

    const auto add = [&](const char* name, const QString& value) {
        if (!value.isEmpty())
            wire.headers.emplace_back(name, value);
    };
    add("vzversion", MainDefines::RELEASE_VERSION);
    add("os-major", HeaderInfoUtil::major());
    add("os-minor", HeaderInfoUtil::minor());
    add("device", HeaderInfoUtil::device());
    add("platform", HeaderInfoUtil::platform());
    add("language", Device::get().language);
    // Every address starts with an empty text, so without the first check an unset base would let
    // these headers go to whole addresses, too.
    if (!base.isEmpty() && wire.address.startsWith(base)) { // who the player is concerns the API alone
        add("device-id", MainDefines::DEVICE_ID);
        add("Authorization", MainDefines::AUTHORIZATION);
        add("Idempotency-Key", order); // whose answer was lost is sent again, and mustn't be paid twice
    }
    return wire;
}

/// Proves that the request comes from this device's account, at this moment.
void RequestWriter::sign(RequestVo& request) const
{
    // The clock gives milliseconds, the proof holds whole seconds: 1999 becomes 1.
    const auto proof = make<Dict>(Dict {
        { "algorithm", "HMAC-SHA256" },
        { "issued_at", std::floor(m_owner.find<SuperTimerProxy>()->serverTime() / 1000) },
        { "device_id", MainDefines::DEVICE_ID },
    });
    // The signature covers the encoded text, not the JSON, and that same text is sent behind the
    // dot.
    const QString payload = base64(writeJson(proof).toUtf8());
    const QString signature = hmacSha256(payload.toUtf8(), MainDefines::APP_SECRET.toUtf8());
    if (request.parameters.isNone())
        request.parameters = make<Dict>();
    request.parameters.as<Dict>()->set("signed_request", base64(signature.toUtf8()) + "." + payload);
}
