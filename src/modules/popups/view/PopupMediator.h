#pragma once

#include "common/ui/HalfFrameRate.h"
#include "modules/popups/PopupModule.h"
#include "modules/popups/model/PopupProxy.h"
#include "modules/popups/view/ui/utils/PopupLayouts.h"
#include "runtime/display/Sprite.h"
#include "runtime/input/PointerEvent.h"
#include "runtime/mvc/Mediator.h"

class GpuUi;

/// The popup manager: puts views on the screen, lays them out and dims what lies behind them.
///
/// Features give it their popup mediators, which it makes when they are first needed. Such a mediator opens
/// its view with `PopupDefines::INFO_OPEN_POPUP`, puts its close function on the back key's stack, and
/// removes itself from the core when it has closed.
class PopupMediator : public Mediator {
public:
    static constexpr auto NAME = "PopupMediator";

    explicit PopupMediator(const Ref<PopupModule>& module);

    /// The notification makes the mediator, which must be interested in it, unless one is there.
    template <class M> void mapMediator(const QString& notification)
    {
        m_popupMediators[notification] = { M::NAME, [] { return make<M>(); } };
        core()->observe(notification, Core::Observer(this, &PopupMediator::makePopupMediator));
    }

protected:
    void onRemove() override;

private:
    struct PopupMediatorClass {
        QString name;
        std::function<Ref<Mediator>()> make;
    };

    void gpuPrepared(const Ref<GpuUi>& gpu);
    void makePopupMediator(const Notification&);
    void open(const Value& popup, const QString& type);
    void close(const Ref<Node>& view);
    void openGpuPopup();
    void closeGpuPopup();
    void takeKeys(const Ref<Node>& view);
    void giveKeysBack();
    Container& layerFor(const Ref<Node>& view, const QString& type);
    void updateStadium();
    void updateCover();
    void updateShield();
    void drawCover();
    void keepWheel(PointerEvent& event);
    void resize();

    Ref<PopupModule> m_module;
    Ref<gpu::Sprite> m_gpuContainer;
    std::map<QString, PopupMediatorClass> m_popupMediators; // by notification
    std::map<const Node*, Ref<ILayout>> m_layouts;
    Weak<Node> m_tutorial; // darkens the screen by itself
    Weak<Node> m_textBelow; // that had the keys when a popup opened above it
    const Ref<Shape> m_cover = make<Shape>();
    const Ref<Shape> m_shield = make<Shape>(); // unseen, below what lies on the stage itself
    std::optional<HalfFrameRate> m_frameRate; // while the cover is seen
};
