#pragma once

#include "isoengine/IsoEngineModule.h"
#include "isoengine/model/vo/IsoEngineObjectVO.h"
#include "runtime/mvc/Mediator.h"

class IsoEngineProxy;

/// A club's grounds on 60 x 60 cells, to see the engine alone: several hundred objects, as `map.txt` shows
/// them.
///
/// What is tapped can be carried to another place, with all that stands on it. Hold it and move; let go to
/// put it down. Where it can't stand it goes back.
class Grounds : public Mediator {
public:
    static constexpr auto NAME = "Grounds";

    /// Shown in a container of the GPU tree, with pictures from a folder that the content tools have filled.
    static Ref<Grounds> show(const Ref<Container>& container, const QString& pictures);

    Grounds(const Ref<IsoEngineModule>& engine, const QString& pictures);

    const Ref<IsoEngineModule>& engine() const { return m_engine; }
    /// The uppermost object on a cell of the map; none where there isn't even ground.
    Ref<IsoEngineObjectVO> objectAt(int column, int row) const;

protected:
    void onRegister() override;

private:
    void build();
    void add(const Ref<IsoEngineObjectVO>& object, int column, int row);
    void tapped(const Value& objects);
    void pickUp(const Ref<IsoEngineObjectVO>& object);
    void release();

    const Ref<IsoEngineModule> m_engine;
    const QString m_pictures;
    Ref<IsoEngineProxy> m_model;
    Ref<IsoEngineItemInstanceGroupVO> m_carried; // none while a single object or nothing is carried
};
