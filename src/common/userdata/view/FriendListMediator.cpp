#include "common/userdata/view/FriendListMediator.h"

#include "common/facebook/FbDefines.h"
#include "common/userdata/FriendsProxy.h"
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
    m_ui->inviteSignal().add(this, &FriendListMediator::invite);
    m_ui->connectFBSignal().add(this, [this] { send(FbDefines::CMD_SYNC_WITH_FACEBOOK); });
    m_ui->showLeagueMembersSignal.add(this, [this] { m_showsLeague = true, refresh(); });
    m_ui->showFriendsSignal.add(this, [this] { m_showsLeague = false, refresh(); });
    for (const char* change : { UserDataDefines::INFO_USERS_LOADED, UserDataDefines::INFO_OPPONENTS_LOADED,
             UserDataProxy::INFO_USER_UPDATE, UserDataDefines::INFO_FRIENDS_UPDATED,
             TeamDefines::INFO_TEAM_UPDATE, UserDataProxy::INFO_CURRENT_USER_CHANGED,
             BetDefines::INFO_USER_BETS_UPDATED, TournamentDefines::INFO_CURRENT_TOURNAMENT_UPDATE })
        hear(change, { this, &FriendListMediator::refreshSoon });
    hear(GuiDefines::INFO_FADE_OUT, { &*m_place, &HudElement::fadeOut });
    hear(GuiDefines::INFO_FADE_IN, { &*m_place, &HudElement::fadeIn });
}

void FriendListMediator::refreshSoon()
{
    if (!std::exchange(m_refreshesSoon, true))
        Clock::get().after(0, { this, &FriendListMediator::refresh });
}

void FriendListMediator::refresh()
{
    m_refreshesSoon = false;
    if (core()) // it may have left meanwhile
        m_showsLeague ? showOpponents() : showFriends();
}

void FriendListMediator::showOpponents()
{
    const auto seasons = find<TournamentInstanceProxy>(); // starts later, as teams and bets do
    const auto current = seasons ? seasons->getCurrentTournamentInstance() : nullptr;
    const auto season = current || !seasons ? current : seasons->getLastTournamentInstance();
    m_ui->setInfoText(seasons && !season ? _("Tournament unavailable") : _("Tournament Opponents"));

    const auto entries = make<List<Ref<FriendVo>>>();
    const auto userIds = make<List<QString>>(), teamIds = make<List<QString>>();
    const auto users = find<UserDataProxy>();
    if (season && season->competitors)
        for (const auto& competitor : season->competitors->items) {
            const QString& id = competitor->userId;
            if (id.isEmpty())
                continue; // a club run by the computer
            if (const auto user = users->getUserById(id)) {
                if (!(user == users->myUser()))
                    entries->add(entryOf(user, competitor->teamId));
            } else if (!m_requestedUsers.contains(id)) {
                m_requestedUsers << id;
                userIds->add(id);
                teamIds->add(competitor->teamId);
            }
        }
    show(entries);
    if (!userIds->isEmpty())
        loadMissing(userIds, teamIds);
}

void FriendListMediator::loadMissing(const Ref<List<QString>>& userIds, const Ref<List<QString>>& teamIds)
{
    const QString answer = UserDataDefines::INFO_USERS_LOADED;
    send(UserDataDefines::CMD_LOAD_TEAMS_BY_IDS,
        make<Dict>(Dict { { "teamIds", teamIds }, { "responseNotification", answer } }));
    send(UserDataDefines::CMD_LOAD_USERS_BY_IDS,
        make<Dict>(Dict { { "userIds", userIds }, { "responseNotification", answer } }));
}

/// Those with the most fans come first, those without a team last.
void FriendListMediator::showFriends()
{
    const auto entries = make<List<Ref<FriendVo>>>();
    if (LoginDefines::LOGIN_TYPE == LoginDefines::LOCALE_LOGIN) {
        show(entries);
        m_ui->setFacebookConnectInfo();
    }
    if (LoginDefines::LOGIN_TYPE != LoginDefines::FACEBOOK_LOGIN)
        return;
    m_ui->setInfoText(_("friends"));
    if (const auto friends = find<FriendsProxy>()->getAllFriends())
        for (const auto& user : friends->items)
            entries->add(entryOf(user, user->teamId));
    std::ranges::stable_sort(entries->items, std::greater(),
        [](const Ref<FriendVo>& entry) { return entry->team ? entry->team->fans : -1; });
    show(entries);
}

void FriendListMediator::show(const Ref<List<Ref<FriendVo>>>& entries)
{
    m_ui->setFriends(entries, find<UserDataProxy>()->myUser());
}

Ref<FriendVo> FriendListMediator::entryOf(const Ref<UserDataVO>& user, const QString& teamId) const
{
    const auto teams = find<TeamProxy>();
    const auto bets = find<BetProxy>();
    const auto team = teams && !teamId.isEmpty() ? teams->getTeamById(teamId) : nullptr;
    return make<FriendVo>(user, team, team && bets ? bets->getBetByParticipatingTeam(team) : nullptr);
}

void FriendListMediator::visit(const Ref<FriendVo>& entry)
{
    if (!(entry->user == find<UserDataProxy>()->currentUser()))
        send(UserDataDefines::CMD_CHANGE_CURRENT_USER, entry->user);
}

void FriendListMediator::invite()
{
    const bool isOnDeviceAlone = LoginDefines::LOGIN_TYPE == LoginDefines::LOCALE_LOGIN;
    send(isOnDeviceAlone ? FbDefines::CMD_SYNC_WITH_FACEBOOK : UserDataDefines::CMD_INVITE_FRIENDS);
}
