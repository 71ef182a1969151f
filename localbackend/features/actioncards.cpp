/*
 * Serves the catalogue of loot and action cards, each player's stock of both, and the crafting
 * that turns loot into a card. A stock is a JSON object in the player's record that maps an id to
 * a count; a Collection names its field, its id key and its events. countOf and change read and
 * write a stock, and give and take also tell the player. Crafting first checks the loot offered,
 * then charges for what is missing, and only then changes the stocks, so a refusal on the way
 * leaves them as they were.
 */
#include "../ActionCards.h"
#include "../Dice.h"
#include "features.h"

using namespace localbackend;

namespace {

// An item has a price in one currency only, and the other is 0. The rareness is also the limit
// that someLoot rolls against.
struct Loot {
    const char* id;
    Texts names;
    int rareness; ///< up to 50 common, up to 5 rare, up to 2 super rare
    int standard, premium; ///< to craft without it
};

// clang-format off
const Loot LOOT_ITEMS[] = {
    { "laces", { "Laces", "Schnürsenkel", "Cordones", "Lacets" }, 50, 150, 0 },
    { "whistle", { "Whistle", "Trillerpfeife", "Silbato", "Sifflet" }, 45, 150, 0 },
    { "bottle", { "Bottle", "Trinkflasche", "Botella", "Gourde" }, 40, 200, 0 },
    { "cone", { "Cone", "Hütchen", "Cono", "Plot" }, 35, 200, 0 },
    { "scarf", { "Fan Scarf", "Fanschal", "Bufanda", "Écharpe" }, 30, 250, 0 },
    { "shin_guard", { "Shin Guard", "Schienbeinschoner", "Espinillera", "Protège-tibia" }, 20, 300, 0 },
    { "armband", { "Captain's Armband", "Kapitänsbinde", "Brazalete", "Brassard" }, 5, 0, 2 },
    { "gloves", { "Goalkeeper's Gloves", "Torwarthandschuhe", "Guantes", "Gants" }, 5, 0, 2 },
    { "board", { "Tactics Board", "Taktiktafel", "Pizarra", "Tableau tactique" }, 4, 0, 3 },
    { "golden_boot", { "Golden Boot", "Goldener Schuh", "Bota de oro", "Chaussure d'or" }, 2, 0, 6 },
    { "lucky_coin", { "Lucky Coin", "Glücksmünze", "Moneda de la suerte", "Pièce porte-bonheur" }, 1, 0, 8 },
};

// After the texts come the success factor, whether the card attacks, the move types and the loot
// needed. Loot may be listed twice, as the two cones of "feint", and craft then asks for two. Each
// loot id must be in LOOT_ITEMS, or lootOf refuses to price it when it is missing.
const Card ACTION_CARDS[] = {
    { "long_run", { "Long Run", "Langer Lauf", "Carrera larga", "Longue course" },
      { "Fresh legs on the wing.", "Frische Beine auf dem Flügel.", "Piernas frescas en la banda.", "Des jambes fraîches sur l'aile." },
      15, true, { "run" }, { "laces", "bottle" } },
    { "low_cross", { "Low Cross", "Flache Flanke", "Centro raso", "Centre à ras de terre" },
      { "Nobody clears what rolls.", "Was rollt, köpft niemand weg.", "Lo que rueda no se despeja.", "Ce qui roule ne se dégage pas." },
      25, true, { "cross", "corner" }, { "laces", "cone" } },
    { "hard_shot", { "Hard Shot", "Gewaltschuss", "Disparo potente", "Tir puissant" },
      { "First the bang, then the ball.", "Erst der Knall, dann der Ball.", "Primero el estruendo.", "D'abord le bruit." },
      40, true, {}, { "shin_guard", "whistle", "laces" } },
    { "feint", { "Feint", "Finte", "Amago", "Feinte" },
      { "Left! No, right.", "Links! Nein, rechts.", "¡Izquierda! No, derecha.", "À gauche ! Non, à droite." },
      60, true, {}, { "cone", "cone", "board" } },
    { "dream_goal", { "Dream Goal", "Traumtor", "Golazo", "But de rêve" },
      { "They will show it for years.", "Das zeigen sie noch in Jahren.", "Lo repetirán durante años.", "On le montrera pendant des années." },
      90, true, {}, { "golden_boot", "board", "scarf", "laces" } },
    { "wall", { "Wall", "Mauer", "Barrera", "Mur" },
      { "Shoulder to shoulder.", "Schulter an Schulter.", "Hombro con hombro.", "Épaule contre épaule." },
      20, false, { "free_kick", "corner" }, { "cone", "whistle" } },
    { "offside_trap", { "Offside Trap", "Abseitsfalle", "Fuera de juego", "Piège du hors-jeu" },
      { "One step forward, together.", "Einen Schritt vor, alle zusammen.", "Un paso adelante, juntos.", "Un pas en avant, ensemble." },
      45, false, { "run", "cross" }, { "whistle", "bottle", "scarf" } },
    { "great_save", { "Great Save", "Glanzparade", "Paradón", "Arrêt réflexe" },
      { "Fingertips are enough.", "Fingerspitzen genügen.", "Bastan las yemas.", "Du bout des doigts." },
      70, false, {}, { "gloves", "shin_guard", "bottle" } },
    { "iron_defence", { "Iron Defence", "Eiserne Abwehr", "Defensa de hierro", "Défense de fer" },
      { "Nothing gets through here.", "Hier kommt nichts durch.", "Por aquí no pasa nada.", "Rien ne passe ici." },
      100, false, {}, { "lucky_coin", "armband", "shin_guard", "cone" } },
};
// clang-format on

const Loot& lootOf(const std::string& id)
{
    // Compares the text, since one side is a std::string. The reference that is returned points
    // into the static table, so it stays valid.
    for (const Loot& item : LOOT_ITEMS)
        if (item.id == id)
            return item;
    throw Refusal(Refusal::BAD_REQUEST, "There is no loot \"" + id + "\"");
}

Json getAllLootItems(Call& call)
{
    Json items = Json::array();
    for (const Loot& item : LOOT_ITEMS) {
        const std::string picture = std::string("static/images/loot/") + item.id + ".png";
        items.push_back({ { "id", item.id }, { "name", item.names[languageIndex(call.language())] },
            { "description", "" }, { "reward_image_url", picture }, { "inventory_image_url", picture },
            { "max_amount", 99 }, { "rareness", item.rareness }, { "premium_money", item.premium },
            { "standard_money", item.standard } });
    }
    return items;
}

Json getAllActionCards(Call& call)
{
    const size_t language = languageIndex(call.language());
    Json cards = Json::array();
    // Rareness is derived from success: "long_run" with 15 goes out as 85, "iron_defence" with 100
    // as 0. The one flag for attacking fills three fields, which therefore can't disagree.
    for (const Card& card : ACTION_CARDS)
        cards.push_back({ { "id", card.id }, { "name", card.names[language] },
            { "description", card.descriptions[language] }, { "type", "match_chance" },
            { "chance_type", card.attacks ? "attack" : "defence" }, { "move_types", card.moves },
            { "success_factor", card.success }, { "red_card_factor", 0 }, { "injury_factor", 0 },
            { "rareness", 100 - card.success },
            { "image_url", std::string("static/images/actioncards/") + card.id + ".png" },
            { "is_defending_card", !card.attacks }, { "is_attacking_card", card.attacks },
            { "needed_loot_item_ids", card.loot } });
    return cards;
}

Endpoint inventory(const Collection& collection)
{
    // Captures the collection by value, so the endpoint doesn't depend on the argument outliving
    // this call.
    return [=](Call& call) {
        Json entries = Json::array();
        for (const auto& [id, count] : call.player()[collection.records].items())
            entries.push_back({ { collection.idKey, id }, { "count", count } });
        return entries;
    };
}

/// Takes the loot that the player adds and the price of what is missing. The game has put that loot away by
/// itself: no event tells of it.
Json craft(Call& call)
{
    const Card& card = cardOf(call.text("action_card"));
    const std::vector<std::string> added = call.list("loot_items");
    // A copy of the needed loot, from which each accepted item is crossed off. What is left at the
    // end has to be paid for.
    std::vector<std::string> missing(card.loot.begin(), card.loot.end());
    const Json order = { card.id, added };
    // The last order that went through, kept to recognise it when it comes again.
    Json& crafted = call.player()["crafted"];
    for (const std::string& id : added) {
        const auto needed = std::find(missing.begin(), missing.end(), id);
        // Compares how often the id occurs in the whole request with the stock: two cones offered
        // with one in stock fail at the first cone already.
        const bool isOwned = std::count(added.begin(), added.end(), id) <= countOf(call.player(), LOOT, id);
        // Only an order that the stock no longer covers can count as a repeat. The same order with
        // enough loot left is a new one. Clearing the record excuses a single repeat, and the next
        // is refused below.
        if (!isOwned && crafted == order) { // sent again after its answer was lost
            crafted = nullptr;
            return true;
        }
        // Also catches too many of a kind: "feint" needs two cones, so a third finds none left to
        // cross off.
        if (needed == missing.end() || !isOwned)
            throw Refusal(Refusal::NOT_ALLOWED, "The loot \"" + id + "\" isn't there or isn't needed");
        missing.erase(needed);
    }
    // If "feint" is crafted with one cone, a cone and the board are missing: 200 standard and 3
    // premium.
    std::int64_t standard = 0, premium = 0;
    for (const std::string& id : missing) {
        standard += lootOf(id).standard;
        premium += lootOf(id).premium;
    }
    // Has to come before the stocks change, because pay refuses the call when the money isn't
    // enough.
    if (standard + premium > 0)
        pay(call, standard, premium, call.number("with_premium_money"));
    // Can't go below zero, as the loop above has compared each id's full number with the stock.
    for (const std::string& id : added)
        change(call.player(), LOOT, id, -1);
    give(call, call.player(), CARDS, card.id);
    crafted = order;
    return true;
}

void equip(World& world, Player& player, std::int64_t)
{
    // Both stocks start as empty objects, since change erases by key and that needs an object.
    player[LOOT.records] = player[CARDS.records] = Json::object();
    player["crafted"] = nullptr;
    if (!world.startsRunning())
        return;
    // This loot covers "feint" in full, with two cones and a board, while "great_save" would still
    // lack the shin guard for 300.
    player[LOOT.records] = { { "laces", 3 }, { "whistle", 2 }, { "bottle", 1 }, { "cone", 2 }, { "board", 1 },
        { "gloves", 1 } };
    player[CARDS.records] = { { "hard_shot", 2 }, { "feint", 1 }, { "wall", 1 }, { "great_save", 1 } };
}

} // namespace

