#include "modules/quests/view/QuestTrackingMediator.h"

#include "common/userdata/UserDataDefines.h"
#include "isoengine/IsoEngineDefines.h"
#include "modules/klubMagazin/KlubMagazineDefines.h"
#include "modules/quests/QuestDefines.h"
#include "modules/quests/model/QuestTaskProxy.h"
#include "modules/team/TeamDefines.h"

namespace {

constexpr std::pair<const char*, const char*> ACTIONS[] {
    { IsoEngineDefines::INFO_ZOOM_IN, QuestDefines::QUEST_FRONTEND_ACTION_ZOOM_IN },
    { IsoEngineDefines::INFO_ZOOM_OUT, QuestDefines::QUEST_FRONTEND_ACTION_ZOOM_OUT },
    { UserDataDefines::INFO_FRIEND_INVITED, QuestDefines::INVITE },
    { KlubMagazineDefines::INFO_TOURNAMENT_STANDINGS_REQUIRED, QuestDefines::VIEW_LEAGUE },
    { KlubMagazineDefines::INFO_MATCH_DAYS_REQUIRED, QuestDefines::VIEW_MATCHDAYS },
    { TeamDefines::INFO_TEAM_MANAGEMENT_REQUESTED, QuestDefines::VIEW_TEAM },
};

} // namespace

QuestTrackingMediator::QuestTrackingMediator()
    : Mediator(NAME)
{
    for (const auto& [notification, action] : ACTIONS)
        hear(notification, { this, [this, action = action] { track(action); } });
    hear(IsoEngineDefines::INFO_VIEW_ZOOMED, { this, [this](bool isCloser) {
                                                  track(isCloser
                                                          ? QuestDefines::QUEST_FRONTEND_ACTION_ZOOM_IN
                                                          : QuestDefines::QUEST_FRONTEND_ACTION_ZOOM_OUT);
                                              } });
}

void QuestTrackingMediator::track(const QString& action) const
{
    if (find<QuestTaskProxy>()->getTasksByAction(action))
        send(QuestDefines::CMD_TRACK_QUEST_ACTION, action);
}
