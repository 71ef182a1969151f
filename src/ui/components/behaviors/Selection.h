#pragma once

#include "runtime/core/Signal.h"
#include "runtime/input/PointerEvent.h"
#include "ui/components/IListLayout.h"

#include <map>
#include <unordered_set>

/// How items of a list are selected. Most screens take the ones in common/ui/behaviors.
namespace ui {

template <class T> constexpr bool isSignal = false;
template <class... A> constexpr bool isSignal<Signal<A...>> = true;

/// Tells which item was selected by an event on its renderer.
class SelectionBehavior : public IBehavior {
public:
    explicit SelectionBehavior(const QStringList& events = { PointerEvent::CLICK })
        : m_events(events)
    {
    }

    /// The item, and the event that selected it or what else its renderer tells.
    Signal<Value, Value> selectSignal;

    void applyTo(const Ref<IRenderer>& renderer) override;
    void removeFrom(const Ref<IRenderer>& renderer) override;

protected:
    virtual void onSelect(const Ref<IRenderer>& renderer, Event& event);

    Renderers m_renderers; // that it acts on

private:
    void receive(Event& event);

    const QStringList m_events;
};

/// Passes on a signal that the renderers have themselves, or that something has which they hold:
///
///     make<SelectionSignalBehavior>(&UserRenderer::visitSignal)
///     make<SelectionSignalBehavior>(&Cell::card, &ItemCard::selectSignal, &PackageCard::selectSignal)
///
/// Of several signals, each renderer's is the one of its class. A sender that tells of itself stands for its
/// renderer's item. Renderers without the signal are left alone.
class SelectionSignalBehavior : public SelectionBehavior {
public:
    template <class... Senders, class... Signals>
    requires(isSignal<Signals>&&...) explicit SelectionSignalBehavior(Signals Senders::*... signal)
        : SelectionBehavior(QStringList())
        , m_link([=, this](const Ref<IRenderer>& renderer) { return link(renderer, renderer, signal...); })
    {
    }
    /// The first is a member or a getter of the renderers.
    template <class Holder, class Held, class... Senders, class... Signals>
    requires(!isSignal<Held>) explicit SelectionSignalBehavior(
        Held Holder::*held, Signals Senders::*... signal)
        : SelectionBehavior(QStringList())
        , m_link([=, this](const Ref<IRenderer>& renderer) {
            const auto holder = renderer.as<Holder>();
            return holder ? link(renderer, std::invoke(held, *holder), signal...) : Ref<Link>();
        })
    {
    }

    void applyTo(const Ref<IRenderer>& renderer) override;
    void removeFrom(const Ref<IRenderer>& renderer) override;

private:
    /// Listens to a sender as long as it lives.
    struct Link : Object {
        ~Link() override { cut(); }
        std::function<void()> cut;
    };

    template <class Teller, class Sender, class... A, class... Others>
    Ref<Link> link(const Ref<IRenderer>& renderer, const Ref<Teller>& teller, Signal<A...> Sender::*signal,
        Others... others)
    {
        const auto sender = teller.template as<Sender>();
        if (!sender)
            return link(renderer, teller, others...);
        const Callback<A...> listener
            = [behavior = Weak<SelectionSignalBehavior>(this), renderer = Weak<IRenderer>(renderer),
                  sender = Weak<Sender>(sender)](const A&... told) {
                  if (behavior && renderer)
                      behavior->pass(renderer.lock(), sender.lock(), told...);
              };
        ((*sender).*signal).add(listener);
        const auto link = make<Link>();
        link->cut = [=] { ((*sender).*signal).remove(listener); };
        return link;
    }
    template <class Teller> Ref<Link> link(const Ref<IRenderer>&, const Ref<Teller>&) { return {}; }

    template <class First, class... Rest>
    void pass(
        const Ref<IRenderer>& renderer, const Value& sender, const First& first, const Rest&... rest) const
    {
        const Value told(first);
        selectSignal.dispatch(told == sender ? renderer->data() : told, firstOf(rest...));
    }
    static Value firstOf() { return {}; }
    template <class First, class... Rest> static Value firstOf(const First& first, const Rest&...)
    {
        if constexpr (std::derived_from<First, Object>) // events are told by reference
            return const_cast<First*>(&first);
        else
            return first;
    }

    const std::function<Ref<Link>(const Ref<IRenderer>&)> m_link;
    std::map<const IRenderer*, Ref<Link>> m_links;
};

/// Shows on renderers whether they are selected: a renderer does so itself if it is `ISelectable` and doesn't
/// fail, a clip has the frames "_active" and "_default" for it, and everything else gets darker.
class SelectionMarks {
protected:
    virtual ~SelectionMarks() = default;
    virtual void setSelected(const Ref<IRenderer>& renderer);
    virtual void setNotSelected(const Ref<IRenderer>& renderer);

    void mark(const Ref<IRenderer>& renderer, bool isSelected);
    /// For a renderer that shows another item now. One that bore no mark of ours is left as it is, since it
    /// may bear somebody else's.
    void markAnew(const Ref<IRenderer>& renderer, bool isSelected);

private:
    std::unordered_set<const IRenderer*> m_marked;
};

using Items = std::vector<Value>;

/// Keeps which item, or which items, the player has chosen.
class ChoiceSelectionBehavior : public SelectionBehavior, protected SelectionMarks {
public:
    static constexpr auto SINGLE_SELECT = "singleSelect";
    static constexpr auto MULTI_SELECT = "multiSelect";
    using Condition = std::function<bool(const Value& item)>;

    /// With a preview, the item below the pointer looks selected. A forced selection can't be given up by
    /// choosing the same item again. What doesn't meet the condition can't be chosen.
    explicit ChoiceSelectionBehavior(const QString& mode, bool preview = false, bool forceSelection = false,
        const QStringList& events = { PointerEvent::CLICK }, const Condition& selectCondition = {});

    const Items& selection() const { return m_selection; }
    void setSelection(Items selection);

    void applyTo(const Ref<IRenderer>& renderer) override;
    void removeFrom(const Ref<IRenderer>& renderer) override;

protected:
    void onSelect(const Ref<IRenderer>& renderer, Event& event) override;

private:
    void choose(const Ref<IRenderer>& renderer);
    void showPreview(PointerEvent& event);

    const bool m_multiselect;
    const bool m_preview;
    const bool m_forceSelection;
    const Condition m_selectCondition;
    Items m_selection;
    Ref<IRenderer> m_currentPreview;
};

/// Marks the items that the program selects.
class HighlightBehavior : public IBehavior, protected SelectionMarks {
public:
    const Items& selection() const { return m_selection; }
    void setSelection(Items selection);

    void applyTo(const Ref<IRenderer>& renderer) override;
    void removeFrom(const Ref<IRenderer>& renderer) override;

private:
    Items m_selection;
    Renderers m_renderers;
};

} // namespace ui
