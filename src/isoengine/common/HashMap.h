/*
 * Keeps insertion order with two tables: one from key to a running number, one from that number to
 * key and value. Lookup by key goes through the first, while listing walks the second, which
 * std::map sorts by number. A change of keys has to touch both.
 */
#pragma once

#include <QHash>

#include <map>
#include <vector>

/// Values under texts, in the order in which the texts were added.
template <class Value> class HashMap {
public:
    void put(const QString& key, const Value& value)
    {
        const auto place = m_places.constFind(key);
        if (place != m_places.constEnd()) {
            // A known key keeps its place: after a, b and a again the order is a, b. Only removing
            // a first would bring it behind b.
            m_entries[*place].second = value;
        } else {
            m_places[key] = ++m_last;
            m_entries[m_last] = { key, value };
        }
    }
    void putAll(const HashMap& other)
    {
        for (const auto& [place, entry] : std::map(other.m_entries))
            put(entry.first, entry.second);
    }
    // For an unknown key take gives 0, and as places start at 1, erase then finds nothing.
    void remove(const QString& key) { m_entries.erase(m_places.take(key)); }

    bool containsKey(const QString& key) const { return m_places.contains(key); }
    bool containsValue(const Value& value) const { return find(value) != m_entries.end(); }
    /// The first key of that value; null if there is none.
    QString getKey(const Value& value) const
    {
        const auto entry = find(value);
        return entry != m_entries.end() ? entry->second.first : QString();
    }
    /// An empty one if there is none.
    Value getValue(const QString& key) const
    {
        return containsKey(key) ? m_entries.at(m_places[key]).second : Value();
    }
    std::vector<QString> getKeys() const { return collect(&Entry::first); }
    std::vector<Value> getValues() const { return collect(&Entry::second); }

    int size() const { return int(m_entries.size()); }
    bool isEmpty() const { return m_entries.empty(); }

    /// Empties the values, and leaves the keys.
    void reset() { resetAllExcept({}); }
    void resetAllExcept(const QString& key)
    {
        // A null key spares nothing, which reset relies on. Without that test an entry under an
        // empty text would be spared, as Qt holds null and empty texts equal.
        for (auto& [place, entry] : m_entries)
            if (key.isNull() || entry.first != key)
                entry.second = Value();
    }
    void clear() { *this = {}; }
    void clearAllExcept(const QString& key)
    {
        const bool isThere = containsKey(key);
        // Copied before clear empties the map; the kept key then gets place 1.
        const Value value = getValue(key);
        clear();
        if (isThere)
            put(key, value);
    }

private:
    using Entry = std::pair<QString, Value>;

    auto find(const Value& value) const
    {
        return std::find_if(m_entries.begin(), m_entries.end(),
            [&](const auto& entry) { return entry.second.second == value; });
    }
    template <class Part> std::vector<Part> collect(Part Entry::*part) const
    {
        std::vector<Part> parts;
        for (const auto& [place, entry] : m_entries)
            parts.push_back(entry.*part);
        return parts;
    }

    std::map<int, Entry> m_entries; // by the moment in which the key came
    QHash<QString, int> m_places; // from 1
    // Not lowered by remove, so a place isn't given out again before clear.
    int m_last = 0;
};
