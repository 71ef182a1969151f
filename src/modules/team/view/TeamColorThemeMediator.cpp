#include "modules/team/view/TeamColorThemeMediator.h"

#include "common/gamedata/view/ui/iteminstancerenderer/utils/SpriteColorUtil.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/TeamProxy.h"

TeamColorThemeMediator::TeamColorThemeMediator()
    : Mediator(NAME)
{
    hear(TeamDefines::INFO_CURRENT_TEAM_CHANGED, { this, &TeamColorThemeMediator::takeColors });
    hear(TeamDefines::INFO_TEAM_UPDATE, { this, &TeamColorThemeMediator::repaint });
}

bool TeamColorThemeMediator::takeColors()
{
    const auto teams = find<TeamProxy>();
    const auto shown = teams->currentTeam(), own = teams->myTeam();
    if (!shown || !own || !shown->teamLogo || !own->teamLogo)
        return false;
    const uint32_t color = shown->teamLogo->primaryColor, ownColor = own->teamLogo->primaryColor;
    if (color == m_color && ownColor == m_ownColor)
        return false;
    SpriteColorUtil::setColor(m_color = color);
    SpriteColorUtil::setOpponentColor(m_ownColor = ownColor);
    return true;
}

void TeamColorThemeMediator::repaint()
{
    if (takeColors())
        IsoEngineTextureAtlasLoader::reprocessAssets();
}
