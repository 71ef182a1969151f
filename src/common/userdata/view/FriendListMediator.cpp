/*
 * Fills the friend bar with either the opponents of the season or the player's friends, and turns
 * its taps into commands. News from the models goes through refreshSoon() to refresh(), which
 * picks showOpponents() or showFriends() by m_showsLeague. Both use show(), which gives the bar a
 * count and a function that it asks for the entry at a place. Opponents missing from the models
 * are requested, and the answer is one of the news heard here, so it draws the bar again.
 */
#include "common/userdata/view/FriendListMediator.h"

#include "common/facebook/FbDefines.h"
#include "common/userdata/FriendsProxy.h"
#include "common/userdata/Invitation.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/bet/BetDefines.h"
#include "modules/bet/model/BetProxy.h"
#include "modules/gridactions/GridActionsDefines.h"
#include "modules/gui/GuiDefines.h"
#include "modules/login/LoginDefines.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/tournament/TournamentDefines.h"
#include "modules/tournament/model/TournamentInstanceProxy.h"
#include "runtime/core/List.h"
#include "runtime/locale/Texts.h"
#include "runtime/mvc/Core.h"
#include "runtime/time/Clock.h"

FriendListMediator::FriendListMediator(const Ref<Container>& container)
    : Mediator(NAME)
    , m_place(make<HudElement>(make<InterfaceLayout>(m_ui->displayObject(), QPointF(735, 164),
                                   InterfaceLayout::ALIGN_CENTER, InterfaceLayout::ALIGN_BOTTOM),
          QPointF(0, 200)))
{
    container->add(m_ui->displayObject());
    m_ui->selectSignal.add(this, &FriendListMediator::visit);
    m_ui->fetchBetResultSignal.add(
        this, [this](const Ref<FriendVo>& entry) { send(GridActionsDefines::CMD_BET_ACTION, entry->bet); });
    m_ui->inviteSignal().add(this, [this] { inviteFriends(*this); });
    m_ui->connectFBSignal().add(this, [this] { send(FbDefines::CMD_SYNC_WITH_FACEBOOK); });
    m_ui->showLeagueMembersSignal.add(this, [this] { m_showsLeague = true, refresh(); });
    m_ui->showFriendsSignal.add(this, [this] { m_showsLeague = false, refresh(); });
    // These can change who the friends are or how many fans they have, so the order is worked out
    // anew; the news below only calls for drawing.
    for (const char* change : { UserDataDefines::INFO_USERS_LOADED, UserDataDefines::INFO_OPPONENTS_LOADED,
             UserDataDefines::INFO_FRIENDS_UPDATED, TeamDefines::INFO_TEAM_UPDATE })
        hear(change, { this, [this] {
                          m_areFriendsSorted = false;
                          refreshSoon();
                      } });
    for (const char* change : { UserDataProxy::INFO_USER_UPDATE, UserDataProxy::INFO_CURRENT_USER_CHANGED,
             BetDefines::INFO_USER_BETS_UPDATED, TournamentDefines::INFO_CURRENT_TOURNAMENT_UPDATE })
        hear(change, { this, &FriendListMediator::refreshSoon });
    hear(GuiDefines::INFO_FADE_OUT, { &*m_place, &HudElement::fadeOut });
    hear(GuiDefines::INFO_FADE_IN, { &*m_place, &HudElement::fadeIn });
}

void FriendListMediator::refreshSoon()
{
    // The old value tells whether a refresh is already due; only the first call hands one to the
    // clock.
    if (!std::exchange(m_refreshesSoon, true))
        Clock::get().after(0, { this, &FriendListMediator::refresh });
}

void FriendListMediator::refresh()
{
    // Cleared before drawing, so that news set off by the drawing itself gets a refresh of its
    // own.
    m_refreshesSoon = false;
    if (core()) // it may have left meanwhile
        m_showsLeague ? showOpponents() : showFriends();
}

