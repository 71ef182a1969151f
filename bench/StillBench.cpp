#include "bench/Figure.h"
#include "bench/Stadium.h"

#include <ctime>

namespace {

/// A window, as far as it costs anything: it paints each frame in which there is something new to see.
struct Screen {
    Screen()
    {
        Clock::get().onStep(Clock::Step::Draw, [this] {
            const Stage& stage = Application::get().stage();
            if (std::exchange(shown, stage.appearance()) != stage.appearance())
                stadium.draw([&](QPainter& painter) { stage.paint(painter, {}, 1); });
        });
    }
    static Screen& get()
    {
        static auto& screen = *new Screen;
        return screen;
    }

    /// The CPU time of a second, after a moment in which all has come to rest. Measured a few times only: a
    /// match would change the picture.
    double second()
    {
        stadium.player.wait(2000);
        const std::clock_t start = std::clock();
        stadium.player.wait(1000);
        return double(std::clock() - start) / CLOCKS_PER_SEC;
    }

    Stadium& stadium = Stadium::get();
    std::pair<uint64_t, uint64_t> shown;
};

double movingStadium() { return Screen::get().second(); }

const Figure page = Figure::ofAmounts(
    "an open page against the stadium", 0.2,
    [] {
        Driver& player = Screen::get().stadium.player;
        player.tap("GuiModule/lineup");
        player.waitFor("TeamLineupPopup");
        const double time = Screen::get().second();
        player.pressKey(KeyEvent::BACK);
        return time;
    },
    movingStadium);

const Figure withoutFocus = Figure::ofAmounts(
    "a window without the focus against the stadium", 0.2,
    [] {
        Screen& screen = Screen::get();
        Application::get().activate(false);
        const double time = screen.second();
        Application::get().activate(true);
        return time;
    },
    movingStadium);

} // namespace
