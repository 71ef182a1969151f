/*
 * Puts the grid's proxies, mediators and commands into the core when the module starts, and takes
 * the application mediator and the grid proxy out again on cleanup. The module itself only names
 * the two command classes; the work is in their execute methods.
 */
#include "common/griddata/GridDataModule.h"

#include "common/griddata/controller/GridCommands.h"
#include "common/griddata/controller/PlacingCommands.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/griddata/model/StateIconProxy.h"
#include "common/griddata/view/GridDataApplicationMediator.h"
#include "common/griddata/view/GridDataMetaIconMediator.h"
#include "common/griddata/view/GridEnvironmentMediator.h"
#include "common/griddata/view/PitchMediator.h"
#include "common/griddata/view/StadionMediator.h"
#include "isoengine/model/IsoEngineProxy.h"

namespace {

class GridDataStartupCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        // GridItemInstanceProxy looks up GridDataProxy in its onRegister, so GridDataProxy has to
        // be registered first.
        core()->registerProxy(make<GridDataProxy>());
        core()->registerProxy(make<GridItemInstanceProxy>());
        core()->registerProxy(make<StateIconProxy>());
        // The startup notification must carry the module as its body, as the application mediator
        // is made from it.
        core()->registerMediator(make<GridDataApplicationMediator>(notification.bodyAs<GridDataModule>()));
        core()->registerMediator(make<StadionMediator>());
        core()->registerMediator(make<PitchMediator>());
        core()->registerMediator(make<GridDataMetaIconMediator>());
        core()->registerMediator(make<GridEnvironmentMediator>());
        registerGridCommands(*core());
        registerPlacingCommands(*core());
        // Leaves the engine with an empty validator; an upgrade brings a GamePositionValidator of
        // its own in its notification.
        find<IsoEngineProxy>()->setPositionValidator({});
    }
};

class GridDataCleanupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        core()->removeMediator(GridDataApplicationMediator::NAME);
        core()->removeProxy(GridDataProxy::NAME);
    }
};

} // namespace

const Class* GridDataModule::getStartupCommand() const { return &Class::of<GridDataStartupCommand>(); }
const Class* GridDataModule::getCleanupCommand() const { return &Class::of<GridDataCleanupCommand>(); }
