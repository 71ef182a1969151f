#pragma once

class Core;

/// Binds the commands of the grid, and the server events that some of them handle.
void registerGridCommands(Core& core);
