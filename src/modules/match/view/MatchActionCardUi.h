#pragma once

#include "common/crafting/model/vo/ActionCardVo.h"
#include "common/ui/behaviors/Selection.h"
#include "runtime/clip/Clip.h"
#include "runtime/display/Filters.h"
#include "ui/components/ListUi.h"
#include "ui/components/Widgets.h"

/// Shows on the card that the player has chosen last how its play goes. The marks stay until `reset`.
class ActionCardSelectionBehaviour : public SelectionBehavior {
public:
    ~ActionCardSelectionBehaviour() override { reset(); }

    /// Red: it is being sent.
    void play() { tint({ 1, 0.5, 0.5 }); }
    /// Green.
    void accept() { tint({ 0.5, 1, 0.5 }); }
    /// It shakes.
    void reject();
    /// No card is chosen any longer.
    void reset();

    void applyTo(const Ref<IRenderer>& renderer) override;
    void removeFrom(const Ref<IRenderer>& renderer) override;

protected:
    void onSelect(const Ref<IRenderer>& renderer, Event& event) override;

private:
    void tint(const ColorTransform& color) const;
    void shake() const;

    Ref<Node> m_selected;
    std::optional<QPointF> m_rest; // where it stands, while it shakes
};

/// The action cards of a running match. They are grey but for those that can be played now.
class MatchActionCardUi : public Object {
public:
    MatchActionCardUi();

    /// A card that can be played was tapped.
    Signal<Ref<ActionCardVo>> selectSignal;

    /// A list of cards or nothing; none can be played yet.
    void setActionCards(const Value& cards);
    void setActionCardsSelectable(const Value& cards);

    // What becomes of the chosen card.
    void playActionCard() { m_choice->play(); }
    void acceptActionCard() { m_choice->accept(); }
    void rejectActionCard() { m_choice->reject(); }
    void resetSelection() { m_choice->reset(); }

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    void choose(const Value& card);

    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<ListUi> m_cards;
    const Ref<ActionCardSelectionBehaviour> m_choice = make<ActionCardSelectionBehaviour>();
    const Ref<HighlightBehavior> m_selectable = make<HighlightBehavior>();
};
