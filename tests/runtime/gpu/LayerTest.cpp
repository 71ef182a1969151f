/*
 * Drives a GPU layer through an application with its input and clock, and checks what the layer
 * shows, hears and animates. The fixture puts a red quad into the root; input given to the
 * application comes back as touch events that bubble up to the root, where they are noted as text.
 * Tests advance the clock by hand, which also gives the layer the later turn in which it makes its
 * root.
 */
#include "runtime/gpu/Layer.h"
#include "runtime/app/Application.h"
#include "runtime/display/Container.h"
#include "runtime/gpu/Animation.h"
#include "runtime/gpu/Button.h"
#include "runtime/text/TextField.h"
#include "runtime/time/Clock.h"
#include "support/Pictures.h"

#include <QRegularExpression>

#include <gtest/gtest.h>

using namespace gpu;
using namespace pictures;

namespace {

struct Root : Container {
    const Ref<Container> engine = make<Container>();
    Root() { add(engine); }
};

/// A layer below a stage of 100 x 100, with its root made.
class GpuLayer : public testing::Test {
protected:
    GpuLayer()
    {
        application.stage().resize({ 100, 100 });
        layer = make<Layer>(application, Class::of<Root>());
        Clock::get().advance(1);
        root = layer->root<Root>();
        quad = make<Quad>(50, 50, 0xFF0000);
        root->engine->add(quad);
        // Notes one line per event, with each finger and a letter for its phase: b began, m moved,
        // s stationary, e ended, c cancelled. "0s 1b" means that finger 1 went down while finger 0
        // rested. The letters must keep the order of the Phase values.
        root->on(TouchEvent::TOUCH, [this](TouchEvent& event) {
            QString line;
            for (const Touch& touch : event.touches)
                line += QString("%1%2 ").arg(touch.id).arg("bmsec"[int(touch.phase)]);
            heard << line.trimmed();
        });
    }
    ~GpuLayer() override { layer->dispose(); }

    // Declared ahead of the references and the layer, since they are initialised from it and
    // members are destroyed in reverse order.
    const Ref<Application> application_ = make<Application>();
    Application& application = *application_;
    Input& input = application.input();
    Ref<Layer> layer;
    Ref<Root> root;
    Ref<Quad> quad;
    QStringList heard;
};

} // namespace

TEST_F(GpuLayer, makesItsRootInALaterTurnAndGoesWithDisposal)
{
    EXPECT_EQ(Layer::current(), layer);
    const auto next = make<Layer>(application, Class::of<Root>());
    EXPECT_FALSE(Layer::hasContext());
    bool told = false;
    next->on(Layer::ROOT_CREATED, [&] { told = Layer::hasContext(); });
    Clock::get().advance(1);
    EXPECT_TRUE(told);
    EXPECT_FALSE(quad->stage()); // the one before it was disposed
    layer->start();
    EXPECT_EQ(Layer::current(), next);
    next->dispose();
    // Disposal may be repeated; the fixture's destructor does the same to the layer that is
    // already disposed here.
    next->dispose();
    EXPECT_FALSE(Layer::current());
}

TEST_F(GpuLayer, onlyWhatIsSeenChangesTheLookOfTheStage)
{
    const auto badge = make<Quad>(10, 10), hidden = make<Quad>(10, 10);
    const auto panel = make<Container>();
    panel->add(hidden);
    application.stage().add(panel);
    application.stage().add(badge);
    auto before = application.stage().appearance();
    // Stores the present look in before and compares the former one with it, so a deed is judged
    // against the state that the previous deed left.
    const auto isOther = [&] {
        return std::exchange(before, application.stage().appearance()) != application.stage().appearance();
    };
    // The order matters, as later rows build on earlier ones. Hidden moves unnoticed while panel
    // is invisible or has alpha 0, and quad does while its engine is invisible or the layer is
    // stopped. The badge lies on the application's own stage, so its move counts even then.
    const std::pair<std::function<void()>, bool> deeds[] {
        { [&] { badge->setX(5); }, true },
        { [&] { quad->setX(5); }, true },
        { [&] { panel->setVisible(false); }, true },
        { [&] { hidden->setX(5); }, false },
        { [&] { panel->setX(5); }, false },
        { [&] { panel->add(make<Quad>(10, 10)); }, false },
        { [&] { panel->setVisible(true); }, true },
        { [&] { panel->setAlpha(0); }, true },
        { [&] { hidden->setX(7); }, false },
        { [&] { root->engine->setVisible(false); }, true },
        { [&] { quad->setX(7); }, false },
        { [&] { root->engine->setVisible(true); }, true },
        { [&] { layer->stop(); }, true },
        { [&] { quad->setX(9); }, false },
        { [&] { badge->setX(9); }, true },
        { [&] { layer->start(); }, true },
    };
    int number = 0;
    for (const auto& [deed, isSeen] : deeds) {
        deed();
        EXPECT_EQ(isOther(), isSeen) << "deed " << number++;
    }
}

