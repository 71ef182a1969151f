#pragma once

#include "modules/gui/model/vo/SingleRewardVo.h"
#include "runtime/gpu/Sprite.h"
#include "runtime/time/Clock.h"
#include "ui/components/AbstractRenderer.h"
#include "ui/gpu/FlashToGpuDisplayObject.h"
#include "ui/gpu/GpuTextField.h"

/// How a reward begins to show. All places are points of the screen.
struct RewardSpawn {
    QPointF anchor; // above the item
    Ref<SingleRewardVo> reward;
    int direction = 0; // in which it pops out: -1 left, 1 right
    double delay = 0; // ms
    double height = 75; // of the item
    QString title, amount; // of a text
    uint32_t color = 0xFFFFFF;
    QPointF offset; // from the anchor
};

/// Shows a piece of a reward above the stadium.
class IRewardUi : public Object {
public:
    Signal<Ref<IRewardUi>> removeSignal; // it has finished
    Signal<Ref<IRewardUi>> collectionSignal; // the player has it now

    /// None once it is destructed.
    virtual Ref<Node> displayObject() const = 0;
    const Ref<SingleRewardVo>& reward() const { return m_reward; }
    /// Where it rests, seen from its anchor.
    virtual QPointF spawnOffset() const { return {}; }
    virtual void spawn(const RewardSpawn& spawn) = 0;
    /// Takes a new anchor: its item is seen elsewhere.
    virtual void moveTo(QPointF anchor) = 0;
    /// Sends it to a point of the screen.
    virtual void fadeOut(QPointF) { }
    virtual void destruct() = 0;

protected:
    Ref<SingleRewardVo> m_reward;
};

/// Pops out of an item, drops beside it, rests and is collected; then it flies to its counter.
class RewardUi : public IRewardUi {
public:
    /// The renderer draws the piece into the GPU tree.
    explicit RewardUi(const Ref<IRenderer>& renderer)
        : m_renderer(renderer)
    {
    }

    Ref<Node> displayObject() const override { return m_renderer ? m_renderer->displayObject() : nullptr; }
    QPointF spawnOffset() const override { return m_rest; }
    void spawn(const RewardSpawn& spawn) override;
    void moveTo(QPointF anchor) override;
    void fadeOut(QPointF target) override;
    void destruct() override;

private:
    void drop();
    void fly();
    void place(QPointF position);
    void stop();

    Ref<IRenderer> m_renderer;
    double m_startTime = 0;
    QPointF m_anchor, m_rest;
    QPointF m_start, m_target; // of the flight
    Clock::Ticket m_ticket = 0; // while it rests
    bool m_isFlying = false;
};

/// A text that rises from an item.
class BonusUi : public IRewardUi {
public:
    BonusUi();

    Signal<Ref<BonusUi>> beginSignal; // from now on it is seen
    /// Where its letters are on the screen; nothing as long as it isn't seen.
    QRectF letters() const;
    /// All that they will cover until it ends.
    QRectF way() const;
    /// To the right; to the left if negative.
    void stepAside(double way);

    Ref<Node> displayObject() const override { return m_container; }
    void spawn(const RewardSpawn& spawn) override;
    void moveTo(QPointF anchor) override { m_anchor = anchor; }
    void destruct() override;

private:
    Ref<GpuTextField> addLabel(double size, double y);
    void rise();

    Ref<gpu::Sprite> m_container = make<gpu::Sprite>();
    const Ref<GpuTextField> m_amount, m_title;
    double m_startTime = 0;
    QPointF m_anchor, m_offset;
};

/// Draws the icon of a piece: a coin, a contract or a star.
class RewardIconRenderer : public AbstractRenderer {
public:
    RewardIconRenderer();

    void dispose() override;

protected:
    void render(const Value& piece) override;

private:
    Ref<FlashToGpuDisplayObject> picture() const { return displayObject().as<FlashToGpuDisplayObject>(); }
};
