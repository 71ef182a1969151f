/*
 * Draws a long row with six tiles that are used in turn. scrollTo() starts a slide of m_content,
 * each step calls place(), and place() gives a tile that left the window its next place and asks
 * m_friendAt for the entry there.
 */
#include "common/userdata/view/FriendRow.h"

#include "runtime/time/Tween.h"

namespace {

constexpr double STEP = 109; // from tile to tile
constexpr QRectF WINDOW(0, 0, 542, 122);
constexpr double SLIDE_SECONDS = 0.5;

} // namespace

FriendRow::FriendRow(const Ref<Container>& window, const TileFactory& makeTile)
    : m_makeTile(makeTile)
{
    window->setScrollRect(WINDOW);
    window->add(m_content);
}

void FriendRow::setFriends(int count, const FriendAt& friendAt)
{
    // With an equal count the row stays where it is, even in the middle of a slide.
    if (count != m_count) {
        Tween::stopAll(m_content);
        m_content->setX(0);
        m_first = 0;
    }
    m_count = count;
    m_friendAt = friendAt;
    // No friend has the place -1, so place() fills each visible tile again.
    for (Tile& tile : m_tiles)
        tile.place = -1;
    place();
}

void FriendRow::scrollTo(int first)
{
    constexpr double PAGE = SEEN * STEP; // of a longer way only the end is seen
    m_first = std::clamp(first, 0, lastFirst());
    const double target = -m_first * STEP;
    Tween::stopAll(m_content);
    // With 20 friends, a jump from 0 to the end has the target -1635; x is first set to -1090, so
    // that one page of 545 remains to slide.
    m_content->setX(std::clamp(m_content->x(), target - PAGE, target + PAGE));
    Tween::to(m_content, SLIDE_SECONDS, { { "x", target } }, { .onStep = { this, &FriendRow::place } });
}

void FriendRow::place()
{
    const int tiles = int(m_tiles.size());
    const double left = -m_content->x();
    const int begin = int(left / STEP);
    for (int i = begin; i < begin + tiles; ++i) {
        const bool isSeen = i < m_count && i * STEP < left + WINDOW.width();
        // Six places in a row have six different remainders, so no two share a tile: at left = 327
        // the places 3 to 8 use the tiles 3, 4, 5, 0, 1, 2.
        auto& [view, place] = m_tiles[i % tiles];
        if (isSeen && !view) {
            view = m_makeTile();
            m_content->add(view->displayObject());
        }
        if (!view)
            continue;
        view->displayObject()->setVisible(isSeen);
        if (!isSeen || place == i)
            continue;
        place = i;
        view->displayObject()->setX(i * STEP);
        view->setData(m_friendAt(i));
    }
}

void FriendRow::dispose()
{
    // A slide still running would call place() again, which makes new tiles.
    Tween::stopAll(m_content);
    for (const Tile& tile : m_tiles)
        if (tile.view)
            tile.view->dispose();
    m_tiles = {};
}
