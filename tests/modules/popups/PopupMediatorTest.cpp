/*
 * Drives the popup module through opening and closing messages and checks where a view goes, how
 * it is scaled, what is dimmed, hidden or frozen behind it, and who gets keys, taps and wheel. The
 * tests send INFO_OPEN_POPUP and INFO_CLOSE_POPUP with a view, then read the stage, the module's
 * children, the proxy or the journal. Those concerned with dimming or the GPU tree build on
 * GpuPopups, which adds a GPU layer to the shared fixture. told() hands out what was noted since
 * it was last asked, so the place of such a call matters.
 */
#include "modules/popups/view/PopupMediator.h"
#include "modules/main/GpuUi.h"
#include "modules/main/MainDefines.h"
#include "modules/popups/PopupsFixture.h"
#include "modules/popups/getPopupScale.h"
#include "runtime/display/Painting.h"
#include "runtime/gpu/Layer.h"
#include "runtime/gpu/Quad.h"
#include "runtime/text/TextField.h"
#include "runtime/time/Clock.h"

using namespace PopupDefines;

namespace {

// The drawing lies around the view's origin, so a view placed at the middle of the screen has its
// own middle there. It also gives the view its size.
template <class View = Sprite> Ref<View> makeView(double width = 800, double height = 600)
{
    const auto view = make<View>();
    const auto drawing = make<Shape>();
    drawing->canvas().fill(0).rectangle({ -width / 2, -height / 2, width, height });
    view->add(drawing);
    return view;
}

QPointF place(const Ref<Node>& view) { return { view->x(), view->y() }; }

/// With the tree that the GPU draws.
struct GpuPopups : Popups {
    // The base has already started the module when this runs, so the module can hear the message.
    // The root is handed over after one step of the clock, and gpu() relies on its being a GpuUi.
    GpuPopups()
    {
        layer = make<gpu::Layer>(Application::get(), Class::of<GpuUi>());
        Clock::get().advance(1);
        core->send(MainDefines::INFO_GPU_PREPARED, layer->root());
    }
    ~GpuPopups() override { layer->dispose(); }
    GpuUi& gpu() const { return *layer->root<GpuUi>(); }
    /// How many of the module's popups lie below what dims the screen; -1 if nothing does.
    int covered() const
    {
        // A popup counted here must not be a Shape itself, or it would be taken for the cover.
        // With a, cover and b as children the cover has index 1: one popup lies below it.
        const auto& shown = module->children();
        const auto cover
            = std::ranges::find_if(shown, [](const auto& node) { return bool(node.template as<Shape>()); });
        return cover == shown.end() ? -1 : int(cover - shown.begin());
    }

    Ref<gpu::Layer> layer;
};

/// Counts how often it is asked.
class QuestionMediator : public Mediator {
public:
    static constexpr auto NAME = "QuestionMediator";
    QuestionMediator()
        : Mediator(NAME)
    {
        ++made;
        hear("ask", [] { ++asked; });
    }
    static inline int made = 0, asked = 0;
};

} // namespace

TEST_F(Popups, aMediatorIsMadeWhenItIsFirstNeeded)
{
    QuestionMediator::made = QuestionMediator::asked = 0;
    core->mediator<PopupMediator>()->mapMediator<QuestionMediator>("ask");
    core->send("ask");
    core->send("ask");
    EXPECT_EQ(QuestionMediator::made, 1);
    EXPECT_EQ(QuestionMediator::asked, 2);
    // The mapping outlives the mediator. The next "ask" makes a second one, which also hears the
    // message it was made for, so asked goes from 2 to 3.
    core->removeMediator(QuestionMediator::NAME);
    core->send("ask");
    EXPECT_EQ(QuestionMediator::made, 2);
    EXPECT_EQ(QuestionMediator::asked, 3);
}

