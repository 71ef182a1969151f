/*
 * Repeats a test's steps over several kinds of bad connection and checks that the game ends up
 * showing what the backend has stored. After the steps it lets all requests finish, writes the
 * club down as lines of text, reloads the game and writes it down again; both lists must hold the
 * same lines. Everything waits through one loop that also confirms popups, since an open one could
 * keep the game from coming to rest.
 */
#include "modules/BadLine.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/crafting/model/ActionCardInventoryProxy.h"
#include "common/crafting/model/LootItemInventoryProxy.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/FriendsProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "common/userdata/UserSettingsProxy.h"
#include "modules/asyncupdate/AsyncUpdateProxy.h"
#include "modules/bet/model/BetProxy.h"
#include "modules/gui/model/RewardProxy.h"
#include "modules/match/model/MatchScheduleProxy.h"
#include "modules/quests/model/QuestTaskProxy.h"
#include "modules/shop/model/InventoryProxy.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/team/model/TrainingInstanceProxy.h"
#include "modules/tournament/model/TournamentProxy.h"
#include "runtime/data/Json.h"
#include "runtime/locale/Texts.h"
#include "runtime/time/Background.h"
#include "runtime/time/Clock.h"

namespace {

/// A line for each member.
QStringList linesOf(const QString& name, const Ref<Object>& record)
{
    // Goes through the members that the type itself lists, so a new member is compared without a
    // change here. Without a record there are no lines.
    QStringList lines;
    if (record)
        for (const Member& member : record->type().members())
            if (member.name != "country" // told of footballers on the market alone, and shown nowhere
                && member.name != "injuriesData") // names the match while that is shown
                lines << name + " " + member.name + ": " + writeJson(member.read(*record));
    return lines;
}

QStringList namesOf(const Players& players)
{
    QStringList names;
    for (const auto& player : players)
        names << player->fullName();
    return names;
}

QStringList without(QStringList lines, const QStringList& others)
{
    // Takes away one line for each one in others, so repeated lines count: a, a without a leaves
    // a.
    for (const QString& line : others)
        lines.removeOne(line);
    return lines;
}

} // namespace

