/*
 * Writes a club's data into the parts of one clip. The constructor builds the widgets on those
 * parts and then calls setTeam without a team, so name, league step and emblem start empty. After
 * that each setter writes its own parts, and none needs another to have run before.
 */
#include "modules/gui/view/ui/StatusUi.h"

#include "modules/main/util/checkLeagueProgress.h"
#include "modules/sound/SoundDefines.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"

StatusUi::StatusUi()
    : m_clip(ClipLibrary::shared().make("TeamStatus"))
    , m_sound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_emblem(m_widgets.add<Button>(m_clip->need("logo"), "", m_sound))
    , m_logo(m_widgets.add<LogoRenderer>(m_clip->need<Container>("logo"), QSizeF(110, 110)))
    , m_progress(m_widgets.add<ProgressRenderer>(m_clip->need("levelProgressBar"), 1))
{
    // The name takes no pointer events, so it can't catch clicks in place of what lies behind it.
    m_clip->need<TextField>("teamName")->setPointerEnabled(false);
    m_clip->need("leagueStars")->setVisible(false);
    m_clip->write("tfLeague", _("League"));
    setTeam({});
}

void StatusUi::setTeam(const Ref<TeamVO>& team)
{
    m_clip->write("teamName", team ? team->name : "");
    m_clip->write("leagueLevel", team ? QString("%1.").arg(team->leagueStep) : "");
    m_logo->setData(team ? team->teamLogo : nullptr);
}

void StatusUi::setLeagueProgressVector(const Value& progress)
{
    checkLeagueProgressAndSetStars(m_clip->need("leagueStars"), progress);
}

void StatusUi::setProgress(int, int points, int pointsToNextLevel, double progress)
{
    m_progress->setData(progress);
    // The total is derived: 300 points with 200 still to go read "300/500".
    m_clip->write("levelProgress", QString("%1/%2").arg(points).arg(points + pointsToNextLevel));
}
