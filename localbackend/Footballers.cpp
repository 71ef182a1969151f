/*
 * Invents footballers and works out what they can do and cost at a given second. The stored Json
 * holds base values and the freshness as it was at "fresh_at"; present freshness, values and price
 * are computed from these on demand, so time passes without anything being written.
 * newFootballer() makes the stored form, and footballerRecord() turns it into what goes out, with
 * the changes to come announced in advance. injure(), setFreshness() and hasBirthday() change the
 * stored form. No function here asks a clock: the second comes in as an argument.
 */
#include "Footballers.h"

#include "Catalogue.h"
#include "Dice.h"

#include <algorithm>
#include <cmath>

using namespace localbackend;

namespace {

constexpr int MINUTE = 60, DAY = 24 * 60 * MINUTE;
constexpr int REST = 6 * MINUTE; // brings back REST_BRINGS points of freshness
constexpr int REST_BRINGS = 10;
constexpr int YOUNGEST = 17, VETERAN = 31;
constexpr int YEAR = 4 * DAY;

// Where footballers come from, with the names and looks that go together. None of the four lists
// may be empty, because Dice::oneOf() takes a remainder by the number of entries. The numbers in
// `skins` and `hair` are indexes into the two tables of faceOf(), so they must stay below 7 and 5.
struct Country {
    const char* id;
    Texts names;
    const char* colour;
    std::vector<int> skins, hair; // places in the game's lists of colours; the likely ones stand twice
    std::vector<const char*> firstNames, lastNames;
};

// clang-format off
const std::vector<Country> COUNTRIES {
    { "de", { "Germany", "Deutschland", "Alemania", "Allemagne" }, "#DD0000", { 3, 3, 4, 5 }, { 0, 1, 2, 3 },
      { "Benno", "Till", "Malte", "Jannis", "Ruben", "Henrik" },
      { "Haferkorn", "Tannhuber", "Wiesenfels", "Kleefeld", "Birnstiel", "Regenbrecht" } },
    { "at", { "Austria", "Österreich", "Austria", "Autriche" }, "#C8102E", { 3, 3, 4 }, { 0, 1, 2 },
      { "Valentin", "Kilian", "Xaver", "Leopold", "Korbinian", "Matthis" },
      { "Almgruber", "Edelbacher", "Schneewandl", "Hollerwirt", "Moosleitgeb", "Zirbenthaler" } },
    { "ch", { "Switzerland", "Schweiz", "Suiza", "Suisse" }, "#DA291C", { 3, 3, 5, 1 }, { 0, 1, 3 },
      { "Reto", "Urs", "Beat", "Flurin", "Andri", "Curdin" },
      { "Sennhofer", "Arvenbühl", "Firnwiler", "Enzianer", "Rütimatter", "Gletscherli" } },
    { "nl", { "Netherlands", "Niederlande", "Países Bajos", "Pays-Bas" }, "#F36C21", { 3, 3, 1 }, { 2, 3, 4, 0 },
      { "Sjoerd", "Joost", "Bram", "Thijs", "Wouter", "Floris" },
      { "van der Tulp", "Waterlander", "Klompstra", "van Polderen", "Dijkwachter", "Windstra" } },
    { "be", { "Belgium", "Belgien", "Bélgica", "Belgique" }, "#FDDA24", { 3, 4, 2 }, { 0, 1, 2 },
      { "Lowie", "Gilles", "Warre", "Maxime", "Jasper", "Ferre" },
      { "Kasseyman", "Van Beffrooi", "Duinhuyse", "Schelderinckx", "Boskanter", "Van Sleyden" } },
    { "fr", { "France", "Frankreich", "Francia", "France" }, "#0055A4", { 3, 4, 1, 2 }, { 0, 0, 1 },
      { "Bastien", "Corentin", "Loïc", "Maël", "Rémi", "Yann" },
      { "Boisfleuret", "Pontdoré", "Champvallon", "Rivebelle", "Montrouvier", "Tourmontel" } },
    { "it", { "Italy", "Italien", "Italia", "Italie" }, "#009246", { 3, 4, 5 }, { 0, 0, 1 },
      { "Fausto", "Ettore", "Renzo", "Tiziano", "Elio", "Nevio" },
      { "Montechiarini", "Pietravento", "Boscoforte", "Lunardesi", "Ventolini", "Roccalunga" } },
    { "ie", { "Ireland", "Irland", "Irlanda", "Irlande" }, "#169B62", { 3 }, { 2, 2, 1, 4 },
      { "Cormac", "Fionn", "Oisín", "Eoin", "Ruairí", "Donnacha" },
      { "O'Cloverty", "McHeatherley", "Peatlorcan", "Stonewallan", "Harpwell", "Saltmarshe" } },
    { "pl", { "Poland", "Polen", "Polonia", "Pologne" }, "#DC143C", { 3, 3, 5 }, { 2, 3, 1 },
      { "Bartek", "Kuba", "Olek", "Wojtek", "Szymon", "Tymon" },
      { "Rzepakowicz", "Bursztyniak", "Gwiazdowiec", "Kamykowicz", "Wichrowiak", "Sosnogórski" } },
    { "dk", { "Denmark", "Dänemark", "Dinamarca", "Danemark" }, "#C8102E", { 3, 3, 4 }, { 3, 4, 2 },
      { "Asger", "Rasmus", "Villads", "Mikkel", "Storm", "Aksel" },
      { "Strandbakke", "Havnelund", "Bøgestrup", "Vindrose", "Lyngholmer", "Fjordstrup" } },
    { "se", { "Sweden", "Schweden", "Suecia", "Suède" }, "#006AA7", { 3, 3, 1 }, { 4, 4, 3, 1 },
      { "Viggo", "Tage", "Hjalmar", "Melker", "Sixten", "Folke" },
      { "Granvinge", "Norrskensson", "Blåklint", "Smultronqvist", "Stensjöholm", "Lingonbergh" } },
    { "no", { "Norway", "Norwegen", "Noruega", "Norvège" }, "#BA0C2F", { 3 }, { 4, 3, 2 },
      { "Eirik", "Sindre", "Torbjørn", "Vetle", "Odin", "Håvard" },
      { "Fjellvidde", "Nordlysvik", "Multebakken", "Torskevåg", "Isbreen", "Fossekall" } },
    { "fi", { "Finland", "Finnland", "Finlandia", "Finlande" }, "#003580", { 3 }, { 4, 2, 1 },
      { "Aarni", "Eino", "Oiva", "Tapio", "Väinö", "Onni" },
      { "Mustikkanen", "Järvituuli", "Koivunlehti", "Revontulinen", "Lumimäkelä", "Havupuro" } },
    { "tr", { "Turkey", "Türkei", "Turquía", "Turquie" }, "#E30A17", { 4, 5, 3 }, { 0, 0, 1 },
      { "Emirhan", "Kaan", "Onur", "Barış", "Tolga", "Cem" },
      { "Çınardağ", "Yıldızgöl", "Rüzgarlıoğlu", "Baharsoylu", "Karlıtepe", "Gülovacık" } },
    { "ng", { "Nigeria", "Nigeria", "Nigeria", "Nigeria" }, "#008751", { 2, 1 }, { 0 },
      { "Chidi", "Emeka", "Tunde", "Femi", "Obinna", "Segun" },
      { "Okwundu", "Adebimpeju", "Ezenduru", "Nwachidera", "Afolasadeh", "Umeokoro" } },
    { "ci", { "Ivory Coast", "Elfenbeinküste", "Costa de Marfil", "Côte d'Ivoire" }, "#FF8200", { 2, 1 }, { 0 },
      { "Ibrahim", "Yao", "Kouadio", "Adama", "Siaka", "Moussa" },
      { "Kouamassi", "N'Drissou", "Gbagnonou", "Tanohou", "Bléhouin", "Zadioré" } },
    { "gh", { "Ghana", "Ghana", "Ghana", "Ghana" }, "#FCD116", { 2, 1 }, { 0 },
      { "Kwame", "Kofi", "Yaw", "Kojo", "Ebo", "Nii" },
      { "Ansahene", "Owusuman", "Addokwei", "Agyemfra", "Amoakohene", "Mensimah" } },
    { "jp", { "Japan", "Japan", "Japón", "Japon" }, "#BC002D", { 3, 3, 4 }, { 0, 0, 1 },
      { "Haruki", "Sota", "Ren", "Daichi", "Yuto", "Minato" },
      { "Hoshigawara", "Kazemori", "Umibayashi", "Takenohara", "Asahimine", "Tsukihara" } },
    { "br", { "Brazil", "Brasilien", "Brasil", "Brésil" }, "#009C3B", { 0, 1, 4, 2 }, { 0, 0, 1 },
      { "Caio", "Davi", "Thales", "Ícaro", "Otávio", "Murilo" },
      { "Palmeiral", "Pedraverde", "Praialonga", "Montesol", "Serrazul", "Ribeirolindo" } },
    { "co", { "Colombia", "Kolumbien", "Colombia", "Colombie" }, "#FCD116", { 0, 4, 1 }, { 0, 0, 1 },
      { "Mateo", "Jairo", "Camilo", "Yerson", "Nelson", "Wílmer" },
      { "Sierralta", "Montevalle", "Riopalma", "Guayacán", "Colibriez", "Altamirales" } },
};
// clang-format on

/// The number from which the game makes a face. Its lowest byte holds the colours of hair and skin, spread
/// over more values than there are colours; the rest chooses the shapes.
int64_t faceOf(const Country& country, Dice& dice)
{
    // The drawn index is translated here into the value that goes into the number: hair into the
    // lowest four bits, skin into the next four, shapes from bit 8 up. Hair 5, skin 11 and shape 1
    // give 5 + 176 + 256 = 437. Table entries above 15 would spill into the neighbouring part.
    static const int hair[] = { 0, 3, 5, 6, 7 }, skin[] = { 0, 3, 6, 8, 11, 13, 15 };
    return hair[dice.oneOf(country.hair)] | skin[dice.oneOf(country.skins)] << 4
        | std::int64_t(dice.between(1, 0xFFFFFE)) << 8;
}

int within(int value, int least, int most) { return std::clamp(value, least, most); }

/// 0 for those who never were; earlier versions didn't note it.
std::int64_t hurtAt(const Json& footballer) { return footballer.value("hurt_at", std::int64_t(0)); }

// Zero to five stars from the highest of the three maximum values, rounded down. A maximum of 50
// gives 6 * 50 / 100 = 3, and 83 still gives 4. From 84 on it is 5, and min() keeps a maximum of
// 100 from giving 6.
int talentOf(const Json& footballer)
{
    int most = 0;
    for (const char* value : { "offense_maximum_value", "midfield_maximum_value", "defense_maximum_value" })
        most = std::max(most, footballer[value].get<int>());
    return std::min(5, 6 * most / 100);
}

} // namespace

