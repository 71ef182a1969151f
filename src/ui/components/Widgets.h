#pragma once

#include "runtime/app/Errors.h"
#include "runtime/core/Object.h"

#include <vector>

/// The widgets of a view. They end with it, the last one first:
///
///     Widgets m_widgets;
///     Ref<Button> m_close = m_widgets.add<Button>(m_clip->need("btnClose"));
class Widgets {
public:
    Widgets() = default;
    Widgets(const Widgets&) = delete;
    Widgets& operator=(const Widgets&) = delete;
    ~Widgets() { end(); }

    template <class Widget, class... Arguments> Ref<Widget> add(Arguments&&... arguments)
    {
        return keep(make<Widget>(std::forward<Arguments>(arguments)...));
    }
    /// One that was made elsewhere.
    template <class Widget> Ref<Widget> keep(const Ref<Widget>& widget)
    {
        m_ends.emplace_back(widget, [](Object& object) {
            auto& ended = dynamic_cast<Widget&>(object);
            if constexpr (requires { ended.destruct(); })
                ended.destruct();
            else
                ended.dispose();
        });
        return widget;
    }
    /// Earlier than the view itself.
    void end()
    {
        while (!m_ends.empty()) {
            const auto [widget, end] = m_ends.back();
            m_ends.pop_back();
            guarded("ending a widget", [&] { end(*widget); });
        }
    }

private:
    std::vector<std::pair<Ref<Object>, void (*)(Object&)>> m_ends;
};
