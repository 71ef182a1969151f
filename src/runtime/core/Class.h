#pragma once

#include "runtime/core/Value.h"

#include <QHash>

#include <map>
#include <typeindex>
#include <vector>

template <class T> class List;
class Dict;
class Handler;
class Description;

/// The type that a member was declared with.
struct DeclaredType {
    enum class Kind { Any, Flag, Int, Uint, Number, Text, List, Object, Function };

    Kind kind;
    const Class& (*objectClass)() = nullptr; // of an object
    const DeclaredType& (*element)() = nullptr; // of a list; an untyped list has elements of any type
    Ref<Object> (*makeEmpty)()
        = nullptr; // a new list or record of the type; none for classes that can't be made so

    /// A flag, a number or a text.
    bool isPlain() const { return kind >= Kind::Flag && kind <= Kind::Text; }

    /// "int", "Number", "String", "Array", "*", or the qualified class name.
    QString name() const;

    template <class T> static const DeclaredType& of();
};

/// A member of a record that can receive a value.
struct Member {
    /// What a record says about one of its members, such as `Converted` with "type" and "value".
    using Tags = std::map<QString, std::map<QString, QString>>;
    enum class Access { Variable, WriteOnly, ReadWrite };

    QString name;
    const DeclaredType* type;
    Access access;
    std::function<Value(const Object&)> read; // empty for members that can only be written
    std::function<void(Object&, const Value&)> write; // converts as `Value::to` does
    Tags tags;

    // For the chain behind a member's line in a record's table.
    Member& tag(const QString& tagName, std::map<QString, QString> arguments = {});
    /// A number that the wire tells in other units: seconds on the wire, milliseconds in memory.
    Member& multiplied(int factor)
    {
        return tag("Converted", { { "type", "multiply" }, { "value", QString::number(factor) } });
    }
    /// A text that is itself converted: names on the wire, or encoded in requests.
    Member& converted() { return tag("Converted"); }
    /// Left off the wire while it holds nothing.
    Member& optional() { return tag("Optional"); }
    /// The part of an XML element that holds the value, such as "@url".
    Member& source(const QString& part) { return tag("Source", { { "name", part } }); }
};

/// A class at run time: its name, how to make one, and the members of its records.
///
/// A record class lists its members in a static function:
///
///     static void describe(Description& d)
///     {
///         d.name<PlayerVo>("modules.team.model.vo::PlayerVo");
///         d.field("id", &PlayerVo::id);
///         d.field("injuredUntil", &PlayerVo::injuredUntil).multiplied(1000);
///     }
///
/// A derived class without such a function has the members of its base. One that adds members begins with
/// `Base::describe(d)`.
class Class : public Object {
public:
    template <class T> static const Class& of();
    /// The object's own class; a class that was never described has its C++ name and no members.
    static const Class& of(const Object&);
    /// A class by its qualified name or by what follows "::" in it; none if nothing in the program makes one.
    static const Class* named(const QString& name);

    const QString& name() const { return m_name; }
    /// What follows "::" in the name.
    QString simpleName() const { return m_name.mid(m_name.lastIndexOf(':') + 1); }
    /// A new object, made without arguments.
    Ref<Object> make() const;
    /// Whether its objects take values under any key.
    bool isDynamic() const { return m_dynamic; }

    /// Variables first, then members that can only be written, then those with a reader and a writer;
    /// inherited ones included.
    const std::vector<Member>& members() const { return m_members; }
    const Member* member(const QString& name) const;

    QString toString() const override { return "[class " + simpleName() + "]"; }

private:
    friend class Description;
    explicit Class(const std::type_info& type);
    /// The one object for that type, kept for the process.
    static Class& entry(const std::type_info& type);
    void finish();

    QString m_name;
    bool m_dynamic = false;
    Ref<Object> (*m_make)() = nullptr;
    std::vector<Member> m_members;
    QHash<QString, int> m_index;
};

/// Reads a member by name or dotted path ("reward.standardMoney"); a missing link gives nothing.
Value readMember(const Value& object, const QString& path);
/// Writes a member by name; makes the records on the way of a dotted path. False if there is no such member.
bool writeMember(const Value& object, const QString& path, const Value& value);

/// Names a plain member of a record once, where it is declared. What follows the name says more of it:
///
///     class PlayerVo : public Object {
///     public:
///         FIELDS_OF(PlayerVo)
///         FIELD(QString, name);
///         FIELD(double, injuredUntil, .multiplied(1000)) = NAN; // ms
///         static void describe(Description& d); // in the .cpp: d.fields<PlayerVo>();
///     };
#define FIELDS_OF(RECORD)                                                                                    \
    using FieldsOwner = RECORD;                                                                              \
    static constexpr int FIRST_FIELD = __COUNTER__ + 1;
