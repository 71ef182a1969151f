#pragma once

#include "World.h"

/// How matches are played: eight attacks in each half, told piece by piece. Every attack is two segments of
/// "halftimes_data": the play that leads to it, in which action cards can still decide it, and what becomes
/// of it.
namespace localbackend {

constexpr int ATTACKS = 4, SEGMENTS = 4 * ATTACKS; ///< attacks in a half, segments in a match
constexpr int COMPARISON
    = 20; ///< seconds between the kick-off and the first whistle: the game compares both teams
constexpr int PAUSE = 10;
constexpr int BUILD_UP = 15, CHANCE = 10; ///< seconds
constexpr int FOUL_AFTER = 3; ///< seconds of the build-up before the game shows its foul
constexpr int MATCH_LASTS = COMPARISON + 2 * ATTACKS * (BUILD_UP + CHANCE) + PAUSE;

/// The second of a match's n-th segment; of its end for SEGMENTS.
std::int64_t segmentBegins(const Json& match, int n);
int segmentsOf(const Json& match);
/// The latest segment; null before the first.
Json* lastSegment(Json& match);

/// The kinds of events, numbered as the game knows them.
enum EventType { ATTACK, GOAL, FOUL, YELLOW, RED, YELLOW_RED, INJURY, START, BREAK, BREAK_END, END, MISS };

/// A team as it is on the pitch.
struct Side {
    Json team; ///< the record
    Json players; ///< records by id
    double offense = 0, midfield = 0, defense = 0;
};

/// How likely an attack ends in a goal: what the line-ups add up to.
double successOf(double offense, double defense);

/// Adds the next segment. `bonus`: percent by which an action card helps the attack, negative to stop it.
void playOn(Json& match, const Side& home, const Side& guest, int bonus);

/// The halves as this team's game gets them, told in its language.
Json toldHalves(
    const Json& match, const std::string& teamId, const std::string& language, std::int64_t second);

} // namespace localbackend
