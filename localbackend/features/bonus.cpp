#include "../Catalogue.h"
#include "features.h"

using namespace localbackend;

namespace {

constexpr int DAY = 24 * 3600;

/// The days on which the player came, and what that is called. Each step pays a ball more.
struct Step {
    int days;
    Texts names;
};
constexpr Step STEPS[] {
    { 1, { "Kick-off", "Anstoß", "Saque inicial", "Coup d'envoi" } },
    { 3, { "Warm-up", "Aufwärmen", "Calentamiento", "Échauffement" } },
    { 5, { "Regular", "Stammplatz", "Titular", "Titulaire" } },
    { 7, { "First week", "Erste Woche", "Primera semana", "Première semaine" } },
    { 14, { "Team player", "Teamgeist", "Espíritu de equipo", "Esprit d'équipe" } },
    { 21, { "Captain's armband", "Kapitänsbinde", "Brazalete de capitán", "Brassard de capitaine" } },
    { 30, { "Club legend", "Vereinslegende", "Leyenda del club", "Légende du club" } },
};

Json getDailyLoginSteps(Call& call)
{
    Json steps = Json::array();
    for (const auto& [days, names] : STEPS)
        steps.push_back({ { "days", days }, { "name", names[languageIndex(call.language())] } });
    return steps;
}

/// Whether it is the first time today.
bool isNewDay(Call& call, const char* what)
{
    Json& last = call.player()["bonus"][what];
    const std::int64_t today = call.seconds() / DAY;
    return std::exchange(last, today) != today;
}

/// The game asks for this from its start on. The first time on a day, it greets with the bonus, and again
/// after each login until that is taken. Who has yet to found a club has other things to do.
Json getAsynchronousEvents(Call& call)
{
    if (!call.greets)
        return true;
    Json& bonus = call.player()["bonus"];
    const bool isFirstDay = !bonus.contains("greeted"), isNew = isNewDay(call, "greeted");
    if (isNew && !isFirstDay) {
        call.user()["daily_login_count"] = call.user()["daily_login_count"].get<int>() + 1;
        call.tellUser();
    }
    const bool isNewLogin = std::exchange(bonus["login"], call.session()) != call.session();
    if ((isNew || isNewLogin) && call.player().count("team")
        && bonus.value("collected", 0) != bonus["greeted"])
        call.tell("Bonus::OPEN_POPUP");
    return true;
}

Json collectLoginRewards(Call& call)
{
    const int count = call.user()["daily_login_count"];
    const int balls = std::ranges::count_if(STEPS, [&](const auto& step) { return step.days <= count; });
    if (!isNewDay(call, "collected"))
        throw Refusal(Refusal::NOT_ALLOWED, "Today's bonus has been collected");
    const Json reward { { "premium_money", balls } };
    earn(call, reward);
    return reward;
}

/// Everybody in the social network is invited.
Json getAllInvitations(Call& call)
{
    Json invitations = Json::array();
    for (const auto& [token, account] : call.world.socialAccounts)
        if (const bool isJoined = account.contains("user"); !isJoined || account["user"] != call.userId())
            invitations.push_back({ { "invited_user_id", account["id"] }, { "is_joined", isJoined },
                { "is_bonus_received", isJoined } });
    const auto tier = [](int friends, const char* kind, const Json& reward) {
        return Json { { "invitations", friends },
            { "rewards_data", Json::array({ { { "id", std::to_string(friends) }, { kind, reward } } }) } };
    };
    return { { "invitations", invitations },
        { "rewards",
            { tier(1, "premium_money", 2), tier(2, "item_id", "fountain"), tier(3, "premium_money", 10),
                tier(5, "item_id", "statue"), tier(10, "premium_money", 50) } } };
}

} // namespace

Feature localbackend::bonus()
{
    return { {
        { "bonus/GetDailyLoginSteps", getDailyLoginSteps },
        { "bonus/CollectLoginRewards", collectLoginRewards },
        { "bonus/GetAllInvitations", getAllInvitations },
        { "user/GetAsynchronousEvents", getAsynchronousEvents },
    } };
}
