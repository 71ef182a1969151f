/*
 * Loads the catalogue of items and answers questions about it. A request asks for the player's
 * language first, then for the list without a language, and then starts over a limited number of
 * times; the asker is handed along through all of these steps. The response is mapped record by
 * record into a list that keeps the order and a table by id, which the lookups share. Lookups made
 * before the response has come find nothing. The last part compares an item's price and conditions
 * with what a player and a team have.
 */
#include "common/gamedata/model/ItemProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/ItemCategoryProxy.h"
#include "common/gamedata/model/mapper/ItemMapper.h"
#include "common/userdata/UserDataVO.h"
#include "modules/main/FlashVarsProxy.h"
#include "modules/popups/Messages.h"
#include "modules/sound/SoundProxy.h"

ItemProxy::ItemProxy()
    : Proxy(NAME)
{
}

// The mapper keeps both proxies it is given here and uses them for all records that come later.
void ItemProxy::onRegister() { m_mapper = make<ItemMapper>(find<ItemCategoryProxy>(), find<SoundProxy>()); }

// Loading

void ItemProxy::loadAssetsList(const Value& asker)
{
    const QString locale = find<FlashVarsProxy>()->getValue("locale").to<QString>();
    request("_" + (locale.isEmpty() ? "en" : locale), { this, &ItemProxy::requestWithoutLanguage }, asker);
}

void ItemProxy::requestWithoutLanguage(const Ref<ResponseVo>&, const Value& asker)
{
    // The count is compared when the request is sent. If everything fails, counts 0 to 4 each lead
    // to another round and count 5 doesn't: six rounds of two requests, twelve in all.
    constexpr int MOST_RETRIES = 5;
    // Without anybody to handle it, the last failure is shown to the player.
    request("", m_retries < MOST_RETRIES ? Handler(this, &ItemProxy::retry) : Handler(), asker);
}

void ItemProxy::retry(const Ref<ResponseVo>&, const Value& asker)
{
    ++m_retries;
    loadAssetsList(asker);
}

void ItemProxy::request(const QString& language, const Handler& onError, const Value& asker)
{
    using namespace CommunicatorApiDefines;
    const QString base = find<FlashVarsProxy>()->getValue("baseUrl").to<QString>();
    // The asker travels as an extra argument to whichever handler is called, so a retry still
    // knows whom to answer.
    find<CommunicatorRequestProxy>()->sendRequest(
        make<CachedRequestVo>(base + GET_ALL_ITEMS + language + GET_ALL_ITEMS_DATATYPE),
        { this, &ItemProxy::setItems }, onError, { asker });
}

void ItemProxy::setItems(const Ref<ResponseVo>& response, const Value& asker)
{
    // Thrown before anything is changed: the catalogue stays as it was and the asker gets no
    // answer from here.
    if (!response->data.is<AnyList>())
        throw InvalidResponseError(" " + response->request->url);
    for (const Value& record : elements(response->data))
        addItem(record);
    // Set before anyone is told, so that a listener who calls `isLoaded` gets true.
    m_isLoaded = true;
    send(GameDataDefines::INFO_ITEM_LIST_LOADED, m_items);
    answer(asker, m_items);
}

/// A record that can't be used is named to the player and left out.
void ItemProxy::addItem(const Value& record)
{
    const auto item = make<GameItemVO>();
    // Errors of the mapper and a repeated id both end in the catch below, so one bad record
    // doesn't stop the others. Of two usable records with the same id the first one stays.
    try {
        m_mapper->mapData(item, record);
        if (const auto known = getItemById(item->id))
            throw FormatError("id " + item->id + " already in use by " + known->name);
    } catch (const Error& error) {
        return tellPlayer(*this, error.message(), "Item Error");
    }
    // `StateMapper` finds no initial state if the record has no transitions or marks none of them.
    // Such an item isn't entered, so its id isn't taken either.
    if (!item->initialState)
        return; // it can't be placed
    // Both have to be filled together: the table serves `getItemById` and `chain`, the list serves
    // everything that goes through the items in order.
    m_byId.insert(item->id, item);
    m_items->add(item);
}

// Looking up

