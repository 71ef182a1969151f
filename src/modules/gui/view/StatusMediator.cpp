/*
 * Fills the panel from the team, the user, the grid and the table of levels, and moves it out and
 * in with the rest of the HUD. Changes of those models all lead to refresh, which reads everything
 * again instead of looking at what has changed, so their order doesn't matter. A tap on the emblem
 * goes the other way, as a request to edit the team.
 */
#include "modules/gui/view/StatusMediator.h"

#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/BalancingProxy.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/gui/GuiDefines.h"
#include "modules/sound/SoundDefines.h"
#include "modules/sound/SoundProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/TeamProxy.h"

// The element is built from m_ui, which therefore has to stay declared before it. Its second point
// lies the panel's height plus 30 above zero: -150 for a panel 120 high.
StatusMediator::StatusMediator(const Ref<Container>& container)
    : Mediator(NAME)
    , m_element(make<HudElement>(make<InterfaceLayout>(m_ui->displayObject(), QPointF(0, 0),
                                     InterfaceLayout::ALIGN_CENTER, InterfaceLayout::ALIGN_TOP, 0, 20),
          QPointF(0, -m_ui->displayObject()->height() - 30)))
{
    setView(m_ui->displayObject());
    container->add(m_ui->displayObject());
    m_ui->editSignal().add(this, &StatusMediator::editEmblem);

    for (const auto change : { GridDataProxy::INFO_GRID_UPDATE, GridDataProxy::INFO_CURRENT_GRID_CHANGED,
             UserDataProxy::INFO_USER_UPDATE, UserDataProxy::INFO_CURRENT_USER_CHANGED,
             TeamDefines::INFO_CURRENT_TEAM_CHANGED, TeamDefines::INFO_TEAM_UPDATE,
             GameDataDefines::INFO_LEVELS_LOADED,
             GridDataDefines::INFO_GRID_CONTENT_CHANGED }) // the last one also for friends without a team
        hear(change, { this, &StatusMediator::refresh });
    hear(GuiDefines::INFO_FADE_OUT, { &*m_element, &HudElement::fadeOut });
    hear(GuiDefines::INFO_FADE_IN, { &*m_element, &HudElement::fadeIn });
    hear(SoundDefines::INFO_SOUNDS_AVAILABLE, { this, &StatusMediator::setSounds });
}

void StatusMediator::refresh()
{
    const auto teams = find<TeamProxy>(); // starts later than the first changes
    const auto team = teams ? teams->currentTeam() : nullptr;
    const auto user = find<UserDataProxy>()->currentUser();
    m_ui->setTeam(team);
    m_ui->setExperience(user ? user->experienceLevel : 0);
    // Team and grid change one after the other, so for a moment they may not belong together. The
    // stars are set only when they do; until then the panel keeps the former ones.
    if (const auto grid = find<GridDataProxy>()->currentGrid(); team && grid && grid->teamId == team->id)
        m_ui->setLeagueProgressVector(team->leagueStars);
    // Without a user the panel shows the level that belongs to 0 points.
    const int points = user ? toInt(user->experiencePoints) : 0;
    const auto levels = find<BalancingProxy>(GameDataDefines::EXPERIENC_BALANCING_PROXY_NAME);
    m_ui->setProgress(levels->getLevel(points), points, levels->getPointsToNextLevel(points),
        levels->getLevelProgress(points));
}

void StatusMediator::editEmblem()
{
    // Only the player's own team can be edited, and only while it is the one shown.
    const auto teams = find<TeamProxy>();
    if (const auto team = teams->myTeam(); team && teams->currentTeam() == team)
        send(TeamDefines::INFO_TEAM_EDIT_REQUIRED, team);
}

void StatusMediator::setSounds()
{
    m_ui->setSounds(find<SoundProxy>()->getSoundByName(SoundDefines::BUTTON_CLICK));
}
