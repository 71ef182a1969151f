/*
 * Sets up the purchases when the module starts and turns notifications into calls of PaymentProxy.
 * The startup command registers the proxy, the mediator, the commands and the links from server
 * events. From then on a request for the packages or a purchase arrives as a notification, and its
 * command looks up the proxy and calls it. Errors stop in these commands: a failed load is
 * reported to the backend, a failed purchase goes to the log.
 */
#include "modules/payment/PaymentModule.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorEventProxy.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/communicator2/TakesEvent.h"
#include "common/logging/Log.h"
#include "modules/payment/PaymentDefines.h"
#include "modules/payment/model/PaymentProxy.h"
#include "modules/payment/view/PaymentMediator.h"

namespace {

class ShowPaymentProfilesCommand : public Command {
public:
    void execute(const Notification&) override
    {
        try {
            find<PaymentProxy>()->loadPaymentProfiles(PaymentDefines::INFO_PAYMENT_READY);
        } catch (const Error& error) {
            report(error);
        }
    }

private:
    void report(const Error& error) const
    {
        const auto parameters = make<Dict>();
        parameters->set(
            "string", QString("paymentFailed :: message: %1 :: id: %2").arg(error.message()).arg(error.id()));
        // Both outcomes of the report are ignored, so a report that fails starts nothing further.
        const Handler nothing([] {});
        find<CommunicatorRequestProxy>()->sendRequest(
            make<RequestVo>(CommunicatorApiDefines::LOG_ERROR, parameters,
                RequestOptions { .method = "POST", .hasPriority = true, .reloadOnError = false }),
            nothing, nothing);
    }
};

class PurchasePaymentProfileCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        // An exception from the proxy or the store ends here as a log entry and doesn't reach
        // whoever sent the notification.
        try {
            find<PaymentProxy>()->purchasePackage(notification.bodyAs<BuyablePackageVO>());
        } catch (const std::exception& error) {
            Log::error(QString("buying a package: ") + error.what());
        }
    }
};

/// The game keeps its packages until the next start.
class UpdatePaymentProfilesCommand : public Command {
public:
    void execute(const Notification&) override { }
};

constexpr CommandRow COMMANDS[] {
    { PaymentDefines::CMD_PAYMENT_REQUIRED, command<ShowPaymentProfilesCommand> },
    { PaymentDefines::CMD_PURCHASE_PAYMENT_PROFILE, command<PurchasePaymentProfileCommand> },
};

constexpr EventRow EVENTS[] {
    { PaymentDefines::PAYMENT_PROFILES_UPDATED, PaymentDefines::CMD_UPDATE_PAYMENT_PROFILES,
        command<UpdatePaymentProfilesCommand> },
};

// The proxy comes before the commands because they look it up with find when they run.
class PaymentStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        core()->registerProxy(make<PaymentProxy>());
        core()->registerMediator(make<PaymentMediator>());
        core()->registerCommands(COMMANDS);
        registerServerEvents(*core(), EVENTS);
        // No command of this module is bound to this event; it is only passed on as a
        // notification.
        find<CommunicatorEventProxy>()->registerNotification(
            CommunicatorEventDefines::PAYMENT_STATUS_UPDATE, PaymentDefines::INFO_PAYMENT_STATUS_UPDATE);
    }
};

} // namespace

const Class* PaymentModule::getStartupCommand() const { return &Class::of<PaymentStartupCommand>(); }
