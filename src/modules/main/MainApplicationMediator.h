#pragma once

#include "modules/main/Main.h"
#include "modules/main/TouchArbiter.h"
#include "runtime/gpu/Layer.h"

class Clip;
class RequestVo;
struct ModuleRow;

/// Drives a run from its core to the first sight of the stadium: texts, sign-in, GPU tree, feature modules.
///
/// It is registered before any module, so it is the first to hear what they tell.
class MainApplicationMediator : public Mediator {
public:
    static constexpr auto NAME = "MainApplicationMediator";

    MainApplicationMediator(const QString& name, const Ref<Main>& main);

    Ref<Main> module() const { return viewAs<Main>(); }
    /// From then on messages can be shown.
    void initPopupModule();
    /// Once a run, and only when somebody asks for the console.
    void initCheatModule();

protected:
    void onRegister() override;
    void onRemove() override;

private:
    // In the order in which a run passes through them.
    void initLocalizationLocal();
    void onLocalizationLocalComplete();
    void initLoginModules();
    void loginRequired();
    void placeLoginOverlay(const Ref<Clip>& overlay);
    void fitLoginOverlay();
    void userLoggedIn();
    void initLocalizationRemote();
    void onLocalizationRemoteComplete();
    void initGpu();
    void onRootCreated();
    void initModules();
    void requestCompleted(const Ref<RequestVo>& request);
    void teamCreationRequired();
    void startGame();

    void awaitTexts(const QString& origin, void (MainApplicationMediator::*next)());
    void start(const Ref<ModuleCore>& module);
    void start(const ModuleRow& row);

    void onActivate();
    void onDeactivate();
    void onResize();
    void onDebugKey(KeyEvent& event);
    void onConsoleKey(KeyEvent& event);

    QStringList m_requiredActions; // start-up steps that are still awaited
    std::vector<Ref<ModuleCore>> m_modules;
    Weak<Clip> m_loginOverlay;
    Ref<gpu::Layer> m_gpu; // made once a run
    const Ref<TouchArbiter> m_touches;
    bool m_initialized = false; // the game has started
};
