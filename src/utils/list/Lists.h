#pragma once

#include "runtime/core/List.h"

/// A list of what the value holds: a list's elements, a text's characters, a record's values; none for an
/// empty value.
Ref<List<>> toArray(const Value& value);

/// Writes the list's elements over those of the target (a new list if there is none); none if there is no
/// list.
Ref<AnyList> toVector(const Value& list, Ref<AnyList> target = {});

/// Collects one member of every record of a collection, such as ids for a request. With a plain name, members
/// that are empty are left out; with a dotted path all are taken. Appends to the target if one is given.
Ref<AnyList> joinValues(const Value& collection, const QString& path, Ref<AnyList> target = {});
