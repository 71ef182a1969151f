#pragma once

#include "isoengine/util/assets/QueueLoaders.h"
#include "runtime/core/Signal.h"
#include "runtime/gpu/Sprite.h"

/// The country around a club's grounds, which large grounds leave less of: four pictures that make one.
class GridEnvironmentUi : public Object {
public:
    /// Stays the same, whatever it shows.
    const Ref<gpu::Sprite>& displayObject() const { return m_container; }
    Signal<> environmentUpdatedSignal;

    /// For grounds of so many usable cells. Loads nothing that is shown already.
    void renderEnvironment(int gridWidth);
    void dispose();

private:
    QStringList files() const;
    void show();

    const Ref<gpu::Sprite> m_container = make<gpu::Sprite>();
    const Ref<IsoEngineQueueLoader> m_loader = make<IsoEngineQueueLoader>();
    int m_gridWidth = -1; // that it shows or loads the country of; -1: of none
};
