/*
 * Sets up the admin console: a proxy for each kind of backend object, then the console's loader
 * and the commands. Each proxy is given its kind, the parent kind it hangs under and three strings
 * of property names. The parents form two trees, one below the user and one below the tournament.
 */
#include "modules/admin/CheatModule.h"

#include "modules/admin/CheatDefines.h"
#include "modules/admin/controller/CheatCommands.h"
#include "modules/admin/model/CheatProxies.h"
#include "modules/admin/view/CheatConsoleLoader.h"

using namespace CheatDefines;

namespace {

class CheatStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        // User and tournament have no parent. They are the roots, and have commands of their own
        // to search or load them.
        add<UserCheatProxy>(MODULE_USER, {},
            { "first_name language_code id last_game_action last_login last_login_bonus "
              "last_login_count_increase last_name middle_name name registered settings",
                "contracts daily_login_count experience_level experience_points is_editor premium_money "
                "standard_money",
                "" });
        add<TournamentCheatProxy>(MODULE_TOURNAMENT, {},
            { "finished finished_matches finished_instances id initialised start_time unfinished_instances "
              "unfinished_matches",
                "", "" });
        add<PaymentCheatProxy>(MODULE_PAYMENT, { MODULE_USER, "id" },
            { "currency facebook_status facebook_type facebook_user_country id payment_profile_id "
              "premium_amount price timestamp user_got_premium_money valid",
                "", "" });
        // Below a user come grids, below a grid its items and teams, and below a team its players:
        // from user to player it takes three steps. Kinds that need no class of their own share
        // CheatProxy and differ only in what they are given here.
        add<CheatProxy>(MODULE_GRID, { MODULE_USER, "id" },
            { "grid_template_id is_default team_id width depth user_id", "", "name" });
        // The pieces of a property string are joined by the language, so each but the last must
        // end in a space: otherwise two names would run together, as in
        // "last_horizontal_celllast_vertical_cell".
        add<CheatProxy>(MODULE_ITEM, { MODULE_GRID, "id" },
            { "flash_id grid_id id item_id states",
                "build_time first_horizontal_cell first_vertical_cell last_horizontal_cell "
                "last_vertical_cell",
                "actual_state" });
        add<CheatProxy>(
            MODULE_ACTION_CARD, { MODULE_USER, "id" }, { "action_card_id user_id", "count last_update", "" });
        add<CheatProxy>(MODULE_TEAM, { MODULE_GRID, "id" },
            { "club_id id states", "fans hardness league_step line_up morale tactical_alignment", "name" });
        add<CheatProxy>(MODULE_PLAYER, { MODULE_TEAM, "id" },
            { "id team_id",
                "age country_id defense defense_maximum_value defense_minimum_value freshness "
                "freshness_maximum_value freshness_minimum_value midfield midfield_maximum_value "
                "midfield_minimum_value next_freshnes_increase offense offense_maximum_value "
                "offense_minimum_value price retire_age",
                "cards_data firstname injuries_data lastname player_type suspended_match_ids" });
        add<CheatProxy>(
            MODULE_LOOT, { MODULE_USER, "id" }, { "loot_item_id user_id", "count last_update", "" });
        add<TournamentInstanceCheatProxy>(MODULE_TOURNAMENT_INSTANCE, { MODULE_TOURNAMENT, "id" },
            { "finished_matches id unfinished_matches", "", "" });
        add<InvitationCheatProxy>(MODULE_INVITATION, { MODULE_USER, "id" },
            { "inviting_user_id invited_user_id is_joined is_bonus_reveived", "", "" });
        // The loader is registered as a proxy because the command that opens the console finds it
        // as one.
        core()->registerProxy(make<CheatConsoleLoader>());
        // The commands come last, so that none can run before the proxies that it looks up are
        // there.
        registerCheatCommands(*core());
    }

private:
    // The parameters have fixed types so that the calls above can pass plain braces, which a
    // deduced type wouldn't accept. Each proxy gets its own copy of the properties.
    template <class T>
    void add(const char* kind, const CheatProxy::Parent& parent, const CheatProperties& properties) const
    {
        core()->registerProxy(make<T>(kind, parent, make<CheatProperties>(properties)));
    }
};

} // namespace

const Class* CheatModule::getStartupCommand() const { return &Class::of<CheatStartupCommand>(); }
