/*
 * Answers the game's questions about items: static files and API calls share the catalogue
 * functions, with the language fixed by the path or taken from the call.
 */
#include "../Catalogue.h"
#include "features.h"

using namespace localbackend;

Feature localbackend::items()
{
    // Captures the language by copy, as the handler outlives this call's argument.
    const auto file = [](const std::string& language) {
        return [=](Call& call) { return call.answerPlainly(), itemCatalogue(language); };
    };
    return { {
        { "/static/generated/AllItems.json", file("en") },
        { "/static/generated/AllItems_en.json", file("en") },
        { "/static/generated/AllItems_de.json", file("de") },
        { "/static/generated/AllItems_es.json", file("es") },
        { "/static/generated/AllItems_fr.json", file("fr") },
        { "game/GetAllCategories", [](Call& call) { return itemCategories(call.text("lang")); } },
        { "game/GetPortalConfiguration", [](Call& call) { return portalConfiguration(call.baseUrl); } },
        { "game/GetLevelBalances", [](Call&) { return levelTables(); } },
    } };
}