const Card& localbackend::cardOf(const std::string& id)
{
    for (const Card& card : ACTION_CARDS)
        if (card.id == id)
            return card;
    throw Refusal(Refusal::BAD_REQUEST, "There is no action card \"" + id + "\"");
}

int localbackend::countOf(const Player& player, const Collection& collection, const std::string& id)
{
    // Uses find so that reading adds no field. A null stock counts as empty, because value() would
    // throw on it.
    const auto counts = player.find(collection.records);
    return counts == player.end() || counts->second.is_null() ? 0 : counts->second.value(id, 0);
}

void localbackend::change(Player& player, const Collection& collection, const std::string& id, int by)
{
    const int count = countOf(player, collection, id) + by;
    // A count of zero is erased, not stored, so the inventories list only what the player has.
    if (count > 0)
        player[collection.records][id] = count;
    else
        player[collection.records].erase(id);
}

void localbackend::give(Call& call, Player& player, const Collection& collection, const std::string& id)
{
    change(player, collection, id, 1);
    call.tellTo(
        player["user"]["id"], std::string(collection.events) + "::ADDED", { { collection.idKey, id } });
}

void localbackend::take(Call& call, Player& player, const Collection& collection, const std::string& id)
{
    // Doesn't look whether the player has one; that is up to the caller, by countOf.
    change(player, collection, id, -1);
    call.tellTo(
        player["user"]["id"], std::string(collection.events) + "::REMOVED", { { collection.idKey, id } });
}

std::string localbackend::someLoot(const std::string& name)
{
    Dice dice(name);
    // Draws an item and keeps it if a roll up to 50 doesn't exceed its rareness, else draws again.
    // "laces" pass with every roll, so the loop can end, while "lucky_coin" needs a 1. The values
    // add up to 237, so with even dice laces come 50 times in 237.
    for (;;)
        if (const Loot& item = dice.oneOf(LOOT_ITEMS); dice.between(1, 50) <= item.rareness)
            return item.id;
}

Feature localbackend::actionCards()
{
    // Both inventories share one factory and differ only in the collection.
    return {
        {
            { "actioncard/GetAllLootItems", getAllLootItems },
            { "actioncard/GetAllActionCards", getAllActionCards },
            { "actioncard/GetLootItemInventory", inventory(LOOT) },
            { "actioncard/GetActionCardInventory", inventory(CARDS) },
            { "actioncard/CraftActionCard", craft },
        },
        equip,
    };
}
