#pragma once

#include "runtime/display/Container.h"

/// The program on the stage, for as long as the process lives. Each run of the game stands below it; a full
/// reload ends one and constructs the next.
class Velmora : public Container {
public:
    /// Begins a run. It must stand on the stage.
    void construct();

protected:
    /// What the device can carry, in `MainDefines`.
    virtual void detectDeviceCategory() { }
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
