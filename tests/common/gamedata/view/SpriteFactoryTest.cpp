/*
 * Checks which chain of renderers the factory builds for an item's tags. Each row gives an item
 * its tags, has a sprite created for it and walks from the outermost renderer to the innermost by
 * wrapped(), joining the type names.
 */
#include "common/gamedata/model/ItemProxy.h"
#include "common/gamedata/view/factory/CustomItemInstanceUiFactory.h"
#include "isoengine/model/vo/IsoEngineConfigurationVO.h"
#include "isoengine/ui/IIsoEngineObjectUi.h"
#include "support/Texts.h"

#include <gtest/gtest.h>

TEST(SpriteFactory, tagsDecideWhoDrawsAnItem)
{
    constexpr auto BUILDING
        = "GameItemMoveRenderer GameItemInstanceSoundRenderer GameItemInstanceStateRenderer";
    constexpr auto STAND = "GameItemMoveRenderer StadiumElementItemInstanceRenderer "
                           "GameItemInstanceSoundRenderer GameItemInstanceStateRenderer";
    // Where several tags meet, the rows tell which one wins: stadium_pitch goes before ground, and
    // ground and stadium_area go before road. An empty chain means that no sprite is made.
    const std::pair<QStringList, const char*> cases[] {
        { { "stadium_pitch", "ground" }, "PitchItemInstanceRenderer" },
        { { "ground", "road" }, "GameGroundItemInstanceRenderer" },
        { { "stadium_area", "road" }, "" },
        { { "stadium_and_ground_area" }, "" },
        { { "stadium_element", "labeled" }, STAND },
        { { "labeled" }, BUILDING },
        { { "road" }, "GameItemMoveRenderer PathRenderer" },
        { { "fence" }, "GameItemMoveRenderer PathRenderer" },
    };
    const auto factory = make<CustomItemInstanceUiFactory>(make<ItemProxy>(), nullptr);
    for (const auto& [tags, chain] : cases) {
        const auto item = make<GameItemVO>();
        item->tags = tags;
        const auto instance = make<GameItemInstanceVO>("1");
        instance->item = item;
        const auto sprite = factory->createUi(instance, make<IsoEngineConfigurationVO>());
        QStringList renderers;
        // Without a sprite the loop does not run, and the joined names stay empty as the table
        // expects.
        for (auto next = sprite ? sprite->getRenderer() : nullptr; next; next = next->wrapped())
            renderers << next->type().simpleName();
        EXPECT_EQ(renderers.join(' '), chain);
        if (sprite)
            sprite->dispose();
    }
}
