#pragma once

#include "runtime/app/Driver.h"

/// Lets the player follow the steps that concern this game: "enter", "send" and "event", see `tools/look
/// --help`.
void addGameSteps(Driver& player);
