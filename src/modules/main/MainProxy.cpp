/*
 * Keeps the program's marks and sends news when they are set, and holds the back key's handlers in
 * a vector with the newest at its end. Each mark is written before its news goes out, so a
 * listener that asks the proxy gets the new value.
 */
#include "modules/main/MainProxy.h"

#include "modules/main/MainDefines.h"

MainProxy::MainProxy()
    : Proxy(NAME)
{
}

void MainProxy::setFlashReady(bool ready)
{
    m_flashReady = ready;
    send(INFO_FLASH_READY_CHANGED, ready);
}

void MainProxy::setAppReady(bool ready)
{
    m_appReady = ready;
    send(INFO_APP_READY_CHANGED, ready);
}

void MainProxy::setVersionOutdated(bool outdated)
{
    m_versionOutdated = outdated;
    if (outdated)
        send(MainDefines::INFO_VERSION_OUTDATED);
}

void MainProxy::genericBackendErrorOccured(const Value& message)
{
    m_genericBackendError = true;
    send(MainDefines::INFO_GENERIC_BACKEND_ERROR, message);
}

int MainProxy::returnSignalsLength()
{
    std::erase_if(m_returnSignals, [](const Handler& handler) { return handler.isGone(); });
    return int(m_returnSignals.size());
}

void MainProxy::addReturnSignal(const Handler& handler)
{
    if (handler && std::ranges::find(m_returnSignals, handler) == m_returnSignals.end())
        m_returnSignals.push_back(handler);
}

void MainProxy::spliceSignal(const Handler& handler)
{
    // The length is asked only when nothing matched, and asking drops the gone handlers first.
    // With A and a gone B on the stack, an unknown C therefore takes off A.
    if (std::erase(m_returnSignals, handler) == 0 && returnSignalsLength() > 0)
        m_returnSignals.pop_back();
}

// The stack must not be empty here; returnSignalsLength tells.
void MainProxy::callNextSignal()
{
    const Handler newest = m_returnSignals.back(); // its view may take it off while it runs
    newest();
}
