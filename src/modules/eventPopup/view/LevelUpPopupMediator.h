#pragma once

#include "common/gamedata/model/ItemProxy.h"
#include "modules/eventPopup/view/ui/LevelPopupUi.h"
#include "modules/popups/view/DialogMediator.h"

/// Announces a new level of the player, and a new league of the club. A later event takes the place of that
/// on the screen.
class LevelUpPopupMediator : public DialogMediator {
public:
    static constexpr auto NAME = "LevelUpPopupMediator";

    LevelUpPopupMediator();

protected:
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override;

private:
    // The own player and the own club are shown when they are known, else those that the event tells of.
    void showLevelUp(const Value& told);
    void showPromotion(const Value& told);
    void showRelegation(const Value& told);
    void show(const QString& type = {});

    Ref<UserDataVO> user(const Value& told) const;
    Ref<TeamVO> team(const Value& told) const;
    /// What that league unlocks for the player.
    ItemProxy::Items buildingsOf(int leagueStep) const;

    const Ref<LevelPopupUi> m_view = make<LevelPopupUi>();
};
