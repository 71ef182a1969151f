/*
 * Declares the records that FAQProxy fills from the answers to its requests: help topics and their
 * articles.
 */
#pragma once

#include "runtime/core/List.h"

/// A topic of the help pages.
class FAQTopicsVo : public Object {
public:
    FIELDS_OF(FAQTopicsVo)
    FIELD(QString, uuid);
    // FAQProxy requests and keeps a topic's articles under this number.
    FIELD(int, id) = 0;
    FIELD(QString, description);
    FIELD(QString, header);

    static void describe(Description& d);
};
using FAQTopics = List<Ref<FAQTopicsVo>>;

class FAQArticlesVo : public Object {
public:
    FIELDS_OF(FAQArticlesVo)
    FIELD(QString, content); // HTML
    FIELD(QString, header);
    FIELD(int, id) = 0;
    // Compared with the wanted uuid to find the article to scroll to.
    FIELD(QString, uuid);
    FIELD(QString, imageUrl); // empty for none

    static void describe(Description& d);
};
using FAQArticles = List<Ref<FAQArticlesVo>>;
