/*
 * Starts a complete engine for a test and lets it be driven by commands sent through `core`, whose
 * record of messages the test reads back with `heard()`. Placement is checked on three sides at
 * once: the grid, the engine's list of objects and the scene with the sprites. Each call of
 * `heard()` empties the record, so where a test calls it decides which messages the next
 * expectation sees.
 */
#pragma once

#include "View.h"

#include "isoengine/IsoEngineDefines.h"
#include "isoengine/IsoEngineModule.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"

#include <QRegularExpression>

/// The whole engine, started as the game starts it, with a grid of 20 x 20 cells around position (0, 0).
struct EngineTest : testing::Test {
    // The core is installed under "engine" before the module is made with that name, and mediator
    // and proxies are fetched after startup. The closing call of `heard()` drops what the setup
    // itself reported.
    EngineTest()
    {
        Core::install("engine", core);
        layer = make<gpu::Layer>(Application::get(), Class::of<GpuUi>());
        Clock::get().advance(1);
        module = make<IsoEngineModule>(
            IsoEngineModule::NAME, "engine", layer->root<GpuUi>()->isoEngineContainer);
        module->startup();
        module->ui->setSize(1000, 600);
        view = core->mediator<IsoEngineMediator>();
        view->registerUiFactory(make<SpriteFactory>(), Class::of<IsoEngineItemInstanceVO>());
        engine = core->proxy<IsoEngineProxy>();
        grid = core->proxy<IsoEngineGridProxy>();
        action = core->proxy<IsoEngineActionProxy>();

        const auto space = make<IsoEngineSpaceVO>();
        space->gridWidth = space->gridHeight = 20;
        core->send(IsoEngineDefines::CMD_SET_ISO_SPACE, space);
        heard();
    }
    ~EngineTest() override
    {
        Core::remove("engine");
        layer->dispose();
    }

    static Ref<IsoEngineObjectNotificationVO> request(const Ref<IsoEngineObjectVO>& object)
    {
        const auto made = make<IsoEngineObjectNotificationVO>();
        made->object = object;
        return made;
    }
    /// Puts an item onto the grid.
    Ref<IsoEngineItemInstanceVO> add(const Ref<IsoEngineItemVO>& item, const Pt& position = {})
    {
        const auto instance = instanceOf(item, position);
        core->send(IsoEngineDefines::CMD_ADD_OBJECT, request(instance));
        EXPECT_TRUE(isPlaced(instance));
        heard();
        return instance;
    }
    /// Whether an object stands where it is, is known, and is seen there among the others.
    bool isPlaced(const Ref<IsoEngineItemInstanceVO>& object) const
    {
        const CellStack* stack = grid->getContentAt(int(object->position.x), int(object->position.y));
        const auto& all = engine->getAllObjects();
        // Counting exactly one also catches an object entered twice. Cells are 50 wide, so with
        // the origin at column 10 an object at column 2 has its sprite at x = 600.
        return stack && std::count(stack->begin(), stack->end(), object) == 1
            && std::count(all.begin(), all.end(), object) == 1 && object->sprite
            && object->sprite->parent() == view->contentScene()
            && object->sprite->x() == (object->position.x + grid->grid()->origin.x()) * 50;
    }
    /// What was told since it was last asked, without the commands.
    QStringList heard()
    {
        return std::exchange(core->heard, {}).filter(QRegularExpression("^INFO_(?!ACTION_MODE)"));
    }

    Application& application = Application::get();
    // Members are initialised in the order of declaration, so `application` has to stay above the
    // driver that takes it.
    Driver driver { application, { 1000, 600 } };
    Ref<EngineModelTest::ListeningCore> core = make<EngineModelTest::ListeningCore>();
    Ref<gpu::Layer> layer;
    Ref<IsoEngineModule> module;
    Ref<IsoEngineMediator> view;
    Ref<IsoEngineProxy> engine;
    Ref<IsoEngineGridProxy> grid;
    Ref<IsoEngineActionProxy> action;
};
