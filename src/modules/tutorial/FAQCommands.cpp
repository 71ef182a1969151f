/*
 * Connects the help pages to the core: two commands that call FAQProxy methods, the proxy itself,
 * and the mediator for the popup request.
 */
#include "modules/tutorial/FAQCommands.h"

#include "modules/popups/view/PopupMediator.h"
#include "modules/tutorial/FAQDefines.h"
#include "modules/tutorial/model/FAQProxy.h"
#include "modules/tutorial/view/FAQPopupMediator.h"

namespace {

using LoadArticlesOfFaqTopicCommand = Calls<&FAQProxy::showArticles>;
using SetArticleUIDDCommand = Calls<&FAQProxy::setArticleUUID>;

// Calls wraps a proxy method as a command, so none needs a class of its own.
constexpr CommandRow COMMANDS[] {
    { FAQDefines::CMD_LOAD_ARTICLES_OF_FAQ_TOPIC, command<LoadArticlesOfFaqTopicCommand> },
    { FAQDefines::CMD_SET_ARTICLE_UUID, command<SetArticleUIDDCommand> },
};

} // namespace

void registerHelpPages(Core& core)
{
    core.registerCommands(COMMANDS);
    core.registerProxy(make<FAQProxy>());
    core.mediator<PopupMediator>()->mapMediator<FAQPopupMediator>(FAQDefines::INFO_FAQ_POPUP_REQUESTED);
}
