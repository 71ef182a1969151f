#pragma once

#include "runtime/core/Object.h"

#include <QString>

namespace GameDataDefines {

constexpr auto CMD_TRACK_FEATURE_USAGE = "GameDataDefines::CMD_TRACK_FEATURE_USAGE"; // body: TrackingVo

} // namespace GameDataDefines

/// Something that a player has used, for the backend's statistics.
class TrackingVo : public Object {
public:
    explicit TrackingVo(const QString& type = {}, const QString& subType = {}, const QString& subSubType = {})
        : type(type)
        , subType(subType)
        , subSubType(subSubType)
    {
    }

    QString type;
    QString subType;
    QString subSubType;
};
