#pragma once

#include "modules/bet/view/ui/BetMatchUi.h"

/// A bet that was won, and whose reward waits.
class BetResultUi : public BetMatchUi {
public:
    BetResultUi();

    auto& collectSignal() const { return m_collect->clickSignal; }

    /// Only the reward that was won stands out.
    void setRewards(bool isTendencyRight, bool isResultRight, int resultReward, int tendencyReward);
    void setBettedResult(int home, int guest);

private:
    const Ref<Button> m_collect;
};
