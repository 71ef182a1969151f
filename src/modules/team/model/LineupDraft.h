#pragma once

#include "modules/team/model/vo/LineUpVo.h"

class LineUpProxy;

/// The copy of a line-up that the player edits. There is at most one, of one team.
///
/// It begins with what was sent last, whether the backend has confirmed that or not.
class LineupDraft {
public:
    explicit LineupDraft(const LineUpProxy& lineups)
        : m_lineups(lineups)
    {
    }

    /// None if that team has none.
    Ref<TempLineUpVo> find(const Ref<TeamVO>& team) const;
    /// Begins one if the team has none, which drops another team's. None without a saved line-up.
    Ref<TempLineUpVo> open(const Ref<TeamVO>& team);
    /// Begins anew; what wasn't sent is lost.
    void renew(const Ref<TeamVO>& team);
    void drop() { m_lineup = {}; }

    // Whether there is something in it that wasn't sent.
    bool hasNewPlayers() const;
    bool hasNewTactics() const;
    bool isEdited() const { return hasNewPlayers() || hasNewTactics(); }
    /// As it is now, while the player goes on editing. None without a draft.
    Ref<TempLineUpVo> snapshot() const;

private:
    Ref<TempLineUpVo> latest(const Ref<TeamVO>& team) const;

    const LineUpProxy& m_lineups;
    Ref<TempLineUpVo> m_lineup;
};
