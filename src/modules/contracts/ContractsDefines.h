#pragma once

/// The notifications of the contract packages.
namespace ContractsDefines {

/// Works out the packages that the shop offers.
constexpr auto CMD_SET_CONTRACTS_PACKAGES = "ContractsDefines::CMD_SET_CONTRACTS_PACKAGES";
constexpr auto INFO_CONTRACTS_READY = "ContractsDefines::INFO_CONTRACTS_READY"; // they are in the ShopProxy
constexpr auto CMD_BOOST_CONTRACTS = "ContractsDefines::CMD_BOOST_CONTRACTS"; // buys the BuyablePackageVO

// Whether the backend has sold them. Body: the number of contracts.
constexpr auto INFO_BOOST_CONTRACTS_SUCCESS = "ContractsDefines::INFO_BOOST_CONTRACTS_SUCCESS";
constexpr auto INFO_BOOST_CONTRACTS_ERROR = "ContractsDefines::INFO_BOOST_CONTRACTS_ERROR";

// The packages' ids: what the line-up lacks, and two of a fixed size.
constexpr auto ID_TINY = "ContractsDefines::ID_TINY";
constexpr auto ID_SMALL = "ContractsDefines::ID_SMALL";
constexpr auto ID_MEDIUM = "ContractsDefines::ID_MEDIUM";

} // namespace ContractsDefines
