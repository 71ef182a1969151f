#include "modules/team/TeamModule.h"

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
        core->registerProxy(make<ClubProxy>());
        core->registerProxy(make<TeamProxy>());
        core->registerProxy(make<LineupValuesProxy>());
        core->registerProxy(make<PlayerProxy>());
        core->registerProxy(make<TransferMarketProxy>());
        core->registerProxy(make<TrainingProxy>());
        core->registerProxy(make<TrainingInstanceProxy>());
        registerTeamCommands(*core);
        find<TrainingProxy>()->loadTrainings();
        find<CountryProxy>()->fetchCountries();
    }
};

} // namespace

const Class* TeamModule::getStartupCommand() const { return &Class::of<TeamStartupCommand>(); }
