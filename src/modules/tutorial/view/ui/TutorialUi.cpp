/*
 * Plays a clip in steps that begin at its frame labels, with a pause for reading after each.
 * advance() starts a step, rest() starts the pause, and the end of the pause calls advance()
 * again. The skip button takes the same way early. For each step the surroundings are darkened but
 * for one place, and the step's texts are written. After the last label the callback given at
 * construction is called.
 */
#include "modules/tutorial/view/ui/TutorialUi.h"

#include "modules/main/MainDefines.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "ui/utils/ClipUtils.h"

namespace {
constexpr double READING_TIME = 3000; // ms
// Reaches from -1200 to 3930 across and from -20 to 1556 down.
constexpr QRectF SURROUNDINGS(-1200, -20, 5130, 1576); // of the canvas, on the widest screens
constexpr double ROUNDING = 28;
} // namespace

TutorialUi::TutorialUi(const Ref<TutorialVo>& tutorial, const Callback<>& finished)
    : m_tutorial(tutorial)
    , m_finished(finished)
    , m_clip(ClipLibrary::shared().make(tutorial->animation))
    , m_pause(make<Timer>(READING_TIME, 1))
{
    if (const auto ground = m_clip->child("bg")) // the screen that it explains is there
        ground->setVisible(false);
    // At the very back of the clip, so the dark area doesn't cover its texts and button.
    m_clip->insert(m_darkness, 0);
    const auto skip = m_widgets.add<Button>(m_clip->need("btnSkip"), _("skip"));
    skip->clickSignal.add(this, &TutorialUi::skip);
    m_pause->completeSignal.add(this, &TutorialUi::advance);
    // Comes last, as the first step needs the timer and the signals connected.
    advance();
}

TutorialUi::~TutorialUi()
{
    // Both the timer and the playback would otherwise call back into an object that is gone.
    m_pause->stop();
    ClipUtils::stopPlayback(m_clip);
}

/// Past the last step: the clip's end.
int TutorialUi::frameOf(int step) const
{
    const auto& labels = m_clip->labels();
    // Steps count from 1, labels from 0. With labels at frames 1, 40 and 80 and 120 frames in all,
    // step 2 gives 40 and step 4 gives 120.
    return step <= int(labels.size()) ? labels[step - 1].frame : m_clip->totalFrames();
}

void TutorialUi::advance()
{
    // After a skip the old pause may still be running and would cut the new step short.
    m_pause->reset();
    if (++m_step > int(m_clip->labels().size())) {
        // The mediator drops its reference to this view during the call, so nothing here may be
        // used after it.
        m_finished();
        return;
    }
    if (MainDefines::LOW_MEMORY_FAMILY_ACTIVE) {
        // With little memory the step's end is shown at once instead of being played, and the
        // pause begins right away.
        m_clip->goToAndStop(frameOf(m_step + 1));
        rest();
    } else
        ClipUtils::playFrames(m_clip, frameOf(m_step), frameOf(m_step + 1), Handler(this, &TutorialUi::rest));
    light();
    showTexts();
}

/// Leaves bright what the step explains.
void TutorialUi::light() const
{
    const auto place = m_clip->child("place");
    if (!place)
        return;
    // The inner rectangle shares the fill with the outer one and so cuts a hole into it. The shape
    // is reused, hence the clearing, and lies in the clip, hence bounds in the clip's coordinates.
    m_darkness->canvas()
        .clear()
        .fill(0x06141F, 0.6)
        .rectangle(SURROUNDINGS)
        .roundedRectangle(place->bounds(m_clip.get()), ROUNDING, ROUNDING);
}

void TutorialUi::showTexts() const
{
    const auto box = m_clip->child<Clip>(QString("textMc%1").arg(m_step));
    if (!box || m_step > m_tutorial->headlines.size())
        return;
    const auto header = box->child<TextField>("tfHeader"), text = box->child<TextField>("tfText");
    // value() gives an empty text where a message is missing, while the headline was checked
    // above.
    const QString message = m_tutorial->messages.value(m_step - 1);
    if (header)
        header->setText(m_tutorial->headlines[m_step - 1].toUpper());
    if (text)
        text->setText(message);
    // With the header at 100 and 30 high, and the text at 150 and 80 high, the header moves to
    // (100 + 150 + 80 - 30) / 2 = 150, the middle of the space from 100 to 230.
    if (header && text && message.isEmpty()) // it stands in the middle alone
        header->setY((header->y() + text->y() + text->height() - header->height()) / 2);
}

void TutorialUi::rest() { m_pause->start(); }

void TutorialUi::skip()
{
    // Otherwise the end of the old playback could still call rest() in the new step. Only the
    // current step is skipped.
    ClipUtils::stopPlayback(m_clip);
    advance();
}
