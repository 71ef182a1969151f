#pragma once

#include "runtime/core/List.h"
#include "runtime/mvc/Core.h"

/// What the console's lists call the backend's records.
class CheatObjectFormatter : public Object {
public:
    explicit CheatObjectFormatter(const Ref<Core>& core)
        : m_core(core)
    {
    }

    /// An entry of one of the kinds in `CheatDefines`.
    QString format(const QString& kind, const Dict& entry) const;

private:
    QString formatItems(const Dict& item) const;
    QString formatActionCards(const Dict& card) const;
    QString formatLootItems(const Dict& loot) const;

    const Weak<Core> m_core;
};
