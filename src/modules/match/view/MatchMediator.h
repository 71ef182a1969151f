#pragma once

#include "modules/match/model/vo/MatchVO.h"
#include "runtime/display/Container.h"
#include "runtime/mvc/Mediator.h"

/// Opens the live match over the grounds of its home team, as long as these are shown and the match runs.
class MatchMediator : public Mediator {
public:
    static constexpr auto NAME = "MatchMediator";

    explicit MatchMediator(const Ref<Container>& container);

private:
    void startMatch(const Ref<MatchVO>& match);
    void changeTeam();
    void showRunningMatch();
    void finishMatch(const Ref<MatchVO>& match);

    const Ref<Container> m_container;
    Ref<MatchVO> m_match; // that is shown
    bool m_isCurtainClosed = false;
};
