/*
 * Sets up and takes down the engine as a module core. The startup command registers the proxies,
 * then the mediators, then the commands, and at last reports that the engine is ready. The cleanup
 * command takes the layers away from the other end: commands, mediators, proxies. Whatever is
 * registered in one has to be removed in the other.
 */
#include "isoengine/IsoEngineModule.h"

#include "isoengine/IsoEngineDefines.h"
#include "isoengine/controller/EngineCommands.h"
#include "isoengine/model/IsoEngineGroupProxy.h"
#include "isoengine/model/IsoEngineItemInstanceProxy.h"
#include "isoengine/model/IsoEngineUnitProxy.h"
#include "isoengine/view/IsoEngineCellStateMediator.h"
#include "isoengine/view/IsoEngineGroupMediator.h"
#include "isoengine/view/IsoEngineUnitMediator.h"

namespace {

class IsoEngineStartupCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        // Each finds those before it.
        core()->registerProxy(make<IsoEngineCellProxy>());
        core()->registerProxy(make<IsoEngineGridProxy>());
        core()->registerProxy(make<IsoEngineGroupProxy>());
        core()->registerProxy(make<IsoEngineUnitProxy>());
        core()->registerProxy(make<IsoEngineItemInstanceProxy>());
        core()->registerProxy(make<IsoEngineActionProxy>());
        core()->registerProxy(make<IsoEngineProxy>());

        // The body must be the module itself, since two of the mediators below are built on its
        // ui.
        const auto view = notification.bodyAs<IsoEngineModule>()->ui;
        core()->registerMediator(make<IsoEngineMediator>(view));
        core()->registerMediator(make<IsoEngineCellStateMediator>(view));
        core()->registerMediator(make<IsoEngineGroupMediator>());
        core()->registerMediator(make<IsoEngineUnitMediator>());

        // Commands come after what they look up, so that a notification can't start one too early.
        for (const auto& commands :
            { interactionCommands(), sceneCommands(), groupCommands(), unitCommands() })
            core()->registerCommands(commands);
        send(IsoEngineDefines::INFO_INIT_ISO_ENGINE_MODULE_FINISHED);
    }
};

class IsoEngineCleanupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        // First, so that no notification starts a command whose proxies or mediators are already
        // gone.
        for (const auto& commands :
            { interactionCommands(), sceneCommands(), groupCommands(), unitCommands() })
            core()->removeCommands(commands);
        for (const char* name : { IsoEngineUnitMediator::NAME, IsoEngineGroupMediator::NAME,
                 IsoEngineCellStateMediator::NAME, IsoEngineMediator::NAME })
            core()->removeMediator(name);
        // The reverse of the order of registration, so each goes before those it could find at
        // startup.
        for (const char* name : { IsoEngineProxy::NAME, IsoEngineActionProxy::NAME,
                 IsoEngineItemInstanceProxy::NAME, IsoEngineUnitProxy::NAME, IsoEngineGroupProxy::NAME,
                 IsoEngineGridProxy::NAME, IsoEngineCellProxy::NAME })
            core()->removeProxy(name);
    }
};

} // namespace

IsoEngineModule::IsoEngineModule(const QString& name, const QString& key, const Ref<Container>& container)
    : ModuleCore(name, key)
{
    // ui comes from its initializer in the header and so exists before this body runs.
    container->add(ui->displayObject());
}

const Class* IsoEngineModule::getStartupCommand() const { return &Class::of<IsoEngineStartupCommand>(); }
const Class* IsoEngineModule::getCleanupCommand() const { return &Class::of<IsoEngineCleanupCommand>(); }
