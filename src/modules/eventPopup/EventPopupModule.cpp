/*
 * Ties three notifications, for a new level, a promotion and a relegation, to the same mediator
 * class, by way of the PopupMediator that has to be registered before this startup runs.
 */
#include "modules/eventPopup/EventPopupModule.h"

#include "common/userdata/UserDataDefines.h"
#include "modules/eventPopup/view/LevelUpPopupMediator.h"
#include "modules/popups/view/PopupMediator.h"
#include "modules/tournament/TournamentDefines.h"

namespace {

class EventPopupStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        const auto popups = find<PopupMediator>();
        for (const char* event : { UserDataDefines::INFO_USER_LEVEL_UP, TournamentDefines::INFO_TEAM_PROMOTED,
                 TournamentDefines::INFO_TEAM_RELEGATED })
            popups->mapMediator<LevelUpPopupMediator>(event);
    }
};

} // namespace

const Class* EventPopupModule::getStartupCommand() const { return &Class::of<EventPopupStartupCommand>(); }
