#pragma once

#include "common/ui/behaviors/Selection.h"
#include "ui/components/Button.h"
#include "ui/components/ListUi.h"
#include "ui/components/WidgetRenderer.h"
#include "ui/components/layout/HOptionLayout.h"

/// A carousel: its data is a list of options, of which the selected one stands in the middle. Players turn it
/// by a tap on another option, by dragging, or with arrows.
///
/// The skin may have the place `List`, else it is the place itself, and the arrows `btnNext` and `btnPrev`.
class OptionListUi : public WidgetRenderer {
public:
    /// What the ring of options looks like; see `HOptionLayout`.
    struct Ring {
        QSizeF size;
        QSizeF option;
        double margin = 0;
        HOptionLayout::Look selected { .scaleX = 1, .scaleY = 1 };
        HOptionLayout::Look others { .scaleX = 1, .scaleY = 1 };
    };
    OptionListUi(const Ref<Clip>& skin, const ListUi::Factory& renderer, const Ring& ring,
        const Ref<SoundPlayer>& selectSound = {});

    /// Told each time that an option is selected, also if it was before, and also by the program.
    Signal<Value> selectionSignal;

    /// None before there are options. It stays when others take their place, if it is among them; else the
    /// one at its place is selected.
    const Value& selection() const { return m_selection; }
    void setSelection(const Value& option);

    /// What acts on the options besides.
    void setBehaviors(ListUi::Behaviors behaviors);
    void reLayout() { m_list->reLayout(); }
    void scrollToData(const Value& option) { m_list->scrollToData(option); }

    void dispose() override;

protected:
    void render(const Value& options) override;

private:
    Ref<Button> makeArrow(const Ref<Clip>& skin, const QString& icon, int step);
    int selectedIndex() const;
    void pick(const Value& option);
    void turnedTo(const Value& option);

    const Ref<SoundPlayer> m_selectSound;
    Ref<HOptionLayout> m_layout;
    Ref<ListUi> m_list;
    const Ref<HighlightBehavior> m_highlight = make<HighlightBehavior>();
    const Ref<SelectionBehavior> m_taps = make<SelectionBehavior>();
    std::vector<Ref<Button>> m_arrows; // none, or both
    std::vector<Value> m_options;
    Value m_selection;
};
