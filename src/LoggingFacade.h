#pragma once

#include "runtime/mvc/Core.h"

#include <deque>

/// The core of the whole program. It remembers what was last sent through it, for the crash report.
class LoggingFacade : public Core {
public:
    /// Oldest first.
    const std::deque<Ref<const Notification>>& getLog() const { return m_log; }

protected:
    void deliver(const Notification& notification) override
    {
        constexpr size_t KEPT = 8;
        if (m_log.size() == KEPT)
            m_log.pop_front();
        m_log.emplace_back(&notification);
        Core::deliver(notification);
    }

private:
    std::deque<Ref<const Notification>> m_log;
};
