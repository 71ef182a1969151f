#pragma once

#include "common/communicator2/Requests.h"
#include "runtime/mvc/CallsWith.h"

/// A command that calls a method of a proxy with the values of a server event:
///
///     using UpdateGridCommand = TakesEvent<&GridDataProxy::updateGrid>;
template <auto METHOD> using TakesEvent = CallsWith<METHOD, &EventVo::values>;
