/*
 * Plays through the training popup with mouse and touch, and checks the renderers for results and
 * progress on their own. Players are dragged from the list onto a training card, which fills the
 * run that the fixture holds, so a test can compare the screen with the model. The button on the
 * popup starts the run and later offers to finish it, with a question in between where money is
 * involved. The renderer tests need neither backend nor stage: they set data and read the clip.
 */
#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "modules/popups/PopupDefines.h"
#include "modules/team/TeamScreenTest.h"
#include "modules/team/model/TrainingInstanceProxy.h"
#include "modules/team/model/TrainingProxy.h"
#include "modules/team/view/ui/renderer/PlayerTrainingResultRenderer.h"
#include "modules/team/view/ui/renderer/ProgressRenderer.h"
#include "runtime/clip/ClipLibrary.h"

using namespace TeamDefines;

namespace {

// Names a place in the list and not a person. Once somebody is dragged away, the next one stands
// at this path.
constexpr auto FIRST_PLAYER = "PlayerZoneItem[0]/PlayerListItem[0]/dragPanel";
constexpr auto SECOND_PLAYER = "PlayerZoneItem[0]/PlayerListItem[1]/dragPanel";

/// At the training ground, whose trainings stand in the order of what they give.
struct TrainingScreenTest : TeamScreenTest {
    TrainingScreenTest()
    {
        configuration->standardToPremium = 100;
        configuration->timeToPremium = 60;
        const auto catalogue = core->proxy<TrainingProxy>();
        waitUntil([&] { return catalogue->getAllTrainings()->size() > 0; });
        settle();
        const auto ground = make<GameItemVO>(), medicalCentre = make<GameItemVO>();
        // The trainings are divided between two made-up buildings, those that restore freshness
        // going to the medical centre. As the building opened below is the ground, the popup
        // leaves those out.
        for (const auto& training : *catalogue->getAllTrainings())
            training->item = training->freshnessStrength > 0 ? medicalCentre : ground;
        building->item = ground;
        run = runs->getTrainingsInstanceByTraining(catalogue->getTrainingById("tackling"));
        // Notifications are recorded under their string values, which can differ from the
        // constants: the first one here is heard as CMD_START_TRAINING.
        listen({ CMD_START_TRAININGS, INFO_TRAINING_INSTANCE_STARTED, INFO_TRAINING_INSTANCE_FINISHED });
        core->send(INFO_ITEM_INSTANCE_TRAININGS_REQUIRED, building);
        player.wait(100);
    }

    void dragFirstPlayer() { player.drag(centre(FIRST_PLAYER), centre("TrainingItem/playerSlots")); }
    Ref<UserDataVO> user() const { return core->proxy<UserDataProxy>()->myUser(); }
    bool isButtonShown() { return player.has("TrainingSelectionPopup/btnStartTraining"); }

    const Ref<TrainingInstanceProxy> runs = core->proxy<TrainingInstanceProxy>();
    const Ref<GameItemInstanceVO> building = make<GameItemInstanceVO>();
    Ref<TrainingInstanceVo> run;
};

} // namespace

