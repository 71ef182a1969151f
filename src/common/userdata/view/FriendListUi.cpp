#include "common/userdata/view/FriendListUi.h"

#include "common/ui/behaviors/Selection.h"
#include "modules/main/util/checkLeagueProgress.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "runtime/text/TextField.h"
#include "ui/components/layout/Rows.h"

UserRenderer::UserRenderer(const IsOwn& isOwn)
    : AbstractRenderer(ClipLibrary::shared().make("FriendListItem"))
    , m_clip(displayObject().as<Clip>())
    , m_isOwn(isOwn)
    , m_avatar(m_widgets.add<ImageRenderer>(
          "avatarImageUrl", m_clip->need<Container>("playerImage"), QPointF(92, 92)))
    , m_logo(m_widgets.add<LogoRenderer>(m_clip->need<Container>("logo"), QSizeF(40, 40)))
{
    m_clip->setCached(true);
    m_clip->need("leagueStars")->setVisible(false);
    m_widgets.add<Button>(m_clip)->clickSignal.add(this, &UserRenderer::tap);
}

void UserRenderer::render(const Value& data)
{
    const auto entry = data.as<FriendVo>();
    if (!entry || !entry->user)
        return;
    const auto team = entry->team;
    m_logo->setData(team && team->teamLogo ? team->teamLogo : make<LogoVO>());
    const auto stars = m_clip->need("leagueStars");
    stars->setVisible(false);
    if (team && team->leagueStars)
        checkLeagueProgressAndSetStars(stars, team->leagueStars);
    m_avatar->setData(entry->user);
    m_clip->write("username", entry->user->name.section(' ', 0, 0));
    m_clip->need<TextField>("leagueLabel")
        ->setHtml(QString("<b>%1.</b>%2").arg(team ? team->leagueStep : 0).arg(" " + _("League").toUpper()));
    m_clip->need("fans")->setVisible(!m_isOwn(entry->user));
    m_clip->write("fans.tfFans", QString::number(team ? team->fans : 0));
    showBet(entry->bet);
}

void UserRenderer::showBet(const Ref<BetVo>& bet)
{
    const auto tendency = [](int a, int b) { return (a > b) - (a < b); };
    const auto mark = m_clip->need("betState");
    const bool isOpen = bet && !bet->isFinished;
    const bool isWon = bet && bet->isFinished
        && tendency(bet->bettedTeamPointsA, bet->bettedTeamPointsB)
            == tendency(bet->teamPointsA, bet->teamPointsB);
    mark->setVisible(isOpen || isWon);
    if (mark->visible())
        mark->goToAndStop(isOpen ? "bet_friends" : "bet_friends_done");
}

void UserRenderer::tap()
{
    const auto mark = m_clip->need("betState");
    const bool canCollect = mark->visible() && mark->currentLabel() == "bet_friends_done";
    (canCollect ? fetchBetSignal : visitSignal).dispatch(data());
}

void UserRenderer::dispose()
{
    m_widgets.end();
    AbstractRenderer::dispose();
}

FriendListUi::FriendListUi()
    : m_clip(ClipLibrary::shared().make("FriendList"))
    , m_list(m_widgets.add<ListUi>(
          m_clip->need<Container>("listContainer"),
          [this] {
              return make<UserRenderer>([this](const Ref<UserDataVO>& user) { return user == m_ownUser; });
          },
          make<HLayout>(106, 3), 542, 122, false))
    , m_first(makePager("btnFirst", [](double, double) { return 0; }))
    , m_previous(makePager("btnPrev", [](double at, double step) { return std::max(at - step, 0.); }))
    , m_next(makePager("btnNext", [](double at, double step) { return std::min(at + step, 1.); }))
    , m_last(makePager("btnLast", [](double, double) { return 1; }))
    , m_league(m_widgets.add<Button>(m_clip->need("btnLeague"), _("league")))
    , m_friends(m_widgets.add<Button>(m_clip->need("btnFriends"), _("friends")))
    , m_connect(m_widgets.add<Button>(m_clip->need("btnConnect"), _("sync with facebook")))
    , m_invite(m_widgets.add<Button>(m_clip->need("invite")))
{
    m_clip->setCached(true);
    m_clip->write("invite.friendInvite", _("invite"));
    m_clip->need<Node>("fbtext")->setVisible(false);
    m_connect->setVisible(false);

    const auto visits = make<SelectionSignalBehavior>(&UserRenderer::visitSignal);
    visits->selectSignal.add(
        this, [this](const Value& entry) { selectSignal.dispatch(entry.as<FriendVo>()); });
    const auto bets = make<SelectionSignalBehavior>(&UserRenderer::fetchBetSignal);
    bets->selectSignal.add(
        this, [this](const Value& entry) { fetchBetResultSignal.dispatch(entry.as<FriendVo>()); });
    m_list->setBehaviors({ visits, bets });
    m_list->scrollSignal.add(this, &FriendListUi::updatePagers);

    m_league->clickSignal.add(this, [this] { chooseTab(true); });
    m_friends->clickSignal.add(this, [this] { chooseTab(false); });
    m_league->activate(true);
    updatePagers();
}

Ref<Button> FriendListUi::makePager(
    const char* name, const std::function<double(double position, double step)>& next)
{
    const auto button = m_widgets.add<Button>(m_clip->need(name));
    button->clickSignal.add(this, [this, next] {
        m_list->scrollTo(next(m_list->scrollPosition().x(), m_list->scrollStep().x()), NAN);
    });
    return button;
}

void FriendListUi::chooseTab(bool isLeague)
{
    m_league->activate(isLeague);
    m_friends->activate(!isLeague);
    (isLeague ? showLeagueMembersSignal : showFriendsSignal).dispatch();
}

void FriendListUi::setFriends(const Ref<List<Ref<FriendVo>>>& entries, const Ref<UserDataVO>& ownUser)
{
    m_connect->setVisible(false);
    m_clip->need<Node>("fbtext")->setVisible(false);
    m_clip->need<Node>("infotext")->setVisible(entries->isEmpty());
    m_ownUser = ownUser;
    m_list->setData(entries);
    updatePagers();
}

void FriendListUi::setFacebookConnectInfo()
{
    m_connect->setVisible(true);
    m_clip->write(
        "fbtext", _("Sync with facebook to use this feature and play against your friends").toUpper());
    m_clip->need<Node>("fbtext")->setVisible(true);
    m_clip->need<Node>("infotext")->setVisible(false);
}

void FriendListUi::updatePagers()
{
    constexpr double NEARLY = 1e-6; // a position is a sum of steps
    const bool canScroll = m_list->contentOverflow().x() > 0;
    const double at = m_list->scrollPosition().x();
    for (const auto& back : { m_first, m_previous })
        back->setEnabled(canScroll && at > NEARLY);
    for (const auto& onward : { m_next, m_last })
        onward->setEnabled(canScroll && at < 1 - NEARLY);
}
