#pragma once

#include <QHash>
#include <QString>

/// The notifications of the quests, and the actions that only the game itself can see.
namespace QuestDefines {

// News.
constexpr auto INFO_QUEST_TASKS_UPDATED
    = "QuestDefines::INFO_QUEST_TASKS_UPDATED"; // body: all QuestTaskInstanceVos
constexpr auto INFO_QUEST_FINISHED = "QuestDefines::INFO_QUEST_FINISHED"; // body: QuestVo
constexpr auto INFO_QUEST_TASK_INSTANCE_UPDATED
    = "QuestDefines::INFO_QUEST_TASK_INSTANCE_UPDATED"; // body: QuestTaskInstanceVo
constexpr auto INFO_QUEST_TASK_INSTANCE_FINISHED
    = "QuestDefines::INFO_QUEST_TASK_INSTANCE_FINISHED"; // body: QuestTaskInstanceVo
constexpr auto INFO_QUEST_DETAIL_REQUIRED
    = "QuestDefines::INFO_QUEST_DETAIL_REQUIRED"; // shows a quest. Body: QuestVo

// Server events, as commands. Body: the EventVo.
constexpr auto CMD_UPDATE_QUEST_TASK_INSTANCE = "QuestDefines::CMD_UPDATE_QUEST_TASK_INSTANCE";
constexpr auto CMD_QUEST_FINISHED = "QuestDefines::CMD_QUEST_FINISHED";
constexpr auto CMD_QUEST_UNLOCKED = "QuestDefines::CMD_QUEST_UNLOCKED";

// Commands. Body: QuestVo.
constexpr auto CMD_QUEST_VIEWED = "QuestDefines::CMD_QUEST_VIEWED";
constexpr auto CMD_CONFIRM_QUEST_FINISHED
    = "QuestDefines::CMD_CONFIRM_QUEST_FINISHED"; // pays the reward into the HUD
constexpr auto CMD_SKIP_QUEST = "QuestDefines::CMD_SKIP_QUEST";

/// Reports one of the actions below to the backend, which counts them. Body: the action.
constexpr auto CMD_TRACK_QUEST_ACTION = "QuestDefines::CMD_TRACK_QUEST_ACTION";
constexpr auto QUEST_FRONTEND_ACTION_ZOOM_IN = "ZoomIn";
constexpr auto QUEST_FRONTEND_ACTION_ZOOM_OUT = "ZoomOut";
constexpr auto VIEW_MATCHDAYS = "ViewMatchdaysOverview";
constexpr auto VIEW_LEAGUE = "ViewLeagueTable";
constexpr auto INVITE = "InviteFriend";
constexpr auto VIEW_TEAM = "ViewSquad";
constexpr auto QUEST_FRONTEND_ACTION_FULLSCREEN_IN = "FullscreenIn"; // of the game on a web page
constexpr auto QUEST_FRONTEND_ACTION_FULLSCREEN_OUT = "FullscreenOut";

/// Tokens of the attribution service by the uuid of the quest whose end they tell.
inline QHash<QString, QString> QUEST_FINSIHED_TRACKS_DICT;
constexpr auto QUEST_FIVE_UUID = "5243f8c0a8f9b7.61542765";

} // namespace QuestDefines
