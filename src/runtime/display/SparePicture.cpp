/*
 * Keeps all spare pictures on one shelf, ordered by when they were last asked for, and drops them
 * from the front. The shelf holds the entries and a `SparePicture` only a weak reference, so a
 * dropped picture simply reads as null.
 */
#include "runtime/display/SparePicture.h"

#include "runtime/time/Clock.h"

#include <list>

struct SparePicture::Entry : Object {
    QImage image;
    uint64_t seenIn = 0; // which painting of the screen
    double seenAt = 0; // on the clock
    std::list<Ref<Entry>>::iterator place;
};

struct SparePicture::Shelf {
    static constexpr double MOST = 256 << 20; // bytes, also where no screen is painted
    static constexpr double KEPT = 5 * 60'000; // ms unseen

    std::list<Ref<Entry>> entries; // the one seen last stands at the end
    double bytes = 0;
    uint64_t painting = 1;

    static Shelf& get()
    {
        static auto& shelf = *new Shelf;
        return shelf;
    }

    void note(Entry& entry) const
    {
        entry.seenIn = painting;
        entry.seenAt = Clock::get().now();
    }

    void shrink(double room, uint64_t unseenSince)
    {
        const double longAgo = Clock::get().now() - KEPT;
        // Looking at the front is enough, as the order of the list is also that of `seenIn` and
        // `seenAt`.
        while (!entries.empty() && entries.front()->seenIn < unseenSince
            && (bytes > room || entries.front()->seenAt < longAgo)) {
            bytes -= double(entries.front()->image.sizeInBytes());
            entries.pop_front();
        }
    }
};

SparePicture::SparePicture(const QImage& image)
{
    Shelf& shelf = Shelf::get();
    const auto entry = make<Entry>();
    entry->image = image;
    shelf.note(*entry);
    entry->place = shelf.entries.insert(shelf.entries.end(), entry);
    shelf.bytes += double(image.sizeInBytes());
    m_entry = entry;
    // With `painting + 1` even pictures seen in this painting may go, and a single one above
    // `MOST` takes itself off at once.
    shelf.shrink(Shelf::MOST, shelf.painting + 1);
}

QImage SparePicture::image() const
{
    const Ref<Entry> entry = m_entry.lock();
    if (!entry)
        return {};
    Shelf& shelf = Shelf::get();
    shelf.note(*entry);
    // Splicing moves the element without copying it, so `place` stays valid.
    shelf.entries.splice(shelf.entries.end(), shelf.entries, entry->place);
    return entry->image;
}

void SparePicture::makeRoom(double bytes)
{
    Shelf& shelf = Shelf::get();
    shelf.shrink(bytes, shelf.painting);
    // Counted up only after shrinking, so that what the finished painting showed is spared.
    ++shelf.painting;
}
