/*
 * Drives selection behaviours through a real list on a stage and through renderers made by hand.
 * In the fixture the list's factory records each new row in made, taps go in as pointer input, and
 * the behaviour answers by marking rows and dispatching signals. The tests compare two traces:
 * marks() for the state of the rows and told for what was signalled. The behaviour is set before
 * the data.
 */
#include "common/ui/behaviors/Selection.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/display/Filters.h"
#include "support/Texts.h"
#include "ui/components/ListUi.h"
#include "ui/components/Rows.h"
#include "ui/components/layout/Columns.h"

#include <gtest/gtest.h>

namespace {

struct MarkedRow : Row, ISelectable {
    void setSelected(bool selected) override { isSelected = selected; }
    bool isSelected = false;
    Signal<Ref<IRenderer>> visitSignal;
    Ref<MarkedRow> inner() const { return held; }
    Ref<MarkedRow> held;
};

/// Rows of 50, one below the other, that show 0, 1, 2...
struct SelectionTest : testing::Test, OnStage {
    SelectionTest() { stage.add(list->displayObject()); }
    ~SelectionTest() override { list->dispose(); }

    void show(int count, const Ref<IBehavior>& behavior)
    {
        list->setBehaviors({ behavior });
        list->setData(numbers(count));
    }
    void tapRow(int index) { tap({ 50, index * 50.0 + 25 }); }
    // One character for each row the factory ever made, in the order of making. Rows left without
    // an item count too, so the text doesn't get shorter when the data does.
    QString marks() const
    {
        QString text;
        for (const auto& row : made)
            text += row->isSelected ? 'x' : '.';
        return text;
    }

    // Declared ahead of list and so destroyed after it, since the factory below writes into it.
    // The factory returns a copy of the new reference, which stays valid when the vector grows.
    std::vector<Ref<MarkedRow>> made;
    Ref<ListUi> list = make<ListUi>(
        make<Container>(), [this] { return made.emplace_back(make<MarkedRow>()); }, make<VLayout>());
    QStringList told;
    const std::function<void(const Value&)> tell = [this](const Value& item) { told << item.toString(); };
};

} // namespace

// The second tap on row 2 gives it up and still dispatches its item, hence 2 is told twice.
TEST_F(SelectionTest, oneItemIsChosenAndGivenUpAgain)
{
    const auto choice = make<ChoiceSelectionBehavior>();
    choice->selectSignal.add(tell);
    show(3, choice);
    tapRow(1);
    EXPECT_EQ(marks(), ".x.");
    tapRow(2);
    EXPECT_EQ(marks(), "..x");
    tapRow(2);
    EXPECT_EQ(marks(), "...");
    EXPECT_TRUE(choice->selection().empty());
    EXPECT_EQ(told, QStringList({ "1", "2", "2" }));
}

// The third argument keeps the choice from being given up. The repeated tap is signalled all the
// same, so two calls are counted.
TEST_F(SelectionTest, aForcedChoiceStays)
{
    const auto choice = make<ChoiceSelectionBehavior>(false, false, true);
    choice->selectSignal.add(tell);
    show(3, choice);
    tapRow(1);
    tapRow(1);
    EXPECT_EQ(marks(), ".x.");
    EXPECT_EQ(told.size(), 2);
}

// With several choices allowed, a tap counted twice would choose a row and give it up at once.
// Three taps must give three signals.
TEST_F(SelectionTest, aFingersTapCountsOnce)
{
    input.setMode(Input::Mode::Touch);
    const auto choice = make<ChoiceSelectionBehavior>(true);
    choice->selectSignal.add(tell);
    show(3, choice);
    tapRow(0);
    tapRow(2);
    EXPECT_EQ(marks(), "x.x");
    tapRow(0);
    EXPECT_EQ(marks(), "..x");
    EXPECT_EQ(told.size(), 3);
}

TEST_F(SelectionTest, whatDoesNotMeetTheConditionCannotBeChosen)
{
    const auto choice = make<ui::ChoiceSelectionBehavior>(ui::ChoiceSelectionBehavior::SINGLE_SELECT, false,
        false, QStringList { PointerEvent::MOUSE_DOWN }, [](const Value& item) { return !(item == 1); });
    choice->selectSignal.add(tell);
    show(3, choice);
    tapRow(1);
    // Here the press alone chooses, so the marks are checked before the release. y = 125 is the
    // middle of row 2.
    input.press({ 50, 125 });
    EXPECT_EQ(marks(), "..x");
    EXPECT_EQ(told, QStringList { "2" });
    input.release({ 50, 125 });
}

TEST_F(SelectionTest, aPreviewTakesThePlaceOfTheChoice)
{
    const auto choice = make<ChoiceSelectionBehavior>(false, true);
    show(3, choice);
    choice->setSelection({ 0 });
    input.move({ 50, 75 });
    EXPECT_EQ(marks(), ".x.");
    // Setting the unchanged selection again is enough to drop the preview that the pointer left on
    // row 1.
    choice->setSelection(choice->selection());
    EXPECT_EQ(marks(), "x..");
}

