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

int FriendRow::lastFirst() const { return std::max(0, m_friends->size() - SEEN); }

void FriendRow::setFriends(const Ref<List<Ref<FriendVo>>>& friends)
{
    if (friends->size() != m_friends->size()) {
        Tween::stopAll(m_content);
        m_content->setX(0);
        m_first = 0;
    }
    m_friends = friends;
    for (const auto& tile : m_tiles)
        if (tile)
            tile->setData({});
    place();
}

void FriendRow::scrollTo(int first)
{
    constexpr double PAGE = SEEN * STEP; // of a longer way only the end is seen
    m_first = std::clamp(first, 0, lastFirst());
    const double target = -m_first * STEP;
    Tween::stopAll(m_content);
    m_content->setX(std::clamp(m_content->x(), target - PAGE, target + PAGE));
    Tween::to(m_content, SLIDE_SECONDS, { { "x", target } }, { .onStep = { this, &FriendRow::place } });
}

void FriendRow::place()
{
    const int tiles = int(m_tiles.size());
    const double left = -m_content->x();
    const int begin = int(left / STEP);
    for (int i = begin; i < begin + tiles; ++i) {
        const bool isSeen = i < m_friends->size() && i * STEP < left + WINDOW.width();
        auto& tile = m_tiles[i % tiles];
        if (isSeen && !tile) {
            tile = m_makeTile();
            m_content->add(tile->displayObject());
        }
        if (!tile)
            continue;
        tile->displayObject()->setVisible(isSeen);
        if (!isSeen || tile->data() == m_friends->at(i))
            continue;
        tile->displayObject()->setX(i * STEP);
        tile->setData(m_friends->at(i));
    }
}

void FriendRow::dispose()
{
    Tween::stopAll(m_content);
    for (const auto& tile : m_tiles)
        if (tile)
            tile->dispose();
    m_tiles = {};
}
