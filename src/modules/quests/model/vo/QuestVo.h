#pragma once

#include "modules/gui/model/vo/SingleRewardVo.h"
#include "modules/quests/model/vo/NpcVo.h"

class QuestVo;

/// One of a quest's tasks: to do something so many times.
class QuestTaskVo : public Object {
public:
    /// The action of the task that a club is founded for.
    static constexpr auto CREATED_TEAM = "CreatedTeam";

    FIELDS_OF(QuestTaskVo)
    FIELD(QString, id);
    FIELD(QString, name); // without one it isn't listed
    FIELD(QString, successText);
    FIELD(double, amount) = 0;
    FIELD(QString, itemId);
    FIELD(QString, action); // that the backend counts

    static void describe(Description& d);
};

/// How far the player has come with a task.
class QuestTaskInstanceVo : public Object {
public:
    FIELDS_OF(QuestTaskInstanceVo)
    FIELD(int, currentAmount) = 0;
    FIELD(QString, id);
    FIELD(bool, isQuestFinished) = false;
    FIELD(bool, isTaskFinished) = false;
    FIELD(double, finishedTimestamp) = NAN; // of the program's own clock, ms
    FIELD(bool, isQuestViewed) = false; // the player has opened the quest
    FIELD(QString, questId);
    FIELD(QString, taskId);
    FIELD(QString, userId);
    Weak<QuestVo> quest;
    Ref<QuestTaskVo> questTask;

    static void describe(Description& d);
};

/// What a character asks of the player, and what it is worth.
class QuestVo : public Object {
public:
    FIELDS_OF(QuestVo)
    FIELD(QString, requiredPreviousQuestId); // shown once that one's end is confirmed
    FIELD(QString, uuid);
    FIELD(QString, id);
    FIELD(QString, name);
    FIELD(QString, description);
    FIELD(QString, successText);
    FIELD(bool, isOverlay) = false; // opens by itself
    FIELD(Ref<NpcVo>, npc);
    FIELD(Ref<List<Ref<QuestTaskVo>>>, tasks);
    FIELD(Ref<List<Ref<SingleRewardVo>>>, rewards); // none if there is none
    Ref<List<Ref<QuestTaskInstanceVo>>> taskInstances = make<List<Ref<QuestTaskInstanceVo>>>();
    FIELD(Ref<SoundVO>, startSound);
    FIELD(Ref<SoundVO>, finishSound);
    FIELD(int, premiumToSkip) = 0; // premium money; 0: it can't be skipped

    /// Founding a club has its own way on from here.
    bool asksForTeam() const;

    static void describe(Description& d);
};

/// The entry for the starter's offer among the quests.
class SpecialOfferVo : public Object {
public:
    explicit SpecialOfferVo(int bonusPercentage)
        : bonusPercentage(bonusPercentage)
    {
    }
    const int bonusPercentage;
};
