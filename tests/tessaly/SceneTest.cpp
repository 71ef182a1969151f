/*
 * Tests how isometric objects get their place on the screen, their events, their drawing order and
 * their bounds. The tests with a scene put objects into it, change them and call render(), because
 * places, MOVE and RESIZE events and the order of the children are brought up to date there and
 * not at the change itself. Each test builds its own objects. What is shared is the run counter of
 * CountingRenderer, which is set to zero before each use.
 */
#include "support/Texts.h"
#include "tessaly/display/IsoGroup.h"
#include "tessaly/display/IsoPrimitive.h"
#include "tessaly/display/IsoScene.h"
#include "tessaly/display/IsoSprite.h"
#include "tessaly/display/SceneLayoutRenderers.h"
#include "tessaly/events/IsoEvent.h"

#include <random>

using testing::ElementsAre;

namespace {

Ref<IsoSprite> box(double x, double y, double z, double width, double length, double height)
{
    const auto sprite = make<IsoSprite>();
    sprite->setSize(width, length, height);
    sprite->moveTo(x, y, z);
    return sprite;
}

/// Counts how often it is asked.
class CountingRenderer : public ISceneRenderer {
public:
    // Static because the scene is handed the class and not an object, so the test has no instance
    // it could ask.
    static inline int runs = 0;
    void renderScene(IsoContainer&) override { ++runs; }
};

} // namespace

TEST(IsoDisplayObject, standsWhereItsPlaceIsSeen)
{
    struct Case {
        Pt place;
        bool precise;
        QPointF seen;
    };
    // On the screen x is x - y, and y is (x + y) / 2 - z: 100, 50, 20 gives 50 and 75 - 20 = 55.
    // Without precise values the place is rounded first and the result once more: 2.5 and -2.5
    // become 3 and -2, which gives 5 and 0.5, and 0.5 goes up to 1.
    const Case cases[] = {
        { { 100, 50, 0 }, false, { 50, 75 } }, { { 100, 50, 20 }, false, { 50, 55 } },
        { { 1, 0, 0 }, false, { 1, 1 } }, { { -1, 0, 0 }, false, { -1, 0 } },
        { { 1, 0, 0 }, true, { 1, 0.5 } }, { { 2.5, -2.5, 0 }, false, { 5, 1 } }, // halves go up: 3 and -2
    };
    const auto scene = make<IsoScene>();
    for (const auto& [place, precise, seen] : cases) {
        const auto sprite = make<IsoSprite>();
        sprite->usePreciseValues = precise;
        sprite->moveTo(place.x, place.y, place.z);
        scene->addChild(sprite);
        scene->render();
        EXPECT_EQ(QPointF(sprite->container()->x(), sprite->container()->y()), seen) << place.toString();
    }
}

TEST(IsoDisplayObject, tellsOfItsChangesOnceUntilTheyAreRendered)
{
    const auto scene = make<IsoScene>();
    const auto sprite = make<IsoSprite>();
    scene->addChild(sprite);
    // Uses up the invalidation that comes from adding, so that the listeners below hear of later
    // changes alone.
    scene->render();

    QStringList told;
    const EventDispatcher::Listener tell([&](Event& event) { told << event.type; });
    sprite->on(IsoEvent::INVALIDATE, tell);
    for (const auto* type : { IsoEvent::MOVE, IsoEvent::RESIZE })
        scene->container()->on(type, tell);
    sprite->moveTo(50, 50, 0);
    sprite->setSize(-50, 50, 10);
    EXPECT_THAT(told, ElementsAre(IsoEvent::INVALIDATE));
    // A size loses its sign.
    EXPECT_EQ(sprite->width(), 50);
    scene->render();
    // 50.4 is rounded to the 50 that is already set, so no second INVALIDATE joins the list.
    sprite->setX(50.4);
    EXPECT_THAT(told, ElementsAre(IsoEvent::INVALIDATE, IsoEvent::MOVE, IsoEvent::RESIZE));
}

