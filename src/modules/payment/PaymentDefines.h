#pragma once

/// The notifications of the purchases.
namespace PaymentDefines {

/// Loads what can be bought with money.
constexpr auto CMD_PAYMENT_REQUIRED = "PaymentDefines::CMD_PAYMENT_REQUIRED";

} // namespace PaymentDefines
