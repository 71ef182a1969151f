#pragma once

#include "common/timer/SuperTimerProxy.h"
#include "isoengine/model/vo/IsoEngineObjectVO.h"
#include "modules/overlays/view/ui/AbstractItemInstanceOverlay.h"
#include "runtime/clip/Clip.h"
#include "runtime/core/Signal.h"
#include "runtime/gpu/TouchEvent.h"
#include "ui/gpu/FlashToGpuDisplayObject.h"

/// Shows that a building has something to collect, and whether it can hold no more.
class MetaIconOverlayUi : public AbstractItemInstanceOverlay {
public:
    /// Told of a tap, with the building.
    using SelectSignal = Signal<Ref<IsoEngineItemInstanceVO>>;

    /// The icon is named by its frame in the clip `Icons`, such as "standard_money". The building counts as
    /// full until it tells of its progress.
    MetaIconOverlayUi(const QString& icon, const Ref<IsoEngineItemInstanceVO>& itemInstance,
        const SelectSignal& selectSignal);

    /// No progress is a full storage.
    void setProgress(const Ref<SuperTimerProgressVO>& progress);

    void setPosition(QPointF point, double zoom = 1) override;
    void destruct() override;

private:
    void draw(bool isFull);
    void touched(gpu::TouchEvent& event);

    const Ref<FlashToGpuDisplayObject> m_picture; // of the clip, enlarged
    const Ref<Clip> m_clip;
    Ref<IsoEngineItemInstanceVO> m_itemInstance;
    SelectSignal m_selectSignal;
    bool m_isFull = true;
    double m_zoom = 1;
};
