/*
 * Level tables turn points into levels and progress. `MetaBalancingProxy` loads one answer for all
 * tables and hands it to each `BalancingProxy`, which picks out its own rows by key and sorts
 * them. The questions about points all rest on `next`, the first row that needs more points than
 * the player has.
 */
#include "common/gamedata/model/BalancingProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/gamedata/GameDataDefines.h"
#include "data/mapper/ConventionMapper.h"

void LevelVO::describe(Description& d) { d.fields<LevelVO>(); }

BalancingProxy::BalancingProxy(const QString& name, const QString& key)
    : Proxy(name)
    , m_key(key)
{
}

void BalancingProxy::setBalancing(const Value& tables)
{
    // Names with a dot reach into the level's reward, so the flat columns of a row fill a nested
    // object.
    const auto mapper = make<ConventionMapper>(QHash<QString, QString> {
        { "reached_level", "level" },
        { "standard_money", "reward.standardMoney" },
        { "premium_money", "reward.premiumMoney" },
        { "contracts", "reward.contracts" },
    });
    for (const auto& row : elements<Dict>(readMember(tables, m_key))) {
        const auto level = make<LevelVO>();
        mapper->mapData(level, row);
        m_levels.push_back(level);
    }
    // `next` takes the first match, so it relies on this order and on required points that rise
    // with the level.
    std::ranges::stable_sort(m_levels, {}, [](const auto& level) { return level->level; });
}

BalancingProxy::Levels::const_iterator BalancingProxy::next(int points) const
{
    return std::ranges::find_if(m_levels, [&](const auto& level) { return level->requiredPoints > points; });
}

// With rows at 0, 100 and 300 points, 150 points give (150 - 100) / (300 - 100) = 0.25. Exactly
// 100 points already count as reached and give 0. The test keeps `upper - 1` inside the list.
double BalancingProxy::getLevelProgress(int points) const
{
    const auto upper = next(points);
    if (upper == m_levels.begin() || upper == m_levels.end())
        return 0;
    const double reached = (*(upper - 1))->requiredPoints;
    return (points - reached) / ((*upper)->requiredPoints - reached);
}

// In a table with rows at 100 and 300 points, 150 points leave 150 to go. Past the last row the
// answer is 0.
int BalancingProxy::getPointsToNextLevel(int points) const
{
    const auto upper = next(points);
    return upper == m_levels.end() ? 0 : toInt((*upper)->requiredPoints - points);
}

int BalancingProxy::getLevel(int points) const
{
    const auto upper = next(points);
    return upper == m_levels.begin() || upper == m_levels.end() ? 0 : (*(upper - 1))->level;
}

// Null if the table has no such level; of several rows with the same level the first is taken.
Ref<LevelVO> BalancingProxy::getLevelVoByLevel(int level) const
{
    const auto found = std::ranges::find(m_levels, level, [](const auto& row) { return row->level; });
    return found == m_levels.end() ? Ref<LevelVO>() : *found;
}

MetaBalancingProxy::MetaBalancingProxy()
    : Proxy(NAME)
{
}

void MetaBalancingProxy::addBalancing(const Ref<BalancingProxy>& table)
{
    if (core()->hasProxy(table->name()))
        throw Error("Proxy allready exsists! do not add balancing proxies via facade.registerProxy by your "
                    "self");
    core()->registerProxy(table);
    m_tables.push_back(table);
    // Serves a table added after the answer has come; one added earlier gets its rows from
    // `setBalancing`.
    table->setBalancing(data());
}

/// Beside the queue: the loading bar waits for it.
void MetaBalancingProxy::loadBalancing()
{
    find<CommunicatorRequestProxy>()->sendRequest(make<CachedRequestVo>(CommunicatorApiDefines::GET_BALANCING,
                                                      Value(), RequestOptions { .hasPriority = true }),
        { this, &MetaBalancingProxy::setBalancing });
}

void MetaBalancingProxy::setBalancing(const Ref<ResponseVo>& response)
{
    // The answer is kept for tables added later. The notification goes out last, so its listeners
    // find every table filled.
    setData(response->data);
    for (const auto& table : m_tables)
        table->setBalancing(data());
    send(GameDataDefines::INFO_LEVELS_LOADED);
}
