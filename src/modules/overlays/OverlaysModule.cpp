/*
 * Starts the overlays: three mediators of the same class, told apart by name, each with a layer of
 * its own in the module. The startup notification has to carry the module as its body, since
 * layers and container are taken from it.
 */
#include "modules/overlays/OverlaysModule.h"

#include "modules/overlays/view/ItemInstanceOverlayMediator.h"

namespace {

class OverlaysModuleStartupCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        using namespace OverlaysDefines;
        const auto module = notification.bodyAs<OverlaysModule>();
        const auto icons = make<gpu::Sprite>();
        module->container->add(icons);
        for (const char* name :
            { META_ICON_MEDIATOR_NAME, ITEM_INSTANCE_BUILDING_MEDIATOR_NAME, GIRD_ACTION_MEDIATOR_NAME }) {
            const auto layer = make<Sprite>();
            module->add(layer);
            // Compared as text, not as pointers. The other two mediators get no GPU container.
            core()->registerMediator(make<ItemInstanceOverlayMediator>(
                name, layer, name == QString(META_ICON_MEDIATOR_NAME) ? icons : nullptr));
        }
    }
};

} // namespace

const Class* OverlaysModule::getStartupCommand() const { return &Class::of<OverlaysModuleStartupCommand>(); }
