/*
 * Drives a text field as a player would, through pointer, keys, typed text and wheel, and checks
 * the text, selection, scroll position and painted caret that result. The fixture puts the field
 * on a stage, and Input sends what it is given to whatever has the focus there. Typed text
 * therefore needs a tap into the field or setFocus() first. Double clicks and the blinking caret
 * depend on the shared Clock, which the cases advance by hand.
 */
#include "runtime/display/Painting.h"
#include "runtime/text/TextField.h"
#include "runtime/time/Clock.h"
#include "support/Texts.h"

#include <gtest/gtest.h>

namespace {

/// A field for names below a stage, in which "Ajax" is written.
struct TextEditorTest : testing::Test {
    void SetUp() override
    {
        stage->add(field);
        field->setPosition(50, 50);
        field->setDefaultFormat({ .size = 20 });
        field->setText("Ajax");
        field->setInput(true);
        field->on(TextField::CHANGE, [this] { ++changes; });
    }
    void press(int code, bool shift = false, bool control = false)
    {
        KeyEvent key(KeyEvent::KEY_DOWN, code, 0);
        key.shift = shift;
        key.control = control;
        input->key(key);
    }
    // A point from which a tap puts the caret in front of the character. It lies one unit right of
    // the left edge, so nearer to that edge than to the next character, and is given in stage
    // coordinates, as Input takes them. The character must exist, since its box is taken
    // unchecked.
    QPointF before(int character) const
    {
        const QRectF box = *field->characterBox(character);
        return field->toGlobal({ box.left() + 1, box.center().y() });
    }
    // Counts what is darker than middle grey on a white ground, so that letters or a caret show
    // without a reference picture.
    int darkPixels() const
    {
        const QImage picture = paintToImage(*stage, { 300, 200 }, Qt::white);
        int dark = 0;
        for (int y = 0; y < picture.height(); ++y)
            for (int x = 0; x < picture.width(); ++x)
                dark += qGray(picture.pixel(x, y)) < 128;
        return dark;
    }

    Ref<Stage> stage = make<Stage>();
    // Built on the stage, so it must be declared after it.
    Ref<Input> input = make<Input>(*stage);
    Ref<TextField> field = make<TextField>(200, 30);
    int changes = 0;
};

} // namespace

TEST_F(TextEditorTest, writesWhereThePlayerTapped)
{
    input->type("lost");
    EXPECT_EQ(field->text(), "Ajax") << "nothing has the focus yet";
    // The caret lands between "Aj" and "ax". The text then goes "AjXYax", "AjXax", "AjXx",
    // "AjXx!": four changes, as the two letters typed at once count as one.
    input->press(before(2));
    input->release(before(2));
    input->type("XY");
    press(KeyEvent::BACKSPACE);
    press(KeyEvent::DELETE_KEY);
    press(KeyEvent::END);
    input->type("!");
    EXPECT_EQ(field->text(), "AjXx!");
    EXPECT_EQ(changes, 4);
    field->setText("by the program");
    EXPECT_EQ(changes, 4);
    // A tap beside the field, which starts at 50, 50, takes the focus away.
    input->press({ 10, 10 });
    input->type("lost");
    EXPECT_EQ(field->text(), "by the program");
}

TEST_F(TextEditorTest, takesOnlyWhatFits)
{
    input->setFocus(field);
    field->setMaxLength(6);
    field->setAllowedCharacters("0-9abc_-");
    // "A" and "z" aren't in the set and the line break is dropped, too. "1" and "2" fill the six
    // places, so "3" and "_" are allowed but find no room. The "Ajax" already there isn't
    // filtered.
    input->type("A1z2\n3_");
    EXPECT_EQ(field->text(), "Ajax12");
    // The selection is replaced, so its length doesn't count against the limit. The "-" at the end
    // of the set stands for itself.
    field->select({ 0, 6 });
    input->type("c-xb");
    EXPECT_EQ(field->text(), "c-b");
    field->setAllowedCharacters({});
    field->setMaxLength(4);
    // Lengths count UTF-16 units: the ball is one, the face two. With three characters there, the
    // ball makes four; later the face would make six where five are allowed, and is left out
    // whole.
    input->type("⚽😀");
    EXPECT_EQ(field->text(), "c-b⚽");
    field->setMaxLength(5);
    input->type("😀");
    EXPECT_EQ(field->text(), "c-b⚽") << "no half character";
    field->setText("longer than allowed");
    EXPECT_EQ(field->text(), "longer than allowed");
}

