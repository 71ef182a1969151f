#pragma once

class Core;

/// Binds the commands that do what players choose for an item.
void registerGridActionCommands(Core& core);
