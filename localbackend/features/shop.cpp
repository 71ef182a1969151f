/*
 * Lists the shop and sells contracts for premium money, at a price worked out here and not taken
 * from the game.
 */
#include "../Catalogue.h"
#include "features.h"

using namespace localbackend;

namespace {

/// The game says what it has told the player to pay.
Json buyContracts(Call& call)
{
    const std::int64_t contracts = call.number("contracts"), offered = call.number("with_premium_money");
    if (contracts <= 0)
        throw Refusal(Refusal::BAD_REQUEST, "That is no package of contracts");
    // Rounds up: at ten contracts for one premium, 20 cost 19 / 10 + 1 = 2 and 21 cost 3.
    const std::int64_t price = (contracts - 1) / CONTRACTS_PER_PREMIUM + 1;
    if (offered < price)
        throw Refusal(Refusal::NOT_ALLOWED, "Those contracts cost more");
    pay(call, 0, price);
    earn(call, { { "contracts", contracts } });
    return true;
}

} // namespace

Feature localbackend::shop()
{
    return { {
        { "game/GetShop", [](Call& call) { return shopCategories(call.text("lang")); } },
        { "user/BuyContracts", buyContracts },
    } };
}