TEST_F(TextEditorTest, selectsWithPointerAndKeys)
{
    input->press(before(1));
    input->move(before(3));
    input->release(before(3));
    EXPECT_EQ(field->selection(), (TextRange { 1, 3 }));
    press('C', false, true);
    press(KeyEvent::END);
    press('V', false, true);
    EXPECT_EQ(field->text(), "Ajaxja");
    // Shift extends the selection back over the pasted "ja", which "o" then replaces.
    press(KeyEvent::LEFT, true);
    press(KeyEvent::LEFT, true);
    input->type("o");
    EXPECT_EQ(field->text(), "Ajaxo");
    press('A', false, true);
    press('X', false, true);
    EXPECT_EQ(field->text(), "");

    // A field that can only be selected still takes Ctrl+A, but neither Backspace nor Ctrl+X may
    // remove anything.
    field->setInput(false);
    field->setSelectable(true);
    field->setText("Only to read");
    press('A', false, true);
    press(KeyEvent::BACKSPACE);
    press('X', false, true);
    EXPECT_EQ(field->text(), "Only to read");
    EXPECT_EQ(field->selection().length(), field->text().size());
}

TEST_F(TextEditorTest, aDoubleClickSelectsWords)
{
    field->setText("FC Ajax 04");
    // The pause passes before the press, so it is the time since the previous click: 50 ms make a
    // double click, 1000 ms don't.
    const auto click = [&](int character, double pause = 50) {
        Clock::get().advance(pause);
        input->press(before(character));
        input->release(before(character));
    };
    const auto selected = [&] {
        const TextRange range = field->selection();
        return field->text().mid(range.begin, range.length());
    };
    click(4);
    EXPECT_EQ(selected(), "");
    click(4);
    EXPECT_EQ(selected(), "Ajax");
    input->type("Anker");
    EXPECT_EQ(field->text(), "FC Anker 04");
    click(3, 1000);
    click(3, 1000);
    EXPECT_EQ(selected(), "") << "two single ones";
    click(9, 1000);
    // No time has passed since the click before, so this press is the second of a double click and
    // selects "04". The drag back into "Anker" then grows by words.
    input->press(before(9));
    input->move(before(4));
    EXPECT_EQ(selected(), "Anker 04") << "a drag adds whole words";
    input->release(before(4));
}

TEST_F(TextEditorTest, movesThroughLinesAndScrollsAlong)
{
    field->setMultiline(true);
    input->setFocus(field);
    // The caret stands at the end after setFocus(). The field is 30 high, too low for two lines of
    // size 20, so it has to scroll to show the new one.
    press(KeyEvent::ENTER);
    input->type("Benfica");
    EXPECT_EQ(field->text(), "Ajax\nBenfica");
    EXPECT_EQ(field->scrollLine(), 1);
    press(KeyEvent::UP);
    press(KeyEvent::HOME);
    EXPECT_EQ(field->scrollLine(), 0);
    input->type(">");
    // Ctrl+Right skips the rest of "Ajax" and the line break and stops before "Benfica".
    press(KeyEvent::RIGHT, false, true);
    input->type(">");
    EXPECT_EQ(field->text(), ">Ajax\n>Benfica");

    input->turnWheel({ 60, 60 }, 1);
    EXPECT_EQ(field->scrollLine(), 0);
    field->on(PointerEvent::WHEEL, [](Event& event) { event.preventDefault(); });
    input->turnWheel({ 60, 60 }, -1);
    EXPECT_EQ(field->scrollLine(), 0);
}

TEST_F(TextEditorTest, theCaretBlinksWhileTheFieldHasTheFocus)
{
    // Without letters, the caret is all that can be dark. It shows at once with the focus, is gone
    // after 600 ms and back after 1100 ms.
    field->setText("");
    EXPECT_EQ(darkPixels(), 0);
    input->setFocus(field);
    EXPECT_GT(darkPixels(), 0);
    Clock::get().advance(600);
    EXPECT_EQ(darkPixels(), 0);
    Clock::get().advance(500);
    EXPECT_GT(darkPixels(), 0);
    input->setFocus(nullptr);
    EXPECT_EQ(darkPixels(), 0);
}

TEST_F(TextEditorTest, aListenerMayEndTheField)
{
    input->setFocus(field);
    field->on(TextField::CHANGE, [&] {
        field->removeFromParent();
        // The stage's reference went with removeFromParent(), this drops the fixture's, all while
        // type() is still at work in the field.
        field = {};
    });
    input->type("x");
    EXPECT_FALSE(field);
    EXPECT_FALSE(input->focus());
    // Time for a caret that still blinked to reach for the field that is gone.
    Clock::get().advance(1000);
}
