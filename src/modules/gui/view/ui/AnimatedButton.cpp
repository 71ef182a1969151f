/*
 * Runs a cycle of wait, play and rest for as long as the button lives; a look other than "_up"
 * skips a round. The cycle never starts if the skin lacks that label or has no second one.
 */
#include "modules/gui/view/ui/AnimatedButton.h"

#include "runtime/core/Random.h"
#include "ui/utils/ClipUtils.h"

AnimatedButton::AnimatedButton(
    const Ref<Clip>& skin, const QString& label, const Ref<SoundPlayer>& sound, double shortestWait)
    : Button(skin, label, sound)
    , m_shortestWait(shortestWait)
{
    const auto& looks = skin->labels();
    const auto up = std::ranges::find(looks, "_up", &Symbol::Label::name);
    if (looks.size() < 2 || up == looks.end())
        return;
    m_firstFrame = up->frame;
    // The look ends before the next label: with "_up" at 1 and the next at 20 it is 19.
    m_lastFrame = std::next(up) == looks.end() ? skin->totalFrames() : std::next(up)->frame - 1;
    wait();
}

void AnimatedButton::wait()
{
    m_ticket = Clock::get().after(m_shortestWait * (1 + randomNumber()), { this, &AnimatedButton::play });
}

void AnimatedButton::play()
{
    if (isUp())
        ClipUtils::playFrames(displayObject(), m_firstFrame, m_lastFrame, { this, &AnimatedButton::rest });
    else
        wait();
}

void AnimatedButton::rest()
{
    // The button may have been destructed while its frames were playing.
    if (!displayObject())
        return;
    if (isUp())
        displayObject()->goToAndStop(m_firstFrame);
    wait();
}

bool AnimatedButton::isUp() const { return displayObject()->currentLabel() == "_up"; }

void AnimatedButton::destruct()
{
    Clock::get().cancel(m_ticket);
    Button::destruct();
}
