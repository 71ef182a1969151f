/*
 * Draws a player in three sizes: a bare face, a token with name, freshness and state, and a card
 * with the three strengths. All three take the player through `render`, hand it to an
 * `AvatarRenderer` and accept null for nobody. Token and card ask an optional callback for the
 * player's status and turn it into an icon label. Many children are looked up as optional, because
 * the clips differ in what they contain. The card's highlight must be set before the player, as
 * each render uses it up.
 */
#include "modules/team/view/ui/renderer/PlayerRenderer.h"

#include "runtime/clip/ClipLibrary.h"
#include "runtime/text/TextField.h"
#include "ui/utils/ClipUtils.h"

// The pointer passes over the children, so that events arrive at the view as a whole and not at
// parts of the face.
PlayerRenderer::PlayerRenderer(const Ref<Container>& view, const Options& options)
    : WidgetRenderer(view)
    , m_options(options)
{
    const auto holder = view->child<Container>("avatar");
    m_face = holder ? m_widgets.add<AvatarRenderer>(holder) : m_widgets.add<AvatarRenderer>(view, 0.3);
    view->setPointerChildren(false);
    view->setCached(true);
}

// `isActive` is also asked when there is no player, so the function has to cope with null.
void PlayerRenderer::render(const Value& data)
{
    const auto player = data.as<PlayerVo>();
    m_face->setData(player);
    displayObject()->setVisible(player || !m_options.autoHide);
    displayObject()->setPointerEnabled(!m_options.isActive || m_options.isActive(player));
}

RemoveablePlayerRenderer::RemoveablePlayerRenderer(const PlayerStatusCallback& getPlayerStatus, bool small)
    : WidgetRenderer(ClipLibrary::shared().make(small ? "PlayerRemoveItemSmall" : "PlayerRemoveItem"))
    , m_getPlayerStatus(getPlayerStatus)
    , m_clip(displayObject().as<Clip>())
    , m_face(small ? m_widgets.add<AvatarRenderer>(m_clip->need("avatar"))
                   : m_widgets.add<AvatarRenderer>(m_clip->need("player"), 0.19))
{
    m_clip->setCached(true);
}

// `m_isPremium` has to be set before `setSelected`, which reads it to choose the frame. A new
// player thereby also loses the selection of the one before. Without a player the frame stays as
// it was.
void RemoveablePlayerRenderer::render(const Value& data)
{
    const auto player = data.as<PlayerVo>();
    m_face->setData(player);
    if (player) {
        m_isPremium = player->isPremiumPlayer;
        setSelected(false);
    }
    if (const auto strength = m_clip->child<TextField>("playerStrenght"))
        strength->setText(player ? QString::number(averageOf(*player)) : "???");
    showName(player ? shortNameOf(*player) : QString());
    if (const auto freshness = m_clip->child<Clip>("freshness")) {
        // A dummy has no freshness worth showing and is treated here like nobody. The mapped level
        // counts from 0 and frames from 1, hence the added 1.
        const bool isKnown = player && !player->isDummy;
        freshness->setVisible(isKnown);
        freshness->goToAndStop(isKnown ? getMappedPlayerValue(player->freshness) + 1 : 1);
    }
    showState(player);
}

// Fits the name into the width in two stages: first the font shrinks from 13 to 10 in steps of 1,
// then letters are dropped from the end. Shortening thus begins only at the smallest font.
void RemoveablePlayerRenderer::showName(const QString& name)
{
    constexpr int MEASURED = 60; // letters; there is room for a dozen, and measuring more takes time
    constexpr double WIDEST = 53; // more would cover the neighbours
    constexpr double LARGEST_FONT = 13, SMALLEST_FONT = 10;
    const auto field = m_clip->child<TextField>("playerName");
    if (!field)
        return;
    field->setAutoSize(TextField::AutoSize::Center);
    QString start = name.left(MEASURED);
    field->setText(start);
    double size = LARGEST_FONT;
    field->setTextFormat({ .size = size });
    while (field->textWidth() > WIDEST && size > SMALLEST_FONT)
        field->setTextFormat({ .size = --size });
    // Each round drops one letter and measures again with the dots, so "Abcdefgh" becomes
    // "Abcdefg…", then "Abcdef…". Trimming avoids a gap before the dots when the cut falls behind
    // a space. One letter is kept even if it is too wide, which also ends the loop for an empty
    // name.
    while (field->textWidth() > WIDEST && start.size() > 1) {
        start.chop(1);
        field->setText(start.trimmed() + "…");
        field->setTextFormat({ .size = size });
    }
    // The plate takes its width from the field, so this has to follow the fitting above. The field
    // is then centred on the plate by the height of the text, less the margin inside the field.
    if (const auto plate = m_clip->child("bg")) {
        plate->setVisible(!name.isEmpty());
        plate->setX(field->x());
        plate->setWidth(field->width());
        field->setY(plate->y() + (plate->height() - field->textHeight()) / 2 - TextField::MARGIN);
    }
}

