#pragma once

#include "runtime/time/Clock.h"
#include "ui/components/Button.h"

/// A button that plays the frames of its look "_up" from time to time, if its skin has other looks too.
class AnimatedButton : public Button {
public:
    explicit AnimatedButton(
        const Ref<Clip>& skin, const QString& label = {}, const Ref<SoundPlayer>& sound = {});

    void destruct() override;

private:
    void wait();
    void play();
    void rest();
    bool isUp() const;

    int m_firstFrame = 0, m_lastFrame = 0;
    Clock::Ticket m_ticket = 0;
};
