#include "GameSteps.h"
#include "bench/Figure.h"
#include "bench/Stadium.h"

#include <malloc.h>

namespace {

/// What the player does in each minute: opens one screen after the other.
constexpr auto MINUTE = R"(
    tap GuiModule/lineup; wait 1500; look; close
    tap GuiModule/teamManagement; wait 1500; look; close
    tap GuiModule/transfers; wait 1500; look; close
    tap GuiModule/crafting; wait 1500; look; close
    tap GuiModule/shop; wait 1500; look; close
    pass 50000; wait 3000; look; close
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
        addGameSteps(player);
        player.addStep("look", [&](const QString&) { player.picture(); });
        player.addStep("close", [&](const QString&) {
            while (player.has("btnClose")) {
                player.tap("btnClose");
                player.wait(1000);
            }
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

const Figure memory = Figure::ofAmounts(
    "memory after an hour against ten minutes", 1, [] { return Hour::get().atTheEnd; },
    [] { return Hour::get().afterTenMinutes; });

} // namespace
