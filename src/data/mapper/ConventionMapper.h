#pragma once

#include "data/mapper/IDataMapper.h"
#include "runtime/core/Class.h"
#include "runtime/core/Handler.h"

#include <vector>

/// Fills records from the backend's objects by convention: the key "start_timestamp" goes to the member
/// `startTimestamp`, read as the member's type asks. The few exceptions are registered once.
class ConventionMapper : public Object, public IDataMapper {
public:
    /// Members for keys that don't follow the convention; a path such as "reward.standardMoney" makes the
    /// record between.
    explicit ConventionMapper(const QHash<QString, QString>& customConventions = {});

    /// The mapper gets the target and the whole source record in place of this key.
    void addCustomDataMapper(const QString& sourceKey, const Ref<IDataMapper>& mapper);
    /// Nested records and list elements of that class are filled by the mapper.
    template <class Record> void addSubDataMapper(const Ref<IDataMapper>& mapper)
    {
        m_subMappers.insert(&Class::of<Record>(), mapper);
    }
    /// The member gets what the function makes of the value (and the extra arguments), such as a record of
    /// that id. If the function fails the member keeps its value.
    void addDataProvider(const QString& sourceKey, const QString& targetPath, const Handler& provider,
        std::vector<Value> extraArguments = {});

    void mapData(const Value& target, const Value& source) override;
    /// Reads a record whole: each of its flags, numbers and texts by convention; one that the source doesn't
    /// tell becomes empty. Those with the tag "Untold" stay as they are.
    void mapPlainMembers(Object& target, const Value& source);

protected:
    struct Provider {
        Handler function;
        std::vector<Value> extraArguments;
    };
    const Provider* providerFor(const QString& sourceKey) const;
    Ref<IDataMapper> customMapperFor(const QString& sourceKey) const
    {
        return m_customMappers.value(sourceKey);
    }
    QString convertPath(const QString& key);
    /// The value as the type reads it, in the member's units.
    Value convert(const DeclaredType& type, const Member& member, const Value& source);
    IDataMapper& mapperFor(const DeclaredType& type);

private:
    /// Where a key's value goes.
    struct Route {
        QStringList path;
        Ref<IDataMapper> customMapper;
        const Provider* provider = nullptr;
    };

    const Route& route(const QString& key);
    void mapValue(const Ref<Object>& target, const Route& route, const Value& source);
    void mapMember(Object& record, const Member& member, const Value& source);
    void mapList(Object& record, const Member& member, const Value& source);
    void provide(
        const Ref<Object>& record, const QString& name, const Provider& provider, const Value& source);

    QHash<QString, QString> m_conventions;
    QHash<QString, Ref<IDataMapper>> m_customMappers;
    QHash<const Class*, Ref<IDataMapper>> m_subMappers;
    std::map<QString, Provider> m_providers;
    QHash<QString, Route> m_routes; // one for each key met so far
};
