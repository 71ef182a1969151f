#pragma once

#include "isoengine/model/IIsoEngineObjectProxy.h"
#include "isoengine/model/vo/IsoEngineUnitVO.h"
#include "runtime/mvc/Proxy.h"

/// The units that walk over the grid.
class IsoEngineUnitProxy : public Proxy, public IIsoEngineObjectProxy {
public:
    static constexpr auto NAME = "IsoEngineUnitProxy";
    using Units = std::vector<Ref<IsoEngineUnitVO>>;

    IsoEngineUnitProxy()
        : Proxy(NAME)
    {
    }

    /// The cell that a unit counts for.
    static QPoint cellOf(const IsoEngineUnitVO& unit);
    const Units& getAllUnits() const { return m_units; }
    bool isUnitPlaced(const Ref<IsoEngineUnitVO>& unit) const;
    Units getUnitsAt(int x, int y) const;

    /// Sends a unit along points that it reaches in so many milliseconds.
    void moveUnitOnPath(const Ref<IsoEngineUnitVO>& unit, const std::vector<Pt>& path, double duration);
    /// Brings a moving unit to where it is by now.
    void moveUnitInTime(const Ref<IsoEngineUnitVO>& unit);
    /// Ends a move where the unit is.
    void stopUnit(const Ref<IsoEngineUnitVO>& unit);

    bool isResponsibleFor(const Ref<IsoEngineObjectVO>& object) const override;
    void addObject(const Ref<IsoEngineObjectVO>& object) override;
    void removeObject(const Ref<IsoEngineObjectVO>& object, bool force) override;
    void addObjectToGrid(const Ref<IsoEngineObjectVO>&) override { }
    void removeObjectFromGrid(const Ref<IsoEngineObjectVO>&, bool) override { }
    void clear() override { m_units.clear(); }
    /// Only where nothing stands; other units don't count.
    bool isPositionValid(const Ref<IsoEngineObjectVO>& object) override;

private:
    Units m_units;
};
