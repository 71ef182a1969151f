/*
 * Works out the camera's zoom limits from the device: the near one once, the far one anew at each
 * call.
 */
#include "isoengine/IsoEngineInternalDefines.h"

#include "runtime/device/Device.h"

#include <algorithm>

namespace IsoEngineInternalDefines {

double MAX_ZOOM_IN_FACTOR()
{
    static const double factor = Device::get().system.contains("ipad2", Qt::CaseInsensitive) ? 1 : 2;
    return factor;
}

double MAX_ZOOM_OUT_FACTOR()
{
    // A longer side of 1515 gives 0.5.
    const QSizeF screen = Device::get().screenSize();
    return std::max(screen.width(), screen.height()) / 3030;
}

} // namespace IsoEngineInternalDefines
