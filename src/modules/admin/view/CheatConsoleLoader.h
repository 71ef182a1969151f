#pragma once

#include "runtime/mvc/Proxy.h"
#include "runtime/net/Loader.h"

/// Brings the console onto the screen. Its drawing is loaded when it is first asked for.
class CheatConsoleLoader : public Proxy {
public:
    static constexpr auto NAME = "CheatConsoleLoader";

    CheatConsoleLoader()
        : Proxy(NAME)
    {
    }

    /// Asked again while it is loading, it still opens once. After a failure the next call loads anew.
    void open();

protected:
    void onRemove() override { endLoading(); }

private:
    void show();
    void endLoading();

    Ref<Loader> m_loader; // while it is loading
    /// Apart from the program's own clips, which nothing that was loaded may replace.
    Ref<ClipLibrary> m_clips;
};
