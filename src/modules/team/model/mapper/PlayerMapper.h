#pragma once

#include "data/mapper/IDataMapper.h"
#include "modules/resources/model/mapper/ResourceMapper.h"

class LineUpProxy;
class ResourceProxy;
class TeamProxy;

/// Fills a PlayerVo. What the record doesn't tell is reset, but for cards, injury and suspensions. A player
/// without a known position is an error, and stays as before.
class PlayerMapper : public Object, public IDataMapper {
public:
    PlayerMapper(const Ref<TeamProxy>& teams, const Ref<LineUpProxy>& lineups,
        const Ref<ResourceProxy>& resources, const ResourceMapper& resourceMapper);

    void mapData(const Value& target, const Value& source) override;

private:
    const Ref<TeamProxy> m_teams;
    const Ref<LineUpProxy> m_lineups;
    const Ref<ResourceProxy> m_resources;
    const ResourceMapper m_resourceMapper;
};

/// Reads which of a player's values change next, and when, into a list of PlayerUpdateVos.
class PlayerUpdateMapper : public Object, public IDataMapper {
public:
    void mapData(const Value& target, const Value& source) override;
};
