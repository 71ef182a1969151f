#pragma once

#include "common/gamedata/model/mapper/StateMapper.h"
#include "runtime/core/Object.h"

class ItemCategoryProxy;
class SoundProxy;

/// Fills a kind of item from its record in the catalogue.
class ItemMapper : public Object, public IDataMapper {
public:
    ItemMapper(const Ref<ItemCategoryProxy>& categories, const Ref<SoundProxy>& sounds);

    /// Throws a `FormatError` that tells what is wrong with the record.
    void mapData(const Value& item, const Value& record) override;

private:
    const Ref<ItemCategoryProxy> m_categories;
    const Ref<SoundProxy> m_sounds;
    StateMapper m_states;
};
