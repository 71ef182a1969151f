/*
 * Opens and closes popup views at the request of notifications, and keeps what surrounds them in
 * step. Opening chooses a layer and a layout, enters the view in the `PopupProxy` by commands and
 * only then adds it to the display; closing goes the other way. Both end by working out the
 * stadium, the cover and the shield anew from the popups that are open by then, so these updates
 * must come after the view and the proxy have changed. Mapped mediators are made here by the first
 * notification that needs them.
 */
#include "modules/popups/view/PopupMediator.h"

#include "common/gamedata/GameState.h"
#include "isoengine/IsoEngineDefines.h"
#include "modules/gui/GuiDefines.h"
#include "modules/main/GpuUi.h"
#include "modules/main/MainDefines.h"
#include "modules/popups/GpuPopupHelper.h"
#include "runtime/app/Application.h"
#include "runtime/gpu/Layer.h"

namespace {

bool isGpuView(const Ref<Node>& view) { return bool(view.as<gpu::Sprite>()); }

// A view that is no container holds nothing, so even a text that is itself the popup counts as
// outside.
bool isWithin(const Ref<Node>& view, const Ref<Node>& node)
{
    const auto container = view.as<Container>();
    return container && container->contains(node);
}

} // namespace

// The GPU container may not be there yet. Until `gpuPrepared` brings it, the stadium and the cover
// are left alone.
PopupMediator::PopupMediator(const Ref<PopupModule>& module)
    : Mediator(NAME, module)
    , m_module(module)
    , m_gpuContainer(module->container)
{
    hear(PopupDefines::INFO_OPEN_POPUP, { this, &PopupMediator::open });
    hear(PopupDefines::INFO_CLOSE_POPUP, { this, &PopupMediator::close });
    hear(GuiDefines::INFO_RESIZE, { this, &PopupMediator::resize });
    hear(MainDefines::INFO_GPU_PREPARED, { this, &PopupMediator::gpuPrepared });
    Application::get().stage().on(
        PointerEvent::WHEEL, this, &PopupMediator::keepWheel, { .priority = 1 }); // before the stadium
    // The context may exist already or come with the GPU display, so `gpuPrepared` makes the same
    // check.
    if (gpu::Layer::hasContext())
        GpuPopupHelper::init();
}

void PopupMediator::gpuPrepared(const Ref<GpuUi>& gpu)
{
    m_gpuContainer = gpu->overlayContainer;
    if (gpu::Layer::hasContext())
        GpuPopupHelper::init();
}

// Runs for each notification given to `mapMediator`. The new mediator gets the notification by
// hand, since it was registered only while that was already being delivered.
void PopupMediator::makePopupMediator(const Notification& notification)
{
    const auto& popup = m_popupMediators[notification.name];
    if (core()->hasMediator(popup.name))
        return; // it hears of it by itself
    const Ref<Mediator> mediator = popup.make();
    core()->registerMediator(mediator);
    mediator->handle(notification);
}

// Takes either the view itself or an object that carries it as `popupObject`. A view that is
// already open is left as it is.
void PopupMediator::open(const Value& popup, const QString& type)
{
    const auto named = readMember(popup, "popupObject").as<Node>();
    const auto view = named ? named : popup.as<Node>();
    if (find<PopupProxy>()->popupIsOpen(view))
        return;

    Container& layer = layerFor(view, type);
    // The key is a bare pointer. It stays valid because the layout holds a reference to the view
    // until `close` erases the entry.
    Ref<ILayout>& layout = m_layouts[view.get()];
    if (type == PopupDefines::FULLSCREEN || type == PopupDefines::POPUP_TYPE_TUTORIAL)
        layout = make<Fullscreen16to9PopupLayout>(view);
    else
        layout = make<CenterPopupLayout>(view);
    if (type == PopupDefines::POPUP_TYPE_TUTORIAL)
        m_tutorial = view;
    // Laid out before it is added, so that it never appears in its old size or place.
    layout->layout();
    send(PopupDefines::CMD_ADD_OPEN_POPUP_OBJECT, view);
    if (&layer == m_gpuContainer.get())
        openGpuPopup(); // a screen that closes on this isn't the last one any more
    send(PopupDefines::CMD_SET_CURRENT_POPUP_OBJECT, view);
    layer.add(view);
    // From here on the view must be on its layer: the cover counts the module's children, and the
    // shield looks at the parents of the popups.
    takeKeys(view);
    updateStadium();
    updateCover();
    updateShield();
    send(IsoEngineDefines::INFO_OVERLAY_OPENED);
}

/// What is typed isn't meant for a text that lies below the newest popup.
void PopupMediator::takeKeys(const Ref<Node>& view)
{
    Input& input = Application::get().input();
    const Ref<Node> text = input.focus();
    if (!text || isWithin(view, text))
        return;
    // Only one text is remembered. A popup that opens while nothing has the focus leaves the
    // earlier one in place.
    m_textBelow = text;
    input.setFocus(nullptr);
}

/// As soon as nothing lies above it any more.
void PopupMediator::giveKeysBack()
{
    Input& input = Application::get().input();
    if (const Ref<Node> text = input.focus(); text && text->stage())
        return;
    Ref<Node> text = m_textBelow.lock();
    if (text && !text->stage())
        text = nullptr; // it has closed, too
    const auto& popups = find<PopupProxy>()->openPopups();
    // Another popup still lies above the text. It stays remembered for a later close.
    if (text && !popups.empty() && !isWithin(popups.back(), text))
        return;
    // Without a text to return to, this also takes the focus from one that has left the stage.
    m_textBelow = {};
    input.setFocus(text);
}

