/*
 * Checks popup headers built from library clips, and the turning rays used with popups. The
 * options of a header decide which buttons it shows, how much room its headline has and whether it
 * keeps to the edges of the screen. Portraits load in the background, so those checks wait for the
 * picture or for the headline to move back. The rays are stepped with the clock by hand.
 */
#include "common/ui/components/PopupHeaderUi.h"
#include "common/ui/components/RayUi.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/files/Folders.h"
#include "runtime/time/Clock.h"
#include "support/OnStage.h"
#include "support/Texts.h"
#include "support/Waiting.h"

#include <gtest/gtest.h>

namespace {

struct PopupHeaderUiTest : testing::Test, OnStage {

    static Ref<Clip> skin(const QString& name = "PopupHeader") { return ClipLibrary::shared().make(name); }
    /// The visible buttons with their icons.
    static QString buttons(const PopupHeaderUi& header)
    {
        QStringList shown;
        // The result follows this list, not the places on the screen. Not every skin needs to have
        // each button, so an absent one is passed over like a hidden one.
        for (const char* name : { "btnClose", "btnHelp", "btnBack", "btnRepeatTutorial" })
            if (const auto button = header.displayObject()->child<Clip>(name); button && button->visible())
                shown << QString(name) + "=" + button->need("icon")->currentLabel();
        return shown.join(' ');
    }
    static double x(const PopupHeaderUi& header, const QString& button)
    {
        return header.displayObject()->need(button)->x();
    }
};

} // namespace

TEST_F(PopupHeaderUiTest, helpStandsInForAMissingCloseButton)
{
    EXPECT_EQ(buttons(*make<PopupHeaderUi>(skin())), "btnClose=close");
    EXPECT_EQ(buttons(*make<PopupHeaderUi>(skin(), "", "", PopupHeaderOptions { .hasHelp = true })),
        "btnClose=close btnHelp=help");
    // With help but no close button, the clip of the close button is used and shows the help icon.
    EXPECT_EQ(buttons(*make<PopupHeaderUi>(
                  skin(), "", "", PopupHeaderOptions { .hasClose = false, .hasHelp = true })),
        "btnClose=help");
    const auto bare = make<PopupHeaderUi>(skin(), "", "", PopupHeaderOptions { .hasClose = false });
    EXPECT_EQ(buttons(*bare), "");
    // With no button to act on, these calls must pass without effect, and there is no signal for
    // the tutorial.
    bare->setSound({});
    EXPECT_FALSE(bare->repeatTutorialSignal());
    bare->showRepeatTutorialButton(true);
    bare->dispose();
}

TEST_F(PopupHeaderUiTest, longHeadlinesTakeTwoLines)
{
    const auto header
        = make<PopupHeaderUi>(skin(), "Squad", "18 players", PopupHeaderOptions { .fillsScreen = true });
    const auto line = header->displayObject()->need<TextField>("headlineTxt");
    const auto twoLines = header->displayObject()->need<TextField>("headlineTwoLinesTxt");
    // The headline is put in capitals, the line below it is left as written.
    EXPECT_EQ(line->text(), "SQUAD");
    EXPECT_EQ(header->displayObject()->need<TextField>("subheadlineTxt")->text(), "18 players");
    for (const double overflow : { 29.9, 30.1 }) {
        header->setHeadline("Der Vertrag läuft aus");
        // The first call sets the text so that its width can be measured; the field is then made
        // too narrow by just under or just over 30, and the second call decides again. Up to that
        // limit the text stays on one line, beyond it the field for two lines takes over.
        line->setWidth(line->textWidth() - overflow);
        header->setHeadline("Der Vertrag läuft aus");
        EXPECT_EQ(twoLines->visible(), overflow > 30);
        EXPECT_EQ(line->visible(), overflow < 30);
    }
    header->setHeadline("Ok");
    EXPECT_TRUE(line->visible() && !twoLines->visible());

    // Without buttons there is more room.
    for (const bool withButtons : { true, false }) {
        // The same headline is too long beside the buttons but fits without them. The width of the
        // field itself stays the same, so the extra room must be reckoned in the decision.
        const auto other = make<PopupHeaderUi>(
            skin(), "", "", PopupHeaderOptions { .hasClose = withButtons, .hasHelp = withButtons });
        const auto field = other->displayObject()->need<TextField>("headlineTxt");
        const double width = field->width();
        other->setHeadline("Die Bauarbeiten sofort abschließen?");
        EXPECT_EQ(field->visible(), !withButtons);
        EXPECT_EQ(field->width(), width);
    }
}