Json localbackend::newFootballer(
    World& world, const std::string& position, int strength, std::int64_t second, int oldest)
{
    // The id seeds the dice, so name, country, face and values follow from it and from the
    // arguments. The order of the throws matters: one more throw in between changes what all later
    // ones give for the same id.
    const std::string id = world.newId();
    Dice dice(id);
    const Country& country = dice.oneOf(COUNTRIES);
    // With the default `oldest` of 33 nobody starts in the last year, as "last_age" is at least
    // 34. A caller who passes more can get somebody for whom priceOf() is 0.
    const int age = dice.between(YOUNGEST, oldest);
    Json footballer {
        { "id", id },
        { "firstname", dice.oneOf(country.firstNames) },
        { "lastname", dice.oneOf(country.lastNames) },
        { "country_id", country.id },
        { "player_type", position },
        { "domain_type", "Player" },
        { "style", faceOf(country, dice) },
        { "age", age },
        { "last_age", dice.between(34, 37) },
        { "birthday", second + dice.between(MINUTE, YEAR) },
        { "freshness", 100 },
        { "fresh_at", second },
        { "fit_at", 0 },
        { "training", nullptr },
        { "is_premium_player", false },
        { "cards_data", Json::array() },
        { "suspended_match_ids", Json::array() },
    };
    const auto isOneOf
        = [&](const char* first, const char* second) { return position == first || position == second; };
    // The best value gets 14 more and the two others 7 less, which cancels out, so the mean stays
    // near `strength`. An offender of strength 50 gets about 64, 43 and 43, each up to 3 more or
    // less. Clamping to 1 and 95 shifts the mean for very weak or very strong ones.
    for (auto [value, isBest] : { std::pair { "offense", isOneOf("offender", "") },
             { "midfield", isOneOf("midfielder", "") }, { "defense", isOneOf("defender", "keeper") } }) {
        const int base = within(strength + (isBest ? 14 : -7) + dice.between(-3, 3), 1, 95);
        footballer[std::string("base_") + value] = base;
        // The young have more room to grow: at 18, a base of 64 gets a maximum of 64 + 12 + 1 to
        // 12, so 77 to 88. From 30 on just the dice add to it.
        footballer[std::string(value) + "_maximum_value"]
            = within(base + std::max(0, 30 - age) + dice.between(1, 12), 1, 100);
    }
    return footballer;
}

