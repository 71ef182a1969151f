/*
 * Signs players in by device or by social account and keeps both kinds of account pointing to
 * users. A device login passes signedDevice, a social one socialAccount; both end in signedIn,
 * which answers with the user and the content revision. The links live in call.world: devices maps
 * a device to a user's id, socialAccounts maps a token to an account that has no "user" until a
 * login or a sync sets it. follow and signedIn share the player's "shown_level".
 */
#include "../Text.h"
#include "features.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <cstdlib>

using namespace localbackend;

namespace {

constexpr std::int64_t SIGNATURE_LASTS = 300; // seconds

// HMAC-SHA256 as lower-case hexadecimal digits, and those in base64: 32 bytes become 64 digits
// before toBase64 sees them.
std::string signature(const std::string& payload, const std::string& secret)
{
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned int size = 0;
    HMAC(EVP_sha256(), secret.data(), int(secret.size()),
        reinterpret_cast<const unsigned char*>(payload.data()), payload.size(), digest, &size);
    std::string hexadecimal;
    for (unsigned int i = 0; i < size; ++i) {
        char digits[3];
        std::snprintf(digits, sizeof digits, "%02x", digest[i]);
        hexadecimal += digits;
    }
    return toBase64(hexadecimal);
}

/// The device that a login was signed for.
std::string signedDevice(const Call& call)
{
    const std::string request = call.text("signed_request");
    const size_t dot = request.find('.');
    if (call.secret.empty() || dot == std::string::npos)
        throw Refusal(Refusal::BAD_REQUEST, "The login isn't signed");
    // The request is signature, dot, payload. The signature covers the payload as it was sent,
    // still encoded, so it is checked before anything is decoded.
    const std::string payload = request.substr(dot + 1);
    if (request.substr(0, dot) != signature(payload, call.secret))
        throw Refusal(Refusal::BAD_REQUEST, "The login's signature is wrong");
    const Json login = fromText(fromBase64(payload));
    if (login.at("algorithm") != "HMAC-SHA256")
        throw Refusal(Refusal::BAD_REQUEST, "The login is signed in an unknown way");
    // Counts in both directions: issued at 1000, a login passes from 700 to 1300.
    if (std::abs(login.at("issued_at").get<std::int64_t>() - call.seconds()) > SIGNATURE_LASTS)
        throw Refusal(Refusal::BAD_REQUEST, "The login's signature is too old or from the future");
    const std::string device = login.at("device_id");
    if (device.empty())
        throw Refusal(Refusal::BAD_REQUEST, "The login names no device");
    return device;
}

Json signedIn(Call& call, const std::string& userId)
{
    call.signIn(userId);
    Json user = call.user();
    // A match that was missed may have brought a level. The game hears of it when it can show what that
    // brings.
    if (const Json& shown = call.player()["shown_level"];
        !shown.is_null() && shown != user["experience_level"]) {
        // The user is a copy, so the old level goes into this answer alone: with 4 shown and 5
        // reached, the answer says 4 and the 5 is left to tellUser.
        call.tellUser();
        user["experience_level"] = shown;
    }
    return { { "user", user }, { "revision", call.contentRevision() } };
}

/// Notes the level that the game knows by now: while it starts, it takes no events.
void follow(Call& call, const std::string&)
{
    // signedIn compares against this note, so a call that brings no events must leave it as it
    // was.
    if (!call.userId().empty() && call.bringsEvents())
        call.player()["shown_level"] = call.user()["experience_level"];
}

Json deviceLogin(Call& call)
{
    // signedDevice throws before the entry is made, so a refused login leaves no device behind. A
    // new device starts with an empty id, and the reference writes the new player's id back.
    std::string& user = call.world.devices[signedDevice(call)];
    if (user.empty())
        user = addPlayer(call.world, "Robin", call.seconds());
    return signedIn(call, user);
}

Json& socialAccount(Call& call)
{
    const auto found = call.world.socialAccounts.find(call.text("access_token"));
    if (found == call.world.socialAccounts.end())
        throw Refusal(Refusal::BAD_REQUEST, "The social network doesn't know this token");
    return found->second;
}

Json socialLogin(Call& call)
{
    Json& account = socialAccount(call);
    if (!account.contains("user"))
        account["user"] = addPlayer(call.world, account["name"], call.seconds());
    return signedIn(call, account["user"]);
}

Json getUserByToken(Call& call)
{
    const Json& account = socialAccount(call);
    if (!account.contains("user"))
        throw Refusal(Refusal::USER_NOT_FOUND, "This account has never played");
    return call.world.player(account["user"])["user"];
}

/// Joins the device's account and the social one: both go on with the chosen user. Nobody plays on in the
/// club that is left, wherever it was signed in: all would be lost.
Json syncAccounts(Call& call)
{
    Json& account = socialAccount(call);
    // For an account without a user, other falls back to own, so that choosing the own user leaves
    // nobody behind.
    const std::string chosen = call.text("target_user"), own = call.user()["id"];
    const std::string other = account.value("user", own);
    if (chosen != own && chosen != other)
        throw Refusal(Refusal::BAD_REQUEST, "Neither account has the user \"" + chosen + "\"");
    account["user"] = chosen;
    // With own A and other B, choosing A leaves B and choosing B leaves A. The devices of the left
    // user move to the chosen one before the left user is signed out.
    if (const std::string left = chosen == own ? other : own; left != chosen) {
        for (auto& [device, user] : call.world.devices)
            if (user == left)
                user = chosen;
        call.signOut(left);
    }
    return true;
}

/// The social network's own answer about a token.
Json aboutMe(Call& call)
{
    const auto found = call.world.socialAccounts.find(call.text("access_token"));
    // An unknown token is answered with status 400 and an error object, not with a Refusal as in
    // socialAccount.
    call.answerPlainly(found == call.world.socialAccounts.end() ? 400 : 200);
    if (found == call.world.socialAccounts.end())
        return { { "error", { { "message", "Invalid token" }, { "code", 190 } } } };
    return { { "id", found->second["id"] }, { "name", found->second["name"] } };
}

Json productList(Call& call)
{
    call.answerPlainly();
    return { { "productlist", Json::array() } };
}

} // namespace

Feature localbackend::login()
{
    return {
        .endpoints = {
            { "game/Ping", [](Call&) { return Json(true); } },
            { "auth/Device", deviceLogin },
            { "user/FacebookLogin", socialLogin },
            { "user/logout", [](Call& call) { return call.signOut(call.userId()), Json(true); } },
            { "user/InviteUsers", [](Call& call) { return call.player(), Json(true); } },
            { "facebook/GetUserByAccessToken", getUserByToken },
            { "user/FbDeviceSync", syncAccounts },
            { "/v2.1/me", aboutMe },
            { "/static/data/productlist.json", productList },
        },
        .follow = follow,
    };
}
