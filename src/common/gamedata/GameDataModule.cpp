/*
 * Starting this module sets up the static game data and asks the backend for it. The startup
 * command registers the proxies, a mediator, the factory for item views and the tracking command,
 * and only then sends the requests, so that each answer finds its proxy in place. System messages
 * are asked for last, once the item list has called back.
 */
#include "common/gamedata/GameDataModule.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/gamedata/model/BalancingProxy.h"
#include "common/gamedata/model/ItemCategoryProxy.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "common/gamedata/model/TrackingProxy.h"
#include "common/gamedata/view/factory/CustomItemInstanceUiFactory.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "isoengine/view/IsoEngineMediator.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"

namespace {

using TrackFeatureUsageCommand = Calls<&TrackingProxy::trackFeatureUsage>;

constexpr CommandRow COMMANDS[] {
    { GameDataDefines::CMD_TRACK_FEATURE_USAGE, command<TrackFeatureUsageCommand> },
};

class GameDataStartupCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        using namespace GameDataDefines;
        const auto configuration = make<PortalConfigurationProxy>();
        const auto categories = make<ItemCategoryProxy>();
        const auto items = make<ItemProxy>();
        const auto levels = make<MetaBalancingProxy>();
        core()->registerProxy(configuration);
        core()->registerProxy(categories);
        core()->registerProxy(items);
        core()->registerProxy(levels);
        // `levels` is registered before it gets its tables, which it registers itself. The second
        // argument is the member of the common balancing answer from which a table reads its rows.
        levels->addBalancing(make<BalancingProxy>(EXPERIENC_BALANCING_PROXY_NAME, "user_experience"));
        levels->addBalancing(make<BalancingProxy>(SABOTAGE_BALANCING_PROXY_NAME, "user_sabotage"));
        levels->addBalancing(make<BalancingProxy>(REPUTATION_BALANCING_PROXY_NAME, "user_reputation"));
        core()->registerProxy(make<TrackingProxy>());
        core()->registerMediator(make<GameDataApplicationMediator>(notification.body));
        // The mediator and proxy of the iso engine must exist by now, so that engine has to be
        // started before this module. The factory shares the `items` proxy registered above.
        find<IsoEngineMediator>()->registerUiFactory(
            make<CustomItemInstanceUiFactory>(items, find<IsoEngineProxy>()),
            Class::of<GameItemInstanceVO>());
        core()->registerCommands(COMMANDS);

        // Answered in this order: items name their categories.
        configuration->loadPortalConfiguration();
        categories->loadCategories();
        // The callback starts `loadMessages`, so a message can't appear before the item list has
        // been dealt with.
        items->loadAssetsList(Handler(this, &GameDataStartupCommand::loadMessages));
        levels->loadBalancing();
    }

private:
    void loadMessages()
    {
        find<CommunicatorRequestProxy>()->sendRequest(
            make<RequestVo>(CommunicatorApiDefines::GET_SYSTEM_MESSAGES),
            { this, &GameDataStartupCommand::showMessage });
    }

    /// The first one alone. "|" in its headline begins a second line.
    void showMessage(const Ref<ResponseVo>& response)
    {
        const auto messages = elements<Dict>(response->data);
        // Without messages no popup is sent.
        if (messages.empty())
            return;
        const QString headline = messages.front()->get<QString>("headline");
        const auto popup = make<InfoPopupVo>();
        // "Cup|Final" gives the headline "Cup" and the second line "Final". Without a "|" the
        // second line is empty, and anything after a second "|" is left out.
        popup->headline = headline.section('|', 0, 0);
        popup->subHeadline = headline.section('|', 1, 1);
        popup->message = messages.front()->get<QString>("message");
        send(PopupDefines::INFO_MESSAGE_OCCURED, popup);
    }
};

} // namespace

const Class* GameDataModule::getStartupCommand() const { return &Class::of<GameDataStartupCommand>(); }
