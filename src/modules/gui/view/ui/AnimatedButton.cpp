#include "modules/gui/view/ui/AnimatedButton.h"

#include "runtime/core/Random.h"
#include "ui/utils/ClipUtils.h"

namespace {

constexpr double SHORTEST_WAIT = 2000, FURTHER_WAIT = 2000; // ms

} // namespace

AnimatedButton::AnimatedButton(const Ref<Clip>& skin, const QString& label, const Ref<SoundPlayer>& sound)
    : Button(skin, label, sound)
{
    const auto& looks = skin->labels();
    const auto up = std::ranges::find(looks, "_up", &Symbol::Label::name);
    if (looks.size() < 2 || up == looks.end())
        return;
    m_firstFrame = up->frame;
    m_lastFrame = std::next(up) == looks.end() ? skin->totalFrames() : std::next(up)->frame - 1;
    wait();
}

void AnimatedButton::wait()
{
    m_ticket
        = Clock::get().after(SHORTEST_WAIT + randomNumber() * FURTHER_WAIT, { this, &AnimatedButton::play });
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