TEST(IsoContainer, keepsItsDisplayInStepWithItsChildren)
{
    const auto left = make<IsoContainer>(), right = make<IsoContainer>();
    const auto a = make<IsoContainer>(), b = make<IsoContainer>(), c = make<IsoContainer>();
    QStringList told;
    for (const auto& parent : { left, right })
        for (const auto* type : { IsoEvent::CHILD_ADDED, IsoEvent::CHILD_REMOVED })
            parent->on(type, [&](Event& event) { told << event.type; });
    const auto shown = [](const Ref<IsoContainer>& parent) { return parent->container()->children(); };

    left->addChild(a);
    left->addChild(b);
    left->addChildAt(c, 0);
    EXPECT_THAT(shown(left), ElementsAre(c->container(), a->container(), b->container()));
    // An index past the end means the last place, here 2.
    left->setChildIndex(c, 99);
    EXPECT_THAT(shown(left), ElementsAre(a->container(), b->container(), c->container()));
    EXPECT_EQ(c->depth(), 2);

    told.clear();
    // A child has one parent. Adding it elsewhere takes it out of the old one first, hence the
    // order of the two events.
    right->addChild(a);
    EXPECT_THAT(told, ElementsAre(IsoEvent::CHILD_REMOVED, IsoEvent::CHILD_ADDED));
    EXPECT_THAT(shown(left), ElementsAre(b->container(), c->container()));

    b->setIncludeInLayout(false);
    // Leaving the layout takes effect when rendering: b loses its place in the display, but it is
    // still a child and can be found by its id.
    left->render();
    EXPECT_THAT(shown(left), ElementsAre(c->container()));
    EXPECT_EQ(left->getChildByID(b->id()), b);
    b->setId("roof");
    EXPECT_EQ(left->removeChildByID("roof"), b);
    EXPECT_FALSE(left->removeChild(a));

    // By now a belongs to right, so left has no index of it to change.
    EXPECT_THROW(left->setChildIndex(a, 0), ArgumentError);
    EXPECT_THROW(left->addChild(make<iso::Node>()), ArgumentError);
    EXPECT_THROW(make<IsoScene>()->addChild(make<IsoContainer>()), ArgumentError);
}

TEST(EventDispatcherProxy, hearsTheDisplayTreeForAsLongAsSomebodyListens)
{
    const auto node = make<IsoContainer>();
    int first = 0, second = 0;
    const EventDispatcher::Listener one([&] { ++first; }), other([&] { ++second; });
    node->on(::Node::ENTER_FRAME, one);
    node->on(::Node::ENTER_FRAME, other);
    node->container()->dispatch(::Node::ENTER_FRAME);
    // The proxy must go on forwarding for the listener that is left: first stays at 1 while second
    // reaches 2.
    node->off(::Node::ENTER_FRAME, one);
    node->container()->dispatch(::Node::ENTER_FRAME);
    EXPECT_EQ(first, 1);
    EXPECT_EQ(second, 2);
}

TEST(IsoScene, drawsWhatStandsFurtherBackFirst)
{
    const auto scene = make<IsoScene>();
    const auto back = box(0, 0, 0, 50, 50, 50), right = box(50, 0, 0, 50, 50, 50),
               left = box(0, 50, 0, 50, 50, 50);
    // It ends at height 0, so no box that begins there counts as behind it, while it lies behind
    // all three of them.
    const auto ground = box(0, 0, 0, 100, 100, 0);
    for (const auto& sprite : { left, right, back, ground })
        scene->addChild(sprite);
    scene->render();
    // left and right meet at one edge and neither is behind the other, so they keep the order in
    // which they were added.
    EXPECT_THAT(scene->children(), ElementsAre(ground, back, left, right));
    EXPECT_THAT(scene->container()->children(),
        ElementsAre(ground->container(), back->container(), left->container(), right->container()));

    back->moveTo(50, 50, 0);
    scene->render();
    EXPECT_THAT(scene->children(), ElementsAre(ground, left, right, back));
}

