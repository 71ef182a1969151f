#pragma once

#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/gamedata/model/vo/GameItemVO.h"

class ItemMapper;
class TeamVO;
class UserDataVO;

/// The catalogue of all kinds of items, loaded once.
class ItemProxy : public Proxy {
public:
    static constexpr auto NAME = "AssetsListProxy";
    using Items = List<Ref<GameItemVO>>;

    ItemProxy();

    /// The callback gets all items once they are there.
    void loadAssetsList(const Handler& callback = {});

    /// None if the catalogue doesn't have it.
    Ref<GameItemVO> getItemById(const QString& id) const;
    /// In the catalogue's order; the living list.
    const Ref<Items>& getAllItems() const { return m_items; }
    Ref<GameItemVO> getItemByShopIndex(int index) const;
    /// What that level unlocks, for teams that have come as far as that league step.
    std::vector<Ref<GameItemVO>> getItemsByLevel(int level, int leagueStep, int max = 2) const;
    std::vector<Ref<GameItemVO>> getItemsByLeagueStep(int level, int leagueStep, int max = 2) const;
    /// The item and what it has grown from, down to the first level: as many as its level.
    std::vector<Ref<GameItemVO>> getLevelUpInheritanceList(const Ref<GameItemVO>& item) const;
    /// The item and what it can grow into.
    std::vector<Ref<GameItemVO>> getAllLevelUps(const Ref<GameItemVO>& item) const;
    /// Whatever state it is in; see also `GridItemInstanceProxy::isItemInstanceWithTag`.
    static bool isItemWithStaticTag(const Ref<GameItemVO>& item, const QString& tag)
    {
        return item->tags.contains(tag);
    }

    Ref<RequirementVo> getItemPurchaseRequirements(
        const Ref<GameItemVO>& item, const Ref<UserDataVO>& user) const;
    /// What the player lacks to buy it; none if nothing.
    Ref<RequirementVo> getMissingItemPurchaseRequirements(
        const Ref<GameItemVO>& item, const Ref<UserDataVO>& user, const Value& team) const;

protected:
    void onRegister() override;

private:
    void requestList(const QString& language, const Handler& callback);
    void retry(const Ref<ResponseVo>& response, const Handler& callback);
    void setItems(const Ref<ResponseVo>& response, const Handler& callback);

    Ref<ItemMapper> m_mapper;
    QHash<QString, Ref<GameItemVO>> m_byId;
    const Ref<Items> m_items = make<Items>();
    int m_retries = 0;
};
