#pragma once

#include "isoengine/ui/IsoEngineCellStateUi.h"
#include "isoengine/view/IsoView.h"
#include "runtime/mvc/Mediator.h"

class IsoEngineProxy;

/// Shows where something can be built for as long as an object is being placed or moved.
class IsoEngineCellStateMediator : public Mediator {
public:
    static constexpr auto NAME = "IsoEngineCellStateMediator";

    explicit IsoEngineCellStateMediator(const Ref<IsoView>& view);

protected:
    void onRegister() override;

private:
    void freeCellsChanged();
    void gridSizeChanged();
    void show(bool isShown);
    void refresh();

    const Ref<IsoEngineCellStateUi> m_overlay = make<IsoEngineCellStateUi>();
    Ref<IsoEngineProxy> m_engine;
    bool m_isShown = false;
    bool m_isStale
        = false; // drawn when it is next seen: while a grid is filled, the map changes with each object
};
