// How items run through their states, on the backend's clock and by what the player does.

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/communicator2/requests/vo/Parameters.h"
#include "common/griddata/GridCompanions.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/griddata/model/errors/GridErrors.h"
#include "common/timer/SuperTimerProxy.h"
#include "runtime/time/Clock.h"

namespace {

// The next states are held weakly, so the result is also none if the state no longer exists.
Ref<StateVo> firstNext(const StateVo& state)
{
    return state.nextStates.empty() ? Ref<StateVo>() : state.nextStates.front().lock();
}

/// Where an item goes on whose running state is collected before its time: beyond all that follows by itself,
/// and beyond the state that waits for being collected.
Ref<StateVo> stateAfterCollecting(const Ref<StateVo>& running)
{
    // Take an automatic A that leads to B, which waits for being collected and leads to C. From A
    // the walk passes B, finds that B isn't automatic and returns C.
    std::vector passed { running };
    for (;;) {
        const auto next = firstNext(*passed.back());
        if (next && !passed.back()->autoComplete)
            return next;
        // The chain has ended or runs in a circle. The last state reached is then the answer, so A
        // to B and back to A gives B. If the walk never left the running state, there is none.
        if (!next || std::ranges::find(passed, next) != passed.end())
            return passed.size() > 1 ? passed.back() : Ref<StateVo>();
        passed.push_back(next);
    }
}

Ref<StateInstanceVo> begin(const Ref<StateVo>& state, const Ref<GameItemInstanceVO>& instance, double now)
{
    if (!state)
        return {};
    const auto run = state->createInstance(instance);
    run->startTime = now;
    run->endTime = now + state->duration;
    return run;
}

/// None at the end of the item's story, and where the player has to choose.
Ref<StateInstanceVo> followingState(const Ref<GameItemInstanceVO>& instance, double now)
{
    const StateInstanceVo& old = *instance->stateInstance;
    // The mapper links states that the backend has already scheduled. They carry its times and so
    // go before a state begun here.
    if (old.nextStateInstance)
        return old.nextStateInstance;
    if (old.state->nextStates.size() == 1)
        return begin(firstNext(*old.state), instance, now);
    // Several choices are an error only for a state that isn't automatic. An automatic one gives
    // none and the item waits for setSelectedState.
    if (old.state->nextStates.size() > 1 && !old.state->autoComplete)
        throw StateError("Next item state has to be chosen manually", old.state);
    return {};
}

} // namespace

void GridItemInstanceProxy::startTimer(const Ref<StateInstanceVo>& state)
{
    // A state without duration has no end to wait for, so it is neither pending nor timed.
    if (!state || state->state->duration <= 0)
        return;
    state->pending = true;
    // The state itself is the timer's content, which is how stopTimer finds it again.
    m_timers->addTimeout(
        state->endTime, state, GridDataDefines::CMD_ITEM_INSTANCE_STATE_TIMEOUT, state->startTime);
}

void GridItemInstanceProxy::stopTimer(const Ref<StateInstanceVo>& state)
{
    if (!state)
        return;
    state->pending = false;
    m_timers->removeTimerByContent(state);
}

void GridItemInstanceProxy::setNextState(const Ref<GameItemInstanceVO>& instance, bool silent)
{
    const auto old = instance->stateInstance;
    if (!old)
        return;
    const double now = m_timers->serverTime();
    // Early means that an automatic state is left before its time: with an end at 15000 it is
    // early at 12000, but not at 15000.
    const bool isEarly = old->state->autoComplete && old->endTime > now;
    // This state ends with the item's disappearance, which can't be brought forward by an early
    // call.
    if (old->state->remove) {
        if (!isEarly)
            remove(instance);
        return;
    }
    const auto next
        = isEarly ? begin(stateAfterCollecting(old->state), instance, now) : followingState(instance, now);
    // If an early call finds nowhere to go, the running state must keep its timer. A state that is
    // over loses it even if nothing follows.
    if (next || !isEarly)
        stopTimer(old);
    if (!next)
        return;
    // The new state has to be in place before the timer starts, because a timeout that comes at
    // once works on the item's current state.
    instance->stateInstance = next;
    next->prevStateInstance = old;
    startTimer(next); // which may take the next step at once

    // A state that ended by itself also ends on the backend's clock, so its result is only asked
    // for. Any other step, such as collecting, is news to the backend and is sent.
    if (!silent && old->state->autoComplete && !isEarly)
        refreshLater(instance);
    else if (!silent)
        changeState(instance);
    send(GridDataDefines::INFO_ITEM_INSTANCE_STATE_CHANGED, instance);
}

