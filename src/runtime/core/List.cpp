/*
 * Reads lists element by element and keeps a record's entries in a vector, in the order of adding.
 * Look-ups by key go through `find`, which scans short records and asks a hash of positions in
 * longer ones. Whatever changes the entries must extend that hash or empty it.
 */
#include "runtime/core/List.h"

#include <QStringList>

namespace {

constexpr int SEARCHED_ENTRIES = 12;

}

QString AnyList::toString() const
{
    QStringList texts;
    for (int i = 0; i < size(); ++i) {
        const Value element = get(i);
        texts << (element.isNone() ? QString() : element.toString());
    }
    return texts.join(',');
}

std::vector<Value> elements(const Value& list)
{
    std::vector<Value> found;
    if (const auto all = list.as<AnyList>())
        for (int i = 0; i < all->size(); ++i)
            found.push_back(all->get(i));
    return found;
}

Dict::Dict(std::initializer_list<Entry> entries)
{
    for (const auto& [key, value] : entries)
        set(key, value);
}

// The keys aren't checked: with a duplicate, the scan would find the first entry but the index the
// last.
Ref<Dict> Dict::fromDistinct(std::vector<Entry> entries)
{
    const auto dict = make<Dict>();
    dict->m_entries = std::move(entries);
    return dict;
}

int Dict::find(const QString& key) const
{
    if (size() > SEARCHED_ENTRIES) {
        // Empty means not built yet.
        if (m_index.isEmpty())
            for (int i = 0; i < size(); ++i)
                m_index.insert(m_entries[i].first, i);
        return m_index.value(key, -1);
    }
    for (int i = 0; i < size(); ++i)
        if (m_entries[i].first == key)
            return i;
    return -1;
}

Value Dict::get(const QString& key) const
{
    const int index = find(key);
    return index < 0 ? Value() : m_entries[index].second;
}

void Dict::set(const QString& key, const Value& value)
{
    if (const int index = find(key); index >= 0) {
        m_entries[index].second = value;
        return;
    }
    m_entries.emplace_back(key, value);
    // An unbuilt index stays empty: holding the 13th key alone, it would pass for complete and
    // hide the first twelve.
    if (!m_index.isEmpty())
        m_index.insert(key, size() - 1);
}

bool Dict::remove(const QString& key)
{
    const int index = find(key);
    if (index < 0)
        return false;
    m_entries.erase(m_entries.begin() + index);
    // Later entries have moved down by one, so the stored positions no longer hold.
    m_index.clear();
    return true;
}

void Dict::clear()
{
    m_entries.clear();
    m_index.clear();
}

QStringList Dict::keys() const
{
    QStringList keys;
    for (const auto& entry : m_entries)
        keys << entry.first;
    return keys;
}