TEST_F(TrainingScreenTest, playersAreDraggedOntoATrainingAndItRuns)
{
    EXPECT_EQ(text("TrainingSelectionPopup/headlineTxt"), "TRAINING");
    EXPECT_EQ(text("TrainingItem/trainingName"), run->training->name.toUpper());
    // The button appears once somebody is in the run.
    EXPECT_FALSE(isButtonShown());
    dragFirstPlayer();
    // The same gesture again brings in the second player, who has moved up to the first place.
    dragFirstPlayer();
    ASSERT_EQ(run->players->size(), 2);
    // Letting go outside the card takes the player out of the run.
    player.drag(centre("TrainingItem/PlayerRemoveItemSmall"), QPointF(40, 700));
    ASSERT_EQ(run->players->size(), 1);
    EXPECT_EQ(text("btnStartTraining/label"), "START TRAINING");

    player.tap("btnStartTraining");
    ASSERT_TRUE(hears("CMD_TRAINING_INSTANCE_STARTED"));
    player.wait(100);
    EXPECT_EQ(text("btnStartTraining/label"), "FINISH TRAINING");
    // The clock keeps running, so just the first four characters are compared.
    EXPECT_EQ(text("TrainingItem/progressText").left(4), "00:0");
    player.tap("TrainingItem/PlayerRemoveItemSmall");
    EXPECT_EQ(run->players->size(), 1) << "nobody leaves a run";

    // During a run the same button asks whether to finish it at once. Events are switched on
    // before agreeing, so that the results can come in.
    player.tap("btnStartTraining");
    channel->enableEvents();
    player.tap("GenericPopup/btnCancel");
    player.waitFor("TrainingDone/PlayerTrainingResultItem");
    player.tap("TrainingDone/btnOk");
    EXPECT_FALSE(player.has("TrainingDone"));
    // Closing the results confirms them, which leaves null and not an empty list.
    EXPECT_FALSE(runs->getFinishedTrainings());
}

TEST_F(TrainingScreenTest, whatIsMissingIsOfferedForPremiumMoney)
{
    dragFirstPlayer();
    user()->standardMoney = 10;
    // With 10 standard and no premium money, agreeing leads to the shop and nothing starts. With
    // 100 premium the same answer starts the training and passes on the premium share.
    user()->premiumMoney = 0;
    player.tap("btnStartTraining");
    player.tap("GenericPopup/btnCancel"); // to the shop
    EXPECT_FALSE(heard.contains("CMD_START_TRAINING"));
    user()->premiumMoney = 100;
    player.tap("btnStartTraining");
    player.tap("GenericPopup/btnCancel");
    ASSERT_TRUE(heard.contains("CMD_START_TRAINING"));
    EXPECT_GT(bodies["CMD_START_TRAINING"].as<TrainingNotificationVo>()->withPremium, 0);
}

TEST_F(TrainingScreenTest, aSecondFingerAndARefreshLeaveADragAlone)
{
    auto& input = Application::get().input();
    input.setMode(Input::Mode::Touch);
    const QPointF first = centre(FIRST_PLAYER), second = centre(SECOND_PLAYER),
                  card = centre("TrainingItem/playerSlots");
    // Finger 0 drags the first player to the card while finger 1 drags the second one elsewhere.
    input.press(first, 0);
    input.press(second, 1);
    input.move(card, 0);
    input.move({ 40, 700 }, 1);
    player.wait(40);
    // A refresh of the players in the middle of a drag must not break it off.
    core->send(INFO_PLAYER_UPDATE);
    input.release({ 40, 700 }, 1);
    // Lifting the second finger neither ends the first drag nor drops its player on the card.
    EXPECT_EQ(run->players->size(), 0);
    input.release(card, 0);
    EXPECT_EQ(run->players->size(), 1);

    // Now the popup closes under the finger. The later release must not add the player, and the
    // dragged picture must not stay on the stage.
    input.press(first, 0);
    core->send(PopupDefines::INFO_GPU_POPUP_OPENED);
    EXPECT_FALSE(player.has("TrainingSelectionPopup"));
    EXPECT_EQ(run->players->size(), 0) << "what hasn't started is dropped";
    input.release(card, 0);
    player.wait(40);
    EXPECT_EQ(run->players->size(), 0);
    EXPECT_FALSE(player.has("PlayerRenderer"));
    // The input belongs to the application, so the mode is set back for the tests that follow.
    input.setMode(Input::Mode::Mouse);
}

