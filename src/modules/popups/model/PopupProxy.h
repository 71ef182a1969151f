#pragma once

#include "runtime/core/List.h"
#include "runtime/display/Node.h"
#include "runtime/mvc/Proxy.h"

/// Which popups are open. The popup layer writes it, everybody may read it.
class PopupProxy : public Proxy {
public:
    static constexpr auto NAME = "PopupProxy";

    PopupProxy()
        : Proxy(NAME, make<Dict>())
    {
    }

    /// The view that was opened last; nothing after any popup has closed.
    const Value& currentPopupObject() const { return data(); }
    void setCurrentPopupObject(const Value& view) { setData(view); }
    bool gpuPopupIsOpen = false;

    /// In the order in which they were opened.
    const std::vector<Ref<Node>>& openPopups() const { return m_openPopups; }
    bool popupIsOpen(const Ref<Node>& view) const
    {
        return std::ranges::find(m_openPopups, view) != m_openPopups.end();
    }
    void addOpenPopup(const Ref<Node>& view) { m_openPopups.push_back(view); }
    void removeOpenPopup(const Ref<Node>& view)
    {
        if (const auto found = std::ranges::find(m_openPopups, view); found != m_openPopups.end())
            m_openPopups.erase(found);
    }

private:
    std::vector<Ref<Node>> m_openPopups;
};
