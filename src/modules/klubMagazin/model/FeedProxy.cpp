/*
 * Fetches news channels, turns their XML into feed objects and keeps these under the address that
 * was asked for. A known address is answered from the store, while for a new one a loader runs
 * within limits of size and time. Its bytes go through channelOf, the mapper and a filter of
 * addresses before the feed is stored and announced.
 */
#include "modules/klubMagazin/model/FeedProxy.h"

#include "data/mapper/XMLConventionMapper.h"
#include "modules/klubMagazin/KlubMagazineDefines.h"
#include "runtime/data/Xml.h"
#include "runtime/net/Browser.h"
#include "runtime/net/UrlLoader.h"

namespace {

// Channels come from anywhere. These are far beyond what a real one needs.
constexpr double LONGEST_LOAD = 30'000; // ms
// 2 * 1,048,576 = 2,097,152 bytes.
constexpr double MAX_SIZE = 2 << 20; // bytes
constexpr size_t MAX_ENTRIES = 1000;

/// Other vocabularies repeat some names, such as "itunes:title" or "atom:link": those aren't the channel's or
/// the article's own.
class FeedMapper : public XMLConventionMapper {
public:
    FeedMapper()
        : XMLConventionMapper({ { "item", "itemsList" } })
    {
    }

    void mapData(const Value& target, const Value& element) override
    {
        // The base mapping goes first, so that the values written below replace what it took from
        // a namesake of another vocabulary.
        XMLConventionMapper::mapData(target, element);
        std::map<QString, QString> own;
        for (const auto& child : element.as<XmlElement>()->children()) {
            const QString name = child->name();
            if (name != "title" && name != "link" && name != "description")
                continue;
            // The entry is made for a prefixed child too: a channel that has only "itunes:title"
            // gets an empty title. With a plain "A" and a prefixed "B", in either order, the title
            // is "A".
            QString& text = own.try_emplace(name, "").first->second;
            if (!child->hasNamespace())
                text = child->toString();
        }
        for (const auto& [name, text] : own)
            writeMember(target, name, text);
    }
};

/// None if the document is no feed.
Ref<XmlElement> channelOf(const QByteArray& document)
{
    try {
        Ref<XmlElement> channel;
        for (const auto& child : readXml(QUtf8StringView(document))->children())
            if (child->name() == "channel" && !child->hasNamespace()) {
                // A second plain channel makes the whole document count as no feed.
                if (channel)
                    return {};
                channel = child;
            }
        // The limit counts all direct children, the channel's own title and link included.
        return channel && channel->children().size() <= MAX_ENTRIES ? channel : nullptr;
    } catch (const FormatError&) {
        return {};
    }
}

QString webAddressIn(const QString& text)
{
    const QString address = text.trimmed();
    return isWebAddress(address) ? address : "";
}

} // namespace

void FeedProxy::loadRSSFeedByUrl(const QString& url, bool isGlobal)
{
    if (const auto known = getFeedByUrl(url))
        return send(KlubMagazineDefines::INFO_FEED_UPDATED, known);
    const auto loader = make<UrlLoader>();
    // The handler holds a plain pointer, since a Ref kept by the loader's own handler would tie
    // the loader to itself.
    loader->on(LoadEvent::PROGRESS, &*loader, [loader = &*loader](LoadEvent& load) {
        if (load.bytesLoaded > MAX_SIZE)
            loader->close();
    });
    loader->on(LoadEvent::COMPLETE, this,
        [this, loader = &*loader, url, isGlobal] { read(loader->bytes(), url, isGlobal); });
    loader->load(url);
    Clock::get().after(LONGEST_LOAD, Callback<>(&*loader, &UrlLoader::close));
}

void FeedProxy::read(const QByteArray& document, const QString& url, bool isGlobal)
{
    // Checked on the whole document as well, whatever the progress events have told.
    const auto channel = document.size() <= MAX_SIZE ? channelOf(document) : nullptr;
    if (!channel)
        return;
    const auto feed = make<FeedVO>();
    make<FeedMapper>()->mapData(feed, channel);
    for (const auto& item : elements<FeedItemVO>(feed->itemsList)) {
        item->link = webAddressIn(item->link);
        item->thumbnail = webAddressIn(item->thumbnail);
    }
    feed->global = isGlobal;
    // Stored before it is announced, because KlubMagazineMediator answers by looking the feed up
    // by its address.
    m_feeds.insert(url, feed);
    send(KlubMagazineDefines::INFO_FEED_UPDATED, feed);
}
