#pragma once

class Core;

/// The main module's commands: errors without a way on, first times, the back key, the game's start, the
/// reconnect and the reload.
void registerMainCommands(Core& core);
void removeMainCommands(Core& core);
