/*
 * Answers what the game asks about users and changes their money and experience. The endpoints
 * work on the "user" record of a player, whose first values come from equip, and publicUser makes
 * the copy that others get to see. pay and earn serve the other features: they change the same
 * record and then send it to its player, so that the game shows the new amounts.
 */
#include "../Catalogue.h"
#include "features.h"

#include <ctime>
#include <iostream>

using namespace localbackend;

namespace {

/// A user as others see it: settings are private, and pictures have whole addresses.
Json publicUser(const Call& call, Json user)
{
    // user is a copy, so the stored settings and addresses stay as they are.
    user.erase("settings");
    // An empty address stays empty, or the game would get baseUrl alone as a picture.
    for (const char* picture : { "avatar_image_url", "avatar_image_small_url" })
        if (user[picture] != "")
            user[picture] = call.baseUrl + user[picture].get<std::string>();
    return user;
}

Json getUsers(Call& call)
{
    Json users = Json::array();
    for (const std::string& id : call.list("users"))
        users.push_back(publicUser(call, call.world.player(id)["user"]));
    return users;
}

/// On one machine everybody is friends with everybody.
Json getFriends(Call& call)
{
    Json friends = Json::array();
    for (const auto& [id, player] : call.world.players)
        if (id != call.user()["id"])
            friends.push_back(publicUser(call, player.at("user")));
    return friends;
}

Json updateSetting(Call& call)
{
    call.user()["settings"][call.text("key")] = call.text("value");
    call.tellUser(); // only then the game's switches turn
    return true;
}

Json logError(Call& call)
{
    constexpr size_t SHOWN = 4000;
    std::clog << "The game reports an error:\n" << call.text("string").substr(0, SHOWN) << std::endl;
    return true;
}

/// Universal time, as "2014-03-09 17:05:42".
std::string dateTime(std::int64_t second)
{
    const std::time_t time = second;
    // Nineteen characters and the closing zero: room for years of four digits.
    char text[20];
    std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", std::gmtime(&time));
    return text;
}

void equip(World& world, Player& player, std::int64_t second)
{
    const bool running = world.startsRunning();
    // These values go over what the record holds: members not named here stay, while "settings" is
    // replaced as a whole.
    player["user"].update(Json {
        { "user_server_id", world.newId() },
        { "experience_points", running ? 7000 : 0 },
        { "experience_level", running ? 12 : 1 },
        { "premium_money", running ? 120 : 20 },
        { "standard_money", running ? 84500 : 5000 },
        { "contracts", running ? 60 : 30 },
        { "rank", running ? 3 : 0 },
        { "daily_login_count", running ? 4 : 1 },
        { "registered", dateTime(second) },
        { "avatar_image_url", "" },
        { "avatar_image_small_url", "" },
        { "is_editor", false },
        { "can_cheat", false },
        { "is_admin", false },
        { "settings",
            { { "enable_soundeffects", 1 }, { "enable_music", 1 }, { "finished_fnitial_tutorial", running },
                { "TeamManagementRequested", running }, { "LootItemCraftingRequired", running },
                { "LineupChangeRequested", running }, { "TacticChangeRequested", running } } },
    });
}

} // namespace

Feature localbackend::users()
{
    return {
        {
            { "user/GetUser", [](Call& call) { return call.user(); } },
            { "user/GetUsers", getUsers },
            { "user/GetFriends", getFriends },
            { "user/UpdateUserSetting", updateSetting },
            { "user/TrackFeatureUsage", [](Call&) { return Json(true); } },
            { "user/LogError", logError },
        },
        equip,
    };
}

// Nothing is changed until the check has passed. If STANDARD_PER_PREMIUM were 100, a price of 480
// with 250 at hand would leave 230 missing, which costs (230 + 99) / 100 = 3 premium, and standard
// money would end at 250 - 480 + 230 = 0. Without offeredPremium a gap is refused, however much
// premium money there is.
void localbackend::pay(Call& call, std::int64_t standard, std::int64_t premium, std::int64_t offeredPremium)
{
    Json& user = call.user();
    const std::int64_t has = user["standard_money"], missing = std::max<std::int64_t>(0, standard - has);
    const std::int64_t hasPremium = user["premium_money"];
    premium += (missing + STANDARD_PER_PREMIUM - 1) / STANDARD_PER_PREMIUM;
    if ((missing && !offeredPremium) || premium > hasPremium)
        throw Refusal(Refusal::NOT_ALLOWED, "There isn't enough money");
    user["standard_money"] = has - standard + missing;
    user["premium_money"] = hasPremium - premium;
    call.tellUser();
}

void localbackend::earn(Call& call, const Json& amounts) { earn(call, call.player(), amounts); }

// Amounts that aren't named count as 0. Experience points aren't used up by a level, so one large
// gain can pass several levels, and each step adds the rewards of the level just reached. The
// player needn't be the caller, so the message goes to the user's own id.
void localbackend::earn(Call& call, Player& player, const Json& amounts)
{
    Json& user = player["user"];
    const auto add = [&](const char* name, std::int64_t amount) {
        user[name] = user[name].get<std::int64_t>() + amount;
    };
    for (const char* name : { "standard_money", "premium_money", "contracts", "experience_points" })
        add(name, amounts.value(name, 0));
    const Json levels = levelTables()["user_experience"];
    while (user["experience_points"] >= pointsForLevel(user["experience_level"].get<int>() + 1)) {
        add("experience_level", 1);
        for (const Json& level : levels)
            if (level["reached_level"] == user["experience_level"])
                for (const char* name : { "standard_money", "premium_money", "contracts" })
                    add(name, level[name]);
    }
    call.tellTo(user["id"], "User::UPDATED", user);
}
