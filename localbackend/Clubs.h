#pragma once

#include "Call.h"

/// Clubs with their teams, whoever runs them. A club is a player's records or one of `World::clubs`: "team"
/// as it goes out, and "squad" with the footballers by id.
namespace localbackend {

constexpr int SMALLEST_SQUAD = 18;

/// The club that has this team. Refuses an unknown id.
Player& clubOf(Call&, const std::string& teamId);
inline std::string teamId(const Player& club) { return club.at("team")["id"]; }
/// Empty when the computer runs the club.
std::string ownerOf(const Player& club);

/// The name of a real club that players follow; empty if there is none of that id.
std::string favouriteClubName(const std::string& id);

/// The signed-in player's. Refuses who has none yet.
Player& ownClub(Call&);

/// Gives a club its team. Footballers join when somebody first looks at it.
Json& foundClub(World&, Player& club, const std::string& name);
/// Gives a club its footballers, and lines up the best.
void recruit(World&, Player& club, int strength, int footballers, std::int64_t second);
/// Makes its footballers so much better or worse that they are about that strong.
void adapt(Player& club, int strength);
void lineUpTheBest(Player& club, std::int64_t second);
/// The position of the n-th footballer: of nine, one keeps the goal and two play in front.
std::string positionOf(int n);

/// Visits all clubs that have such records: "team" or "squad".
void eachClub(World&, const char* records, const std::function<void(Player& club)>&);

void join(Player& club, Json footballer);
/// Takes a footballer out of the squad and the line-up.
Json leave(Player& club, const std::string& footballerId);

/// What the lined-up footballers add up to, with morale, tactics and fans: "Team::VALUES_UPDATED".
Json lineUpValues(const Player& club, std::int64_t second);

/// Tells the owner of one footballer.
void tellFootballer(Call&, const Player& club, const std::string& id, const char* event = "Player::UPDATED");
/// Tells all players, who may see the club among their friends or opponents: of its name, emblem, league and
/// fans; of a line-up that has become stronger or weaker.
void tellTeam(Call&, const Player& club);
void tellValues(Call&, const Player& club);

/// Takes the premium money that the player has agreed to pay. Refuses a price that has risen since.
void payAgreed(Call&, double price);
/// Instead of refusing, answers which part of it was paid for: a match may have ended in between, and the
/// footballers need more than before.
double payPart(Call&, double price);

} // namespace localbackend
