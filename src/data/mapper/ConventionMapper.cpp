/*
 * Fills typed records from decoded key-value data. mapData takes the source's entries one by one,
 * has route work out where each key leads, and gives the entry to a custom mapper or to mapValue,
 * which walks the path and writes through a provider or by the member's type. Nested records come
 * back to mapData through mapperFor, so the same rules hold at each depth unless a sub mapper
 * takes over. Routes are cached, and registering a custom mapper or a provider clears them.
 */
#include "data/mapper/ConventionMapper.h"

#include "data/mapper/MappingUtil.h"
#include "runtime/core/List.h"
#include "runtime/core/Mistakes.h"
#include "runtime/data/Json.h"
#include "utils/list/Lists.h"

using Kind = DeclaredType::Kind;

namespace {

/// The value in another unit, if the member asks for it.
double inMemberUnits(const Member& member, double number)
{
    // With "type" as "multiply" and "value" as "1000", 5 becomes 5000; any other type leaves the
    // number as it is.
    const auto tag = member.tags.find("Converted");
    if (tag == member.tags.end() || tag->second.empty())
        return number;
    const auto& arguments = tag->second;
    const auto type = arguments.find("type"), value = arguments.find("value");
    return type != arguments.end() && type->second == "multiply" && value != arguments.end()
        ? number * value->second.toDouble()
        : number;
}

Value emptyValue(const DeclaredType& type)
{
    switch (type.kind) {
    case Kind::Flag:
        return false;
    case Kind::Int:
    case Kind::Uint:
    case Kind::Number:
        return 0;
    default:
        return {};
    }
}

/// Lists may come as JSON in a text. A text that is none holds no list.
Value decoded(const Value& source)
{
    try {
        return source.isText() ? readJson(source.toString()) : source;
    } catch (const FormatError&) {
        return {};
    }
}

} // namespace

ConventionMapper::ConventionMapper(const QHash<QString, QString>& customConventions)
    : m_conventions(customConventions)
{
}

void ConventionMapper::addCustomDataMapper(const QString& sourceKey, const Ref<IDataMapper>& mapper)
{
    m_customMappers.insert(sourceKey, mapper);
    // Cached routes still hold the mapper that was known when they were made.
    m_routes.clear();
}

void ConventionMapper::addDataProvider(const QString& sourceKey, const QString& targetPath,
    const Handler& provider, std::vector<Value> extraArguments)
{
    // The path is registered as a convention too and replaces an earlier one for the key. Entries
    // of a std::map stay in place when others are added, so a route can hold a plain pointer to
    // its provider.
    m_conventions.insert(sourceKey, targetPath);
    m_providers[sourceKey] = { provider, std::move(extraArguments) };
    m_routes.clear();
}

QString ConventionMapper::convertPath(const QString& key)
{
    const QString custom = m_conventions.value(key);
    return custom.isEmpty() ? under_scoreToCamelCase(key) : custom;
}

const ConventionMapper::Route& ConventionMapper::route(const QString& key)
{
    const auto known = m_routes.find(key);
    if (known != m_routes.end())
        return *known;
    // The reference holds only until the next insertion into the hash.
    return *m_routes.insert(key, { convertPath(key).split('.'), customMapperFor(key), providerFor(key) });
}

const ConventionMapper::Provider* ConventionMapper::providerFor(const QString& sourceKey) const
{
    const auto provider = m_providers.find(sourceKey);
    return provider == m_providers.end() ? nullptr : &provider->second;
}

void ConventionMapper::mapData(const Value& target, const Value& source)
{
    const auto record = target.as<>();
    const auto values = source.as<Dict>();
    if (!record || !values)
        return;
    const std::vector<Dict::Entry> entries(
        values->begin(), values->end()); // mapping may write into the source
    for (const auto& [key, value] : entries) {
        // A copy, because nested records may come back to this mapper, add routes and move the
        // entries of the hash.
        const Route way = route(key);
        if (way.customMapper)
            way.customMapper->mapData(target, source);
        else
            mapValue(record, way, value);
    }
}

void ConventionMapper::mapPlainMembers(Object& target, const Value& source)
{
    // Goes from members to keys, the reverse of mapData: "startTimestamp" looks for
    // "start_timestamp". Routes, and with them custom mappers and providers, play no part.
    for (const Member& member : target.type().members()) {
        if (!member.type->isPlain() || member.tags.contains("Untold"))
            continue;
        const Value value = readMember(source, camelCaseTo_under_score(member.name));
        member.write(
            target, value.isNone() ? emptyValue(*member.type) : convert(*member.type, member, value));
    }
}

