#pragma once

class Core;

/// Starts the help pages: their topics are loaded at once.
void registerHelpPages(Core& core);
