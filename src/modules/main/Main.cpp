/*
 * Sets up and takes down what the other modules build on. At startup one command stores the launch
 * settings, then registers the proxies, the two mediators and the main commands; at cleanup the
 * other removes them again. Both work on the core that the module belongs to.
 */
#include "modules/main/Main.h"

#include "VelmoraApp.h"
#include "modules/gameservices/GameServicesDefines.h"
#include "modules/main/FailureMediator.h"
#include "modules/main/FlashVarsProxy.h"
#include "modules/main/MainApplicationMediator.h"
#include "modules/main/MainCommands.h"
#include "modules/main/MainDefines.h"
#include "modules/main/MainProxy.h"
#include "modules/payment/PaymentDefines.h"
#include "runtime/app/Application.h"
#include "runtime/device/Device.h"

namespace {

/// Where the backend and the content server are comes with the launch.
Ref<Dict> launchSettings()
{
    const auto settings = make<Dict>();
    for (const auto key : { "apiBaseURL", "baseUrl", "graphUrl", "redirectUrl", "fbAppId", "rssFeed",
             PaymentDefines::BILLING_KEY, GameServicesDefines::APPLE_ID })
        settings->set(key, Application::get().launchParameters.value(key));
    const QString language = Device::get().language;
    // A device language that isn't supported gives English: if "fr" is missing from the list, a
    // French device starts with "en".
    settings->set("locale", MainDefines::SUPPORTED_LANGUAGES.contains(language) ? language : "en");
    return settings;
}

class MainInitCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto core = this->core();
        const auto main = notification.bodyAs<Main>();
        // Must come before MainApplicationMediator, which reads the locale from this proxy as soon
        // as it is registered.
        core->registerProxy(make<FlashVarsProxy>(FlashVarsProxy::NAME, launchSettings()));
        core->registerProxy(make<MainProxy>());
        core->registerMediator(make<MainApplicationMediator>(MainApplicationMediator::NAME, main));
        core->registerMediator(make<FailureMediator>());
        registerMainCommands(*core);
    }
};

class MainCleanupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        const auto core = this->core();
        // Goes first, as its handlers look up MainApplicationMediator, which in turn looks up both
        // proxies.
        core->removeMediator(FailureMediator::NAME);
        core->removeMediator(MainApplicationMediator::NAME);
        core->removeProxy(MainProxy::NAME);
        core->removeProxy(FlashVarsProxy::NAME);
        removeMainCommands(*core);
    }
};

} // namespace

Main::Main(const QString& name, const QString& key, const Ref<VelmoraApp>& application)
    : ModuleCore(name, key)
    , m_application(application)
{
}

Main::~Main() = default;

// The module doesn't keep the application alive: the result is null once the application has gone.
Ref<VelmoraApp> Main::application() const { return m_application.lock(); }

const Class* Main::getStartupCommand() const { return &Class::of<MainInitCommand>(); }
const Class* Main::getCleanupCommand() const { return &Class::of<MainCleanupCommand>(); }
