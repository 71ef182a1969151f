/*
 * Connects tracking notifications to the device's attribution service. The startup command
 * registers the proxy and then the commands that call it, and registering the proxy launches the
 * service. If the launch throws, the proxy stays registered but drops what it is told, so senders
 * needn't check.
 */
#include "common/adjustTracking/AdjustModule.h"

#include "runtime/device/Extensions.h"

namespace {

using TrackEventCommand = Calls<&AdjustProxy::trackEvent>;
using TrackRevenueCommand = Calls<&AdjustProxy::trackRevenue>;

constexpr CommandRow COMMANDS[] {
    { AdjustDefines::CMD_TRACK_REVENUE, command<TrackRevenueCommand> },
    { AdjustDefines::CMD_TRACK_EVENT, command<TrackEventCommand> },
};

class AdjustStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        core()->registerProxy(make<AdjustProxy>());
        core()->registerCommands(COMMANDS);
    }
};

} // namespace

const Class* AdjustModule::getStartupCommand() const { return &Class::of<AdjustStartupCommand>(); }

void AdjustProxy::onRegister()
{
    using namespace AdjustDefines;
    try {
        Extensions::get().attribution->launch(
            ADJUST_APP_TOKEN, ADJUST_ENVIRONMENT, ADJUST_LOG_LEVEL, ENABLE_EVENT_BUFFERING);
        // Reached only when launch() returned without throwing; both tracking methods depend on
        // this flag and otherwise never touch the service.
        m_isStarted = true;
    } catch (const std::exception&) {
        // The game goes on without it.
    }
}

void AdjustProxy::trackEvent(const Ref<EventTrackVo>& event)
{
    if (m_isStarted)
        Extensions::get().attribution->trackEvent(event->eventToken, event->parameters);
}

void AdjustProxy::trackRevenue(const Ref<RevenueTrackVo>& revenue)
{
    if (m_isStarted)
        Extensions::get().attribution->trackRevenue(
            revenue->amountInCents, revenue->eventToken, revenue->parameters);
}
