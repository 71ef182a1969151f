#include "common/griddata/GridDataModule.h"

#include "common/griddata/controller/GridCommands.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/griddata/model/StateIconProxy.h"
#include "isoengine/model/IsoEngineProxy.h"

namespace {

class GridDataStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        core()->registerProxy(make<GridDataProxy>());
        core()->registerProxy(make<GridItemInstanceProxy>());
        core()->registerProxy(make<StateIconProxy>());
        registerGridCommands(*core());
        find<IsoEngineProxy>()->setPositionValidator({});
    }
};

class GridDataCleanupCommand : public Command {
public:
    void execute(const Notification&) override { core()->removeProxy(GridDataProxy::NAME); }
};

} // namespace

const Class* GridDataModule::getStartupCommand() const { return &Class::of<GridDataStartupCommand>(); }
const Class* GridDataModule::getCleanupCommand() const { return &Class::of<GridDataCleanupCommand>(); }
