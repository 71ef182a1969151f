#pragma once

#include "runtime/display/Container.h"

namespace gpu {

/// A container made for the GPU tree. Whoever is handed a view can tell by it which tree the view belongs to.
class Sprite : public Container { };

} // namespace gpu
