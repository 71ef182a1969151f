#pragma once

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cstdint>
#include <map>
#include <set>
#include <stdexcept>
#include <string>

namespace localbackend {

using Json = nlohmann::ordered_json;

/// Whether a list has that element.
template <class List, class Element> bool has(const List& list, const Element& element)
{
    return std::find(list.begin(), list.end(), element) != list.end();
}

/// Drops the records that the function names.
template <class Test> void eraseIf(Json& records, Test isMeant)
{
    for (auto record = records.begin(); record != records.end();)
        if (isMeant(*record))
            record = records.erase(record);
        else
            ++record;
}

/// What the backend keeps of one player: the records of each feature, under keys of its own. "user" is the
/// user object as it goes out. References to the records stay valid while others are added.
using Player = std::map<std::string, Json>;

/// Everything that lasts. It is saved and read as one text.
struct World {
    /// "new player" or "running club": what a new account begins with.
    std::string kind = "running club";
    std::map<std::string, Player> players; ///< by user id
    std::map<std::string, std::string> devices; ///< device id to user id
    std::map<std::string, std::string> sessions; ///< session cookie to user id
    std::set<std::string>
        people; ///< ids of those as whom somebody has ever signed in; the others are neighbours
    std::map<std::string, Json> socialAccounts; ///< access token to {id, name, user}; no user: never played
    std::map<std::string, Player> clubs; ///< those that the computer runs, by team id; they have no "user"
    std::map<std::string, Json> events; ///< server events that wait for their user, by id
    Player common; ///< what belongs to nobody, such as the transfer market
    std::int64_t lastId = 0;
    std::int64_t clockShift = 0; ///< ms from the system's clock to the server's
    std::int64_t clockLead = 0; ///< ms on top of it, since somebody has set back the system's clock
    std::int64_t newestTime = 0; ///< ms, of the latest answer: for a club time never runs back

    bool isSignedIn(const std::string& userId) const;
    /// Whether a person decides for this user, now or some other day. Nobody else may do it then.
    bool isPerson(const std::string& userId) const { return people.contains(userId); }
    bool startsRunning() const { return kind == "running club"; }
    std::string newId();
    Player& player(const std::string& userId);
};

std::string toText(const World&); ///< the time of the latest answer comes last
void from_json(const Json&, World&);

/// Thrown by an endpoint to answer with an error.
struct Refusal : std::runtime_error {
    enum Code {
        NOBODY_SIGNED_IN = 101,
        SESSION_EXPIRED = 102,
        USER_NOT_FOUND = 103,
        NOT_ALLOWED = 300, ///< the player lacks something that the action takes
        BAD_REQUEST = 400, ///< the client asked for something that can't be
        UNKNOWN_ENDPOINT = 404,
    };
    Refusal(int code, const std::string& message)
        : std::runtime_error(message)
        , code(code)
    {
    }
    int code;
};

} // namespace localbackend
