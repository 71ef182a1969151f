#pragma once

#include "runtime/display/Container.h"

#include <QStringList>

/// The visible texts of a tree that are larger than their fields, or broken inside a word: one line each,
/// with the field's path.
QStringList textsThatDontFit(const Container& tree);
