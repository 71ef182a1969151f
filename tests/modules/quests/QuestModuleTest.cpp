#include "modules/quests/QuestModule.h"
#include "common/FeatureTest.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/quests/model/NpcProxy.h"

TEST_F(FeatureTest, popupsShowTheirCharacters)
{
    start(make<QuestModule>(core->key()));
    ASSERT_TRUE(waitUntil([&] { return bool(core->proxy<NpcProxy>()->getNpcById("reporter")); }));
    const auto message = make<InfoPopupVo>();
    message->message = "The grass is green.";
    core->send(PopupDefines::INFO_MESSAGE_OCCURED, message);
    EXPECT_EQ(text("GenericPopup/message"), message->message);
    EXPECT_TRUE(waitUntil([&] { return !backend.requests("*reporter_sidebar.png").empty(); }));
    player.tap("btnOk");
    EXPECT_FALSE(player.has("btnOk"));
}
