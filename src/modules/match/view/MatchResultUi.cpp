/*
 * Builds the match result popup from its clip and fills it piece by piece. The constructor makes
 * the header, the team and bonus displays, the gift button and four tabs: a row of rewards and
 * three carousels of players. After that, data comes in through the setters, which can be called
 * again for the next match. `setMatch` has to come before `setResult`, because the headlines use
 * the team name it stores. Clicks travel the other way, through `giftSignal` and the header's
 * close signal.
 */
#include "modules/match/view/MatchResultUi.h"

#include "common/ui/components/TabItemRenderer.h"
#include "common/ui/layout/DynamicHCenterLayout.h"
#include "modules/main/util/StringUtils.h"
#include "modules/match/view/MatchRewardRenderer.h"
#include "modules/match/view/getMatchTypeString.h"
#include "modules/sound/SoundDefines.h"
#include "modules/team/view/ui/renderer/PlayerTrainingResultRenderer.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/core/Reading.h"
#include "runtime/locale/Texts.h"
#include "ui/components/layout/Rows.h"

namespace {

constexpr double TABS = 650, TAB_CONTENT = 669;
constexpr double REWARDS_Y = 66, REWARD_MARGIN = 6, LARGEST_REWARDS = 1.3;
constexpr QSizeF CAROUSEL(560, 240), PLAYER(140, 190);
constexpr double PLAYER_MARGIN = 10;
constexpr double NOT_EARNED = 0.3; // opacity

} // namespace

MatchBonusUi::MatchBonusUi(const Ref<Clip>& clip)
    : AbstractRenderer(clip)
{
    const std::tuple<const char*, const char*, QString> parts[] {
        { "fanBonus", "match_fans", _("Fans") },
        { "liveBonus", "match_live", _("Live") },
        { "cardBonus", "match_cards", _("Cards") },
    };
    for (const auto& [name, icon, label] : parts) {
        const auto part = clip->need(name);
        part->need("iconMc")->goToAndStop(icon);
        part->write("label", label);
        part->setCached(true); // fades as one
    }
}

void MatchBonusUi::render(const Value& data)
{
    const auto bonus = data.as<MatchBonusVo>();
    const auto show = [this](const char* name, bool isEarned) {
        // Icon and label were set in the constructor, so a new match changes nothing but the
        // opacity.
        displayObject().as<Clip>()->need(name)->setAlpha(isEarned ? 1 : NOT_EARNED);
    };
    show("fanBonus", bonus->fanBonus);
    show("liveBonus", bonus->liveBonus);
    show("cardBonus", bonus->cardBonus);
}

MatchResultUi::MatchResultUi(const PlayerStatusCallback& getPlayerStatus)
    : m_clip(ClipLibrary::shared().make("MatchResultPopup"))
    , m_clickSound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_header(m_widgets.add<PopupHeaderUi>(m_clip->need("bg.header"), _("Match Results"), QString(),
          PopupHeaderOptions { .fillsScreen = true }))
    , m_teams(m_clip)
    , m_strengths(m_clip, { .fanBonus = true })
    , m_bonusA(m_widgets.add<MatchBonusUi>(m_clip->need("myBonus")))
    , m_bonusB(m_widgets.add<MatchBonusUi>(m_clip->need("opponentBonus")))
    , m_gift(m_widgets.add<Button>(m_clip->need("rewardGift"), "", m_clickSound))
    , m_loot(m_widgets.add<LootItemRenderer>(m_clip->need("rewardGift.lootItem")))
    , m_rewards(m_widgets.add<ListUi>(
          m_rewardPlace, [] { return make<MatchRewardRenderer>(); },
          make<HCenterLayout>(TABS, -1, REWARD_MARGIN), -1, -1, false))
    , m_deficits(makeCarousel(_("no deficits during this match"), "_deficit", getPlayerStatus))
    , m_trained(makeCarousel(_("no skills received during this match"), "_training"))
    , m_refreshed(makeCarousel(_("no freshness gained during this match"), "_freshness"))
    , m_tabs(makeTabs())
{
    m_clip->need("rewardGift.blendAni.iconMc")->goToAndStop("gift");
    m_gift->setVisible(false);
    // The item is read from the loot renderer at the click, so the signal carries what `setGift`
    // stored last.
    m_gift->clickSignal.add(this, [this] { giftSignal.dispatch(m_loot->data().as<LootItemVo>()); });
}

MatchResultUi::Carousel MatchResultUi::makeCarousel(
    const QString& emptyText, const QString& mode, const PlayerStatusCallback& getPlayerStatus)
{
    const auto clip = ClipLibrary::shared().make("MatchResultListContainer");
    clip->write("label", emptyText);
    // The factory copies the mode and the status callback, because the list may make renderers
    // after this method has returned and its reference parameters are gone.
    return { clip,
        m_widgets.add<OptionListUi>(
            clip, [=] { return make<PlayerTrainingResultRenderer>(mode, getPlayerStatus); },
            OptionListUi::Ring { .size = CAROUSEL, .option = PLAYER, .margin = PLAYER_MARGIN },
            m_clickSound) };
}

