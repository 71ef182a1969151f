/*
 * Puts the engine's model on a screen, for tests that look at sprites and pixels. The fixture
 * builds on the one for the model: it hangs the view into a layer, registers the mediator and a
 * factory for plain sprites, then enlarges the grid and centres on it. Tests add items through it
 * and find their cells on the screen.
 */
#pragma once

#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/Model.h"
#include "isoengine/ui/IsoEngineItemInstanceUi.h"
#include "isoengine/ui/states/IsoEngineAbstractStateRenderer.h"
#include "isoengine/view/IsoEngineMediator.h"
#include "modules/main/GpuUi.h"
#include "runtime/app/Driver.h"
#include "runtime/gpu/Layer.h"
#include "runtime/time/Clock.h"

/// Makes sprites that show nothing by themselves.
class SpriteFactory : public IIsoEngineObjectUiFactory {
public:
    Ref<IIsoEngineObjectUi> createUi(
        const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineConfigurationVO>& options) override
    {
        // The cast fits because the fixture registers this factory for item instances only. Each
        // sprite gets a renderer of its own.
        return make<IsoEngineItemInstanceUi>(
            object.as<IsoEngineItemInstanceVO>(), options, make<IsoEngineAbstractStateRenderer>());
    }
};

/// The engine with its view on a screen of 1000 x 600, the middle of the grid in the middle of the screen.
struct EngineViewTest : EngineModelTest {
    EngineViewTest()
    {
        layer = make<gpu::Layer>(application, Class::of<GpuUi>());
        Clock::get().advance(1);
        layer->root<GpuUi>()->isoEngineContainer->add(view->displayObject());
        view->setSize(1000, 600);
        core->registerMediator(mediator);
        mediator->registerUiFactory(make<SpriteFactory>(), Class::of<IsoEngineItemInstanceVO>());
        grid->setGridSize(40, 40, { 20, 20 });
        core->send(IsoEngineInternalDefines::INFO_ISO_SPACE_CHANGED);
        // Position (0, 0) is cell (20, 20) of the grid, whose middle is at 20.5 * 50 = 1025.
        view->centerOnPt({ 1025, 1025 });
        // Forgets what the set-up itself caused, so that a test hears only what it does.
        core->heard.clear();
    }
    ~EngineViewTest() override
    {
        // The mediator leaves before its layer is disposed; the core itself is removed by the
        // base's destructor, which runs afterwards.
        core->removeMediator(IsoEngineMediator::NAME);
        layer->dispose();
    }

    /// Where a position's cell is on the screen.
    QPointF cell(int x, int y) const { return view->isoToLocal({ (x + 20.5) * 50, (y + 20.5) * 50 }); }
    /// Puts a new item onto the grid.
    Ref<IsoEngineItemInstanceVO> add(const QString& id, const Pt& position, const Pt& bounds)
    {
        const auto item = instanceOf(itemKind(id, {}, bounds), position);
        item->sprite = mediator->createUi(item);
        // Sprites count cells from the grid's corner, positions from its origin: position (2, 3)
        // is cell (22, 23).
        item->sprite->setPosition(position.x + 20, position.y + 20);
        mediator->contentScene()->addChild(item->sprite);
        engine->addObject(item);
        core->heard.clear();
        return item;
    }

    Application& application = Application::get();
    Driver driver { application, { 1000, 600 } };
    Ref<gpu::Layer> layer;
    Ref<IsoView> view = make<IsoView>();
    Ref<IsoEngineMediator> mediator = make<IsoEngineMediator>(view);
};
