#pragma once

#include "isoengine/model/IIsoEngineObjectProxy.h"
#include "isoengine/model/IsoEngineGridProxy.h"

class IsoEngineUnitProxy;

/// The items that are placed on the grid.
class IsoEngineItemInstanceProxy : public Proxy, public IIsoEngineObjectProxy {
public:
    static constexpr auto NAME = "IsoEngienItemInstanceProxy";
    using Instances = std::vector<Ref<IsoEngineItemInstanceVO>>;

    IsoEngineItemInstanceProxy()
        : Proxy(NAME)
    {
    }

    /// In the order in which they were added, as the other answers are.
    const Instances& getAllItemInstances() const { return m_instances; }
    Ref<IsoEngineItemInstanceVO> getItemInstanceById(const QString& id);
    Instances getInstancesOfItemId(const QString& itemId) const;
    Instances getInstancesOf(const IsoEngineItemVO& item) const { return getInstancesOfItemId(item.id); }

    bool isResponsibleFor(const Ref<IsoEngineObjectVO>& object) const override;
    void addObject(const Ref<IsoEngineObjectVO>& object) override;
    void removeObject(const Ref<IsoEngineObjectVO>& object, bool force) override;
    void addObjectToGrid(const Ref<IsoEngineObjectVO>& object) override;
    void removeObjectFromGrid(const Ref<IsoEngineObjectVO>& object, bool force) override;
    void clear() override;
    /// Its cells must take it, and no unit may be there. The grid's edges don't count.
    bool isPositionValid(const Ref<IsoEngineObjectVO>& object) override;

protected:
    void onRegister() override;

private:
    Ref<IsoEngineCellProxy> m_cells;
    Ref<IsoEngineGridProxy> m_grid;
    Ref<IsoEngineUnitProxy> m_units;
    Instances m_instances;
    QHash<QString, Ref<IsoEngineItemInstanceVO>> m_byId;
};
