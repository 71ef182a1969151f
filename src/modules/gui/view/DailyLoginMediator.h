#pragma once

#include "modules/gui/view/ui/DailyLoginPopupUi.h"
#include "modules/popups/view/DialogMediator.h"

class TeamVO;
class UserDataVO;

/// Greets with the bonus of the day when the backend asks for it, but once a run.
class DailyLoginMediator : public DialogMediator {
public:
    static constexpr auto NAME = "DailyLoginMediator";

    DailyLoginMediator();

protected:
    void onRemove() override { m_view = nullptr; }
    void close() override;
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override;

private:
    using Rewards = Ref<List<Ref<InventationRewardVo>>>;

    void greet();
    void setSteps(const Value& steps);
    void setJoined(int joined);
    void setRewards(const Rewards& rewards);
    void setSettings(const Ref<Dict>& settings);
    void setUser(const Ref<UserDataVO>& user);
    void setTeam(const Ref<TeamVO>& team);
    void showReward(const Value& premiumMoney);
    void refuse();

    Ref<DailyLoginPopupUi> m_view; // while it is open
    bool m_hasGreeted = false;
    // What came last
    Ref<Dict> m_settings;
    Value m_steps;
    Rewards m_rewards;
};
