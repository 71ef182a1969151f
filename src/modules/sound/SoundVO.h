#pragma once

#include "runtime/core/Class.h"

/// A sound of the catalogue. One that isn't loaded yet is an empty placeholder with its id.
class SoundVO : public Object {
public:
    QString id = "";
    QString url = "";
    QString name = "";

    static void describe(Description& d)
    {
        d.field("id", &SoundVO::id);
        d.field("url", &SoundVO::url);
        d.field("name", &SoundVO::name);
    }
};
