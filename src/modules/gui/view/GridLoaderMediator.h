#pragma once

#include "modules/gui/view/ui/GridLoaderUi.h"
#include "runtime/mvc/Core.h"

/// Draws a curtain over the stadium while another club's grounds take its place, and sends the HUD away for
/// so long.
class GridLoaderMediator : public Mediator {
public:
    static constexpr auto NAME = "GridLoaderMediator";

    explicit GridLoaderMediator(const Value& module);

protected:
    void onRemove() override;

private:
    void close();
    void keepHudAway();
    void resize();
    void waitForFiles();
    void watchFiles();
    void opened();
    /// What `INFO_FADE_IN` calls.
    Core::Observer hudReturns() { return { this, &GridLoaderMediator::keepHudAway }; }

    Ref<GridLoaderUi> m_curtain; // while it is to be seen
};
