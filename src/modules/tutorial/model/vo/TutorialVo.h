#pragma once

#include "runtime/core/Object.h"

#include <QStringList>

/// What explains one screen: a clip with a label for each step, and the texts of the steps.
class TutorialVo : public Object {
public:
    TutorialVo(const QString& animation, const QStringList& headlines, const QStringList& messages)
        : headlines(headlines)
        , messages(messages)
        , animation(animation)
    {
    }

    const QStringList headlines, messages;
    const QString animation; // the clip's class
};
