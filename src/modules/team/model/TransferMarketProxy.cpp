/*
 * Keeps one page of the transfer market current and carries out purchases and sales. A load
 * empties the page's players, sends the request and tells the listeners; the answer later fills
 * the same record and they are told again. Turning pages changes the number in that record and
 * loads anew. An order for a purchase or sale also empties the page until its answer starts
 * another load. The request kept in m_request decides which answer still counts.
 */
#include "modules/team/model/TransferMarketProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/communicator2/requests/vo/Parameters.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/main/util/StringUtils.h"
#include "modules/popups/Messages.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/CatalogueProxies.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/PlayerProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/locale/Texts.h"

namespace {

/// As many as the size of the result fills; 0 before anything is known.
int numPages(const TransferMarketPageVo& page)
{
    // Rounds up: 21 players at 10 a page give (21 + 9) / 10 = 3 pages. The page size starts at -1,
    // so the check also keeps a division by 0 or less away.
    return page.pageSize > 0 ? (page.resultSize + page.pageSize - 1) / page.pageSize : 0;
}

} // namespace

TransferMarketProxy::TransferMarketProxy()
    : Proxy(NAME)
    , m_mapper(make<ConventionMapper>(QHash<QString, QString> { { "result_data", "players" } }))
{
}

void TransferMarketProxy::onRegister()
{
    // The other proxies are looked up once and dereferenced here, so they must be registered
    // before this one.
    m_mapper->addDataProvider(
        "country_id", "country", { &*find<CountryProxy>(), &CountryProxy::getCountryById });
    m_mapper->addDataProvider("player_type", "zone", { &*find<LineUpProxy>(), &LineUpProxy::getZoneById });
    m_mapper->addDataProvider(
        "domain_type", "isDummy", [](const QString& type) { return type == "DummyPlayer"; });
}

// Pages

void TransferMarketProxy::loadPlayers(const Ref<ZoneVo>& zone)
{
    if (!m_page)
        m_page = make<TransferMarketPageVo>();
    // A new zone starts at page 1, as the old number means nothing there. A number of 0 comes from
    // a fresh record, or from turning pages while the number of pages is still 0.
    if (!(zone == m_page->zone) || m_page->page <= 0) {
        m_page->zone = zone;
        m_page->page = 1;
    }
    // Stored before it is sent, so that setPlayers can compare the answer's request with it.
    m_request = make<RequestVo>(CommunicatorApiDefines::GET_TRANSFER_MARKET_PLAYERS,
        make<GetTransferMarketPlayersParameters>(m_page->page, zone ? zone->id : QString()));
    m_page->players = {};
    find<CommunicatorRequestProxy>()->sendRequest(m_request, Handler(this, &TransferMarketProxy::setPlayers));
    send(TeamDefines::INFO_TRANSFER_MARKET_PLAYERS_UPDATE);
}

bool TransferMarketProxy::isLoading() const
{
    // Goes by the kind of request, so one whose answer setPlayers will drop counts as well.
    return !find<CommunicatorRequestProxy>()
                ->underWay(CommunicatorApiDefines::GET_TRANSFER_MARKET_PLAYERS)
                .empty();
}

void TransferMarketProxy::setPlayers(const Ref<ResponseVo>& response)
{
    if (!(response->request == m_request)) // another page was asked for since
        return;
    m_mapper->mapData(m_page, response->data);
    // Without players the page would pass for one that is still loading; an empty list says that
    // there are none.
    if (!m_page->players)
        m_page->players = make<Players>();
    // The last page is often shorter, so the size never shrinks. With 21 players, a last page of 1
    // after one of 10 keeps the size at 10 and the count at 3 pages, not 21.
    m_page->pageSize = std::max(m_page->pageSize, m_page->players->size());
    m_page->numPages = numPages(*m_page);
    send(TeamDefines::INFO_TRANSFER_MARKET_PLAYERS_UPDATE);
}

void TransferMarketProxy::showPage(const Ref<TransferMarketPageVo>& page, int number)
{
    // The page must be the record from getCurrentPage, since loadPlayers reads the number from
    // m_page. Passing on the page's own zone keeps loadPlayers from going back to page 1.
    page->page = number;
    loadPlayers(page->zone);
}

