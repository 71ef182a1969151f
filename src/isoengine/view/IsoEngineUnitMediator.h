#pragma once

#include "isoengine/model/vo/IsoEngineUnitVO.h"
#include "runtime/mvc/Mediator.h"

/// Moves the units that are on their way, once a frame, and brings their sprites along.
class IsoEngineUnitMediator : public Mediator {
public:
    static constexpr auto NAME = "IsoEngineUnitMediator";

    IsoEngineUnitMediator();

protected:
    void onRemove() override;

private:
    void begin(const Ref<IsoEngineUnitVO>& unit);
    void end(const Ref<IsoEngineUnitVO>& unit);
    void moveAll();
    void placeSprite(const Ref<IsoEngineUnitVO>& unit) const;

    std::vector<Ref<IsoEngineUnitVO>> m_moving;
};
