#pragma once

#include "common/communicator2/Requests.h"
#include "common/gamedata/model/vo/GameItemVO.h"
#include "runtime/mvc/Proxy.h"

class ItemMapper;
class UserDataVO;

/// The catalogue of all kinds of items, loaded once.
class ItemProxy : public Proxy {
public:
    static constexpr auto NAME = "AssetsListProxy";
    using Items = std::vector<Ref<GameItemVO>>;

    ItemProxy();

    /// Whoever asks, a function or the name of a notification, gets all items once they are there.
    void loadAssetsList(const Value& asker = {});
    /// Whether the items are there; `INFO_ITEM_LIST_LOADED` tells it.
    bool isLoaded() const { return m_isLoaded; }

    /// None if the catalogue doesn't have it.
    Ref<GameItemVO> getItemById(const QString& id) const { return m_byId.value(id); }
    /// In the catalogue's order.
    const Items& getAllItems() const { return m_items->items; }
    Ref<GameItemVO> getItemByShopIndex(int index) const;
    /// What that level unlocks, for teams that have come as far as that league step.
    Items getItemsByLevel(int level, int leagueStep, int max = 2) const;
    /// What that league step unlocks, for players of that level.
    Items getItemsByLeagueStep(int level, int leagueStep, int max = 2) const;
    /// The item and what it has grown from, down to the first level: as many as its level.
    Items getLevelUpInheritanceList(const Ref<GameItemVO>& item) const;
    /// The item and what it can grow into.
    Items getAllLevelUps(const Ref<GameItemVO>& item) const;
    /// Whatever state it is in; see also `GridItemInstanceProxy::isItemInstanceWithTag`.
    static bool isItemWithStaticTag(const Ref<GameItemVO>& item, const QString& tag)
    {
        return item->tags.contains(tag);
    }

    Ref<RequirementVo> getItemPurchaseRequirements(const Ref<GameItemVO>& item) const;
    /// What the player lacks to buy it; none if nothing. Leagues count from the top: a team has come as far
    /// as step 3 once its `leagueStep` is 3 or less.
    Ref<RequirementVo> getMissingItemPurchaseRequirements(
        const Ref<GameItemVO>& item, const Ref<UserDataVO>& user, const Value& team) const;

protected:
    void onRegister() override;

private:
    void request(const QString& language, const Handler& onError, const Value& asker);
    void requestWithoutLanguage(const Ref<ResponseVo>& response, const Value& asker);
    void retry(const Ref<ResponseVo>& response, const Value& asker);
    void setItems(const Ref<ResponseVo>& response, const Value& asker);
    void addItem(const Value& record);
    template <class Test> Items firstItems(int max, Test isMeant) const;
    Items chain(Ref<GameItemVO> item, QString GameItemVO::*next) const;

    Ref<ItemMapper> m_mapper;
    QHash<QString, Ref<GameItemVO>> m_byId;
    const Ref<List<Ref<GameItemVO>>> m_items = make<List<Ref<GameItemVO>>>();
    int m_retries = 0;
    bool m_isLoaded = false;
};
