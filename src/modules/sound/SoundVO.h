#pragma once

#include "runtime/core/Class.h"

/// A sound of the catalogue. One that isn't loaded yet is an empty placeholder.
class SoundVO : public Object {
public:
    FIELDS_OF(SoundVO)
    FIELD(QString, id) = "";
    FIELD(QString, url) = "";
    FIELD(QString, name) = "";

    static void describe(Description& d);
};
