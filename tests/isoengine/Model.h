#pragma once

#include "isoengine/model/IsoEngineActionProxy.h"
#include "isoengine/model/IsoEngineGroupProxy.h"
#include "isoengine/model/IsoEngineItemInstanceProxy.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "isoengine/model/IsoEngineUnitProxy.h"
#include "support/Journal.h"

#include <gtest/gtest.h>

/// A kind of item with a footprint; it stands on the ground, or on the items named.
inline Ref<IsoEngineItemVO> itemKind(
    const QString& id, const QStringList& standsOn = {}, Pt bounds = { 1, 1, 1 })
{
    const auto item = make<IsoEngineItemVO>();
    item->id = item->name = id;
    item->bounds = bounds;
    item->mandatoryParentItemIds = standsOn;
    return item;
}

inline Ref<IsoEngineItemInstanceVO> instanceOf(const Ref<IsoEngineItemVO>& item, Pt position = {})
{
    const auto instance = make<IsoEngineItemInstanceVO>();
    instance->id = item->id;
    instance->item = item;
    instance->bounds = item->bounds;
    instance->position = position;
    return instance;
}

/// The engine's model without a view, with a grid of 10 x 10 cells around position (0, 0).
struct EngineModelTest : testing::Test {
    /// Writes down all that is told.
    struct ListeningCore : Core, Journal {
        void deliver(const Notification& notification) override
        {
            note(notification);
            Core::deliver(notification);
        }
    };

    EngineModelTest()
    {
        Core::install("engine", core);
        for (const Ref<Proxy>& proxy :
            std::initializer_list<Ref<Proxy>> { cells, grid, groups, units, instances, action, engine })
            core->registerProxy(proxy);
        grid->setGridSize(10, 10, { 5, 5 });
        core->heard.clear();
    }
    ~EngineModelTest() override { Core::remove("engine"); }

    /// The ids of what stands on a cell, bottom first; "-" where nothing has ever stood.
    QString at(int x, int y) const
    {
        const CellStack* stack = grid->getContentAt(x, y);
        QStringList ids;
        for (const auto& instance : stack ? *stack : CellStack())
            ids.append(instance->id);
        return stack ? ids.join(' ') : "-";
    }
    QStringList heard() { return std::exchange(core->heard, {}); }

    Ref<ListeningCore> core = make<ListeningCore>();
    Ref<IsoEngineCellProxy> cells = make<IsoEngineCellProxy>();
    Ref<IsoEngineGridProxy> grid = make<IsoEngineGridProxy>();
    Ref<IsoEngineGroupProxy> groups = make<IsoEngineGroupProxy>();
    Ref<IsoEngineUnitProxy> units = make<IsoEngineUnitProxy>();
    Ref<IsoEngineItemInstanceProxy> instances = make<IsoEngineItemInstanceProxy>();
    Ref<IsoEngineActionProxy> action = make<IsoEngineActionProxy>();
    Ref<IsoEngineProxy> engine = make<IsoEngineProxy>();
};
