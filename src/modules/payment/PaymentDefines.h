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

} // namespace PaymentDefines
