/*
 * Starts the achievements: the one command here registers the proxy, the list's mediator and the
 * command for a server event, and then asks for the catalogue.
 */
#include "modules/achievements/AchievementModule.h"

#include "common/communicator2/CommunicatorEventDefines.h"
#include "common/communicator2/CommunicatorEventProxy.h"
#include "common/communicator2/TakesEvent.h"
#include "modules/achievements/AchievementDefines.h"
#include "modules/achievements/model/AchievementProxy.h"
#include "modules/achievements/view/AchievementListMediator.h"

namespace {

using AchievementInstanceSucceededCommand = TakesEvent<&AchievementProxy::achievementInstanceScucceeded>;

class AchievementsStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        using namespace AchievementDefines;
        core()->registerProxy(make<AchievementProxy>());
        core()->registerMediator(make<AchievementListMediator>());
        // The server's event becomes a notification here, and the command registered next hands
        // the record in it to the proxy.
        find<CommunicatorEventProxy>()->registerNotification(
            CommunicatorEventDefines::ACHIEVEMENT_INSTANCE_SUCCEEDED, CMD_ACHIEVEMENT_INSTANCE_SUCCEEDED);
        core()->registerCommand<AchievementInstanceSucceededCommand>(CMD_ACHIEVEMENT_INSTANCE_SUCCEEDED);
        // Comes last, so that the mediator already listens when the answer is announced.
        find<AchievementProxy>()->loadAllAchievements();
    }
};

} // namespace

const Class* AchievementModule::getStartupCommand() const { return &Class::of<AchievementsStartupCommand>(); }