// Freshness scales the base values between 60% at 0 and 100% at 100. A base of 64 at freshness 50
// gives 64 * 0.8 = 51.2, rounded to 51. The base itself stays as it is, so rest brings back
// everything.
Json localbackend::valuesAt(const Json& footballer, int freshness)
{
    Json values { { "freshness", freshness } };
    for (const char* value : { "offense", "midfield", "defense" })
        values[value]
            = std::lround(footballer[std::string("base_") + value].get<int>() * (0.6 + 0.004 * freshness));
    return values;
}

Json localbackend::footballerRecord(const Json& footballer, const std::string& teamId, std::int64_t second)
{
    // Works on a copy, from which the backend's own bookkeeping is taken out. What is needed of it
    // below is therefore read from `footballer`, not from `record`.
    Json record = footballer;
    for (const char* own : { "last_age", "birthday", "fresh_at", "hurt_at", "fit_at", "training" })
        record.erase(own);
    const int freshness = freshnessOf(footballer, second);
    record.update(valuesAt(footballer, freshness));
    record["stars"] = talentOf(footballer);
    // An empty team id means that nobody owns the footballer, who then costs the full price;
    // within a team the record shows what a sale brings.
    record["price"] = teamId.empty() ? priceOf(footballer) : salePriceOf(footballer);
    record["premium_price"]
        = footballer["is_premium_player"] ? priceOf(footballer) / STANDARD_PER_PREMIUM + 1 : 0;
    // One contract below strength 50, two from 50 to 99.
    record["needed_contracts"] = 1 + strengthOf(footballer) / 50;
    const Json injury { { "time", footballer["fit_at"] } }, none { { "time", 0 } };
    record["injuries_data"] = isInjured(footballer, second) ? injury : none;
    if (!teamId.empty())
        record["team_id"] = teamId;
    record["active_activities_data"] = Json::array();
    if (const Json& training = footballer["training"]; !training.is_null())
        record["active_activities_data"].push_back({ { "type", "training" },
            { "started_timestamp", training["started"] }, { "finished_timestamp", training["finished"] } });

    Json& updates = record["delayed_value_updates"] = Json::array();
    // Announces a whole new value for a later moment, not a difference. The times kept here are
    // seconds and those of the updates are milliseconds, hence the factor.
    const auto announce = [&](const std::string& name, const Json& value, std::int64_t at) {
        updates.push_back(
            { { "name", name }, { "value", value }, { "time", at * 1000 }, { "is_incremental", false } });
    };
    // Until that second isInjured() says no and the record shows no injury, so the later one has
    // to be announced here.
    if (const std::int64_t hurt = hurtAt(footballer); hurt > second) // in an attack that is still to be shown
        announce("injuries_data", injury, hurt);
    std::int64_t at = footballer["fresh_at"].get<std::int64_t>();
    // Replays the rests from "fresh_at" and announces those still to come. With freshness 85 noted
    // at second 0 and now at 400, the step to 95 at 360 is over and skipped, and the one to 100 at
    // 720 is announced as four updates: freshness and the three values. It must step like
    // freshnessOf(), or announced and computed freshness would drift apart.
    for (int rested = footballer["freshness"]; rested < 100;) {
        rested = std::min(100, rested + REST_BRINGS);
        at += REST;
        if (at <= second)
            continue;
        const Json values = valuesAt(footballer, rested);
        for (const auto& [name, value] : values.items())
            announce(name, value, at);
    }
    return record;
}