template <class Test> ItemProxy::Items ItemProxy::firstItems(int max, Test isMeant) const
{
    Items found;
    for (const auto& item : getAllItems()) {
        // Tested before the item is, so a `max` of 0 gives an empty list.
        if (int(found.size()) >= max)
            break;
        if (isMeant(*item))
            found.push_back(item);
    }
    return found;
}

Ref<GameItemVO> ItemProxy::getItemByShopIndex(int index) const
{
    const Items found = firstItems(1, [&](const GameItemVO& item) {
        return item.additionalProperties && item.additionalProperties->shopIndex == index;
    });
    return found.empty() ? Ref<GameItemVO>() : found.front();
}

ItemProxy::Items ItemProxy::getItemsByLevel(int level, int leagueStep, int max) const
{
    return firstItems(max, [&](const GameItemVO& item) {
        const RequirementVo& required = *item.staticPurchaseRequirements;
        // A required step of 0 is no condition. Lower steps are higher up: for a team on step 3,
        // an item that requires 5 passes, and one that requires 2 doesn't.
        return required.level == level && (required.leagueStep == 0 || required.leagueStep >= leagueStep);
    });
}

ItemProxy::Items ItemProxy::getItemsByLeagueStep(int level, int leagueStep, int max) const
{
    return firstItems(max, [&](const GameItemVO& item) {
        const RequirementVo& required = *item.staticPurchaseRequirements;
        // Here the step has to match exactly, while the level need only be reached: a player of
        // level 9 gets an item for level 7, but not one for level 12.
        return required.leagueStep == leagueStep && (required.level == 0 || required.level <= level);
    });
}

ItemProxy::Items ItemProxy::getLevelUpInheritanceList(const Ref<GameItemVO>& item) const
{
    return chain(item, &GameItemVO::parentItemId);
}

ItemProxy::Items ItemProxy::getAllLevelUps(const Ref<GameItemVO>& item) const
{
    return chain(item, &GameItemVO::upgradeItemId);
}

/// Ends before an item that it has passed already, or that isn't known.
ItemProxy::Items ItemProxy::chain(Ref<GameItemVO> item, QString GameItemVO::*next) const
{
    Items chain;
    // If a leads to b and b leads back to a, the result is a, b; without the search the loop would
    // never end.
    while (item && std::ranges::find(chain, item) == chain.end()) {
        chain.push_back(item);
        item = getItemById(item.get()->*next);
    }
    return chain;
}

// Buying

Ref<RequirementVo> ItemProxy::getItemPurchaseRequirements(const Ref<GameItemVO>& item) const
{
    const RequirementVo& required = *item->staticPurchaseRequirements;
    // Callers get an object of their own, so changing it leaves the catalogue's requirements
    // alone.
    const auto copy = make<RequirementVo>();
    copy->standardMoney = required.standardMoney;
    copy->premiumMoney = required.premiumMoney;
    copy->leagueStep = required.leagueStep;
    copy->level = required.level;
    return copy;
}

Ref<RequirementVo> ItemProxy::getMissingItemPurchaseRequirements(
    const Ref<GameItemVO>& item, const Ref<UserDataVO>& user, const Value& team) const
{
    const RequirementVo& required = *item->staticPurchaseRequirements;
    const int teamStep = readInteger(readMember(team, "leagueStep"));
    // Never below 0: 500 wanted with 320 there gives 180, and with 600 there gives 0.
    const auto lacking = [](int wanted, double there) { return wanted > there ? toInt(wanted - there) : 0; };
    const auto missing = make<RequirementVo>();
    missing->level = lacking(required.level, user->experienceLevel);
    missing->premiumMoney = lacking(required.premiumMoney, user->premiumMoney);
    missing->standardMoney = lacking(required.standardMoney, user->standardMoney);
    // The arguments are swapped because steps count downwards: a team on step 5 lacks 2 for a
    // required 3, and a team on step 2 lacks none. A required 0 has to be skipped, or a team would
    // seem to lack its whole step number.
    if (required.leagueStep != 0)
        missing->leagueStep = lacking(teamStep, required.leagueStep);
    const bool isAnythingMissing
        = missing->level || missing->premiumMoney || missing->standardMoney || missing->leagueStep;
    return isAnythingMissing ? missing : nullptr;
}
