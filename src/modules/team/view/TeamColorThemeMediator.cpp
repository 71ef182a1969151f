#include "modules/team/view/TeamColorThemeMediator.h"

#include "common/gamedata/view/ui/iteminstancerenderer/utils/SpriteColorUtil.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/MatchSimulationProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/TeamProxy.h"
#include "ui/utils/Colors.h"

namespace {

constexpr auto PITCH = "/pitch/"; // whose atlas alone has guests

bool lookAlike(uint32_t color, uint32_t other)
{
    const auto one = colorToRgb(color), two = colorToRgb(other);
    return std::abs(one[0] - two[0]) + std::abs(one[1] - two[1]) + std::abs(one[2] - two[2]) < 150;
}

} // namespace

TeamColorThemeMediator::TeamColorThemeMediator()
    : Mediator(NAME)
{
    hear(TeamDefines::INFO_CURRENT_TEAM_CHANGED, { this, &TeamColorThemeMediator::takeColors });
    for (const auto change : { TeamDefines::INFO_TEAM_UPDATE, MatchDefines::INFO_MATCH_STARTED,
             MatchDefines::INFO_MATCH_FINISHED })
        hear(change, { this, &TeamColorThemeMediator::repaint });
}

bool TeamColorThemeMediator::takeColors()
{
    const auto shown = find<TeamProxy>()->currentTeam();
    const auto guests = this->guests(shown);
    if (!shown || !shown->teamLogo || !guests)
        return false;
    const uint32_t color = shown->teamLogo->primaryColor;
    const bool isOtherTeam = guests != shown->teamLogo;
    const uint32_t guestColor = isOtherTeam && lookAlike(guests->primaryColor, color) ? guests->secondaryColor
                                                                                      : guests->primaryColor;
    if (color == m_color && guestColor == m_guestColor)
        return false;
    SpriteColorUtil::setColor(m_color = color);
    SpriteColorUtil::setOpponentColor(m_guestColor = guestColor);
    return true;
}

Ref<LogoVO> TeamColorThemeMediator::guests(const Ref<TeamVO>& shown) const
{
    if (const auto replay = find<MatchSimulationProxy>(); replay && shown)
        for (const auto& match : *replay->activeMatches())
            if (match->teamA == shown && match->teamB && match->teamB->teamLogo)
                return match->teamB->teamLogo;
    const auto own = find<TeamProxy>()->myTeam();
    return own ? own->teamLogo : Ref<LogoVO>();
}

void TeamColorThemeMediator::repaint()
{
    const uint32_t before = m_color;
    if (takeColors())
        IsoEngineTextureAtlasLoader::reprocessAssets(m_color == before ? PITCH : "");
}
