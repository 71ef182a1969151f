#pragma once

#include "modules/klubMagazin/model/vo/FeedVO.h"
#include "runtime/mvc/Proxy.h"

/// News channels by their addresses. Each is loaded once and kept.
class FeedProxy : public Proxy {
public:
    static constexpr auto NAME = "FeedProxy";

    FeedProxy()
        : Proxy(NAME)
    {
    }

    /// Tells of the channel: at once if it is known, else when it has come. What can't be loaded or read is
    /// passed over in silence, and asked for again the next time.
    void loadRSSFeedByUrl(const QString& url, bool isGlobal = false);
    /// None if it hasn't come yet.
    Ref<FeedVO> getFeedByUrl(const QString& url) const { return m_feeds.value(url); }

private:
    void read(const QByteArray& document, const QString& url, bool isGlobal);

    QHash<QString, Ref<FeedVO>> m_feeds;
};
