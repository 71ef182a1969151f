#pragma once

class Core;

/// Binds the commands that begin the placing of a new item.
void registerPlacingCommands(Core& core);
