#pragma once

#include "modules/quests/model/vo/QuestVo.h"
#include "modules/sound/SoundUi.h"
#include "ui/components/Button.h"
#include "ui/components/WidgetRenderer.h"
#include "ui/images/ImageRenderer.h"

/// A quest in the column: the character who sets it, and how many of its tasks are done. A new one announces
/// itself.
class QuestRenderer : public WidgetRenderer {
public:
    explicit QuestRenderer(const Ref<SoundUi>& sound);

    Signal<Ref<QuestVo>> selectSignal;

    void dispose() override;

protected:
    void render(const Value& quest) override;

private:
    bool isNew() const;
    void announce();
    void announced();
    void select();

    const Ref<Clip> m_clip;
    const Ref<SoundUi> m_sound;
    const Ref<Button> m_button;
    const Ref<ImageRenderer> m_portrait;
    const Ref<Clip> m_label; // "New!"
    Ref<QuestVo> m_quest;
};

/// The starter's offer, with the time that is left for it.
class SpecialOfferRenderer : public AbstractRenderer {
public:
    /// The function gives what stands on the clock.
    explicit SpecialOfferRenderer(const Handler& countdown);

    Signal<Ref<SpecialOfferVo>> shopRequestSignal;
    Signal<Ref<SpecialOfferVo>> offerExpiredSignal;

    void dispose() override;

protected:
    void render(const Value& offer) override;

private:
    void startClock();
    void stopClock();
    void showTime();

    const Ref<Clip> m_clip;
    const Handler m_countdown;
};

/// A place in the column, for a quest or for the offer.
class BorderElementRenderer : public AbstractRenderer {
public:
    BorderElementRenderer(const Ref<SoundUi>& sound, const Handler& countdown);

    const Ref<IRenderer>& renderer() const { return m_renderer; }

    void dispose() override;

protected:
    void render(const Value& entry) override;

private:
    void drop();

    const Ref<SoundUi> m_sound;
    const Handler m_countdown;
    Ref<IRenderer> m_renderer;
};
