/*
 * Turns group and unit notifications into calls on the group and unit proxies. Each command reads
 * its request from the body, looks the proxy up and passes the fields on, keeping no state. The
 * two tables at the end lead to these classes, and the module registers and removes them as a
 * whole, so a new row needs no change there.
 */
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/controller/EngineCommands.h"
#include "isoengine/model/IsoEngineGroupProxy.h"
#include "isoengine/model/IsoEngineUnitProxy.h"

using namespace IsoEngineDefines;

namespace {

using GroupRequest = IsoEngineItemInstanceGroupNotificationVO;

// Reads only the group from the request, so the sender has to make it beforehand.
class IsoEngineAddEmptyGroupCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        find<IsoEngineGroupProxy>()->addObject(notification.bodyAs<GroupRequest>()->group);
    }
};

class IsoEngineAddObjectToGroupCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto request = notification.bodyAs<GroupRequest>();
        find<IsoEngineGroupProxy>()->addObjectToGroup(request->object, request->groupId, request->autoCreate);
    }
};

class IsoEngineRemoveObjectFromGroupCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        // groupId isn't read: the proxy gets the object without being told its group.
        const auto request = notification.bodyAs<GroupRequest>();
        find<IsoEngineGroupProxy>()->removeObjectFromGroup(request->object, request->autoDestruct);
    }
};

class IsoEngineDissolveGroupCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto request = notification.bodyAs<GroupRequest>();
        const auto groups = find<IsoEngineGroupProxy>();
        // A given group wins over groupId, which is looked up only when group is null.
        groups->dissolveGroup(request->group ? request->group : groups->getGroupById(request->groupId));
    }
};

using UnitRequest = IsoEngineUnitNotificationVo;

class IsoEngineSetupUnitMoveCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto request = notification.bodyAs<UnitRequest>();
        find<IsoEngineUnitProxy>()->moveUnitOnPath(request->unit, request->path, request->duration);
    }
};

// Unlike its neighbours it takes the unit itself as the body, not a request around it.
class IsoEngineMoveUnitComannd : public Command {
public:
    void execute(const Notification& notification) override
    {
        find<IsoEngineUnitProxy>()->moveUnitInTime(notification.bodyAs<IsoEngineUnitVO>());
    }
};

class IsoEngineStopUnitCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        find<IsoEngineUnitProxy>()->stopUnit(notification.bodyAs<UnitRequest>()->unit);
    }
};

} // namespace

EngineCommands groupCommands()
{
    return {
        { CMD_ADD_GROUP, command<IsoEngineAddEmptyGroupCommand> },
        { CMD_ADD_OBJECT_TO_GROUP, command<IsoEngineAddObjectToGroupCommand> },
        { CMD_REMOVE_OBJECT_FROME_GROUP, command<IsoEngineRemoveObjectFromGroupCommand> },
        { CMD_DISSOLVE_GROUP, command<IsoEngineDissolveGroupCommand> },
    };
}

EngineCommands unitCommands()
{
    // The plain CMD_MOVE_UNIT is the one from IsoEngineDefines and brings path and duration; the
    // qualified one is internal and brings just the unit. Their texts differ, so the rows don't
    // clash, but a using for the internal namespace would make the plain name ambiguous.
    return {
        { CMD_MOVE_UNIT, command<IsoEngineSetupUnitMoveCommand> },
        { IsoEngineInternalDefines::CMD_MOVE_UNIT, command<IsoEngineMoveUnitComannd> },
        { CMD_STOP_UNIT, command<IsoEngineStopUnitCommand> },
    };
}
