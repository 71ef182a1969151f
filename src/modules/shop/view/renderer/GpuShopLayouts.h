#pragma once

#include "runtime/core/Value.h"

/// How the shop's cards are composed, for `GeneratedGpuUi`.
namespace GpuShopLayouts {

const Value& categoryTile(); // 600 x 626
const Value& itemCard(); // ShopDefines::ELEMENT_SIZE
const Value& packageCard(); // the same

} // namespace GpuShopLayouts
