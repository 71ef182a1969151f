#pragma once

#include "runtime/core/Object.h"

/// A sound that a widget plays when it is used, whatever plays it.
class SoundPlayer : public Object {
public:
    /// The sound that it was given last.
    virtual void play() = 0;
};
