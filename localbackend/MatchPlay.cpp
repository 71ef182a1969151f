/*
 * Plays a match one segment at a time and retells it for one team in its language. playOn counts
 * the segments already in "halftimes_data"; an even count adds a build-up that ends in an open
 * attack, an odd count adds the chance that settles it, so a chance always reads the build-up
 * right before it. Events keep the index of a story and the names for it instead of finished text.
 * toldHalves works on a copy, turns index and names into headline and intro, and sets the flags
 * that depend on the current second.
 */
#include "MatchPlay.h"

#include "ActionCards.h"
#include "Catalogue.h"
#include "Dice.h"
#include "Text.h"

#include <algorithm>

using namespace localbackend;

namespace {

// In real seconds: 4 * (15 + 10) = 100. The comparison before the first whistle and the pause
// between the halves are not part of it.
constexpr int HALF_LASTS = ATTACKS * (BUILD_UP + CHANCE);
// On the game's clock, in seconds
constexpr int BUILD_UP_TAKES = 10 * 60;
// What is left of an attack's share of the half: 2700 / 4 - 600 = 75. Four attacks of 600 + 75
// seconds fill exactly 45 minutes.
constexpr int CHANCE_TAKES = 45 * 60 / ATTACKS - BUILD_UP_TAKES;

// Segments count from 0 and a half has 2 * 4 of them, so this holds for 7 and 15, both of them
// chances.
bool endsHalf(int n) { return (n + 1) % (2 * ATTACKS) == 0; }

// Events store the position of their story in STORIES, and toldHalves looks it up again later.
// Inserting or reordering entries therefore changes what matches that were already played tell;
// appending at the end doesn't.
struct Story {
    EventType type;
    const char* move; ///< the kind of attack; none: any
    // Four languages in the order English, German, Spanish, French, picked by languageIndex. The
    // order has to be the same in all entries.
    Texts headlines, texts; ///< %1 acts, %2 is acted upon, %3 is the team
};

// clang-format off
const Story STORIES[] = {
    { START, "", { "Kick-off", "Anpfiff", "Saque inicial", "Coup d'envoi" },
      { "The ball is rolling.", "Der Ball rollt.", "El balón echa a rodar.", "Le ballon roule." } },
    { BREAK, "", { "Half-time", "Halbzeit", "Descanso", "Mi-temps" },
      { "Off to the dressing rooms.", "Ab in die Kabinen.", "A los vestuarios.", "Retour aux vestiaires." } },
    { BREAK_END, "", { "Second half", "Zweite Halbzeit", "Segunda parte", "Seconde période" },
      { "On we go.", "Weiter geht's.", "Seguimos.", "C'est reparti." } },
    { END, "", { "Full time", "Abpfiff", "Final del partido", "Fin du match" },
      { "That's it for today.", "Das war's für heute.", "Eso es todo por hoy.", "C'est fini pour aujourd'hui." } },

    { ATTACK, "run", { "%3 attack", "%3 greift an", "Ataca %3", "%3 attaque" },
      { "%1 sprints down the wing and leaves %2 behind.", "%1 sprintet über den Flügel und lässt %2 stehen.",
        "%1 corre por la banda y deja atrás a %2.", "%1 file sur l'aile et laisse %2 sur place." } },
    { ATTACK, "cross", { "%3 attack", "%3 greift an", "Ataca %3", "%3 attaque" },
      { "The cross comes in, and %1 is waiting in front of %2.", "Die Flanke kommt, und %1 lauert vor %2.",
        "Llega el centro y %1 espera delante de %2.", "Le centre arrive, %1 attend devant %2." } },
    { ATTACK, "corner", { "Corner", "Eckball", "Saque de esquina", "Corner" },
      { "%1 rises higher than everybody. Can %2 get there?", "%1 steigt am höchsten. Kommt %2 noch hin?",
        "%1 salta más que nadie. ¿Llegará %2?", "%1 saute plus haut que tous. Est-ce que %2 peut l'avoir ?" } },
    { ATTACK, "free_kick", { "Free kick", "Freistoß", "Tiro libre", "Coup franc" },
      { "%1 puts the ball down and looks at %2 for a long time.", "%1 legt sich den Ball zurecht und schaut %2 lange an.",
        "%1 coloca el balón y mira largo rato a %2.", "%1 pose le ballon et regarde longuement %2." } },

    { GOAL, "", { "Goal!", "Tor!", "¡Gol!", "But !" },
      { "%1 scores for %3! %2 can only watch.", "%1 trifft für %3! %2 kann nur zusehen.",
        "¡%1 marca para %3! %2 solo puede mirar.", "%1 marque pour %3 ! %2 ne peut que regarder." } },
    { GOAL, "", { "Goal!", "Tor!", "¡Gol!", "But !" },
      { "Off the post and in! %1 runs to the fans of %3.", "Vom Pfosten ins Netz! %1 läuft zu den Fans von %3.",
        "¡Al palo y dentro! %1 corre hacia la afición de %3.", "Poteau rentrant ! %1 court vers les fans de %3." } },
    { MISS, "", { "Saved", "Gehalten", "Parada", "Arrêté" },
      { "%2 stretches and keeps the ball out. So close, %1!", "%2 streckt sich und hält. Knapp, %1!",
        "%2 se estira y la saca. ¡Qué cerca, %1!", "%2 se détend et sauve. Si près, %1 !" } },
    { MISS, "", { "Wide", "Vorbei", "Fuera", "À côté" },
      { "%1 sends the ball into the stands.", "%1 jagt den Ball auf die Tribüne.",
        "%1 manda el balón a la grada.", "%1 envoie le ballon en tribune." } },

    { FOUL, "", { "Foul", "Foul", "Falta", "Faute" },
      { "%1 brings %2 down.", "%1 bringt %2 zu Fall.", "%1 derriba a %2.", "%1 fait tomber %2." } },
    { YELLOW, "", { "Yellow card", "Gelbe Karte", "Tarjeta amarilla", "Carton jaune" },
      { "%1 pulls %2 by the shirt.", "%1 zieht %2 am Trikot.", "%1 agarra a %2 de la camiseta.", "%1 tire %2 par le maillot." } },
    { YELLOW_RED, "", { "Second yellow", "Gelb-Rot", "Segunda amarilla", "Second jaune" },
      { "%1 has to go, after another foul on %2.", "%1 muss nach noch einem Foul an %2 gehen.",
        "%1 se va a la calle tras otra falta a %2.", "%1 doit sortir après une autre faute sur %2." } },
    { RED, "", { "Red card", "Rote Karte", "Tarjeta roja", "Carton rouge" },
      { "Far too late against %2. %1 is sent off.", "Viel zu spät gegen %2. %1 fliegt vom Platz.",
        "Muy tarde contra %2. Expulsión para %1.", "Bien trop tard sur %2. Expulsion pour %1." } },
    { INJURY, "", { "Injury", "Verletzung", "Lesión", "Blessure" },
      { "%2 stays down after a clash with %1.", "%2 bleibt nach einem Zusammenprall mit %1 liegen.",
        "%2 no se levanta tras chocar con %1.", "%2 reste au sol après un choc avec %1." } },
};
// clang-format on

/// Puts names in the places of %1 to %3.
template <class Write> std::string told(const std::string& text, const Json& names, Write write)
{
    std::string result;
    // ++i steps onto the digit after the percent sign, and '2' - '1' = 1 picks the second name.
    // Nothing checks the digit, so a story must not use a percent sign for anything but %1 to %3.
    // Names that were put in are not searched again, so one that contains "%1" stays as it is.
    for (size_t i = 0; i < text.size(); ++i)
        if (text[i] == '%')
            result += write(names[text[++i] - '1'].get<std::string>());
        else
            result += text[i];
    return result;
}

/// The last name; the whole one beside somebody who shares it.
std::string nameOf(const Json& player, const Json& other)
{
    // An event without this player, such as the kick-off, or a shot at a side without a keeper,
    // gets an empty name.
    if (player.is_null())
        return "";
    const std::string name = player["lastname"];
    // event() calls this twice with the two players swapped, so if they share a last name, both
    // get their first name too.
    const bool isShared = !other.is_null() && other["lastname"] == name;
    return isShared ? player["firstname"].get<std::string>() + " " + name : name;
}

/// An event that a story tells, of those that have this type and kind of attack.
Json event(Dice& dice, EventType type, double duration, const Side& team, const Json& active = nullptr,
    const Json& passive = nullptr, const std::string& move = "")
{
    // Type and move must both match exactly. An ATTACK needs the name of its kind, while the other
    // types must leave the move empty, or nothing fits and there is no story to draw from. Where
    // several fit, as with the two for GOAL, the dice choose.
    std::vector<int> fitting;
    for (int i = 0; i < int(std::size(STORIES)); ++i)
        if (STORIES[i].type == type && STORIES[i].move == move)
            fitting.push_back(i);
    Json players = Json::object();
    if (!active.is_null())
        players["active"] = { { "player_id", active["id"] } };
    if (!passive.is_null())
        players["passiv"] = { { "player_id", passive["id"] } };
    // A MISS has stories of its own but goes out as an ATTACK. The story is only an index here and
    // the names lie beside it in the order of %1, %2, %3; toldHalves turns both into text and
    // removes them.
    return { { "duration", duration }, { "type", type == MISS ? ATTACK : type },
        { "team_id", team.team["id"] }, { "players", players }, { "story", dice.oneOf(fitting) },
        { "names", { nameOf(active, passive), nameOf(passive, active), team.team["name"] } } };
}

/// One of a side: mostly somebody of this position.
Json someone(Dice& dice, const Side& side, const std::string& position)
{
    // A weighted draw: each player is listed as often as they have chances. The wanted position
    // counts six times, others once, and a keeper not at all unless a keeper is wanted. With four
    // defenders and six other outfield players, a defender is drawn in 24 of 30 cases. The result
    // is null if nobody can be drawn, for instance when only the keeper is left.
    std::vector<const Json*> players;
    for (const Json& player : side.players)
        for (int i = 0; i < (player["player_type"] == position      ? 6
                                : player["player_type"] == "keeper" ? 0
                                                                    : 1);
             ++i)
            players.push_back(&player);
    return players.empty() ? Json(nullptr) : *dice.oneOf(players);
}

// `second` is on the game's clock and counts from the start of the segment, not of the match. A
// move is closed and has no countdown by default; buildUp changes both for the attack that a card
// can still decide. The centre spot, 0/0, goes out as 1/1.
Json move(double second, const Side& attacker, const Side& defender, int x, int y, const std::string& type,
    Json events = Json::array())
{
    // The game takes 0 for no position.
    return { { "position", { { "x", x ? x : 1 }, { "y", y ? y : 1 } } }, { "move_type", type },
        { "events", events }, { "ingame_segment_time", second }, { "attacker_team_id", attacker.team["id"] },
        { "defender_team_id", defender.team["id"] }, { "has_countdown", false }, { "is_terminating", true } };
}

/// A foul and what the referee makes of it. It is noted in the match's "incidents"; who has to go is gone.
Json incident(Json& match, Dice& dice, Side& guilty, Side& victim)
{
    // Both are copies, so they stay usable below after the record of one of them has been erased
    // from its side.
    const Json player = someone(dice, guilty, "defender"), other = someone(dice, victim, "offender");
    const int fate = dice.between(1, 100);
    // Out of 100: 50 plain fouls, 35 yellow cards, 5 red cards and 10 injuries.
    EventType type = fate <= 50 ? FOUL : fate <= 85 ? YELLOW : fate <= 90 ? RED : INJURY;
    // Looks for an earlier yellow card of the same player in this match. That is why "incidents"
    // must be searched before the new one is added.
    const auto isBooked
        = [&](const Json& noted) { return noted["player_id"] == player["id"] && noted["type"] == YELLOW; };
    if (type == YELLOW && std::any_of(match["incidents"].begin(), match["incidents"].end(), isBooked))
        type = YELLOW_RED;
    // A plain foul leaves no trace in "incidents". An injury is noted for the victim and their
    // team, a card for the guilty one. A first yellow card is noted but the player stays; after a
    // second yellow, a red or an injury the player is taken out of the side.
    if (type != FOUL) {
        Side& side = type == INJURY ? victim : guilty;
        const Json id = (type == INJURY ? other : player)["id"];
        match["incidents"].push_back(
            { { "type", type }, { "player_id", id }, { "team_id", side.team["id"] } });
        if (type != YELLOW)
            side.players.erase(id.get<std::string>());
    }
    // The guilty one acts (%1) and the victim is acted upon (%2), for injuries too. The names are
    // already stored in the event, so the text can still name both after "active" is erased below.
    Json told = event(dice, type, 3, guilty, player, other);
    if (type == INJURY) { // shown with the face and the emblem of who is hurt
        told["team_id"] = victim.team["id"];
        told["players"].erase("active");
    }
    return told;
}

// The sides are taken by value because incident() erases players from them. Whoever is sent off or
// hurt here can't appear in the attack that ends this segment, while the caller's sides stay
// unchanged.
Json buildUp(Json& match, int n, Dice& dice, Side home, Side guest)
{
    // The share of the midfield decides who attacks: 60 against 40 gives the home team 600 of 1000
    // rolls. The lower bound of 1 avoids a division by zero; if both are 0, the guests attack.
    const bool isHome
        = dice.between(0, 999) < 1000 * home.midfield / std::max(1., home.midfield + guest.midfield);
    Side &attacker = isHome ? home : guest, &defender = isHome ? guest : home;
    // The home team plays towards positive x, the guests towards negative x. chance() uses the
    // same directions.
    const int forward = isHome ? 1 : -1;
    Json moves = Json::array();
    // Only segments 0 and 8 open a half. The first tells the start of the match, the other the
    // second half.
    if (n % (2 * ATTACKS) == 0)
        moves.push_back(
            move(0, attacker, defender, 0, 0, "kick_off", { event(dice, n ? BREAK_END : START, 2, home) }));
    for (const int second : { 90, 240, 400 })
        moves.push_back(
            move(second, attacker, defender, dice.between(-60, 60), dice.between(-70, 70), "pass"));
    // Either team can commit the foul, also the one that attacks. The harder it plays, the
    // likelier: with a hardness of 50 it is 20 + 12 = 32 percent, as the division drops the rest.
    Side &guilty = dice.between(0, 1) ? home : guest, &victim = &guilty == &home ? guest : home;
    // The foul belongs to the last pass, at second 400, so it has to be added before the attack
    // becomes the last move.
    if (dice.between(1, 100) <= 20 + guilty.team["hardness"].get<int>() / 4)
        moves.back()["events"].push_back(incident(match, dice, guilty, victim));

    // Each of these needs an ATTACK story with the same name in STORIES. Cards are compared with
    // them as well, through "move_type".
    static const std::vector<std::string> attacks { "run", "cross", "corner", "free_kick" };
    const std::string& type = dice.oneOf(attacks);
    // This has to stay the last move, with the attack as its first event: chance() reads the
    // attacking team, the kind of attack and the player who began it from exactly there.
    moves.push_back(move(570, attacker, defender, 70 * forward, dice.between(-60, 60), type,
        { event(dice, ATTACK, 7, attacker, someone(dice, attacker, "offender"),
            someone(dice, defender, "defender"), type) }));
    // Marks the attack as undecided, so that the game counts down to an action card. toldHalves
    // withdraws the countdown from a team that has no card to play.
    moves.back()["has_countdown"] = true;
    moves.back()["is_terminating"] = false;
    return moves;
}

// Decides the attack that the previous segment left open. It must run before its own segment is
// added, because it takes the attack from the last segment in the match. Goals are written to the
// match right here; the moves are returned for playOn to store.
Json chance(Json& match, int n, Dice& dice, const Side& home, const Side& guest, int bonus)
{
    const Json attack = (*lastSegment(match))["moves"].back();
    const bool isHome = attack["attacker_team_id"] == home.team["id"];
    const Side &attacker = isHome ? home : guest, &defender = isHome ? guest : home;
    // The bonus closes a part of the gap to certainty, or takes away a part of the chance. Equal
    // teams start at .42: a bonus of 50 adds .58 * 50 / 150 and gives about .61, one of -50 takes
    // away .14 and leaves .28. The result may pass the limits of successOf, and stays between 0
    // and 1 as long as the bonus is within -150 to 150.
    double success = successOf(attacker.offense, defender.defense);
    success += bonus > 0 ? (1 - success) * bonus / 150. : success * bonus / 150.;
    const bool isGoal = dice.between(0, 999) < 1000 * success;

    // Who began the attack mostly ends it.
    const Json& first = attack["events"][0]["players"]["active"]["player_id"];
    // Two rolls in three keep the player from the build-up. If that player is no longer in the
    // side, value() gives null, and somebody else is drawn below, as in the third roll.
    const Json shooter
        = dice.between(0, 2) ? attacker.players.value(first.get<std::string>(), Json()) : Json();
    // Stays null if the side has no keeper. The event then has no passive player, and %2 becomes
    // empty in its text.
    Json keeper = nullptr;
    for (const Json& player : defender.players)
        if (player["player_type"] == "keeper")
            keeper = player;
    // A chance never opens a half, so the last one is the half being played. Its result counts
    // only the goals of that half.
    Json& half = match["halftimes_data"].back();
    if (isGoal) {
        Json& goals = half[isHome ? "home_result" : "guest_result"];
        goals = goals.get<int>() + 1;
    }
    Json moves = Json::array(
        { move(5, attacker, defender, isHome ? 98 : -98, dice.between(-15, 15), attack["move_type"],
            { event(dice, isGoal ? GOAL : MISS, 7, attacker,
                shooter.is_null() ? someone(dice, attacker, "offender") : shooter, keeper) }) });
    // The whistle follows the last attack of a half at second 75 of the segment. Segment 15 ends
    // the match, segment 7 leads to the break.
    if (endsHalf(n))
        moves.push_back(move(CHANCE_TAKES, attacker, defender, 0, 0, "whistle",
            { event(dice, n + 1 == SEGMENTS ? END : BREAK, 2, home) }));
    return moves;
}

/// Whether this team can play the card in that attack.
bool suits(const Card& card, const Json& attack, const std::string& teamId)
{
    // A card for attacks fits only while this team attacks, one for the defence only while the
    // other does. A card that lists no moves fits every kind of attack.
    return card.attacks == (attack["attacker_team_id"] == teamId)
        && (card.moves.empty() || std::ranges::any_of(card.moves, [&](const char* type) {
               return attack["move_type"] == type;
           }));
}

} // namespace

