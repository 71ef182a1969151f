/*
 * Writes, names and compares values by the kind that the variant holds.
 */
#include "runtime/core/Value.h"

#include "runtime/core/Class.h"

Value::Value(const Class& type)
    : m_value(Ref<Object>(const_cast<Class*>(&type)))
{
}

QString Value::toString() const
{
    struct Writer {
        QString operator()(std::monostate) const { return "null"; }
        QString operator()(bool flag) const { return flag ? "true" : "false"; }
        QString operator()(int32_t number) const { return QString::number(number); }
        QString operator()(uint32_t number) const { return QString::number(number); }
        QString operator()(double number) const { return numberText(number); }
        QString operator()(const QString& text) const { return text; }
        QString operator()(const Ref<Object>& object) const { return object->toString(); }
    };
    return std::visit(Writer(), m_value);
}

QString Value::typeName() const
{
    // In the order of the variant's alternatives, whose index picks the name; a change there must
    // be made here too. Objects come last and are named by their class.
    static const char* names[] = { "null", "Boolean", "int", "uint", "Number", "String" };
    return isObject() ? as()->type().name() : names[m_value.index()];
}

bool Value::operator==(const Value& other) const
{
    // An int 1 equals a double 1.0; NaN equals nothing, not even itself.
    if (isNumber() && other.isNumber())
        return plainNumber(*this) == plainNumber(other);
    // A flag is no number here: true and 1 differ, though `looselyEqual` takes them as equal.
    if (m_value.index() != other.m_value.index())
        return false;
    if (isObject())
        return as()->sameAs(*other.as());
    return m_value == other.m_value;
}
