#pragma once

#include "common/ui/components/PopupHeaderUi.h"
#include "common/ui/components/TabUi.h"
#include "modules/team/model/vo/TeamVO.h"
#include "modules/team/model/vo/TransferMarketPageVo.h"
#include "modules/team/view/ui/PlayerListUi.h"
#include "modules/team/view/ui/renderer/PlayerProfileRenderer.h"

/// The own squad and the transfer market, each in a tab, beside the card of the one selected player.
class TeamManagementUi : public Object {
public:
    explicit TeamManagementUi(const PlayerProfileRenderer::Questions& questions);

    PopupHeaderUi::ClickSignal& closeSignal() const { return m_header->closeSignal(); }
    PopupHeaderUi::ClickSignal& helpSignal() const { return m_header->helpSignal(); }
    /// None if the header is drawn without the button.
    PopupHeaderUi::ClickSignal* repeatTutorialSignal() const { return m_header->repeatTutorialSignal(); }
    Signal<Ref<PlayerVo>>& sellSignal() const { return m_profile->sellSignal; }
    Signal<Ref<PlayerVo>>& buySignal() const { return m_profile->buySignal; }
    Signal<Ref<PlayerVo>>& recoverSignal() const { return m_profile->recoverSignal; }
    /// The name of the tab that was opened.
    Signal<QString>& stateChangeSignal() const { return m_tabs->tabChangeSignal; }

    /// Those of the squad's tab, which is opened, and of the market's.
    void setStateNames(const QString& squad, const QString& market);
    void setState(const QString& tab, const QString& headline, const QString& subheadline);
    void setZones(const List<Ref<ZoneVo>>& zones);
    /// Selects one of its players if none of them is selected.
    void setTeam(const Ref<TeamVO>& team);
    /// None before the market has answered. Selects its first player if nobody is selected.
    void setMarketPage(const Ref<TransferMarketPageVo>& page);
    /// Shows the player anew who is on the card.
    void setDetail(const Ref<PlayerVo>& player);
    void setUser(const Ref<UserDataVO>& user) { m_profile->setUser(user); }
    void setNpc(const Ref<NpcVo>& npc) { m_header->setNpc(npc); }
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close, const Ref<SoundVO>& bought,
        const Ref<SoundVO>& sold);

    /// Nobody is selected.
    void resetProfile() { select(nullptr); }
    /// Nothing can be done with the player until `unlockProfile`.
    void lockProfile() { m_profile->disable(); }
    void unlockProfile() { m_profile->enable(); }
    Ref<PlayerVo> selectedDetail() const { return m_profile->data().as<PlayerVo>(); }

    void playerSold() { m_soldSound->play(); }
    void playerBought() { m_boughtSound->play(); }

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    Ref<PlayerListUi> makeList(const Ref<Clip>& skin, const PlayerStatusCallback& status);
    Ref<SoundUi> makeSound();
    void select(const Ref<PlayerVo>& player);

    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<SoundUi> m_clickSound;
    const Ref<SoundUi> m_soldSound;
    const Ref<SoundUi> m_boughtSound;
    const Ref<PopupHeaderUi> m_header;
    const Ref<PlayerProfileRenderer> m_profile;
    const Ref<ChoiceSelectionBehavior> m_choice = make<ChoiceSelectionBehavior>(false, false, true);
    std::vector<Ref<IBehavior>> m_waiting; // animations of lists without data
    const Ref<Clip> m_squadSkin;
    const Ref<Clip> m_marketSkin;
    const Ref<PlayerListUi> m_squad;
    const Ref<PlayerListUi> m_market;
    const Ref<TabUi> m_tabs;
};
