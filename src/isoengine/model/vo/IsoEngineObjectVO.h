#pragma once

#include "tessaly/geom/Pt.h"

#include <QStringList>

class IIsoEngineObjectUi;
class IsoEngineItemInstanceGroupVO;

/// Whatever can stand on the engine's grid. The engine changes positions and flags in place.
class IsoEngineObjectVO : public Object {
public:
    QString id;
    Pt position; // the cell of the footprint's corner with the smallest x and y, counted from the grid's
                 // origin
    Pt bounds; // footprint in cells, z the height
    std::optional<Pt> direction; // where a unit looks
    Weak<IsoEngineItemInstanceGroupVO> group; // that it belongs to
    Ref<IIsoEngineObjectUi> sprite; // which must not hold the object in turn
    bool isDragged = false; // it follows the finger
    bool isGhost = false; // it is being placed, moved or fitted
    bool unlocksArea = false; // its cells are shown as free while something is being placed

    /// The position counted from the corner of the object's group; without a group the position itself.
    Pt localPosition() const;

    bool covers(int x, int y) const
    {
        return position.x <= x && x < position.x + bounds.x && position.y <= y && y < position.y + bounds.y;
    }
    /// Calls with the x and y of each cell of the footprint, row by row, as long as the function says yes.
    /// Whether it always did.
    template <class Function> bool everyCell(Function function) const;
    template <class Function> void eachCell(Function function) const;

    QString toString() const override;
};

/// A kind of item. What may stand on what is told by the lists of parents.
class IsoEngineItemVO : public Object {
public:
    QString id;
    QString uuid; // by which the streets are known
    Pt bounds;
    QString name;
    QStringList tags;
    QStringList mandatoryParentItemIds; // with entries: it stands on one of these or of the optional ones
    QStringList optionalParentItemIds;
    double eventHorizonBonus = 0;
};

/// An item that has its place on the grid.
class IsoEngineItemInstanceVO : public IsoEngineObjectVO {
public:
    Ref<IsoEngineItemVO> item;
    std::vector<Ref<IsoEngineItemInstanceVO>> isInfluencedBy; // whose bonus it gets
};

/// Objects that move as one.
class IsoEngineItemInstanceGroupVO : public IsoEngineObjectVO {
public:
    std::vector<Ref<IsoEngineObjectVO>> objects;
};

inline Pt IsoEngineObjectVO::localPosition() const
{
    const auto owner = group.lock();
    if (!owner)
        return position;
    return { position.x - owner->position.x, position.y - owner->position.y, position.z - owner->position.z };
}

inline QString IsoEngineObjectVO::toString() const { return type().simpleName() + " " + id; }

template <class Function> bool IsoEngineObjectVO::everyCell(Function function) const
{
    const int left = int(position.x), top = int(position.y);
    const int right = left + int(bounds.x), bottom = top + int(bounds.y);
    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x)
            if (!function(x, y))
                return false;
    return true;
}

template <class Function> void IsoEngineObjectVO::eachCell(Function function) const
{
    everyCell([&](int x, int y) {
        function(x, y);
        return true;
    });
}
