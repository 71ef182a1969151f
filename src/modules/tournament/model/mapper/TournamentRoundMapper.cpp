/*
 * Turns a flat list of match records into rounds that hold groups that hold matches. Each record
 * names its phase and group, which are looked up or created on the way, and MatchProxy makes the
 * matches. Sorting waits until all records are read.
 */
#include "modules/tournament/model/mapper/TournamentRoundMapper.h"

#include "common/errors/InvalidArgumentError.h"
#include "modules/tournament/model/vo/TournamentRoundVo.h"
#include "runtime/core/Sort.h"

namespace {

/// The one whose text is the same; a new one at the end of the list if there is none.
template <class T> Ref<T> get(std::vector<Ref<T>>& all, QString T::*name, const QString& value)
{
    const auto known = std::ranges::find_if(all, [&](const auto& one) { return (*one).*name == value; });
    if (known != all.end())
        return *known;
    all.push_back(make<T>());
    (*all.back()).*name = value;
    return all.back();
}

} // namespace

TournamentRoundMapper::TournamentRoundMapper(const Ref<MatchProxy>& matchProxy)
    : m_matches(matchProxy)
{
    if (!matchProxy)
        throw InvalidArgumentError("matchProxy", {});
}

void TournamentRoundMapper::mapData(const Value& target, const Value& source)
{
    // The target has to be a list of rounds. Rounds it already holds are kept and filled further.
    auto& rounds = target.as<List<Ref<TournamentRoundVo>>>()->items;
    for (const Value& record : elements(source)) {
        const auto round
            = get(rounds, &TournamentRoundVo::name, readMember(record, "tournament_phase").to<QString>());
        const auto group = get(
            round->groups, &TournamentGroupVo::id, readMember(record, "tournament_group").to<QString>());
        // As numbers, group 10 sorts after group 9; as text it would come before it.
        group->index = readInteger(group->id);
        // A weak reference, as the round already owns the group and a strong one would close a
        // circle.
        group->round = round;
        // createMatches() takes a list, so the record is wrapped alone, which ties its matches to
        // this group.
        for (const auto& match : m_matches->createMatches(make<List<>>(std::vector { record })))
            group->matches.push_back(match);
    }
    // Rounds themselves stay in the order in which their phases first appeared.
    for (const auto& round : rounds) {
        sortStable(round->groups, [](const auto& a, const auto& b) { return a->index - b->index; });
        for (const auto& group : round->groups)
            sortStable(group->matches,
                [](const auto& a, const auto& b) { return a->startTimestamp - b->startTimestamp; });
    }
}
