/*
 * Searches and changes lists of any element type through their common interface of get, set,
 * append and resize. The searching functions rest on getIndex(), so they share its equality and
 * act on the first match. Insertion and removal shift the elements in place, and a bad position
 * throws before anything has changed.
 */
#include "stdlib/utils/ArrayUtils.h"

#include "runtime/core/Random.h"
#include "runtime/core/Sort.h"
#include "stdlib/errors/Errors.h"

namespace ArrayUtils {

int getIndex(const AnyList& list, const Value& item)
{
    for (int i = 0; i < list.size(); ++i)
        if (list.get(i) == item)
            return i;
    return -1;
}

bool contains(const AnyList& list, const Value& item) { return getIndex(list, item) >= 0; }

bool remove(AnyList& list, const Value& item)
{
    const int index = getIndex(list, item);
    // Can't throw here, since the index was just found.
    if (index >= 0)
        removeAt(list, index);
    return index >= 0;
}

// Rearranges the given list itself and hands the same one back; use copy() first to keep the old
// order.
Ref<List<>> shuffle(const Ref<List<>>& list)
{
    sortStable(list->items, [](const Value&, const Value&) {
        const int quarter = int(4 * randomNumber());
        return quarter == 0 ? -1 : quarter == 1 ? 1 : 0;
    });
    return list;
}

Ref<List<>> copy(const AnyList& list)
{
    // Only the list is new: objects in it are shared with the old one.
    const auto copied = make<List<>>();
    for (int i = 0; i < list.size(); ++i)
        copied->add(list.get(i));
    return copied;
}

bool addUnique(AnyList& list, const Value& item)
{
    if (contains(list, item))
        return false;
    list.append(item);
    return true;
}

void addAt(AnyList& list, int position, const Value& item)
{
    // The position just past the end is refused as well, so this can't append.
    if (position < 0 || position >= list.size())
        throw IndexOutOfBoundsError(
            QString("Try to add element at a position that is out of range. idx: %1, Array.length: %2")
                .arg(position)
                .arg(list.size()));
    list.resize(list.size() + 1);
    // From the back, so that no element is overwritten before it has moved: for position 1 in [a,
    // b, c], c goes to 3, then b to 2.
    for (int i = list.size() - 1; i > position; --i)
        list.set(i, list.get(i - 1));
    list.set(position, item);
}

void removeAt(AnyList& list, int position)
{
    if (position < 0 || position >= list.size())
        throw IndexOutOfBoundsError(
            QString("Try to remove element from a position that is out of range. idx: %1, Array.length: %2")
                .arg(position)
                .arg(list.size()));
    // From the front here: for position 0 in [a, b, c] the list becomes [b, c, c], and the resize
    // drops the spare last one.
    for (int i = position; i + 1 < list.size(); ++i)
        list.set(i, list.get(i + 1));
    list.resize(list.size() - 1);
}

QString getKey(const AnyList& list, const Value& item)
{
    const int index = getIndex(list, item);
    return index < 0 ? QString() : QString::number(index);
}

void removeEmptyElements(AnyList& list)
{
    // Backwards, because a removal moves only elements that have already been looked at.
    for (int i = list.size() - 1; i >= 0; --i)
        if (list.get(i).isNone() || looselyEqual(list.get(i), ""))
            removeAt(list, i);
}

void replace(AnyList& list, const Value& oldItem, const Value& newItem)
{
    const int index = getIndex(list, oldItem);
    if (index < 0)
        throw IllegalArgumentError("Trying to replace not existing object");
    list.set(index, newItem);
}

// A null list has no neighbours. Position -1 stands before the first element, so there hasNext()
// is true for any list that isn't empty.
bool hasNext(const Ref<AnyList>& list, int position) { return list && position + 1 < list->size(); }
bool hasPrev(const Ref<AnyList>& list, int position) { return list && position - 1 >= 0; }

Value getNext(const AnyList& list, int position, bool wrap)
{
    return position + 1 < list.size() ? list.get(position + 1) : wrap ? list.get(0) : Value();
}

Value getPrev(const AnyList& list, int position, bool wrap)
{
    return position >= 1 ? list.get(position - 1) : wrap ? list.get(list.size() - 1) : Value();
}

double sum(const AnyList& list)
{
    double total = 0;
    for (int i = list.size() - 1; i >= 0; --i)
        total += plainNumber(list.get(i));
    return total;
}

} // namespace ArrayUtils
