/*
 * Checks that a friend bar costs about the same with 5,000 friends as with 50, at rest, when it is
 * filled and when its pages turn. Both bars are made at the first use and stay on the one stage,
 * so draw() hides the one that isn't measured. Filling goes through a function that makes a friend
 * for a given place.
 */
#include "bench/Figure.h"
#include "bench/Stadium.h"
#include "common/userdata/view/FriendListUi.h"

namespace {

/// A bar with so many friends on the stage.
struct Bar {
    explicit Bar(int friends)
        : friends(friends)
    {
        show();
        ui->displayObject()->setPosition(300, 600);
        Application::get().stage().add(ui->displayObject());
    }
    void show()
    {
        const auto friendAt = [](int place) {
            const auto user = make<UserDataVO>();
            user->name = QString("Friend%1").arg(place);
            return make<FriendVo>(user, nullptr, nullptr);
        };
        ui->setFriends(friends, friendAt, nullptr);
    }
    void click(const char* button)
    {
        PointerEvent click(PointerEvent::CLICK, {});
        ui->displayObject()->need(button)->dispatch(click);
    }

    const int friends;
    const Ref<FriendListUi> ui = make<FriendListUi>();
    int frames = 0;
};

Bar& bar(bool hasMany)
{
    Stadium::get(); // knows the clips
    static auto& many = *new Bar(5'000);
    static auto& few = *new Bar(50);
    return hasMany ? many : few;
}

/// A frame of the game with one of the bars, at rest or while its pages turn.
void draw(bool hasMany, bool isPaging)
{
    Stadium& stadium = Stadium::get();
    Bar& shown = bar(hasMany);
    shown.ui->displayObject()->setVisible(true);
    bar(!hasMany).ui->displayObject()->setVisible(false);
    // Clicks on every tenth frame, ten times forward and then ten times back. Frame 0 counts up to
    // 1, and 1 / 10 % 20 is 0, so it goes forward; frame 100 gives 10 and goes back.
    if (isPaging && shown.frames++ % 10 == 0)
        shown.click(shown.frames / 10 % 20 < 10 ? "btnNext" : "btnPrev");
    Clock::get().advance(Stadium::FRAME);
    stadium.draw([](QPainter& painter) { Application::get().stage().paint(painter, {}, 1); });
}

const Figure resting(
    "a bar of 5,000 friends against one of 50", 1.2, [] { draw(true, false); }, [] { draw(false, false); });
// Fills bars that exist already; building them falls into the first call alone.
const Figure opening(
    "showing 5,000 friends", 1.2, [] { bar(true).show(); }, [] { bar(false).show(); });
const Figure paging(
    "turning the pages of 5,000 friends", 1.2, [] { draw(true, true); }, [] { draw(false, true); });

} // namespace
