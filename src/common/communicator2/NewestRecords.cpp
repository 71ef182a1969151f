/*
 * Remembers what each answer told of a record, sorted by the backend's time, and lays newer
 * tellings over an older one that comes late.
 */
#include "common/communicator2/NewestRecords.h"

#include "runtime/core/List.h"

#include <algorithm>

namespace {

constexpr const char* KEYS[] { "flash_id", "id", "item_id" }; // the first that a record has is its own

QString idOf(const Dict& record)
{
    const auto key = std::ranges::find_if(KEYS, [&](const char* each) { return record.has(each); });
    return key == std::end(KEYS) ? QString() : record.get(*key).toString();
}

} // namespace

Value NewestRecords::complete(const Class& type, const Value& record, double time, const QString& id)
{
    const auto told = record.as<Dict>();
    if (!told || !(time > 0))
        return record;
    auto& tellings = m_told[{ &type, id.isEmpty() ? idOf(*told) : id }];
    // Equal times go behind each other, so the one handled last counts as newer. If {a: 1, b: 1}
    // of time 10 comes after {a: 2} of time 20, the result is {a: 2, b: 1}.
    const auto place = std::ranges::upper_bound(tellings, time, {}, &Telling::time);
    const auto newer = tellings.insert(place, { time, told }) + 1;
    if (newer == tellings.end())
        return record;
    const auto complete = make<Dict>(*told);
    for (const Telling& telling : std::ranges::subrange(newer, tellings.end()))
        for (const auto& [key, value] : *telling.record)
            complete->set(key, value);
    return complete;
}
