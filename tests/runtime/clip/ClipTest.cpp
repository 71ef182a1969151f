/*
 * Builds small SVG documents in memory, makes a clip from the symbol called It and checks what the
 * clip holds, paints, plays and reports as its frames change. The helpers wrap the markup in an
 * svg element and load it as test.svg, the name that the expected messages contain. Many tests
 * hold on to a child, move to another frame with goToAndStop and compare identity, order or
 * geometry before and after. The tests that need time to pass advance the shared Clock by hand
 * instead of waiting.
 */
#include "runtime/clip/ClipFixture.h"
#include "runtime/text/TextField.h"
#include "runtime/time/Clock.h"

#include <gtest/gtest.h>

namespace {

// The static reference keeps the newest library alive after the return. The next call puts another
// library in its place, so a result must not be used across two calls.
ClipLibrary& libraryOf(const QByteArray& content)
{
    static Ref<ClipLibrary> library;
    library = make<ClipLibrary>();
    library->addDocument("<svg xmlns='http://www.w3.org/2000/svg'>" + content + "</svg>", "test.svg");
    return *library;
}

Ref<Clip> makeClip(const QByteArray& content) { return libraryOf(content).make("It"); }

// A child whose name starts with "instance" is listed as a dash, so an expected list can state the
// place of unnamed shapes without their exact names.
QStringList names(const Clip& clip)
{
    QStringList all;
    for (const auto& child : clip.children())
        all << (child->name().startsWith("instance") ? "-" : child->name());
    return all;
}

} // namespace

TEST(Clip, keepsNamedChildrenOverAllFramesWithWhatTheProgramSet)
{
    // Frames 1 and 10 both draw a button and a label, in opposite order, while the eight frames
    // between them have neither. The test depends on that gap: the two children must come back
    // after being absent.
    const auto clip = makeClip(R"(<symbol id='It'>
        <g data-frame='1' data-label='small'>
            <rect width='50' height='40'/>
            <g data-name='button' transform='translate(10 30)'><rect width='20' height='5'/></g>
            <text data-name='label' data-box='0 0 50 20'>Hi</text>
        </g>
        <g data-frame='2-9'><circle r='10'/></g>
        <g data-frame='10' data-label='large'>
            <rect width='50' height='80'/>
            <text data-name='label' data-box='0 0 90 20'>Hi</text>
            <g data-name='button' transform='translate(10 70)'><rect width='20' height='5'/></g>
        </g>
    </symbol>)");
    const auto button = clip->need("button");
    const auto label = clip->need<TextField>("label");
    EXPECT_EQ(clip->totalFrames(), 10);
    EXPECT_EQ(clip->height(), 40);
    // The drawing puts the button at x 10 on both frames, but at y 30 and then y 70. Setting x
    // alone therefore shows, coordinate by coordinate, what a change of frame may overwrite.
    button->setX(25);
    button->setAlpha(0.5);
    label->setText("Changed");

    clip->goToAndStop(5);
    EXPECT_FALSE(clip->child("button"));
    // Only the circle of radius 10 around the origin is left, hence a box from -10 to 10 both
    // ways.
    EXPECT_EQ(clip->bounds(), QRectF(-10, -10, 20, 20));
    // Frame 5 has no label of its own, so the one from frame 1 still holds.
    EXPECT_EQ(clip->currentLabel(), "small");

    clip->goToAndStop("large");
    EXPECT_EQ(clip->child("button"), button);
    EXPECT_EQ(button->y(), 70); // moves with the drawing
    EXPECT_EQ(button->x(), 25); // which didn't change it here
    EXPECT_EQ(button->alpha(), 0.5);
    EXPECT_EQ(label->text(), "Changed");
    // The box grows from 50 to 90 with the drawing, although the text set by the program stays.
    EXPECT_EQ(label->width(), 90);
    EXPECT_EQ(clip->height(), 80);
    // The order is that of frame 10, where the label comes before the button.
    EXPECT_EQ(names(*clip), QStringList({ "-", "label", "button" }));

    // Labels are compared with regard to case, and a failed jump leaves the clip on the frame
    // where it was.
    EXPECT_EQ(messageOf([&] { clip->goToAndStop("Large"); }),
        "clip \"It\" in test.svg has no frame labelled \"Large\"");
    EXPECT_EQ(clip->currentFrame(), 10);
    // Numbers outside 1 to 10 are moved to the nearer end instead of being refused.
    clip->goToAndStop(-3);
    EXPECT_EQ(clip->currentFrame(), 1);
    clip->goToAndStop(11);
    EXPECT_EQ(clip->currentFrame(), 10);
}