TEST(IsoScene, sortsOnlyWhenSomethingHasChanged)
{
    const auto scene = make<IsoScene>();
    scene->setLayoutRenderer(&Class::of<CountingRenderer>());
    const auto sprite = box(0, 0, 0, 50, 50, 50);
    // Renders twice after the change, so a count of 1 also shows that the second pass found
    // nothing to sort.
    const auto runsAfter = [&](const std::function<void()>& change) {
        CountingRenderer::runs = 0;
        change();
        scene->render();
        scene->render();
        return CountingRenderer::runs;
    };
    EXPECT_EQ(runsAfter([&] { scene->addChild(sprite); }), 1);
    EXPECT_EQ(runsAfter([&] { sprite->setX(50); }), 1);
    EXPECT_EQ(runsAfter([&] { sprite->setX(50); }), 0);
    EXPECT_EQ(runsAfter([&] { scene->removeChild(sprite); }), 1);
}

/// The rule as it is told: before an object is drawn, all behind it that aren't drawn yet are, one after
/// another.
TEST(DefaultSceneLayoutRenderer, keepsItsRuleForAnyBoxes)
{
    std::mt19937 random(7);
    for (const int count : { 0, 1, 63, 64, 65, 300 }) {
        DefaultSceneLayoutRenderer::Boxes boxes;
        for (int axis = 0; axis < 3; ++axis)
            for (int i = 0; i < count; ++i) {
                // Few places and lengths from 0 to 3 make boxes overlap, touch or have no extent,
                // and also lie behind each other in both directions.
                const int begin = int(random() % 20) - 10;
                boxes.begin[axis].push_back(begin);
                boxes.end[axis].push_back(begin + int(random() % 4));
            }
        std::vector<int> expected;
        std::vector<bool> reached(count);
        // A box is marked before its search and written down after it, so circles come to an end.
        // If box 0 spans 0 to 3 and box 1 spans 1 to 3 on each axis, both are behind each other: 0
        // asks for 1, 1 finds 0 already reached, and the order is 1, 0.
        const std::function<void(int)> draw = [&](int box) {
            if (reached[box])
                return;
            reached[box] = true;
            for (int other = 0; other < count; ++other)
                if (other != box && boxes.begin[0][other] < boxes.end[0][box]
                    && boxes.begin[1][other] < boxes.end[1][box] && boxes.begin[2][other] < boxes.end[2][box])
                    draw(other);
            expected.push_back(box);
        };
        for (int box = 0; box < count; ++box)
            draw(box);
        EXPECT_EQ(DefaultSceneLayoutRenderer::drawingOrder(boxes), expected) << count << " boxes";
    }
}

TEST(IsoGroup, isAsLargeAsWhatItHoldsUnlessToldOtherwise)
{
    const auto group = make<IsoGroup>();
    group->moveTo(100, 0, 0);
    group->addChild(box(0, 0, 0, 50, 50, 20));
    group->addChild(box(50, 0, 0, 50, 100, 10));
    EXPECT_EQ(group->isoBounds(), (IBounds { 100, 200, 0, 100, 0, 20 }));
    group->setSize(50, 50, 50);
    EXPECT_EQ(group->isoBounds(), (IBounds { 100, 150, 0, 50, 0, 50 }));
    // One size that is not a number makes the group measure its children again on all axes, not
    // just in height: the centre is that of 100 to 200, 0 to 100 and 0 to 20.
    group->setHeight(std::numeric_limits<double>::quiet_NaN());
    EXPECT_EQ(group->isoBounds().centerPt(), Pt(150, 50, 10));
}

TEST(IsoBox, mustHaveABodyWhenItIsRendered)
{
    const auto scene = make<IsoScene>();
    const auto box = make<IsoBox>();
    scene->addChild(box);
    scene->render();
    EXPECT_EQ(box->isoBounds(), (IBounds { 0, 25, 0, 25, 0, 25 }));
    EXPECT_FALSE(box->isInvalidated());

    box->setFill(make<SolidColorFill>(0xFF0000, 1));
    EXPECT_TRUE(box->isInvalidated());
    EXPECT_EQ(box->clone().as<IsoBox>()->fills(), box->fills());
    // A box without extent is accepted here and refused when it is rendered.
    box->setSize(0, 0, 0);
    EXPECT_THROW(scene->render(), ArgumentError);
}
