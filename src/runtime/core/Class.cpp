/*
 * Keeps the process-wide table of classes and reads or writes members of objects by name. `entry`
 * files a class by type; `finish` sorts and indexes its members and files it by name. Announced
 * classes wait in a list until the next `Class::named` call describes them. `readMember` and
 * `writeMember` follow dotted paths, using keys for a `Dict` and the class's `Member` functions
 * for other objects.
 */
#include "runtime/core/Class.h"

#include "runtime/core/List.h"

#include <unordered_map>

namespace {

struct Registry {
    std::unordered_map<std::type_index, Class*> byType;
    QHash<QString, const Class*> byName;
    std::vector<const Class& (*)()> announced; // and not yet asked for
};

Registry& registry()
{
    // Made on first use, because `announceClass` runs while static variables are initialised, and
    // never deleted, so it still works while they are destroyed.
    static auto& registry = *new Registry;
    return registry;
}

} // namespace

QString DeclaredType::name() const
{
    // Indexed by `Kind`, so it must keep the order of the enum from `Any` to `Text`.
    static constexpr const char* PLAIN[] = { "*", "Boolean", "int", "uint", "Number", "String" };
    switch (kind) {
    case Kind::List:
        return element().kind == Kind::Any ? QString("Array") : "Vector.<" + element().name() + ">";
    case Kind::Object:
        return objectClass().name();
    case Kind::Function:
        return "Function";
    default:
        return PLAIN[int(kind)];
    }
}

Class::Class(const std::type_info& type)
    : m_name(readableName(type))
{
    if (type == typeid(Dict)) {
        m_name = "Object";
        m_dynamic = true;
    } else if (type == typeid(List<>)) {
        m_name = "Array";
        m_dynamic = true;
    }
}

Class& Class::entry(const std::type_info& type)
{
    Class*& known = registry().byType[type];
    if (!known)
        known = new Class(type);
    return *known;
}

void Class::finish()
{
    // Stable, so members of equal access keep the order of their description. The index holds
    // positions and must be built after the sort.
    std::stable_sort(m_members.begin(), m_members.end(),
        [](const Member& a, const Member& b) { return a.access < b.access; });
    for (size_t i = 0; i < m_members.size(); ++i)
        m_index.insert(m_members[i].name, int(i));
    registry().byName.insert(m_name, this);
}

bool announceClass(const Class& (*introduce)())
{
    registry().announced.push_back(introduce);
    return true;
}

const Class& Class::of(const Object& object)
{
    const auto& type = typeid(object);
    const auto& known = registry().byType;
    if (const auto found = known.find(type); found != known.end())
        return *found->second;
    if (type == typeid(Dict))
        return of<Dict>();
    if (type == typeid(List<>))
        return of<List<>>();
    // The next call finds this entry above. A later `of<T>()` fills in the same object, so
    // references to it stay good.
    Class& plain = entry(type); // its members come if it is asked for by name
    plain.finish();
    return plain;
}

const Class* Class::named(const QString& name)
{
    // Emptied before the loop, so each entry is introduced once and the loop doesn't run over a
    // list that can grow.
    for (const auto introduce : std::exchange(registry().announced, {})) {
        const Class& type = introduce();
        // `finish` has entered the full name already; if two classes share a simple name, the
        // first keeps it.
        if (!registry().byName.contains(type.simpleName()))
            registry().byName.insert(type.simpleName(), &type);
    }
    return registry().byName.value(name);
}

Ref<Object> Class::make() const
{
    if (!m_make)
        throw ArgumentError("a " + m_name + " can't be made without arguments");
    return m_make();
}

const Member* Class::member(const QString& name) const
{
    const auto found = m_index.find(name);
    return found == m_index.end() ? nullptr : &m_members[*found];
}

Member& Member::tag(const QString& tagName, std::map<QString, QString> arguments)
{
    tags[tagName] = std::move(arguments);
    return *this;
}

Value readMember(const Value& object, const QString& path)
{
    const qsizetype dot = path.indexOf('.');
    if (dot >= 0)
        return readMember(readMember(object, path.left(dot)), path.mid(dot + 1));
    if (const auto dict = object.as<Dict>())
        return dict->get(path);
    const auto record = object.as<>();
    const Member* member = record ? record->type().member(path) : nullptr;
    return member && member->read ? member->read(*record) : Value();
}

bool writeMember(const Value& object, const QString& path, const Value& value)
{
    const qsizetype dot = path.lastIndexOf('.');
    const QString name = path.mid(dot + 1);
    Value owner = object;
    if (dot >= 0) {
        const QString ownerPath = path.left(dot);
        owner = readMember(object, ownerPath);
        // For "a.b.c" the owner is "a.b". If that is empty, the member "b" of what "a" holds tells
        // which type to make; without such a type it becomes a `Dict`.
        if (owner.isNone()) {
            const auto holder
                = (ownerPath.contains('.') ? readMember(object, ownerPath.section('.', 0, -2)) : object)
                      .as<>();
            const Member* member = holder ? holder->type().member(ownerPath.section('.', -1)) : nullptr;
            owner
                = member && member->type->makeEmpty ? Value(member->type->makeEmpty()) : Value(make<Dict>());
            // Puts the new owner in its place by the same function, which makes missing links
            // further up too.
            if (!writeMember(object, ownerPath, owner))
                return false;
        }
    }
    if (const auto dict = owner.as<Dict>()) {
        dict->set(name, value);
        return true;
    }
    const auto record = owner.as<>();
    const Member* member = record ? record->type().member(name) : nullptr;
    if (!member)
        return false;
    member->write(*record, value);
    return true;
}
