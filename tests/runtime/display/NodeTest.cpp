/*
 * Checks the display tree: sizes and transforms, stage events, hits, painting order, frames,
 * disposal, and errors thrown by listeners or while painting. Block is a node of 10 by 20, from
 * which the expected numbers follow. Tweens, frames and late error reports are driven by advancing
 * the shared Clock. Where colours matter, a tree is painted into one or two pixels that are read
 * as letters.
 */
#include "runtime/app/Errors.h"
#include "runtime/display/Sprite.h"
#include "runtime/display/Stage.h"
#include "runtime/time/Clock.h"
#include "runtime/time/Tween.h"
#include "support/Pictures.h"

#include <QPainter>

#include <gtest/gtest.h>

namespace {

struct Block : Node {
    QRectF ownBounds() const override { return { 0, 0, 10, 20 }; }
    void drawSelf(QPainter& painter) const override { painter.fillRect(ownBounds(), Qt::red); }
};

} // namespace

TEST(Node, widthIsMeasuredInTheParentAndWorksAgainAfterZero)
{
    const auto parent = make<Container>();
    const auto block = make<Block>();
    parent->add(block);
    block->setWidth(0);
    EXPECT_EQ(parent->width(), 0);
    // The present width is 0 and can't serve as a divisor, so the scale has to come from the
    // block's own width: 30 / 10 = 3.
    block->setWidth(30);
    EXPECT_EQ(block->scaleX(), 3);
    // After a quarter turn the height of 20 lies along the parent's x axis, and the scaled width
    // of 30 points down.
    block->setRotation(M_PI / 2);
    EXPECT_NEAR(parent->width(), 20, 1e-9);
    EXPECT_NEAR(block->toGlobal({ 10, 0 }).y(), 30, 1e-9);
    // A width that is no number becomes scale 0, so it doesn't spread into the transform.
    block->setWidth(NAN);
    EXPECT_EQ(block->scaleX(), 0);
}

TEST(Node, takesAnyTransformAndGivesItBack)
{
    // A turn with skew, a mirror and a plain skew. A node may split these into other parts than
    // expected, so what counts is where a point ends up: the first takes (3, 4) to (7, 21).
    for (const QTransform& t :
        { QTransform(2, 1, -1, 3, 5, 6), QTransform(-1, 0, 0, 1, 0, 0), QTransform(1, 0, 0.5, 1, 0, 0) }) {
        const auto block = make<Block>();
        block->setTransform(t);
        const QPointF way = block->transform().map(QPointF(3, 4)) - t.map(QPointF(3, 4));
        EXPECT_NEAR(way.manhattanLength(), 0, 1e-9);
    }
}

TEST(Container, tellsTheSubtreeOfTheStage)
{
    const auto stage = make<Stage>();
    const auto box = make<Container>();
    const auto block = make<Block>();
    box->add(block);
    QStringList events;
    block->on(Node::ADDED_TO_STAGE, [&] { events << "on"; });
    // The block must still know its stage while it hears that it is leaving, hence "leaving" and
    // not "gone".
    block->on(Node::REMOVED_FROM_STAGE, [&] { events << (block->stage() ? "leaving" : "gone"); });
    // The event is sent to the box and rises to the stage. It comes before the block below hears
    // that it is on the stage.
    stage->on(Node::ADDED, [&](Event& event) { events << "added " + event.target.as<Node>()->name(); });
    stage->add(box);
    box->removeFromParent();
    EXPECT_EQ(events, QStringList({ "added " + box->name(), "on", "leaving" }));
    // The box has already left, and removing a node that is no child is an error, as is adding a
    // container to itself.
    EXPECT_THROW(stage->remove(box), ArgumentError);
    EXPECT_THROW(box->add(box), ArgumentError);
}

TEST(Container, theTopmostVisibleNodeIsHit)
{
    const auto box = make<Container>();
    const auto below = make<Block>(), above = make<Block>();
    box->add(below);
    box->add(above);
    // Full transparency doesn't keep a node from being hit; being invisible or closed to the
    // pointer does, as shown below.
    above->setAlpha(0);
    EXPECT_EQ(box->hitTest({ 5, 5 }), above);
    // The left edge belongs to the node and the right one doesn't, so two nodes side by side never
    // share a point.
    EXPECT_EQ(box->hitTest({ 0, 5 }), above);
    EXPECT_FALSE(box->hitTest({ 10, 5 })); // a neighbour's
    above->setVisible(false);
    EXPECT_EQ(box->hitTest({ 5, 5 }), below);
    below->setPointerEnabled(false);
    EXPECT_FALSE(box->hitTest({ 5, 5 }));
}

