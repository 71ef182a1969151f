#pragma once

#include "modules/gui/view/HudElement.h"
#include "modules/gui/view/ui/IconButton.h"
#include "modules/sound/SoundUi.h"
#include "runtime/mvc/Mediator.h"
#include "ui/components/Widgets.h"

class Dict;
class FacebookLogoutButton;
class TeamVO;

/// The buttons around the stadium, each of which opens a screen, and the stadium's music. They differ between
/// the own grounds and those of a friend.
class GuiMediator : public Mediator {
public:
    static constexpr auto NAME = "GuiMediator";

    explicit GuiMediator(const Ref<Container>& container);

protected:
    void onRemove() override;

private:
    enum Grounds { OWN, VISITED, ANY };
    struct Element {
        Grounds grounds; // on which it is shown
        Ref<HudElement> element;
    };

    void makeFeatureButtons();
    void makeSmallButtons();
    Ref<IconButton> addFeature(const char* name, const QString& label, const QString& icon, Grounds grounds,
        double bottomMargin, const Callback<>& tapped);
    Ref<Button> addSmall(const char* name, const QString& icon, double x, const Callback<>& tapped);
    void addSmall(const Ref<Node>& node, QPointF margins);
    Callback<> sends(const char* notification);
    Ref<Clip> clip() const { return viewAs<Clip>(); }

    void gridChanged();
    void fadeOut(const Value& body);
    void fadeIn(const Value& body);
    void showButtons(const Value& body);
    bool isShown(Grounds grounds) const;

    void openSquad();
    void openLineup(const Ref<TeamVO>& team);
    void openOpponentLineup();
    void toggle(const QString& setting, const QString& soundType);
    void toggleLogout();
    void showSettings(const Ref<Dict>& settings);
    void showNews(int count);
    void checkLineup();
    bool isLineupReady() const;
    void setSounds();

    Widgets m_widgets;
    const Ref<SoundUi> m_music, m_click;
    std::vector<Element> m_elements;
    bool m_isAway = false; // faded out
    Ref<IconButton> m_lineup;
    Ref<Button> m_soundButton, m_musicButton;
    Ref<FacebookLogoutButton>
        m_logout; // slides out of its button; only after a login with the social network
};
