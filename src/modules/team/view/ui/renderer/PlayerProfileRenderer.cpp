/*
 * Fills a clip with one player's data and turns its action button into an offer to sell, heal or
 * buy, or into a disabled button that names the obstacle. Each render sends a player with a team
 * to `showOwn` and one without to `showOnMarket`; both put their questions to the callbacks and
 * end in `offer`, `refuse` or the separate premium button. A press asks for the player's status
 * again and dispatches one of three signals, so the owner of the card carries out the deal.
 * `disable` holds only until the next render.
 */
#include "modules/team/view/ui/renderer/PlayerProfileRenderer.h"

#include "modules/gui/NumberFormatter.h"
#include "modules/main/util/StringUtils.h"
#include "runtime/locale/Texts.h"
#include "runtime/text/TextField.h"
#include "ui/utils/ClipUtils.h"

namespace {

// A question nobody has set gets the same null answer as one that finds nothing. Callers therefore
// test the answer alone and never call an empty function, which would throw.
template <class Answer>
Ref<Answer> ask(const std::function<Ref<Answer>(const Ref<PlayerVo>&)>& question, const Ref<PlayerVo>& player)
{
    return question ? question(player) : Ref<Answer>();
}

QString formatMoney(double money) { return NumberFormatter().format(money); }

} // namespace

// Both buttons lead to `press`, which works out the deal from the player and not from the button.
// The card stays hidden until a render brings a player.
PlayerProfileRenderer::PlayerProfileRenderer(const Ref<Clip>& clip, const Questions& questions)
    : WidgetRenderer(clip)
    , m_clip(clip)
    , m_questions(questions)
    , m_face(m_widgets.add<AvatarRenderer>(clip->need("avatar")))
    , m_action(m_widgets.add<IconButton>(clip->need("btnSell"), _("Sell player"), "standard_money", true))
    , m_premium(m_widgets.add<IconButton>(clip->need("btnPremium"), _("Buy player"), "premium_money", true))
{
    const std::pair<const char*, QString> captions[] {
        { "tfPosition", _("Position") },
        { "tfTalent", _("Talent") },
        { "tfAge", _("Age") },
        { "tfMarket", _("Market Value") },
        { "tfContracts", _("Contracts") },
        { "tfFreshness", _("Freshness") },
        { "tfStatus", _("Status") },
        { "tfSignClub", _("Signature Club") },
        { "tfSignPlayer", _("Signature Player") },
    };
    // The captions never change with the player, so they are written once here and `render` leaves
    // them alone.
    for (const auto& [name, caption] : captions)
        m_clip->write(name, StringUtils::replace(_("%1$s:"), { caption }));
    m_clip->need("premiumBg")->setVisible(false);
    m_clip->setVisible(false); // until there is somebody
    showPremium(false);
    m_action->clickSignal.add(this, &PlayerProfileRenderer::press);
    m_premium->clickSignal.add(this, &PlayerProfileRenderer::press);
}

// The parts common to both cases come first, then the branch by team sets button and status. The
// action button is made visible again on each render with a player, because `showOnMarket` hides
// it for premium players and the same card is used for the next one.
void PlayerProfileRenderer::render(const Value& data)
{
    const auto player = data.as<PlayerVo>();
    m_face->setData(player);
    m_clip->setVisible(bool(player));
    m_clip->need("star")->setVisible(bool(player));
    m_action->setVisible(bool(player));
    // Without a player the whole clip is hidden, yet the values are emptied too, so that nothing
    // of the last player is left in the fields.
    if (!player) {
        for (const char* name :
            { "age", "strenght", "strenghtSum", "position", "price", "freshness", "contracts" })
            m_clip->write(name, {});
        m_clip->write("playerName", _("Player Profile"));
        return showStatus({});
    }
    showValues(*player);
    player->team ? showOwn(player) : showOnMarket(player);
}

void PlayerProfileRenderer::showValues(const PlayerVo& player)
{
    m_clip->write("playerName", player.fullName().toUpper());
    m_clip->need("premiumBg")->setVisible(player.isPremiumPlayer);
    m_clip->need("standardBg")->setVisible(!player.isPremiumPlayer);
    m_clip->write("age", QString::number(player.age));
    // The star follows the best of the three maximum values, not the present strength. The
    // division is between integers: 50 gives 300 / 100 + 1 = frame 4, 83 gives frame 5, and 84
    // already gives frame 6. The limit matters from 100 on, where the sum would be 7.
    const int best
        = std::max({ player.offenseMaximumValue, player.defenseMaximumValue, player.midfieldMaximumValue });
    m_clip->need("star")->goToAndStop(std::min(6, 6 * best / 100 + 1));
    m_clip->write("strenght", strengthsOf(player));
    m_clip->write("strenghtSum", QString::number(averageOf(player)));
    m_clip->write("position", player.zone ? player.zone->name : QString());
    m_clip->write("price", formatMoney(player.price));
    m_clip->write("freshness", QString::number(player.freshness) + " %");
    m_clip->write("contracts", QString::number(player.neededContracts));
}

