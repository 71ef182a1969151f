#pragma once

#include "runtime/core/Object.h"

#include <QString>

#include <variant>

/// One value of any type: nothing, a flag, a number, a text or a reference to an object.
///
/// Lists, plain records, functions and classes are objects too: a copy of the value is the same list. A null
/// `QString` is nothing; an empty one is a text.
class Value {
public:
    Value() = default;
    Value(std::nullptr_t) { }
    Value(bool flag)
        : m_value(flag)
    {
    }
    Value(int32_t number)
        : m_value(number)
    {
    }
    Value(uint32_t number)
        : m_value(number)
    {
    }
    Value(int64_t number)
        : m_value(double(number))
    {
    }
    Value(uint64_t number)
        : m_value(double(number))
    {
    }
    Value(double number)
        : m_value(number)
    {
    }
    Value(const QString& text)
    {
        if (!text.isNull())
            m_value = text;
    }
    Value(const char* text)
        : m_value(QString::fromUtf8(text))
    {
    }
    template <class T> Value(const Ref<T>& object)
    {
        if (object)
            m_value = Ref<Object>(object.owner(), objectOf(object));
    }
    template <std::derived_from<Object> T>
    Value(T* object)
        : Value(Ref<T>(object))
    {
    }
    Value(const Class& type);

    bool isNone() const { return std::holds_alternative<std::monostate>(m_value); }
    bool isFlag() const { return std::holds_alternative<bool>(m_value); }
    bool isInt() const { return std::holds_alternative<int32_t>(m_value); }
    bool isUint() const { return std::holds_alternative<uint32_t>(m_value); }
    bool isReal() const { return std::holds_alternative<double>(m_value); }
    bool isNumber() const { return isInt() || isUint() || isReal(); }
    bool isText() const { return std::holds_alternative<QString>(m_value); }
    bool isObject() const { return std::holds_alternative<Ref<Object>>(m_value); }
    explicit operator bool() const { return !isNone(); }

    /// The object, if it is a `T`; else empty.
    template <class T = Object> Ref<T> as() const
    {
        const auto* object = std::get_if<Ref<Object>>(&m_value);
        if (!object)
            return {};
        if constexpr (std::same_as<T, Object>)
            return *object;
        else
            return object->template as<T>();
    }
    template <class T> bool is() const { return bool(as<T>()); }

    /// The value as a C++ type: numbers by the rules of `Reading.h`, texts by their text form, objects by
    /// `as`.
    template <class T> T to() const;

    /// What stands for the value in a text: "null" for nothing, the shortest decimal for a number.
    QString toString() const;

    /// The class's qualified name, "int", "uint", "Number", "String", "Boolean" or "null".
    QString typeName() const;

    /// The same object, or the same number or text. Numbers of different kinds are compared by their value.
    bool operator==(const Value& other) const;

    const auto& variant() const { return m_value; }

private:
    template <class T> static Object* objectOf(const Ref<T>& ref)
    {
        if constexpr (std::derived_from<T, Object>)
            return const_cast<std::remove_const_t<T>*>(ref.get());
        else
            return dynamic_cast<Object*>(ref.get());
    }

    std::variant<std::monostate, bool, int32_t, uint32_t, double, QString, Ref<Object>> m_value;
};

#include "runtime/core/Reading.h"

namespace detail {

template <class T> struct IsRef : std::false_type {
};
template <class T> struct IsRef<Ref<T>> : std::true_type {
    using Target = T;
};

} // namespace detail

template <class T> T Value::to() const
{
    using Plain = std::remove_cvref_t<T>;
    if constexpr (std::same_as<Plain, Value>)
        return *this;
    else if constexpr (std::same_as<Plain, bool>)
        return truth(*this);
    else if constexpr (std::same_as<Plain, QString>)
        return isNone() ? QString() : toString();
    else if constexpr (std::is_enum_v<Plain>)
        return Plain(toInt(plainNumber(*this)));
    else if constexpr (std::same_as<Plain, int32_t>)
        return toInt(plainNumber(*this));
    else if constexpr (std::same_as<Plain, uint32_t>)
        return toUint(plainNumber(*this));
    else if constexpr (std::is_arithmetic_v<Plain>)
        return Plain(plainNumber(*this));
    else if constexpr (detail::IsRef<Plain>::value)
        return as<typename detail::IsRef<Plain>::Target>();
    else
        return Plain(*this); // such as a function
}
