#pragma once

#include "modules/team/model/vo/TeamVO.h"

/// The players lined up in one zone.
class ZoneInstanceVo : public Object {
public:
    explicit ZoneInstanceVo(const Ref<ZoneVo>& zone = {}, const Players& players = {})
        : zone(zone)
        , players(make<Players>(players.items))
    {
    }

    FIELDS_OF(ZoneInstanceVo)
    FIELD(Ref<ZoneVo>, zone);
    FIELD(Ref<Players>, players); // from left to right

    static void describe(Description& d);
};

/// Who plays where. Without zone instances the team has no line-up.
class LineUpVo : public Object {
public:
    FIELDS_OF(LineUpVo)
    FIELD(Ref<TeamVO>, team);
    FIELD(Ref<Players>, players) = make<Players>(); // those of all zones
    FIELD(Ref<List<Ref<ZoneInstanceVo>>>, zoneInstances) = make<List<Ref<ZoneInstanceVo>>>();

    static void describe(Description& d);
};

/// A line-up under the player's hands, with the tactics.
class TempLineUpVo : public LineUpVo {
public:
    FIELDS_OF(TempLineUpVo)
    FIELD(double, hardness) = 0; // 0 to 100
    FIELD(double, alignment) = 0; // -100 (defensive) to 100 (offensive)

    static void describe(Description& d);
};
