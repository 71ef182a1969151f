#pragma once

#include "runtime/display/Container.h"
#include "runtime/display/KeptPicture.h"

/// The root of a tree, as large as the window, in device pixels.
class Stage : public Container {
public:
    static constexpr auto RESIZE = "resize";

    double stageWidth() const { return m_size.width(); }
    double stageHeight() const { return m_size.height(); }
    void resize(QSizeF size);

    Ref<Stage> stage() const override { return Ref<Stage>(const_cast<Stage*>(this)); }

    /// The root of a second tree, drawn below this one.
    void setUnderlay(const Ref<Stage>& underlay);

    /// As long as it stays the same, the stage with the tree below it looks the same. Of a tree that stands
    /// still, the last picture is shown.
    std::pair<uint64_t, uint64_t> appearance() const
    {
        return { look(), m_underlay && m_underlay->isRunning() ? m_underlay->look() : 0 };
    }

    /// While a stage stands still, its nodes get no frame events.
    bool isRunning() const { return m_running; }
    void setRunning(bool running) { m_running = running; }

protected:
    void drawContent(QPainter&, const QTransform& global, double alpha) const override;

private:
    Ref<Stage> m_underlay;
    mutable KeptPicture m_picture; // of the nodes above the underlay
    bool m_running = true;
    QSizeF m_size;
};
