#pragma once

#include "common/griddata/Grounds.h"
#include "modules/gridactions/GridActionsDefines.h"
#include "modules/gridactions/GridActionsModule.h"
#include "modules/gridactions/model/GridActionsProxy.h"
#include "modules/gridactions/notifications/GridActionNotificationVo.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/PopupModule.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/team/TeamModule.h"

/// The own grounds with all that can be done on them. What is sent is written down.
struct ActionsTest : GroundsTest {
    ActionsTest()
    {
        stage.add(overlays);
        stage.add(popups);
        popups->startup();
        make<TeamModule>(TeamModule::NAME, "test")->startup();
        make<GridActionsModule>("test")->startup();
        actions = core->proxy<GridActionsProxy>();
    }
    ~ActionsTest() override { stage.removeAll(); }

    /// An item of a kind of its own. The states are told as in "Building>Producing", the first one is there.
    Ref<GameItemInstanceVO> item(const QString& tags, const QString& states = {})
    {
        const auto kind = make<GameItemVO>();
        kind->id = kind->name = "Test";
        kind->tags = tags.split(' ');
        for (const QString& name : states.split('>', Qt::SkipEmptyParts)) {
            const auto state = make<StateVo>();
            state->name = name;
            if (!kind->stateList.empty())
                kind->stateList.back()->nextStates.push_back(state);
            kind->stateList.push_back(state);
        }
        const auto instance = make<GameItemInstanceVO>("test");
        instance->item = kind;
        instance->bounds = { 1, 1, 1 };
        instance->position = { -1000, -1000 }; // beside the grounds
        if (!kind->stateList.empty()) {
            instance->stateInstance = make<StateInstanceVo>();
            instance->stateInstance->state = kind->stateList.front();
        }
        return instance;
    }

    Stage& stage = Application::get().stage();
    Ref<PopupModule> popups = make<PopupModule>("test");
    Ref<GridActionsProxy> actions;
    Driver player { Application::get() };
};
