/*
 * Fetches the clubs and countries with cached requests and turns each answer into new records.
 * Both proxies share one reader, which keeps the records as a list in the answer's order and by id
 * for lookups. Clubs are announced once they are read; countries are just stored.
 */
#include "modules/team/model/CatalogueProxies.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "modules/team/TeamDefines.h"

namespace {

/// New records for all that an answer tells.
template <class T>
Ref<List<Ref<T>>> read(const Value& answer, ConventionMapper& mapper, QHash<QString, Ref<T>>& byId)
{
    const auto records = make<List<Ref<T>>>();
    for (const Value& source : elements(answer)) {
        const auto record = make<T>();
        mapper.mapData(record, source);
        records->add(record);
        // If an id occurs twice in an answer, the list has both records while the lookup gives the
        // later one.
        byId.insert(record->id, record);
    }
    return records;
}

} // namespace

// The mapper gets one exception to its naming convention, because the club's image has another
// name in the answer than in the record.
ClubProxy::ClubProxy()
    : Proxy(NAME)
    , m_mapper(make<ConventionMapper>(QHash<QString, QString> { { "shop_image_url", "thumbnailImageUrl" } }))
{
}

void ClubProxy::loadClubs()
{
    find<CommunicatorRequestProxy>()->sendRequest(make<CachedRequestVo>(CommunicatorApiDefines::GET_ALL_CLUBS,
                                                      Value(), RequestOptions { .hasPriority = true }),
        Handler(this, &ClubProxy::setClubs));
}

void ClubProxy::setClubs(const Ref<ResponseVo>& response)
{
    m_clubs = read(response->data, *m_mapper, m_byId);
    send(TeamDefines::INFO_FAV_CLUBS_CHANGED, m_clubs);
}

void CountryProxy::fetchCountries()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<CachedRequestVo>(CommunicatorApiDefines::GET_ALL_COUNTRIES),
        Handler(this, &CountryProxy::setCountries));
}

void CountryProxy::setCountries(const Ref<ResponseVo>& response)
{
    ConventionMapper mapper;
    m_countries = read(response->data, mapper, m_byId);
}
