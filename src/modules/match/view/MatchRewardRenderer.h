#pragma once

#include "runtime/clip/Clip.h"
#include "ui/components/AbstractRenderer.h"

/// Shows one kind of a reward, a `SingleRewardVo`: icon, name and amount. It draws on a clip `MatchReward`,
/// or on another one with the same children.
class MatchRewardRenderer : public AbstractRenderer {
public:
    explicit MatchRewardRenderer(const Ref<Clip>& clip = {});

protected:
    void render(const Value& reward) override;

    bool m_setGreySuccessColor = false; // what is gained is grey in place of green

private:
    const Ref<Clip> m_clip;
};
