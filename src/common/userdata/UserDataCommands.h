#pragma once

class Core;

/// Binds the commands of the user data, and the server events that some of them handle.
void registerUserDataCommands(Core& core);