int localbackend::strengthOf(const Json& footballer)
{
    return (footballer["base_offense"].get<int>() + footballer["base_midfield"].get<int>()
               + footballer["base_defense"].get<int>())
        / 3;
}

/// Mostly strength, then talent and age. The best cost many times as much as good ones, so that there is
/// always somebody to save for. Who is about to retire is worth nothing.
int localbackend::priceOf(const Json& footballer)
{
    // Comes first because it overrides the minimum of 50 below.
    if (retiresNext(footballer))
        return 0;
    const int strength = strengthOf(footballer), age = footballer["age"];
    const double youth = age < 24 ? 1.3 : age < VETERAN ? 1 : 0.6;
    // Strength counts with its fourth power. At age 26 with talent 3, strength 50 gives 6250 * 4.2
    // = 26250, and strength 80 gives 40960 * 4.2 = 172032, rounded to 172050. Dividing by 50,
    // rounding and multiplying again makes it a multiple of 50, and max() makes 50 the lowest
    // price.
    return 50
        * std::max(
            1L, std::lround(std::pow(strength, 4) / 1000 * (3 + 0.4 * talentOf(footballer)) * youth / 50));
}

int localbackend::salePriceOf(const Json& footballer) { return priceOf(footballer) / 2; }

// Counts whole rests since "fresh_at": 40 at second 0 is 60 at second 1000, as two rests of 360
// seconds fit in. "fresh_at" may lie ahead of `second`, and max() then keeps the freshness from
// being reduced.
int localbackend::freshnessOf(const Json& footballer, std::int64_t second)
{
    const std::int64_t rests
        = std::max<std::int64_t>(0, second - footballer["fresh_at"].get<std::int64_t>()) / REST;
    return int(std::min<std::int64_t>(100, footballer["freshness"].get<int>() + REST_BRINGS * rests));
}

