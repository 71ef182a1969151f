#pragma once

#include "runtime/core/List.h"

/// News for all players, or a message to this one.
class NewsVo : public Object {
public:
    FIELDS_OF(NewsVo)
    FIELD(int, id) = 0;
    FIELD(QString, createdDate);
    FIELD(QString, header);
    FIELD(QString, content);
    FIELD(QString, imageUrl); // of its picture; may be missing
    bool wasRead = false; // in this run, whatever older records of the player say

    static void describe(Description& d);
};
using News = List<Ref<NewsVo>>;

/// Keeps them. Looked up by its name in the core; may be missing.
class INews {
public:
    static constexpr auto NAME = "NewsProxy";

    virtual ~INews() = default;
    /// Messages come before news.
    virtual Ref<News> newsList() const = 0;
};
