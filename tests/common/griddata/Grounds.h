/*
 * Brings up the game's modules against a local backend and offers the grounds tests short ways to
 * find items, requests and neighbours in a stack. The constructor builds everything but shows no
 * grounds yet; start() announces that the game is ready, waits for the content and forgets what
 * was heard and asked up to then. Tests act through the core or the proxies and compare the
 * records with the engine.
 */
#pragma once

#include "common/SignedIn.h"
#include "common/gamedata/GameDataModule.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/GridDataModule.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/userdata/FriendsProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataModule.h"
#include "common/userdata/UserDataProxy.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/IsoEngineModule.h"
#include "isoengine/View.h"
#include "isoengine/model/IsoEngineGridProxy.h"
#include "isoengine/model/IsoEngineItemInstanceProxy.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "modules/asyncupdate/AsyncUpdateModule.h"
#include "modules/gui/GuiDefines.h"
#include "modules/main/MainProxy.h"
#include "modules/overlays/OverlaysModule.h"
#include "modules/resources/ResourceModule.h"
#include "modules/sound/SoundProxy.h"
#include "runtime/data/Json.h"
#include "runtime/time/Clock.h"

using localbackend::Json;

/// A player's own grounds on the engine, with all that the game knows of them. What is drawn stays empty.
struct GroundsTest : BackendTest {
    GroundsTest()
    {
        // Comes first because the engine and the overlays are given a container of its root.
        layer = make<gpu::Layer>(Application::get(), Class::of<GpuUi>());
        Clock::get().advance(1);
        own = signIn(*this);
        core->registerProxy(make<SoundProxy>());
        make<AsyncUpdateModule>(AsyncUpdateModule::NAME, "test")->startup();
        make<ResourceModule>(ResourceModule::NAME, "test")->startup();
        engine
            = make<IsoEngineModule>(IsoEngineModule::NAME, "test", layer->root<GpuUi>()->isoEngineContainer);
        engine->startup();
        overlays
            = make<OverlaysModule>(OverlaysModule::NAME, "test", layer->root<GpuUi>()->isoEngineContainer);
        overlays->startup();
        make<GameDataModule>("test")->startup();
        core->mediator<IsoEngineMediator>()->registerUiFactory(
            make<SpriteFactory>(), Class::of<GameItemInstanceVO>());
        make<UserDataModule>(UserDataModule::NAME, "test")->startup();
        make<GridDataModule>(GridDataModule::NAME, "test")->startup();
        // Looked up after the modules have started, so that their proxies can be found.
        users = core->proxy<UserDataProxy>();
        grids = core->proxy<GridDataProxy>();
        items = core->proxy<GridItemInstanceProxy>();
        onEngine = core->proxy<IsoEngineItemInstanceProxy>();
        // Must be in place before start(), which waits for one of these events.
        listen(
            { GridDataDefines::INFO_GRID_CONTENT_CHANGED, GridDataDefines::INFO_ITEM_INSTANCE_STATE_CHANGED,
                GridDataDefines::CMD_ITEM_INSTANCE_INTERACTION_CONFIRMED,
                GridDataProxy::INFO_CURRENT_GRID_CHANGED, GridDataProxy::INFO_GRID_UPDATE,
                GuiDefines::CMD_REWARD_RECIEVED });
    }
    ~GroundsTest() override
    {
        // The core goes before the layer, whose container the engine and overlays were given.
        Core::remove("test");
        layer->dispose();
    }

    /// Signs in and lets the own grounds appear.
    void start()
    {
        core->send(MainProxy::INFO_FLASH_READY_CHANGED, true);
        // If the content doesn't come, start() ends here and the lists aren't cleared.
        ASSERT_TRUE(hears("INFO_GRID_CONTENT_CHANGED"));
        heard.clear();
        backend.forgetRequests();
    }
    void visitAFriend()
    {
        const auto friends = core->proxy<FriendsProxy>();
        ASSERT_TRUE(waitUntil([&] { return friends->getAllFriends()->size() > 0; }));
        // The friend's grid isn't there yet when this returns; callers have to wait for the
        // change.
        core->send(UserDataDefines::CMD_CHANGE_CURRENT_USER, friends->getAllFriends()->at(0));
    }
    /// The first item of that kind.
    Ref<GameItemInstanceVO> first(const QString& kind) const
    {
        for (const auto& instance : items->getAllItemInstances())
            if (instance->item && instance->item->id == kind)
                return instance;
        throw Error("there is no " + kind);
    }
    /// What an item stands on.
    Ref<GameItemInstanceVO> below(const Ref<GameItemInstanceVO>& instance) const
    {
        // The content of a cell is ordered from the bottom up, so the neighbour before an item is
        // what it stands on. The item has to be in that cell with something beneath it.
        const auto& stack = *core->proxy<IsoEngineGridProxy>()->getContentAt(
            int(instance->position.x), int(instance->position.y));
        return (std::ranges::find(stack, instance) - 1)->as<GameItemInstanceVO>();
    }
    bool isOnEngine(const Ref<GameItemInstanceVO>& instance) const
    {
        // Compares the instance and not just the id: after an upgrade the id is still found, but
        // the former item no longer counts as standing there.
        return onEngine->getItemInstanceById(instance->id) == instance;
    }
    /// The last request to that path, once it has come.
    localbackend::Received asked(const std::string& path)
    {
        // A request from earlier satisfies this at once, so call forgetRequests() first when a new
        // one to the same path is meant.
        EXPECT_TRUE(waitUntil([&] { return !backend.requests(path).empty(); })) << path;
        return backend.requests(path).back();
    }

    Json own;
    Ref<gpu::Layer> layer;
    Ref<IsoEngineModule> engine;
    Ref<OverlaysModule> overlays;
    Ref<UserDataProxy> users;
    Ref<GridDataProxy> grids;
    // The game's records of the items, while onEngine knows those that stand on the engine. The
    // two can differ until the backend has answered.
    Ref<GridItemInstanceProxy> items;
    Ref<IsoEngineItemInstanceProxy> onEngine;
};
