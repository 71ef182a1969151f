#pragma once

#include "common/communicator2/Requests.h"
#include "common/griddata/GridCompanions.h"
#include "common/userdata/ClubModels.h"
#include "modules/gui/model/vo/ItemRewardVo.h"
#include "runtime/mvc/Proxy.h"

class RewardMapper;

using SingleRewards = List<Ref<SingleRewardVo>>;

/// Into how many pieces a building's reward of that kind falls: the more the larger it is, but never a heap.
struct GridItemInstanceRewardSpitRules {
    static int countPieces(const QString& type, int amount);
};

/// Rewards on their way to the player: each falls into pieces, which are pending until they are collected.
/// What the HUD shows of the player's money is without them.
class RewardProxy : public Proxy, public IRewards, public IClubModel {
public:
    static constexpr auto NAME = IRewards::NAME;

    // Paid out of buildings; the members of `RewardVo`.
    static constexpr auto TYPE_EXPERIENCEPOINTS = "experiencePoints";
    static constexpr auto TYPE_STANDARDMONEY = "standardMoney";
    static constexpr auto TYPE_PREMIUMMONEY = "premiumMoney";
    static constexpr auto TYPE_CONTRACTS = "contracts";
    static constexpr auto TYPE_POPULATION = "population"; // fans won or lost with an item
    // In lists of rewards alone.
    static constexpr auto TYPE_WIN_BONUS = "winBonus";
    static constexpr auto TYPE_MORALE = "morale";
    static constexpr auto TYPE_FANS = "fans";
    static constexpr auto TYPE_FRESHNESS = "freshness";
    static constexpr auto TYPE_ITEM = "items";
    static constexpr auto TYPE_LOOT_ITEMS = "lootItems";

    RewardProxy();
    ~RewardProxy() override;

    /// What the backend tells of a building's reward, and of loot that a building dropped.
    void addRawReward(const Value& values);
    void addRawLootReward(const Value& values);
    /// A reward without an item has no place to come from, and does nothing.
    void addReward(const Ref<RewardVo>& reward);
    void addSingleReward(const Ref<SingleRewardVo>& piece);
    /// Tells of the piece in any case, also if it isn't pending any more.
    void collectReward(const Ref<SingleRewardVo>& piece);

    /// One piece for each kind that the reward has, or as many as the rules say.
    using SplitRules = int (*)(const QString& type, int amount);
    Ref<SingleRewards> splitReward(const Ref<RewardVo>& reward, SplitRules countPieces = nullptr) const;
    int getPendingRewardAmount(const QString& type) const;
    const Ref<SingleRewards>& getPendingRewards() const { return m_pending; }

    void itemInstanceRemoved(const Ref<GameItemInstanceVO>& instance) override;
    void clear() override;

    /// Asks the backend for the bonus of the day.
    void collectDailyReward();

private:
    RewardMapper& mapper();
    void dailyRewardCollected(const Ref<ResponseVo>& response);
    void dailyRewardFailed();

    const Ref<SingleRewards> m_pending = make<SingleRewards>();
    Ref<RewardMapper> m_mapper; // made when needed, as it keeps what has gone from the grounds
};