TEST(PlayerTrainingResult, tellsTheLargestGainAndWhatBecameOfTheFreshness)
{
    const auto result = make<TrainingResultVo>();
    result->player = make<PlayerVo>("7");
    result->player->defense = 50;
    result->player->freshness = 40;
    const auto card = make<PlayerTrainingResultRenderer>("_training");
    const auto clip = card->displayObject().as<Clip>();
    const auto text = [&](const char* name) { return clip->need<TextField>(name)->text(); };
    struct Case {
        int defense, offense, midfield, freshness;
        QString shown;
    };
    // On a tie the earlier value wins: defense 2 before offense 2, offense 3 before midfield 3.
    // Just the gain shown is added to the strength, so 50 becomes 52 in the first case while
    // offense stays 0. Without a gain both bonus texts are empty, which leaves the two leading
    // blanks in the third case.
    for (const auto& [defense, offense, midfield, freshness, shown] :
        { Case { 2, 2, 1, 0, "+2 defense 0 0 - 0 - 52" }, { 0, 3, 3, -3, "+3 attack -3 3 - 0 - 50" },
            { 0, 0, 0, 12, "  +12 0 - 0 - 50" } }) {
        result->defense = defense;
        result->offense = offense;
        result->midfield = midfield;
        result->freshness = freshness;
        card->setData(result);
        EXPECT_EQ(QStringList({ text("trainingBonus"), text("trainingBonusLabel"), text("freshnessGain"),
                                  text("playerCard.strenght") })
                      .join(" "),
            shown);
        // A leading blank in the expected text means that there is no bonus, and then its
        // background is hidden too.
        EXPECT_EQ(clip->need("trainingBonusBG")->visible(), !shown.startsWith(" "));
        EXPECT_EQ(clip->need("freshness")->visible(), freshness != 0);
    }
    EXPECT_TRUE(clip->need<TextField>("freshnessGain")->textFormat().color == 0x0F840Fu);
    result->defense = 2;
    // An included result is already part of the player's values. The card still shows +2, but the
    // defense stays at 50 and isn't raised to 52.
    result->isIncluded = true;
    card->setData(result);
    EXPECT_EQ(text("trainingBonus") + text("playerCard.strenght"), "+20 - 0 - 50") << "as the squad tells";
}

TEST(PlayerTrainingResult, anInjuryCoversASuspension)
{
    const auto status = make<PlayerStatusVo>();
    // The status comes from a function passed in, so the test can change it between two looks
    // without a player model.
    const auto card
        = make<PlayerTrainingResultRenderer>("_deficit", [&](const Ref<PlayerVo>&) { return status; });
    const auto clip = card->displayObject().as<Clip>();
    // Joins the visible labels, games before date. If the suspension were still visible, it would
    // come first and the check for the injury would fail.
    const auto shown = [&] {
        card->setData(make<PlayerVo>("7"));
        QString texts;
        for (const char* name : { "labelGames", "labelDate" })
            if (clip->need<Node>(name)->visible())
                texts += clip->need<TextField>(name)->text();
        return texts;
    };
    EXPECT_EQ(shown(), "");
    status->numSuspendedMatches = 2;
    EXPECT_EQ(shown(), "2 matches suspended");
    status->injuryCuredTimestamp = 1'400'000'000'000;
    // The time of day is left open, as the text goes on after "at".
    EXPECT_TRUE(shown().startsWith("injured until 13.05.2014 at ")) << shown();
}

TEST(ProgressRenderer, showsAShareByItsFrames)
{
    const auto clip = ClipLibrary::shared().make("ProgressGreen"); // of 101 frames
    const auto bar = make<ProgressRenderer>(clip, 1);
    // Values below 0 and those that aren't numbers show frame 1, and values above 1 stop at the
    // last frame, 101.
    for (const auto& [value, frame] : { std::pair { Value(0), 1 }, { Value("none"), 1 }, { Value(0.5), 52 },
             { Value(1), 101 }, { Value(7), 101 }, { Value(-1), 1 } }) {
        bar->setData(value);
        EXPECT_EQ(clip->currentFrame(), frame) << value.toString();
    }
}
