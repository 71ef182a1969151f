#pragma once

#include "Velmora.h"
#include "modules/main/MainDefines.h"
#include "runtime/app/Driver.h"
#include "runtime/mvc/Core.h"
#include "support/Journal.h"
#include "support/SharedTime.h"

#include "localbackend/LocalBackend.h"
#include <gtest/gtest.h>

/// Answers that are late on purpose cost no real time.
struct PlayerInNoHurry : Driver {
    using Driver::Driver;
    void wait(double milliseconds) override;
};

/// The whole game with a backend of its own, and a player in front of it.
struct RunningGame : testing::Test, Journal {
    explicit RunningGame(const std::string& world = "running club");
    ~RunningGame() override;

    /// Starts it, signs in as a new player and waits until the stadium is seen; an error if it isn't.
    void enter();
    void start();
    /// Takes the welcome's offer to play without the social network.
    void playNow();
    void wait(double milliseconds) { player.wait(milliseconds); }
    /// Whether the player is signed in and all modules have started.
    bool isReady();
    /// Whether all that stands on the shown grounds is there, too.
    bool hasGrounds();
    /// What a text on the screen says; null if it isn't there.
    QString text(const QString& path);
    Ref<Core> core() { return Core::get("Main"); }
    void listen(const QStringList& names) { Journal::listen(core(), names); }

    LocalBackend backend;
    SharedTime time { backend };
    Application& application = Application::get();
    PlayerInNoHurry player { application };
    Ref<Velmora> document;

protected:
    void TearDown() override { player.look(); }
};
