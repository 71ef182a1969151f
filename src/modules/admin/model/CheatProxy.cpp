/*
 * Keeps the entries of one kind in step with the entry chosen in its parent kind. A choice arrives
 * in `loadDependency`, becomes a request, and the answer ends in `setEntries`, which remembers the
 * list and announces it.
 */
#include "modules/admin/model/CheatProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "modules/admin/CheatDefines.h"

CheatProxy::CheatProxy(const QString& kind, const Parent& parent, const Ref<CheatProperties>& properties)
    : Proxy(nameOf(kind))
    , m_kind(kind)
    , m_parent(parent)
    , m_properties(properties)
{
}

void CheatProxy::loadDependency(const Ref<Dict>& entry, const QString& kind)
{
    // A proxy without a parent kind never reacts to a choice.
    if (m_parent.kind.isEmpty() || m_parent.kind != kind)
        return;
    if (entry)
        loadChildren(entry);
    else
        setEntries({});
}

void CheatProxy::loadChildren(const Ref<Dict>& entry)
{
    // For the kind "item" under the parent "team" this asks "cheat/team/get/items".
    request("cheat/" + m_parent.kind + "/get/" + m_kind + "s", { { "id", entry->get(m_parent.field) } },
        { this, &CheatProxy::setAnswer });
}

void CheatProxy::changeValue(const Ref<Dict>& entry, const QString& key, const QString& value)
{
    if (!entry)
        return;
    request(CommunicatorApiDefines::CHEAT_UPDATE_VALUE,
        { { "id", entry->get("id") }, { "key", key }, { "value", value }, { "object", m_kind } });
    // Changes the shared record itself, then announces the same list again so that the screen
    // reads it anew.
    entry->set(key, value);
    setEntries(m_entries);
}

void CheatProxy::request(const QString& url, const Dict& parameters, const Handler& onSuccess) const
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(url, parameters.size() > 0 ? Value(make<Dict>(parameters)) : Value()), onSuccess);
}

void CheatProxy::setEntries(const Value& entries)
{
    m_entries = entries;
    // `CheatMediator::showContent` reads these three by position.
    send(CheatDefines::INFO_MODULE_CONTENT_UPDATE,
        make<List<>>(std::vector<Value> { m_kind, entries, m_properties }));
}
