#pragma once

#include "runtime/core/Class.h"

/// A real club that players may name as their favourite one.
class ClubVo : public Object {
public:
    FIELDS_OF(ClubVo)
    FIELD(QString, name) = "";
    FIELD(QString, id) = "";
    FIELD(QString, thumbnailImageUrl) = "";
    FIELD(QString, rssUrl) = ""; // its news; 5 characters or fewer: none
    FIELD(QString, league); // "1" or "2"

    static void describe(Description& d);
};

class CountryVo : public Object {
public:
    FIELDS_OF(CountryVo)
    FIELD(QString, id);
    FIELD(QString, name);
    FIELD(QString, thumbnailImageUrl);
    FIELD(QString, detailImageUrl);
    FIELD(QString, shortcut);
    FIELD(QString, uuid);
    FIELD(QString, color);

    static void describe(Description& d);
};
