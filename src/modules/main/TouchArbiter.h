#pragma once

#include "runtime/display/Container.h"
#include "runtime/gpu/TouchEvent.h"

/// Decides which of the two display trees gets a finger. What the classic tree has taken, the GPU tree below
/// it doesn't hear of; while fingers are on the stadium, the classic tree is out of reach.
class TouchArbiter : public Object {
public:
    explicit TouchArbiter(const Ref<Container>& classicTree);
    ~TouchArbiter() override;

    /// From then on there is a second tree.
    void begin();
    void watch(const Ref<Node>& gpuRoot);
    /// Also if the end of a touch was missed.
    void giveBackClassicTree() { setClassicTreeInReach(true); }

private:
    void keepFromGpu(Event& event);
    void onGpuTouch(gpu::TouchEvent& event);
    void setClassicTreeInReach(bool on);

    const Weak<Container> m_classicTree;
};
