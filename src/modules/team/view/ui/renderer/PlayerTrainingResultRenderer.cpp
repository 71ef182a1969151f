/*
 * Shows a player's card in one of two ways, chosen by the type of the data: a player with the
 * reason for being out, or a training result with the gains. The card inside is a
 * `PlayerCardRenderer`, which gets its highlight first and its player afterwards. Fields and parts
 * are optional and skipped if the clip lacks them.
 */
#include "modules/team/view/ui/renderer/PlayerTrainingResultRenderer.h"

#include "modules/main/util/StringUtils.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "runtime/text/TextField.h"
#include "ui/utils/ClipUtils.h"

namespace {

constexpr uint32_t GAINED = 0x0F840F, LOST = 0xBE0600;

// Minus comes with the number itself, so 3 gives "+3", -2 gives "-2" and 0 stays "0".
QString withSign(int number) { return (number > 0 ? "+" : "") + QString::number(number); }

} // namespace

PlayerTrainingResultRenderer::PlayerTrainingResultRenderer(
    const QString& mode, const PlayerStatusCallback& getPlayerStatus, bool countTrainingAmount)
    : WidgetRenderer(ClipLibrary::shared().make("PlayerTrainingResultItem"))
    , m_mode(mode)
    , m_getPlayerStatus(getPlayerStatus)
    , m_countTrainingAmount(countTrainingAmount)
    , m_clip(displayObject().as<Clip>())
    , m_card(m_widgets.add<PlayerCardRenderer>(m_clip->need("playerCard"), getPlayerStatus))
    , m_freshness(m_widgets.add<RadialProgressRenderer>(m_clip->need("freshness")))
{
    m_clip->setCached(true);
}

// The mode's frame is set before any child is looked up. Data of neither type changes nothing
// beyond that frame.
void PlayerTrainingResultRenderer::render(const Value& data)
{
    m_clip->goToAndStop(m_mode);
    if (const auto player = data.as<PlayerVo>())
        showStatus(player);
    else if (const auto result = data.as<TrainingResultVo>())
        showGains(*result);
}

void PlayerTrainingResultRenderer::showStatus(const Ref<PlayerVo>& player)
{
    m_card->setData(player);
    show("freshness", false);
    const auto icon = m_clip->child<Clip>("iconMc");
    if (!icon)
        return;
    // Without a callback an empty status stands in, because the lines below read its fields
    // directly.
    const auto status = m_getPlayerStatus ? m_getPlayerStatus(player) : make<PlayerStatusVo>();
    const QString state = getPlayerStateFrameLabel(player, status);
    showIcon(icon, state.isEmpty() ? state : state + "_inactive_big");

    // An injury hides a suspension, so at most one of the two labels is visible.
    const bool isInjured = status->injuryCuredTimestamp > 0;
    const bool isSuspended = !isInjured && status->numSuspendedMatches > 0;
    show("labelDate", isInjured);
    show("labelGames", isSuspended);
    if (isInjured)
        write("labelDate",
            StringUtils::replace(_("injured until %1$s"),
                { m_dates.formatDate(status->injuryCuredTimestamp, false, true, false) }));
    if (isSuspended)
        write("labelGames",
            StringUtils::replace(
                _("%1$s matches suspended"), { QString::number(status->numSuspendedMatches) }));
}

// Only the largest gain is highlighted. On a tie the earlier entry wins: defense 2, attack 3 and
// midfield 3 highlight attack.
void PlayerTrainingResultRenderer::showGains(const TrainingResultVo& result)
{
    struct Ability {
        int gain;
        const char* key;
        QString name;
    };
    const Ability abilities[] { { result.defense, "defense", _("defense") },
        { result.offense, "attack", _("attack") }, { result.midfield, "midfield", _("midfield") } };
    const Ability& best = *std::ranges::max_element(abilities, {}, &Ability::gain);
    // A gain is added on the card only if the player's record doesn't contain it yet; otherwise it
    // would count twice.
    const bool isAdded = m_countTrainingAmount && !result.isIncluded;
    const bool hasGained = best.gain > 0;
    if (hasGained) {
        m_card->highlightAbility = best.key;
        m_card->countBonusAmount = isAdded;
        m_card->bonusAmount = best.gain;
    }
    show("trainingBonusBG", hasGained);
    write("trainingBonus", hasGained ? withSign(best.gain) : "");
    write("trainingBonusLabel", hasGained ? best.name : "");

    if (const auto change = m_clip->child<TextField>("freshnessGain")) {
        change->setTextColor(result.freshness < 0 ? LOST : GAINED);
        change->setText(withSign(result.freshness));
    }
    // The meter appears only if freshness has changed. At 80 with a change of -15 it moves to 65
    // if the change is still to be added, and to 80 if the record has it already.
    show("freshness", result.freshness != 0);
    if (result.freshness != 0)
        m_freshness->setProgress(result.player->freshness + (isAdded ? result.freshness : 0));
    // This has to come last: the card draws at once with the highlight set above, then clears it.
    m_card->setData(result.player);
}

void PlayerTrainingResultRenderer::write(const char* name, const QString& text)
{
    if (const auto field = m_clip->child<TextField>(name))
        field->setText(text);
}

void PlayerTrainingResultRenderer::show(const char* name, bool isShown)
{
    if (const auto part = m_clip->child(name))
        part->setVisible(isShown);
}
