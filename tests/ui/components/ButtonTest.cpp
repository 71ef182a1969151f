/*
 * Tests Button with small skins drawn in SVG. A skin may have frames named after the looks of a
 * button, or none, and then the button has to show its state by fading and glowing. show() builds
 * a button from a skin, counts its clicks and puts it on the stage, and the tests send pointer
 * input to that stage. Sounds are counted and not played.
 */
#include "ui/components/Button.h"
#include "runtime/clip/ClipLibrary.h"
#include "support/OnStage.h"
#include "support/Texts.h"
#include "ui/components/AbstractRenderer.h"

#include <gtest/gtest.h>

namespace {

// Each skin is 100 by 40, so a tap at 50, 20 hits its middle. Full has a frame for each look, Bare
// has none, and TwoLines has a second text that wraps.
constexpr auto SKINS = R"(<svg xmlns="http://www.w3.org/2000/svg">
  <symbol id="Icon" data-frames="2"><g data-frame="1" data-label="none"/><g data-frame="2" data-label="close"/></symbol>
  <symbol id="Full" data-frames="6">
    <rect width="100" height="40"/>
    <g data-frame="1" data-label="start"/><g data-frame="2" data-label="_up"/><g data-frame="3" data-label="_highlight"/>
    <g data-frame="4" data-label="_active"/><g data-frame="5" data-label="_inactive"/>
    <g data-frame="6" data-label="old_inactive"/>
    <text data-name="label" data-box="0 0 100 40" font-size="20">x</text>
    <use href="#Icon" data-name="icon"/>
  </symbol>
  <symbol id="Bare"><rect width="100" height="40"/></symbol>
  <symbol id="TwoLines">
    <rect width="100" height="40"/>
    <g data-name="label">
      <text data-name="txt" data-box="0 0 100 40" font-size="20">x</text>
      <text data-name="txt2" data-box="0 0 100 40" data-wrap="true" font-size="12">x</text>
    </g>
  </symbol>
</svg>)";

struct Click : SoundPlayer {
    void play() override { ++played; }
    int played = 0;
};

struct ButtonTest : testing::Test, OnStage {
    // The library already exists here, as members are made before the constructor's body runs.
    ButtonTest() { library->addDocument(SKINS, "skins.svg"); }
    Ref<Button> show(const QString& skin, const QString& label = {})
    {
        const auto button = make<Button>(library->make(skin), label, sound);
        button->clickSignal.add([this](const Ref<Button>&) { ++clicks; });
        stage.add(button->displayObject());
        return button;
    }
    void tap() { OnStage::tap({ 50, 20 }); }

    Ref<ClipLibrary> library = make<ClipLibrary>();
    Ref<Click> sound = make<Click>();
    int clicks = 0;
};

} // namespace

TEST_F(ButtonTest, looksFollowTheStates)
{
    const auto button = show("Full");
    const auto look = [&] { return button->displayObject()->currentLabel(); };
    EXPECT_EQ(look(), "start");
    button->disable();
    // Chosen although the skin has an _inactive frame as well.
    EXPECT_EQ(look(), "old_inactive");
    button->enable();
    EXPECT_EQ(look(), "_up");
    button->highlight();
    // Moves the skin off its look by hand, so that _highlight can come back only through the
    // pointer that enters and leaves.
    button->displayObject()->goToAndStop(1);
    input.move({ 50, 20 });
    input.move({ 500, 20 });
    EXPECT_EQ(look(), "_highlight") << "comes back when the pointer leaves";
    button->activate(true);
    EXPECT_EQ(look(), "_active");
    // A button with an _active look can't be clicked while it is active.
    EXPECT_FALSE(button->enabled());
    tap();
    EXPECT_EQ(clicks, 0);
    button->activate(false);
    EXPECT_EQ(look(), "_up");
    stage.removeAll();
    EXPECT_EQ(look(), "start");
}

TEST_F(ButtonTest, aSkinWithoutLooksFadesAndGlows)
{
    const auto button = show("Bare");
    button->disable(0.3);
    // The button is already disabled, so the second value is ignored and the alpha stays at 0.3.
    button->disable(0.1);
    EXPECT_EQ(button->displayObject()->alpha(), 0.3);
    tap();
    EXPECT_EQ(clicks, 0);
    button->enable();
    button->highlight();
    EXPECT_EQ(button->displayObject()->filters().size(), 1u);
    // Enabling takes back both the glow and the fading.
    button->enable();
    EXPECT_TRUE(button->displayObject()->filters().empty());
    EXPECT_EQ(button->displayObject()->alpha(), 1);
    button->activate(true);
    tap();
    EXPECT_EQ(clicks, 1) << "without an active look it stays clickable";
    EXPECT_EQ(sound->played, 1);
}

