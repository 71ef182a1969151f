/*
 * Connects the help pages' view with FAQProxy and opens the links in its articles. A request to
 * open marks a topic and sends commands for its articles, which come back as notifications and go
 * on to the view. A topic chosen in the view takes the same command. A clicked link is completed,
 * possibly exchanged for a local legal page, checked for its scheme and sent to the web view, with
 * a form of player data if it leads to the support desk.
 */
#include "modules/tutorial/view/FAQPopupMediator.h"

#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/gui/GuiDefines.h"
#include "modules/gui/ZendeskDefines.h"
#include "modules/gui/model/vo/WebviewSessionVO.h"
#include "modules/main/FlashVarsProxy.h"
#include "modules/main/MainDefines.h"
#include "modules/main/util/StringUtils.h"
#include "modules/tutorial/FAQDefines.h"
#include "modules/tutorial/model/FAQProxy.h"
#include "modules/tutorial/model/vo/FAQSessionVO.h"
#include "runtime/data/Json.h"
#include "runtime/device/Device.h"

#include <QUrl>

namespace {

/// Player data go nowhere else: an address that only contains the desk's is another one.
bool isSupportDesk(const QString& address)
{
    // Scheme and authority must be equal, so a host that merely begins like the desk's fails. The
    // path need only begin with the desk's, which is why ".." is refused: it could lead out of
    // that folder again.
    const QUrl url(address), desk(ZendeskDefines::BASE_HREF);
    return url.scheme() == desk.scheme() && url.authority() == desk.authority()
        && url.path(QUrl::FullyDecoded).startsWith(desk.path()) && !url.path().contains("..");
}

} // namespace

FAQPopupMediator::FAQPopupMediator()
    : DialogMediator(NAME)
{
    hear(FAQDefines::INFO_FAQ_POPUP_REQUESTED, { this, &FAQPopupMediator::show });
    hear(FAQDefines::INFO_FAQ_TOPICS_LOADED, { &*m_view, &FAQUi::setFAQTopics });
    // Null means that the topic has no articles, and the view then keeps the list it has.
    hear(FAQDefines::INFO_FAQ_ARTICLES_LOADED, { this, [this](const Ref<FAQArticles>& articles) {
                                                    if (articles)
                                                        m_view->setFAQArticles(articles);
                                                } });
    // Null means that no article was asked for or found, so the list stays where setFAQArticles()
    // put it.
    hear(FAQDefines::INFO_CURRENT_ARTICLE_SET, { this, [this](const Ref<FAQArticlesVo>& article) {
                                                    if (article)
                                                        m_view->setCurrentArticle(article);
                                                } });
    m_view->closeSignal().add(this, &FAQPopupMediator::close);
    m_view->openLinkSignal.add(this, &FAQPopupMediator::openLink);
    m_view->topicSelectedSignal.add(this,
        [this](const Ref<FAQTopicsVo>& topic) { send(FAQDefines::CMD_LOAD_ARTICLES_OF_FAQ_TOPIC, topic); });
}

void FAQPopupMediator::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    m_view->setSounds(click, close);
}

void FAQPopupMediator::show(const Value& wanted)
{
    // The topics may have come before or may still be missing. In the latter case
    // INFO_FAQ_TOPICS_LOADED fills the view later.
    m_view->setFAQTopics(find<FAQProxy>()->faqTopics());
    // Takes back the article of an earlier opening, which would otherwise be scrolled to again
    // whenever its topic is shown.
    send(FAQDefines::CMD_SET_ARTICLE_UUID);
    m_view->setNpc(npc("trainer"));
    const auto topic = findTopic(wanted);
    // Has to precede the command for the articles: known ones are told at once, and the wanted
    // uuid is read right then.
    if (const auto session = wanted.as<FAQSessionVO>(); session && !session->articleUUID.isEmpty())
        send(FAQDefines::CMD_SET_ARTICLE_UUID, session->articleUUID);
    m_view->setPreselectedTopic(topic);
    send(FAQDefines::CMD_LOAD_ARTICLES_OF_FAQ_TOPIC, topic);
    // If the dialog is open already, only its content changes.
    if (!isOpen())
        open(m_view->displayObject());
}

