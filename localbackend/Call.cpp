/*
 * Answers what an endpoint asks about its request: parameters, language, and the player behind the
 * session. Signing in links a fresh session to a user id in the world; player() follows that link
 * back and refuses the call where it is missing.
 */
#include "Call.h"

#include <cstdlib>
#include <random>
#include <sstream>

using namespace localbackend;

std::string Call::text(const std::string& parameter) const
{
    const auto found = m_parameters.find(parameter);
    return found == m_parameters.end() ? std::string() : found->second;
}

std::int64_t Call::number(const std::string& parameter) const
{
    // Text that doesn't begin with a number gives 0 as well.
    return std::strtoll(text(parameter).c_str(), nullptr, 10);
}

std::string Call::language() const
{
    if (has("lang"))
        return text("lang");
    const auto latest = world.common.find("language");
    const bool isKnown = latest != world.common.end() && latest->second.is_string();
    return isKnown ? latest->second.get<std::string>() : "en";
}

std::vector<std::string> Call::list(const std::string& parameter) const
{
    std::vector<std::string> result;
    std::istringstream all(text(parameter));
    // "a,,b" gives three entries, the middle one empty; an empty text gives none.
    for (std::string one; std::getline(all, one, ',');)
        result.push_back(one);
    return result;
}

std::string Call::userId() const
{
    const auto found = world.sessions.find(m_session);
    return found == world.sessions.end() ? std::string() : found->second;
}

Player& Call::player()
{
    const std::string id = userId();
    // No session at all differs from one that the world no longer knows, as after a login
    // elsewhere.
    if (id.empty() && m_session.empty())
        throw Refusal(Refusal::NOBODY_SIGNED_IN, "Nobody is signed in");
    if (id.empty())
        throw Refusal(Refusal::SESSION_EXPIRED, "The login has expired");
    return world.player(id);
}

void Call::signIn(const std::string& userId)
{
    std::random_device random;
    std::ostringstream session;
    for (int i = 0; i < 4; ++i)
        session << std::hex << random();
    m_session = session.str();
    // Before the new session is entered, or it would be erased with the old ones.
    signOut(userId);
    world.sessions[m_session] = userId;
    world.people.insert(userId);
}

void Call::signOut(const std::string& userId)
{
    std::erase_if(world.sessions, [&](const auto& session) { return session.second == userId; });
}

void Call::tellTo(const std::string& userId, const std::string& event, Json values)
{
    if (world.isSignedIn(userId))
        told.emplace_back(userId, Json { { "name", event }, { "values", std::move(values) } });
}
