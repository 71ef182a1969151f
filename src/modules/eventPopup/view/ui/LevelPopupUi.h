#pragma once

#include "common/ui/components/PopupHeaderUi.h"
#include "common/userdata/UserDataVO.h"
#include "modules/gui/model/RewardProxy.h"
#include "modules/team/model/vo/TeamVO.h"
#include "modules/team/view/ui/OptionListUi.h"

/// Announces a new level or another league: the old and the new number, what can be bought now or no longer,
/// and what the level pays.
class LevelPopupUi : public Object {
public:
    LevelPopupUi();

    PopupHeaderUi::ClickSignal& closeSignal() const { return m_header->closeSignal(); }

    void levelUp(const UserDataVO& user);
    void promotion(const TeamVO& team);
    void relegation(const TeamVO& team);
    void setBuildings(const std::vector<Ref<GameItemVO>>& buildings, bool locked = false);
    /// None for no rewards.
    void setRewards(const Ref<SingleRewards>& rewards);
    void setNpc(const Ref<NpcVo>& npc) { m_header->setNpc(npc); }
    void setSounds(const Ref<SoundVO>& close, const Ref<SoundVO>& leagueStep, const Ref<SoundVO>& level);

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    /// One of the kinds of events, and how it is told.
    struct Occasion {
        QString headline, labelBefore, labelAfter, buildings;
        const char *animation, *crowd;
    };
    void announce(const Occasion& occasion, int before, int after);
    void placeCrowd();
    Ref<OptionListUi> makeCarousel();

    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<SoundUi> m_leagueSound, m_levelSound;
    const Ref<PopupHeaderUi> m_header;
    bool m_locked = false; // the buildings
    const ListUi::Factory m_makeBuilding;
    const Ref<ListUi> m_row; // of two buildings at most
    const Ref<OptionListUi> m_carousel; // of more
    const Ref<ListUi> m_rewards;
};
