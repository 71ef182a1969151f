#pragma once

#include "modules/resources/model/vo/ResourceVO.h"

#include <functional>

/// Fills the resource of an item or a footballer with what keeps it busy. Whoever calls it registers the
/// resource.
class ResourceMapper : public Object {
public:
    using ItemById = std::function<Ref<GameItemInstanceVO>(const QString& id)>;

    explicit ResourceMapper(ItemById itemById)
        : m_itemById(std::move(itemById))
    {
    }

    /// From the owner's whole record.
    template <class Owner> void mapData(const Ref<Owner>& owner, const Value& record) const
    {
        if (!owner->resource)
            owner->resource = make<ResourceVO>();
        owner->resource->target = owner;
        fill(owner->resource, record);
    }

private:
    void fill(const Ref<ResourceVO>& resource, const Value& record) const;

    const ItemById m_itemById;
};
