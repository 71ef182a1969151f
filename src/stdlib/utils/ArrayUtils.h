#pragma once

#include "runtime/core/List.h"

/// General work on lists. Elements are found if they are the same object, or the same text or number.
namespace ArrayUtils {

bool remove(AnyList& list, const Value& item);
bool contains(const AnyList& list, const Value& item);
int getIndex(const AnyList& list, const Value& item);
Ref<List<>> shuffle(const Ref<List<>>& list);
Ref<List<>> copy(const AnyList& list);
bool addUnique(AnyList& list, const Value& item);
/// Errors if there is no element at the position.
void addAt(AnyList& list, int position, const Value& item);
void removeAt(AnyList& list, int position);
/// The position as a text; null if the list doesn't hold the item.
QString getKey(const AnyList& list, const Value& item);
/// Takes out what is nothing, an empty text, 0 or false.
void removeEmptyElements(AnyList& list);
/// An error if the list doesn't hold the old item.
void replace(AnyList& list, const Value& oldItem, const Value& newItem);

bool hasNext(const Ref<AnyList>& list, int position);
bool hasPrev(const Ref<AnyList>& list, int position);
/// Nothing beyond the end, or the element at the other end if it wraps.
Value getNext(const AnyList& list, int position, bool wrap = false);
Value getPrev(const AnyList& list, int position, bool wrap = false);
double sum(const AnyList& list);

} // namespace ArrayUtils
