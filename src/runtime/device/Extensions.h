#pragma once

#include "runtime/core/Handler.h"
#include "runtime/core/List.h"
#include "runtime/device/Purchases.h"
#include "runtime/device/WebView.h"

// Services that some devices have. Here each of them says at once that there is none, and nothing blocks. A
// port to a device that has one derives from its class and puts an object of its own into `Extensions`, as
// tests do.

/// Hides the bars that the system draws over a full screen.
class FullScreenExtension : public Object {
public:
    virtual bool isSupported() const { return false; }
    virtual bool hasImmersiveMode() const { return false; }
    virtual void setImmersive(bool /*immersive*/) { }
    virtual void showSystemBars() { }
};

enum class Orientation { Upright, RotatedLeft, RotatedRight, UpsideDown };

/// The picture on the screen turns with the device.
class OrientationEvent : public Event {
public:
    static constexpr auto CHANGING = "orientationChanging"; // cancelable
    static constexpr auto CHANGE = "orientationChange"; // it has turned

    OrientationEvent(const QString& type, Orientation next)
        : Event(type, false, type == CHANGING)
        , next(next)
    {
    }

    const Orientation next;
};

/// How the device is held. Here the picture never turns.
class OrientationExtension : public EventDispatcher {
public:
    virtual Orientation orientation() const { return Orientation::RotatedRight; }
    virtual void turnTo(Orientation) { }
};

/// Tells the campaign that brought a player of first steps and purchases.
class AttributionExtension : public Object {
public:
    /// An error if there is no such service.
    virtual void launch(const QString& applicationToken, const QString& environment, const QString& logLevel,
        bool buffersEvents);
    virtual void trackEvent(const QString& /*token*/, const Ref<Dict>& /*parameters*/) { }
    virtual void trackRevenue(
        double /*cents*/, const QString& /*eventToken*/, const Ref<Dict>& /*parameters*/)
    {
    }
};

/// Signs in with the social network's own program on the device.
class NativeLoginExtension : public Object {
public:
    virtual bool isSupported() const { return false; }
    virtual void initialise(const QString& /*applicationId*/) { }
    virtual QString accessToken() const { return {}; }
    /// Reports whether it succeeded, whether the player cancelled, and an error text.
    virtual void signIn(const QStringList& permissions, const Handler& report);
    virtual void signOut() { }
    /// Reports a record; its `params`, if there, is a query text.
    virtual void openDialog(const QString& dialog, const Ref<Dict>& parameters, const Handler& report);
};

/// Signs in with the social network on its pages, in a web view.
class WebLoginExtension : public Object {
public:
    virtual void initialise(const QString& /*applicationId*/) { }
    /// Reports a result with the `accessToken`, or nothing and a failure that may have a `redirect` address.
    virtual void signIn(const Handler& report, const Ref<Stage>& stage, const QStringList& permissions,
        const Ref<WebView>& view, const QString& redirectAddress);
    virtual void signOut(const Handler& report, const QString& redirectAddress);
    /// Reports a result, or nothing.
    virtual void openDialog(const QString& dialog, const Handler& report, const Ref<Stage>& stage,
        const Ref<WebView>& view, const Ref<Dict>& parameters);
};

/// The page around a program that runs in a browser.
class PageExtension : public Object {
public:
    virtual bool isSupported() const { return false; }
    /// Lets the page call the function by this name.
    virtual void addCallback(const QString& /*name*/, const Handler& /*function*/) { }
};

/// Asks players now and then to rate the game in the device's store.
class RatingExtension : public Object {
public:
    struct Texts {
        QString title, message, accept, notNow, decline;
    };
    struct Conditions {
        int launches, events, days, daysAfterNotNow;
    };

    virtual bool isSupported() const { return false; }
    virtual void create(const QString& /*storeId*/, const Texts&, const Conditions&) { }
    virtual void useStoreInside(bool /*inside*/) { }
    virtual void setAutomatic(bool /*automatic*/) { }
    virtual void setTestMode(bool /*on*/) { }
    virtual void countLaunch() { }
    virtual void countEvent() { }
    virtual void reset() { }
    virtual void show(const Texts&) { }
};

struct Extensions {
    static Extensions& get();

    Ref<FullScreenExtension> fullScreen = make<FullScreenExtension>();
    Ref<OrientationExtension> orientation = make<OrientationExtension>();
    Ref<AttributionExtension> attribution = make<AttributionExtension>();
    Ref<NativeLoginExtension> nativeLogin = make<NativeLoginExtension>();
    Ref<WebLoginExtension> webLogin = make<WebLoginExtension>();
    Ref<PageExtension> page = make<PageExtension>();
    Ref<RatingExtension> rating = make<RatingExtension>();
    Ref<AppStoreExtension> appStore = make<AppStoreExtension>();
    Ref<BillingExtension> billing = make<BillingExtension>();
};
