/*
 * Turns loosely typed values into lists: `toArray` makes a new list, `joinValues` goes through
 * such a list to pick one member of each record, and `toVector` copies between lists by position.
 */
#include "utils/list/Lists.h"

Ref<List<>> toArray(const Value& value)
{
    // Null, not a list without elements; `joinValues` then hands its target back untouched.
    if (!truth(value))
        return {};
    const auto result = make<List<>>(elements(value));
    if (value.isText()) {
        for (const QChar character : value.toString())
            result->add(QString(character));
    } else if (const auto dict = value.as<Dict>()) {
        for (const auto& [key, element] : *dict)
            result->add(element);
    }
    return result;
}

Ref<AnyList> toVector(const Value& value, Ref<AnyList> target)
{
    const auto list = value.as<AnyList>();
    if (!list)
        return {};
    if (!target)
        target = make<List<>>();
    // The target only grows: 2 elements written over 5 leave the last 3 as they were.
    if (target->size() < list->size())
        target->resize(list->size());
    for (int i = 0; i < list->size(); ++i)
        target->set(i, list->get(i));
    return target;
}

Ref<AnyList> joinValues(const Value& collection, const QString& path, Ref<AnyList> target)
{
    const auto elements = toArray(collection);
    if (!elements)
        return target;
    if (!target)
        target = make<List<>>();
    // Members taken by a dotted path keep their places in step with the records, even where one is
    // empty.
    const bool dotted = path.indexOf('.') > 0;
    for (const Value& element : *elements) {
        const Value member = readMember(element, path);
        if (dotted || truth(member))
            target->append(member);
    }
    return target;
}
