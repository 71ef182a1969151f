/*
 * Fills one row of a player list: face, seven labels, talent, freshness and a status icon.
 * `render` writes the player's data, `setSelected` picks the frame and text colour of the row, and
 * `setTrainingBenefits` marks the strengths a training would raise. The options decide what is
 * asked of the outside; a callback that isn't set is skipped.
 */
#include "modules/team/view/ui/renderer/PlayerListElementRenderer.h"

#include "runtime/clip/ClipLibrary.h"
#include "runtime/display/Sprite.h"
#include "runtime/text/TextField.h"
#include "ui/utils/ClipUtils.h"

namespace {

constexpr uint32_t GREY = 0x535353;
constexpr uint32_t GREEN = 0x009900;
// Labels are numbered from 1 in the clip, but `texts` starts at 0: offense is `texts[3]` and label
// 4.
constexpr int LABELS = 7;

} // namespace

PlayerListElementRenderer::PlayerListElementRenderer(const Options& options)
    : WidgetRenderer(ClipLibrary::shared().make("PlayerListItem"))
    , m_options(options)
    , m_clip(displayObject().as<Clip>())
    , m_face(m_widgets.add<AvatarRenderer>(m_clip->need("avatar")))
{
    if (options.drawDragPanel) {
        const auto panel = make<Shape>();
        // `TrainingSelectionUi` gives its drag behavior this same name. The panel is a transparent
        // area the size of the avatar's background.
        panel->setName("dragPanel");
        panel->canvas().fill(0, 0).rectangle(m_clip->need("avatarBackground")->bounds(&*m_clip));
        m_clip->add(panel);
    }
    m_clip->setCached(true);
}

Ref<TextField> PlayerListElementRenderer::label(int number) const
{
    return m_clip->need<TextField>(QString("labels.label%1").arg(number));
}

// Without a player or a callback the answer is yes.
bool PlayerListElementRenderer::canBeUsed() const
{
    const auto player = data().as<PlayerVo>();
    return !player || !m_options.canBeUsed || m_options.canBeUsed(player);
}

// The player must not be null. `canBeUsed` and `setTrainingBenefits` read `data()` instead of the
// argument, so it must already hold this player.
void PlayerListElementRenderer::render(const Value& data)
{
    const auto player = data.as<PlayerVo>();
    m_face->setData(player);
    const QString texts[LABELS] { shortNameOf(*player), QString::number(player->age),
        QString::number(averageOf(*player)), QString::number(player->offense),
        QString::number(player->midfield), QString::number(player->defense),
        QString::number(player->neededContracts) };
    for (int i = 0; i < LABELS; ++i)
        label(i + 1)->setText(texts[i]);
    // No stars is frame 1, five stars frame 6, and more stay at 6.
    m_clip->need("talent")->goToAndStop(std::min(6, player->stars + 1));
    m_clip->need("freshness")->goToAndStop(getMappedPlayerValue(player->freshness) + 1);
    m_clip->need("premiumPlayerBg")->setVisible(player->isPremiumPlayer);
    m_clip->need("standardPlayerBg")->setVisible(!player->isPremiumPlayer);

    const auto status = m_options.getPlayerStatus ? m_options.getPlayerStatus(player) : Ref<PlayerStatusVo>();
    const QString state = getPlayerStateFrameLabel(player, status);
    // A yellow card doesn't keep a player out, so it gets no icon of its own. Such a player shows
    // "isInLineup" if not usable, otherwise nothing.
    const bool keepsOut = !state.isEmpty() && state != "yellowcard";
    showIcon(m_clip->need("icon"), keepsOut ? state + "_inactive" : canBeUsed() ? QString() : "isInLineup");
    if (m_options.getTrainingBenefits)
        setTrainingBenefits(m_options.getTrainingBenefits());
}

void PlayerListElementRenderer::setSelected(bool selected)
{
    // Without a change the frame stays as it is, even if `canBeUsed` would now answer differently.
    if (std::exchange(m_isSelected, selected) == selected)
        return;
    m_clip->goToAndStop(selected ? "_active" : canBeUsed() ? "_up" : "_inactive");
    for (int i = 1; i <= LABELS; ++i)
        label(i)->setTextColor(selected ? 0xFFFFFF : GREY);
}

void PlayerListElementRenderer::setTrainingBenefits(const Ref<TrainingInstanceVo>& run)
{
    const auto player = data().as<PlayerVo>();
    if (!player || !run || !run->training)
        return;
    const TrainingVo& training = *run->training;
    const auto mark = [&](int number, int gain, int base, int maximum) {
        // Compares the base value, not the one shown. With a gain of 3, a base of 60 and a maximum
        // of 80, a `trainingMax` of 70 marks the label green, but one of 60 leaves it grey.
        const bool rises = gain > 0 && base < std::min(maximum, training.trainingMax);
        label(number)->setTextFormat({ .color = rises ? GREEN : GREY, .bold = rises });
    };
    mark(4, training.offenseStrength, player->baseOffense, player->offenseMaximumValue);
    mark(5, training.midfieldStrength, player->baseMidfield, player->midfieldMaximumValue);
    mark(6, training.defenseStrength, player->baseDefense, player->defenseMaximumValue);
}
