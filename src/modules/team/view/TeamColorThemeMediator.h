#pragma once

#include "runtime/mvc/Mediator.h"

/// Paints the stadium in the colours of the club on the screen, and what belongs to guests in the own ones.
class TeamColorThemeMediator : public Mediator {
public:
    static constexpr auto NAME = "TeamColorThemeMediator";

    TeamColorThemeMediator();

private:
    /// Whether the colours have changed.
    bool takeColors();
    void repaint();

    // As applied last; at first no colour at all.
    uint32_t m_color = 0xFFFFFFFF;
    uint32_t m_ownColor = 0xFFFFFFFF;
};
