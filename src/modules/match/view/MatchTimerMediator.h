#pragma once

#include "common/ui/layout/InterfaceLayout.h"
#include "modules/match/model/vo/MatchVO.h"
#include "modules/match/view/MatchTimerUi.h"
#include "runtime/mvc/Mediator.h"

/// Keeps the own team's next match on the screen, and tells when a friendly can't be played.
class MatchTimerMediator : public Mediator {
public:
    static constexpr auto NAME = "MatchTimerMediator";

    explicit MatchTimerMediator(const Ref<Container>& container);

private:
    void begin();
    void finish();
    void update();
    void count();
    void expand();
    void fadeOut(const Value& duration);
    void fadeIn(const Value& duration);
    void refuseFriendly();
    void openLineup(const Ref<TeamVO>& team);
    void visit(const Ref<TeamVO>& team);

    Ref<MatchVO> nextMatch() const;
    void showMatch(const Ref<MatchVO>& match);

    const Ref<MatchTimerUi> m_view = make<MatchTimerUi>();
    const Ref<InterfaceLayout> m_layout;
    bool m_isHudAway = false; // the panel comes and goes with it
};
