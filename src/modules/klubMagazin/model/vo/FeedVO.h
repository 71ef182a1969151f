#pragma once

#include "runtime/core/List.h"

/// An article of a news channel. Texts may hold markup; dates stay as the channel writes them.
class FeedItemVO : public Object {
public:
    FIELDS_OF(FeedItemVO)
    FIELD(QString, title) = "";
    FIELD(QString, link) = ""; // where it is read
    FIELD(QString, description) = "";
    FIELD(QString, pubDate) = "";
    FIELD(QString, guid) = "";
    FIELD(Ref<List<QString>>, category);
    FIELD(QString, thumbnail, .source("@url")) = "";
    FIELD(QString, content, .source("@url")) = "";
    FIELD(QString, enclosure, .source("@url")) = "";

    static void describe(Description& d);
};
using FeedItems = List<Ref<FeedItemVO>>;

class FeedImageVO : public Object {
public:
    FIELDS_OF(FeedImageVO)
    FIELD(QString, title) = "";
    FIELD(QString, url) = "";
    FIELD(QString, link) = "";

    static void describe(Description& d);
};

/// A news channel, RSS 2.0.
class FeedVO : public Object {
public:
    bool global = false; // loaded as that of the whole football world

    FIELDS_OF(FeedVO)
    FIELD(QString, title) = "";
    FIELD(QString, link) = "";
    FIELD(QString, description) = "";
    FIELD(QString, language) = "";
    FIELD(QString, lastBuildDate) = "";
    FIELD(Ref<FeedImageVO>, image);
    FIELD(QString, atomIcon) = "";
    FIELD(Ref<FeedItems>, itemsList); // none if it has no article

    static void describe(Description& d);
};
