#pragma once

#include "localbackend/LocalBackend.h"

#include <httplib.h>

/// A player whom the backend lets in without a login. Remembers the server events, as the game does.
class Guest {
public:
    explicit Guest(const std::string& world, bool isGreeted = false)
        : backend({ .world = world, .greets = isGreeted })
    {
        backend.start();
        user = backend.admit();
    }

    /// The answer's data; null when the backend refused.
    localbackend::Json ask(const std::string& request)
    {
        httplib::Client http("127.0.0.1", backend.port());
        http.set_read_timeout(60); // seasons that have passed meanwhile are played first
        const auto answer = localbackend::Json::parse(http.Get("/index.php/api/" + request)->body);
        for (const auto& event : answer["events"]) {
            events.emplace_back(event["name"], event["values"]);
            if (event["name"] == "User::UPDATED")
                user = event["values"];
        }
        refusal = answer["error"].dump();
        return answer["status"] == 1 ? answer["data"] : localbackend::Json();
    }

    /// The values of the latest such event; null if there was none.
    localbackend::Json told(const std::string& event) const
    {
        const auto last = std::find_if(
            events.rbegin(), events.rend(), [&](const auto& told) { return told.first == event; });
        return last == events.rend() ? localbackend::Json() : last->second;
    }
    /// Moves the backend's clock there.
    void waitUntil(std::int64_t second) { backend.shiftClock(second * 1000 - backend.now()); }

    int money() const { return user["standard_money"]; }
    int premium() const { return user["premium_money"]; }
    std::string teamId() const { return user["team_id"]; }

    LocalBackend backend;
    localbackend::Json user;
    std::vector<std::pair<std::string, localbackend::Json>> events;
    std::string refusal; ///< why the last request was refused, if it was
};
