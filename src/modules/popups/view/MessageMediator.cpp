#include "modules/popups/view/MessageMediator.h"

#include "modules/main/MainProxy.h"
#include "modules/popups/PopupDefines.h"
#include "runtime/mvc/Core.h"

/// The game itself is hidden until it has started: a message in it would keep all others waiting, unseen.
void MessageMediator::show(bool useStage)
{
    const auto main = find<MainProxy>();
    const bool isGameHidden = main && !main->gameStarted();
    open(popup().displayObject(), useStage || isGameHidden ? PopupDefines::USE_STAGE : "");
}

void MessageMediator::tell(const QString& notification, const Value& body) const
{
    if (!notification.isEmpty())
        send(notification, body);
}
