#pragma once

#include "common/ui/components/PopupHeaderUi.h"
#include "modules/gui/model/vo/InventationVo.h"
#include "modules/gui/view/ui/AnimatedButton.h"
#include "modules/gui/view/ui/DailyLoginProgressBar.h"
#include "modules/gui/view/ui/InventationRewardRenderer.h"
#include "modules/team/view/LogoRenderer.h"
#include "modules/team/view/ui/OptionListUi.h"

/// The bonus of the day, behind a ball that is tapped once a step of logins is reached; and what it brings to
/// invite friends.
class DailyLoginPopupUi : public Object {
public:
    explicit DailyLoginPopupUi(const InventationRewardRenderer::ItemById& getGameItemById);
    ~DailyLoginPopupUi() override;

    Signal<> collectRewardSignal;
    PopupHeaderUi::ClickSignal& closeSignal() const { return m_header->closeSignal(); }
    PopupHeaderUi::ClickSignal& inviteFriendSignal() const { return m_invite->clickSignal; }

    /// That of the last tier that friends have reached; null for none.
    QString lastReceivedRewardId;

    /// In the order of their days.
    void setDailyLoginSteps(const Value& steps);
    void setDailyLoginCount(int count);
    /// Shows what the ball held.
    void setDailyLoginReward(const QString& amount);
    /// Sorts them. An empty list changes nothing.
    void setRewards(const Ref<List<Ref<InventationRewardVo>>>& tiers);
    /// How many of the invited friends have joined.
    void setJoined(int joined);
    void setLogo(const Ref<LogoVO>& logo) { m_logo->setData(logo); }
    void setNpc(const Ref<NpcVo>& npc) { m_header->setNpc(npc); }
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close);

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    void writeTexts();
    Ref<OptionListUi> makeCarousel(const InventationRewardRenderer::ItemById& getGameItemById);
    void showProgress();
    void enableBall();
    void collect();
    void showReward(const QString& amount, QPointF center);
    void moveArrows(double way);
    void chooseTier();

    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<SoundUi> m_clickSound;
    const Ref<PopupHeaderUi> m_header;
    const Ref<LogoRenderer> m_logo;
    const Ref<AnimatedButton> m_invite;
    const Ref<AnimatedButton> m_ball;
    const Ref<OptionListUi> m_carousel;
    std::vector<Ref<DailyLoginProgressBar>> m_bars;
    struct Arrow {
        Ref<Node> node;
        double x; // as drawn
        int direction;
    };
    const std::vector<Arrow> m_arrows;

    size_t m_countSteps = 0;
    int m_loginCount = 0;
    bool m_hasReachedStep = false;
    bool m_bonusClicked = false;
    int m_joined = 0;
    std::vector<Ref<InventationRewardVo>> m_tiers; // those that take most friends first
};
