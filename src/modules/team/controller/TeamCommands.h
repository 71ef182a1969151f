#pragma once

class Core;

/// Binds the commands of teams, players, line-ups, the market and trainings, and the server events that some
/// of them handle.
void registerTeamCommands(Core& core);
