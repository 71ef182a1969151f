#include "../Catalogue.h"
#include "../Text.h"
#include "features.h"

using namespace localbackend;

namespace {

struct Package {
    const char *id, *product;
    Texts titles;
    int amount, price; // premium money for hundredths of a euro
    const char* picture;
};

constexpr Package PACKAGES[] {
    { "1", "velmora.premium.small", { "Ball Trio", "Ball-Trio", "Trío de balones", "Trio de ballons" }, 20,
        199, "premiumSmall" },
    { "2", "velmora.premium.medium", { "Net of Balls", "Ballnetz", "Red de balones", "Filet de ballons" }, 60,
        499, "premiumMedium" },
    { "3", "velmora.premium.large",
        { "Chest of Balls", "Ballschatz", "Cofre de balones", "Coffre de ballons" }, 150, 999,
        "premiumLarge" },
};

// New players get more for the largest package.
constexpr int OFFER_SECONDS = 2 * 24 * 3600, OFFER_BONUS = 50; // percent
constexpr int PATIENCE = 3600; // seconds; who saw the offer may still be paying

void equip(World&, Player& player, std::int64_t second) { player["offer_ends"] = second + OFFER_SECONDS; }

bool isOffer(const Package& package, Call& call, int patience = 0)
{
    const Json& end = call.player()["offer_ends"];
    return &package == std::end(PACKAGES) - 1 && end.is_number()
        && call.seconds() < end.get<std::int64_t>() + patience;
}

int amountOf(const Package& package, bool isOffer)
{
    return package.amount * (isOffer ? 100 + OFFER_BONUS : 100) / 100;
}

Json paymentProfiles(Call& call)
{
    const size_t language = languageIndex(call.language());
    Json profiles = Json::array();
    for (const Package& package : PACKAGES) {
        const bool offer = isOffer(package, call);
        profiles.push_back(
            { { "id", package.id }, { "uuid", package.product }, { "title", package.titles[language] },
                { "amount", amountOf(package, offer) }, { "price", package.price }, { "currency", "EUR" },
                { "itunes_id", package.product }, { "gplay_id", package.product },
                { "payment_image_url", "static/images/" + std::string(package.picture) + ".png" } });
        if (offer)
            profiles.back().update({ { "bonus_percentage", OFFER_BONUS },
                { "sub_title", Texts { "more", "mehr", "más", "en plus" }[language] },
                { "valid_after_registration", OFFER_SECONDS } });
    }
    return profiles;
}

/// The game sends Base64 with other signs, in lines.
std::string plainBase64(std::string text)
{
    std::erase(text, '\n');
    for (char& sign : text)
        sign = sign == '?' ? '=' : sign == '_' ? '/' : sign == '-' ? '+' : sign;
    return text;
}

/// What the simulated store has signed; null if it didn't.
Json signedOrder(const std::string& data, const std::string& signature)
{
    if (data.empty() || data != signature)
        return nullptr;
    const Json order = fromText(fromBase64(data));
    return order.is_object() && order.contains("orderId") && order.contains("productId") ? order : Json();
}

/// Credits each order once, whoever hands it in and however often.
Json credit(Call& call, const Json& order)
{
    call.player(); // nothing is noted for nobody
    const std::string product = call.text("product_id");
    const auto package = std::find_if(std::begin(PACKAGES), std::end(PACKAGES),
        [&](const Package& package) { return package.product == product; });
    if (order.is_null() || order["productId"] != product || package == std::end(PACKAGES))
        throw Refusal(Refusal::BAD_REQUEST, "The store knows no such purchase");
    Json& handled = call.world.common["payments"][order.dump()];
    const bool handledBefore = !handled.is_null();
    if (!handledBefore) {
        handled = call.userId();
        earn(call, { { "premium_money", amountOf(*package, isOffer(*package, call, PATIENCE)) } });
    }
    return { { "handledBefore", handledBefore } };
}

Json verifyGooglePayment(Call& call)
{
    return credit(call, signedOrder(plainBase64(call.text("data")), plainBase64(call.text("signature"))));
}

/// The receipt is the order, in Base64.
Json verifyITunesPayment(Call& call)
{
    return credit(call, signedOrder(call.text("receipt"), call.text("receipt")));
}

} // namespace

Feature localbackend::payment()
{
    return { {
                 { "game/GetPaymentProfiles", paymentProfiles },
                 { "payment/VerifyGooglePayment", verifyGooglePayment },
                 { "payment/VerifyITunesPayment", verifyITunesPayment },
             },
        equip };
}
