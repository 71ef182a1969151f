#include "GameSteps.h"
#include "bench/Figure.h"
#include "bench/Stadium.h"
#include "common/timer/SuperTimerProxy.h"

#include <QProcess>

#include <malloc.h>

#include <stdexcept>

namespace {

/// What the player does in each minute between matches: opens one screen after the other. Each is named with
/// what is on it.
constexpr auto MINUTE = R"(
    visit GuiModule/lineup TeamLineupPopup
    visit GuiModule/teamManagement TeamManagementPopup
    visit GuiModule/transfers TeamManagementPopup
    visit GuiModule/crafting CraftingPopup
    visit GuiModule/shop categoryName
    visit clubMag KlubMagazine
    sleep; wait 3000; answer
)";

/// A backend whose memory isn't the game's.
class OtherProcess {
public:
    OtherProcess()
    {
        qputenv("VELMORA_APP_SECRET", Stadium::SECRET);
        m_backend.start(BACKEND, { "--content", BUILD_DIR "/content/server", "--control", "yes" });
        if (!m_backend.waitForReadyRead())
            throw std::runtime_error("the backend doesn't start");
        baseUrl = m_backend.readAllStandardOutput().trimmed();
    }
    ~OtherProcess()
    {
        m_backend.kill();
        m_backend.waitForFinished();
    }

    QString baseUrl;

private:
    QProcess m_backend;
};

struct Hour {
    Hour()
    {
        addGameSteps(player);
        player.addStep("answer", [this](const QString&) { answerMessages(); });
        player.addStep("visit", [this](const QString& step) {
            if (isFree())
                visit(step.section(' ', 0, 0), step.section(' ', 1));
        });
        player.addStep("sleep", [this](const QString&) { sleep(); });
        player.wait(3000);
        answerMessages();
        afterTenMinutes = bytesAfter(10);
        atTheEnd = bytesAfter(50);
    }
    static const Hour& get()
    {
        static const Hour hour;
        return hour;
    }

    double afterTenMinutes = 0, atTheEnd = 0;

private:
    bool isFree() { return player.has("GuiModule/lineup"); }

    /// Plays on until a minute has gone by without a match, whose screen takes memory too.
    double bytesAfter(int minutes)
    {
        for (int minute = 0, calm = 0; minute < minutes || calm < 2; ++minute) {
            player.follow(MINUTE);
            calm = isFree() ? calm + 1 : 0;
        }
        for (int painting = 0; painting < 4; ++painting)
            player.picture(); // as a window does, until the pictures of all that stands still are taken
        const auto use = mallinfo2();
        return double(use.uordblks + use.hblkhd);
    }

    void visit(const QString& button, const QString& content)
    {
        player.tap(button);
        player.waitFor(content);
        player.wait(1500);
        player.picture();
        while (player.has(content)) { // a message may have come between
            player.pressKey(KeyEvent::BACK);
            player.wait(1000);
            answerMessages();
        }
    }

    /// The rest of a minute goes by for the backend and for the game, as on a device that is put down.
    void sleep()
    {
        constexpr double REST = 50'000; // ms
        const auto timers = stadium.core()->proxy<SuperTimerProxy>();
        const double time = timers->serverTime();
        Clock::get().spend(REST);
        timers->adjustTime(time);
        player.follow(QString("pass %1").arg(REST));
    }

    /// Such as a match's result or a new level.
    void answerMessages()
    {
        const auto button = [this] { return player.has("btnClose") ? "btnClose" : "btnOk"; };
        while (player.has(button())) {
            player.picture();
            player.tap(button());
            player.wait(1000);
        }
    }

    OtherProcess backend;
    Stadium& stadium = *new Stadium(backend.baseUrl);
    Driver& player = stadium.player;
};

// Level. What is in use at a moment varies by half a percent.
const Figure memory = Figure::ofAmounts(
    "memory after an hour against ten minutes", 1.01, [] { return Hour::get().atTheEnd; },
    [] { return Hour::get().afterTenMinutes; });

} // namespace
