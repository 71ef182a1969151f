#pragma once

#include "runtime/clip/Clip.h"

/// A bar on a clip whose frames are its fillings, from empty to full.
class ProgressBar : public Object {
public:
    explicit ProgressBar(const Ref<Clip>& clip)
        : m_clip(clip)
    {
    }

    double progress() const { return m_progress; }
    /// From 0 to 1; what lies outside shows as empty or full.
    void setProgress(double progress);

    const Ref<Clip>& displayObject() const { return m_clip; }
    virtual void dispose() { m_clip = nullptr; }

private:
    Ref<Clip> m_clip;
    double m_progress = 0;
};
