/*
 * Turns the outcome of payments into popups for the player. Failures and hints differ only in
 * their texts, so one table and one generic handler serve them through `tellPlayer`. Success goes
 * through `thank`, which builds its popup itself because it may carry a button. That button
 * appears only for a login tied to the device; it starts the sync with Facebook and closes the
 * popup it stands in.
 */
#include "modules/payment/view/PaymentMediator.h"

#include "common/facebook/FbDefines.h"
#include "modules/login/LoginDefines.h"
#include "modules/main/util/StringUtils.h"
#include "modules/payment/PaymentDefines.h"
#include "modules/popups/Messages.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "ui/components/Button.h"

using StringUtils::replace;

PaymentMediator::PaymentMediator()
    : Mediator(NAME)
{
    hear(PaymentDefines::INFO_PAYMENT_SUCCESS, { this, &PaymentMediator::thank });
    const struct {
        const char* notification;
        QString headline, message;
    } news[] {
        { PaymentDefines::INFO_PAYMENT_FAILED, _("Purchase failed!"), _("%1$s was not purchased!") },
        { PaymentDefines::INFO_PAYMENT_UNDECIDED, _("Info"),
            _("Your purchase of %1$s is still being checked. You will get it as soon as it is confirmed, at "
              "the latest after the next start of the game.") },
        { PaymentDefines::INFO_PAYMENT_NOT_AVAILABLE, _("Info"),
            _("There's no payment service available. Please confirm that you have set up your device "
              "correctly to do purchases.") },
        { PaymentDefines::INFO_PAYMENT_DETAILS_FAILED, _("Info"),
            _("Couldn't retrieve products list from shop. Please try again later.") },
    };
    // Each handler keeps its own copies of the texts, since `news` is gone when the constructor
    // returns and notifications come later.
    for (const auto& [notification, headline, message] : news)
        hear(notification,
            { this, [this, headline = headline, message = message](const Ref<BuyablePackageVO>& package) {
                 // A notification without a package is allowed: the title is then empty, and texts
                 // without "%1$s" don't need it. With the title "Gold" a failure reads "Gold was
                 // not purchased!".
                 tellPlayer(*this, replace(message, { package ? package->title : QString() }), headline);
             } });
}

/// What is bought on a device's own account ends with the device, so players may join it with another one.
void PaymentMediator::thank(const Ref<BuyablePackageVO>& package) const
{
    const bool isOnDeviceAlone = LoginDefines::LOGIN_TYPE == LoginDefines::LOCALE_LOGIN;
    const auto popup = make<InfoPopupVo>();
    popup->headline = _("Purchase finished!");
    popup->message = replace(isOnDeviceAlone
            ? _("Thank you for buying %1$s!, Please note that you have to login with facebook to save this "
                "purchase permantly")
            : _("Thank you for buying %1$s!"),
        { package->title });
    // This has to happen before the popup is sent, because the message may be shown at once and
    // its item is read at that moment.
    if (isOnDeviceAlone)
        offerSync(*popup);
    send(PopupDefines::INFO_MESSAGE_OCCURED, popup);
}

/// The button ends with the popup.
void PaymentMediator::offerSync(InfoPopupVo& popup) const
{
    const auto button = make<Button>(ClipLibrary::shared().make("FacebookBtnsmall"), _("sync with facebook"));
    // The popup layer closes a message only if the body is the popup's own view, so the parent of
    // the button's view is sent, not the button. Without a parent there is no popup left to close.
    button->clickSignal.add(this, [this](const Ref<Button>& button) {
        send(FbDefines::CMD_SYNC_WITH_FACEBOOK);
        if (const auto view = button->displayObject()->parent())
            send(PopupDefines::INFO_CLOSE_INFO_POPUP, view);
    });
    popup.popupUiItem = button->displayObject();
    // The popup record holds only the button's view, so the callback holds the button itself. It
    // runs after the view has been taken out of the popup, whichever way the message closes.
    popup.confirmCallback = [button] { button->destruct(); };
}