// The checks run from the strongest obstacle to the weakest and the first that applies decides:
// injury, suspension, training, lineup, too few players, no price. An injury is the one obstacle
// that leaves the button enabled, since pressing it then heals in place of selling.
void PlayerProfileRenderer::showOwn(const Ref<PlayerVo>& player)
{
    showPremium(false);
    m_clip->write("sign1", m_user ? m_user->name : QString());
    m_clip->write("sign2", player->fullName());

    const auto status = ask(m_questions.playerStatus, player);
    const QString icon = getPlayerStateFrameLabel(player, status);
    if (status && status->injuryCuredTimestamp > 0) {
        const QString cured = m_date.formatDate(status->injuryCuredTimestamp, false, true, false);
        showStatus(StringUtils::replace(_("injured until %1$s"), { cured }), icon);
        return offer(_("restore health"), "premium_money");
    }
    if (const int matches = status ? status->numSuspendedMatches : 0; matches > 0) {
        showStatus(matches == 1 ? _("still one match suspended")
                                : StringUtils::replace(_("%1$s matches suspended"), { matches }),
            icon);
        return refuse(_("is suspended"));
    }
    // The answer has no field for training. It is inferred: something is missing, but neither the
    // lineup nor a number of players is the cause. With `requiredPlayers` at 2 and no lineup, the
    // button says that 2 players are required instead.
    const auto missing = ask(m_questions.missingSellRequirements, player);
    const bool isTraining = missing && !missing->isInLinueup && missing->requiredPlayers <= 0;
    showStatus(isTraining ? _("is currently training") : _("ready for action"), icon);
    if (isTraining)
        refuse(_("is training"));
    else if (missing && missing->isInLinueup)
        refuse(_("is in lineup"));
    else if (missing)
        refuse(StringUtils::replace(_("%1$s players required"), { missing->requiredPlayers }));
    else if (player->price > 0)
        offer(formatMoney(player->price), "standard_money");
    else
        refuse(_("is going to finish his career"));
}

// Nobody has signed yet, so both signatures are emptied; they may still hold names from an own
// player shown before.
void PlayerProfileRenderer::showOnMarket(const Ref<PlayerVo>& player)
{
    m_clip->write("sign1", {});
    m_clip->write("sign2", {});
    showStatus(_("ready for action"));

    // A missing requirement outranks premium: such a player gets the disabled action button with
    // the required league step, and the premium button stays hidden.
    const bool isMissing = bool(ask(m_questions.missingBuyRequirements, player));
    const bool isPremium = player->isPremiumPlayer && !isMissing;
    showPremium(isPremium);
    if (isMissing)
        return refuse(StringUtils::replace(
            _("%1$s required Leaguestep %2$s"), { player->fullName(), player->requiredLeague }));
    // The premium button takes the place of the action button, which is disabled as well as
    // hidden. The price comes from the player here, not from `buyRequirements`.
    if (isPremium) {
        m_premium->setLabel(formatMoney(player->premiumPrice));
        m_action->disable();
        return m_action->setVisible(false);
    }
    // Premium money is looked at first, so a price in both currencies is shown as premium only.
    // Without a positive price the button still buys, but carries plain words and no icon.
    const auto price = ask(m_questions.buyRequirements, player);
    if (price && price->premiumMoney > 0)
        offer(formatMoney(price->premiumMoney), "premium_money");
    else if (price && price->standardMoney > 0)
        offer(formatMoney(price->standardMoney), "standard_money");
    else
        offer(_("Buy player"), {});
}

// The icon is placed behind the text just written, so the text must be set first. With the field
// at 10, the last letter ending at 80 and an icon 16 wide, x becomes 10 + 80 + 8 + 2 = 100. If
// there is no box for the last letter, the icon keeps its place.
void PlayerProfileRenderer::showStatus(const QString& status, const QString& label)
{
    const auto text = m_clip->need<TextField>("status");
    const auto icon = m_clip->need("statusIcon");
    text->setText(status);
    showIcon(icon, label);
    if (const auto last = text->characterBox(int(status.size()) - 1))
        icon->setX(text->x() + last->right() + icon->width() / 2 + 2);
}

void PlayerProfileRenderer::offer(const QString& label, const QString& icon)
{
    m_action->enable();
    m_action->setLabel(label);
    m_action->setIcon(icon);
}

// The reason stands on the button itself, and the icon is removed so that no currency from an
// earlier offer stays beside it.
void PlayerProfileRenderer::refuse(const QString& reason)
{
    m_action->disable();
    m_action->setLabel(reason);
    m_action->setIcon({});
}

void PlayerProfileRenderer::showPremium(bool isShown)
{
    m_premium->setEnabled(isShown);
    m_premium->setVisible(isShown);
}

// Both buttons are locked whichever is visible. Nothing is remembered about their former state;
// `enable` renders the player again and so derives it anew.
void PlayerProfileRenderer::disable()
{
    m_action->disable();
    m_premium->disable();
}

// The status is asked for again because it can have changed since the card was drawn. Injury is
// tested before the team, in line with `showOwn`, where an injured player is offered healing and
// not a sale.
void PlayerProfileRenderer::press()
{
    const auto player = data().as<PlayerVo>();
    if (!player)
        return;
    const auto status = ask(m_questions.playerStatus, player);
    const bool isInjured = status && status->injuryCuredTimestamp > 0;
    (isInjured ? recoverSignal : player->team ? sellSignal : buySignal).dispatch(player);
}

// The listeners go before the base class takes the widgets apart, so none of them is kept by the
// signals of a disposed card.
void PlayerProfileRenderer::dispose()
{
    sellSignal.removeAll();
    buySignal.removeAll();
    recoverSignal.removeAll();
    WidgetRenderer::dispose();
}
