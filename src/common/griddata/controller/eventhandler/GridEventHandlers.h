#pragma once

class Core;

/// Binds what the backend tells of the grid by itself. Most of it has a twin that the player causes, under
/// the same name.
void registerGridEventHandlers(Core& core);
