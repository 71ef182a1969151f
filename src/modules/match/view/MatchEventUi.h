#pragma once

#include "common/crafting/view/ActionCardRenderer.h"
#include "modules/match/model/vo/MatchVO.h"
#include "modules/sound/SoundUi.h"
#include "modules/team/view/LogoRenderer.h"
#include "modules/team/view/ui/renderer/AvatarRenderer.h"
#include "runtime/text/TextField.h"

#include <map>

/// Types a text into a field, letter by letter. All of it finds room there, in smaller letters if need be.
class TypeWriter : public AbstractRenderer {
public:
    /// HTML may only change how letters look; all else in it is text.
    explicit TypeWriter(const Ref<TextField>& field, bool htmlText = false);

protected:
    void render(const Value& text) override;

private:
    void type();
    void show(const QString& text) const;
    void fit() const;

    const Ref<TextField> m_field;
    const bool m_htmlText;
    const double m_fontSize;
    QString m_text;
    double m_startTime = 0;
};

/// Plays what a `MatchEventVo` is: a goal, a card, an injury. All else has no animation.
class MatchEventAnimationRenderer : public AbstractRenderer {
public:
    explicit MatchEventAnimationRenderer(const Ref<Container>& container = make<Container>());

    void dispose() override;

protected:
    void render(const Value& event) override;

private:
    void stop();

    Ref<Clip> m_animation;
};

/// What a played card brings: a text that rises and fades.
class ActionCardBonusUi : public Object {
public:
    ActionCardBonusUi();

    /// The callback is called when it has gone.
    void spawn(QPointF position, int amount, const QString& typeText, uint32_t color = 0xFFFFFF,
        const Callback<>& callback = {});
    const Ref<Clip>& displayObject() const { return m_clip; }
    void dispose();

private:
    void rise();

    const Ref<Clip> m_clip;
    QPointF m_position;
    double m_spawnTime = 0;
    Callback<> m_callback;
};

/// Tells the highlights of a match: who does what, with pictures and sounds, and the action cards played in
/// them.
class MatchEventUi : public Object {
public:
    MatchEventUi();

    /// The box stays open after a highlight whose move isn't terminating, so it gets that one too.
    void showEvent(const Ref<MatchEventVo>& event, const Ref<MatchEventVo>& previous);
    /// Clears the box at the end of a highlight. The callback may show the next one.
    void hide(const Callback<>& callback);
    /// Before the box is taken away.
    void reset();
    /// None clears a place.
    void playActionCards(const Ref<ActionCardVo>& cardA, const Ref<ActionCardVo>& cardB);
    /// The function looks them up by name; each may be missing.
    void setSounds(const std::function<Ref<SoundVO>(const char* name)>& soundOf);

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    /// Where a played card lands.
    struct CardPlace {
        Ref<Clip> clip;
        Ref<ActionCardRenderer> card;
    };

    void showTeam(const Ref<TeamVO>& team);
    void placeText(bool hasFace) const;
    bool playCard(CardPlace& place, CardPlace& other);
    static void clearPlace(const CardPlace& place);
    void showCardText();
    void showBonus(const ActionCardVo& card);

    const Ref<Clip> m_clip, m_picture, m_stars;
    const Ref<TextField> m_text;
    Widgets m_widgets;
    const Ref<SoundUi> m_sound;
    const Ref<MatchEventAnimationRenderer> m_animation;
    const Ref<AvatarRenderer> m_face;
    const Ref<LogoRenderer> m_logo;
    const Ref<TypeWriter> m_typeWriter;
    CardPlace m_cardA, m_cardB;
    Ref<ActionCardBonusUi> m_bonus; // once it was needed
    std::map<int, Ref<SoundVO>> m_sounds; // by the type of event
    Ref<MatchEventVo> m_event;
};

/// The seconds in which an action card can still be played.
class MatchEventTimerUi : public Object {
public:
    MatchEventTimerUi();

    /// To be called on every frame of a highlight.
    void setRemainingTime(const Ref<MatchEventVo>& event, double remaining);
    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    void count(int remaining);

    const Ref<Clip> m_clip;
    const Ref<Clip> m_timer;
    int m_seconds = 0; // shown last
};