TEST(Clip, keepsTheProgramsOwnChildrenInPlaceAndThoseThatItTookAway)
{
    // The elements a, b and c stand outside the frame groups and so belong to both frames. They
    // are drawn above what each frame brings.
    const auto clip = makeClip(R"(<symbol id='It'>
        <g data-frame='1'><rect width='50' height='40'/></g>
        <g data-frame='2'><rect width='50' height='80'/><rect data-name='new' width='5' height='5'/></g>
        <rect data-name='a' width='1' height='1'/>
        <rect data-name='b' width='1' height='1'/>
        <rect data-name='c' width='1' height='1'/>
    </symbol>)");
    const auto above = make<Container>();
    const auto between = make<Container>();
    above->setName("above");
    between->setName("between");
    clip->add(above);
    // Index 1 is just above the unnamed shape and just below a. Frame 2 brings one more child, and
    // "between" must still end up directly below a rather than at index 1.
    clip->insert(between, 1);
    clip->goToAndStop(2);
    EXPECT_EQ(names(*clip), QStringList({ "-", "new", "between", "a", "b", "c", "above" }));

    const auto taken = clip->child("a");
    clip->remove(taken);
    clip->swap(clip->child("b"), clip->child("c"));
    // Leaving frame 2 and coming back makes the clip arrange its children twice. Neither pass may
    // bring back a or undo the swap of b and c.
    clip->goToAndStop(1);
    clip->goToAndStop(2);
    EXPECT_EQ(names(*clip), QStringList({ "-", "new", "between", "c", "b", "above" }));
    // Once added again, the child must survive a change of frame as the very same object.
    clip->add(taken);
    clip->goToAndStop(1);
    EXPECT_EQ(clip->child("a"), taken);
}

TEST(Clip, isDrawnAnewOnAnotherFrameButStaysTheSameObject)
{
    // The row of frame 2 has a rectangle before its text, so txt moves from first to second place.
    // It has to be found again by its name inside row, not by its index.
    const auto clip = makeClip(R"(<symbol id='It'>
        <g data-frame='1'><rect data-name='sizePanel' width='50' height='40'/>
            <g data-name='row'><text data-name='txt' data-box='0 0 50 20'/></g></g>
        <g data-frame='2'><rect data-name='sizePanel' width='70' height='60'/>
            <g data-name='row'><rect width='9' height='9'/><text data-name='txt' data-box='0 0 60 20' fill='#ff0000'/></g></g>
    </symbol>)");
    const auto panel = clip->need("sizePanel");
    const auto text = clip->need<TextField>("row.txt");
    text->setText("7");
    clip->goToAndStop(2);
    EXPECT_EQ(clip->need("sizePanel"), panel);
    EXPECT_EQ(panel->width(), 70);
    EXPECT_EQ(clip->need<TextField>("row.txt"), text);
    // What the program set stays, while the colour, which it never touched, follows the drawing.
    EXPECT_EQ(text->text(), "7");
    EXPECT_EQ(text->textFormat().color, 0xFF0000u);
}

TEST(Clip, makesShapesAnewInPlaceOfKeepingThoseOfAllFrames)
{
    const auto clip = makeClip(R"(<symbol id='It' data-stop='true'>
        <g data-frame='1'><rect width='50' height='40'/></g>
        <g data-frame='2'><rect width='50' height='80'/></g>
    </symbol>)");
    // A weak reference doesn't keep the shape alive, so it turns empty once the clip lets go of
    // it. A Ref here would itself prevent what the test looks for.
    const Weak<Node> first = clip->childAt(0);
    clip->goToAndStop(2);
    EXPECT_FALSE(first);
    clip->goToAndStop(1);
    EXPECT_EQ(clip->height(), 40);
}

