/*
 * Builds the bar from its clip, passes taps on as signals and keeps the tabs, texts and page
 * buttons in step with the row of tiles. The row decides which tiles exist and where it stands.
 * The tabs fetch nothing themselves: they send a signal, and the listener answers with
 * setFriends() or setFacebookConnectInfo().
 */
#include "common/userdata/view/FriendListUi.h"

#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"

namespace {

constexpr int ALL = 1'000'000; // more tiles than anybody has friends

} // namespace

FriendListUi::FriendListUi()
    : m_clip(ClipLibrary::shared().make("FriendList"))
    , m_row(m_widgets.add<FriendRow>(m_clip->need<Container>("listContainer"), [this] { return makeTile(); }))
    , m_first(makePager("btnFirst", -ALL))
    , m_previous(makePager("btnPrev", -1))
    , m_next(makePager("btnNext", 1))
    , m_last(makePager("btnLast", ALL))
    , m_league(m_widgets.add<Button>(m_clip->need("btnLeague"), _("league")))
    , m_friends(m_widgets.add<Button>(m_clip->need("btnFriends"), _("friends")))
    , m_connect(m_widgets.add<Button>(m_clip->need("btnConnect"), _("sync with facebook")))
    , m_invite(m_widgets.add<Button>(m_clip->need("invite")))
{
    m_clip->setCached(true);
    m_clip->write("invite.friendInvite", _("invite"));
    m_clip->need<Node>("fbtext")->setVisible(false);
    m_connect->setVisible(false);

    m_league->clickSignal.add(this, [this] { chooseTab(true); });
    m_friends->clickSignal.add(this, [this] { chooseTab(false); });
    m_league->activate(true);
    updatePagers();
}

Ref<UserRenderer> FriendListUi::makeTile()
{
    // Compares when asked, not when built, so tiles that are reused follow a later change of
    // m_ownUser.
    const auto tile = make<UserRenderer>([this](const Ref<UserDataVO>& user) { return user == m_ownUser; });
    tile->visitSignal.add(this, [this](const Ref<FriendVo>& entry) { selectSignal.dispatch(entry); });
    tile->fetchBetSignal.add(
        this, [this](const Ref<FriendVo>& entry) { fetchBetResultSignal.dispatch(entry); });
    return tile;
}

Ref<Button> FriendListUi::makePager(const char* name, int tiles)
{
    const auto button = m_widgets.add<Button>(m_clip->need(name));
    button->clickSignal.add(this, [this, tiles] {
        // scrollTo() limits the sum to what exists, so ALL in either direction ends at the first
        // or last page.
        m_row->scrollTo(m_row->first() + tiles);
        updatePagers();
    });
    return button;
}

void FriendListUi::chooseTab(bool isLeague)
{
    m_league->activate(isLeague);
    m_friends->activate(!isLeague);
    (isLeague ? showLeagueMembersSignal : showFriendsSignal).dispatch();
}

void FriendListUi::setFriends(int count, const FriendRow::FriendAt& friendAt, const Ref<UserDataVO>& ownUser)
{
    m_connect->setVisible(false);
    m_clip->need<Node>("fbtext")->setVisible(false);
    m_clip->need<Node>("infotext")->setVisible(count == 0);
    // Set before the row is filled, since its tiles ask whether they show this user while they are
    // filled.
    m_ownUser = ownUser;
    m_row->setFriends(count, friendAt);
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

// first() is where the row is going, so the buttons change as a slide begins. With 7 friends and 5
// in view lastFirst() is 2: at 0 only the onward pair is enabled, at 2 only the other.
void FriendListUi::updatePagers()
{
    for (const auto& back : { m_first, m_previous })
        back->setEnabled(m_row->first() > 0);
    for (const auto& onward : { m_next, m_last })
        onward->setEnabled(m_row->first() < m_row->lastFirst());
}
