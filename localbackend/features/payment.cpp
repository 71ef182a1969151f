#include "../Catalogue.h"
#include "features.h"

#include <openssl/evp.h>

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

Json paymentProfiles(Call& call)
{
    Json profiles = Json::array();
    for (const Package& package : PACKAGES)
        profiles.push_back({ { "id", package.id }, { "uuid", package.product },
            { "title", package.titles[languageIndex(call.language())] }, { "amount", package.amount },
            { "price", package.price }, { "currency", "EUR" }, { "itunes_id", package.product },
            { "gplay_id", package.product },
            { "payment_image_url", "static/images/" + std::string(package.picture) + ".png" } });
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
    std::string text(data.size(), '\0');
    const int size = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(text.data()),
        reinterpret_cast<const unsigned char*>(data.data()), int(data.size()));
    if (size < 0)
        return nullptr;
    text.resize(size);
    text.erase(text.find_last_not_of('\0') + 1); // the padding
    const Json order = Json::parse(text, nullptr, false);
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
        earn(call, { { "premium_money", package->amount } });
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
    } };
}
