/*
 * Drives tabs, a combo box and a slider both as a player does, with taps, presses and drags on a
 * stage, and as code does, with direct calls. The tab and combo box fixtures put their widget on
 * the stage and collect what its signals report, so that a test can tell who was notified of what.
 * Positions matter throughout: a tap reaches whatever lies at that point of the stage, so the
 * coordinates in the tests follow from where the parts were put.
 */
#include "common/ui/components/ComboBoxUi.h"
#include "common/ui/components/TabItemRenderer.h"
#include "common/ui/components/TabUi.h"
#include "runtime/clip/ClipLibrary.h"
#include "support/Texts.h"
#include "ui/components/Rows.h"
#include "ui/components/SliderUi.h"
#include "ui/components/layout/Rows.h"

#include <gtest/gtest.h>

namespace {

// Counts the plays instead of making a sound, so a test can see that one tap was heard exactly
// once.
struct Click : SoundPlayer {
    void play() override { ++played; }
    int played = 0;
};

struct WidgetsTest : testing::Test, OnStage {
    static Ref<Clip> clip(const QString& symbol) { return ClipLibrary::shared().make(symbol); }
};

// The strip's factory also keeps its renderers in made, in the order of making, so tests can reach
// a tab's clip by index. Its width callback looks up tabs only when it runs: the strip is built
// before tabs is assigned, and makeTabs may replace tabs later.
struct TabsTest : WidgetsTest {
    TabsTest()
    {
        makeTabs(-1);
        // The tap at y 112 in the first test counts on the strip lying here.
        strip->displayObject()->setY(100);
        stage.add(strip->displayObject());
        stage.add(container);
    }
    // A destructor's body runs before the members are destroyed, so whatever is called back during
    // the disposal still finds the fixture whole.
    ~TabsTest() override { strip->dispose(); }

    void makeTabs(double maximumWidth)
    {
        tabs = make<TabUi>(container, strip, sound, maximumWidth);
        tabs->tabChangeSignal.add([this](const QString& name) { opened << name; });
    }
    void addThree()
    {
        for (const QString name : { "squad", "market", "injured" })
            tabs->addTab(name, make<Container>());
    }
    QString texts() const
    {
        QStringList texts;
        // Renderers stay in made after their tab was removed, so those without a parent have to be
        // skipped.
        for (const auto& tab : made)
            if (tab->displayObject()->parent())
                texts << tab->displayObject().as<Clip>()->need<TextField>("label")->text();
        return texts.join(' ');
    }

    std::vector<Ref<TabItemRenderer>> made;
    Ref<Container> container = make<Container>();
    Ref<Click> sound = make<Click>();
    Ref<TabUi> tabs;
    Ref<ListUi> strip = make<ListUi>(
        make<Container>(),
        [this] {
            return made.emplace_back(make<TabItemRenderer>(clip("ShopTabButton"), true,
                [this](const QString& name) { return tabs->getTabWidth(name); }));
        },
        make<HLayout>(-1, -10));
    QStringList opened;
};

} // namespace

TEST_F(TabsTest, aTapOpensATab)
{
    addThree();
    const auto first = make<Container>();
    tabs->addTab("squad", first);
    tabs->openTab("squad");
    // A second tab of the same name is ignored: opening it shows the content given first, and this
    // one gets no parent.
    EXPECT_FALSE(first->parent()) << "the name was taken";
    EXPECT_EQ(texts(), "SQUAD MARKET INJURED");

    const auto& market = made[1]->displayObject();
    const QPointF middle(market->x() + 40, 112);
    // The second tap hits a tab that is open by then, so it neither signals nor plays again.
    // Opening from code makes no sound, which leaves one play for the whole test.
    tap(middle);
    tap(middle);
    tabs->openTab("market");
    tabs->openTab("unknown");
    EXPECT_EQ(opened, QStringList({ "squad", "market" }));
    EXPECT_EQ(sound->played, 1);
    EXPECT_EQ(container->size(), 1);
    EXPECT_EQ(market->parent()->children().back(), market) << "above its neighbours";
    // The last child is drawn on top, and a new tab must not take that place from the open one.
    tabs->addTab("loans", make<Container>());
    EXPECT_EQ(market->parent()->children().back(), market);
}

TEST_F(TabsTest, anotherTabTakesThePlaceOfTheOpenOne)
{
    addThree();
    tabs->openTab("squad");
    // When the open tab goes, a neighbour is opened: the following one for the first tab, the
    // preceding one for the last.
    tabs->removeTab("squad");
    EXPECT_EQ(tabs->currentTabName(), "market");
    tabs->openTab("injured");
    tabs->removeTab(tabs->currentTabName());
    EXPECT_EQ(tabs->currentTabName(), "market");
    tabs->removeTab(tabs->tabNames().front());
    EXPECT_TRUE(tabs->currentTabName().isNull());
    EXPECT_EQ(container->size(), 0);

    opened.clear();
    addThree();
    tabs->openTab("market");
    tabs->removeAllTabs();
    EXPECT_EQ(container->size(), 0);
    EXPECT_EQ(texts(), "");
    addThree();
    // The same name was open before everything was removed, and it still has to be signalled a
    // second time.
    tabs->openTab("market");
    EXPECT_EQ(opened, QStringList({ "market", "market" }));
}

