#include "GameSteps.h"
#include "bench/Figure.h"
#include "bench/Stadium.h"

#include <malloc.h>

namespace {

/// What the player does in each minute: opens one screen after the other, or watches the match.
constexpr auto MINUTE = R"(
    visit GuiModule/lineup
    visit GuiModule/teamManagement
    visit GuiModule/transfers
    visit GuiModule/crafting
    visit GuiModule/shop
    visit clubMag
    pass 50000; wait 3000; look
)";

double bytesInUse()
{
    const auto use = mallinfo2();
    return double(use.uordblks + use.hblkhd);
}

struct Hour {
    Hour()
    {
        Stadium& stadium = Stadium::get();
        Driver& player = stadium.player;
        const auto look = [&] {
            player.picture();
            while (player.has("btnClose")) {
                player.tap("btnClose");
                player.wait(1000);
            }
        };
        addGameSteps(player);
        player.addStep("look", [&](const QString&) { look(); });
        player.addStep("visit", [&](const QString& button) {
            if (!player.has(button))
                return;
            player.tap(button);
            player.wait(1500);
            look();
        });
        for (int minute = 1; minute <= 60; ++minute) {
            player.follow(MINUTE);
            stadium.backend.forgetRequests();
            if (minute == 10)
                afterTenMinutes = bytesInUse();
        }
        atTheEnd = bytesInUse();
    }
    static const Hour& get()
    {
        static const Hour hour;
        return hour;
    }

    double afterTenMinutes = 0, atTheEnd = 0;
};

// What the end of a season shows for the first time stays ready for the next one; after that nothing grows.
const Figure memory = Figure::ofAmounts(
    "memory after an hour against ten minutes", 1.15, [] { return Hour::get().atTheEnd; },
    [] { return Hour::get().afterTenMinutes; });

} // namespace
