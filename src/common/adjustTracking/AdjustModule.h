#pragma once

#include "modulecore/ModuleCore.h"

/// Telling the campaign that brought a player of first steps and purchases.
namespace AdjustDefines {

constexpr auto CMD_TRACK_EVENT = "AdjustDefines::CMD_TRACK_EVENT"; // body: EventTrackVo
constexpr auto CMD_TRACK_REVENUE = "AdjustDefines::CMD_TRACK_REVENUE"; // body: RevenueTrackVo

constexpr auto ADJUST_ENVIRONMENT = "production";
constexpr auto ADJUST_LOG_LEVEL = "info";
constexpr bool ENABLE_EVENT_BUFFERING = false;

// Tokens that the service issues for each platform: deployment settings, given at the program's start.
inline QString ADJUST_APP_TOKEN;
inline QString FIRST_OPEN_APP_TRACK;
inline QString FIRST_FB_CONNECT_TRACK;
inline QString FIRST_PURCHASE_TRACK;
inline QString FIRST_QUEST_FIVE_DONE_TRACK;

} // namespace AdjustDefines

class EventTrackVo : public Object {
public:
    explicit EventTrackVo(const QString& eventToken, const Ref<Dict>& parameters = {})
        : eventToken(eventToken)
        , parameters(parameters)
    {
    }

    const QString eventToken;
    const Ref<Dict> parameters;
};

class RevenueTrackVo : public Object {
public:
    explicit RevenueTrackVo(
        double amountInCents, const QString& eventToken = {}, const Ref<Dict>& parameters = {})
        : amountInCents(amountInCents)
        , eventToken(eventToken)
        , parameters(parameters)
    {
    }

    const double amountInCents;
    const QString eventToken;
    const Ref<Dict> parameters;
};

/// Speaks to the device's attribution service, if it has one.
class AdjustProxy : public Proxy {
public:
    static constexpr auto NAME = "AdjustProxy";

    AdjustProxy()
        : Proxy(NAME)
    {
    }
    void trackEvent(const Ref<EventTrackVo>& event);
    void trackRevenue(const Ref<RevenueTrackVo>& revenue);

protected:
    void onRegister() override;

private:
    bool m_isStarted = false;
};

class AdjustModule : public ModuleCore {
public:
    static constexpr auto NAME = "AdjustModule";

    explicit AdjustModule(const QString& key)
        : ModuleCore(NAME, key)
    {
    }

protected:
    const Class* getStartupCommand() const override;
};
