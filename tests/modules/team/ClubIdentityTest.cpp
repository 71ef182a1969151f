/*
 * Walks through founding a club and changing its emblem, from the taps on the screen to the
 * command that is sent and the colours of the stadium. The emblem is read from the body of the
 * last CMD_CREATE_TEAM, so a test listens for that command before it taps. The colours are
 * measured by recolouring a green test picture, which shows what is in force at that moment. One
 * test starts as a new player without a way back, the other with a club that has an emblem
 * already.
 */
#include "common/gamedata/view/ui/iteminstancerenderer/utils/SpriteColorUtil.h"
#include "modules/popups/PopupDefines.h"
#include "modules/team/TeamScreenTest.h"
#include "support/Pictures.h"

using namespace TeamDefines;

namespace {

/// A player in front of the screens where clubs get their name, emblem and colours.
struct ClubIdentityTest : TeamScreenTest {
    using TeamScreenTest::TeamScreenTest;
    // The version is static and would otherwise carry over into the tests that follow.
    ~ClubIdentityTest() override { MainDefines::VERSION.clear(); }

    void showSymbols() { player.tap("steps/ShopTabButton[1]"); }
    // Gives the logo object that was sent, not a copy, so what a test changes in it stays changed.
    Ref<LogoVO> sentLogo() { return bodies["CMD_CREATE_TEAM"].as<TeamNotificationVo>()->logo; }
    /// Of what is drawn in green; red is 180, yellow 240.
    static int clubHue()
    {
        // No colours are passed in, so the result shows those set for the club on screen. The
        // shift by 180 keeps red away from the end of the colour circle: hues 359 and 1 become 179
        // and 181, which EXPECT_NEAR can compare.
        QImage pixels = pictures::fromLetters("g").convertToFormat(QImage::Format_ARGB32_Premultiplied);
        SpriteColorUtil::processColor(
            pixels, readJson(R"({"subtextures": [{"n": "a_color", "x": 0, "y": 0, "w": 1, "h": 1}]})"));
        return (pixels.pixelColor(0, 0).hue() + 180) % 360;
    }
};

struct NewClubTest : ClubIdentityTest {
    NewClubTest()
        : ClubIdentityTest("new player")
    {
    }
};

} // namespace

TEST_F(NewClubTest, isNamedAndDrawnAndFollowsAFavourite)
{
    MainDefines::VERSION = MainDefines::DACH_VERSION;
    listen({ CMD_CREATE_TEAM, INFO_CURRENT_TEAM_CHANGED });
    core->send(INFO_TEAM_CREATION_REQUIRED);
    EXPECT_TRUE(teams->teamEditPopupVisible);
    EXPECT_EQ(core->proxy<MainProxy>()->returnSignalsLength(), 0) << "there is no way back";
    player.tap("shape/btnNext");
    showSymbols();
    player.tap("icon2/btnPrev");
    player.tap("teamName");
    // Hyphens and the exclamation mark are dropped while typing, so the field holds three letters.
    player.type("a-b-c!");
    EXPECT_EQ(text("teamName"), "abc");
    player.tap("TeamCreation/btnOk");

    // This name is refused: the field is emptied and a message appears, which has to be concluded
    // before the player goes on. The emblem drawn so far must survive that.
    EXPECT_EQ(text("TeamCreation/teamName"), "");
    core->send(PopupDefines::INFO_MESSAGE_CONCLUDED);
    player.tap("teamName");
    player.type("SV Mövenort 1900");
    player.tap("TeamCreation/btnOk");
    const auto logo = sentLogo();
    EXPECT_EQ(logo->shape, 10) << "as drawn before the name was refused";
    EXPECT_EQ(logo->primaryColor, 0xFF0000u);
    std::vector<int> types;
    // One step back from the start of the third icon leads to type 87. The first two icons keep
    // the types they began with.
    for (const auto& icon : *logo->icons)
        types.push_back(icon->type);
    EXPECT_EQ(types, (std::vector { -1, 0, 87 }));

    EXPECT_FALSE(player.has("TeamCreation"));
    const auto name = [&] { return text("KlubSelection/labelTeamName"); };
    // The label shows a placeholder until there is a club to choose from, so the first name can be
    // read only after that.
    ASSERT_TRUE(player.waitUntil([&] { return name() != "Select a club"; }));
    const QString first = name();
    player.tap("KlubSelection/btnPrev");
    const QString chosen = name();
    EXPECT_NE(chosen, first);
    std::vector<int> hues;
    // The hue is taken inside the observer, because a look after the last event would miss a
    // stadium that was first painted in old colours and corrected later.
    core->observe(INFO_TEAM_UPDATE, [&] { hues.push_back(clubHue()); });
    player.tap("KlubSelection/btnOk");
    ASSERT_TRUE(hears("INFO_CURRENT_TEAM_CHANGED"));
    EXPECT_NEAR(hues.front(), 180, 20) << "red from the first moment, when the stadium is painted anew";
    EXPECT_FALSE(player.has("KlubSelection"));
    EXPECT_FALSE(teams->clubSelectionPopupVisible);
    // The typed name had 16 characters, of which the first 13 are kept, so "1900" ends as "1".
    EXPECT_EQ(teams->currentTeam()->name, "SV Mövenort 1");
    EXPECT_EQ(teams->currentTeam()->club->name, chosen);
}

