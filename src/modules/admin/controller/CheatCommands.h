#pragma once

#include "runtime/mvc/Core.h"

/// The commands of the admin console. None does anything for a user who mayn't cheat.
void registerCheatCommands(Core& core);