// A yellow card alone leaves the player available; a card of another type, a suspension, an injury
// or a training marks the player as out. A yellow card together with a suspension still counts as
// out.
void RemoveablePlayerRenderer::showState(const Ref<PlayerVo>& player)
{
    const auto status = player && m_getPlayerStatus ? m_getPlayerStatus(player) : Ref<PlayerStatusVo>();
    const bool isWarned = status && status->activeCard && status->activeCard->type == CardVo::YELLOW;
    const bool isOut = status
        && ((status->activeCard && !isWarned) || status->numSuspendedMatches > 0
            || status->injuryCuredTimestamp > 0 || status->activeTraining);
    showPart("icon", getPlayerStateFrameLabel(player, status));
    showPart("iconMc", isOut ? "check_lineup" : "");
}

void RemoveablePlayerRenderer::showPart(const char* name, const QString& label)
{
    if (const auto icon = m_clip->child<Clip>(name))
        showIcon(icon, label);
}

// Selection hides the premium look, and deselecting brings it back from `m_isPremium`.
void RemoveablePlayerRenderer::setSelected(bool selected)
{
    m_clip->goToAndStop(selected ? "selected" : m_isPremium ? "premium" : "default");
}

// The class format registered here is the one that `strengths` names in its markup; the two must
// keep the same name.
PlayerCardRenderer::PlayerCardRenderer(const Ref<Clip>& clip, const PlayerStatusCallback& getPlayerStatus)
    : WidgetRenderer(clip ? clip : ClipLibrary::shared().make("PlayerCard"))
    , m_getPlayerStatus(getPlayerStatus)
    , m_clip(displayObject().as<Clip>())
    , m_face(m_widgets.add<AvatarRenderer>(m_clip->need("avatar")))
{
    m_clip->need<TextField>("strenght")->setClassFormat("bigGreen", { .color = 0x0F840F });
    m_clip->setCached(true);
}

void PlayerCardRenderer::render(const Value& data)
{
    const auto player = data.as<PlayerVo>();
    m_face->setData(player);
    m_clip->setVisible(bool(player));
    if (player) {
        m_clip->need("premiumBg")->setVisible(player->isPremiumPlayer);
        m_clip->need("standardBg")->setVisible(!player->isPremiumPlayer);
    }
    if (const auto name = m_clip->child<TextField>("playerName"))
        name->setText(player ? shortNameOf(*player) : QString());
    m_clip->need<TextField>("strenght")->setHtml(player ? strengths(*player) : QString());
    m_clip->write("strenghtSum", player ? QString::number(averageOf(*player)) : QString());
    if (const auto icon = m_clip->child<Clip>("iconMc")) {
        const auto status = player && m_getPlayerStatus ? m_getPlayerStatus(player) : Ref<PlayerStatusVo>();
        const QString state = getPlayerStateFrameLabel(player, status);
        // The suffix is added only to a real state, since an empty label has to stay empty to mean
        // no icon.
        showIcon(icon, state.isEmpty() ? state : state + "_inactive_big");
    }
    // Highlight and bonus hold for one render, even one without a player, so that a reused card
    // doesn't mark the next player. `countBonusAmount` is kept.
    highlightAbility.clear();
    bonusAmount = 0;
}

// The highlighted value is green in either case, but raised only with `countBonusAmount`: midfield
// 40 with a bonus of 3 reads 43 with it and 40 without. An empty `highlightAbility` matches none
// of the three.
QString PlayerCardRenderer::strengths(const PlayerVo& player) const
{
    const auto text = [&](const char* ability, int value) {
        return highlightAbility == ability
            ? QString("<span class=\"bigGreen\">%1</span>").arg(value + (countBonusAmount ? bonusAmount : 0))
            : QString::number(value);
    };
    return text("attack", player.offense) + " - " + text("midfield", player.midfield) + " - "
        + text("defense", player.defense);
}
