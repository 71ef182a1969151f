#include "modules/bet/view/ui/BetMatchUi.h"

#include "modules/gui/NumberFormatter.h"
#include "modules/main/util/checkLeagueProgress.h"
#include "modules/match/view/getMatchTypeString.h"
#include "modules/sound/SoundDefines.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"

namespace {

QString scoreText(const std::optional<Standing>& score)
{
    return score ? QString("%1:%2").arg((*score)[0]).arg((*score)[1]) : QString("-:-");
}

} // namespace

BetMatchUi::BetMatchUi(const QString& clip, const QString& headline, const QString& subheadline)
    : m_clip(ClipLibrary::shared().make(clip))
    , m_sound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_header(m_widgets.add<PopupHeaderUi>(m_clip->need("header"), headline, subheadline))
    , m_homeLogo(m_widgets.add<LogoRenderer>(m_clip->need("myFlag"), QSizeF(85, 85)))
    , m_guestLogo(m_widgets.add<LogoRenderer>(m_clip->need("opponentFlag"), QSizeF(85, 85)))
{
    m_clip->setCached(true);
    for (const char* badge : { "myleagueStars", "opponentleagueStars" })
        m_clip->need(badge)->setVisible(false);
    m_clip->need<Clip>("rewardTendency")->write("tfHeader", _("Tendency correct").toUpper());
    m_clip->need<Clip>("rewardCorrect")->write("tfHeader", _("Result correct").toUpper());
}

void BetMatchUi::setTeams(const Ref<TeamVO>& home, const Ref<TeamVO>& guest)
{
    const bool areKnown = home && guest;
    m_clip->write("myTeamName", areKnown ? home->name : "");
    m_clip->write("opponentTeamName", areKnown ? guest->name : "");
    m_homeLogo->setData(areKnown ? home->teamLogo : nullptr);
    m_guestLogo->setData(areKnown ? guest->teamLogo : nullptr);
    if (areKnown) {
        checkLeagueProgressAndSetStars(m_clip->need("myleagueStars"), home->leagueStars);
        checkLeagueProgressAndSetStars(m_clip->need("opponentleagueStars"), guest->leagueStars);
    }
}

void BetMatchUi::setResult(
    const std::optional<Standing>& final, const std::optional<Standing>& halftime, bool isLeague)
{
    showScore(true);
    m_clip->write("scores", scoreText(final));
    m_clip->write("scoresHalftime", "(" + scoreText(halftime) + ")");
    setMatchType(isLeague);
}

void BetMatchUi::setMatchType(bool isLeague)
{
    m_clip->write("matchType", getMatchTypeStringForType(isLeague));
}

void BetMatchUi::showScore(bool shown)
{
    m_clip->need<Node>("countDown")->setVisible(!shown);
    m_clip->need<Node>("scores")->setVisible(shown);
    m_clip->need<Node>("scoresHalftime")->setVisible(shown);
}

void BetMatchUi::setReward(const char* box, double amount, double alpha)
{
    const auto reward = m_clip->need<Clip>(box);
    reward->write("reward", NumberFormatter().format(amount));
    reward->setAlpha(alpha);
}

void BetMatchUi::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    m_sound->setSound(click);
    m_header->setSound(close);
}
