#pragma once

class Core;

/// Binds the commands of seasons and the server events that some of them handle.
void registerTournamentCommands(Core& core);
