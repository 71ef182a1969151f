#pragma once

#include "runtime/display/Container.h"

class VelmoraApp;

/// The program on the stage, for as long as the process lives. Each run of the game stands below it.
class Velmora : public Container {
public:
    ~Velmora() override;

    /// Begins a run.
    void construct();
    /// Ends all that the run has made: its core, both display trees, caches, timers and loads. Nothing of it
    /// acts afterwards.
    void endRun();

protected:
    /// What the device can carry, in `MainDefines`.
    virtual void detectDeviceCategory() { }

private:
    Ref<VelmoraApp> m_app;
};

/// On Android devices differ more in size and memory, and the system draws bars over the game.
class VelmoraAndroid : public Velmora {
public:
    VelmoraAndroid();

protected:
    void detectDeviceCategory() override;

private:
    void fillScreen();
};
