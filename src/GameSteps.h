#pragma once

#include "runtime/app/Driver.h"

/// Lets the player follow the steps that concern this game, such as "enter": see `tools/look --help`.
void addGameSteps(Driver& player);
