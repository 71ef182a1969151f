#pragma once

#include "runtime/core/Callback.h"
#include "runtime/core/List.h"

/// Small secrets that outlive the program, as bytes by key: in the system's keychain where there is one, else
/// in a file that only its user can read.
class SecretStore : public Object {
public:
    static SecretStore& shared();

    /// Asks the system's keychain for what it keeps, then calls `ready`, also if there is none or it stays
    /// silent. The program does so before it starts the game. A store that was never opened uses its file
    /// alone.
    void open(const Callback<>& ready);

    /// Null if there is none.
    QByteArray get(const QString& key);
    void set(const QString& key, const QByteArray& bytes);
    void remove(const QString& key) { set(key, QByteArray()); }

private:
    void readFile();
    void add(const QByteArray& json);
    QByteArray toJson() const;
    void write();

    std::map<QString, QByteArray> m_secrets; // null for removed ones, which the keychain may still have
    bool m_isFileRead = false;
    bool m_hasKeychain = false;
};

/// A few values that outlive the program, in a store with a name of its own. They may be secrets.
class ObjectStore : public Object {
public:
    explicit ObjectStore(const QString& name);

    /// Nothing if there is none.
    Value get(const QString& field) const { return m_fields->get(field); }
    void set(const QString& field, const Value& value) { m_fields->set(field, value); }
    /// Keeps what was set. An error if that isn't possible.
    void flush();

private:
    const QString m_key;
    Ref<Dict> m_fields;
};
