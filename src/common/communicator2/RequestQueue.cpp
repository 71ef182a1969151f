/*
 * Decides which requests may be under way together and which must wait for earlier ones. Requests
 * stay in the list while they are sent, until remove() is called with them, so a later one is
 * measured against both sent and waiting ones. waitsFor() holds the rules for a pair; the other
 * methods apply it to places in the list.
 */
#include "common/communicator2/RequestQueue.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/facebook/FbDefines.h"

#include <ranges>

using namespace CommunicatorApiDefines;

namespace {

bool isOneOf(const QString& url, std::initializer_list<const char*> urls)
{
    return std::ranges::any_of(urls, [&](const char* each) { return url == each; });
}

bool changesGrounds(const RequestVo& request)
{
    return isOneOf(request.url,
        { PLACE_ITEM, MOVE_ITEM, LEVELUP_ITEM, UNPLACE_ITEM, REMOVE_ITEM, CHANGE_STATE, CHEAT_PLACE_ITEM,
            CHEAT_MOVE_ITEM, CHEAT_REMOVE_ITEM });
}

bool isPayment(const RequestVo& request) { return request.url.startsWith("payment/"); }

/// After these the game knows no more than what the backend has.
bool endsGame(const RequestVo& request)
{
    return isOneOf(request.url, { LOGOUT, FbDefines::FACEBOOK_DEVICE_SYNC });
}

/// Whoever comes home finds what was changed before the journey.
bool loadsGroundsOf(const RequestVo& request, const RequestVo& change)
{
    return request.url == GET_ITEM_INSTANCES
        && readMember(request.parameters, "user") == readMember(change.parameters, "userServer");
}

// Only two state changes can pass each other, and only if their lists of things differ.
bool concernOtherBuildings(const RequestVo& a, const RequestVo& b)
{
    return a.url == CHANGE_STATE && b.url == CHANGE_STATE && a.about != b.about;
}

} // namespace

bool RequestQueue::isChange(const RequestVo& request)
{
    return !request.cacheResponse && !request.url.contains("/Get")
        && std::ranges::find(REPORTS, request.url) == std::end(REPORTS);
}

// sendRequest() lets a priority request around the queue only if this is false.
bool RequestQueue::keepsOrder(const RequestVo& request)
{
    return changesGrounds(request) || endsGame(request) || isPayment(request);
}

// Behind a payment only LOGOUT waits. Behind a change of the grounds wait the requests that end
// the game, the loading of those grounds and further changes, except state changes of other
// buildings. Behind anything else waits all that doesn't change the grounds, so ordinary requests
// go one by one while changes pass them.
bool RequestQueue::waitsFor(const Waiting& later, const Waiting& earlier)
{
    if (isPayment(*earlier.request))
        return later.request->url == LOGOUT;
    if (earlier.changesGrounds)
        return endsGame(*later.request) || loadsGroundsOf(*later.request, *earlier.request)
            || (later.changesGrounds && !concernOtherBuildings(*later.request, *earlier.request));
    return !later.changesGrounds;
}

// The first place has nothing before it, so a list that isn't empty always has a request that may
// go.
bool RequestQueue::isFirst(size_t place) const
{
    return std::ranges::none_of(m_requests | std::views::take(place),
        [&](const Waiting& earlier) { return waitsFor(m_requests[place], earlier); });
}

bool RequestQueue::add(const Ref<RequestVo>& request)
{
    if (isPayment(*request)) { // also before a sign-out that still waits
        m_requests.push_front({ request, false });
        return true;
    }
    m_requests.push_back({ request, changesGrounds(*request) });
    return isFirst(m_requests.size() - 1);
}

bool RequestQueue::has(const Ref<RequestVo>& request) const
{
    return std::ranges::find(m_requests, request, &Waiting::request) != m_requests.end();
}

RequestQueue::Requests RequestQueue::first() const
{
    Requests found;
    for (size_t place = 0; place < m_requests.size(); ++place)
        if (isFirst(place))
            found.push_back(m_requests[place].request);
    return found;
}

// Compares who may go before and after, and returns only those that this removal set free. With
// two ordinary requests A and B and a change C, A and C may go at first; removing A returns just
// B. A request that isn't in the list frees nobody.
RequestQueue::Requests RequestQueue::remove(const Ref<RequestVo>& request)
{
    const Requests before = first();
    if (const auto found = std::ranges::find(m_requests, request, &Waiting::request);
        found != m_requests.end())
        m_requests.erase(found);
    Requests next = first();
    std::erase_if(next, [&](const auto& each) { return std::ranges::find(before, each) != before.end(); });
    return next;
}
