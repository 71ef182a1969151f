#pragma once

#include "common/griddata/model/vo/GridDataQueuedActionVO.h"
#include "common/userdata/ClubModels.h"
#include "runtime/mvc/Proxy.h"
#include "runtime/time/Clock.h"

/// Actions that wait for their turn, each for three seconds. So far no action has to.
class GridActionQueueProxy : public Proxy, public IClubModel {
public:
    static constexpr auto NAME = "GridActionQueueProxy";
    static constexpr int QUEUED_ELEMENT_DELAY = 3000; // ms

    GridActionQueueProxy();

    /// An error if the item has one that waits already.
    void addToQueue(const Ref<GridDataQueuedActionVO>& element);
    /// The backend has accepted what was done last with the item of that id.
    void confirmAction(const QString& itemId);
    void clearQueue();
    void clear() override { clearQueue(); }

    /// The one whose turn is next; none if nothing waits.
    Ref<GridDataQueuedActionVO> currentQueuedAction() const
    {
        return m_queue.empty() ? nullptr : m_queue.front();
    }
    /// How much of its time has passed, from 0 to 1.
    double currentQueuedActionProgress() const;

protected:
    void onRemove() override { stopTimer(); }

private:
    void step();
    void startTimer();
    void stopTimer();
    void setQueued(const Ref<GameItemInstanceVO>& item, bool isQueued);

    std::vector<Ref<GridDataQueuedActionVO>> m_queue;
    Ref<GridDataQueuedActionVO> m_last; // that has run
    Clock::Ticket m_timer = 0;
};
