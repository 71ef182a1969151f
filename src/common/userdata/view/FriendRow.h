#pragma once

#include "common/userdata/view/UserRenderer.h"

/// The tiles of the friend bar, in a window that slides along them. However many friends there are, only the
/// tiles in the window exist, and only their entries are asked for.
class FriendRow : public Object {
public:
    using TileFactory = std::function<Ref<UserRenderer>()>;
    using FriendAt = std::function<Ref<FriendVo>(int place)>;

    FriendRow(const Ref<Container>& window, const TileFactory& makeTile);

    /// Shows them anew; if there are more or fewer than before, from the start.
    void setFriends(int count, const FriendAt& friendAt);
    /// Slides until that one is the first in the window, or as far as there are friends.
    void scrollTo(int first);
    int first() const { return m_first; }
    /// The first one of the last page.
    int lastFirst() const { return std::max(0, m_count - SEEN); }

    void dispose();

private:
    static constexpr int SEEN = 5; // and one more on the way

    struct Tile {
        Ref<UserRenderer> view;
        int place = -1; // of whom it shows
    };

    void place();

    const TileFactory m_makeTile;
    const Ref<Container> m_content = make<Container>();
    int m_count = 0;
    FriendAt m_friendAt;
    std::array<Tile, SEEN + 1> m_tiles; // each for every sixth friend
    int m_first = 0;
};