// In the lines with 2, 4, 1 seconds the rarer faults stand first: if the first fitting one
// decides, request 1 gets the last fault's 2 seconds, request 2 gets 4 and request 3 gets 1. The
// pattern of the last line fits paths whose part after the slash begins with a capital other than
// G, so team/CreateTeam is hit and team/GetTeam isn't.
const std::vector<BadLine::Line> BadLine::LINES {
    { "at once", {} },
    { "answers after 2, 4, 1 seconds",
        {
            { .times = -1, .every = 3, .answerDelay = 1000 },
            { .times = -1, .every = 2, .answerDelay = 4000 },
            { .times = -1, .answerDelay = 2000 },
        } },
    { "requests after 2, 4, 1 seconds",
        {
            { .times = -1, .every = 3, .delay = 1000 },
            { .times = -1, .every = 2, .delay = 4000 },
            { .times = -1, .delay = 2000 },
        } },
    { "answers after 12 seconds", { { .times = -1, .answerDelay = 12'000 } } },
    { "the answer to the first change is lost, and to every second after it",
        {
            { .kind = Fault::CUT_SHORT, .path = "*/[A-FH-Z]*" },
            { .kind = Fault::CUT_SHORT, .path = "*/[A-FH-Z]*", .times = -1, .every = 2 },
        } },
};

BadLine::BadLine(const std::string& world)
    : RunningGame(world)
{
}

BadLine::BadLine()
{
    // Failures are listened for only once the game has settled, so those during its start don't
    // count.
    enter();
    settle();
    listen({ CommunicatorDefines::INFO_REQUEST_FAILED });
}

// The steps run once for each line on the same backend, and nothing puts the club back in between,
// so they must work on what the previous run left. After a failure the remaining lines are left
// out.
void BadLine::play(const std::function<void()>& steps)
{
    for (const Line& line : LINES) {
        SCOPED_TRACE(line.name);
        take(line);
        steps();
        compareWithFreshStart();
        if (HasFailure())
            return;
    }
}

// The faults stay in force until settle() has the backend behave again.
void BadLine::take(const Line& line)
{
    for (const Fault& fault : line.faults)
        backend.misbehave(fault);
}

// The order matters: requests have to finish and due changes have to pass before the club is
// written down, or the reload would show a newer state. The failed requests are checked before the
// reload, which starts listening anew.
void BadLine::compareWithFreshStart()
{
    settle();
    passWhatIsDue();
    EXPECT_FALSE(heard.contains("INFO_REQUEST_FAILED")) << "the player is asked to reload";
    waitFor([&] { return core()->proxy<RewardProxy>()->getPendingRewards()->isEmpty(); });
    wait(2000); // until the HUD has counted them
    const QStringList shown = club();
    restart();
    const QStringList started = club();
    // The order of the lines doesn't matter. The two differences have no line in common, so they
    // are equal only if both are empty, and a failure prints just the lines that differ.
    EXPECT_EQ(without(shown, started), without(started, shown));
}

void BadLine::waitFor(const std::function<bool()>& condition)
{
    // All in milliseconds: the condition is checked ten times a second, popups are confirmed once
    // a second, beginning at once, and after ten minutes the wait is given up with the tree of
    // what is shown.
    constexpr int STEP = 100, REACTION = 1000, LONGEST = 600'000;
    for (int waited = 0; !condition(); waited += STEP) {
        if (waited % REACTION == 0)
            confirmMessages();
        if (waited >= LONGEST)
            throw Error("the game doesn't come to rest: " + player.tree());
        wait(STEP);
    }
}

/// Such as that the connection is lost, or that a quest is done, whose reward waits for that.
void BadLine::confirmMessages()
{
    // A popup that can also be cancelled asks for a decision, which is left to the test's steps.
    if (player.has("GenericPopup/btnOk") && !player.has("GenericPopup/btnCancel"))
        player.tap("GenericPopup/btnOk");
    if (player.has("QuestRewardPopup"))
        player.tap("QuestRewardPopup/btnClose");
}

/// Lets all answers come, also those to what is sent because of others.
void BadLine::settle()
{
    // The poll for events is under way nearly all the time, so the game counts as quiet when
    // nothing else is awaited and the message about reconnecting is gone.
    const auto isQuiet = [&] {
        const auto polls
            = core()->proxy<CommunicatorRequestProxy>()->underWay(CommunicatorApiDefines::GET_ASYNC_EVENTS);
        return background::Awaited::count() <= int(polls.size()) // late ones never end
            && text("message") != _("Verbindung wird wiederhergestellt");
    };
    waitFor(isQuiet);
    // Only after the first quiet, so that the requests of the steps meet the faults to their end.
    // The ping then goes over a good line, and quiet is needed again because the events it brings
    // may lead to further requests.
    backend.behave();
    bool isAnswered = false;
    core()->proxy<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>("game/Ping"), Handler([&] { isAnswered = true; })); // brings the last events
    waitFor([&] { return isAnswered && isQuiet(); });
}

/// Players rest, buildings produce and matches begin by themselves: not while the game starts anew.
void BadLine::passWhatIsDue()
{
    constexpr int LONGEST_START = 10'000;
    // What lies in the past isn't soon: at 50,000 a match at 55,000 is due, but one at 49,000 has
    // begun already and would otherwise keep the loop going. For the next update a past time
    // counts too, as it is still to be fetched.
    const auto isDue = [&] {
        const double now = core()->proxy<SuperTimerProxy>()->serverTime(), end = now + LONGEST_START;
        const auto isSoon = [=](double time) { return time > now && time < end; };
        const auto match
            = core()->proxy<MatchScheduleProxy>()->getNextMatchByTeam(core()->proxy<TeamProxy>()->myTeam());
        return core()->proxy<AsyncUpdateProxy>()->nextTime() < end || (match && isSoon(match->startTimestamp))
            || std::ranges::any_of(
                core()->proxy<GridItemInstanceProxy>()->getAllItemInstances(), [&](const auto& piece) {
                    return piece->stateInstance && isSoon(piece->stateInstance->endTime);
                });
    };
    // Asks again after each wait, since what has just happened may bring the next thing.
    while (isDue()) {
        wait(LONGEST_START);
        settle();
    }
}

void BadLine::restart()
{
    core()->send(MainDefines::CMD_HANDLE_APPLICATION_RELOAD);
    // The grounds must be there before settling, as the game may be quiet for a moment while it is
    // still loading.
    waitFor([&] { return hasGrounds(); });
    settle();
    listen({ CommunicatorDefines::INFO_REQUEST_FAILED });
}

// Writes down the club as the game has it: the data of the proxies and the texts on the HUD. Each
// line names what it is about, so that it can be compared without its neighbours.
QStringList BadLine::club()
{
    const auto user = core()->proxy<UserDataProxy>()->myUser();
    const auto team = core()->proxy<TeamProxy>()->myTeam();
    QStringList lines = linesOf("user", user) + linesOf("team", team)
        + QStringList("settings " + writeJson(core()->proxy<UserSettingsProxy>()->data()));
    // Taken from the screen, so a HUD that missed a change is noticed even if the data is right.
    for (const char* shown : { "standardMoney", "premiumMoney", "contracts", "GuiModule/level",
             "levelProgress", "newsCounter/counter" })
        lines << QString("the HUD shows ") + shown + " " + text(shown);
    if (team) {
        // injuriesData is left out of the members' lines, so its time gets a line here. The format
        // 'f' without decimals writes all digits, where the default would round a large time to
        // six.
        for (const auto& player : *team->members)
            lines << linesOf(player->fullName(), player)
                  << QString("%1 is fit at %2")
                         .arg(player->fullName())
                         .arg(player->injuriesData ? player->injuriesData->time : 0, 0, 'f', 0);
        for (const auto& zone : *core()->proxy<LineUpProxy>()->getLineupByTeam(team)->zoneInstances)
            lines << "line-up " + zone->zone->id + ": " + namesOf(*zone->players).join(", ");
    }
    for (const auto& run : core()->proxy<TrainingInstanceProxy>()->getTrainingInstancesByTeam(team))
        lines << "training " + run->training->id + ": " + namesOf(*run->players).join(", ");
    // Pieces without an item are passed over.
    for (const auto& piece : core()->proxy<GridItemInstanceProxy>()->getAllItemInstances())
        if (piece->item)
            lines << QString("%1 at %2, %3 %4 %5")
                         .arg(piece->item->id)
                         .arg(piece->position.x)
                         .arg(piece->position.y)
                         .arg(piece->orientation,
                             piece->stateInstance ? piece->stateInstance->state->name : "");
    for (const auto& entry : *core()->proxy<InventoryProxy>()->getInventory())
        lines << "stock " + QString::number(entry->count) + " " + entry->item->id;
    for (const auto& entry : *core()->proxy<ActionCardInventoryProxy>()->getActionCardInventory())
        lines << "cards " + QString::number(entry->count) + " " + entry->actionCard->id;
    for (const auto& entry : *core()->proxy<LootItemInventoryProxy>()->getLootInventory())
        lines << "loot " + QString::number(entry->count) + " " + entry->lootItem->id;
    const auto quests = core()->proxy<QuestTaskProxy>()->getActiveQuests();
    for (const auto& quest : *quests)
        for (const auto& task : *quest->taskInstances)
            lines << QString("quest %1, task %2: %3%4%5")
                         .arg(task->questId, task->taskId)
                         .arg(task->currentAmount)
                         .arg(task->isTaskFinished ? " finished" : "", task->isQuestViewed ? " seen" : "");
    // Bets are looked up by the teams of friends; a friend whose team has no bet adds no line.
    for (const auto& someone : *core()->proxy<FriendsProxy>()->getAllFriends())
        if (const auto bet = core()->proxy<BetProxy>()->getBetByParticipatingTeam(
                core()->proxy<TeamProxy>()->getTeamById(someone->teamId)))
            lines << "bet " + bet->toString();
    if (const auto season = core()->proxy<TournamentProxy>()->getNextTournament())
        lines << "season " + season->id;
    if (const auto match = core()->proxy<MatchScheduleProxy>()->getNextMatchByTeam(team))
        lines << "match " + match->id + " with " + writeJson(match->actioncards);
    return lines;
}
