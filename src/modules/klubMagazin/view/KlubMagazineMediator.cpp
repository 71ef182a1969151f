#include "modules/klubMagazin/view/KlubMagazineMediator.h"

#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "modules/klubMagazin/KlubMagazineDefines.h"
#include "modules/klubMagazin/model/FeedProxy.h"
#include "modules/main/FlashVarsProxy.h"
#include "modules/popups/PopupDefines.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/tutorial/FAQDefines.h"

namespace {

constexpr int LONGEST_PLACEHOLDER = 5; // of clubs without a channel

} // namespace

KlubMagazineMediator::KlubMagazineMediator()
    : MagazineMediator(NAME)
{
    hear(KlubMagazineDefines::INFO_FEED_UPDATED, { this, &KlubMagazineMediator::showFeeds });
}

Ref<MagazineUi> KlubMagazineMediator::makeView(const MagazineUi::Questions& questions)
{
    m_ui = make<KlubMagazineUi>(questions);
    m_ui->helpSignal().add(this, [this] { send(FAQDefines::INFO_FAQ_POPUP_REQUESTED); });
    return m_ui;
}

void KlubMagazineMediator::openView()
{
    if (const auto club = find<TeamProxy>()->myTeam()->club)
        m_ui->setStateNames(club->name);
    showFeeds(); // the favourite club may be another one than before
    loadFeed(clubFeed(), false);
    if (const QString url = globalFeed(); !url.isEmpty())
        loadFeed(url, true);
    open(m_ui->displayObject(), PopupDefines::FULLSCREEN);
}

/// Of the favourite club, or the edition's own.
QString KlubMagazineMediator::clubFeed() const
{
    const auto team = find<TeamProxy>()->myTeam();
    const bool hasFeed = team && team->club && team->club->rssUrl.size() > LONGEST_PLACEHOLDER;
    return hasFeed ? team->club->rssUrl : find<FlashVarsProxy>()->getValue("rssFeed").to<QString>();
}

QString KlubMagazineMediator::globalFeed() const
{
    const auto portal = find<PortalConfigurationProxy>()->config();
    return portal ? portal->globalRssFeed : QString();
}

void KlubMagazineMediator::loadFeed(const QString& url, bool isGlobal)
{
    send(KlubMagazineDefines::CMD_LOAD_RSS_FEED, make<Dict>(Dict { { "url", url }, { "global", isGlobal } }));
}

/// Also while the magazine is closed, so that it has them when it opens. By their addresses: a channel that
/// comes late may be that of a former favourite, and both may be the same.
void KlubMagazineMediator::showFeeds()
{
    const auto feeds = find<FeedProxy>();
    m_ui->setFeed(feeds->getFeedByUrl(clubFeed()));
    m_ui->setGlobalFeed(feeds->getFeedByUrl(globalFeed()));
}
