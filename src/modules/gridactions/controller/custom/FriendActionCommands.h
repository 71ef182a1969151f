#pragma once

#include "modules/bet/model/vo/BetVo.h"
#include "runtime/mvc/Command.h"

/// Asks the player who is visited for a friendly match.
class StadionActionCommand : public Command {
public:
    void execute(const Notification& notification) override;
};

/// Shows the bet on a match of the club that is visited: one that runs or was won, else one on the next
/// match. The body may be the bet or the team itself.
class BetActionCommand : public Command {
public:
    void execute(const Notification& notification) override;

private:
    bool isOfInterest() const;
    bool isOver() const;
    void show();
    void loadNextMatch();
    void offer();

    int m_journeys = 0; // when the office was tapped
    Ref<TeamVO> m_visited;
    Ref<TeamVO> m_team; // whose matches are bet on
    Ref<BetVo> m_bet;
};