void TransferMarketProxy::nextPage(const Ref<TransferMarketPageVo>& page)
{
    // On page 3 of 3 this gives min(4, 3) = 3, so the last page is loaded again.
    showPage(page, std::min(page->page + 1, numPages(*page)));
}
void TransferMarketProxy::previousPage(const Ref<TransferMarketPageVo>& page)
{
    showPage(page, std::max(page->page - 1, 1));
}
void TransferMarketProxy::firstPage(const Ref<TransferMarketPageVo>& page) { showPage(page, 1); }
void TransferMarketProxy::lastPage(const Ref<TransferMarketPageVo>& page) { showPage(page, numPages(*page)); }

// Transfers

Ref<RequirementVo> TransferMarketProxy::getPlayerPurchaseRequirements(
    const Ref<PlayerVo>& player, const Ref<UserDataVO>&, const Ref<TeamVO>&) const
{
    const auto requirements = make<RequirementVo>();
    requirements->standardMoney = player->price;
    return requirements;
}

Ref<RequirementVo> TransferMarketProxy::getMissingPlayerPurchaseRequirements(
    const Ref<PlayerVo>&, const Ref<UserDataVO>&, const Ref<TeamVO>&) const
{
    return {};
}

void TransferMarketProxy::buyPlayer(const Ref<PlayerVo>& player, int premiumMoney)
{
    const auto order = make<PlayerTransferParameters>(player->id, premiumMoney,
        find<TeamProxy>()->myTeam()->id, find<UserDataProxy>()->myUser()->userServerId);
    // A premium player costs no standard money, so the request states 0 for it.
    const double price = player->isPremiumPlayer ? 0 : player->price;
    if (find<CommunicatorRequestProxy>()->sendOnce(player,
            make<RequestVo>(CommunicatorApiDefines::BUY_PLAYER_FROM_TRANSFER_MARKET, order,
                RequestOptions { .standardMoney = price }),
            Handler(this, &TransferMarketProxy::playerBought),
            Handler(this, &TransferMarketProxy::purchaseRefused)))
        waitForPlayers();
}

void TransferMarketProxy::playerBought(const Ref<ResponseVo>&, const Ref<PlayerVo>& player)
{
    loadPlayers();
    // The squad changes before the message goes out, so listeners already find the player in it.
    find<PlayerProxy>()->addPlayerToTeam(player, find<TeamProxy>()->myTeam());
    send(TeamDefines::INFO_PLAYER_BOUGHT, player);
}

void TransferMarketProxy::purchaseRefused(const Ref<ResponseVo>&, const Ref<PlayerVo>& player)
{
    // The page was emptied when the order was sent, so it has to be loaded again after a refusal
    // too.
    tellPlayer(*this,
        StringUtils::replace(_("%1$s %2$s steht dir leider nicht mehr zur verfügung!"),
            { player->firstname, player->lastname }));
    loadPlayers();
}

void TransferMarketProxy::sellPlayer(const Ref<PlayerVo>& player)
{
    if (!player->team) // retired while the user thought about it
        return send(TeamDefines::INFO_PLAYER_TRANSFER_CANCELD, player);
    // The page is emptied only if sendOnce reports true; otherwise it stays as it is.
    if (find<CommunicatorRequestProxy>()->sendOnce(player,
            make<RequestVo>(CommunicatorApiDefines::SELL_PLAYER, make<PlayerTransferParameters>(player->id)),
            Handler(this, &TransferMarketProxy::playerSold)))
        waitForPlayers();
}

void TransferMarketProxy::playerSold(const Ref<ResponseVo>&, const Ref<PlayerVo>& player)
{
    loadPlayers();
    find<PlayerProxy>()->removePlayerFromTeam(player, find<TeamProxy>()->myTeam());
    send(TeamDefines::INFO_PLAYER_SOLD, player);
}

/// The page changes with each transfer.
void TransferMarketProxy::waitForPlayers()
{
    // With no request to match, the answer to a page load from before the order is dropped by
    // setPlayers and can't bring back the old players.
    m_request = {};
    if (m_page)
        m_page->players = {};
    send(TeamDefines::INFO_TRANSFER_MARKET_PLAYERS_UPDATE);
}
