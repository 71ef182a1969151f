/*
 * Turns one record of the catalogue into a `GameItemVO`. The fields an item can't do without are
 * read first, and a missing or malformed one throws; `ItemProxy::addItem` catches that and drops
 * the item, which may be half filled by then. The states are mapped next, because a construction
 * requirement may have to be added to the initial one. Category and sounds are looked up in the
 * two proxies given to the constructor, so what those hold at the time of mapping decides what the
 * item gets.
 */
#include "common/gamedata/model/mapper/ItemMapper.h"

#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/ItemCategoryProxy.h"
#include "data/mapper/MappingUtil.h"
#include "modules/resources/ResourceDefines.h"
#include "modules/sound/SoundProxy.h"

namespace {

/// What the record can't do without.
Value need(const Dict& record, const char* key)
{
    // Only a value of none counts as missing; an empty text or a 0 passes.
    const Value value = record.get(key);
    if (value.isNone())
        throw FormatError(QString("item \"%1\" has no \"%2\"").arg(record.get("id").toString(), key));
    return value;
}

QStringList needTexts(const Dict& record, const char* key)
{
    // The key has to be there and hold a list, but the list may be empty.
    const Value list = need(record, key);
    if (!list.is<AnyList>())
        throw FormatError(QString("\"%2\" of item \"%1\" is no list").arg(record.get("id").toString(), key));
    return MappingUtil::parseTexts(list);
}

/// The engine visits each cell of a footprint.
double needSize(const Dict& record, const char* key)
{
    constexpr double LARGEST = 1000;
    const double size = readNumber(need(record, key));
    // Both ends are allowed: 0 and 1000 pass, 1000.5 and -1 throw.
    if (size < 0 || size > LARGEST)
        throw FormatError(QString("item \"%1\" has an impossible %2").arg(record.get("id").toString(), key));
    return size;
}

Ref<RequirementVo> purchaseRequirementsOf(const Dict& record)
{
    // An object is made even if the record names no price or condition, since `ItemProxy` reads
    // the requirements without checking for none.
    const auto requirements = make<RequirementVo>();
    requirements->standardMoney = readInteger(record.get("buy_standard_price"));
    requirements->premiumMoney = readInteger(record.get("buy_premium_price"));
    requirements->level = readInteger(record.get("required_level"));
    requirements->leagueStep = readInteger(record.get("required_league_step_number"));
    return requirements;
}

Ref<AdditionalItemProperties> additionalPropertiesOf(const Dict& record)
{
    const auto source = record.get("additional_properties").as<Dict>();
    // An empty record counts like a missing one. The item then has no additional properties, and
    // `ItemProxy::getItemByShopIndex` passes over it.
    if (!source || source->size() == 0)
        return {};
    const auto properties = make<AdditionalItemProperties>();
    properties->activityType = source->get<QString>("activity_type");
    properties->maxActivities = readInteger(source->get("max_activities"));
    properties->shopIndex = readInteger(source->get("shopIndex"));
    return properties;
}

} // namespace

ItemMapper::ItemMapper(const Ref<ItemCategoryProxy>& categories, const Ref<SoundProxy>& sounds)
    : m_categories(categories)
    , m_sounds(sounds)
{
}

void ItemMapper::mapData(const Value& target, const Value& source)
{
    using namespace GameDataDefines;
    const auto item = target.as<GameItemVO>();
    const auto values = source.as<Dict>();
    if (!values)
        throw FormatError("an item that is no record: " + source.toString());
    const Dict& record = *values;

    item->id = need(record, "id").toString();
    item->bounds = { needSize(record, "width"), needSize(record, "depth"), needSize(record, "height") };
    item->name = record.get<QString>("name");
    // Has to be set before the states are dealt with, as the check for construction below reads
    // the item's tags.
    item->tags = needTexts(record, "tag_names");
    item->mandatoryParentItemIds = needTexts(record, "mandatory_parent_item_ids");
    item->optionalParentItemIds = needTexts(record, "optional_parent_item_ids");
    item->uuid = record.get<QString>("uuid");
    item->upgradeItemId = record.get<QString>("upgrade_item_id");
    item->parentItemId = record.get<QString>("parent_item_id");

    m_states.mapData(item, source);
    // `StateMapper` adds this requirement for tags that a state brings along; here it follows from
    // the item's own tags and goes to the initial state alone. Requirements already there are
    // kept, and an item without an initial state is skipped.
    if (item->initialState && item->initialState->resourceRequirements.empty()
        && item->tags.contains(ITEM_TAG_REQUIRES_CONSTRUCTING))
        item->initialState->resourceRequirements
            = { make<ResourceRequirement>(ResourceDefines::REQUIREMENT_CONSTRUCTING) };

    // Looked up once, by id or name. If the table doesn't have it, the item stays without a
    // category, and `ItemCategoryProxy` gives no limits for it.
    item->category = m_categories->getCategoryById(record.get<QString>("category_id"));
    item->staticPurchaseRequirements = purchaseRequirementsOf(record);
    item->sellStandardPrice = readInteger(record.get("sell_standard_price"));
    item->stadiumCapacity = readInteger(record.get("stadium_capacity"));
    item->fans = readInteger(record.get("fans"));
    const std::pair<const char*, const char*> sounds[] {
        { ITEM_STATE_BUILDING, "building_sound_id" },
        { ITEM_STATE_PENDING, "pending_sound_id" },
        { ITEM_STATE_PRODUCING, "producing_sound_id" },
        { ITEM_STATE_PRODUCED, "produced_sound_id" },
    };
    for (const auto& [state, key] : sounds) {
        const QString id = record.get<QString>(key);
        // All four states get an entry; one without a sound id gets a fresh `SoundVO`.
        item->stateSounds[state] = id.isEmpty() ? make<SoundVO>() : m_sounds->getSoundById(id);
    }
    item->additionalProperties = additionalPropertiesOf(record);
    // A missing value or a 0 leaves the field at its default.
    if (truth(record.get("max_amount_of_this_item")))
        item->maxAmountOfThisItem = readInteger(record.get("max_amount_of_this_item"));
    // This image goes first; the common one is taken only if it is missing or empty.
    const Value image = record.get("pot_shop_image_url");
    item->shopImageUrl = (truth(image) ? image : record.get("shop_image_url")).to<QString>();
}