TEST_F(Popups, viewsAreFittedToTheScreen)
{
    const auto centred = makeView();
    const auto fullscreen = makeView();
    const auto withPanel = makeView(3000, 3000);
    const auto panel = makeView(400, 300);
    panel->setName("sizePanel");
    withPanel->add(panel);
    resize(1280, 720);
    core->send(INFO_OPEN_POPUP, centred, WITH_RAYS);
    core->send(INFO_OPEN_POPUP, fullscreen, FULLSCREEN);
    core->send(
        INFO_OPEN_POPUP, make<Dict>(std::initializer_list<Dict::Entry> { { "popupObject", withPanel } }));
    // The tighter side decides, less 5%: min(1280 / 800, 720 / 600) * 0.95 = 1.14. For withPanel
    // the child named sizePanel counts, not the 3000 by 3000 around it: min(3.2, 2.4) * 0.95 =
    // 2.28.
    EXPECT_DOUBLE_EQ(centred->scaleX(), 1.14);
    EXPECT_EQ(place(centred), QPointF(640, 360));
    // The numbers fit a page of 2730 by 1536, not the view's 800 by 600: 720 / 1536 = 0.46875 and
    // (1280 - 2730 * 0.46875) / 2 = 0.15625. At 1024 by 768 the factor is 0.5, and x is (1024 -
    // 1365) / 2 = -170.5.
    EXPECT_EQ(fullscreen->scaleX(), 0.46875);
    EXPECT_DOUBLE_EQ(fullscreen->x(), 0.15625);
    EXPECT_DOUBLE_EQ(withPanel->scaleX(), 2.28);

    resize(1024, 768);
    EXPECT_DOUBLE_EQ(centred->scaleX(), 0.95 * 1024 / 800);
    EXPECT_EQ(place(fullscreen), QPointF(-170.5, 0));
    // The heights 1401 and 1400 lie on either side of a step, as do 401 and 400, where the scale
    // goes up again from 0.7 to 0.95.
    for (const auto& [height, scale] :
        { std::pair { 1401, 2.0 }, { 1400, 1.4 }, { 851, 1.2 }, { 701, 1.0 }, { 401, 0.7 }, { 400, 0.95 } })
        EXPECT_EQ(getPopupScale(0, height), scale);
}

TEST_F(GpuPopups, theScreenIsDimmedBehindTheTopmostPopup)
{
    const auto a = makeView(), b = makeView(), onStage = makeView();
    // This one becomes a child of the stage, not of the module, so nothing is dimmed for it, and
    // it stays open throughout.
    core->send(INFO_OPEN_POPUP, onStage, USE_STAGE);
    EXPECT_EQ(onStage->parent(), &stage);
    EXPECT_EQ(covered(), -1);
    core->send(INFO_OPEN_POPUP, a);
    EXPECT_EQ(covered(), 0);
    EXPECT_EQ(Clock::get().frameRate(), 30);
    EXPECT_EQ(stage.children().back(), module) << "above the displays of other modules";
    core->send(INFO_OPEN_POPUP, b);
    EXPECT_EQ(covered(), 1);
    core->send(INFO_CLOSE_POPUP, a);
    EXPECT_EQ(covered(), 0);
    // Stopped by hand, so that the last check shows that closing b starts the layer again.
    layer->stop();
    core->send(INFO_CLOSE_POPUP, b);
    EXPECT_EQ(covered(), -1);
    EXPECT_EQ(Clock::get().frameRate(), 60);
    EXPECT_TRUE(layer->isStarted());
}

TEST_F(Popups, tapsAndTheWheelBesideAMessageReachNothing)
{
    // Nothing is drawn on the message, so it can't be its own area that keeps (1, 1) from the
    // shape below.
    const auto below = make<Shape>(), message = make<Shape>();
    below->canvas().fill(0).rectangle({ 0, 0, 5000, 5000 });
    stage.add(below);
    int turns = 0; // that would zoom the stadium
    stage.on(PointerEvent::WHEEL, { below.get(), [&] { ++turns; } });
    core->send(INFO_OPEN_POPUP, message, USE_STAGE);
    EXPECT_NE(stage.hitTest({ 1, 1 }), below);
    Application::get().input().turnWheel({ 1, 1 }, 1);
    EXPECT_EQ(turns, 0);
    core->send(INFO_CLOSE_POPUP, message);
    EXPECT_EQ(stage.hitTest({ 1, 1 }), below);
    Application::get().input().turnWheel({ 1, 1 }, 1);
    EXPECT_EQ(turns, 1);
}

TEST_F(GpuPopups, theStadiumIsHiddenWhileAGpuPopupIsOpen)
{
    const auto proxy = core->proxy<PopupProxy>();
    const auto a = makeView<gpu::Sprite>(), b = makeView<gpu::Sprite>();
    listen({ INFO_GPU_POPUP_OPENED, INFO_GPU_POPUP_CLOSED, GuiDefines::INFO_FADE_IN,
        GuiDefines::INFO_FADE_OUT });
    core->send(INFO_OPEN_POPUP, a, FULLSCREEN);
    core->send(INFO_OPEN_POPUP, b, FULLSCREEN);
    EXPECT_EQ(told(), "INFO_FADE_OUT 0, INFO_GPU_POPUP_OPENED, INFO_FADE_OUT 0, INFO_GPU_POPUP_OPENED");
    EXPECT_EQ(a->parent(), gpu().overlayContainer);
    core->send(INFO_CLOSE_POPUP, a);
    // The second close of a must not count against b, which is still open and keeps the stadium
    // hidden.
    core->send(INFO_CLOSE_POPUP, a);
    EXPECT_TRUE(proxy->gpuPopupIsOpen);
    EXPECT_FALSE(gpu().isoEngineContainer->visible());
    EXPECT_EQ(told(), "");
    core->send(INFO_CLOSE_POPUP, b);
    EXPECT_FALSE(proxy->gpuPopupIsOpen);
    EXPECT_TRUE(gpu().isoEngineContainer->visible());
    EXPECT_EQ(told(), "INFO_GPU_POPUP_CLOSED, INFO_FADE_IN");
}

