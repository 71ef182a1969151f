#pragma once

#include "runtime/mvc/Mediator.h"

class LogoVO;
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
    /// Who plays there against the shown team; without a match the own club, whose player is the visitor.
    Ref<LogoVO> guests(const Ref<TeamVO>& shown) const;

    // As applied last; at first no colour at all.
    uint32_t m_color = 0xFFFFFFFF;
    uint32_t m_guestColor = 0xFFFFFFFF;
};
