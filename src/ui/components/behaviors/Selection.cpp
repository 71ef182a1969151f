/*
 * Turns events on a list's renderers into selected items and keeps the renderers' looks in step
 * with the selection. An event goes through `receive` to the virtual `onSelect`, where a choosing
 * behavior tests its condition and changes its selection before the base class dispatches the
 * item. Looks are drawn by `mark`, which also remembers the renderers that bear one. Since a
 * renderer may come back with another item, applying it again compares its present item with the
 * selection.
 */
#include "ui/components/behaviors/Selection.h"

#include "runtime/clip/Clip.h"
#include "runtime/display/Filters.h"

namespace ui {

namespace {

    template <class Things, class Thing> bool contains(const Things& things, const Thing& thing)
    {
        return std::ranges::find(things, thing) != things.end();
    }

    /// Whether the renderer could show it by itself.
    bool tellRenderer(const Ref<IRenderer>& renderer, bool isSelected)
    try {
        // An error from the cast or from `setSelected` counts as not shown, so the caller falls
        // back to frames or color.
        const auto selectable = renderer.as<ISelectable>();
        if (selectable)
            selectable->setSelected(isSelected);
        return bool(selectable);
    } catch (const Error&) {
        return false;
    }

} // namespace

void SelectionBehavior::applyTo(const Ref<IRenderer>& renderer)
{
    // A renderer that is applied again is still kept only once.
    if (!contains(m_renderers, renderer))
        m_renderers.push_back(renderer);
    for (const QString& type : m_events)
        renderer->displayObject()->on(type, this, &SelectionBehavior::receive);
}

void SelectionBehavior::removeFrom(const Ref<IRenderer>& renderer)
{
    std::erase(m_renderers, renderer);
    if (renderer->displayObject())
        for (const QString& type : m_events)
            renderer->displayObject()->off(type, this, &SelectionBehavior::receive);
}

void SelectionBehavior::receive(Event& event)
{
    // `currentTarget` is the object that was listened on, even if the pointer hit one of its
    // children.
    const auto renderer = std::ranges::find_if(
        m_renderers, [&](const auto& known) { return known->displayObject() == event.currentTarget; });
    // The copied `Ref` keeps the renderer alive and in reach if a handler changes `m_renderers`
    // meanwhile.
    if (renderer != m_renderers.end())
        onSelect(Ref(*renderer), event);
}

void SelectionBehavior::onSelect(const Ref<IRenderer>& renderer, Event& event)
{
    selectSignal.dispatch(renderer->data(), &event);
}

void SelectionSignalBehavior::applyTo(const Ref<IRenderer>& renderer)
{
    // What the renderer holds may be another one than the last time.
    m_links.erase(renderer.get());
    // The old link was erased first, and its destructor took the listener off the former sender.
    // An empty link means that the renderer lacks the signal.
    if (const auto link = m_link(renderer))
        m_links[renderer.get()] = link;
}

void SelectionSignalBehavior::removeFrom(const Ref<IRenderer>& renderer) { m_links.erase(renderer.get()); }

void SelectionMarks::setSelected(const Ref<IRenderer>& renderer)
{
    if (tellRenderer(renderer, true))
        return;
    const Ref<Node>& view = renderer->displayObject();
    if (const auto clip = view.as<Clip>(); clip && clip->hasLabel("_active"))
        return clip->goToAndStop("_active");
    view->setColorTransform(ColorTransform::brightness(0.8));
}

void SelectionMarks::setNotSelected(const Ref<IRenderer>& renderer)
{
    if (tellRenderer(renderer, false))
        return;
    const Ref<Node>& view = renderer->displayObject();
    // There is no return after the frame, unlike in `setSelected`: a clip with `_default` but
    // without `_active` was darkened and needs its color back.
    if (const auto clip = view.as<Clip>(); clip && clip->hasLabel("_default"))
        clip->goToAndStop("_default");
    view->setColorTransform({});
}

void SelectionMarks::mark(const Ref<IRenderer>& renderer, bool isSelected)
{
    // The set is updated even for a disposed renderer. Otherwise its address would stay behind,
    // and a later renderer at the same address would pass for marked.
    if (isSelected)
        m_marked.insert(renderer.get());
    else
        m_marked.erase(renderer.get());
    if (!renderer->displayObject())
        return; // disposed
    isSelected ? setSelected(renderer) : setNotSelected(renderer);
}

void SelectionMarks::markAnew(const Ref<IRenderer>& renderer, bool isSelected)
{
    if (isSelected || m_marked.contains(renderer.get()))
        mark(renderer, isSelected);
}

// Any mode other than `MULTI_SELECT` selects a single item.
ChoiceSelectionBehavior::ChoiceSelectionBehavior(const QString& mode, bool preview, bool forceSelection,
    const QStringList& events, const Condition& selectCondition)
    : SelectionBehavior(events)
    , m_multiselect(mode == MULTI_SELECT)
    , m_preview(preview)
    , m_forceSelection(forceSelection)
    , m_selectCondition(selectCondition)
{
}

void ChoiceSelectionBehavior::setSelection(Items selection)
{
    // The previewed renderer may have left `m_renderers`, so it is unmarked by itself before the
    // loop marks what is selected.
    if (const auto preview = std::exchange(m_currentPreview, nullptr))
        mark(preview, false);
    m_selection = std::move(selection);
    // Marking calls into the renderers, so the loop runs over a copy of the list. No signal is
    // sent from here.
    for (const auto& renderer : Renderers(m_renderers))
        mark(renderer, contains(m_selection, renderer->data()));
}

void ChoiceSelectionBehavior::applyTo(const Ref<IRenderer>& renderer)
{
    SelectionBehavior::applyTo(renderer);
    if (m_preview)
        renderer->displayObject()->on(PointerEvent::ROLL_OVER, this, &ChoiceSelectionBehavior::showPreview);
    markAnew(renderer, contains(m_selection, renderer->data()));
}

void ChoiceSelectionBehavior::removeFrom(const Ref<IRenderer>& renderer)
{
    SelectionBehavior::removeFrom(renderer);
    if (renderer->displayObject())
        renderer->displayObject()->off(PointerEvent::ROLL_OVER, this, &ChoiceSelectionBehavior::showPreview);
    // Without this the reference would keep a removed renderer alive, and the next `setSelection`
    // would draw on it.
    if (m_currentPreview == renderer)
        m_currentPreview = nullptr;
    markAnew(renderer, false);
}

void ChoiceSelectionBehavior::onSelect(const Ref<IRenderer>& renderer, Event& event)
{
    if (m_selectCondition && !m_selectCondition(renderer->data()))
        return;
    // The choice comes before the signal, so listeners already find the new `selection()`. The
    // signal is sent even if a forced selection stayed the same.
    choose(renderer);
    SelectionBehavior::onSelect(renderer, event);
}

// With A selected, choosing B gives {B} in single mode and {A, B} in multi mode. Choosing A again
// gives {} in both, except that a forced single selection keeps {A}.
void ChoiceSelectionBehavior::choose(const Ref<IRenderer>& renderer)
{
    const Value item = renderer->data();
    const bool wasSelected = contains(m_selection, item);
    if (m_multiselect) {
        if (wasSelected)
            std::erase(m_selection, item);
        else
            m_selection.push_back(item);
        mark(renderer, !wasSelected);
    } else if (!wasSelected)
        setSelection({ item });
    else if (!m_forceSelection)
        setSelection({});
}

void ChoiceSelectionBehavior::showPreview(PointerEvent& event)
{
    for (const auto& renderer : Renderers(m_renderers)) {
        const bool isBelowPointer = renderer->displayObject() == event.currentTarget;
        // The mark also leaves the chosen renderer while another one is below the pointer.
        // `m_selection` stays untouched, and the next `setSelection` draws from it again.
        mark(renderer, isBelowPointer);
        if (isBelowPointer)
            m_currentPreview = renderer;
    }
}

void HighlightBehavior::setSelection(Items selection)
{
    m_selection = std::move(selection);
    for (const auto& renderer : Renderers(m_renderers))
        mark(renderer, contains(m_selection, renderer->data()));
}

void HighlightBehavior::applyTo(const Ref<IRenderer>& renderer)
{
    if (!contains(m_renderers, renderer))
        m_renderers.push_back(renderer);
    markAnew(renderer, contains(m_selection, renderer->data()));
}

void HighlightBehavior::removeFrom(const Ref<IRenderer>& renderer)
{
    // A renderer that was not in the list keeps its look.
    if (std::erase(m_renderers, renderer) > 0)
        mark(renderer, false);
}

} // namespace ui
