#pragma once

#include "common/ui/behaviors/Selection.h"
#include "ui/components/ListUi.h"
#include "ui/components/VScrollBarUi.h"
#include "ui/components/WidgetRenderer.h"

/// A box with the chosen option, which opens a panel with all options.
///
/// Its data is the list of options. The skin has the buttons `btnFadeIn`, which opens, and `btnFadeOut`, the
/// place `activeOption`, and the panel `dropOut` with `listContainer`, `contentScrollbar` and `background`.
class ComboBoxUi : public WidgetRenderer {
public:
    /// The renderers show an option each, one of them the chosen one.
    ComboBoxUi(const Ref<Clip>& skin, const ListUi::Factory& renderer);

    /// The option that the player picked.
    Signal<Value> selectSignal;

    const Value& selection() const { return m_selection; }
    void setSelection(const Value& option);

    void dispose() override;

protected:
    void render(const Value& options) override;

private:
    void open();
    void close();
    void keepPress(Event& event) { event.stopPropagation(); }
    void pick(const Value& option);
    void fitPanel();

    Ref<Clip> m_skin;
    Ref<Clip> m_panel;
    const Ref<Button> m_openButton, m_closeButton;
    const Ref<IRenderer> m_activeElement;
    Ref<ListUi> m_list;
    Ref<VScrollBarUi> m_scrollBar;
    Ref<ChoiceSelectionBehavior> m_choice = make<ChoiceSelectionBehavior>(false, true);
    Value m_selection;
    Ref<Stage> m_stage; // while it is open
};