std::int64_t localbackend::segmentBegins(const Json& match, int n)
{
    // The half is capped at 1 so that n = SEGMENTS gives the end of the match: half 1 and attack
    // (16 - 8) / 2 = 4 make 20 + 110 + 100 = 230 seconds, the same as MATCH_LASTS. Segment 11 is
    // the chance of the second attack after the break: 20 + 110 + 25 + 15 = 170.
    const int half = std::min(1, n / (2 * ATTACKS)), attack = (n - half * 2 * ATTACKS) / 2;
    return match["start_timestamp"].get<std::int64_t>() + COMPARISON + half * (HALF_LASTS + PAUSE)
        + attack * (BUILD_UP + CHANCE) + n % 2 * BUILD_UP;
}

int localbackend::segmentsOf(const Json& match)
{
    // The count is also the number of the next segment, and playOn relies on that.
    int count = 0;
    for (const Json& half : match["halftimes_data"])
        count += int(half["halftime_segments_data"].size());
    return count;
}

Json* localbackend::lastSegment(Json& match)
{
    Json& halves = match["halftimes_data"];
    // A half never stays empty, as playOn adds its first segment right after the half itself, so
    // back() is valid here. The pointer leads into the match and may dangle once another segment
    // or half is added.
    return halves.empty() ? nullptr : &halves.back()["halftime_segments_data"].back();
}

