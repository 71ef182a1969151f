#include "modules/quests/model/vo/QuestVo.h"

void QuestTaskVo::describe(Description& d) { d.fields<QuestTaskVo>(); }
void QuestTaskInstanceVo::describe(Description& d) { d.fields<QuestTaskInstanceVo>(); }
void QuestVo::describe(Description& d) { d.fields<QuestVo>(); }

bool QuestVo::asksForTeam() const
{
    const auto first = taskInstances->at(0);
    return first && first->questTask && first->questTask->action == QuestTaskVo::CREATED_TEAM;
}
