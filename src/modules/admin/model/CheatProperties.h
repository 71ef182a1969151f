#pragma once

#include "runtime/core/Object.h"

#include <QHash>
#include <QStringList>

/// Which keys the console shows of one kind of object, and what may be typed for them.
class CheatProperties : public Object {
public:
    static constexpr auto RESTRICT_NUMBERS = "0-9";

    /// Keys that are only read, that take digits, and that take any text; each list parted by blanks.
    CheatProperties(const char* readOnly, const char* numbers, const char* texts)
    {
        add(readOnly, { false, {} });
        add(numbers, { true, RESTRICT_NUMBERS });
        add(texts, { true, {} });
    }

    bool has(const QString& key) const { return m_properties.contains(key); }
    bool isEditable(const QString& key) const { return m_properties.value(key).isEditable; }
    /// The characters that may be typed; null for all.
    QString restriction(const QString& key) const { return m_properties.value(key).restriction; }

private:
    struct Property {
        bool isEditable = false;
        QString restriction;
    };
    void add(const char* keys, const Property& property)
    {
        for (const QString& key : QString(keys).split(' ', Qt::SkipEmptyParts))
            m_properties[key] = property;
    }

    QHash<QString, Property> m_properties;
};
