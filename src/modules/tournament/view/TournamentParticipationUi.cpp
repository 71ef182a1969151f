/*
 * Draws the badge in one of two states, open for joining or already joined, by writing three text
 * strips and choosing a frame of the icon. The caller picks the state first and then adds the
 * refusal mark or the remaining time.
 */
#include "modules/tournament/view/TournamentParticipationUi.h"

#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"

TournamentParticipationUi::TournamentParticipationUi()
    : m_clip(ClipLibrary::shared().make("TournamentSchedule"))
    , m_button(m_widgets.add<Button>(m_clip))
{
    m_clip->setCached(true);
    hide();
}

void TournamentParticipationUi::setUpcomingTournament(const TournamentScheduleVo& season)
{
    write("topMc", _("next season start:"));
    write("middleMc", _("Join now!"));
    write("bottomMc", m_dates.formatDate(season.startTimestamp, true));
    // Resets the icon, so a refusal has to be marked after this call.
    setUpcomingTournamentCanceled(false);
}

void TournamentParticipationUi::setNextTournament()
{
    write("middleMc", _("next seasons"));
    write("topMc", _("starts in:"));
    // Clears the date of an open season until setRemainingDuration() writes the countdown.
    write("bottomMc", "");
    m_clip->need<Clip>("iconMc")->goToAndStop("_joined");
}

void TournamentParticipationUi::setUpcomingTournamentCanceled(bool canceled)
{
    m_clip->need<Clip>("iconMc")->goToAndStop(canceled ? "_canceled" : "_attention");
}

void TournamentParticipationUi::setRemainingDuration(double duration)
{
    // Once the start has passed the difference is negative; it is shown as zero.
    write("bottomMc", m_durations.formatDuration(std::max(0., duration), true));
}

void TournamentParticipationUi::write(const char* strip, const QString& text)
{
    m_clip->need<Clip>("aniMc")->need<Clip>(strip)->write("label", text);
}
