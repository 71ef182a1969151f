/*
 * Gives each popup test a started popup module on a stage of 1366 by 768, and a journal of the
 * messages in its core. The stage belongs to the application and outlives the test, so the
 * destructor empties it.
 */
#pragma once

#include "modules/gui/GuiDefines.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/PopupModule.h"
#include "modules/popups/model/PopupProxy.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "runtime/app/Application.h"
#include "support/Journal.h"
#include "support/Texts.h"

#include <gtest/gtest.h>

/// A popup layer on the stage, in a core of its own.
struct Popups : testing::Test, Journal {
    Popups()
    {
        resize(1366, 768);
        stage.add(module);
        module->startup();
    }
    ~Popups() override
    {
        Core::remove("Popups");
        stage.removeAll();
    }

    void resize(double width, double height)
    {
        // Stage and global sizes change before the message goes out, so its listeners read the new
        // ones.
        stage.resize({ width, height });
        GuiDefines::width = width;
        GuiDefines::height = height;
        core->send(GuiDefines::INFO_RESIZE);
    }
    void listen(const QStringList& names) { Journal::listen(core, names); }

    Stage& stage = Application::get().stage();
    Ref<Core> core = Core::get("Popups");
    Ref<PopupModule> module = make<PopupModule>("Popups");
};
