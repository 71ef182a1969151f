/*
 * Starts the quests and ties them to the rest of the game. The startup command registers the
 * proxies and mediators, maps the two quest popups and connects notifications and server events
 * with commands. Most of these just pass their body on to `QuestTaskProxy`; the two for the end of
 * a quest also deal with its rewards, which are held when the quest finishes and collected when
 * the player confirms it.
 */
#include "modules/quests/QuestModule.h"

#include "common/adjustTracking/AdjustModule.h"
#include "common/communicator2/TakesEvent.h"
#include "modules/main/MainDefines.h"
#include "modules/popups/view/PopupMediator.h"
#include "modules/quests/QuestDefines.h"
#include "modules/quests/model/NpcProxy.h"
#include "modules/quests/model/QuestTaskProxy.h"
#include "modules/quests/view/QuestDetailMediator.h"
#include "modules/quests/view/QuestInfoMediator.h"
#include "modules/quests/view/QuestListMediator.h"
#include "modules/quests/view/QuestTrackingMediator.h"

namespace {

// `finishQuest` returns nothing for a quest that was told twice or that must be loaded first. In
// the second case the proxy holds the rewards itself once the quest has arrived, so they mustn't
// be held here as well.
class HandleQuestFinishedCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const Value id = readMember(notification.bodyAs<EventVo>()->values, "id");
        const auto quests = find<QuestTaskProxy>();
        if (const auto quest = quests->finishQuest(id.to<QString>()))
            quests->holdRewards(*quest);
    }
};

class ConfirmFinishedQuestCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto quest = notification.bodyAs<QuestVo>();
        // The quest leaves the pending ones first, which brings the quests that follow it into
        // view. Then each reward that was held when it finished is collected.
        find<QuestTaskProxy>()->closeFinishedQuest(quest);
        for (const auto& reward : elements<SingleRewardVo>(quest->rewards))
            find<RewardProxy>()->collectReward(reward);
    }
};

using HandleQuestTaskUpdateCommand = TakesEvent<&QuestTaskProxy::updateQuestTask>;
using HandleQuestUnlockCommand = Calls<&QuestTaskProxy::unlockQuest>;
using HandleQuestViewedCommand = CallsWith<&QuestTaskProxy::setQuestViewed, &QuestVo::taskInstances>;
using TrackQuestActionCommand = Calls<&QuestTaskProxy::trackQuestTaskAction>;
using SkipQuestCommand = Calls<&QuestTaskProxy::skipQuest>;

constexpr CommandRow COMMANDS[] {
    { QuestDefines::CMD_QUEST_VIEWED, command<HandleQuestViewedCommand> },
    { QuestDefines::CMD_TRACK_QUEST_ACTION, command<TrackQuestActionCommand> },
    { QuestDefines::CMD_SKIP_QUEST, command<SkipQuestCommand> },
    { QuestDefines::CMD_CONFIRM_QUEST_FINISHED, command<ConfirmFinishedQuestCommand> },
};

// Each row names a server event, the notification it becomes and the command that runs on it.
constexpr EventRow EVENTS[] {
    { CommunicatorEventDefines::QUEST_TASK_INSTANCE_UPDATED, QuestDefines::CMD_UPDATE_QUEST_TASK_INSTANCE,
        command<HandleQuestTaskUpdateCommand> },
    { CommunicatorEventDefines::QUEST_FINISHED, QuestDefines::CMD_QUEST_FINISHED,
        command<HandleQuestFinishedCommand> },
    { CommunicatorEventDefines::QUEST_UNLOCKED, QuestDefines::CMD_QUEST_UNLOCKED,
        command<HandleQuestUnlockCommand> },
};

class QuestStartupCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto characters = make<NpcProxy>();
        const auto quests = make<QuestTaskProxy>();
        // Entered before any quest can finish, as `trackFinish` looks the token up at that moment.
        if (MainDefines::USE_ADJUST)
            QuestDefines::QUEST_FINSIHED_TRACKS_DICT.insert(
                QuestDefines::QUEST_FIVE_UUID, AdjustDefines::FIRST_QUEST_FIVE_DONE_TRACK);
        // The characters come first: the quest proxy looks their proxy up in its `onRegister`.
        core()->registerProxy(characters);
        core()->registerProxy(quests);
        core()->registerMediator(make<QuestListMediator>(notification.bodyAs<QuestModule>()));
        core()->registerMediator(make<QuestTrackingMediator>());
        // The popup manager must have been registered before this command runs, as it is used
        // without a check.
        const auto popups = find<PopupMediator>();
        popups->mapMediator<QuestDetailMediator>(QuestDefines::INFO_QUEST_DETAIL_REQUIRED);
        popups->mapMediator<QuestInfoMediator>(QuestDefines::INFO_QUEST_FINISHED);
        core()->registerCommands(COMMANDS);
        registerServerEvents(*core(), EVENTS);
        // Quests look their characters up.
        characters->fetchNpcs(Handler(&*quests, &QuestTaskProxy::loadQuestTaskInstances));
    }
};

} // namespace

const Class* QuestModule::getStartupCommand() const { return &Class::of<QuestStartupCommand>(); }
