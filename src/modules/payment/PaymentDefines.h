#pragma once

/// The notifications of the purchases.
namespace PaymentDefines {

/// Loads what can be bought with money.
constexpr auto CMD_PAYMENT_REQUIRED = "PaymentDefines::CMD_PAYMENT_REQUIRED";
constexpr auto INFO_PAYMENT_READY = "PaymentDefines::INFO_PAYMENT_READY"; // body: all payment profiles
constexpr auto CMD_PURCHASE_PAYMENT_PROFILE
    = "PaymentDefines::CMD_PURCHASE_PAYMENT_PROFILE"; // body: one of them
constexpr auto INFO_PRODUCT_ITEM_IS_PENDING_CHANGED
    = "PaymentDefines::INFO_PRODUCT_ITEM_IS_PENDING_CHANGED"; // body: the payment profile
constexpr auto INFO_PAYMENT_SUCCESS = "PaymentDefines::INFO_PAYMENT_SUCCESS"; // body: the package bought
constexpr auto INFO_PAYMENT_FAILED = "PaymentDefines::INFO_PAYMENT_FAILED"; // body: the package not bought
constexpr auto INFO_PAYMENT_UNDECIDED
    = "PaymentDefines::INFO_PAYMENT_UNDECIDED"; // body: the package, paid but not verified yet
constexpr auto INFO_PAYMENT_STATUS_UPDATE = "PaymentDefines::INFO_PAYMENT_FINISHED"; // body: the server event
constexpr auto INFO_PAYMENT_NOT_AVAILABLE = "PaymentDefines::INFO_PAYMENT_NOT_AVAILABLE";
constexpr auto INFO_PAYMENT_DETAILS_FAILED = "PaymentDefines::INFO_PAYMENT_DETAILS_FAILED";
constexpr auto PAYMENT_PROFILES_UPDATED = "PaymentProfiles::UPDATED"; // a server event
constexpr auto CMD_UPDATE_PAYMENT_PROFILES
    = "PaymentDefines::CMD_UPDATE_PAYMENT_PROFILES"; // body: the server event

constexpr auto BILLING_KEY = "billingKey"; // the launch setting with the public key of Android's billing

} // namespace PaymentDefines
