#pragma once

#include "runtime/display/Container.h"

class IPreloader;
class Main;
class OrientationEvent;
class Preloader;

/// What the document needs to know of the program behind the loading screen.
class IApplication {
public:
    virtual ~IApplication() = default;
    virtual void init(const Ref<IPreloader>& preloader) = 0;
};

/// One run of the game: its core, its main module, and the loading screen until the game is seen.
class VelmoraApp : public Container, public IApplication {
public:
    VelmoraApp();
    ~VelmoraApp() override;
    void init(const Ref<IPreloader>& preloader) override;
    const Ref<Main>& main() const { return m_main; }

    // The loading screen. Once it is gone these do nothing.

    /// The steps that move its bar.
    void setRequiredNotificatins(const QStringList& list);
    void handlePreloaderNotification(const QString& name);
    void showPreloaderImage();
    void hidePreloaderImage();
    void disposePreloader();

private:
    void holdLandscape();
    void refusePortrait(OrientationEvent& change);
    void leavePortrait();

    Ref<Main> m_main;
    Ref<Preloader> m_preloader;
};
