#pragma once

#include "World.h"

namespace localbackend {

/// Gives a new player the grounds that the world has for the next one: neighbours have theirs, and everybody
/// after them begins alike.
void furnish(World&, Player&, std::int64_t second);

} // namespace localbackend
