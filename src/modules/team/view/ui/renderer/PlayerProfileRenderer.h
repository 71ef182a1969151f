#pragma once

#include "common/gamedata/model/vo/RequirementVo.h"
#include "common/userdata/UserDataVO.h"
#include "common/utils/date/Formatters.h"
#include "modules/gui/view/ui/IconButton.h"
#include "modules/team/view/ui/renderer/AvatarRenderer.h"
#include "modules/team/view/ui/utils/PlayerState.h"
#include "ui/components/WidgetRenderer.h"

/// All about one player, own or on the market, with the button that sells, heals or buys.
class PlayerProfileRenderer : public WidgetRenderer {
public:
    using RequirementCallback = std::function<Ref<RequirementVo>(const Ref<PlayerVo>&)>;
    /// What the card asks of a player. Without an answer nothing is required, or missing.
    struct Questions {
        RequirementCallback buyRequirements;
        RequirementCallback missingBuyRequirements;
        RequirementCallback missingSellRequirements;
        PlayerStatusCallback playerStatus;
    };
    PlayerProfileRenderer(const Ref<Clip>& clip, const Questions& questions);

    // The player whose button was pressed.
    Signal<Ref<PlayerVo>> sellSignal;
    Signal<Ref<PlayerVo>> buySignal;
    Signal<Ref<PlayerVo>> recoverSignal;

    /// Whose name stands below contracts.
    void setUser(const Ref<UserDataVO>& user) { m_user = user; }
    /// Until the next player is shown, or `enable`.
    void disable();
    /// What can be done with the player can be done again.
    void enable() { render(Value(data())); }
    void dispose() override;

protected:
    void render(const Value& player) override;

private:
    void showValues(const PlayerVo& player);
    void showOwn(const Ref<PlayerVo>& player);
    void showOnMarket(const Ref<PlayerVo>& player);
    void showStatus(const QString& status, const QString& icon = {});
    void offer(const QString& label, const QString& icon);
    void refuse(const QString& reason);
    void showPremium(bool isShown);
    void press();

    const Ref<Clip> m_clip;
    const Questions m_questions;
    const Ref<AvatarRenderer> m_face;
    const Ref<IconButton> m_action;
    const Ref<Button> m_premium; // buys for premium money
    Ref<UserDataVO> m_user;
    DateFormatter m_date;
};
