/*
 * Gives the module's startup one call that registers the match commands.
 */
#pragma once

class Core;

void registerMatchCommands(Core& core);
