/*
 * Brings the team module up through one start-up command, whose class the module hands to its
 * base. The command fills the core in a fixed order: proxies, then commands and server events,
 * then mediators and popups, and last the first requests for trainings and countries.
 * PopupMediator must be in the core before it runs, since it is looked up and dereferenced at
 * once.
 */
#include "modules/team/TeamModule.h"

#include "modules/popups/view/PopupMediator.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/controller/TeamCommands.h"
#include "modules/team/model/CatalogueProxies.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/LineupValuesProxy.h"
#include "modules/team/model/PlayerProxy.h"
#include "modules/team/model/PlayerValuesProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/team/model/TrainingInstanceProxy.h"
#include "modules/team/model/TrainingProxy.h"
#include "modules/team/model/TransferMarketProxy.h"
#include "modules/team/view/ClubSelectionMediator.h"
#include "modules/team/view/PlayerLineupMediator.h"
#include "modules/team/view/PlayerSoldMediator.h"
#include "modules/team/view/TeamColorThemeMediator.h"
#include "modules/team/view/TeamCreationMediator.h"
#include "modules/team/view/TeamManagementMediator.h"
#include "modules/team/view/TrainingResultMediator.h"
#include "modules/team/view/TrainingSelectionMediator.h"

namespace {

class TeamStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        const auto core = this->core();
        // Some look up those before them.
        core->registerProxy(make<PlayerValuesProxy>());
        core->registerProxy(make<LineUpProxy>());
        core->registerProxy(make<CountryProxy>());
        // Its onRegister asks for the clubs, so the request proxy must be reachable by now. The
        // countries wait for the explicit call at the end of this method.
        core->registerProxy(make<ClubProxy>());
        core->registerProxy(make<TeamProxy>());
        core->registerProxy(make<LineupValuesProxy>());
        core->registerProxy(make<PlayerProxy>());
        core->registerProxy(make<TransferMarketProxy>());
        core->registerProxy(make<TrainingProxy>());
        core->registerProxy(make<TrainingInstanceProxy>());
        registerTeamCommands(*core);
        core->registerMediator(make<PlayerSoldMediator>());
        core->registerMediator(make<TeamColorThemeMediator>());
        mapPopups(*core->mediator<PopupMediator>());
        // Requested last, when the proxies, commands and mediators that may react to an answer are
        // in place.
        find<TrainingProxy>()->loadTrainings();
        find<CountryProxy>()->fetchCountries();
    }

private:
    // Ties each notification to the mediator class of its popup. Several may share a class: three
    // lead to team creation and two to team management, the transfer market among them.
    static void mapPopups(PopupMediator& popups)
    {
        popups.mapMediator<TeamCreationMediator>(TeamDefines::INFO_TEAM_CREATION_FAILED);
        popups.mapMediator<TeamCreationMediator>(TeamDefines::INFO_TEAM_EDIT_REQUIRED);
        popups.mapMediator<TeamCreationMediator>(TeamDefines::INFO_TEAM_CREATION_REQUIRED);
        popups.mapMediator<ClubSelectionMediator>(TeamDefines::INFO_CLUB_SELECTION_REQUIRED);
        popups.mapMediator<PlayerLineupMediator>(TeamDefines::INFO_LINEUP_CHANGE_REQUESTED);
        popups.mapMediator<TrainingSelectionMediator>(TeamDefines::INFO_ITEM_INSTANCE_TRAININGS_REQUIRED);
        popups.mapMediator<TrainingResultMediator>(TeamDefines::INFO_TRAINING_RESULT_AVAILABLE);
        popups.mapMediator<TeamManagementMediator>(TeamDefines::INFO_TEAM_MANAGEMENT_REQUESTED);
        popups.mapMediator<TeamManagementMediator>(TeamDefines::INFO_TRANSFERMARKET_REQUESTED);
    }
};

} // namespace

const Class* TeamModule::getStartupCommand() const { return &Class::of<TeamStartupCommand>(); }