TEST_F(GpuLayer, liesBelowTheStageAndKeepsItsPictureWhileStopped)
{
    const auto cover = make<Quad>(100, 25, 0x0000FF);
    application.stage().add(cover);
    // Reads one column of pixels from top to bottom and shortens runs to one letter. The
    // expression drops the slashes between rows and a letter that the next row repeats, so 25
    // blue, 25 red and 50 empty rows become "br.".
    const auto shown = [&] {
        const QImage seen = painted(Ref<Node>(&application.stage()), { 100, 100 });
        return QString::fromStdString(letters(seen.copy(10, 0, 1, 100)))
            .remove(QRegularExpression("/|(.)(?=/\\1)"));
    };
    EXPECT_EQ(shown(), "br.");
    layer->stop();
    quad->setVisible(false);
    cover->setVisible(false);
    EXPECT_EQ(shown(), ".");
    layer->start();
    EXPECT_EQ(shown(), ".");
}

TEST_F(GpuLayer, tellsDevelopersHowFastItIs)
{
    layer->showStatistics();
    Clock::get().advance(2100);
    const auto shown = layer->stage().childAt(1).as<TextField>();
    EXPECT_EQ(shown->text(), QString("%1 fps").arg(Clock::get().frameRate()));
    EXPECT_NEAR(shown->y() + shown->height() / 2, 50, 1);
}

TEST_F(GpuLayer, touchesGoToWhatTheyBeganOnAndBubbleUp)
{
    QPointF local;
    quad->setPosition(10, 20);
    quad->on(TouchEvent::TOUCH, [&](TouchEvent& event) { local = event.touches.front().locationIn(*quad); });
    input.press({ 20, 30 });
    EXPECT_EQ(local, QPointF(10, 10));
    input.move({ 90, 90 });
    // The finger has left the quad, but the touch still goes to it: 90 - 10 = 80 and 90 - 20 = 70.
    EXPECT_EQ(local, QPointF(80, 70));
    input.press({ 30, 30 }, 1);
    input.move({ 31, 30 }, 1);
    input.release({ 90, 90 });
    input.release({ 31, 30 }, 1);
    // An event lists all fingers that are down, with s for the one that did nothing. Finger 0 is
    // listed once more when it ends and is then dropped, so the last line holds finger 1 alone.
    EXPECT_EQ(heard, QStringList({ "0b", "0m", "0s 1b", "0s 1m", "0e 1s", "1e" }));

    heard.clear();
    input.press({ 20, 30 });
    input.press({ 30, 30 }, 1);
    input.cancel(1);
    input.cancel(0);
    EXPECT_EQ(heard, QStringList({ "0b", "0s 1b", "0s 1c", "0c" }));
    EXPECT_EQ(local, QPointF(10, 10));
}

