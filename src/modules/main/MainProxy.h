#pragma once

#include "runtime/core/Handler.h"
#include "runtime/mvc/Proxy.h"

/// How far the program has come, its two final errors, and the stack of the back key.
class MainProxy : public Proxy {
public:
    static constexpr auto NAME = "MainProxy";
    static constexpr auto INFO_FLASH_READY_CHANGED
        = "MainProxy::INFO_FLASH_READY_CHANGED"; // body: the new value
    static constexpr auto INFO_APP_READY_CHANGED = "MainProxy::INFO_APP_READY_CHANGED";

    MainProxy();

    /// All feature modules exist.
    bool flashReady() const { return m_flashReady; }
    void setFlashReady(bool ready);
    bool appReady() const { return m_appReady; }
    void setAppReady(bool ready);
    bool gameStarted() const { return m_gameStarted; }
    void setGameStarted(bool started) { m_gameStarted = started; }

    /// The client is too old for the backend. Told each time it is set.
    bool versionOutdated() const { return m_versionOutdated; }
    void setVersionOutdated(bool outdated);
    bool genericBackendError() const { return m_genericBackendError; }
    void genericBackendErrorOccured(const Value& message);

    /// The close functions of the open views, newest last. One that is on the stack already keeps its place,
    /// and an empty one isn't put there. Views that have gone without taking theirs off don't count.
    int returnSignalsLength();
    void addReturnSignal(const Handler& handler);
    /// Takes the function off; one that isn't there, or none, stands for the newest.
    void spliceSignal(const Handler& handler);
    /// Calls the newest; it stays until its view takes it off.
    void callNextSignal();

    /// Lets the next request to end the program pass.
    bool bypassExit = false;

private:
    bool m_flashReady = false;
    bool m_appReady = false;
    bool m_gameStarted = false;
    bool m_versionOutdated = false;
    bool m_genericBackendError = false;
    std::vector<Handler> m_returnSignals;
};