#define FIELD(TYPE, NAME, ...)                                                                               \
    template <class D> static void tellField(D& d, std::integral_constant<int, __COUNTER__ - FIRST_FIELD>)   \
    {                                                                                                        \
        d.field(#NAME, &FieldsOwner::NAME) __VA_ARGS__;                                                      \
    }                                                                                                        \
    TYPE NAME

/// Collects what a class says about itself.
class Description {
public:
    explicit Description(Class& type, const std::type_info& described)
        : m_class(type)
        , m_described(described)
    {
    }

    /// The qualified name of that class, "package::Class"; classes derived from it keep their own.
    template <class T> void name(const QString& qualifiedName)
    {
        if (typeid(T) == m_described)
            m_class.m_name = qualifiedName;
    }
    /// Its objects take values under any key.
    void dynamic() { m_class.m_dynamic = true; }

    template <class M, std::derived_from<Object> C> Member& field(const QString& name, M C::*member)
    {
        return field(name, static_cast<M Object::*>(member)); // compiled once for each type of member
    }
    template <class M> Member& field(const QString& name, M Object::*member)
    {
        return add<M>(
            name, Member::Access::Variable, [member](const Object& o) { return Value(o.*member); },
            [member](Object& o, const Value& v) { o.*member = v.to<M>(); });
    }
    /// All that the record itself declares with `FIELD`.
    template <class T, int FIRST = 0> void fields()
    {
        using Index = std::integral_constant<int, FIRST>;
        if constexpr (requires { T::tellField(*this, Index()); }) {
            T::tellField(*this, Index());
            fields<T, FIRST + 1>();
        }
    }
    template <class M, class C, class D, class Setter>
    Member& property(const QString& name, M (C::*getter)() const, void (D::*setter)(Setter))
    {
        return add<std::remove_cvref_t<M>>(
            name, Member::Access::ReadWrite,
            [getter](const Object& o) { return Value((static_cast<const C&>(o).*getter)()); },
            [setter](Object& o, const Value& v) {
                (static_cast<D&>(o).*setter)(v.to<std::remove_cvref_t<Setter>>());
            });
    }
    template <class D, class Setter> Member& writeOnly(const QString& name, void (D::*setter)(Setter))
    {
        return add<std::remove_cvref_t<Setter>>(
            name, Member::Access::WriteOnly, {}, [setter](Object& o, const Value& v) {
                (static_cast<D&>(o).*setter)(v.to<std::remove_cvref_t<Setter>>());
            });
    }

private:
    template <class M, class Read, class Write>
    Member& add(const QString& name, Member::Access access, Read read, Write write)
    {
        std::erase_if(m_class.m_members, [&](const Member& inherited) { return inherited.name == name; });
        return m_class.m_members.emplace_back(
            name, &DeclaredType::of<M>(), access, read, write, Member::Tags());
    }

    Class& m_class;
    const std::type_info& m_described;
};

template <class T> const Class& Class::of()
{
    static Class& type = []() -> Class& {
        Class& made = entry(typeid(T));
        if constexpr (std::default_initializable<T>)
            made.m_make = [] { return Ref<Object>(::make<T>()); };
        if constexpr (requires(Description & d) { T::describe(d); }) {
            Description description(made, typeid(T));
            T::describe(description);
        }
        made.finish();
        return made;
    }();
    return type;
}

/// Lets `Class::named` find the records that the program can make before it has made one.
bool announceClass(const Class& (*introduce)());
template <class T> inline const bool isAnnounced = announceClass(&Class::of<T>);

template <class T> void introduceClass()
{
    [[maybe_unused]] const bool* announced = &isAnnounced<T>;
    Class::of<T>();
}

namespace detail {

template <class T> struct ListElement {
};
template <class T> struct ListElement<List<T>> {
    using Type = T;
};

template <class T> DeclaredType declare()
{
    using Kind = DeclaredType::Kind;
    if constexpr (std::same_as<T, bool>)
        return { Kind::Flag };
    else if constexpr (std::same_as<T, int32_t> || std::is_enum_v<T>)
        return { Kind::Int };
    else if constexpr (std::same_as<T, uint32_t>)
        return { Kind::Uint };
    else if constexpr (std::is_arithmetic_v<T>)
        return { Kind::Number };
    else if constexpr (std::same_as<T, QString>)
        return { Kind::Text };
    else if constexpr (std::same_as<T, Handler>)
        return { Kind::Function };
    else if constexpr (IsRef<T>::value) {
        using Target = typename IsRef<T>::Target;
        if constexpr (requires { typename ListElement<Target>::Type; }) {
            using Element = typename ListElement<Target>::Type;
            return { Kind::List, nullptr, &DeclaredType::of<Element>,
                [] { return Ref<Object>(make<Target>()); } };
        } else {
            // The class isn't asked for here: it may have members of its own type.
            DeclaredType type { Kind::Object, &Class::of<Target> };
            if constexpr (std::default_initializable<Target>)
                type.makeEmpty = [] { return Ref<Object>(make<Target>()); };
            return type;
        }
    } else
        return { Kind::Any };
}

} // namespace detail

template <class T> const DeclaredType& DeclaredType::of()
{
    static const DeclaredType type = detail::declare<T>();
    return type;
}
