/*
 * Loads the levels of the league and finds them by number. The answer to the request goes to
 * setSteps(), which maps each record to a LeagueStepVo and leaves the rewards to a mapper of their
 * own. The getters read the resulting list, so they return none until the answer is there.
 */
#include "modules/tournament/model/LeagueStepProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/core/Reading.h"

namespace {

/// A place pays one thing only: that of which it names the highest number.
class LeagueRewardMapper : public Object, public IDataMapper {
public:
    // The source is the whole record of a level, not just its rewards, and the target must be a
    // LeagueStepVo.
    void mapData(const Value& target, const Value& source) override
    {
        static constexpr std::pair<const char*, const char*> TYPES[] {
            { "contracts", "contracts" },
            { "premium_money", "premiumMoney" },
            { "standard_money", "standardMoney" },
        };
        const auto rewards = make<List<Ref<TournamentRewardVo>>>();
        for (const Value& place : elements(readMember(source, "rewards_data"))) {
            const auto reward = make<TournamentRewardVo>();
            reward->rank = toInt(readInteger(readMember(place, "place")));
            reward->amount = 0;
            for (const auto& [key, type] : TYPES) {
                const double amount = readNumber(readMember(place, key));
                // Starting from 0, only a higher number replaces the one before, so on a tie the
                // earlier type stays. With 2 contracts and 500 standard money the place pays 500
                // of "standardMoney".
                if (amount > reward->amount) {
                    reward->amount = std::trunc(amount);
                    reward->type = type;
                }
            }
            // A place that names no amount above 0 gets no entry.
            if (reward->amount > 0)
                rewards->add(reward);
        }
        // Places of equal rank stay in the order of the record.
        std::ranges::stable_sort(*rewards, {}, &TournamentRewardVo::rank);
        target.as<LeagueStepVo>()->rewards = rewards;
    }
};

} // namespace

void LeagueStepProxy::loadLeagueSteps()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<CachedRequestVo>(
            CommunicatorApiDefines::GET_LEAGUE_STEPS, Value(), RequestOptions { .hasPriority = true }),
        Handler(this, &LeagueStepProxy::setSteps));
}

void LeagueStepProxy::setSteps(const Ref<ResponseVo>& response)
{
    ConventionMapper mapper;
    mapper.addCustomDataMapper("rewards_data", make<LeagueRewardMapper>());
    // Emptied first, so that a second answer replaces the levels instead of adding to them.
    m_steps.clear();
    for (const Value& source : elements(response->data))
        mapper.mapData(m_steps.emplace_back(make<LeagueStepVo>()), source);
}

Ref<LeagueStepVo> LeagueStepProxy::getLeageStepByIndex(int stepNumber) const
{
    // Level 1 is at index 0. With 5 levels, 0 and 6 both give none.
    return stepNumber >= 1 && stepNumber <= int(m_steps.size()) ? m_steps[stepNumber - 1]
                                                                : Ref<LeagueStepVo>();
}

Ref<LeagueStepVo> LeagueStepProxy::ownLeagueStep() const
{
    const auto team = find<TeamProxy>()->myTeam();
    return team ? getLeageStepByIndex(team->leagueStep) : Ref<LeagueStepVo>();
}
