/*
 * Chooses the description of the device from the system's name on first use and keeps it for the
 * process. What is neither Windows nor an iPhone system counts as Android.
 */
#include "common/communicator2/HeaderInfoUtil.h"

#include "runtime/device/Device.h"

#include <QRegularExpression>

#include <memory>

const IInfo& HeaderInfoUtil::info()
{
    static const auto info = []() -> std::unique_ptr<IInfo> {
        const QString system = Device::get().system.toLower();
        if (system.contains("windows"))
            return std::make_unique<WindowsInfos>();
        if (system.contains("iphone"))
            return std::make_unique<IosInfos>(system);
        return std::make_unique<AndroidInfos>(Device::get().systemVersion, Device::get().model);
    }();
    return *info;
}

IosInfos::IosInfos(const QString& system)
{
    qsizetype device = -1;
    // The order matters: "iphone os 9.1 ipod7,1" also contains "iphone", but the device is the
    // ipod.
    for (const auto name : { "ipod", "ipad", "iphone" }) {
        device = system.lastIndexOf(name);
        if (device >= 0)
            break;
    }
    if (device >= 0)
        m_device = system.mid(device);
    // Without a device this is the whole string, as left() takes a negative length so.
    const QString before = system.left(device);
    static const QRegularExpression version(R"(\d+\.[^ ]*)");
    const auto match = version.match(before, std::max<qsizetype>(0, before.lastIndexOf("os")));
    if (match.hasMatch())
        m_version = match.captured();
}
