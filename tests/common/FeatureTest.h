#pragma once

#include "common/BackendTest.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/popups/PopupModule.h"
#include "runtime/app/Driver.h"
#include "runtime/gpu/Layer.h"
#include "runtime/text/TextField.h"

/// What a feature finds when the game starts it: a backend that has admitted the player, the own record, the
/// popup layer with the back key, and the GPU tree. `player` taps and looks. docs/adding-a-feature.md has an
/// example.
///
/// Texts that don't fit where the player taps or the test ends make it fail.
struct FeatureTest : BackendTest {
    FeatureTest();
    ~FeatureTest() override;

    void start(const Ref<ModuleCore>& module);
    /// What a text on the screen says; null if it isn't there.
    QString text(const QString& path);
    void resize(double width, double height);

    Stage& stage = Application::get().stage();
    Driver player { Application::get() };
    Ref<gpu::Layer> gpu;
    Ref<UserDataVO> user; // the own one

protected:
    void TearDown() override { player.look(); }
};
