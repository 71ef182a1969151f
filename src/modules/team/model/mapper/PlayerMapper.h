#pragma once

#include "data/mapper/IDataMapper.h"
#include "modules/team/model/vo/TeamVO.h"

#include <functional>

/// Fills a PlayerVo. What the record doesn't tell is reset, but for cards, injury and suspensions. A player
/// without a known position is an error, and stays as it was.
class PlayerMapper : public Object, public IDataMapper {
public:
    using TeamById = std::function<Ref<TeamVO>(const QString& id)>;
    using ZoneById = std::function<Ref<ZoneVo>(const QString& id)>;
    using ResourceReader = std::function<void(const Ref<PlayerVo>& player, const Value& record)>;

    PlayerMapper(TeamById teamById, ZoneById zoneById, ResourceReader readResource)
        : m_teamById(std::move(teamById))
        , m_zoneById(std::move(zoneById))
        , m_readResource(std::move(readResource))
    {
    }

    void mapData(const Value& target, const Value& source) override;

private:
    const TeamById m_teamById;
    const ZoneById m_zoneById;
    const ResourceReader m_readResource;
};

/// Reads which of a player's values change next, and when, into a list of PlayerUpdateVos.
class PlayerUpdateMapper : public Object, public IDataMapper {
public:
    void mapData(const Value& target, const Value& source) override;
};
