#pragma once

#include "common/gamedata/view/ui/iteminstancerenderer/GameItemInstanceStateRenderer.h"

class BallUi;
class MatchVO;
class MoveVo;
class PlayerUi;

/// Draws the pitch, and on it a match or a training.
class PitchItemInstanceRenderer : public GameItemInstanceStateRenderer {
public:
    using GameItemInstanceStateRenderer::GameItemInstanceStateRenderer;

    void setTraining(bool isOn);
    /// Both teams and the ball come out and take their places, also if they are there already.
    void startMatch(const Ref<MatchVO>& match);
    /// The play goes to the move's position.
    void setMove(const Ref<MoveVo>& move);
    void finishMatch();
    void dispose() override;

protected:
    void renderItemInstance(const Ref<GameItemInstanceVO>& instance) override;

private:
    void bringOut();
    void takeOff();
    void showScene();
    /// From -100 to 100 in both directions, to iso pixels from the rear corner.
    QPointF transformCoords(QPointF point, double dx = 0, double dy = 0) const;

    bool m_isTraining = false;
    Ref<MatchVO> m_pendingMatch; // for the pictures
    std::vector<Ref<PlayerUi>> m_players; // the rearmost first; none without a match
    Ref<BallUi> m_ball;
    double m_lastMove = NAN; // server ms
};
