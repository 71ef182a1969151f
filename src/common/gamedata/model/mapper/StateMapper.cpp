/*
 * Builds an item's graph of states from the nested rows of its record. `cyclesOf` first reads the
 * rows into a temporary tree, in which rows of one profile form a cycle and a state's children
 * form cycles below it. `link` then turns the names of following states into references and finds
 * the initial state, and `list` flattens the tree into the item's list. The references between
 * states are weak, so that list is what keeps the states alive once the tree is gone.
 */
#include "common/gamedata/model/mapper/StateMapper.h"

#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/vo/GameItemVO.h"
#include "data/mapper/ConventionMapper.h"
#include "data/mapper/MappingUtil.h"
#include "modules/resources/ResourceDefines.h"

#include <memory>

namespace {

struct StateCycleVO;
using Cycles = std::vector<std::unique_ptr<StateCycleVO>>;

// A state together with what is needed only until it is linked.
struct InternalStateVo {
    Ref<StateVo> data;
    QString nextStateName;
    bool isInitialState;
    Cycles subCycles;
};

struct StateCycleVO {
    QString id; // of the profile
    // None for the root. The pointer stays valid while the vector of cycles grows, because that
    // moves the `unique_ptr`s and not the cycles they own.
    const StateCycleVO* parent;
    std::vector<InternalStateVo> states;

    /// The first state of that name; none if there is none.
    Ref<StateVo> find(const QString& name) const
    {
        const auto found = std::ranges::find(
            states, name, [](const auto& state) -> auto& { return state.data->name; });
        return found == states.end() ? Ref<StateVo>() : found->data;
    }
};

Ref<StateVo> stateOf(const Ref<Dict>& record)
{
    const Dict& row = *record;
    const auto state = make<StateVo>();
    state->name = row.get<QString>("source_state");
    state->displayName = row.get<QString>("name");
    state->label = row.get<QString>("label");
    state->labelNext = row.get<QString>("next_step");
    // The record's number is multiplied by 1000 and can't go below 0: 90 gives 90000, -5 gives 0.
    state->duration = std::max(readNumber(row.get("duration")) * 1000, 0.0);
    // A state that takes time completes by itself, whatever `is_autostart` says.
    state->autoComplete = state->duration > 0 || mappedTruth(row.get("is_autostart"));
    // The reward's values stand in the same row as the state's own, so the whole row is mapped
    // onto it.
    ConventionMapper().mapPlainMembers(*state->reward, record);
    state->remove = mappedTruth(row.get("remove"));
    state->additionalTags = MappingUtil::parseTexts(row.get("temporally_added_tags"));
    state->deductionalTags = MappingUtil::parseTexts(row.get("temporally_removed_tags"));
    state->profileId = row.get<QString>("profile_id");
    state->profileName = row.get<QString>("profile_name");
    state->profileUuid = row.get<QString>("profile_uuid");
    if (truth(row.get("is_entrance_connection_required")))
        state->connectionRequirements
            = { make<ConnectionRequirement>(GameDataDefines::ITEM_TAG_STADION_BASE, true) };
    if (state->additionalTags.contains(GameDataDefines::ITEM_TAG_REQUIRES_CONSTRUCTING))
        state->resourceRequirements
            = { make<ResourceRequirement>(ResourceDefines::REQUIREMENT_CONSTRUCTING) };
    return state;
}

Cycles cyclesOf(const Value& rows, const StateCycleVO* parent)
{
    Cycles cycles;
    for (const Value& element : elements(rows)) {
        const auto row = element.as<Dict>();
        if (!row || row->get("source_state").isNone())
            throw FormatError("a state without \"source_state\"");
        const QString profile = row->get<QString>("profile_id");
        // Rows of one profile needn't follow each other: profiles 1, 2, 1 give two cycles, the
        // first with two states. Cycles keep the order in which their profiles first appear.
        auto cycle = std::ranges::find(cycles, profile, &StateCycleVO::id);
        // The iterator has to be taken anew, since inserting may move the vector's contents.
        if (cycle == cycles.end())
            cycle = cycles.insert(cycle, std::make_unique<StateCycleVO>(profile, parent));
        (*cycle)->states.push_back({
            .data = stateOf(row),
            .nextStateName = row->get<QString>("destination_state"),
            .isInitialState = looselyEqual(row->get("is_placing_state"), 1),
            .subCycles = cyclesOf(row->get("children_data"), cycle->get()),
        });
    }
    return cycles;
}

/// In the same cycle; else one in each cycle below, among which the player chooses; else further up.
std::vector<Weak<StateVo>> nextStates(const StateCycleVO& cycle, const InternalStateVo& state)
{
    if (const auto next = cycle.find(state.nextStateName))
        return { next };
    // Stays empty if no cycle searched knows the name; that is no error, the state just has
    // nothing after it.
    std::vector<Weak<StateVo>> choices;
    for (const auto& below : state.subCycles)
        if (const auto next = below->find(state.nextStateName))
            choices.push_back(next);
    // Climbs only if nothing was found below, and ends at the nearest cycle that knows the name.
    for (auto above = cycle.parent; choices.empty() && above; above = above->parent)
        if (const auto next = above->find(state.nextStateName))
            choices.push_back(next);
    return choices;
}

/// Gives the state in which the item is placed.
Ref<StateVo> link(const StateCycleVO& cycle)
{
    Ref<StateVo> initial;
    for (const InternalStateVo& state : cycle.states) {
        // Needs the finished tree, because the next state may stand in a later row, further down
        // or further up.
        state.data->nextStates = nextStates(cycle, state);
        if (state.isInitialState) {
            if (initial)
                throw FormatError("Item cannot have more then one initial state!");
            initial = state.data;
        }
        for (const auto& below : state.subCycles)
            if (const auto found = link(*below)) {
                // Catches a second initial state anywhere in the tree, as each call hands its own
                // up to the cycle above. If none is marked, the result is none and `ItemProxy`
                // leaves the item out.
                if (initial)
                    throw FormatError("Item cannot have mor then one initial state!");
                initial = found;
            }
    }
    return initial;
}

void list(const StateCycleVO& cycle, std::vector<Ref<StateVo>>& states)
{
    for (const InternalStateVo& state : cycle.states) {
        // A state comes before those below it: A with x and y below, followed by B, gives A, x, y,
        // B.
        states.push_back(state.data);
        for (const auto& below : state.subCycles)
            list(*below, states);
    }
}

} // namespace

void StateMapper::mapData(const Value& target, const Value& record)
{
    const auto item = target.as<GameItemVO>();
    const Cycles cycles = cyclesOf(readMember(record, "item_state_transitions"), nullptr);
    // The rows at the top must all share one profile; other profiles may only appear among the
    // children.
    if (cycles.size() > 1)
        throw FormatError(
            "there is only one root cycle possible! @" + readMember(record, "name").to<QString>());
    if (cycles.empty())
        return;
    // Linking goes first because it can throw, and then the item's list is still untouched.
    item->initialState = link(*cycles.front());
    list(*cycles.front(), item->stateList);
}
