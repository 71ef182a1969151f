#pragma once

#include "common/ui/layout/InterfaceLayout.h"
#include "modules/match/model/vo/MatchVO.h"
#include "runtime/clip/Clip.h"
#include "runtime/mvc/Mediator.h"
#include "ui/components/Button.h"
#include "ui/components/Widgets.h"

/// A badge with the kind of a running match and its score.
class MatchProgressUi : public Object {
public:
    MatchProgressUi();

    void setLabel(const QString& text) { m_clip->write("label", text); }
    void setStanding(const Standing& standing);
    decltype(Button::clickSignal)& viewMatchSignal() const { return m_button->clickSignal; }

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<Button> m_button;
};

/// Keeps a badge on the screen while a match runs. It leads to the match, on the grounds of its home team.
class MatchProgressMediator : public Mediator {
public:
    static constexpr auto NAME = "MatchProgressMediator";

    explicit MatchProgressMediator(const Ref<Container>& container);

private:
    void begin(const Ref<MatchVO>& match);
    void end(const Ref<MatchVO>& match);
    void showStanding();
    void changeTeam();
    void fadeOut(const Value& duration);
    void fadeIn(const Value& duration);

    void showBadge(const Ref<MatchVO>& match);
    void removeBadge();
    void viewMatch();

    const Ref<Container> m_container;
    bool m_isHudAway = false; // the badge comes and goes with it
    // While a match is shown.
    Ref<MatchVO> m_match;
    int m_journey = 0; // on which it began
    Ref<MatchProgressUi> m_badge;
    Ref<InterfaceLayout> m_layout;
};