// For "reward.standardMoney" and 50, the first step makes the reward if there is none and moves
// into it; without a sub mapper the number does nothing there, as mapData takes only a Dict. The
// second step writes 50 into standardMoney.
void ConventionMapper::mapValue(const Ref<Object>& target, const Route& route, const Value& source)
{
    Ref<Object> current = target;
    for (qsizetype i = 0; i < route.path.size(); ++i) {
        const QString& name = route.path[i];
        const bool last = i == route.path.size() - 1;
        if (last && route.provider) {
            provide(current, name, *route.provider, source);
            return;
        }
        const auto dict = current.as<Dict>();
        const Member* member = dict ? nullptr : current->type().member(name);
        // A null that is told clears the member. Further down, mapMember would leave a nested
        // record as it was or make an empty one.
        if (last && source.isNone() && (member || (dict && dict->has(name)))) {
            if (member)
                member->write(*current, emptyValue(*member->type));
            else
                dict->set(name, {});
            return;
        }
        if (dict)
            dict->set(name, source);
        else if (member && member->type->kind == Kind::Any)
            member->write(*current, source);
        // A dictionary and a member of kind Any already have the raw value; a name that the record
        // doesn't know is passed over.
        if (!member || member->type->kind == Kind::Any)
            continue;
        mapMember(*current, *member, source);
        if (member->type->kind == Kind::Object && member->read)
            if (const auto inner = member->read(*current).as<>())
                current = inner;
    }
}

void ConventionMapper::mapMember(Object& record, const Member& member, const Value& source)
{
    const DeclaredType& type = *member.type;
    if (type.isPlain())
        member.write(record, convert(type, member, source));
    else if (type.kind == Kind::List && type.element().kind == Kind::Any)
        member.write(record, source.is<List<>>() ? source : Value(toArray(source)));
    else if (type.kind == Kind::List)
        mapList(record, member, source);
    else if (type.kind == Kind::Object) {
        // A record that is there is filled in place, so whoever holds it sees the change. The
        // error for one that can't be made leaves mapData; Records::fill logs it and goes on with
        // the next record.
        if (member.read(record).isNone()) {
            if (!type.makeEmpty)
                throw Error("a " + type.name() + " for \"" + member.name + "\" can't be made");
            member.write(record, type.makeEmpty());
        }
        mapperFor(type).mapData(member.read(record), source);
    }
}

void ConventionMapper::mapList(Object& record, const Member& member, const Value& source)
{
    const DeclaredType& elementType = member.type->element();
    // A source that holds no list empties the member's list.
    const auto values = decoded(source).as<AnyList>();
    if (member.read(record).isNone())
        member.write(record, member.type->makeEmpty());
    const auto list = member.read(record).as<AnyList>();
    const int kept = list->size();
    // With three records there and two coming, the third is dropped; with four coming, three are
    // refilled and the fourth is made below.
    list->resize(values ? values->size() : 0);
    for (int i = 0; i < list->size(); ++i) {
        const Value value = values->get(i);
        if (elementType.isPlain()) {
            // The list member's own tag applies to its elements, so "multiply" scales each number.
            list->set(i, convert(elementType, member, value));
            continue;
        }
        if (i >= kept) { // records that were there are filled anew and stay the same objects
            if (!elementType.makeEmpty)
                throw Error("a " + elementType.name() + " for \"" + member.name + "\" can't be made");
            list->set(i, elementType.makeEmpty());
        }
        mapperFor(elementType).mapData(list->get(i), value);
    }
}

Value ConventionMapper::convert(const DeclaredType& type, const Member& member, const Value& source)
{
    switch (type.kind) {
    case Kind::Flag:
        return mappedTruth(source);
    case Kind::Int:
        return toInt(inMemberUnits(member, readInteger(source)));
    case Kind::Uint:
        return toUint(
            inMemberUnits(member, toUint(source.isNumber() ? plainNumber(source) : readInteger(source))));
    case Kind::Number:
        return inMemberUnits(member, readNumber(source));
    default: {
        // A text member with this tag is converted like a key: "daily_reward" becomes
        // "dailyReward", unless a custom convention says otherwise. Texts in a list stay as they
        // are, because there the member's type is the list.
        const auto tag = member.tags.find("Converted");
        const QString text = source.toString();
        return tag != member.tags.end() && member.type->kind == Kind::Text ? convertPath(text) : text;
    }
    }
}

IDataMapper& ConventionMapper::mapperFor(const DeclaredType& type)
{
    // Types without a class, and classes nobody registered, fall back to this mapper.
    const auto mapper = type.objectClass ? m_subMappers.value(&type.objectClass()) : Ref<IDataMapper>();
    return mapper ? *mapper : static_cast<IDataMapper&>(*this);
}

void ConventionMapper::provide(
    const Ref<Object>& record, const QString& name, const Provider& provider, const Value& source)
{
    try {
        std::vector<Value> arguments { source };
        arguments.insert(arguments.end(), provider.extraArguments.begin(), provider.extraArguments.end());
        if (!writeMember(record, name, provider.function.call(arguments)))
            reportMistake(
                "\"" + name + "\" of " + record->type().name() + " has a provider but doesn't exist");
    } catch (const std::exception&) {
        // The member keeps its value.
    }
}
