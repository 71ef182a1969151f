#pragma once

#include "runtime/mvc/Mediator.h"

class LogoVO;
class MatchVO;
class TeamVO;

/// Paints the stadium in the colours of the club on the screen, and what belongs to guests in theirs.
class TeamColorThemeMediator : public Mediator {
public:
    static constexpr auto NAME = "TeamColorThemeMediator";

    TeamColorThemeMediator();

private:
    /// Whether the colours have changed.
    bool takeColors();
    void repaint();
    void awaitKickOff(const Ref<MatchVO>& match);
    /// Who plays there against the shown team; without a match the own club, whose player is the visitor.
    Ref<LogoVO> guests(const Ref<TeamVO>& shown) const;
    /// One that is played, or begins in a moment.
    Ref<MatchVO> homeMatch(const Ref<TeamVO>& team) const;

    // As applied last; at first no colour at all.
    uint32_t m_color = 0xFFFFFFFF;
    uint32_t m_guestColor = 0xFFFFFFFF;
};