bool localbackend::isInjured(const Json& footballer, std::int64_t second)
{
    // The injury includes its first second but not "fit_at". Somebody never hurt has 0 for both,
    // so the second condition says no.
    return hurtAt(footballer) <= second && second < footballer["fit_at"];
}

void localbackend::injure(Json& footballer, std::int64_t second)
{
    // Seeded with id and second, so the same injury lasts equally long whenever it is worked out.
    // `second` may lie in the future; the footballer counts as fit until then.
    Dice dice(footballer["id"].get<std::string>() + std::to_string(second));
    footballer["hurt_at"] = second;
    footballer["fit_at"] = second + MATCH_DAY * dice.between(2, 6);
}

// Starts a new count of rests, so a rest that was under way is lost. Callers who want to take
// something off should begin with freshnessOf(), as the stored number doesn't include the rests
// since.
void localbackend::setFreshness(Json& footballer, int freshness, std::int64_t second)
{
    footballer["freshness"] = within(freshness, 0, 100);
    // What is due while nobody plays doesn't happen in order: nobody rests twice.
    footballer["fresh_at"] = std::max(second, footballer["fresh_at"].get<std::int64_t>());
}

// Changes the footballer when the birthday is due, in spite of its name, and answers whether it
// did. A second call for the same second does nothing, because the next birthday is then a year
// ahead.
bool localbackend::hasBirthday(Json& footballer, std::int64_t second)
{
    if (second < footballer["birthday"])
        return false;
    // One year, however long nobody has played.
    const int age = footballer["age"].get<int>() + 1;
    footballer["age"] = age;
    footballer["birthday"] = second + YEAR;
    // The first loss comes on turning 32. The maximum values stay, so talent doesn't sink with
    // age, while the price does with the base values. No value falls below 1.
    if (age > VETERAN)
        for (const char* value : { "base_offense", "base_midfield", "base_defense" })
            footballer[value] = std::max(1, footballer[value].get<int>() - 1);
    return true;
}

// Lists the countries under the same ids that newFootballer() stores as "country_id", with names
// in the language asked for.
Json localbackend::countries(const std::string& language)
{
    Json all = Json::array();
    for (const Country& country : COUNTRIES) {
        const std::string picture = std::string("static/images/countries/") + country.id + ".png";
        all.push_back({ { "id", country.id }, { "uuid", country.id }, { "shortcut", country.id },
            { "name", country.names[languageIndex(language)] }, { "color", country.colour },
            { "thumbnail_image_url", picture }, { "detail_image_url", picture } });
    }
    return all;
}
