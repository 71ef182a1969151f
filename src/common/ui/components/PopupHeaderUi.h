#pragma once

#include "common/ui/layout/StageResizeUtil.h"
#include "modules/quests/model/vo/NpcVo.h"
#include "modules/sound/SoundUi.h"
#include "ui/components/Button.h"
#include "ui/components/Widgets.h"
#include "ui/images/ImageRenderer.h"

/// The buttons of a header, as in `PopupHeaderOptions { .hasHelp = true }`.
struct PopupHeaderOptions {
    bool hasClose = true;
    bool hasHelp = false;
    bool fillsScreen = false; // the buttons keep to the screen's edges
};

/// The head of a classic popup: headline, second line, the portrait of who speaks, and round buttons. Its
/// skin has `headlineTxt`, `npcMc` and `btnClose`, and may have `headlineTwoLinesTxt`, `subheadlineTxt`,
/// `btnHelp`, `btnBack` and `btnRepeatTutorial`.
class PopupHeaderUi : public Object {
public:
    using ClickSignal = decltype(Button::clickSignal);

    explicit PopupHeaderUi(const Ref<Clip>& skin, const QString& headline = {},
        const QString& subheadline = {}, const PopupHeaderOptions& options = {});

    /// Shown in upper case.
    void setHeadline(const QString& text);
    void setSubheadline(const QString& text);
    void setEnableSubheader(bool enabled);
    /// The texts take the room of a portrait that isn't there.
    void setNpc(const Ref<NpcVo>& npc);
    /// What its buttons play.
    void setSound(const Ref<SoundVO>& sound);

    // Only of headers that were made with that button.
    ClickSignal& closeSignal() const { return m_close->clickSignal; }
    ClickSignal& helpSignal() const { return m_help->clickSignal; }
    // Of all headers whose skin has the button, which is hidden at first; else none.
    ClickSignal* backSignal() const { return signalOf(m_back); }
    ClickSignal* repeatTutorialSignal() const { return signalOf(m_repeatTutorial); }
    void showBackButton(bool show) { this->show(m_back, show); }
    void showRepeatTutorialButton(bool show) { this->show(m_repeatTutorial, show); }

    const Ref<Clip>& displayObject() const { return m_skin; }
    void dispose();

private:
    Ref<Button> makeButton(const QString& name, const QString& icon);
    Ref<Button> makeHiddenButton(const QString& name, const QString& icon);
    void hide(const QString& name) const;
    static void show(const Ref<Button>& button, bool show);
    static ClickSignal* signalOf(const Ref<Button>& button)
    {
        return button ? &button->clickSignal : nullptr;
    }
    void placeTexts();
    void fillRoom();
    bool showHeadline();
    void placePortrait(const Ref<ImageRendererBase>& renderer, const Ref<Node>& image);
    void lightPortrait();
    void layout(double stageWidth);

    struct Text {
        Ref<TextField> field;
        QPointF place; // as drawn
    };

    Ref<Clip> m_skin;
    const double m_right; // the skin's edge as drawn
    std::vector<Text> m_texts; // the headlines and the line below them
    QString m_headline;
    Widgets m_widgets;
    Ref<SoundUi> m_sound;
    Ref<Button> m_close, m_help, m_back, m_repeatTutorial;
    Ref<ImageRenderer> m_portrait;
    Ref<StageResizeUtil> m_stageResize;
};