TEST_F(GpuLayer, ignoresTouchesThatItDidNotSeeBegin)
{
    const auto cover = make<Quad>(100, 100);
    application.stage().add(cover);
    cover->on(PointerEvent::MOUSE_DOWN, [](Event& event) { event.stopPropagation(); });
    cover->on(PointerEvent::MOUSE_UP, [](Event& event) { event.stopPropagation(); });
    input.press({ 20, 20 });
    input.move({ 21, 20 });
    input.release({ 21, 20 });
    EXPECT_EQ(heard, QStringList());

    cover->setVisible(false);
    input.press({ 20, 20 });
    // The cover shows up between press and release, so the layer misses the end of finger 0. The
    // next press must begin a fresh touch rather than go on with the stale one.
    cover->setVisible(true);
    input.release({ 20, 20 }); // swallowed
    cover->setVisible(false);
    input.press({ 20, 20 });
    layer->clearTouches();
    input.move({ 25, 20 });
    input.release({ 25, 20 });
    EXPECT_EQ(heard, QStringList({ "0b", "0b" }));
}

TEST_F(GpuLayer, anObjectRemovedUnderAFingerLeavesTheTouchToWhatIsThere)
{
    const auto below = make<Quad>(50, 50);
    root->insert(below, 0);
    int ended = 0;
    below->on(TouchEvent::TOUCH,
        [&](TouchEvent& event) { ended += event.touches[0].phase == Touch::Phase::Ended; });
    // The quad goes away during the press, so the release has to find a new target at that place,
    // which is below.
    quad->on(TouchEvent::TOUCH, [&] { quad->removeFromParent(); });
    input.press({ 20, 20 });
    input.release({ 20, 20 });
    EXPECT_EQ(ended, 1);
}

TEST_F(GpuLayer, stretchesItsStageIntoTheViewPort)
{
    layer->setViewPort({ 0, 0, 200, 50 });
    // The stage of 100 x 100 is stretched to 200 x 50, so x doubles and y halves; once the stage
    // has the size of the view port, both factors are 1.
    EXPECT_EQ(quad->toGlobal({ 50, 50 }), QPointF(100, 25));
    layer->stage().resize({ 200, 50 });
    EXPECT_EQ(quad->toGlobal({ 50, 50 }), QPointF(50, 50));
}

TEST_F(GpuLayer, animationsMoveOnlyOnItsClock)
{
    Animation::Frames frames;
    for (const char* color : { "r", "g", "b", "w" })
        frames.push_back(make<Texture>(fromLetters(color)));
    const auto animation = make<Animation>(frames, 10);
    const auto once = make<Animation>(frames, 10);
    once->setLooping(false);
    const auto idle = make<Animation>(frames, 10);
    layer->addAnimation(animation);
    layer->addAnimation(once);
    Clock::get().advance(250);
    EXPECT_EQ(animation->texture(), frames[2]);
    Clock::get().advance(300);
    // At 10 frames a second, 550 ms are 5 frames: the looping one is at 5 mod 4 = 1, the other
    // stays on its last, and idle was not added to the layer.
    EXPECT_EQ(animation->currentFrame(), 1);
    EXPECT_EQ(once->currentFrame(), 3);
    EXPECT_EQ(idle->currentFrame(), 0);

    animation->setFrames({ frames[3] });
    EXPECT_EQ(animation->texture(), frames[3]);
    layer->stop();
    // Once stood on frame 3 and now has a single frame, so its old position must not be used with
    // the new list.
    once->setFrames({ frames[0] });
    animation->dispose();
    Clock::get().advance(250);
    EXPECT_EQ(once->texture(), frames[0]);
}

TEST_F(GpuLayer, aButtonIsTriggeredWhenItIsLetGoOnIt)
{
    const auto up = make<Texture>(QImage(20, 20, QImage::Format_RGB32));
    const auto down = make<Texture>(QImage(20, 20, QImage::Format_RGB32));
    const auto button = make<Button>(up, down);
    root->add(button);
    int triggered = 0;
    root->on(Button::TRIGGERED, [&] { ++triggered; });
    input.press({ 10, 10 });
    EXPECT_EQ(button->texture(), down);
    input.release({ 15, 10 });
    EXPECT_EQ(button->texture(), up);
    EXPECT_EQ(triggered, 1);
    input.press({ 10, 10 });
    input.move({ 95, 10 });
    input.release({ 95, 10 });
    EXPECT_EQ(triggered, 1);
    input.press({ 10, 10 });
    input.cancel(Input::MOUSE);
    EXPECT_EQ(button->texture(), up);
    EXPECT_EQ(triggered, 1);
}
