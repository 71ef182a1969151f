/*
 * Checks that invitations loaded from the server, and later events about single ones, give the
 * right number of joined users and the right reward tiers. The fixture starts the module, loads
 * one prepared answer and waits for the rewards, so both tests begin with user 1 joined and user 2
 * not. From there they send events or a second load and compare the notifications heard and their
 * bodies.
 */
#include "common/FeatureTest.h"
#include "modules/gui/GuiDefines.h"
#include "modules/gui/GuiModule.h"
#include "modules/gui/model/vo/InventationVo.h"

using namespace GuiDefines;

namespace {

struct InvitationsTest : FeatureTest {
    InvitationsTest()
    {
        start(make<GuiModule>(GuiModule::NAME, core->key(), make<gpu::Sprite>()));
        listen({ INFO_JOINS_UPDATED, INFO_INVENTATIONS_PARSED, INFO_REWARDS_PARSED });
        answer("bonus/GetAllInvitations", R"({
            "invitations": [{"invited_user_id": 1, "is_joined": "1"}, {"invited_user_id": 2}],
            "rewards": [{"invitations": 3}, {"invitations": 1},
                        {"invitations": "3", "rewards_data": [{"id": "ball"}]}]})");
        core->send(CMD_LOAD_USER_INVENTATIONS);
        hears("INFO_REWARDS_PARSED");
    }
    /// How many have joined after a server event.
    Value joinedAfter(const char* event, const char* values)
    {
        tell(event, values);
        return bodies["INFO_JOINS_UPDATED"];
    }
};

} // namespace

TEST_F(InvitationsTest, countWhoHasJoined)
{
    EXPECT_EQ(
        heard, QStringList({ "INFO_JOINS_UPDATED", "INFO_INVENTATIONS_PARSED", "INFO_REWARDS_PARSED" }));
    EXPECT_EQ(bodies["INFO_JOINS_UPDATED"], 1);
    // The number 3 and the text "3" mean the same tier, so three entries leave two, and the ball
    // of the last entry is found in the first tier.
    const auto tiers = bodies["INFO_REWARDS_PARSED"].as<List<Ref<InventationRewardVo>>>();
    ASSERT_EQ(tiers->size(), 2);
    EXPECT_EQ(readMember(tiers->at(0)->firstReward(), "id"), "ball");

    const char* second = R"({"invited_user_id": "2", "is_joined": true})";
    // User 2 is already known as not joined, so this raises 1 to 2, and the same event again must
    // not make it 3.
    EXPECT_EQ(joinedAfter("Invitation::UPDATED", second), 2);
    EXPECT_EQ(joinedAfter("Invitation::UPDATED", second), 2) << "told twice";
    EXPECT_EQ(joinedAfter("Invitation::CREATED", R"({"invited_user_id": "3", "is_joined": "0"})"), 2);
    EXPECT_EQ(joinedAfter("Invitation::UPDATED", R"({"invited_user_id": "4", "is_joined": 1})"), 3)
        << "nobody had told of that one";
}

TEST_F(InvitationsTest, aLoadThatFailsLeavesWhatIsKnown)
{
    heard.clear();
    backend.misbehave({ .kind = localbackend::Fault::REFUSE, .path = "bonus/*" });
    core->send(CMD_LOAD_USER_INVENTATIONS);
    settle();
    // One request is the fixture's own load, the other is the refused one.
    EXPECT_EQ(backend.requests("bonus/GetAllInvitations").size(), 2);
    EXPECT_TRUE(heard.isEmpty());
    EXPECT_FALSE(player.has("GenericPopup"));
    // User 1 still counts after the refusal, so one new joined user makes 2.
    EXPECT_EQ(joinedAfter("Invitation::CREATED", R"({"invited_user_id": "3", "is_joined": 1})"), 2);
}
