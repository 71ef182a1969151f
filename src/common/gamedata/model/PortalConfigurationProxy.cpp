/*
 * Fetches the portal's configuration and works out prices and the length of a match day from it.
 * The response is mapped into a fresh object, which becomes the proxy's data and is then
 * announced. Prices are computed at each call from the configuration held at that time; before one
 * has come, they and the match day are 0.
 */
#include "common/gamedata/model/PortalConfigurationProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/gamedata/GameDataDefines.h"
#include "common/utils/date/Formatters.h"
#include "data/mapper/ConventionMapper.h"

#include <numeric>

void ConfigurationVo::describe(Description& d) { d.fields<ConfigurationVo>(); }

PortalConfigurationProxy::PortalConfigurationProxy()
    : Proxy(NAME)
{
}

void PortalConfigurationProxy::loadPortalConfiguration()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<CachedRequestVo>(CommunicatorApiDefines::GET_PORTAL_CONFIG),
        { this, &PortalConfigurationProxy::setConfiguration });
}

void PortalConfigurationProxy::setConfiguration(const Ref<ResponseVo>& response)
{
    const auto config = make<ConfigurationVo>();
    const auto mapper = make<ConventionMapper>();
    // Has to be added before `mapData` runs, since the offset comes as text and the field is an
    // integer.
    mapper->addDataProvider("tournament_offset", "tournamentOffset",
        Handler([](const QString& text) { return parseTimeIntervallString(text); }));
    mapper->mapData(config, response->data);
    setData(config);
    send(GameDataDefines::INFO_PORTAL_CONFIG_SET, config);
}

int PortalConfigurationProxy::matchDay() const
{
    const auto known = config();
    const auto days = known ? known->matchDayDuration : nullptr;
    if (!days || days->isEmpty())
        return 0;
    // The sum starts as a double, so it can't overflow an int; the cast then drops the fraction:
    // 1000 and 1001 give 1000.
    return int(std::accumulate(days->begin(), days->end(), 0.) / days->size());
}

/// The reciprocal comes first, as in the backend: a division would sometimes be cheaper by one. What has no
/// rate costs nothing.
int PortalConfigurationProxy::price(double ConfigurationVo::*rate, double amount, double unit) const
{
    constexpr double HIGHEST = 1e9; // two of them can still be added
    const auto known = config();
    // With a rate of 60, 90000 ms and a unit of 1000 this is 1.5, so the price is 2. A rate of 0
    // or NaN gives no finite number, which the next line turns into 0.
    const double exact = known ? 1 / (known.get()->*rate) * amount / unit : NAN;
    return std::isfinite(exact) ? int(std::clamp(std::ceil(exact), -HIGHEST, HIGHEST)) : 0;
}
