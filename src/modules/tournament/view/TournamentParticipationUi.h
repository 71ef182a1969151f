#pragma once

#include "common/utils/date/Formatters.h"
#include "modules/tournament/model/vo/TournamentVos.h"
#include "ui/components/Button.h"
#include "ui/components/Widgets.h"

/// The badge that tells of the next season. Hidden at first.
class TournamentParticipationUi : public Object {
public:
    TournamentParticipationUi();

    /// One that can be joined.
    void setUpcomingTournament(const TournamentScheduleVo& season);
    /// One that the team has joined.
    void setNextTournament();
    void setUpcomingTournamentCanceled(bool canceled);
    /// Until the joined season starts, ms.
    void setRemainingDuration(double duration);

    void show() { m_clip->setVisible(true); }
    void hide() { m_clip->setVisible(false); }

    auto& clickSignal() const { return m_button->clickSignal; }
    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    void write(const char* strip, const QString& text);

    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<Button> m_button; // the whole badge
    DateFormatter m_dates;
    DurationFormatter m_durations;
};
