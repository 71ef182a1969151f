#pragma once

#include "runtime/core/Object.h"

#include <QString>

/// Which help page to open, and the article to begin with.
class FAQSessionVO : public Object {
public:
    explicit FAQSessionVO(const QString& topicUUID, const QString& articleUUID = {})
        : topicUUID(topicUUID)
        , articleUUID(articleUUID)
    {
    }

    const QString topicUUID;
    const QString articleUUID; // null for none
};
