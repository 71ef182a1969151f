/*
 * Everything here is set off by notifications, so the handlers are private and the sprites are
 * reached through the groups and members themselves.
 */
#pragma once

#include "isoengine/model/vo/IsoEngineObjectVO.h"
#include "runtime/mvc/Mediator.h"

class IsoEngineGridProxy;
class IsoEngineMediator;
class IsoEngineProxy;

/// Gives each group a sprite and keeps the sprites of its members in it.
class IsoEngineGroupMediator : public Mediator {
public:
    static constexpr auto NAME = "IsoEngineGroupMediator";

    IsoEngineGroupMediator();

protected:
    void onRegister() override;

private:
    using Group = Ref<IsoEngineItemInstanceGroupVO>;

    void addGroup(const Group& group);
    void removeGroup(const Group& group);
    void addObjectToGroup(const Ref<IsoEngineObjectVO>& member);
    void removeObjectFromGroup(const Ref<IsoEngineObjectVO>& member);
    void layoutGroup(const Group& group);

    // These three are empty until onRegister has run, and the handlers use them without a check.
    Ref<IsoEngineProxy> m_engine;
    Ref<IsoEngineGridProxy> m_grid;
    Ref<IsoEngineMediator> m_view;
};
