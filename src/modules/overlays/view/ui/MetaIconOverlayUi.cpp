/*
 * Shows an icon over a building as a GPU picture taken from a classic clip. A change of state
 * alters the clip first and then renews the picture from it. The clip is drawn enlarged and the
 * picture shrunk by the same factor, so every scale set here is the zoom divided by ENLARGEMENT.
 */
#include "modules/overlays/view/ui/MetaIconOverlayUi.h"

#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "ui/utils/TextFitting.h"

namespace {

/// Pictures are taken so much larger, so that they stay sharp when the camera comes close.
constexpr double ENLARGEMENT = 2;

void showState(Clip& clip, bool isFull)
{
    clip.goToAndStop(isFull ? clip.totalFrames() : 1);
    if (isFull)
        fitTextsize(*clip.need<TextField>("label"), _("storage full"));
}

Ref<FlashToGpuDisplayObject> takePicture(const QString& icon)
{
    const auto frame = make<Container>();
    const auto clip = ClipLibrary::shared().make("MetaIcon");
    clip->need("stateIcon")->goToAndStop(icon);
    showState(*clip, true);
    // The clip is scaled inside a frame, apart from the picture's own scale. The constructor finds
    // the clip again as the frame's first child.
    clip->setScale(ENLARGEMENT);
    frame->add(clip);
    const auto picture = make<FlashToGpuDisplayObject>(frame);
    picture->setScale(1 / ENLARGEMENT);
    return picture;
}

} // namespace

MetaIconOverlayUi::MetaIconOverlayUi(
    const QString& icon, const Ref<IsoEngineItemInstanceVO>& itemInstance, const SelectSignal& selectSignal)
    : AbstractItemInstanceOverlay(takePicture(icon))
    , m_picture(displayObject().as<FlashToGpuDisplayObject>())
    , m_clip(m_picture->viewComponent().as<Container>()->childAt(0).as<Clip>())
    , m_itemInstance(itemInstance)
    , m_selectSignal(selectSignal)
{
    // The base class has just made the view untouchable; this icon needs touches.
    m_picture->setTouchable(true);
    m_picture->on(gpu::TouchEvent::TOUCH, this, &MetaIconOverlayUi::touched);
}

void MetaIconOverlayUi::setProgress(const Ref<SuperTimerProgressVO>& progress)
{
    const bool isRunning
        = progress && progress->timeRemaining / (progress->endTime - progress->startTime) > 0;
    // Equal flags mean that the picture is outdated: full though the timer runs, or not full
    // though it doesn't. Without progress the storage counts as full.
    if (m_isFull == isRunning)
        draw(!isRunning);
}

void MetaIconOverlayUi::draw(bool isFull)
{
    m_isFull = isFull;
    showState(*m_clip, isFull);
    m_picture->update();
    // At zoom 1.5 the scale is 0.75, which shows the doubled picture at 1.5 times its normal size.
    m_picture->setScale(m_zoom / ENLARGEMENT);
}

void MetaIconOverlayUi::setPosition(QPointF point, double zoom)
{
    m_zoom = zoom;
    m_picture->setPosition(point.x(), point.y());
    m_picture->setScale(zoom / ENLARGEMENT);
}

void MetaIconOverlayUi::touched(gpu::TouchEvent& event)
{
    // Reacts when the finger lifts, and not at all once destruct() has dropped the item.
    if (m_itemInstance && event.touchesOn(*m_picture).front().phase == gpu::Touch::Phase::Ended)
        m_selectSignal.dispatch(m_itemInstance);
}

void MetaIconOverlayUi::destruct()
{
    m_itemInstance = nullptr;
    m_selectSignal = {};
    m_picture->dispose();
}