double localbackend::successOf(double offense, double defense)
{
    // Equal teams score with .42. 80 against 40 would give .84 and is cut to .75, 10 against 60
    // would give .07 and is raised to .1, so no line-up makes an attack hopeless or certain. A
    // defence below 1 counts as 1, which avoids a division by zero.
    return std::clamp(.42 * offense / std::max(1., defense), .1, .75);
}

// Whoever calls this has to stop at SEGMENTS: one more call would open a third half. The bonus
// matters only when the next segment is a chance; a build-up ignores it.
void localbackend::playOn(Json& match, const Side& home, const Side& guest, int bonus)
{
    const int n = segmentsOf(match);
    // Match id and segment number together name the segment. The dice are made from the same id,
    // so each segment has its own.
    const std::string id = match["id"].get<std::string>() + "." + std::to_string(n);
    Dice dice(id);
    const bool isChance = n % 2;
    // The moves come first, because chance() needs the build-up to be the last segment still. A
    // new half is added next, so that the segment has a place to go.
    const Json moves
        = isChance ? chance(match, n, dice, home, guest, bonus) : buildUp(match, n, dice, home, guest);
    if (n % (2 * ATTACKS) == 0)
        match["halftimes_data"].push_back({ { "id", id + "half" }, { "number", n ? 2 : 1 },
            { "home_result", 0 }, { "guest_result", 0 }, { "start_timestamp", segmentBegins(match, n) },
            { "halftime_segments_data", Json::array() } });
    // Start and duration are real seconds, "ingame_duration" is on the game's clock: 600 for a
    // build-up, 75 for a chance, and 76 for one that ends a half, as its whistle comes at second
    // 75.
    match["halftimes_data"].back()["halftime_segments_data"].push_back({ { "id", id },
        { "type", isChance ? "halftime_segment_chance" : "halftime_segment_flow" },
        { "start_timestamp", segmentBegins(match, n) }, { "duration", isChance ? CHANCE : BUILD_UP },
        // The whistle comes in minute 45 or 90, and within the segment.
        { "ingame_duration", isChance ? CHANCE_TAKES + endsHalf(n) : BUILD_UP_TAKES }, { "moves", moves } });
}

