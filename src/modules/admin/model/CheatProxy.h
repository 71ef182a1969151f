#pragma once

#include "common/communicator2/Requests.h"
#include "modules/admin/model/CheatProperties.h"
#include "runtime/core/Handler.h"
#include "runtime/mvc/Proxy.h"

/// One kind of object in the admin console: asks the backend for those that belong to a chosen entry of
/// another kind, and changes them. Entries are the backend's own records.
class CheatProxy : public Proxy {
public:
    /// The kind whose entries these belong to, and the field of such an entry that they are asked for by.
    struct Parent {
        QString kind;
        QString field;
    };
    static QString nameOf(const QString& kind) { return kind + "CheatProxy"; }

    explicit CheatProxy(
        const QString& kind, const Parent& parent = {}, const Ref<CheatProperties>& properties = {});

    /// An entry of some kind was chosen, or none.
    void loadDependency(const Ref<Dict>& entry, const QString& kind);
    bool isEditAble(const QString& key) const { return m_properties && m_properties->isEditable(key); }
    /// Shows the new value without waiting for the backend.
    void changeValue(const Ref<Dict>& entry, const QString& key, const QString& value);

protected:
    virtual void loadChildren(const Ref<Dict>& entry);

    void request(const QString& url, const Dict& parameters, const Handler& onSuccess = {}) const;
    /// For an answer that is the list of entries.
    void setAnswer(const Ref<ResponseVo>& response) { setEntries(response->data); }
    void setEntries(const Value& entries);

    const QString m_kind;
    const Parent m_parent;

private:
    const Ref<CheatProperties> m_properties;
    Value m_entries; // that were told last
};
