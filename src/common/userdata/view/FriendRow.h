#pragma once

#include "common/userdata/view/UserRenderer.h"
#include "runtime/core/List.h"

/// The tiles of the friend bar, in a window that slides along them. However many friends there are, only the
/// tiles in the window exist.
class FriendRow : public Object {
public:
    using TileFactory = std::function<Ref<UserRenderer>()>;

    FriendRow(const Ref<Container>& window, const TileFactory& makeTile);

    /// Shows them anew; if there are more or fewer than before, from the start.
    void setFriends(const Ref<List<Ref<FriendVo>>>& friends);
    /// Slides until that one is the first in the window, or as far as there are friends.
    void scrollTo(int first);
    int first() const { return m_first; }
    /// The first one of the last page.
    int lastFirst() const;

    void dispose();

private:
    void place();

    static constexpr int SEEN = 5; // and one more on the way

    const TileFactory m_makeTile;
    const Ref<Container> m_content = make<Container>();
    Ref<List<Ref<FriendVo>>> m_friends = make<List<Ref<FriendVo>>>();
    std::array<Ref<UserRenderer>, SEEN + 1> m_tiles; // each shows every sixth friend
    int m_first = 0;
};
