#pragma once

#include "runtime/time/Clock.h"
#include "ui/components/Button.h"

/// A button that plays the frames of its look "_up" from time to time, if its skin has other looks too.
class AnimatedButton : public Button {
public:
    /// It waits at least that long in between, in milliseconds, and at most twice as long.
    explicit AnimatedButton(const Ref<Clip>& skin, const QString& label = {},
        const Ref<SoundPlayer>& sound = {}, double shortestWait = 2000);

    void destruct() override;

private:
    void wait();
    void play();
    void rest();
    bool isUp() const;

    const double m_shortestWait;
    int m_firstFrame = 0, m_lastFrame = 0;
    Clock::Ticket m_ticket = 0;
};