TEST(Tween, movesNodesByTheirMembers)
{
    const auto block = make<Block>();
    // The duration is in seconds and the clock counts milliseconds, so after 300 the tween is over
    // and has its exact end values. The width goes through the scale: 5 / 10 = 0.5.
    Tween::to(block, 0.2, { { "x", 40 }, { "width", 5 } });
    Clock::get().advance(300);
    EXPECT_EQ(block->x(), 40);
    EXPECT_EQ(block->scaleX(), 0.5);
}

TEST(Node, hearsOfEveryFrameWhetherItIsShownOrNot)
{
    const auto stage = make<Stage>();
    const auto shown = make<Block>(), detached = make<Block>();
    stage->add(shown);
    shown->setVisible(false);
    int ofShown = 0, ofDetached = 0;
    shown->on(Node::ENTER_FRAME, [&] { ++ofShown; });
    detached->on(Node::ENTER_FRAME, [&] { ++ofDetached; });
    Clock::get().advance(100);
    const int both = ofShown;
    EXPECT_GT(both, 0);
    EXPECT_EQ(ofDetached, both);

    // A stopped stage holds back the frames of its own nodes; the detached one goes on counting.
    stage->setRunning(false);
    Clock::get().advance(100);
    EXPECT_EQ(ofShown, both);
    EXPECT_GT(ofDetached, both);

    // The stage runs again, so it is the disposal that keeps the count where it is.
    stage->setRunning(true);
    shown->dispose();
    Clock::get().advance(100);
    EXPECT_EQ(ofShown, both);
}

TEST(Container, paintsManyChildrenAsItPaintsFew)
{
    const auto parent = make<Container>();
    for (int i = 0; i < 200; ++i) {
        const auto child = make<Sprite>();
        // The children share one pixel, so the last visible one decides its colour: blue at 60
        // covers red at 50. Each step below changes visibility or order after a painting, and the
        // next painting has to notice.
        child->canvas().fill(i == 50 ? 0xFF0000 : 0x0000FF).rectangle({ 0, 0, 1, 1 });
        child->setVisible(i == 50 || i == 60);
        parent->add(child);
    }
    const auto seen = [&] { return pictures::letters(pictures::painted(parent, { 1, 1 })); };
    const Ref<Node> red = parent->childAt(50), blue = parent->childAt(60);
    EXPECT_EQ(seen(), "b");
    blue->setVisible(false);
    EXPECT_EQ(seen(), "r");
    blue->setVisible(true);
    EXPECT_EQ(seen(), "b");
    // Adding a child that is already there moves it to the end, above the blue one.
    parent->add(red);
    EXPECT_EQ(seen(), "r");
    parent->remove(red);
    parent->remove(blue);
    EXPECT_EQ(seen(), ".");
}

TEST(Container, disposingEndsItsChildrenAndLeavesItUsable)
{
    const auto box = make<Container>();
    const auto block = make<Block>();
    box->add(block);
    // Disposing the box must take away the listeners of its children too, or the dispatch below
    // would fail the test. A second disposal does no harm.
    block->on("told", [] { FAIL(); });
    box->dispose();
    box->dispose();
    block->dispatch("told");
    EXPECT_FALSE(block->parent());
    box->add(block);
    EXPECT_EQ(box->size(), 1);
}

TEST(Container, removesAllWhateverTheirListenersThrow)
{
    const auto box = make<Container>();
    for (int i = 0; i < 3; ++i) {
        const auto block = make<Block>();
        // Each removal throws, yet the loop over the children must go on to the end before the
        // error reaches the caller.
        block->on(Node::REMOVED, [] { throw Error("on purpose"); });
        box->add(block);
    }
    EXPECT_THROW(box->removeAll(), Error);
    EXPECT_EQ(box->size(), 0);
}

TEST(Container, whatCantBePaintedIsToldOfLaterAndTheRestIsSeen)
{
    struct Broken : Block {
        void drawSelf(QPainter&) const override { throw Error("on purpose"); }
    };
    const auto broken = make<Broken>();
    // The error strikes while the painter is clipped to the first pixel. If that clip stayed
    // behind, the block painted next would miss the second pixel and the result wouldn't be "rr".
    broken->setClipRect(QRectF(0, 0, 1, 1));
    const auto inner = make<Container>();
    const auto outer = make<Container>();
    inner->add(broken);
    outer->add(inner);
    outer->add(make<Block>());
    QStringList errors;
    // The report arrives with the clock, after painting has ended.
    onUncaughtError([&](UncaughtError& error) {
        error.preventDefault();
        errors << error.message;
    });
    EXPECT_EQ(pictures::letters(pictures::painted(outer, { 2, 1 })), "rr");
    EXPECT_TRUE(errors.isEmpty()) << "whoever shows it changes what is being painted";
    Clock::get().advance(1);
    EXPECT_EQ(errors, QStringList("on purpose"));
    // The handler is shared by the whole program and refers to a local list, so it has to go
    // before the test returns.
    onUncaughtError({});
}