TEST(Clip, textsWrapTakeInputAndHaveShadowsAsDrawn)
{
    const auto clip = makeClip(R"(<symbol id='It'>
        <text data-name='wrapped' data-box='0 0 40 90' data-wrap='true'>one two three four</text>
        <text data-name='name' data-box='0 0 90 20' data-input='true'/>
        <g data-frame='1'><text data-name='price' data-box='0 50 90 20' fill='#ffffff' data-shadow='#ff0000 2'>1</text></g>
        <g data-frame='2'><text data-name='price' data-box='0 50 90 20' fill='#ffffff'>1</text></g></symbol>)");
    EXPECT_GT(clip->need<TextField>("wrapped")->lineCount(), 1);
    const auto name = clip->need<TextField>("name");
    EXPECT_FALSE(clip->need<TextField>("price")->takesFocus());
    name->typeText("Ajax");
    EXPECT_EQ(name->text(), "Ajax");

    // Counts the pixels whose red exceeds their green by more than 50. White letters have equal
    // channels and add nothing, so the count measures the red shadow alone.
    const auto redPixels = [&] {
        const QImage image = paint(*clip->need<TextField>("price"), 1, { 90, 80 });
        int red = 0;
        for (int y = 0; y < image.height(); ++y)
            for (int x = 0; x < image.width(); ++x)
                red += qRed(image.pixel(x, y)) > qGreen(image.pixel(x, y)) + 50;
        return red;
    };
    EXPECT_GT(redPixels(), 0);
    // Frame 2 draws the same text without a shadow, so the one from frame 1 must be taken off
    // again.
    clip->goToAndStop(2);
    EXPECT_EQ(redPixels(), 0);
}

TEST(Clip, playsByItselfAlsoDetachedAndHiddenUntilStopped)
{
    const auto clip = makeClip(R"(
        <symbol id='Ball' data-frames='3'><circle r='5'/></symbol>
        <symbol id='Still' data-frames='3' data-stop='true'><circle r='5'/></symbol>
        <symbol id='It'><use data-name='ball' href='#Ball'/><use data-name='still' href='#Still' data-hidden='true'/></symbol>)");
    const auto ball = clip->need("ball");
    const auto still = clip->need("still");
    EXPECT_FALSE(still->visible());
    // Neither hiding the ball nor leaving the whole clip without a parent may keep it from
    // playing.
    ball->setVisible(false);
    std::vector<int> frames;
    Clock::get().onFrame([&] { frames.push_back(ball->currentFrame()); });
    // Small steps make the loop independent of the frame rate; it ends when four frames have been
    // noted.
    while (frames.size() < 4)
        Clock::get().advance(1);
    Clock::get().endRun();
    // The ball starts on frame 1 and has already moved on when the listener first looks, hence 2,
    // then 3, then round to 1.
    EXPECT_EQ(frames, std::vector({ 2, 3, 1, 2 }));
    EXPECT_EQ(still->currentFrame(), 1);
    ball->stop();
    still->play();
    // This is the length of exactly one frame: the stopped ball stays on 2 and the other clip goes
    // from 1 to 2.
    Clock::get().advance(1000 / Clock::get().frameRate());
    EXPECT_EQ(ball->currentFrame(), 2);
    EXPECT_EQ(still->currentFrame(), 2);
}

TEST(Clip, startsOnTheFrameThatItsPlaceInTheDrawingNames)
{
    // Groups without frame numbers take the next free frame. So ball is frame 1, cup covers 2 to 4
    // and boots gets 5.
    const auto clip = makeClip(R"(
        <symbol id='Icon'><g data-label='ball'/><g data-frame='2-4' data-label='cup'><circle r='5'/></g><g data-label='boots'/></symbol>
        <symbol id='It'><use data-name='icon' href='#Icon' data-at='cup'/></symbol>)");
    // A label that covers several frames leads to the first of them, and the clip stands still
    // there.
    EXPECT_EQ(clip->need("icon")->currentFrame(), 2);
    EXPECT_FALSE(clip->need("icon")->isPlaying());
    clip->need("icon")->goToAndStop("boots");
    EXPECT_EQ(clip->need("icon")->currentFrame(), 5) << "the first one that is free";
}

