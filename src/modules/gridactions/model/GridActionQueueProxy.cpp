/*
 * Runs waiting actions one by one, each after its time at the head of the queue. The timer belongs
 * to the head alone and calls step, which takes the action out and runs it. The next one waits for
 * its own time and for the confirmation of the last, whichever comes later. Items are marked while
 * they wait, and listeners hear of each new head.
 */
#include "modules/gridactions/model/GridActionQueueProxy.h"

#include "common/griddata/GridDataDefines.h"
#include "modules/gridactions/GridActionsDefines.h"

GridActionQueueProxy::GridActionQueueProxy()
    : Proxy(NAME)
{
}

void GridActionQueueProxy::addToQueue(const Ref<GridDataQueuedActionVO>& element)
{
    const auto item = element->gridActionNotification->itemInstance;
    // The same item can't wait twice, but it may be queued again once its action has been taken
    // out.
    if (std::ranges::any_of(m_queue,
            [&](const auto& waiting) { return waiting->gridActionNotification->itemInstance == item; }))
        throw Error("Item Instance allready is in Queue: " + item->toString());
    m_queue.push_back(element);
    if (m_queue.size() == 1) {
        startTimer();
        send(GridActionsDefines::INFO_ACTION_QUEUE_UPDATE, element);
    }
    setQueued(item, true);
}

void GridActionQueueProxy::step()
{
    stopTimer();
    // The timer isn't set again here. confirmAction calls step once the missing confirmation
    // arrives.
    if ((m_last && !m_last->confirmed) || m_queue.empty())
        return;
    m_last = m_queue.front();
    m_queue.erase(m_queue.begin());
    // Listeners or the callback may clear the queue and with it m_last; this reference keeps the
    // action alive.
    const auto element = m_last;
    const auto item = element->gridActionNotification->itemInstance;
    setQueued(item, false);
    // Marked as confirmed, since no answer will come for it and the queue would stand still.
    if (!item->stateInstance || element->requiredState != item->stateInstance->state)
        element->confirmed = true; // too late for it
    else if (element->customCallback)
        element->customCallback(item);
    else
        send(element->actionMode->notification, item);
    if (!m_queue.empty())
        startTimer();
    send(GridActionsDefines::INFO_ACTION_QUEUE_UPDATE, currentQueuedAction());
}

void GridActionQueueProxy::confirmAction(const QString& itemId)
{
    if (!m_last || m_last->gridActionNotification->itemInstance->id != itemId)
        return;
    m_last->confirmed = true;
    // If the head began at 3 s and the confirmation comes at 4 s, its timer goes on until 6 s. If
    // it comes at 8 s, the head runs at once. An empty queue has a progress of 0.
    if (currentQueuedActionProgress() >= 1)
        step();
}

void GridActionQueueProxy::clearQueue()
{
    stopTimer();
    for (const auto& element : std::exchange(m_queue, {}))
        element->gridActionNotification->itemInstance->inQueue = false;
    m_last = nullptr;
    send(GridActionsDefines::INFO_ACTION_QUEUE_UPDATE);
}

double GridActionQueueProxy::currentQueuedActionProgress() const
{
    const auto head = currentQueuedAction();
    return head ? std::clamp((Clock::get().now() - head->tStart) / QUEUED_ELEMENT_DELAY, 0., 1.) : 0;
}

void GridActionQueueProxy::startTimer()
{
    const auto head = currentQueuedAction();
    // Needs a queue that isn't empty.
    head->tStart = int(Clock::get().now());
    head->tEnd = head->tStart + QUEUED_ELEMENT_DELAY;
    stopTimer();
    m_timer = Clock::get().after(QUEUED_ELEMENT_DELAY, { this, &GridActionQueueProxy::step });
}

void GridActionQueueProxy::stopTimer() { Clock::get().cancel(std::exchange(m_timer, 0)); }

void GridActionQueueProxy::setQueued(const Ref<GameItemInstanceVO>& item, bool isQueued)
{
    item->inQueue = isQueued;
    send(GridDataDefines::INFO_ITEM_INSTANCE_STATE_CHANGED, item);
}
