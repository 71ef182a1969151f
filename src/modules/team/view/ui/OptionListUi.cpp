/*
 * Keeps one option of a list selected and passes that choice on to the highlight, the ring layout
 * and the listeners. Taps and arrows go through pick, which plays the sound and then calls
 * setSelection; a turn of the layout gets there through turnedTo, and the program may call
 * setSelection itself, without a sound. When new options arrive, render replaces the old ones
 * first and then repairs the selection if it is no longer among them.
 */
#include "modules/team/view/ui/OptionListUi.h"

#include "runtime/core/List.h"

OptionListUi::OptionListUi(const Ref<Clip>& skin, const ListUi::Factory& renderer, const Ring& ring,
    const Ref<SoundPlayer>& selectSound)
    : WidgetRenderer(skin)
    , m_selectSound(selectSound)
{
    auto place = skin->child<Container>("List");
    if (!place)
        place = skin;
    const double width = ring.size.width(), height = ring.size.height();
    m_layout = m_widgets.add<HOptionLayout>(
        place, width, height, ring.option, ring.margin, ring.selected, ring.others);
    m_list = m_widgets.add<ListUi>(place, renderer, m_layout, width, height, false);
    setBehaviors({});
    m_taps->selectSignal.add(this, &OptionListUi::pick);
    m_layout->selectionChangedSignal.add(this, &OptionListUi::turnedTo);

    const auto next = skin->child<Clip>("btnNext"), previous = skin->child<Clip>("btnPrev");
    if (next && previous) // higher options stand on the left
        m_arrows = { makeArrow(next, "nextPage", -1), makeArrow(previous, "prevPage", 1) };
}

Ref<Button> OptionListUi::makeArrow(const Ref<Clip>& skin, const QString& icon, int step)
{
    const auto arrow = m_widgets.add<Button>(skin, icon);
    arrow->setVisible(false);
    arrow->clickSignal.add(this, [this, step] {
        // Wraps at both ends: with 5 options, step -1 from index 0 gives (0 - 1 + 5) % 5 = 4.
        // Without a selection it counts from 0. The remainder needs at least one option; render
        // shows the arrows only from two on.
        const int count = int(m_options.size());
        pick(Value(m_options[(std::max(selectedIndex(), 0) + step + count) % count]));
    });
    return arrow;
}

void OptionListUi::setBehaviors(ListUi::Behaviors behaviors)
{
    // Added on each call, so that a caller who sets other behaviors does not lose the highlight
    // and the taps.
    behaviors.push_back(m_highlight);
    behaviors.push_back(m_taps);
    m_list->setBehaviors(behaviors);
}

int OptionListUi::selectedIndex() const
{
    const auto found = std::ranges::find(m_options, m_selection);
    return found == m_options.end() ? -1 : int(found - m_options.begin());
}

void OptionListUi::render(const Value& options)
{
    // Must be read before m_options is replaced. If the option at index 2 is gone, the new one at
    // index 2 is selected, or the first if only two have come.
    const int oldIndex = selectedIndex();
    m_options = elements(options);
    const int count = int(m_options.size());
    m_list->setData(options);
    if (count > 0 && selectedIndex() < 0)
        setSelection(Value(m_options[oldIndex >= 0 && oldIndex < count ? oldIndex : 0]));
    for (const auto& arrow : m_arrows)
        arrow->setVisible(count > 1);
}

void OptionListUi::setSelection(const Value& option)
{
    // Stored before the layout is told, so that a turnedTo that comes out of that call finds
    // nothing new to pick.
    m_selection = option;
    m_highlight->setSelection({ option });
    m_layout->setSelection(option);
    selectionSignal.dispatch(option);
}

void OptionListUi::pick(const Value& option)
{
    if (m_selectSound)
        m_selectSound->play();
    setSelection(option);
}

/// Told on every frame of a turn.
void OptionListUi::turnedTo(const Value& option)
{
    // Lets only a change through; otherwise the sound and the signal would come with each frame.
    if (option != m_selection)
        pick(option);
}

void OptionListUi::dispose()
{
    selectionSignal.removeAll();
    m_arrows.clear();
    WidgetRenderer::dispose();
}
