/*
 * Puts the popups on the application's stage and gives tests a driver that taps, drags and reads
 * there, on top of the signed-in club of the base fixture.
 */
#pragma once

#include "modules/gui/GuiDefines.h"
#include "modules/main/MainCommands.h"
#include "modules/team/TeamTest.h"
#include "runtime/app/Driver.h"
#include "runtime/text/TextField.h"

/// A player in front of the screens of the own club.
struct TeamScreenTest : TeamTest {
    explicit TeamScreenTest(const char* world = "running club")
        : TeamTest(world)
    {
        GuiDefines::width = 1366;
        GuiDefines::height = 768;
        core->registerProxy(make<MainProxy>());
        registerMainCommands(*core);
        stage.add(popups);
    }
    ~TeamScreenTest() override
    {
        // The stage belongs to the application and outlives the test, so the core and the popups
        // have to be taken away here.
        Core::remove("test");
        stage.removeAll();
    }

    QString text(const QString& path) { return player.find<TextField>(path)->text(); }
    /// On the stage.
    QPointF centre(const QString& path) { return player.find(path)->bounds(&stage).center(); }

    Stage& stage = Application::get().stage();
    Driver player { Application::get() };
};