Ref<FAQTopicsVo> FAQPopupMediator::findTopic(const Value& wanted) const
{
    const auto pages = find<FAQProxy>();
    // A session comes first, then no body at all for the first topic, then an id. A uuid or id
    // that isn't known gives null, which leaves no topic marked.
    if (const auto session = wanted.as<FAQSessionVO>())
        return pages->getTopicByUUID(session->topicUUID);
    return wanted.isNone() ? pages->getFirstTopic() : pages->getTopicById(wanted.to<int>());
}

// Links

void FAQPopupMediator::openLink(const QString& link)
{
    // All checks below use the completed address, not the link as it stands in the article.
    const QString linked = StringUtils::replace(link, { supportAddress() });
    const QString address = pageFor(linked);
    const QString scheme = QUrl(address).scheme();
    // Drops everything but web addresses without a word, including relative ones, which have no
    // scheme. QUrl gives the scheme in lower case, so "HTTPS" passes.
    if (scheme != "https" && scheme != "http")
        return;
    send(GuiDefines::INFO_WEBVIEW_REQUIRED);
    // The form goes along only if the completed address is the support desk's; other pages get
    // null.
    send(GuiDefines::INFO_OPEN_WEBVIEW,
        make<WebviewSessionVO>(m_view->displayObject()->stage(), UrlRequest { address },
            isSupportDesk(linked) ? supportForm() : nullptr, UrlRequest { linked }));
}

/// The legal pages are there in each language.
QString FAQPopupMediator::pageFor(const QString& address) const
{
    const auto settings = find<FlashVarsProxy>();
    // Case doesn't matter, and the first match wins. With the locale "en", an address containing
    // "/AGB" becomes baseUrl + "static/html/faq/en/agb.html", so baseUrl has to end with a slash.
    for (const QString page : { "/datenschutz", "/agb", "/impressum" })
        if (address.toLower().contains(page))
            return settings->getValue("baseUrl").to<QString>() + "static/html/faq/"
                + settings->getValue("locale").to<QString>() + page + ".html";
    return address;
}

QString FAQPopupMediator::supportAddress() const
{
    const auto configuration = find<PortalConfigurationProxy>()->config();
    // NAN stands for "no number", be it that the configuration is missing or that it has none; the
    // German key takes its place.
    const double form = configuration ? configuration->zendeskDropboxId : NAN;
    // Format 'f' without decimals writes the whole number: 20012345 stays "20012345", where the
    // default format would give "2.00123e+07".
    return ZendeskDefines::BASE_HREF
        + (std::isnan(form) ? ZendeskDefines::API_KEY_DE : QString::number(form, 'f', 0));
}

Ref<Dict> FAQPopupMediator::supportForm() const
{
    const auto user = find<UserDataProxy>()->myUser();
    // The support data travel as one JSON text within the form's description. Without a user the
    // name is empty.
    return make<Dict>(Dict {
        { "x", 1 }, { "description", writeJson(supportData()) }, { "name", user ? user->name : QString() } });
}

/// What the support desk wants to know of the game and the player.
Ref<Dict> FAQPopupMediator::supportData() const
{
    const auto configuration = find<PortalConfigurationProxy>()->config();
    const auto data = make<Dict>(Dict { { "build", QString::number(MainDefines::REVISION) },
        { "environment", configuration ? configuration->environment : QString() },
        { "flash_version", Device::get().manufacturer + "_" + MainDefines::RELEASE_VERSION } });
    // Without a user the player's entries are left out altogether, while a missing configuration
    // above still leaves an empty "environment".
    if (const auto user = find<UserDataProxy>()->myUser()) {
        data->set("user_name", user->name);
        data->set("user_id", user->id);
        data->set("first_run", user->firstRun);
        data->set("money_spent", user->moneySpent);
        data->set("register_date", user->registered);
    }
    return data;
}
