#pragma once

#include "World.h"

#include <functional>
#include <vector>

namespace localbackend {

/// One request as an endpoint sees it: its parameters, the player who sent it, and the world.
class Call {
public:
    using Parameters = std::multimap<std::string, std::string>;

    Call(World& world, Parameters parameters, std::string session, std::int64_t now)
        : world(world)
        , now(now)
        , m_parameters(std::move(parameters))
        , m_session(std::move(session))
    {
    }

    World& world;
    const std::int64_t now; ///< server clock, milliseconds; times inside records are seconds
    std::int64_t seconds() const { return now / 1000; }
    std::function<std::int64_t()> contentRevision;
    std::string baseUrl; ///< for addresses that must be whole
    std::string secret; ///< shared with the game
    bool greets = false; ///< with the bonus of the day
    std::string unwritable; ///< the file of the accounts, while they can't be saved

    bool has(const std::string& parameter) const { return m_parameters.count(parameter); }
    std::string text(const std::string& parameter) const; ///< empty when absent
    std::int64_t number(const std::string& parameter) const; ///< 0 when absent
    std::string language() const; ///< that of the catalogues that the game asked for last
    std::vector<std::string> list(const std::string& parameter) const; ///< sent joined by commas

    /// The signed-in player. Without one the call is refused.
    Player& player();
    Json& user() { return player()["user"]; }
    std::string userId() const; ///< empty when nobody is signed in
    void signIn(const std::string& userId);
    void signOut(const std::string& userId); ///< wherever that is

    /// Sends a server event to the player with this answer, or with the next that may carry events.
    void tell(const std::string& event, Json values = nullptr) { tellTo(userId(), event, std::move(values)); }
    /// The same for any player. Who never signed in misses nothing.
    void tellTo(const std::string& userId, const std::string& event, Json values = nullptr);
    /// Tells the player of the changed user record: money, level, contracts.
    void tellUser() { tell("User::UPDATED", user()); }

    /// For addresses outside the game's API: the answer goes out as it is, with this HTTP status.
    void answerPlainly(int httpStatus = 200) { plainStatus = httpStatus; }
    /// The same for a text that isn't JSON.
    std::string answerPlainly(std::string text, const std::string& mimeType)
    {
        answerPlainly();
        plainType = mimeType;
        return text;
    }

    /// Whether server events ride on the answer.
    bool bringsEvents() const { return !plainStatus && text("events") != "0"; }

    // For the server.
    const std::string& session() const { return m_session; }
    std::vector<std::pair<std::string, Json>> told; ///< events by user id
    int plainStatus = 0;
    std::string plainType;

private:
    Parameters m_parameters;
    std::string m_session;
};

using Endpoint = std::function<Json(Call&)>;

} // namespace localbackend
