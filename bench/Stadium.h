/*
 * Starts the whole game against a local backend, goes to the club's grounds and offers ways to
 * move, paint and record them. The constructor sets folders, launch parameters and billing before
 * it constructs the game, then taps through the start screen with the Driver and waits in
 * settle(). After that, benchmarks send notifications to core() or call pan() and paint(). All
 * painting by draw() goes into one picture that is kept between frames.
 */
#pragma once

#include "Velmora.h"
#include "bench/Draws.h"
#include "common/gamedata/view/ui/iteminstancerenderer/StadiumElementItemInstanceRenderer.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/ui/IsoEngineItemInstanceUi.h"
#include "isoengine/view/IsoEngineMediator.h"
#include "modules/main/MainDefines.h"
#include "runtime/app/Driver.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/data/Json.h"
#include "runtime/device/Extensions.h"
#include "runtime/files/Files.h"
#include "runtime/files/Folders.h"
#include "runtime/gpu/Layer.h"
#include "runtime/mvc/Core.h"
#include "runtime/time/Clock.h"

#include <QTemporaryDir>

#include "localbackend/LocalBackend.h"

/// A running game at the club's grounds, with fans on all stands. There is one for all benchmarks.
struct Stadium {
    static constexpr QSize SCREEN { 1366, 768 };
    static constexpr double FRAME = 1000 / 30.; // ms
    // The game and the backend have to be given the same value.
    static constexpr auto SECRET = "0123456789abcdefghijklmnopqrstuv";

    /// Plays with the backend at this address, else with its own.
    explicit Stadium(QString baseUrl = {})
    {
        // The backend member exists in any case but is started only if no address was given.
        if (baseUrl.isEmpty()) {
            backend.start();
            baseUrl = QString::fromStdString(backend.baseUrl());
        }
        // Program files come from the build, while all that the game stores goes to a temporary
        // folder, so a run doesn't begin with what an earlier one left.
        setFolder(Folder::Application, BUILD_DIR "/content/app");
        setFolder(Folder::Storage, home.path());
        setFolder(Folder::User, home.path());
        ClipLibrary::shared().addFolder(SOURCE_DIR "/content/clips");
        MainDefines::APP_SECRET = SECRET;
        // The paths are appended as they are, so the address must end with a slash.
        Application::get().launchParameters = { { "baseUrl", baseUrl }, { "graphUrl", baseUrl + "v2.1" },
            { "apiBaseURL", baseUrl + "index.php/api/" } };
        // Without a store a message would cover the grounds.
        const Value products = readJson(readFile(SOURCE_DIR "/localbackend/store.json"));
        Extensions::get().billing = make<SimulatedBilling>(products.as<List<>>());
        game->construct();
        player.waitFor("btnPlaynow");
        player.wait(2000); // until it has fallen into its place
        settle([&] { player.tap("btnPlaynow"); });
        // Records the pictures of the grounds into draws instead of painting them.
        QPainter painter(&draws);
        scene().paint(painter, QTransform::fromTranslate(Draws::MARGIN, Draws::MARGIN), 1);
    }
    static Stadium& get()
    {
        // Never deleted, so the game isn't taken down among other statics when the program ends.
        static auto& stadium = *new Stadium;
        return stadium;
    }

    Ref<Core> core() const { return Core::get("Main"); }
    // The current layer's stage holds the grounds; the Application's stage, used in pictures(), is
    // the whole screen.
    const Stage& scene() const { return gpu::Layer::current()->stage(); }

    /// Waits until the club's grounds have come, and fills the stands.
    template <class F> void settle(F goThere)
    {
        bool isThere = false;
        const Core::Observer arrive([&](const Notification&) { isThere = true; });
        // Observed before goThere() runs, so that a change which comes at once isn't missed.
        core()->observe(GridDataDefines::INFO_GRID_CONTENT_CHANGED, arrive);
        goThere();
        player.waitUntil([&] { return isThere; });
        // The observer refers to a local variable and must not outlive this call.
        core()->stopObserving(GridDataDefines::INFO_GRID_CONTENT_CHANGED, arrive);
        for (const auto& instance : core()->proxy<GridItemInstanceProxy>()->getAllItemInstances())
            if (const auto sprite = instance->sprite)
                if (const auto stand = sprite->getRenderer<StadiumElementItemInstanceRenderer>())
                    stand->updateFans(1);
        player.wait(5000);
        // pan() counts its distance from here.
        way = {};
    }

    /// Moves to and fro, and answers how far it is from the middle.
    QPointF pan()
    {
        ++frames;
        // x turns round after 50 frames and y after 25. Over 100 calls the steps cancel out, so
        // the view is back where it began and doesn't drift away in long runs.
        const QPointF step(frames % 100 < 50 ? 7 : -7, frames % 50 < 25 ? 3 : -3);
        const auto view = core()->mediator<IsoEngineMediator>()->ui();
        way += step;
        view->pan(step.x(), step.y());
        view->render();
        core()->send(IsoEngineDefines::INFO_PANNING_VIEW);
        return way;
    }
    /// The next frame of the grounds.
    void paint()
    {
        // Without this, time would stand still for the animations and each frame would be the
        // same.
        Clock::get().advance(FRAME);
        draw([&](QPainter& painter) { scene().paint(painter, {}, 1); });
    }
    /// The pictures that the whole screen is made of now.
    static std::vector<Draws::Draw> pictures()
    {
        Draws draws;
        QPainter painter(&draws);
        Application::get().stage().paint(painter, QTransform::fromTranslate(Draws::MARGIN, Draws::MARGIN), 1);
        return draws.list;
    }
    void drawPictures(const std::vector<Draws::Draw>& pictures)
    {
        draw([&](QPainter& painter) {
            for (const auto& [place, image, source] : pictures)
                if (place.intersects(QRectF({}, SCREEN)))
                    painter.drawImage(place, image, source);
        });
    }
    template <class F> void draw(F content)
    {
        // The picture isn't cleared first, so content has to cover what the last frame left.
        QPainter painter(&picture);
        painter.setRenderHint(QPainter::SmoothPixmapTransform);
        content(painter);
    }

    const QTemporaryDir home;
    LocalBackend backend { { .content = { BUILD_DIR "/content/server" }, .secret = SECRET } };
    Driver player { Application::get(), SCREEN };
    Ref<Velmora> game = make<Velmora>();
    Draws draws;
    QImage picture { SCREEN, QImage::Format_ARGB32_Premultiplied };
    QPointF way;
    int frames = 0;
};