TEST_F(GpuPopups, theStadiumStandsStillBehindAPage)
{
    const auto page = makeView(2, 2), question = makeView();
    const auto fan = make<gpu::Quad>(30, 30, 0xFF0000);
    gpu().isoEngineContainer->add(fan);
    const auto isRed = [&](int x) {
        return qRed(paintToImage(stage, { 1366, 768 }, Qt::black).pixel(x, 5)) > 100;
    };
    /// Whether a step to the right is seen.
    const auto moves = [&] {
        // The fan is 30 wide and moves by 50, so its old and new places don't overlap: from 0 it
        // goes to 50, and pixel 55 is red only if the new place was painted.
        const int from = int(fan->x());
        fan->setX(from + 50);
        return isRed(from + 55);
    };
    core->send(INFO_OPEN_POPUP, question);
    EXPECT_TRUE(moves());
    core->send(INFO_OPEN_POPUP, page, FULLSCREEN);
    EXPECT_TRUE(isRed(int(fan->x()) + 5));
    const auto before = stage.appearance();
    EXPECT_FALSE(moves());
    EXPECT_EQ(stage.appearance(), before) << "no reason to paint anew";
    core->send(INFO_CLOSE_POPUP, page);
    EXPECT_TRUE(moves());
    core->send(INFO_OPEN_POPUP, page, POPUP_TYPE_TUTORIAL);
    EXPECT_TRUE(moves()) << "a tutorial points at it";
}

TEST_F(Popups, takeTheKeysFromWhatLiesBelowAndGiveThemBack)
{
    const auto field = make<TextField>();
    const auto form = make<Container>();
    form->add(field);
    field->setInput(true);
    Input& input = Application::get().input();
    const auto type = [&](const QString& text) {
        input.type(text);
        return field->text();
    };
    input.setFocus(field);
    core->send(INFO_OPEN_POPUP, form);
    EXPECT_EQ(type("a"), "a") << "its own";
    const auto message = makeView(), question = makeView();
    // One popup goes to the stage and one to the module; the keys are held back until both are
    // closed.
    core->send(INFO_OPEN_POPUP, message, USE_STAGE);
    core->send(INFO_OPEN_POPUP, question);
    EXPECT_EQ(type("zz"), "a");
    core->send(INFO_CLOSE_POPUP, question);
    EXPECT_EQ(type("zz"), "a") << "one is still above it";
    core->send(INFO_CLOSE_POPUP, message);
    EXPECT_EQ(type("b"), "ab");
    core->send(INFO_CLOSE_POPUP, form);
    EXPECT_FALSE(input.focus());
}

TEST_F(GpuPopups, aScreenMayCloseWhenTheNextOneOpens)
{
    const auto first = makeView();
    const auto next = makeView<gpu::Sprite>();
    core->send(INFO_OPEN_POPUP, first, FULLSCREEN);
    // This close arrives while the send that opens next is still running. One screen follows the
    // other, so neither a closed GPU popup nor a fade-in may be told.
    core->observe(INFO_GPU_POPUP_OPENED, [&] { core->send(INFO_CLOSE_POPUP, first); });
    listen({ INFO_GPU_POPUP_CLOSED, GuiDefines::INFO_FADE_IN });
    core->send(INFO_OPEN_POPUP, next, FULLSCREEN);
    EXPECT_EQ(told(), "");
    EXPECT_EQ(next->parent(), gpu().overlayContainer);
    EXPECT_FALSE(gpu().isoEngineContainer->visible());
}

TEST_F(Popups, onlyOpenPopupsAreClosedAndOnlyOnce)
{
    const auto proxy = core->proxy<PopupProxy>();
    const auto view = makeView();
    core->send(INFO_OPEN_POPUP, view);
    listen({ GuiDefines::INFO_FADE_IN, MainDefines::CMD_SPLICE_RETURN_BTN_SIGNAL });
    core->send(INFO_OPEN_POPUP, view);
    EXPECT_EQ(told(), "") << "the newest back handler may be that of a dialog above it";
    EXPECT_EQ(proxy->currentPopupObject(), view);
    // Even with the view already off its parent, closing has to clear the proxy and tell
    // INFO_FADE_IN, once for both closes.
    view->removeFromParent();
    core->send(INFO_CLOSE_POPUP, view);
    EXPECT_FALSE(proxy->popupIsOpen(view));
    EXPECT_FALSE(proxy->currentPopupObject());
    core->send(INFO_CLOSE_POPUP, view);
    EXPECT_EQ(told(), "INFO_FADE_IN");

    const auto welcome = makeView(); // which others put on the stage
    stage.add(welcome);
    core->send(INFO_CLOSE_POPUP, welcome);
    EXPECT_FALSE(welcome->parent());
}
