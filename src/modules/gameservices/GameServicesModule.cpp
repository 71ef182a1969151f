/*
 * Connects the game to the device's prompt for rating it. Notifications are mapped to methods of
 * GameRatingService, which pass the call on to the extension through prompt(). The service fills
 * the shared texts when it is made, so they are ready when onRegister creates the prompt with
 * them. From then on launches and special events are counted there.
 */
#include "modules/gameservices/GameServicesModule.h"

#include "modules/gameservices/GameServicesDefines.h"
#include "modules/main/FlashVarsProxy.h"
#include "modules/main/MainDefines.h"
#include "runtime/app/Application.h"
#include "runtime/device/Extensions.h"
#include "runtime/locale/Texts.h"

using namespace GameServicesDefines;

namespace {

using ShowRatingBoxCommand = Calls<&GameRatingService::showRatingBox>;
using ResetReviewCommand = Calls<&GameRatingService::resetReview>;
using IncrementSpecialEventCounterCommand = Calls<&GameRatingService::incrementSpecialEventCounter>;
using EnableTestModeCommand = Calls<&GameRatingService::enableTestMode>;

constexpr CommandRow COMMANDS[] {
    { CMD_SHOW_RATING_BOX, command<ShowRatingBoxCommand> },
    { CMD_RESET_RATING_BOX, command<ResetReviewCommand> },
    { CMD_INCREMENT_SPECIAL_EVENT_COUNTER, command<IncrementSpecialEventCounterCommand> },
    { CMD_ENABLE_TEST_MODE, command<EnableTestModeCommand> },
};

class GameServicesStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        // Registered first, so that the service is there when a command calls it.
        core()->registerProxy(make<GameRatingService>());
        core()->registerCommands(COMMANDS);
    }
};

/// On devices without it one that does nothing.
Ref<RatingExtension> prompt()
{
    const auto rating = Extensions::get().rating;
    // Without support each call makes a new, idle object, so callers need no check, but nothing
    // set on it lasts until the next call.
    return rating->isSupported() ? rating : make<RatingExtension>();
}

// Takes the texts as they are at the call, so it belongs after the service's constructor, which
// fills them.
RatingExtension::Texts promptTexts()
{
    return { RATING_BOX_TITLE, RATING_BOX_MESSAGE, RATING_BOX_ACCEPT, RATING_BOX_NOT_NOW,
        RATING_BOX_DECLINE };
}

} // namespace

const Class* GameServicesModule::getStartupCommand() const
{
    return &Class::of<GameServicesStartupCommand>();
}

GameRatingService::GameRatingService()
    : Proxy(NAME)
{
    RATING_BOX_TITLE = _("rate game title");
    RATING_BOX_MESSAGE = _("rate game message");
    RATING_BOX_ACCEPT = _("rate game accept");
    RATING_BOX_NOT_NOW = _("rate game not now");
    RATING_BOX_DECLINE = _("rate game decline");
}

void GameRatingService::onRegister()
{
    // Creating comes first, since the calls after it configure the prompt and count on it.
    prompt()->create(find<FlashVarsProxy>()->getValue(APPLE_ID).to<QString>(), promptTexts(),
        { MIN_LAUNCHES_TILL_PROMPT, MIN_EVENTS_TILL_PROMPT, MIN_DAYS_TILL_PROMPT,
            COOL_DOWN_DAYS_AFTER_NOT_NOW_DECISION });
    enableUserInlineStoreView(!MainDefines::IS_ANDROID_DEVICE);
    prompt()->setAutomatic(true);
    Application::get().on(Application::INVOKE, this, &GameRatingService::countLaunch);
    // The handler hears only INVOKE events that come later, so this start is counted directly.
    countLaunch();
}

// Undoes the on() of onRegister, so that a removed service counts no more launches.
void GameRatingService::onRemove() { Application::get().off(this); }

// Asks the extension itself, because prompt() gives back an object with or without support.
bool GameRatingService::ratingServiceAvailable() const { return Extensions::get().rating->isSupported(); }
void GameRatingService::countLaunch() { prompt()->countLaunch(); }
void GameRatingService::showRatingBox() { prompt()->show(promptTexts()); }
void GameRatingService::incrementSpecialEventCounter() { prompt()->countEvent(); }
void GameRatingService::resetReview() { prompt()->reset(); }
void GameRatingService::enableTestMode() { prompt()->setTestMode(true); }
void GameRatingService::enableUserInlineStoreView(bool inside) { prompt()->useStoreInside(inside); }
