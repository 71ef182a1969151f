#pragma once

#include "runtime/display/Stage.h"

/// By how much the HUD is enlarged on a stage of that size. Puts the node's own scale back to 1; the caller
/// applies the result.
double getInterfaceScale(double stageWidth, double stageHeight, const Ref<Node>& displayObject = {});

/// Keeps a node at an edge, a corner or the middle of the stage, in the interface scale. All sizes and
/// distances are given in design pixels, of which the scale makes device pixels. It works as long as somebody
/// keeps it.
class InterfaceLayout : public Object {
public:
    static constexpr int ALIGN_TOP = -1;
    static constexpr int ALIGN_CENTER = 0;
    static constexpr int ALIGN_BOTTOM = 1;
    static constexpr int ALIGN_LEFT = -1;
    static constexpr int ALIGN_RIGHT = 1;

    /// A side of the size that is below 0 is measured. A margin leads inwards from an edge, and right or down
    /// from the middle. The callback is told of every layout.
    InterfaceLayout(const Ref<Node>& displayObject, std::optional<QPointF> size, int hAlign, int vAlign,
        double hMargin = 0, double vMargin = 0, const Callback<>& rendered = {});

    void layout();

    /// Moves the node away from its place, at once.
    void setTo(QPointF offset);
    /// Slides it there, always at the same speed. A duration below 1 is a jump, whose callback is called at
    /// once.
    void fadeTo(QPointF offset, double duration = NAN, const Callback<>& faded = {});

    /// Another node of the same parent in place of the stage.
    void setOrientationObject(const Ref<Node>& object, QPointF offset, bool fade);
    void resetOrientationObject();

    const Ref<Node>& displayObject() const { return m_displayObject; }
    void dispose();

private:
    struct Fade {
        QPointF target;
        Callback<> faded;
    };

    Ref<Stage> stage() const;
    double scale() const;
    void enterStage();
    void leaveStage();
    void startFade(const Fade& fade);
    void stopFade();
    void stepFade();

    Ref<Node> m_displayObject;
    std::optional<QPointF> m_size;
    int m_hAlign, m_vAlign;
    double m_hMargin, m_vMargin;
    Callback<> m_rendered;
    Ref<Node> m_orientationObject;
    double m_scale = 1; // of the last layout
    QPointF m_offset;
    std::optional<Fade> m_fade;
    double m_time = 0; // of the fade's last step
    // Asked for while the node was off the stage.
    std::optional<QPointF> m_pendingOffset;
    std::optional<Fade> m_pendingFade;
};