Json localbackend::toldHalves(
    const Json& match, const std::string& teamId, const std::string& language, std::int64_t second)
{
    const size_t index = languageIndex(language);
    // The cards this team chose for the match; a team without any gets an empty list and so never
    // sees a countdown for them.
    const Json cards = match["cards"].value(teamId, Json::array());
    const char* ownCard
        = match["home_team_id"] == teamId ? "home_team_action_card" : "guest_team_action_card";
    // A copy: the stories and names erased below stay in the kept match, where the other team, or
    // another language, still needs them.
    Json halves = match["halftimes_data"];
    for (Json& half : halves) {
        for (Json& segment : half["halftime_segments_data"]) {
            // A segment is over in the very second in which the next may begin, hence the >= here
            // and for the half.
            segment["is_finished"]
                = second >= segment["start_timestamp"].get<std::int64_t>() + segment["duration"].get<int>();
            for (Json& move : segment["moves"]) {
                // Nobody counts down to a card that can't be played.
                if (!segment.contains(ownCard) && !std::ranges::any_of(cards, [&](const std::string& card) {
                        return suits(cardOf(card), move, teamId);
                    }))
                    move["has_countdown"] = false;
                for (Json& event : move["events"]) {
                    const Story& story = STORIES[event["story"].get<int>()];
                    event["headline"]
                        = told(story.headlines[index], event["names"], [](auto name) { return name; });
                    // The game shows this one as HTML, and names come from players.
                    event["intro"] = told(story.texts[index], event["names"], escaped);
                    event["message"] = "";
                    event.erase("story");
                    event.erase("names");
                }
            }
        }
        // The half's own start already includes the comparison and, for the second, the pause. A
        // first half that starts 20 seconds after the match's timestamp is finished at 120.
        half["is_finished"] = second >= half["start_timestamp"].get<std::int64_t>() + HALF_LASTS;
    }
    return halves;
}
