#pragma once

#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "data/mapper/IDataMapper.h"
#include "modules/resources/model/mapper/ResourceMapper.h"

class SuperTimerProxy;

/// Reads the states that an item runs through, one after the other. The item's kind must be known.
class StateInstanceMapper : public Object, public IDataMapper {
public:
    explicit StateInstanceMapper(const Ref<SuperTimerProxy>& timer);

    void mapData(const Value& target, const Value& source) override;

private:
    const Ref<SuperTimerProxy> m_timer;
};

/// Reads an item on the grid. Its position stays in the backend's cells.
class ItemInstanceMapper : public Object, public IDataMapper {
public:
    ItemInstanceMapper(
        const Ref<StateInstanceMapper>& stateInstanceMapper, const Ref<ResourceMapper>& resourceMapper)
        : m_stateInstanceMapper(stateInstanceMapper)
        , m_resourceMapper(resourceMapper)
    {
    }

    void mapData(const Value& target, const Value& source) override;

private:
    const Ref<StateInstanceMapper> m_stateInstanceMapper;
    const Ref<ResourceMapper> m_resourceMapper;
};