// The stage is chosen before the kind of view is looked at, so `USE_STAGE` holds for GPU views,
// too. The last case also changes the order of the modules.
Container& PopupMediator::layerFor(const Ref<Node>& view, const QString& type)
{
    if (type == PopupDefines::USE_STAGE)
        return Application::get().stage();
    if (isGpuView(view))
        return *m_gpuContainer;
    if (const auto parent = m_module->parent())
        parent->add(m_module); // above the displays of all other modules
    return *m_module;
}

void PopupMediator::openGpuPopup()
{
    send(PopupDefines::CMD_TOGGLE_GPU_POPUP_OPEN, true);
    send(GuiDefines::INFO_FADE_OUT, 0);
    send(PopupDefines::INFO_GPU_POPUP_OPENED);
}

void PopupMediator::close(const Ref<Node>& view)
{
    view->removeFromParent(); // also one that others have opened, such as the welcome
    const auto proxy = find<PopupProxy>();
    if (!proxy->popupIsOpen(view))
        return;
    // Without a body, so that no popup is the current one.
    send(PopupDefines::CMD_SET_CURRENT_POPUP_OBJECT);
    send(PopupDefines::CMD_REMOVE_OPEN_POPUP_OBJECT, view);
    m_layouts.erase(view.get());
    // The view must be off the stage and out of the proxy by now, or its own text could get the
    // keys back.
    giveKeysBack();
    updateStadium();
    updateCover();
    updateShield();
    // While another GPU popup is open, neither the end of GPU popups is announced nor the
    // interface faded in.
    if (std::ranges::any_of(proxy->openPopups(), isGpuView))
        return;
    if (isGpuView(view))
        closeGpuPopup();
    if (GameState::isGameStateWithMenu())
        send(GuiDefines::INFO_FADE_IN);
}

void PopupMediator::closeGpuPopup()
{
    send(PopupDefines::CMD_TOGGLE_GPU_POPUP_OPEN, false);
    send(PopupDefines::INFO_GPU_POPUP_CLOSED);
}

/// Behind a page little of the stadium is seen, if anything.
void PopupMediator::updateStadium()
{
    if (!m_gpuContainer)
        return;
    // The strongest demand wins, whatever the order: one GPU view hides the stadium, and a page
    // can only turn `Moving` into `Still`. A page and then a GPU view give `Still`, then `Hidden`.
    auto stadium = GpuUi::Stadium::Moving;
    for (const auto& popup : find<PopupProxy>()->openPopups()) {
        const auto layout = m_layouts.find(popup.get());
        const bool isPage
            = layout != m_layouts.end() && layout->second->isPage() && popup != m_tutorial.lock();
        if (isGpuView(popup))
            stadium = GpuUi::Stadium::Hidden;
        else if (isPage && stadium == GpuUi::Stadium::Moving)
            stadium = GpuUi::Stadium::Still;
    }
    gpu::Layer::current()->root<GpuUi>()->showStadium(stadium);
}

/// Keeps the cover right below the topmost of the module's popups. Before there is anything to see behind
/// them, none is needed.
void PopupMediator::updateCover()
{
    if (!m_gpuContainer)
        return;
    const bool isCovered = bool(m_cover->parent());
    // The cover is a child of the module, too, and mustn't count as a popup.
    const int popups = m_module->size() - (isCovered ? 1 : 0);
    if (popups > 0) {
        if (!isCovered) {
            drawCover();
            m_frameRate.emplace();
        }
        // With two popups the cover goes to index 1: the lower popup is at 0, the topmost at 2. So
        // `childAt(popups)` is the topmost one. Over the tutorial's background the cover stays in
        // place but is transparent.
        m_module->insert(m_cover, popups - 1);
        m_cover->setAlpha(m_module->childAt(popups) == m_tutorial.lock() ? 0 : 1);
    } else if (isCovered) {
        m_cover->removeFromParent();
        m_frameRate.reset();
        if (const auto layer = gpu::Layer::current(); layer && !layer->isStarted())
            layer->start();
    }
}

/// What lies behind a page or a dialog doesn't zoom.
void PopupMediator::keepWheel(PointerEvent& event)
{
    if (!find<PopupProxy>()->openPopups().empty())
        event.stopImmediatePropagation();
}

void PopupMediator::onRemove()
{
    // The shield lies on the stage and not in the module, so it has to be taken off separately.
    m_shield->removeFromParent();
    Application::get().stage().off(this);
}

/// Taps beside a message that lies above everything reach nothing below it.
void PopupMediator::updateShield()
{
    Stage& stage = Application::get().stage();
    // Taken off first, so that the index below is found without it. The search runs from the
    // newest popup back and stops at the first that lies directly on the stage.
    m_shield->removeFromParent();
    const auto& popups = find<PopupProxy>()->openPopups();
    const auto top = std::find_if(
        popups.rbegin(), popups.rend(), [&](const auto& popup) { return popup->parent() == &stage; });
    if (top == popups.rend())
        return;
    drawCover();
    stage.insert(m_shield, stage.indexOf(*top));
}

// Both shapes are drawn anew in the present size of the stage, before they are shown and after
// each resize. The shield is filled with zero opacity: it has an area, but nothing of it is seen.
void PopupMediator::drawCover()
{
    const Stage& stage = Application::get().stage();
    const QRectF screen(0, 0, stage.stageWidth(), stage.stageHeight());
    m_cover->canvas().clear().fill(0x000000, 0.4).rectangle(screen);
    m_shield->canvas().clear().fill(0, 0).rectangle(screen);
}

void PopupMediator::resize()
{
    drawCover();
    for (const auto& [view, layout] : m_layouts)
        layout->layout();
    updateStadium();
}