TEST_F(TabsTest, labelsKeepToTheirShareOfTheStrip)
{
    makeTabs(300);
    for (const QString name : { "one", "two", "three" })
        tabs->addTab(name + " quite long name", make<Container>());
    // Three tabs share the 300, which gives 100 each. The clips below may be up to 2 wider than
    // that.
    EXPECT_EQ(tabs->getTabWidth("one"), 100);
    for (const auto& tab : made) {
        EXPECT_LE(tab->displayObject()->width(), 102);
        EXPECT_TRUE(tab->displayObject().as<Clip>()->need<TextField>("label")->text().endsWith("..."));
    }
    // Twenty more make 23 tabs with about 13 each, so nothing but the dots is left of the long
    // names.
    for (int i = 0; i < 20; ++i)
        tabs->addTab(QString::number(i), make<Container>());
    EXPECT_TRUE(texts().startsWith("... ... ..."));
}

TEST_F(TabsTest, contentsMayBeKeptFromTheContainersScale)
{
    container->setScale(2);
    // Opening has to work without a strip and a sound. With the last argument set, the content is
    // scaled against its container, 0.47 at a container scale of 2, while its position is left
    // alone.
    const auto unscaled = make<TabUi>(container, nullptr, nullptr, -1, true);
    const auto content = make<Container>();
    content->setPosition(7, 8);
    unscaled->addTab("one", content);
    unscaled->openTab("one");
    EXPECT_NEAR(content->scaleX(), 0.47, 1e-9);
    EXPECT_EQ(content->x(), 7);
}

namespace {

struct ComboBoxTest : WidgetsTest {
    ComboBoxTest()
    {
        stage.add(box->displayObject());
        box->selectSignal.add([this](const Value& option) { picked << option.toString(); });
        box->setData(numbers(10));
    }
    ~ComboBoxTest() override { box->dispose(); }
    bool isOpen() const { return skin->need("dropOut")->visible(); }

    Ref<Clip> skin = clip("ComboBox");
    Ref<ComboBoxUi> box = make<ComboBoxUi>(skin, [] { return make<Row>(200, 40); });
    QStringList picked;
};

} // namespace

TEST_F(ComboBoxTest, opensAndTakesAnOption)
{
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(box->selection(), 0);
    tap({ 100, 25 });
    EXPECT_TRUE(isOpen());
    // The list begins at y 58 and its rows are 40 high, so 100 further down lies in row 2, which
    // spans 80 to 120.
    tap({ 100, 58 + 100 });
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(box->selection(), 2);
    // Selecting from code gives no signal, hence picked still holds the tapped option alone.
    box->setSelection(5);
    EXPECT_EQ(picked, QStringList { "2" });
    // New data keeps the selected index as long as it exists: 5 fits among seven options but not
    // among three, where it falls back to 0.
    box->setData(numbers(7));
    EXPECT_EQ(box->selection(), 5);
    box->setData(numbers(3));
    EXPECT_EQ(box->selection(), 0);
}

TEST_F(ComboBoxTest, aPressElsewhereClosesIt)
{
    tap({ 100, 25 });
    // A drag of 150 within the list is no tap: it picks nothing and leaves the list open.
    drag({ 100, 58 + 200 }, { 100, 58 + 50 });
    EXPECT_TRUE(isOpen());
    tap({ 700, 500 });
    EXPECT_FALSE(isOpen());
    tap({ 100, 25 });
    tap({ 280, 25 });
    EXPECT_FALSE(isOpen());
    tap({ 100, 25 });
    skin->removeFromParent();
    EXPECT_FALSE(isOpen());
    EXPECT_TRUE(picked.isEmpty());
}

TEST_F(WidgetsTest, theSliderFollowsItsHandle)
{
    const auto track = clip("SliderTrack"), handle = clip("SliderHandle");
    for (const auto& part : { track, handle }) {
        part->setPosition(100, 50);
        stage.add(part);
    }
    const auto slider = make<SliderUi>(track, handle);
    std::vector<double> told;
    slider->changeSignal.add([&](double value) { told.push_back(value); });
    // The handle travels from 100 to 400, and the track's frame goes with it from the first to the
    // last. A value of 7 is held to 1, and setting values from code tells nobody.
    for (const auto& [value, x, frame] : { std::tuple { 1.0, 400, track->totalFrames() }, { 0.0, 100, 1 },
             { 7.0, 400, track->totalFrames() } }) {
        slider->setValue(value);
        EXPECT_EQ(handle->x(), x);
        EXPECT_EQ(track->currentFrame(), frame);
    }
    EXPECT_TRUE(told.empty());

    // A press on the track brings the handle there at once: (250 - 100) / 300 = 0.5, the first
    // value told.
    input.press({ 250, 50 });
    EXPECT_EQ(handle->x(), 250);
    Clock::get().advance(40);
    // Far beyond the left end the value stops at 0, and the handle keeps its y although the
    // pointer went down to 300.
    input.move({ -500, 300 });
    EXPECT_TRUE(slider->isDragged());
    input.release({ -500, 300 });
    EXPECT_EQ(slider->value(), 0);
    EXPECT_EQ(handle->y(), 50);
    const size_t count = told.size();
    Clock::get().advance(100);
    EXPECT_EQ(told.size(), count) << "it is let go";
    EXPECT_EQ(told.front(), 0.5);
    slider->dispose();
}
