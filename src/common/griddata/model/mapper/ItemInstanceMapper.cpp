/*
 * Fills an item from a record of the backend: its id, angle and cell, then its states and its
 * resource. The states become a linked chain in which each one ends when the next begins, and the
 * item gets the first link. The kind must be known beforehand, as the states are looked up in its
 * list.
 */
#include "common/griddata/model/mapper/ItemInstanceMapper.h"

#include "common/timer/SuperTimerProxy.h"
#include "runtime/core/Sort.h"

#include <algorithm>
#include <ranges>

namespace {

/// Past the edges of the largest grid, but within what the engine can count.
double readCell(const Value& source)
{
    constexpr int FAR = 100'000;
    return std::clamp(readInteger(source), -FAR, FAR);
}

double timeOf(const Value& state) { return readNumber(readMember(state, "time")); } // s

/// The kind's state of that name, if it can be in the same profile. None if it has no such state.
Ref<StateVo> findState(const GameItemVO& item, const Value& source)
{
    const auto text = [&](const char* key) { return readMember(source, key).to<QString>(); };
    const QString name = text("name"), id = text("profile_id"), uuid = text("profile_uuid");
    const std::function<bool(const StateVo&)> fits[] {
        [&](const StateVo& state) { return state.profileId == id; },
        [&](const StateVo& state) { return state.profileUuid == uuid; },
        [](const StateVo&) { return true; },
    };
    // Each rule goes through the whole list before a weaker one is tried, so a state with the
    // right profile id wins over an earlier one that only shares the name.
    for (const auto& fit : fits)
        for (const auto& state : item.stateList)
            if (state->name == name && fit(*state))
                return state;
    return {};
}

} // namespace

StateInstanceMapper::StateInstanceMapper(const Ref<SuperTimerProxy>& timer)
    : m_timer(timer)
{
    if (!timer)
        throw ArgumentError("Timer instance is reqired");
}

void StateInstanceMapper::mapData(const Value& target, const Value& source)
{
    const auto instance = target.as<GameItemInstanceVO>();
    const auto list = readMember(source, "states").as<AnyList>();
    if (!list)
        return;
    std::vector<Value> states = elements(list);
    sortStable(states, [](const Value& a, const Value& b) { return timeOf(a) - timeOf(b); });
    const double now = std::ceil(m_timer->serverTime() / 1000);
    // A state is over once its successor has begun. With the times 10, 20 and 30 and now at 25,
    // only the first is dropped. The last one always stays.
    while (states.size() > 1 && timeOf(states[1]) < now)
        states.erase(states.begin());

    Ref<StateInstanceVo> first;
    // Built from the last to the first, because a state's end is the start of its successor; only
    // the last kept state ends by its own duration.
    for (const Value& source : states | std::views::reverse) {
        const auto state = findState(*instance->gameItem(), source);
        if (!state)
            return; // it keeps the one it has
        if (state->autoComplete && state->duration <= 0)
            continue; // over as soon as it begins
        const auto run = state->createInstance(instance);
        run->startTime = timeOf(source) * 1000;
        run->endTime = first ? first->startTime : run->startTime + state->duration;
        run->nextStateInstance = first;
        first = run;
    }
    // Assigned only after the whole list was understood, so an unknown state leaves the item's old
    // chain untouched.
    instance->stateInstance = first;
}

void ItemInstanceMapper::mapData(const Value& target, const Value& source)
{
    const auto instance = target.as<GameItemInstanceVO>();
    instance->id = readMember(source, "flash_id").to<QString>();
    // A record without a textual angle leaves the orientation as it was.
    if (const Value angle = readMember(source, "position_angle"); angle.isText())
        instance->orientation = angle.toString();
    instance->position = { readCell(readMember(source, "first_horizontal_cell")),
        readCell(readMember(source, "first_vertical_cell")) };
    m_stateInstanceMapper->mapData(target, source);
    m_resourceMapper->mapData(instance, source);
}
