#pragma once

#include "common/communicator2/Requests.h"

#include <deque>

/// The requests that wait for each other, from the moment when they are asked for until their answers are
/// handled.
///
/// What changes the grounds has an order of its own beside all others. Only collecting from a building
/// doesn't wait for another one: whoever taps five and closes the game has collected from all of them.
///
/// Payments wait for nobody, but a sign-out waits for them: they are for the club that is signed in.
class RequestQueue {
public:
    using Requests = std::vector<Ref<RequestVo>>;

    /// Whether the player would miss it if it were lost.
    static bool isChange(const RequestVo& request);
    /// Whether it has its turn even if it has priority.
    static bool keepsOrder(const RequestVo& request);

    /// True if its turn is now.
    bool add(const Ref<RequestVo>& request);
    bool has(const Ref<RequestVo>& request) const;
    /// Those whose turn comes with that.
    Requests remove(const Ref<RequestVo>& request);
    void clear() { m_requests.clear(); }
    /// Those that wait for nobody, payments first, then the oldest. They may be under way.
    Requests first() const;

private:
    struct Waiting {
        Ref<RequestVo> request;
        bool changesGrounds;
    };
    static bool waitsFor(const Waiting& later, const Waiting& earlier);
    bool isFirst(size_t place) const;

    std::deque<Waiting> m_requests;
};
