/*
 * Declares the popup for a match result and the small bonus display it uses twice. `MatchResultUi`
 * is a passive view: teams, scores, rewards and player lists are handed in through setters, and
 * two signals report what the player clicks. The lists and their renderers stay private, and what
 * is drawn is reached through `displayObject`.
 */
#pragma once

#include "common/crafting/view/LootItemRenderer.h"
#include "common/ui/components/PopupHeaderUi.h"
#include "common/ui/components/TabUi.h"
#include "modules/match/view/MatchParts.h"
#include "modules/team/model/vo/TrainingVo.h"
#include "modules/team/view/ui/OptionListUi.h"
#include "modules/team/view/ui/utils/PlayerState.h"

/// What helped a team in a match, a `MatchBonusVo`: an icon for each bonus, pale if there was none.
class MatchBonusUi : public AbstractRenderer {
public:
    explicit MatchBonusUi(const Ref<Clip>& clip);

protected:
    void render(const Value& bonus) override;
};

/// The result of a match and what it has brought the own team.
class MatchResultUi : public Object {
public:
    // The callback goes to the carousel of deficits alone; the other two are made with an empty
    // one.
    explicit MatchResultUi(const PlayerStatusCallback& getPlayerStatus);

    /// The player takes the gift.
    Signal<Ref<LootItemVo>> giftSignal;
    PopupHeaderUi::ClickSignal& closeSignal() const { return m_header->closeSignal(); }

    void setMatch(const Ref<TeamVO>& myTeam, const Ref<TeamVO>& teamA, const Ref<TeamVO>& teamB);
    void setResult(const Standing& standing, const std::optional<Standing>& halftimeStanding, bool isLeague,
        bool isHome);
    void setRewards(const Value& rewards);
    void setDeficits(const Value& players) { fill(m_deficits, players); }
    void setTrainingPlayers(const Value& results) { fill(m_trained, results); }
    void setRefreshedPlayers(const Value& results) { fill(m_refreshed, results); }
    void setLineupValues(const Ref<LineupValuesVo>& valuesA, const Ref<LineupValuesVo>& valuesB)
    {
        m_strengths.setLineupValues(valuesA, valuesB);
    }
    void setMatchBonus(const Ref<MatchBonusVo>& bonusA, const Ref<MatchBonusVo>& bonusB);
    void showGiftButton(bool shown) { m_gift->setVisible(shown); }
    void setGift(const Ref<LootItemVo>& item);
    /// Above 0 the gift can be taken; at 0 it is gone, and below 0 the player has it.
    void setGiftRemainingTime(double milliseconds);
    void setNpc(const Ref<NpcVo>& npc) { m_header->setNpc(npc); }
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close);

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    // A list of players together with the clip around it. The clip is what goes into the tab, and
    // the options are what `fill` changes.
    struct Carousel {
        Ref<Clip> clip;
        Ref<OptionListUi> options;
    };

    Carousel makeCarousel(
        const QString& emptyText, const QString& mode, const PlayerStatusCallback& getPlayerStatus = {});
    static void fill(const Carousel& carousel, const Value& options);
    Ref<TabUi> makeTabs();

    const Ref<Clip> m_clip;
    // Members are built in the order they are declared, and later ones use earlier ones: the
    // widgets need this and the clip, the gift and the carousels need the click sound, and the
    // tabs need the reward place and all three carousels. Moving a declaration can hand on a
    // member that isn't built yet.
    Widgets m_widgets;
    const Ref<SoundUi> m_clickSound;
    const Ref<PopupHeaderUi> m_header;
    const MatchTeamsUi m_teams;
    const MatchStrengthsUi m_strengths;
    const Ref<MatchBonusUi> m_bonusA, m_bonusB;
    const Ref<Button> m_gift;
    const Ref<LootItemRenderer> m_loot;
    const Ref<Container> m_rewardPlace = make<Container>();
    const Ref<ListUi> m_rewards;
    const Carousel m_deficits, m_trained, m_refreshed;
    const Ref<TabUi> m_tabs;
    Ref<TeamVO> m_myTeam;
};