Ref<TabUi> MatchResultUi::makeTabs()
{
    const auto strip = m_widgets.add<ListUi>(
        m_clip->need<Container>("tabNavigationLeague"), [] { return make<TabItemRenderer>(); },
        make<DynamicHCenterLayout>(TABS, -1, -10));
    const auto tabs
        = m_widgets.add<TabUi>(m_clip->need<Container>("tabContent"), strip, m_clickSound, TAB_CONTENT);
    // The labels serve as keys too: `setMatch` opens the first tab by its translated name, so both
    // places must use the same text.
    tabs->addTab(_("rewards"), m_rewardPlace);
    tabs->addTab(_("deficits"), m_deficits.clip);
    tabs->addTab(_("training effects"), m_trained.clip);
    tabs->addTab(_("refreshed players"), m_refreshed.clip);
    return tabs;
}

void MatchResultUi::fill(const Carousel& carousel, const Value& options)
{
    carousel.options->setData(options);
    // The text for an empty list sits in the same clip as the options, so it has to go as soon as
    // there is one.
    carousel.clip->child("label")->setVisible(elements(options).empty());
}

void MatchResultUi::setMatch(const Ref<TeamVO>& myTeam, const Ref<TeamVO>& teamA, const Ref<TeamVO>& teamB)
{
    m_myTeam = myTeam;
    m_teams.setTeams(teamA, teamB);
    // A new match starts on the rewards, whatever tab was left open.
    m_tabs->openTab(_("rewards"));
}

void MatchResultUi::setResult(
    const Standing& standing, const std::optional<Standing>& halftimeStanding, bool isLeague, bool isHome)
{
    const QString type = getMatchTypeStringForType(isLeague);
    m_clip->write("scores", standingText(standing));
    m_clip->write("scoresHalftime", halftimeText(halftimeStanding));
    m_clip->write("matchType", type);

    // The standing lists the home team first, so for an away team the difference is turned round:
    // 1:3 away gives 3 - 1 = 2, a win. Zero is a draw.
    const int lead = isHome ? standing[0] - standing[1] : standing[1] - standing[0];
    m_header->setHeadline(StringUtils::replace(lead > 0 ? _("%1$s has won")
            : lead < 0                                  ? _("%1$s has lost")
                                                        : _("%1$s has a draw"),
        { m_myTeam->name }));
    m_header->setSubheadline(StringUtils::replace(lead > 0 ? _("%1$s has won the %2$s")
            : lead < 0                                     ? _("%1$s has lost the %2$s")
                                                           : _("%1$s has tied in the %2$s"),
        { m_myTeam->name, type }));
}

/// As large as there is room for all.
void MatchResultUi::setRewards(const Value& rewards)
{
    m_rewards->setData(rewards);
    // The scale goes back to 1 first, so that the width is measured without the scale of the
    // previous rewards. A row 1000 wide then gets 650 / 1000 = 0.65, while one of 400 would get
    // 1.625 and stops at 1.3.
    m_rewardPlace->setScale(1);
    const double scale = std::min(LARGEST_REWARDS, TABS / m_rewardPlace->width());
    m_rewardPlace->setScale(scale);
    // The layout centres the row within 650 units, which are scaled along with it, so it is this
    // scaled width that is centred in the tab. At 0.65 it is 422.5 wide and starts at 123.25; at
    // 1.3 it is 845 wide and starts at -88.
    m_rewardPlace->setPosition((TAB_CONTENT - TABS * scale) / 2, REWARDS_Y);
}

void MatchResultUi::setMatchBonus(const Ref<MatchBonusVo>& bonusA, const Ref<MatchBonusVo>& bonusB)
{
    m_bonusA->setData(bonusA);
    m_bonusB->setData(bonusB);
}

void MatchResultUi::setGift(const Ref<LootItemVo>& item) { m_loot->setData(item); }

void MatchResultUi::setGiftRemainingTime(double milliseconds)
{
    const bool canBeTaken = milliseconds > 0, isTaken = milliseconds < 0;
    const auto& gift = m_gift->displayObject();
    gift->write("expireTimeText",
        canBeTaken    ? _("Extra Bonus")
            : isTaken ? _("Congratulations!")
                      : _("Gift expired"));
    // Rounded up, so 1,500 ms shows 2, and the last second shows 1 until the time is over.
    gift->write("timer", canBeTaken ? numberText(std::ceil(milliseconds / 1000)) : "");
    const auto animation = gift->need("blendAni");
    animation->setVisible(canBeTaken);
    canBeTaken ? animation->play() : animation->stop();
    // The loot's picture belongs to a gift already taken, the animation to one that still can be.
    // An expired gift shows neither.
    m_loot->displayObject()->setVisible(isTaken);
    if (canBeTaken)
        m_gift->enable();
    else
        m_gift->disable(1);
}

void MatchResultUi::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    m_clickSound->setSound(click);
    m_header->setSound(close);
}