TEST_F(ButtonTest, oneTapIsOneClickInTouchModeToo)
{
    input.setMode(Input::Mode::Touch);
    const auto button = show("Bare");
    int heardAbove = 0;
    const EventDispatcher::Listener above = [&](Event&) { ++heardAbove; };
    stage.on(PointerEvent::CLICK, above);
    tap();
    EXPECT_EQ(clicks, 1);
    button->disable();
    tap();
    EXPECT_EQ(clicks, 1);
    // Neither tap gets through to the stage, not even the one on the disabled button.
    EXPECT_EQ(heardAbove, 0);
    // The stage outlives this test's variables, which the listener refers to.
    stage.off(PointerEvent::CLICK, above);
}

TEST_F(ButtonTest, aHandlerMayEndTheButton)
{
    auto button = show("Full", "close");
    // Kept apart from the button, so that the skin can still be looked at when the button is gone.
    const auto skin = button->displayObject();
    button->clickSignal.add([&](const Ref<Button>& clicked) {
        clicked->destruct();
        // A second call must do nothing. The next line gives up the test's reference while the
        // signal is still calling its handlers.
        clicked->destruct();
        button = nullptr;
    });
    tap();
    EXPECT_EQ(skin->size(), 0);
    tap();
    // The handler from show() was added first and counted this click. The second tap finds no
    // button.
    EXPECT_EQ(clicks, 1);
}

TEST_F(ButtonTest, theCaptionIsUpperCaseAndNamesTheIcon)
{
    const auto button = show("Full", "close");
    const auto icon = button->displayObject()->need("icon");
    const auto text = button->displayObject()->need<TextField>("label");
    EXPECT_EQ(text->text(), "CLOSE");
    EXPECT_EQ(icon->currentLabel(), "close");
    EXPECT_TRUE(icon->visible());
    // No frame of the icon has this name, so the icon is hidden. The sharp s becomes two letters
    // in upper case.
    button->setLabel("schließen");
    EXPECT_EQ(text->text(), "SCHLIESSEN");
    EXPECT_FALSE(icon->visible());
}

TEST_F(ButtonTest, longCaptionsMoveToTheSecondTextOrShrink)
{
    const auto button = show("TwoLines", "ok");
    const auto first = button->displayObject()->need<TextField>("label.txt");
    const auto second = button->displayObject()->need<TextField>("label.txt2");
    EXPECT_FALSE(second->visible());
    // Too long for the one line of the first text, so the wrapping second one takes its place.
    button->setLabel("Jugendspieler verpflichten");
    EXPECT_TRUE(second->visible());
    EXPECT_FALSE(first->visible());
    button->setLabel({});
    EXPECT_EQ(first->text() + second->text(), "");

    const auto shrinking = show("Full", "Jugendspieler");
    const auto text = shrinking->displayObject()->need<TextField>("label");
    // Without automatic resizing the caption keeps the skin's size, even if it is too wide.
    EXPECT_EQ(text->textFormat().size, 20);
    shrinking->setAutoResize(true);
    EXPECT_LE(text->textWidth(), 100);
    shrinking->setLabel("Jugendspieler verpflichten und aufstellen");
    // This caption is far longer, and its size comes to 10, half of the skin's 20.
    EXPECT_EQ(text->textFormat().size, 10);
}

TEST(AbstractRenderer, tellsEveryRendering)
{
    EXPECT_THROW(AbstractRenderer(nullptr), Error);
    const auto renderer = make<AbstractRenderer>(make<Container>());
    QStringList told;
    renderer->renderSignal.add([&](const Ref<IRenderer>& sender, const Value& item) {
        // A question mark would show that the signal named a wrong sender.
        told << item.toString() + (sender == renderer ? "" : "?");
    });
    renderer->setData("a");
    // The same item again is still a rendering and is told again.
    renderer->setData("a");
    EXPECT_EQ(told, QStringList({ "a", "a" }));
    EXPECT_FALSE(renderer->tryGetPosOf("a").success);
    renderer->dispose();
    EXPECT_FALSE(renderer->displayObject());
}
