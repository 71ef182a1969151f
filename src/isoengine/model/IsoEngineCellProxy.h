#pragma once

#include "isoengine/model/vo/IsoEngineGridVo.h"
#include "runtime/mvc/Proxy.h"

#include <span>

/// Which items may stand on which, and so in which order the items of a cell stand.
class IsoEngineCellProxy : public Proxy {
public:
    static constexpr auto NAME = "IsoEngineCellProxy";
    static constexpr auto STREET_UUID = "50bf74bdaa41e4.23697674";
    static constexpr auto STREET_FIXED_UUID = "5242e135a10915.27976129";
    static constexpr auto STREET_LINK_UUID = "5242de4c81ddd5.57406440";

    IsoEngineCellProxy()
        : Proxy(NAME)
    {
    }

    /// Whether the items of a stack, if there is one, can stand on each other once one has joined or left
    /// them. The position is for messages.
    bool validateGridCell(const CellStack* stack, int x, int y,
        const Ref<IsoEngineItemInstanceVO>& joining = {},
        const Ref<IsoEngineItemInstanceVO>& leaving = {}) const;
    /// The same for several items that move together. A fixed street doesn't mind them.
    bool validateGridCellMultiInstance(
        const CellStack* stack, int x, int y, const CellStack& joining, const CellStack& leaving = {}) const;

    /// Puts the items into an order in which they can stand on each other. They stay as they are if there is
    /// none.
    void sortItemInstances(CellStack& stack) const { sortCell(stack); }

private:
    static bool sortCell(std::span<Ref<IsoEngineItemInstanceVO>> stack, size_t from = 0);
    static bool checkItemInstancePositionRequirements(
        const IsoEngineItemInstanceVO& instance, const IsoEngineItemInstanceVO* below);
};
