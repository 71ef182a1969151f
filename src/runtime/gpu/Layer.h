#pragma once

#include "runtime/display/Stage.h"
#include "runtime/gpu/TouchEvent.h"
#include "runtime/input/Input.h"

class Application;

namespace gpu {

class Animation;

/// The GPU display tree as a whole: its stage below the classic one, its root, its clock and its touches.
///
/// One runs at a time, and it lives until it is disposed or another one takes its place.
class Layer : public EventDispatcher, public TouchReceiver {
public:
    static constexpr auto ROOT_CREATED = "rootCreated";

    /// The root's class is a container made without arguments. It is made in a later turn, which
    /// `ROOT_CREATED` tells.
    Layer(Application& application, const Class& rootClass);

    /// The running one; none before the first and after the last.
    static Ref<Layer> current();
    /// Whether there is a tree to show things in.
    static bool hasContext() { return current() && current()->m_root; }

    template <class T = Container> Ref<T> root() const { return m_root.as<T>(); }
    Stage& stage() const;

    /// While it is stopped its last picture stays, and it has no frame events, animations or touches.
    void start();
    void stop();
    bool isStarted() const { return stage().isRunning(); }
    /// Ends all below the stage. Calls on a disposed layer do nothing.
    void dispose();

    /// For developers.
    void showStatistics();

    /// Where the stage lies on the classic stage, which all global positions count from. It is stretched if
    /// its size is another.
    QRectF viewPort() const { return m_viewPort; }
    void setViewPort(const QRectF& viewPort);

    /// Animations move only while they are on this clock.
    void addAnimation(const Ref<Animation>& animation);
    void removeAnimation(const Ref<Animation>& animation);

    void touch(TouchReceiver::Phase phase, int finger, QPointF stagePosition, bool shift) override;
    const std::vector<Touch>& touches() const { return m_touches; }
    /// Forgets all touches. A finger that is still down counts again when it begins anew.
    void clearTouches() { m_touches.clear(); }

private:
    class HeldStage;

    void createRoot();
    void fitStage();
    void advance();

    Application& m_application;
    const Class& m_rootClass;
    Ref<HeldStage> m_stage;
    Ref<Container> m_root;
    QRectF m_viewPort;
    std::vector<Ref<Animation>> m_animations;
    std::vector<Touch> m_touches;
    double m_lastFrame = 0;
};

} // namespace gpu
