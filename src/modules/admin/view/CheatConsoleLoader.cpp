/*
 * Loads the console's drawing, builds the mediator from it and opens it as a popup. Once the
 * mediator is registered, later calls only open its view again. Until then `m_loader` tells that a
 * load is running, and success, failure and removal all clear it through `endLoading`.
 */
#include "modules/admin/view/CheatConsoleLoader.h"

#include "modules/admin/view/CheatMediator.h"
#include "modules/main/FlashVarsProxy.h"
#include "modules/popups/PopupDefines.h"
#include "runtime/event/LoadEvent.h"

#include <QDateTime>

void CheatConsoleLoader::open()
{
    if (const auto mediator = find<CheatMediator>()) {
        if (!mediator->viewAs<Node>()->stage()) // not open already
            send(PopupDefines::INFO_OPEN_POPUP, mediator->view());
        return;
    }
    if (m_loader)
        return;
    m_clips = make<ClipLibrary>(Ref<ClipLibrary>(&ClipLibrary::shared()));
    m_loader = make<Loader>();
    m_loader->on(LoadEvent::COMPLETE, this, &CheatConsoleLoader::show);
    m_loader->on(ErrorEvent::IO_ERROR, this, &CheatConsoleLoader::endLoading);
    // The time in the query makes the address new on each load, so no cache answers with an older
    // drawing.
    m_loader->load(
        { .address = find<FlashVarsProxy>()->getValue("baseUrl").to<QString>() + "static/admin/console.svg",
            .query = "v=" + QString::number(QDateTime::currentMSecsSinceEpoch()) },
        m_clips);
}

void CheatConsoleLoader::show()
{
    endLoading();
    const auto console = m_clips->make("com.orvane.kesta.AdminConsole");
    core()->registerMediator(
        make<CheatMediator>(console, [clips = m_clips] { return clips->make("com.orvane.kesta.EditIcon"); }));
    send(PopupDefines::INFO_OPEN_POPUP, console);
}

void CheatConsoleLoader::endLoading()
{
    // The member is emptied first, so a further call finds nothing to do. The handlers go before
    // `close`, so closing can't call them.
    if (const auto loader = std::exchange(m_loader, nullptr)) {
        loader->off(this);
        loader->close();
    }
}
