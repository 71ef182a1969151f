/*
 * Wires up the news: notifications and server events are tied to methods of NewsProxy, while
 * NewsMediator sends the notifications that start loading. Everything is registered by one startup
 * command.
 */
#include "modules/news/NewsModule.h"

#include "common/communicator2/TakesEvent.h"
#include "modules/news/NewsDefines.h"
#include "modules/news/model/NewsProxy.h"
#include "modules/news/view/NewsMediator.h"

namespace {

using LoadNewsCommand = Calls<&NewsProxy::loadNews>;
using LoadUserMessagesCommand = Calls<&NewsProxy::loadUserMessages>;
using SetViewedNewsCommand = Calls<&NewsProxy::setViewedNews>;
using AddUserMessageCommand = TakesEvent<&NewsProxy::addUserMessage>;
using DeleteUserMessagesCommand = TakesEvent<&NewsProxy::deleteUserMessage>;

constexpr CommandRow COMMANDS[] {
    { NewsDefines::CMD_LOAD_NEWS, command<LoadNewsCommand> },
    { NewsDefines::CMD_LOAD_USER_MESSAGES, command<LoadUserMessagesCommand> },
    { NewsDefines::CMD_SET_VIEWED_NEWS, command<SetViewedNewsCommand> },
};

// Each row ties a server event to a notification and its command, so these two commands need no
// row in COMMANDS.
constexpr EventRow EVENTS[] {
    { NewsDefines::MESSAGE_DELETED, NewsDefines::CMD_DELETE_MESSAGE, command<DeleteUserMessagesCommand> },
    { NewsDefines::MESSAGE_CREATED, NewsDefines::CMD_ADD_MESSAGE, command<AddUserMessageCommand> },
};

class NewsStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        // Commands and proxy come before the mediator, because what it hears can make it send
        // those commands.
        core()->registerCommands(COMMANDS);
        core()->registerProxy(make<NewsProxy>());
        core()->registerMediator(make<NewsMediator>());
        registerServerEvents(*core(), EVENTS);
    }
};

} // namespace

const Class* NewsModule::getStartupCommand() const { return &Class::of<NewsStartupCommand>(); }
