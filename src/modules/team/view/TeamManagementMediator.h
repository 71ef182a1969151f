#pragma once

#include "modules/popups/view/DialogMediator.h"
#include "modules/team/model/vo/PlayerVo.h"

class ConfirmationPopupVo;
class TeamManagementUi;

/// The squad, where players are sold and healed, and the transfer market, where they are bought.
class TeamManagementMediator : public DialogMediator {
public:
    static constexpr auto NAME = "TeamManagementMediator";

    TeamManagementMediator();

protected:
    void onRegister() override;
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override;

private:
    void showSquad();
    void showMarket();
    void open();
    void enterSquad();
    void enterMarket();
    void changeTab(const QString& name);
    void refresh();
    void updatePlayer(const Ref<PlayerVo>& player);
    void finishTransfer(const Ref<PlayerVo>& player, void (TeamManagementUi::*playSound)());

    void sell(const Ref<PlayerVo>& player);
    void heal(const Ref<PlayerVo>& player);
    void buy(const Ref<PlayerVo>& player);
    /// The card is locked until there is an answer.
    void ask(const Ref<PlayerVo>& player, const Ref<ConfirmationPopupVo>& question);
    int requiredPlayers() const;

    Ref<TeamManagementUi> m_ui;
    QString m_state; // the name of the tab
};
