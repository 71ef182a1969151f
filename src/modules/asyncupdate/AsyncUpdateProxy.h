#pragma once

#include "data/mapper/IDataMapper.h"
#include "runtime/core/Class.h"
#include "runtime/core/List.h"
#include "runtime/mvc/Proxy.h"

namespace AsyncUpdateDefines {
constexpr auto CMD_ASYNC_UPDATE_TIMEOUT = "cmdAsyncUpdateTimerout"; // body: AsyncUpdateVO
}

/// A change of one field of a record that the backend announced for a later moment.
class AsyncUpdateVO : public Object {
public:
    double time = NAN; // server milliseconds
    bool isIncremental = false; // the value is added
    Ref<Dict> update; // the field's wire name and the value
    Ref<Object> target;
    QString notification; // sent with the target once the change is made
};

/// Fills an AsyncUpdateVO from an entry of "delayed_value_updates".
class AsyncUpdateMapper : public Object, public IDataMapper {
public:
    void mapData(const Value& target, const Value& source) override;
};

/// Keeps announced changes until they are due, and makes them.
class AsyncUpdateProxy : public Proxy {
public:
    static constexpr auto NAME = "AsyncUpdateProxy";

    AsyncUpdateProxy()
        : Proxy(NAME)
    {
    }

    /// The mapper of a record class, which says that changes may be announced for its records.
    void addMapper(const Class* type, const Ref<IDataMapper>& mapper);

    /// One that is due already is made before this returns. An error if the target's class has no mapper.
    void addAsyncUpdate(const Ref<Object>& target, const Value& record, const QString& notification);
    void removeAsyncUpdates(const Ref<Object>& target);
    /// What a fresh record of the target says of its changes takes the place of what was announced before.
    /// Without a list that stays.
    void replaceUpdates(const Ref<Object>& target, const Value& records, const QString& notification);

    /// Of the change that is due next, in server milliseconds; infinity if none is announced.
    double nextTime() const;

    void handleUpdateTimeout(const Ref<AsyncUpdateVO>& update);

private:
    QHash<const Class*, Ref<IDataMapper>> m_mappers;
    std::vector<Ref<AsyncUpdateVO>> m_updates;
};
