#pragma once

#include "modules/gui/GuiDefines.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/PopupModule.h"
#include "modules/popups/model/PopupProxy.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "runtime/app/Application.h"
#include "support/Texts.h"

#include <gtest/gtest.h>

/// A popup layer on the stage, and a journal of notifications.
struct Popups : testing::Test {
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
        stage.resize({ width, height });
        GuiDefines::width = width;
        GuiDefines::height = height;
        core->send(GuiDefines::INFO_RESIZE);
    }
    /// Writes down from now on what is sent under these names, with its body.
    void listen(const QStringList& names)
    {
        for (const QString& name : names)
            core->observe(name, [this](const Notification& n) {
                journal << n.name.section("::", 1) + (n.body ? " " + n.body.toString() : "");
            });
    }
    QString heard() { return std::exchange(journal, {}).join(", "); }

    Stage& stage = Application::get().stage();
    Ref<Core> core = Core::get("Popups");
    Ref<PopupModule> module = make<PopupModule>("Popups");
    QStringList journal;
};
