#include "common/communicator2/NewestRecords.h"

#include "runtime/core/List.h"

#include <algorithm>

Value NewestRecords::complete(const Class& type, const Value& record, double time)
{
    const auto told = record.as<Dict>();
    if (!told || !(time > 0))
        return record;
    const Value id = told->get(told->has("flash_id") ? "flash_id" : "id");
    auto& tellings = m_told[{ &type, id.toString() }];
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