void FriendListMediator::showOpponents()
{
    const auto seasons = find<TournamentInstanceProxy>(); // starts later, as teams and bets do
    const auto current = seasons ? seasons->getCurrentTournamentInstance() : nullptr;
    // If no season is current, the last one stays on show; without the proxy there is neither.
    const auto season = current || !seasons ? current : seasons->getLastTournamentInstance();
    m_ui->setInfoText(seasons && !season ? _("Tournament unavailable") : _("Tournament Opponents"));

    std::vector<Ref<FriendVo>> entries;
    const auto userIds = make<List<QString>>(), teamIds = make<List<QString>>();
    const auto users = find<UserDataProxy>();
    if (season && season->competitors)
        for (const auto& competitor : season->competitors->items) {
            const QString& id = competitor->userId;
            if (id.isEmpty())
                continue; // a club run by the computer
            if (const auto user = users->getUserById(id)) {
                if (!(user == users->myUser()))
                    entries.push_back(entryOf(user, competitor->teamId));
            } else if (!m_requestedUsers.contains(id)) {
                // An id that stays unknown would otherwise be requested again on each refresh, and
                // each answer would bring the next refresh.
                m_requestedUsers << id;
                userIds->add(id);
                teamIds->add(competitor->teamId);
            }
        }
    // The bar keeps this function and calls it while it slides, after this method has returned, so
    // it holds a copy of the entries.
    show(int(entries.size()), [entries](int place) { return entries[place]; });
    if (!userIds->isEmpty())
        loadMissing(userIds, teamIds);
}

// Both requests name the notice that the constructor listens to. A user whose team is still
// missing shows without one until then.
void FriendListMediator::loadMissing(const Ref<List<QString>>& userIds, const Ref<List<QString>>& teamIds)
{
    const QString answer = UserDataDefines::INFO_USERS_LOADED;
    send(UserDataDefines::CMD_LOAD_TEAMS_BY_IDS,
        make<Dict>(Dict { { "teamIds", teamIds }, { "responseNotification", answer } }));
    send(UserDataDefines::CMD_LOAD_USERS_BY_IDS,
        make<Dict>(Dict { { "userIds", userIds }, { "responseNotification", answer } }));
}

void FriendListMediator::showFriends()
{
    if (LoginDefines::LOGIN_TYPE == LoginDefines::LOCALE_LOGIN) {
        // Emptying comes first, since FriendListUi::setFriends() hides the text and the button
        // that the next call shows. With a count of 0 the empty function isn't called.
        show(0, {});
        m_ui->setFacebookConnectInfo();
    }
    if (LoginDefines::LOGIN_TYPE != LoginDefines::FACEBOOK_LOGIN)
        return;
    m_ui->setInfoText(_("friends"));
    if (!std::exchange(m_areFriendsSorted, true))
        sortFriends();
    // Entries are made when asked for, from the team and bet known at that moment. m_friends is
    // refilled only right before a new function is handed over, so the places stay valid.
    show(int(m_friends.size()), [this](int place) {
        const auto& user = m_friends[place].second;
        return entryOf(user, user->teamId);
    });
}

/// Those without a team come last.
void FriendListMediator::sortFriends()
{
    m_friends.clear();
    if (const auto friends = find<FriendsProxy>()->getAllFriends())
        for (const auto& user : *friends) {
            const auto team = teamOf(user->teamId);
            // With -1 those without a team come after a team with 0 fans: 300, none and 0 are
            // ordered 300, 0, none. Equal numbers keep the order of the friends list.
            m_friends.emplace_back(team ? team->fans : -1, user);
        }
    std::ranges::stable_sort(m_friends, std::greater(), [](const auto& entry) { return entry.first; });
}

void FriendListMediator::show(int count, const FriendRow::FriendAt& friendAt)
{
    m_ui->setFriends(count, friendAt, find<UserDataProxy>()->myUser());
}

Ref<TeamVO> FriendListMediator::teamOf(const QString& teamId) const
{
    const auto teams = find<TeamProxy>();
    return teams && !teamId.isEmpty() ? teams->getTeamById(teamId) : nullptr;
}

Ref<FriendVo> FriendListMediator::entryOf(const Ref<UserDataVO>& user, const QString& teamId) const
{
    const auto team = teamOf(teamId);
    const auto bets = find<BetProxy>();
    return make<FriendVo>(user, team, team && bets ? bets->getBetByParticipatingTeam(team) : nullptr);
}

void FriendListMediator::visit(const Ref<FriendVo>& entry)
{
    if (!(entry->user == find<UserDataProxy>()->currentUser()))
        send(UserDataDefines::CMD_CHANGE_CURRENT_USER, entry->user);
}