TEST_F(PopupHeaderUiTest, buttonsOfAFullScreenKeepToItsEdges)
{
    const auto header = make<PopupHeaderUi>(
        skin("FullscreenHeader"), "", "", PopupHeaderOptions { .hasHelp = true, .fillsScreen = true });
    header->showRepeatTutorialButton(true);
    header->showBackButton(true);
    const auto canvas = make<Container>();
    canvas->setScale(0.5);
    canvas->add(header->displayObject());
    stage.add(canvas);
    // In units of the canvas, which are half a pixel, the screen reaches from left to left + 2 *
    // width: 0 to 2730, then 341 to 2389. In the second case the close button stands at 2269 and
    // the back button at 461.
    for (const auto& [width, left] : { std::pair { 1365, 0 }, { 1024, 341 } }) {
        stage.resize({ double(width), 768 });
        canvas->setX(-left / 2.0);
        // Sent after the canvas has its new x, because the places of the buttons depend on it.
        stage.dispatch(Stage::RESIZE);
        const int right = left + 2 * width;
        EXPECT_EQ(x(*header, "btnClose"), right - 120);
        EXPECT_EQ(x(*header, "btnHelp"), right - 280);
        EXPECT_EQ(x(*header, "btnRepeatTutorial"), right - 440);
        EXPECT_EQ(x(*header, "btnBack"), left + 120);
    }
}

TEST_F(PopupHeaderUiTest, aPortraitStandsOnItsPlace)
{
    const auto header = make<PopupHeaderUi>(skin());
    const auto place = header->displayObject()->need<Container>("npcMc");
    const auto headline = header->displayObject()->need<TextField>("headlineTxt");
    EXPECT_LT(headline->x(), place->x()) << "in its room, as long as there is none";
    QImage portrait(200, 300, QImage::Format_ARGB32);
    portrait.fill(Qt::white);
    // The picture is written to the folder that app:/ stands for, so the header can load it by
    // that address.
    ASSERT_TRUE(portrait.save(folderPath(Folder::Application) + "/trainer.png"));
    const auto npc = make<NpcVo>();
    npc->sidebarImageUrl = "app:/trainer.png";
    header->setNpc(npc);
    const auto spotlight = header->displayObject()->need("spotlight");
    EXPECT_FALSE(spotlight->visible()) << "on nobody";
    ASSERT_TRUE(waitUntil([&] { return place->size() == 1; }));
    EXPECT_TRUE(spotlight->visible());
    // The picture of 200 x 300 is shrunk to a quarter, 50 x 75, centred on the place and standing
    // on it with its lower edge.
    EXPECT_EQ(place->bounds(), QRectF(-25, -75, 50, 75));
    // 25 is half the width of the portrait, so the headline now begins to the right of it.
    EXPECT_GT(headline->x(), place->x() + 25);

    const auto missing = make<NpcVo>();
    missing->sidebarImageUrl = "app:/nobody.png";
    header->setNpc(missing);
    // When the picture cannot be loaded, the headline moves back into the free room; that is the
    // only sign to wait for.
    ASSERT_TRUE(waitUntil([&] { return headline->x() < place->x(); }));
    EXPECT_FALSE(spotlight->visible());
}

TEST(RayUi, showsFromItsThirdFrameOnAndTurns)
{
    const auto rays = make<RayUi>(400);
    // Held on its own, so that its children can be counted after the rays are disposed.
    const Ref<Node> node = rays->displayObject();
    EXPECT_NEAR(node->width(), 400, 10);
    std::vector<bool> frames;
    // The clock goes on by single milliseconds, and a change of rotation marks a frame, so the
    // length of a frame need not be known. The limit of 1000 ends the loop if nothing turns.
    for (int ms = 0; ms < 1000 && frames.size() < 3; ++ms) {
        const double before = node->rotation();
        Clock::get().advance(1);
        if (node->rotation() != before)
            frames.push_back(node->visible());
    }
    EXPECT_EQ(frames, std::vector({ false, false, true }));
    // Each of the three frames turns by the same step, including the two in which the rays are
    // hidden.
    EXPECT_NEAR(node->rotation(), 3 * 0.00314159, 1e-6);
    rays->dispose();
    EXPECT_EQ(node.as<Container>()->size(), 0);
}
