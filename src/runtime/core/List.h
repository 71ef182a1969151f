#pragma once

#include "runtime/core/Class.h"
#include "runtime/core/Value.h"

#include <vector>

/// A shared list, whatever its elements are.
class AnyList : public Object {
public:
    virtual int size() const = 0;
    /// Longer: filled with fresh elements (0, false or nothing). Shorter: the rest is dropped.
    virtual void resize(int size) = 0;
    virtual Value get(int index) const = 0;
    virtual void set(int index, const Value&) = 0;
    virtual const DeclaredType& elementType() const = 0;

    void append(const Value& value)
    {
        resize(size() + 1);
        set(size() - 1, value);
    }
    /// The elements' texts, joined by ",". Elements that are nothing count as empty texts.
    QString toString() const override;
};

/// What a list holds, for a loop; nothing if the value is no list. Elements that are no `T` are left out:
///
///     for (const auto& player : elements<PlayerVo>(response->data))
std::vector<Value> elements(const Value& list);
template <class T> std::vector<Ref<T>> elements(const Value& list)
{
    std::vector<Ref<T>> found;
    for (const Value& element : elements(list))
        if (const auto object = element.as<T>())
            found.push_back(object);
    return found;
}

/// A shared list of elements of one type; `List<>` takes values of any type.
template <class T = Value> class List : public AnyList {
public:
    List() = default;
    List(std::initializer_list<T> elements)
        : items(elements)
    {
    }
    explicit List(std::vector<T> elements)
        : items(std::move(elements))
    {
    }

    std::vector<T> items;

    auto begin() { return items.begin(); }
    auto end() { return items.end(); }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }
    bool isEmpty() const { return items.empty(); }
    void add(T element) { items.push_back(std::move(element)); }
    /// The element, or a fresh one where the list has none.
    T at(int index) const { return index >= 0 && index < size() ? T(items[index]) : T(); }
    /// The place of the first element that is the same; -1 if there is none.
    int indexOf(const T& element) const
    {
        const auto found = std::find(items.begin(), items.end(), element);
        return found == items.end() ? -1 : int(found - items.begin());
    }
    bool contains(const T& element) const { return indexOf(element) >= 0; }
    /// Takes the first such element out; false if there is none.
    bool remove(const T& element)
    {
        const int index = indexOf(element);
        if (index >= 0)
            items.erase(items.begin() + index);
        return index >= 0;
    }

    int size() const override { return int(items.size()); }
    void resize(int size) override { items.resize(std::max(size, 0)); }
    Value get(int index) const override
    {
        return index >= 0 && index < size() ? Value(T(items[index])) : Value();
    }
    void set(int index, const Value& value) override { items.at(index) = value.to<T>(); }
    const DeclaredType& elementType() const override { return DeclaredType::of<T>(); }
};

/// A plain record: values under arbitrary keys, in the order in which the keys were added.
class Dict : public Object {
public:
    using Entry = std::pair<QString, Value>;

    Dict() = default;
    Dict(std::initializer_list<Entry> entries);
    /// Takes entries over whose keys are known to differ.
    static Ref<Dict> fromDistinct(std::vector<Entry> entries);

    /// The value under the key; nothing if there is none.
    Value get(const QString& key) const;
    template <class T> T get(const QString& key) const { return get(key).to<T>(); }
    bool has(const QString& key) const { return find(key) >= 0; }
    void set(const QString& key, const Value& value);
    bool remove(const QString& key);
    void clear();

    int size() const { return int(m_entries.size()); }
    auto begin() const { return m_entries.begin(); }
    auto end() const { return m_entries.end(); }
    QStringList keys() const;

private:
    int find(const QString& key) const;

    std::vector<Entry> m_entries;
    mutable QHash<QString, int> m_index; // made at the first look-up in a record too long to be searched
};