TEST(Clip, letsAListenerJumpToAnotherFrame)
{
    const auto clip = makeClip(R"(<symbol id='It'>
        <g data-frame='1'><rect data-name='a' width='1' height='1'/></g>
        <g data-frame='2'><rect data-name='b' width='1' height='1'/><rect data-name='c' width='1' height='1'/></g>
        <g data-frame='3'><rect data-name='c' width='1' height='1'/><rect data-name='d' width='1' height='1'/></g>
    </symbol>)");
    // The clip keeps its listener, so a Ref captured in it would be a cycle that keeps the clip
    // alive for good.
    Clip* raw = clip.get();
    clip->on(Node::ADDED, [raw](Event& event) {
        // In frame 2, b comes before c, so the jump happens while that frame is still being put
        // together.
        if (event.target.as<Node>()->name() == "b")
            raw->goToAndStop(3);
    });
    clip->goToAndStop(2);
    EXPECT_EQ(clip->currentFrame(), 3);
    // The interrupted change to frame 2 must not go on after the inner one: b is gone and c is
    // there once.
    EXPECT_EQ(names(*clip), QStringList({ "c", "d" }));
}

TEST(Clip, namesWhatIsMissing)
{
    const auto clip = makeClip("<symbol id='It'><g data-name='header'><rect data-name='icon'/></g></symbol>");
    // While need throws with the path of the clip that was asked, child gives back an empty
    // reference. Asked on header, the message names It.header; asked from the top with a dotted
    // path, it names It and the whole path.
    EXPECT_EQ(messageOf([&] { clip->need("logo"); }), "clip \"It\" in test.svg has no child \"logo\"");
    EXPECT_EQ(messageOf([&] { clip->need("header")->need("logo"); }),
        "clip \"It.header\" in test.svg has no child \"logo\"");
    EXPECT_EQ(messageOf([&] { clip->need<TextField>("header.icon"); }),
        "clip \"It\" in test.svg: child \"header.icon\" is no TextField");
    // A child that the drawing named can't be given another name.
    EXPECT_THROW(clip->need("header")->setName("other"), ClipError);
    EXPECT_FALSE(clip->child("header.logo"));
    EXPECT_TRUE(clip->isInstanceOf("It"));
}

TEST(Clip, stretchesBetweenItsSlices)
{
    const auto clip = makeClip(R"(
        <symbol id='Panel' data-slice='10 10 10 10'>
            <rect width='30' height='30' fill='#0000ff'/>
            <rect width='10' height='10' fill='#ff0000'/><rect x='20' y='20' width='10' height='10' fill='#ff0000'/>
            <text data-name='txt' data-box='5 5 20 20'>a</text>
            <rect data-name='close' transform='translate(22 2)' width='6' height='6'/>
            <g data-name='icon' transform='translate(25 25)'><circle r='1'/></g>
        </symbol>
        <symbol id='It'><use data-name='panel' href='#Panel' x='5' y='5' width='80' height='60'/></symbol>)");
    const auto panel = clip->need("panel");
    // The drawing is 30 by 30 and placed at 80 by 60. Its borders of 10 keep their size, so the
    // middle takes up the additional 50 across and 30 down.
    EXPECT_EQ(clip->bounds(), QRectF(5, 5, 80, 60));
    // The text keeps its distance of 5 from every edge: 20 + 50 is 70 wide and 20 + 30 is 50 high.
    EXPECT_EQ(panel->child("txt")->bounds(panel.get()), QRectF(5, 5, 70, 50));
    // The icon lies in the right border, so it moves by the full 50, from 25 to 75.
    EXPECT_EQ(panel->child("icon")->x(), 75);
    panel->child("close")->setVisible(false);
    panel->child("icon")->setVisible(false);
    const QImage image = paint(*clip);
    const auto red = qRgb(255, 0, 0);
    const auto blue = qRgb(0, 0, 255);
    // With the panel at (5, 5), the upper left corner ends before x 15 and the lower right one
    // starts at (75, 55). The probes sit on both sides of these limits, and x 85 is the first
    // column outside.
    EXPECT_EQ(image.pixel(14, 14), red);
    EXPECT_EQ(image.pixel(15, 12), blue);
    EXPECT_EQ(image.pixel(74, 62), blue);
    EXPECT_EQ(image.pixel(75, 55), red);
    EXPECT_EQ(qAlpha(image.pixel(85, 60)), 0);

    // A width of 0 must not spoil later ones, as it would if the new width were worked out from
    // the current one. At 50 the icon stands at 25 + 20.
    panel->setWidth(0);
    panel->setWidth(50);
    EXPECT_EQ(panel->width(), 50);
    EXPECT_EQ(panel->scaleX(), 1);
    EXPECT_EQ(panel->child("icon")->x(), 45);
}

