#pragma once

#include "isoengine/model/IPositionValidator.h"
#include "runtime/mvc/Proxy.h"

/// What the player is doing on the grid: the one object that is being placed, moved or fitted, called the
/// ghost.
class IsoEngineActionProxy : public Proxy {
public:
    static constexpr auto NAME = "IsoEngineActionProxy";

    IsoEngineActionProxy()
        : Proxy(NAME)
    {
    }

    const Ref<IsoEngineObjectVO>& actionObject() const { return m_ghost; }
    /// The request that made the ghost.
    const Value& actionParams() const { return m_params; }

    /// Makes an object the ghost. One that stands on the grid is lifted off it; an error tells that it can't
    /// be, and then there is no ghost.
    void setActionObject(const Ref<IsoEngineObjectVO>& object, const Value& params, bool lift = true);
    /// Lets the ghost go where it is, or back where it came from, and onto the grid unless it is to stay off.
    void clearActionObject(bool keepOffGrid = false, bool revert = false);

    /// A name of `IsoEngineModes`, or any other one.
    const QString& actionMode() const { return m_mode; }
    void setActionMode(const QString& mode);

    /// To a local position. The members of a group come along.
    void moveObjectTo(const Ref<IsoEngineObjectVO>& object, QPointF target);
    void moveObjectBy(const Ref<IsoEngineObjectVO>& object, QPointF step);
    void setPositionSnapper(const Ref<IPositionSnapper>& snapper) { m_snapper = snapper; }
    /// Moves the object to where the snapper wants it, if there is one.
    void snapObjectPosition(const Ref<IsoEngineObjectVO>& object);

private:
    Ref<IsoEngineObjectVO> m_ghost;
    Value m_params;
    QPointF m_lastPosition; // where the ghost came from
    QString m_mode;
    Ref<IPositionSnapper> m_snapper;
};