void GridItemInstanceProxy::setSelectedState(
    const Ref<GameItemInstanceVO>& instance, const Ref<StateVo>& state)
{
    const auto& choices = instance->stateInstance->state->nextStates;
    if (!state || std::ranges::find(choices, Weak<StateVo>(state)) == choices.end())
        throw ArgumentError("invalid next state");
    // A second choice before the answer is ignored, so that only one step is ordered.
    if (isStepOrdered(instance))
        return;
    // The item's own state isn't touched here; it changes only when the backend has answered.
    request(CommunicatorApiDefines::CHANGE_STATE,
        make<ChangeStateParameters>(userServer(), instance->id, state->profileId));
    if (const auto icons = find<IMetaIcons>())
        icons->updateMetaIcon(instance);
}

bool GridItemInstanceProxy::isStepOrdered(const Ref<GameItemInstanceVO>& instance) const
{
    // Changes of state that setNextState reports use the same request, so its mere presence proves
    // nothing. If the item is in R with the choices X and Y, a request for X counts as ordered,
    // while one for R without premium money doesn't.
    const auto isChoice = [&](const QString& profileId) {
        const auto running = instance->stateInstance;
        return running && running->state->nextStates.size() > 1
            && std::ranges::any_of(
                running->state->nextStates, [&](const auto& state) { return state->profileId == profileId; });
    };
    const auto steps
        = find<CommunicatorRequestProxy>()->underWay(CommunicatorApiDefines::CHANGE_STATE, instance->id);
    return std::ranges::any_of(steps, [&](const auto& request) {
        const auto step = request->parameters.template as<ChangeStateParameters>();
        return step->withPremiumMoney > 0 || isChoice(step->profileId);
    });
}

void GridItemInstanceProxy::finishCurrentState(const Ref<GameItemInstanceVO>& instance, int premiumMoney)
{
    if (!instance || !instance->stateInstance || instance->id.isEmpty())
        throw ItemInstanceError("cannot set next state to not statefull object", instance);
    const auto old = instance->stateInstance;
    // Paying can't replace a choice; with several next states the player has to go through
    // setSelectedState.
    if (old->state->nextStates.size() > 1)
        throw Error("next state has to be choosen manually");
    const auto state = firstNext(*old->state);
    if (!state)
        return;
    m_timers->removeTimerByContent(old);
    const auto next = instance->stateInstance = begin(state, instance, m_timers->serverTime());
    next->pending = state->duration > 0; // the backend tells when it really ends
    next->prevStateInstance = old;
    // changeState reads the state from the item, so the new one must have been set before.
    changeState(instance, premiumMoney);
    send(GridDataDefines::INFO_ITEM_INSTANCE_STATE_CHANGED, instance);
}

/// Tells the backend which state the item is in.
void GridItemInstanceProxy::changeState(const Ref<GameItemInstanceVO>& instance, int premiumMoney)
{
    request(CommunicatorApiDefines::CHANGE_STATE,
        make<ChangeStateParameters>(
            userServer(), instance->id, instance->stateInstance->state->profileId, premiumMoney),
        { .hasPriority = true }, instance);
}

/// Asks how the item is when the backend has noticed, too, that a state has ended. The answer is an update.
void GridItemInstanceProxy::refreshLater(const Ref<GameItemInstanceVO>& instance)
{
    // Within that second the item may have been removed or replaced by another object of the same
    // id, and then nothing is asked.
    Clock::get().after(1000, { this, [this, instance] {
                                  if (findItemInstance(instance->id) == instance)
                                      request(CommunicatorApiDefines::GET_ITEM_INSTANCE,
                                          make<Dict>(Dict { { "flashId", instance->id } }));
                              } });
}