TEST_F(ClubIdentityTest, changesItsEmblemAndTheStadiumItsColors)
{
    const auto own = teams->myTeam();
    // Odd offsets such as 0.33 and -0.71 would show if the editor rounded or moved an icon that
    // nobody touched.
    const auto stored = createLogoFormString("abc");
    stored->icons->at(0)->x = 0.33;
    stored->icons->at(0)->y = -0.71;
    own->teamLogo = stored;
    listen({ CMD_CREATE_TEAM, INFO_TEAM_UPDATE });
    core->send(INFO_TEAM_EDIT_REQUIRED, own);
    core->proxy<MainProxy>()->callNextSignal(); // as the back key does
    EXPECT_FALSE(player.has("TeamCreation"));
    EXPECT_FALSE(heard.contains("CMD_CREATE_TEAM"));

    core->send(INFO_TEAM_EDIT_REQUIRED, own);
    player.tap("teamName");
    // The name of an existing club is fixed; typing into the field has no effect here.
    player.type("x");
    EXPECT_EQ(text("teamName"), own->name);
    showSymbols();
    // Seven steps lead back to the size it started with, so the emblem has been handled but must
    // come out equal to the stored one.
    for (int i = 0; i < 7; ++i)
        player.tap("btnZoom3"); // of the first icon, once round
    // Holds the answer back, so that the next edit opens while this emblem is still being saved.
    backend.misbehave({ .path = "team/ChangeLogo", .delay = 500 });
    player.tap("TeamCreation/btnOk");
    const auto sent = sentLogo();
    // The editor fills up the list of icons with empty ones of type -1. They are taken off the end
    // until one icon is left, as in the stored emblem, so that both can be compared as JSON.
    while (sent->icons->size() > 1) {
        EXPECT_EQ(sent->icons->items.back()->type, -1) << "what was missing";
        sent->icons->items.pop_back();
    }
    EXPECT_EQ(writeJson(sent), writeJson(stored));

    // Puts a different emblem into the model while the save is under way. If the editor started
    // from the model, the 0.33 checked below would be lost.
    own->teamLogo = createLogoFormString("old");
    core->send(INFO_TEAM_EDIT_REQUIRED, own);
    player.tap("TeamCreation/btnOk");
    EXPECT_EQ(sentLogo()->icons->at(0)->x, 0.33) << "the one that isn't saved yet";
    ASSERT_TRUE(waitUntil([&] { return own->teamLogo == sentLogo(); }));
    EXPECT_NEAR(clubHue(), 240, 20);
    // The colours follow the club that is looked at: they change on a visit to the friend and come
    // back at home.
    visit(aFriend());
    ASSERT_TRUE(waitUntil([&] { return !(teams->currentTeam() == own); }));
    EXPECT_GT(std::abs(clubHue() - 240), 20) << "the friend's";
    visit();
    ASSERT_TRUE(waitUntil([&] { return teams->currentTeam() == own; }));
    EXPECT_NEAR(clubHue(), 240, 20);
}
