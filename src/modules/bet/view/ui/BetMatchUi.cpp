/*
 * Fills the clip that both bet dialogs are built on. The subclass names the clip and this base
 * looks up its parts, so either clip has to carry the same part names. The subclasses hand m_sound
 * to their buttons, so one call of setSounds changes the click of them all.
 */
#include "modules/bet/view/ui/BetMatchUi.h"

#include "modules/gui/NumberFormatter.h"
#include "modules/match/view/getMatchTypeString.h"
#include "modules/sound/SoundDefines.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"

// Members are built in the order of their declaration: m_clip comes first because the header and
// the teams are looked up in it, and m_widgets before the sound and the header that it takes in.
BetMatchUi::BetMatchUi(const QString& clip, const QString& headline, const QString& subheadline)
    : m_clip(ClipLibrary::shared().make(clip))
    , m_sound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_header(m_widgets.add<PopupHeaderUi>(m_clip->need("header"), headline, subheadline))
    , m_teams(m_clip)
{
    m_clip->setCached(true);
    m_clip->need<Clip>("rewardTendency")->write("tfHeader", _("Tendency correct").toUpper());
    m_clip->need<Clip>("rewardCorrect")->write("tfHeader", _("Result correct").toUpper());
}

void BetMatchUi::setResult(const Standing& final, const std::optional<Standing>& halftime, bool isLeague)
{
    showScore(true);
    m_clip->write("scores", standingText(final));
    m_clip->write("scoresHalftime", halftimeText(halftime));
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

// The alpha is written on every call, so the default of 1 also brings back a box that was faded
// before.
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
