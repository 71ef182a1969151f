#pragma once

#include "common/communicator2/CommunicatorEventDefines.h"
#include "common/communicator2/CommunicatorEventProxy.h"
#include "runtime/mvc/CallsWith.h"
#include "runtime/mvc/Core.h"

/// A command that calls a method of a proxy with the values of a server event:
///
///     using UpdateGridCommand = TakesEvent<&GridDataProxy::updateGrid>;
template <auto METHOD> using TakesEvent = CallsWith<METHOD, &EventVo::values>;

/// Binds a command to a server event. Between them stands a notification, which others may send, too:
///
///     { CommunicatorEventDefines::GRID_UPDATED, CMD_HANDEL_GRID_UPDATE, command<UpdateGridCommand> }
struct EventRow {
    const char* event;
    const char* notification;
    const Class& (*command)();
};

/// A module's table of server events.
inline void registerServerEvents(Core& core, std::span<const EventRow> rows)
{
    for (const auto& [event, notification, command] : rows) {
        core.registerCommand(notification, &command());
        core.proxy<CommunicatorEventProxy>()->registerNotification(event, notification);
    }
}