TEST(Clip, paintsShapesSharplyWithAllThatTheyReferTo)
{
    const auto clip = makeClip(R"(
        <defs><linearGradient id='shade'><stop stop-color='#00ff00'/><stop offset='1' stop-color='#00ff00'/></linearGradient>
            <clipPath id='left'><rect width='10' height='40'/></clipPath>
            <g id='bar'><rect width='20' height='5'/></g></defs>
        <symbol id='It' fill='url(#shade)'>
            <g transform='translate(-10 10)' clip-path='url(#left)'><rect width='20' height='10'/></g>
            <use href='#bar' y='30' fill='#ff0000'/>
            <g opacity='0.5'><rect x='-20' y='-20' width='10' height='10'/></g>
        </symbol>)");
    // The drawing reaches to -20 both ways; this shift brings all of it into the image, and the
    // lambda below adds the same 20.
    clip->setPosition(20, 20);
    for (const double scale : { 1.0, 2.0, 0.5 }) {
        Clock::get().advance(200);
        const QImage image = paint(*clip, scale, { 200, 200 });
        const auto at
            = [&](double x, double y) { return image.pixel(int((x + 20) * scale), int((y + 20) * scale)); };
        EXPECT_EQ(at(-10, 10), qRgb(0, 255, 0)) << scale;
        // The clip path moves with its group and covers x from -10 to 0, so the right half of the
        // rectangle is cut off.
        EXPECT_EQ(at(2, 12), 0u) << scale;
        EXPECT_EQ(at(0, 30), qRgb(255, 0, 0)) << scale;
        // Half of 255 is 127.5, rounded up.
        EXPECT_EQ(qAlpha(at(-20, -20)), 128) << scale;
        EXPECT_EQ(at(-10, -12), 0u) << scale;
    }
}

TEST(Clip, paintsWhatIsFarLongerThanAnyScreen)
{
    // The bar is far wider than the picture it is painted into, yet its visible start must come
    // out as usual.
    const auto clip = makeClip("<symbol id='It'><rect width='100000' height='20' fill='#ff0000'/></symbol>");
    EXPECT_EQ(paint(*clip).pixel(50, 8), qRgb(255, 0, 0));
}

TEST(Clip, takesThePointerWhereSomethingIsDrawnHoweverTransparent)
{
    const auto clip = makeClip(R"(<symbol id='It'>
        <circle cx='50' cy='50' r='50'/>
        <rect data-name='cover' x='100' width='50' height='50' fill-opacity='0'/>
        <rect data-name='frame' x='100' y='50' width='50' height='50' fill='none' stroke='#000000'/></symbol>)");
    // The unnamed circle isn't reported itself; the hit goes to the clip that holds it.
    EXPECT_EQ(clip->hitTest({ 50, 50 }), clip);
    // This point is inside the circle's box but about 64 from its centre, beyond the radius of 50.
    EXPECT_FALSE(clip->hitTest({ 5, 5 }));
    EXPECT_EQ(clip->hitTest({ 120, 20 }), clip->child("cover"));
    // Without a fill the inside of the frame lets the pointer through, unlike the cover, whose
    // fill is merely transparent.
    EXPECT_FALSE(clip->hitTest({ 120, 80 }));
}
