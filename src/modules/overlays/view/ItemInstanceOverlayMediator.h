#pragma once

#include "isoengine/model/vo/IsoEngineObjectVO.h"
#include "modules/overlays/view/ui/AbstractItemInstanceOverlay.h"
#include "runtime/display/Sprite.h"
#include "runtime/gpu/Sprite.h"
#include "runtime/mvc/Mediator.h"

class IsoEngineObjectNotificationVO;

/// Keeps overlays of one kind over their objects, whatever the camera and the objects do.
class ItemInstanceOverlayMediator : public Mediator {
public:
    /// Without a GPU container it takes classic overlays only.
    ItemInstanceOverlayMediator(
        const QString& name, const Ref<Container>& container, const Ref<gpu::Sprite>& gpuContainer = {});

    /// In place of the object's earlier one. While one that blocks is shown, nothing below the module can be
    /// touched. Without a grid it isn't taken.
    void addOverlay(const Ref<IsoEngineObjectVO>& object, const Ref<AbstractItemInstanceOverlay>& overlay,
        bool blockInteraction = false, bool keepInsideScreen = false);
    void removeOverlay(const Ref<IsoEngineObjectVO>& object, bool destruct = true);
    /// None if the object has none.
    Ref<AbstractItemInstanceOverlay> getOverlay(const Ref<IsoEngineObjectVO>& object) const;
    void clear();
    void hide() { setVisible(false); }
    void show() { setVisible(true); }

private:
    struct Entry {
        Ref<IsoEngineObjectVO> object;
        Ref<AbstractItemInstanceOverlay> overlay;
        bool blocks = false;
    };

    void setVisible(bool visible);
    void place(const Entry& entry, bool keepInsideScreen = false) const;
    void placeAll() const;
    void updateCover();
    void drawCover();
    void resize();
    void objectRemoved(const Ref<IsoEngineObjectNotificationVO>& removal);

    const Ref<Container> m_container;
    const Ref<gpu::Sprite> m_gpuContainer;
    const Ref<Shape> m_cover = make<Shape>(); // takes the input while an overlay blocks
    std::map<const IsoEngineObjectVO*, Entry> m_overlays;
};
