/*
 * Shows a new level or league with its animation, the numbers before and after, the buildings
 * concerned and the rewards. The three event methods feed announce, while setBuildings and
 * setRewards fill the lists. These two may come in either order, as both end by placing the crowd
 * anew from what is visible. The building cards share m_locked, which they read through the
 * function that the factory gives them.
 */
#include "modules/eventPopup/view/ui/LevelPopupUi.h"

#include "modules/eventPopup/view/ui/BuildingRewardRenderer.h"
#include "modules/match/view/MatchRewardRenderer.h"
#include "modules/sound/SoundDefines.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "ui/components/layout/Rows.h"
#include "ui/utils/ClipUtils.h"

// The building factory holds the view weakly: the view holds the factory, and a strong reference
// back would keep both alive. The row and the carousel are declared after m_makeBuilding because
// they take it when they are made.
LevelPopupUi::LevelPopupUi()
    : m_clip(ClipLibrary::shared().make("LevelUpPopup"))
    , m_leagueSound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_levelSound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_header(m_widgets.add<PopupHeaderUi>(m_clip->need("header"), _("Level up!")))
    , m_makeBuilding([view = Weak<LevelPopupUi>(this)] {
        return make<BuildingRewardRenderer>([view] { return view && view->m_locked; });
    })
    , m_row(m_widgets.add<ListUi>(m_clip->need<Container>("buildingRewardContainer"), m_makeBuilding,
          make<HCenterLayout>(477, -1, 10)))
    , m_carousel(makeCarousel())
    , m_rewards(m_widgets.add<ListUi>(
          m_clip->need<Container>("matchRewardContainer"), [] { return make<MatchRewardRenderer>(); },
          make<HCenterLayout>(497, -1, 58), 485, 114))
{
    m_clip->write("label2", _("bonus rewards").toUpper());
    m_clip->write("noBuildings.label", _("nothing this time"));
}

// Runs while the members are still being built, so it can use only those declared before
// m_carousel.
Ref<OptionListUi> LevelPopupUi::makeCarousel()
{
    constexpr OptionListUi::Ring RING { .size = { 417, 210 },
        .option = { 208, 208 },
        .margin = 10,
        .others = { .scaleX = 0.75, .scaleY = 0.75 } };
    return m_widgets.add<OptionListUi>(m_clip, m_makeBuilding, RING);
}

void LevelPopupUi::levelUp(const UserDataVO& user)
{
    const int level = int(user.experienceLevel);
    announce(
        { _("Level up!"), _("previous level"), _("new level"), _("unlocked items"), "starAnim", "cheer" },
        level - 1, level);
    m_levelSound->play();
}

// The smaller step is the higher league: for a club that is now in 3, it shows 4 before and 3
// after.
void LevelPopupUi::promotion(const TeamVO& team)
{
    announce({ _("Promotion!"), _("previous leaguestep"), _("new leaguestep"), _("unlocked items"),
                 "leagueUpAnim", "cheer" },
        team.leagueStep + 1, team.leagueStep);
    m_leagueSound->play();
}

// The other way round: a club that is now in 4 came from 3.
void LevelPopupUi::relegation(const TeamVO& team)
{
    announce({ _("Relegation!"), _("previous leaguestep"), _("new leaguestep"), _("locked items"),
                 "leagueDownAnim", "comfort" },
        team.leagueStep - 1, team.leagueStep);
    m_leagueSound->play();
}

void LevelPopupUi::announce(const Occasion& occasion, int before, int after)
{
    // An earlier event may have left another animation visible or running, so all three are
    // stopped and set back to frame 1, and only the meant one is shown and played.
    for (const char* name : { "starAnim", "leagueUpAnim", "leagueDownAnim" }) {
        const auto animation = m_clip->need(name);
        // Compares the text, as equal names needn't share a pointer.
        const bool isMeant = name == QString(occasion.animation);
        ClipUtils::stopPlayback(animation);
        animation->goToAndStop(1);
        animation->setVisible(isMeant);
        if (isMeant)
            ClipUtils::playFrames(animation, 1, animation->totalFrames());
    }
    m_header->setHeadline(occasion.headline);
    m_clip->write("levelBefore", QString::number(before));
    m_clip->write("levelAfter", QString::number(after));
    m_clip->write("labelBefore", occasion.labelBefore);
    m_clip->write("labelAfter", occasion.labelAfter);
    m_clip->write("label", occasion.buildings.toUpper());
    m_clip->need("crowd")->goToAndStop(occasion.crowd);
}

void LevelPopupUi::setBuildings(const std::vector<Ref<GameItemVO>>& buildings, bool locked)
{
    constexpr int ROW = 2;
    // Set before the data, because the cards ask for it when they are rendered.
    m_locked = locked;
    const auto shown = make<List<Ref<GameItemVO>>>(buildings);
    const bool fitsRow = shown->size() <= ROW;
    // The list not in use gets an empty value, so that it doesn't keep the buildings of an earlier
    // event. Up to two buildings go to the row, three or more to the carousel.
    m_row->setData(fitsRow ? Value(shown) : Value());
    m_carousel->setData(fitsRow ? Value() : Value(shown));
    m_clip->need("noBuildings")->setVisible(shown->isEmpty());
    placeCrowd();
}

void LevelPopupUi::setRewards(const Ref<SingleRewards>& rewards)
{
    const bool hasSome = rewards && !rewards->isEmpty();
    for (const char* part : { "label2", "rewardLines", "matchRewardContainer" })
        if (const auto node = m_clip->child(part))
            node->setVisible(hasSome);
    // Set even when there are no rewards, so that the list doesn't keep those of an earlier level.
    m_rewards->setData(rewards);
    placeCrowd();
}

/// At the bottom, or above the rewards where no building needs the room.
void LevelPopupUi::placeCrowd()
{
    const bool isAbove = m_clip->need("noBuildings")->visible() && m_clip->need("rewardLines")->visible();
    m_clip->need("crowd")->setY(isAbove ? -218 : -74);
}

void LevelPopupUi::setSounds(
    const Ref<SoundVO>& close, const Ref<SoundVO>& leagueStep, const Ref<SoundVO>& level)
{
    m_header->setSound(close);
    m_leagueSound->setSound(leagueStep);
    m_levelSound->setSound(level);
}
