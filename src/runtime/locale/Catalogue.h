#pragma once

#include "runtime/core/Object.h"

#include <QHash>

/// The translations of one language, as the GNU gettext tools pack them (".mo"), in UTF-8.
class Catalogue : public Object {
public:
    /// An error if the bytes are no such file.
    Catalogue(const QByteArray& mo, const QString& locale);

    const QString& locale() const { return m_locale; }
    /// Null if there is none.
    QString find(const QString& source) const { return m_texts.value(source); }
    int size() const { return int(m_texts.size()); }

private:
    const QString m_locale;
    QHash<QString, QString> m_texts;
};
