#pragma once

#include <utility>

/// By how much popups are enlarged on a stage of that height.
inline double getPopupScale(int /*width*/, int height)
{
    for (const auto& [above, scale] :
        { std::pair { 1400, 2.0 }, { 1000, 1.4 }, { 850, 1.2 }, { 700, 1.0 }, { 400, 0.7 } })
        if (height > above)
            return scale;
    return 0.95;
}
