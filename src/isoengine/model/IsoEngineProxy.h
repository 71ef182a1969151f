#pragma once

#include "isoengine/model/IIsoEngineObjectProxy.h"
#include "isoengine/model/IPositionValidator.h"
#include "isoengine/model/vo/IsoEngineConfigurationVO.h"
#include "runtime/mvc/Proxy.h"

class IsoEngineActionProxy;
class IsoEngineGridProxy;
class IsoEngineUnitProxy;

/// The engine's model: what stands where, and whether an object may stand where it is. It hands each object
/// to the proxy that keeps its kind.
class IsoEngineProxy : public Proxy {
public:
    static constexpr auto NAME = "IsoEngineProxy";
    static constexpr auto INFO_OPTIONS_CHANGED = "IsoEngineProxy::INFO_OPTIONS_CHANGED";
    /// Comes twice: without a body, then with the new grid.
    static constexpr auto INFO_GRID_SIZE_CHANGED = "IsoEngineProxy::INFO_GRID_SIZE_CHANGED";
    using Objects = std::vector<Ref<IsoEngineObjectVO>>;

    IsoEngineProxy()
        : Proxy(NAME)
    {
    }

    const Ref<IsoEngineConfigurationVO>& options() const { return m_options; }
    void setOptions(const Ref<IsoEngineConfigurationVO>& options);
    /// The rows of the grid, each cell with a value of `IsoEngineCellState`.
    const std::vector<std::vector<int>>& cellStatusMap() const;

    /// In the order in which they were added.
    const Objects& getAllObjects() const { return m_objects; }
    /// What stands on a cell from bottom to top, then the units there, then the object that is being carried
    /// over it.
    Objects getObjectsAt(int x, int y) const;

    void addObject(const Ref<IsoEngineObjectVO>& object);
    /// Unless it is forced, an error tells that something stands on the object, and all stays as it is.
    void removeObject(Ref<IsoEngineObjectVO> object, bool force);
    /// Off the cells and back onto them, while the object stays in the model.
    void removeObjectFromGrid(const Ref<IsoEngineObjectVO>& object, bool force);
    void addObjectToGrid(const Ref<IsoEngineObjectVO>& object);
    void clear();

    /// Whether an object that is off its cells may stand where it is. While it is dragged, the answer for
    /// each position is kept.
    bool isPositionValid(const Ref<IsoEngineObjectVO>& object);
    /// Adds a rule of the game, or none; or lets everything stand everywhere.
    void setPositionValidator(const Ref<IPositionValidator>& validator, bool allowsEverything = false);
    void clearValidationCache() { m_validPositions.clear(); }

protected:
    void onRegister() override;

private:
    IIsoEngineObjectProxy* keeperOf(const Ref<IsoEngineObjectVO>& object) const;

    Ref<IsoEngineConfigurationVO> m_options;
    Ref<IsoEngineGridProxy> m_grid;
    Ref<IsoEngineUnitProxy> m_units;
    Ref<IsoEngineActionProxy> m_action;
    std::vector<Ref<IIsoEngineObjectProxy>> m_keepers;
    Objects m_objects;

    Ref<IPositionValidator> m_validator;
    bool m_allowsEverything = false;
    QHash<std::pair<double, double>, bool> m_validPositions; // of the object that is dragged
};
