/*
 * Turns rewards of the backend into pieces that are collected one by one. A raw reward is mapped,
 * tied to its building and split by kind and amount; each piece then waits in m_pending until
 * collectReward takes it out. A reward without a building gives no pieces. Loot goes straight to
 * the listeners and doesn't wait. The mapper is made when first needed and remembers removed
 * buildings until clear drops it together with the waiting pieces.
 */
#include "modules/gui/model/RewardProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/crafting/model/LootItemProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "data/mapper/ConventionMapper.h"
#include "isoengine/model/IsoEngineItemInstanceProxy.h"
#include "modules/gui/GuiDefines.h"

namespace {

constexpr int MOST_PIECES = 1000;

} // namespace

int GridItemInstanceRewardSpitRules::countPieces(const QString& type, int amount)
{
    // One piece for each unit up to the limit; a negative amount gives none.
    if (type == "stadiumCapacity")
        return std::clamp(amount, 0, MOST_PIECES);
    // Whole shares only, then the root rounded down: 5000 with a share of 200 gives 25 and so 5
    // pieces. Less than one share, or a loss, still gives one piece.
    const auto rootOf
        = [amount](int share) { return std::max(1, int(std::sqrt(std::max(0, amount) / share))); };
    if (type == RewardProxy::TYPE_STANDARDMONEY || type == RewardProxy::TYPE_PREMIUMMONEY)
        return rootOf(200);
    if (type == RewardProxy::TYPE_EXPERIENCEPOINTS)
        return rootOf(20);
    if (type == RewardProxy::TYPE_CONTRACTS)
        return rootOf(10);
    return 1;
}

/// Reads the backend's rewards. The reward for selling a building comes when the building has gone: those
/// that went are remembered.
class RewardMapper : public Object, public IDataMapper {
public:
    explicit RewardMapper(const Ref<IsoEngineItemInstanceProxy>& instances)
        : m_instances(instances)
    {
    }

    // RewardVo's own reference has to be locked before use, so it can't be counted on to keep a
    // removed building alive; this list does.
    void remember(const Ref<GameItemInstanceVO>& removed) { m_removed.push_back(removed); }

    void mapData(const Value& target, const Value& source) override
    {
        m_mapper->mapData(target, source);
        // Set last, so that the result of find stands whatever the mapper did with the field.
        target.as<RewardVo>()->itemInstance = find(readMember(source, "flash_id").to<QString>());
    }

private:
    Ref<GameItemInstanceVO> find(const QString& id) const
    {
        if (const auto present = m_instances ? m_instances->getItemInstanceById(id) : nullptr)
            return present.as<GameItemInstanceVO>();
        // From the back, so that of several removed buildings with the same id the latest one
        // counts.
        const auto last = std::find_if(
            m_removed.rbegin(), m_removed.rend(), [&](const auto& removed) { return removed->id == id; });
        return last == m_removed.rend() ? nullptr : *last;
    }

    const Ref<IsoEngineItemInstanceProxy> m_instances;
    const Ref<ConventionMapper> m_mapper = make<ConventionMapper>();
    std::vector<Ref<GameItemInstanceVO>> m_removed;
};

RewardProxy::RewardProxy()
    : Proxy(NAME)
{
}

RewardProxy::~RewardProxy() = default;

// What the backend tells

RewardMapper& RewardProxy::mapper()
{
    // Bound to the instance proxy of this moment; if there is none, only removed buildings are
    // found. After clear the next call looks the proxy up again.
    if (!m_mapper)
        m_mapper = make<RewardMapper>(find<IsoEngineItemInstanceProxy>());
    return *m_mapper;
}

void RewardProxy::addRawReward(const Value& values)
{
    const auto reward = make<RewardVo>();
    mapper().mapData(reward, values);
    addReward(reward);
    send(UserDataProxy::INFO_USER_UPDATE);
}

void RewardProxy::addRawLootReward(const Value& values)
{
    const auto piece = make<LootItemRewardVo>();
    make<ConventionMapper>()->mapData(piece, values);
    if (const auto instances = find<IsoEngineItemInstanceProxy>())
        piece->itemInstance = instances->getItemInstanceById(readMember(values, "flash_id").to<QString>())
                                  .as<GameItemInstanceVO>();
    if (const auto catalogue = find<LootItemProxy>())
        piece->lootItem = catalogue->getLootItemById(readMember(values, "loot_item_id").to<QString>());
    piece->type = TYPE_LOOT_ITEMS;
    send(GuiDefines::INFO_LOOT_ITEM_REWARD_RECIEVED, piece);
}

// Pieces

void RewardProxy::addReward(const Ref<RewardVo>& reward)
{
    if (!reward->itemInstance)
        return;
    const auto pieces = splitReward(reward, GridItemInstanceRewardSpitRules::countPieces);
    for (const auto& piece : *pieces)
        addSingleReward(piece);
}

Ref<SingleRewards> RewardProxy::splitReward(const Ref<RewardVo>& reward, SplitRules countPieces) const
{
    const auto pieces = make<SingleRewards>();
    // Kinds are read from RewardVo's description: a member that gives a number other than zero
    // becomes a kind of its own, with the member's name as type.
    for (const Member& kind : Class::of<RewardVo>().members()) {
        const int amount = kind.read(*reward).to<int>();
        if (amount == 0)
            continue;
        const int count = countPieces ? countPieces(kind.name, amount) : 1;
        for (int i = 1; i <= count; ++i) {
            const auto piece = make<SingleRewardVo>();
            piece->type = kind.name;
            // The last piece takes the remainder: 1900 in 3 pieces gives 633, 633 and 634.
            piece->amount = i < count ? amount / count : amount - amount / count * (count - 1);
            piece->base = reward;
            piece->itemInstance = reward->itemInstance.lock();
            pieces->add(piece);
        }
    }
    return pieces;
}

void RewardProxy::addSingleReward(const Ref<SingleRewardVo>& piece)
{
    // Before sending, so that getPendingRewardAmount already counts the piece when listeners ask.
    m_pending->add(piece);
    send(GuiDefines::INFO_SINGLE_REWARD_RECIEVED, piece);
}

void RewardProxy::collectReward(const Ref<SingleRewardVo>& piece)
{
    // Out of the sum before listeners hear of it.
    m_pending->remove(piece);
    send(GuiDefines::INFO_REWARD_COLLECTED, piece);
}

int RewardProxy::getPendingRewardAmount(const QString& type) const
{
    int sum = 0;
    for (const auto& piece : *m_pending)
        if (piece->type == type)
            sum = toInt(sum + piece->amount);
    return sum;
}

// The grounds

void RewardProxy::itemInstanceRemoved(const Ref<GameItemInstanceVO>& instance)
{
    mapper().remember(instance);
}

void RewardProxy::clear()
{
    m_mapper = nullptr;
    m_pending->items.clear();
}

// The bonus of the day

void RewardProxy::collectDailyReward()
{
    // This bonus doesn't go through m_pending; its amount only travels in the notification.
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::BONUS_COLLECT_LOGIN_REWARDS),
        Handler(this, &RewardProxy::dailyRewardCollected), Handler(this, &RewardProxy::dailyRewardFailed));
}

void RewardProxy::dailyRewardCollected(const Ref<ResponseVo>& response)
{
    if (response->data)
        send(GuiDefines::INFO_DAILY_LOGIN_REWARD_RECEIVED, readMember(response->data, "premium_money"));
}

void RewardProxy::dailyRewardFailed() { send(GuiDefines::INFO_DAILY_LOGIN_REWARD_FAILED); }
