#pragma once

#include "data/mapper/ConventionMapper.h"

class XmlElement;

/// Fills records from XML elements, such as those of news feeds, by the names of their children. Repeated
/// children become the elements of a list.
class XMLConventionMapper : public ConventionMapper {
public:
    using ConventionMapper::ConventionMapper;

    /// An element that can't be read further ends the mapping; what was read before stays.
    void mapData(const Value& target, const Value& element) override;

private:
    void mapChild(const Ref<Object>& record, const Ref<XmlElement>& child);
    void mapMember(Object& record, const Member& member, const Ref<XmlElement>& child);
    bool provide(Object& record, const Member* member, const Ref<XmlElement>& child);
};
