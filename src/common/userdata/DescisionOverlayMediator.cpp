/*
 * Opens a popup with the clubs of two users and turns the player's answer into commands. The
 * overlay is built in open, which also asks for team records that lack a logo; when one arrives,
 * showTeams fills both columns again. Choosing and cancelling close the popup and let go of
 * m_overlay, which is null while nothing is open.
 */
#include "common/userdata/DescisionOverlayMediator.h"

#include "common/facebook/FbDefines.h"
#include "common/userdata/ClubModels.h"
#include "common/userdata/UserDataDefines.h"
#include "modules/login/LoginDefines.h"
#include "modules/popups/PopupDefines.h"
#include "modules/quests/model/NpcProxy.h"

DescisionOverlayMediator::DescisionOverlayMediator()
    : Mediator(NAME)
{
    hear(UserDataDefines::INFO_USER_SELECTION_REQUESTED, { this, &DescisionOverlayMediator::open });
    hear(UserDataDefines::INFO_TEAM_FOR_DESCISION_LOADED, { this, &DescisionOverlayMediator::showTeams });
}

void DescisionOverlayMediator::open(const Value& users)
{
    const auto userOne = readMember(users, "userOne").as<UserDataVO>();
    const auto userTwo = readMember(users, "userTwo").as<UserDataVO>();
    m_overlay = make<DescisionUI>();
    m_overlay->closeSignal().add(this, &DescisionOverlayMediator::cancel);
    m_overlay->userChoosen.add(this, &DescisionOverlayMediator::choose);
    if (const auto roster = find<NpcProxy>())
        m_overlay->setNpc(roster->getNpcById("trainer"));
    m_overlay->setGameProgressData(userOne, userTwo);
    // A record without a logo counts as not yet loaded; a user without a record is passed over.
    // The users have to be set in the overlay before this, as showTeams reads their team ids from
    // it.
    if (const auto teams = find<ITeams>())
        for (const auto& user : { userOne, userTwo })
            if (const Value team = teams->teamById(user->teamId); team && !readMember(team, "teamLogo"))
                teams->loadTeamById(user->teamId, false, UserDataDefines::INFO_TEAM_FOR_DESCISION_LOADED);
    showTeams();
    send(PopupDefines::INFO_OPEN_POPUP, m_overlay->displayObject());
}

void DescisionOverlayMediator::showTeams()
{
    const auto teams = find<ITeams>();
    // The notification may come after the player has chosen, when there is no overlay left to
    // fill.
    if (m_overlay && teams)
        m_overlay->setTeamData(
            teams->teamById(m_overlay->userOne()->teamId), teams->teamById(m_overlay->userTwo()->teamId));
}

void DescisionOverlayMediator::choose(const Ref<UserDataVO>& user)
{
    send(PopupDefines::INFO_CLOSE_POPUP, m_overlay->displayObject());
    m_overlay = nullptr;
    send(FbDefines::CMD_SYNC_WITH_FACEBOOK, user);
}

void DescisionOverlayMediator::cancel()
{
    // The overlay is let go last, since closing the popup needs its display object.
    send(PopupDefines::INFO_CLOSE_POPUP, m_overlay->displayObject());
    send(LoginDefines::CMD_SET_ACCOUNT_SYNC_STARTED, false);
    send(FbDefines::CMD_FACEBOOK_RESET_USER_LOGIN);
    m_overlay = nullptr;
}
