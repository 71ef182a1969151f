/*
 * Maps a share onto the frames of a clip: of 101 frames, 0.5 shows frame 51 and NaN the first.
 */
#include "modules/gui/view/ui/ProgressBar.h"

#include "runtime/core/Reading.h"

void ProgressBar::setProgress(double progress)
{
    m_progress = progress;
    const double part = std::isnan(progress) ? 0 : std::clamp(progress, 0., 1.);
    m_clip->goToAndStop(1 + int(roundHalfUp((m_clip->totalFrames() - 1) * part)));
}
