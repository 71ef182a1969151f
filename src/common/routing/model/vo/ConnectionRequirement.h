#pragma once

#include "runtime/core/Class.h"

/// A road that a state needs, to an item with that tag.
class ConnectionRequirement : public Object {
public:
    ConnectionRequirement(const QString& connectedItemRequiredCategory, bool isOption)
        : connectedItemRequiredCategory(connectedItemRequiredCategory)
        , isOption(isOption)
    {
    }

    const QString connectedItemRequiredCategory;
    const bool isOption; // one of the optional ones is enough
};
