/*
 * Turns notifications about matches into calls on the proxies. The commands keep no state: they
 * find the proxies they need when they run, and pass the work on or, in some cases, tell the
 * player why it can't be done. Two tables tie them to their triggers, one for the game's own
 * notifications and one for server events, and registerMatchCommands() registers both. Where a
 * single proxy method does the whole job, an alias of Calls or TakesEvent takes the place of a
 * class.
 */
#include "modules/match/controller/MatchCommands.h"

#include "common/communicator2/TakesEvent.h"
#include "common/crafting/model/ActionCardProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/main/util/StringUtils.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/MatchProxy.h"
#include "modules/match/model/MatchResultProxy.h"
#include "modules/match/model/MatchScheduleProxy.h"
#include "modules/match/model/MatchSimulationProxy.h"
#include "modules/popups/Messages.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/locale/Texts.h"
#include "runtime/mvc/Core.h"

namespace {

class CreateMatchCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto user = notification.bodyAs<UserDataVO>();
        // scheduleMatch() works with a team id, so a user without one ends in a message with the
        // name put in for %1$s.
        if (user->teamId.isEmpty())
            tellPlayer(*this,
                StringUtils::replace(_("%1$s has not funded a team yet. Try again later"), { user->name }));
        else
            find<MatchScheduleProxy>()->scheduleMatch(user->teamId);
    }
};

class StartMatchCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto match = notification.bodyAs<MatchVO>();
        // The replay is started before the owners are asked for; they are announced with
        // INFO_MATCH_USERS_UPDATE.
        find<MatchSimulationProxy>()->startMatch(match);
        find<UserDataProxy>()->loadUsersByIds(match->owners(), MatchDefines::INFO_MATCH_USERS_UPDATE);
    }
};

/// Cards are for the next match of the team whose line-up was open, whatever club is visited meanwhile.
class ApplyActionCardsToMatchCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto choice = notification.bodyAs<MatchCardsVo>();
        const auto match = find<MatchScheduleProxy>()->getNextMatchByTeam(choice->team);
        // setActionCardsForNextMatch() throws without a match, so that case is told to the player
        // here.
        if (match)
            find<MatchProxy>()->setActionCardsForNextMatch(choice->actionCards, match);
        else
            tellPlayer(
                *this, _("There's no match scheduled. Action Cards can only be set for the next match"));
    }
};

class PlayActionCardInMatchCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto replay = find<MatchSimulationProxy>();
        const auto teams = find<TeamProxy>();
        const auto& matches = *replay->activeMatches();
        // Several matches can be active at once: the one whose teamA is the current team gets the
        // card, and if there is none, the first in the list.
        const auto shown = std::ranges::find_if(
            matches, [&](const auto& match) { return match->teamA == teams->currentTeam(); });
        const auto match = shown == matches.end() ? matches.at(0) : *shown;
        // Without a current segment the card is dropped, and the player gets no message.
        if (replay->getCurrentSegment(replay->getCurrentHalftime(match)))
            replay->playActionCard(notification.bodyAs<ActionCardVo>(), match, teams->myTeam());
    }
};

/// Somebody on either side has played a card.
class ActionCardPlayedCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const Value values = notification.bodyAs<EventVo>()->values;
        const auto card = find<ActionCardProxy>()->getActionCardById(readMember(values, "id").to<QString>());
        // A card that the proxy doesn't know is passed over, and no notification goes out.
        if (!card)
            return;
        // Set before the notification is sent, so that its receivers can tell the player's own
        // card from the opponent's.
        card->isMyCard = looselyEqual(readMember(values, "user_id"), find<UserDataProxy>()->myUser()->id);
        send(MatchDefines::INFO_ACTION_CARD_PLAYED, card);
    }
};

class GetPendingMatchesCommand : public Command {
public:
    void execute(const Notification&) override
    {
        // Asks for the own team's matches even while another club is visited.
        find<MatchScheduleProxy>()->loadSchedulesMatchesByTeam(find<TeamProxy>()->myTeam());
    }
};

using ConfirmMatchResultCommand = Calls<&MatchResultProxy::confirmResult>;
using HandleMatchScheduledCommand = TakesEvent<&MatchScheduleProxy::matchScheduled>;
using HandleMatchRewardsCommand = TakesEvent<&MatchResultProxy::addRawMatchRewards>;
using HandlePlayerSubstitutionCommand = TakesEvent<&MatchSimulationProxy::addRawSubstitutionEvent>;

// A new command of the game's own needs a row here; one for a server event belongs in EVENTS.
constexpr CommandRow COMMANDS[] {
    { MatchDefines::CMD_CREATE_MATCH, command<CreateMatchCommand> },
    { MatchDefines::CMD_START_MATCH, command<StartMatchCommand> },
    { MatchDefines::CMD_CONFIRM_MATCH_RESULT, command<ConfirmMatchResultCommand> },
    { MatchDefines::CMD_APPLY_ACTIONCARDS_TO_MATCH, command<ApplyActionCardsToMatchCommand> },
    { MatchDefines::CMD_PLAY_ACTION_CARD, command<PlayActionCardInMatchCommand> },
    { MatchDefines::CMD_GET_PENDING_MACTHES, command<GetPendingMatchesCommand> },
};

// A row holds the server's event, the notification it is turned into and the command that takes
// that notification.
constexpr EventRow EVENTS[] {
    { CommunicatorEventDefines::MATCH_SCHEDULED, MatchDefines::CMD_MATCH_SHEDULED,
        command<HandleMatchScheduledCommand> },
    { CommunicatorEventDefines::MATCH_REWARDS_RECEIVED, MatchDefines::CMD_HANDLE_MATCH_RESULT_AVAILABLE,
        command<HandleMatchRewardsCommand> },
    { CommunicatorEventDefines::PLAYER_SUBSTITUTION, MatchDefines::CMD_HANDLE_SUBSTITUTION,
        command<HandlePlayerSubstitutionCommand> },
    { CommunicatorEventDefines::ACTION_CARD_PLAYED, MatchDefines::CMD_ACTION_CARD_PLAYED,
        command<ActionCardPlayedCommand> },
};

} // namespace

void registerMatchCommands(Core& core)
{
    core.registerCommands(COMMANDS);
    registerServerEvents(core, EVENTS);
}
