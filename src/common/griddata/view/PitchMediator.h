#pragma once

#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "runtime/mvc/Mediator.h"

class IsoEngineObjectNotificationVO;
class MatchVO;
class MoveVo;
class PitchItemInstanceRenderer;

/// Shows on the pitch what the shown club does there: its home match, with fans on the stands, or a training.
class PitchMediator : public Mediator {
public:
    PitchMediator();

private:
    void findPitch();
    void refresh();
    void placed(const Ref<IsoEngineObjectNotificationVO>& placing);
    void disposePitches();

    void matchStarted(const Ref<MatchVO>& match);
    void moved(const Ref<MoveVo>& move);
    void matchFinished(const Ref<MatchVO>& match);
    void showMatch(const Ref<MatchVO>& match);
    void showTraining(const Ref<GameItemInstanceVO>& pitch);
    void setFans(int count);

    std::vector<Ref<GameItemInstanceVO>> instancesWith(const QString& tag) const;
    bool isAtHome(const Ref<MatchVO>& match) const;
    /// None before the pitch is drawn.
    static Ref<PitchItemInstanceRenderer> rendererOf(const Ref<GameItemInstanceVO>& pitch);

    Ref<GameItemInstanceVO> m_pitch; // of the shown grid; none if it has none
};
