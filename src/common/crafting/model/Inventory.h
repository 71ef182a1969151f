#pragma once

#include "runtime/core/List.h"

/// How many of each kind a player owns. The member says of what kind an entry is.
template <auto KIND> class Inventory;
template <class Entry, class Kind, Ref<Kind> Entry::*KIND> class Inventory<KIND> {
public:
    using Entries = List<Ref<Entry>>;

    /// The list lives.
    const Ref<Entries>& entries() const { return m_entries; }

    int count(const Ref<Kind>& kind) const
    {
        const auto entry = find(kind);
        return entry ? entry->count : 0;
    }
    /// One more. False if there is no such kind.
    bool add(const Ref<Kind>& kind)
    {
        if (!kind)
            return false;
        auto entry = find(kind);
        if (!entry) {
            entry = make<Entry>();
            (*entry).*KIND = kind;
            m_entries->add(entry);
        }
        ++entry->count;
        return true;
    }
    /// One less. False if there is none.
    bool remove(const Ref<Kind>& kind)
    {
        const auto entry = find(kind);
        if (!entry)
            return false;
        if (--entry->count == 0)
            m_entries->remove(entry);
        return true;
    }

private:
    Ref<Entry> find(const Ref<Kind>& kind) const
    {
        for (const auto& entry : *m_entries)
            if (kind && (*entry).*KIND == kind)
                return entry;
        return {};
    }

    const Ref<Entries> m_entries = make<Entries>();
};
