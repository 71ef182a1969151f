#pragma once

#include "common/logging/Log.h"
#include "data/mapper/IDataMapper.h"
#include "runtime/core/List.h"

/// Records known by id: one object for each id, always, so that whoever holds one sees it change.
///
///     Records<TeamVO> m_teams;
///     for (const auto& team : m_teams.fill(response->data, *m_mapper))
template <class T> class Records {
public:
    /// The record of that id; an empty one, which a later answer fills, if none has come yet.
    Ref<T> get(const QString& id)
    {
        if (const auto known = find(id))
            return known;
        const auto record = make<T>();
        record->id = id;
        add(record);
        return record;
    }
    /// None if there is none; makes none.
    Ref<T> find(const QString& id) const { return m_byId.value(id); }
    bool has(const QString& id) const { return m_byId.contains(id); }

    /// Takes over a record that was made elsewhere, in the place of one with the same id.
    void add(const Ref<T>& record)
    {
        remove(record->id);
        m_byId.insert(record->id, record);
        m_all->add(record);
    }
    void remove(const QString& id)
    {
        if (const auto record = m_byId.take(id))
            m_all->remove(record);
    }
    void clear()
    {
        m_byId.clear();
        m_all->items.clear();
    }

    /// Fills the records that an answer tells of, a list of them or a single one. One that has no id or can't
    /// be read is left out.
    std::vector<Ref<T>> fill(const Value& answer, IDataMapper& mapper, const QString& idKey = "id")
    {
        std::vector<Ref<T>> filled;
        for (const Value& source : answer.is<AnyList>() ? elements(answer) : std::vector { answer }) {
            const Value id = readMember(source, idKey);
            if (id.isNone() || id.isObject() || id.toString().isEmpty())
                continue;
            const auto record = get(id.toString());
            try {
                mapper.mapData(record, source);
                filled.push_back(record);
            } catch (const Error& error) {
                Log::error("record " + id.toString() + ": " + error.message());
            }
        }
        return filled;
    }

    /// In the order in which they came. The list lives: copy it before a loop that adds or removes.
    const Ref<List<Ref<T>>>& all() const { return m_all; }
    auto begin() const { return m_all->begin(); }
    auto end() const { return m_all->end(); }
    int size() const { return m_all->size(); }

private:
    QHash<QString, Ref<T>> m_byId;
    const Ref<List<Ref<T>>> m_all = make<List<Ref<T>>>();
};
