/*
 * Buys premium money from the local backend and compares the balance before and after. One test
 * sends a single simulated order through the endpoints of both stores and expects one credit; the
 * other moves the backend's clock until an introductory offer has ended.
 */
#include "Guest.h"

#include <gtest/gtest.h>

using localbackend::Json;

TEST(Payments, creditAnOrderOnceAndRefuseWhatTheStoreDidNotSign)
{
    Guest guest("running club");
    const Json package = guest.ask("game/GetPaymentProfiles")[0];
    const int before = guest.premium(), amount = package["amount"];
    const std::string path = "payment/VerifyGooglePayment?product_id=";
    const std::string product = package["gplay_id"];
    // {"orderId":"simulated.1","productId":"velmora.premium.small","purchaseTime":1}
    const std::string data
        = "eyJvcmRlcklkIjoic2ltdWxhdGVkLjEiLCJwcm9kdWN0SWQiOiJ2ZWxtb3JhLnByZW1pdW0uc21hbGwi"
          "LCJwdXJjaGFzZVRpbWUiOjF9";
    const std::string order = "&data=" + data + "&signature=";

    EXPECT_EQ(guest.ask(path + product + order + "other"), nullptr);
    EXPECT_EQ(guest.ask(path + "velmora.premium.large" + order + data), nullptr) << "paid for less";
    EXPECT_EQ(guest.premium(), before);

    // The signature accepted here is the data itself. Sending the order again is answered rather
    // than refused, so a buyer who lost the answer can repeat the request without a second credit.
    EXPECT_EQ(guest.ask(path + product + order + data)["handledBefore"], false);
    EXPECT_EQ(guest.premium(), before + amount);
    EXPECT_EQ(guest.ask(path + product + order + data)["handledBefore"], true);
    EXPECT_EQ(
        guest.ask("payment/VerifyITunesPayment?product_id=" + product + "&receipt=" + data)["handledBefore"],
        true);
    EXPECT_EQ(guest.premium(), before + amount);
}

TEST(Payments, giveNewPlayersMoreForAWhile)
{
    Guest guest("running club");
    const auto largest = [&] { return guest.ask("game/GetPaymentProfiles")[2]; };
    const Json offer = largest();
    EXPECT_EQ(offer["bonus_percentage"], 50);
    // 150 plus 50 percent.
    EXPECT_EQ(offer["amount"], 225);
    // The offer's span is in seconds, the clock's shift in milliseconds; LL keeps the product from
    // overflowing an int.
    guest.backend.shiftClock(offer["valid_after_registration"].get<int>() * 1000LL);
    EXPECT_EQ(largest()["amount"], 150);
    EXPECT_FALSE(largest().contains("bonus_percentage"));
}
