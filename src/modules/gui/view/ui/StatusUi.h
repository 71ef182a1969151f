#pragma once

#include "modules/sound/SoundUi.h"
#include "modules/team/model/vo/TeamVO.h"
#include "modules/team/view/LogoRenderer.h"
#include "modules/team/view/ui/renderer/ProgressRenderer.h"
#include "ui/components/Button.h"
#include "ui/components/Widgets.h"

/// Shows a club: its emblem, name and league, and its manager's experience.
class StatusUi : public Object {
public:
    StatusUi();

    Signal<Ref<Button>, PointerEvent&>& editSignal() { return m_emblem->clickSignal; }

    /// None empties it.
    void setTeam(const Ref<TeamVO>& team);
    /// None leaves the badge as it is.
    void setLeagueProgressVector(const Value& progress);
    void setExperience(double level) { m_clip->write("level", numberText(level)); }
    /// The progress towards the next level goes from 0 to 1.
    void setProgress(int level, int points, int pointsToNextLevel, double progress);
    void setSounds(const Ref<SoundVO>& click) { m_sound->setSound(click); }

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<SoundUi> m_sound;
    const Ref<Button> m_emblem;
    const Ref<LogoRenderer> m_logo;
    const Ref<ProgressRenderer> m_progress;
};
