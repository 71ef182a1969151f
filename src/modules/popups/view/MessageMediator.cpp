#include "modules/popups/view/MessageMediator.h"

#include "modules/popups/PopupDefines.h"

void MessageMediator::show(bool useStage)
{
    open(popup().displayObject(), useStage ? PopupDefines::USE_STAGE : "");
}

void MessageMediator::tell(const QString& notification, const Value& body) const
{
    if (!notification.isEmpty())
        send(notification, body);
}
