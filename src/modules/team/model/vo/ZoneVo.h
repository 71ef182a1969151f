#pragma once

#include "runtime/core/Class.h"

/// A part of the pitch, and how many players a line-up can have there.
class ZoneVo : public Object {
public:
    explicit ZoneVo(const QString& id = {}, int maxPlayers = 0, int minPlayers = 1, const QString& name = {})
        : name(name.isEmpty() ? QString(id).replace('_', ' ') : name)
        , id(id)
        , maxPlayers(maxPlayers)
        , minPlayers(minPlayers)
    {
    }

    FIELDS_OF(ZoneVo)
    FIELD(QString, name); // in the player's language
    FIELD(QString, id); // one of `TeamDefines::ZONE_...`
    FIELD(int, maxPlayers);
    FIELD(int, minPlayers);

    static void describe(Description& d);
};
