#include "runtime/device/Device.h"

#include "runtime/app/Application.h"
#include "runtime/data/Uri.h"

#include <QLocale>
#include <QRegularExpression>
#include <QSysInfo>

Device::Device()
    : systemVersion(QRegularExpression("^\\d+(\\.\\d+)*").match(QSysInfo::kernelVersion()).captured())
    , language(QLocale::system().name().section('_', 0, 0).replace("C", "en"))
{
}

Device& Device::get()
{
    static auto& device = *new Device;
    return device;
}

QSizeF Device::screenSize() const
{
    const Stage& stage = Application::get().stage();
    return { stage.stageWidth(), stage.stageHeight() };
}

QString Device::description() const
{
    return encodeForm({ { "system", system }, { "manufacturer", manufacturer }, { "version", systemVersion },
        { "model", model }, { "language", language }, { "debugger", isDebugger ? "t" : "f" },
        { "screen", QString("%1x%2").arg(screenSize().width()).arg(screenSize().height()) } });
}
