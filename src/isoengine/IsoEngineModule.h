#pragma once

#include "isoengine/view/IsoView.h"
#include "modulecore/ModuleCore.h"

/// The stadium's ground: what stands where, how it is shown, and how the player moves it. The game drives it
/// by the notifications of `IsoEngineDefines`.
class IsoEngineModule : public ModuleCore {
public:
    static constexpr auto NAME = "IsoEngine";

    /// Shows the engine in a container of the GPU tree.
    IsoEngineModule(const QString& name, const QString& key, const Ref<Container>& container);

    const Ref<IsoView> ui = make<IsoView>();

protected:
    const Class* getStartupCommand() const override;
    const Class* getCleanupCommand() const override;
};
