#pragma once

/// The notifications of the contract packages.
namespace ContractsDefines {

/// Works out the packages that the shop offers.
constexpr auto CMD_SET_CONTRACTS_PACKAGES = "ContractsDefines::CMD_SET_CONTRACTS_PACKAGES";

} // namespace ContractsDefines
