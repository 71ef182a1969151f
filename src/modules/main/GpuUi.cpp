/*
 * Stacks the moving stadium, its still picture and the overlays, and switches between the first
 * two. The still picture is painted from the hidden sprite and held until it is forgotten.
 */
#include "modules/main/GpuUi.h"

#include "runtime/display/HeldPicture.h"

/// Looks as the stadium did when it was hidden.
class GpuUi::StillStadium : public Node {
public:
    explicit StillStadium(const Ref<gpu::Sprite>& stadium)
        : m_stadium(stadium)
    {
    }
    void forget() { m_picture.forget(); }

protected:
    void drawContent(QPainter& painter, const QTransform& global, double alpha) const override
    {
        m_picture.show(painter, alpha, [&](QPainter& holding) {
            holding.setRenderHint(QPainter::SmoothPixmapTransform);
            // Called directly, since the sprite itself is invisible while this node is shown.
            m_stadium->paintContent(holding, global);
        });
    }

private:
    const Ref<gpu::Sprite> m_stadium;
    HeldPicture m_picture;
};

GpuUi::GpuUi()
    : m_still(make<StillStadium>(isoEngineContainer))
{
    m_still->setVisible(false);
    // Added from back to front, which keeps the popups above both stadiums.
    for (const Ref<Node>& part :
        { Ref<Node>(isoEngineContainer), Ref<Node>(m_still), Ref<Node>(overlayContainer) })
        add(part);
}

void GpuUi::showStadium(Stadium how)
{
    isoEngineContainer->setVisible(how == Stadium::Moving);
    m_still->setVisible(how == Stadium::Still);
    // Going from Still to Still keeps the picture; the other states drop it, so the next Still
    // paints anew.
    if (how != Stadium::Still)
        m_still->forget();
}
