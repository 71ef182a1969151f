#pragma once

#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "runtime/mvc/Mediator.h"

class IsoEngineObjectNotificationVO;
class IsoEngineProxy;
class IsoEngineUpgradeItemInstanceNotificationVO;

/// Turns the parts of a stadium towards the pitch, wherever they are dragged.
class StadionMediator : public Mediator {
public:
    static constexpr auto NAME = "StadionMediator";

    StadionMediator();

protected:
    void onRegister() override;

private:
    void placed(const Ref<IsoEngineObjectNotificationVO>& placing);
    void upgraded(const Ref<IsoEngineUpgradeItemInstanceNotificationVO>& upgrade);
    void turn(const Ref<IsoEngineObjectVO>& object);
    void turnWaiting();
    Ref<GameItemInstanceVO> baseBelow(const GameItemInstanceVO& element) const;

    Ref<IsoEngineProxy> m_engine;
    std::vector<Ref<GameItemInstanceVO>> m_waiting; // for what they stand on
};