// The selection is held by item, not by row, and may be set before there are rows. Item 2 is
// marked in row 2 at first, in row 0 once the data is 2, 1, 0, and nowhere in 0, 1.
TEST_F(SelectionTest, marksFollowTheDataWhenRowsAreUsedAgain)
{
    const auto highlight = make<HighlightBehavior>();
    const auto choice = make<ChoiceSelectionBehavior>();
    highlight->setSelection({ 2 });
    choice->setSelection({ 2 });
    for (const Ref<IBehavior>& behavior : { Ref<IBehavior>(highlight), Ref<IBehavior>(choice) }) {
        show(4, behavior);
        EXPECT_EQ(marks(), "..x.");
        list->setData(make<List<>>(std::initializer_list<Value> { 2, 1, 0 }));
        EXPECT_EQ(marks(), "x...");
        list->setData(numbers(2));
        EXPECT_EQ(marks(), "....");
    }
}

TEST(SelectionMarks, aClipShowsItsFramesAndAllElseGetsDarker)
{
    const auto library = make<ClipLibrary>();
    library->addDocument(R"(<svg xmlns="http://www.w3.org/2000/svg"><symbol id="Row">
        <g data-frame="1" data-label="_default"/><g data-frame="2" data-label="_active"/></symbol></svg>)",
        "rows.svg");
    const auto clip = library->make("Row");
    const auto highlight = make<HighlightBehavior>();
    // Both renderers show item 1, so one selection marks both: the clip through its _active label,
    // the container, which has no labels, through brightness 0.8.
    const auto rows = { make<AbstractRenderer>(clip), make<AbstractRenderer>(make<Container>()) };
    for (const auto& row : rows) {
        row->setData(1);
        highlight->applyTo(row);
    }
    highlight->setSelection({ 1 });
    EXPECT_EQ(clip->currentLabel(), "_active");
    const Node& other = *std::rbegin(rows)->get()->displayObject();
    EXPECT_EQ(other.colorTransform(), ColorTransform::brightness(0.8));
    highlight->setSelection({});
    EXPECT_EQ(clip->currentLabel(), "_default");
    EXPECT_EQ(other.colorTransform(), ColorTransform());
}

TEST_F(SelectionTest, passesOnAllThatRenderersOfSeveralClassesTell)
{
    struct ItemCard : Row {
        Signal<Value, bool> selectSignal;
    };
    struct PackageCard : Row {
        Signal<Value> selectSignal;
    };
    struct Cell : Row {
        Ref<IRenderer> card;
    };
    const auto item = make<ItemCard>();
    const auto package = make<PackageCard>();
    // The path goes from the cell to its card, then to whichever of the two signals the card's
    // class has. A signal with one argument is passed on with null as the second, and a cell
    // without a card is accepted.
    const auto cards
        = make<SelectionSignalBehavior>(&Cell::card, &ItemCard::selectSignal, &PackageCard::selectSignal);
    cards->selectSignal.add([this](const Value& card, const Value& isStored) {
        told << card.toString() + " " + isStored.toString();
    });
    std::vector<Ref<Cell>> cells;
    for (const Ref<IRenderer>& card : { Ref<IRenderer>(item), Ref<IRenderer>(package), Ref<IRenderer>() }) {
        cells.push_back(make<Cell>());
        cells.back()->card = card;
        cards->applyTo(cells.back());
    }
    item->selectSignal.dispatch("statue", true);
    package->selectSignal.dispatch("contracts");
    EXPECT_EQ(told, QStringList({ "statue true", "contracts null" }));
}

TEST_F(SelectionTest, passesOnWhatRenderersTell)
{
    const auto visits = make<SelectionSignalBehavior>(&MarkedRow::visitSignal);
    visits->selectSignal.add(tell);
    show(2, visits);
    made[1]->visitSignal.dispatch(made[1]);
    EXPECT_EQ(told, QStringList { "1" }) << "a sender stands for its item";

    const auto inner = make<SelectionSignalBehavior>(&MarkedRow::inner, &MarkedRow::visitSignal);
    inner->selectSignal.add(tell);
    const auto before = made[0]->held = make<MarkedRow>();
    show(2, inner);
    made[0]->held = make<MarkedRow>();
    // New data makes the behaviour follow the path again: it lets go of the old inner row, which
    // before keeps alive, and listens to the new one.
    list->setData(make<List<>>(std::initializer_list<Value> { 5 }));
    before->visitSignal.dispatch({});
    made[1]->visitSignal.dispatch({});
    EXPECT_EQ(told.size(), 1) << "nobody listens there any longer";
    // The inner row was given no item itself; what is told is 5, the item of the list row around
    // it.
    made[0]->held->visitSignal.dispatch(made[0]->held);
    EXPECT_EQ(told, QStringList({ "1", "5" }));
    list->setData({});
    made[0]->held->visitSignal.dispatch({});
    EXPECT_EQ(told.size(), 2);
}
