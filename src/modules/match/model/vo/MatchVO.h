#pragma once

#include "modules/team/model/vo/TeamVO.h"

/// A match: one that is planned, running or over.
class MatchVO : public Object {
public:
    explicit MatchVO(const QString& id = {})
        : id(id)
    {
    }

    FIELDS_OF(MatchVO)
    FIELD(bool, isFinished) = true; // also until it is loaded
    FIELD(QString, id);
    FIELD(Ref<TeamVO>, teamA); // at home
    FIELD(Ref<TeamVO>, teamB);
    FIELD(double, startTimestamp, .multiplied(1000)) = NAN; // server ms

    static void describe(Description& d);
};
