#include "GameSteps.h"
#include "bench/Figure.h"
#include "bench/Stadium.h"

#include <malloc.h>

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
    pass 50000; wait 3000; answer
)";

struct Hour {
    Hour()
    {
        addGameSteps(player);
        player.addStep("answer", [this](const QString&) { answerMessages(); });
        player.addStep("visit", [this](const QString& step) {
            if (isFree())
                visit(step.section(' ', 0, 0), step.section(' ', 1));
        });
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
    /// Whether no match is on, whose screen takes memory too.
    bool isFree() { return player.has("GuiModule/lineup"); }

    double bytesAfter(int minutes)
    {
        for (int minute = 0; minute < minutes || !isFree(); ++minute) {
            player.follow(MINUTE);
            stadium.backend.forgetRequests();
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
        player.pressKey(KeyEvent::BACK);
        player.wait(1000);
        answerMessages();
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

    Stadium& stadium = Stadium::get();
    Driver& player = stadium.player;
};

// Level but for 5 MB: the few screens that open only when a season ends stay ready for the next one.
const Figure memory = Figure::ofAmounts(
    "memory after an hour against ten minutes", 1.03, [] { return Hour::get().atTheEnd; },
    [] { return Hour::get().afterTenMinutes; });

} // namespace
