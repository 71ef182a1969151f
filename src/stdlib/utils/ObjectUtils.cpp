/*
 * Walks values of any kind through their type descriptions, either to write them as text or to
 * copy them. Dicts are walked by key, lists by index and other objects by their described members.
 * Both walks remember the objects they have met by address, and do so before going into their
 * contents, so shared objects are handled once and circles come to an end. That memory lives in a
 * helper made anew for each call.
 */
#include "stdlib/utils/ObjectUtils.h"

#include "runtime/core/Handler.h"
#include "runtime/core/List.h"

#include <unordered_map>

namespace ObjectUtils {

namespace {

    bool isSimple(const QString& type)
    {
        static const QStringList simple { "int", "String", "uint", "Boolean", "Number" };
        return simple.contains(type);
    }

    QString quoted(const Value& value) { return "\"" + value.toString() + "\";\n"; }

    // Good for one text only: text, count and known objects pile up and are never reset.
    class Dump {
    public:
        QString write(const Value& value)
        {
            // Only the outermost object is written with its simple name; those inside keep the
            // type name as it comes.
            begin(value, getClassName(value));
            list(value, 1);
            return m_text + "}";
        }

    private:
        void begin(const Value& value, const QString& className)
        {
            m_text += QString("[ Object #%1,  Class '%2' ] { \n").arg(++m_count).arg(className);
            // Has to stand before the contents are listed. An object that holds itself opens as #1
            // and is then met again as a reference to #1, instead of being opened without end.
            if (const auto object = value.as<>())
                m_numbers[object.get()] = m_count;
        }

        void list(const Value& value, int level)
        {
            if (const auto dict = value.as<Dict>()) {
                for (const auto& [key, element] : *dict)
                    writeKey(key, element, level);
            } else if (const auto elements = value.as<AnyList>()) {
                for (int i = 0; i < elements->size(); ++i)
                    writeKey(QString::number(i), elements->get(i), level);
            } else if (const auto record = value.as<>()) {
                // Two passes, accessors before variables. Members that can't be read are left out.
                for (const bool variables : { false, true })
                    for (const Member& member : record->type().members())
                        if (member.read && (member.access == Member::Access::Variable) == variables)
                            writeMember(member.name, member.type->name(), member.read(*record), level);
            }
        }

        void writeKey(const QString& key, const Value& value, int level)
        {
            // Elements of dicts and lists have no declared type, so the type comes from the value
            // itself. In writeMember() the declared type decides.
            const QString type = value.typeName();
            m_text += indent(level);
            if (isSimple(type) || value.isNone())
                m_text += key + ": (" + type + ")  " + quoted(value);
            else if (!refer(key, type, value)) {
                m_text += key + ": ";
                descend(value, type, level);
            }
        }

        void writeMember(const QString& name, const QString& type, const Value& value, int level)
        {
            m_text += indent(level);
            if (isSimple(type))
                m_text += name + ": (" + type + ") " + quoted(value);
            else if (!refer(name, type, value)) {
                // A member that holds no object also comes here, as it is never among the known
                // ones. It gets a number and an empty pair of braces.
                m_text += name;
                descend(value, type, level);
            }
        }

        /// An object that stands further up already is only named.
        bool refer(const QString& name, const QString& type, const Value& value)
        {
            const auto known = m_numbers.find(value.as<>().get());
            if (known == m_numbers.end())
                return false;
            m_text += name + ": [ object, #" + QString::number(known->second) + " class '" + type + "' ]\n";
            return true;
        }

        void descend(const Value& value, const QString& type, int level)
        {
            begin(value, type);
            // The contents stand one level deeper, while the closing brace returns to the level of
            // the name: 8 and 4 spaces for level 1.
            list(value, level + 1);
            m_text += indent(level) + "}\n";
        }

        static QString indent(int level) { return QString(4 * level, ' '); }

        QString m_text;
        int m_count = 0;
        std::unordered_map<const Object*, int> m_numbers;
    };

    // Keeps the shape of what it copies: two references to one object become two references to one
    // copy.
    class Copier {
    public:
        Value copy(const Value& value)
        {
            const auto original = value.as<>();
            // Plain values, functions and classes are handed back as they are; a copy shares them
            // with its original.
            if (!original || Handler(value) || value.is<Class>())
                return value;
            if (const auto known = m_copies.find(original.get()); known != m_copies.end())
                return known->second;
            // Made without arguments. A class that needs some throws here, which cloneDeep()
            // catches.
            const Ref<Object> made = original->type().make();
            // Noted while still empty, so that an object inside that points back finds this copy
            // rather than starting another.
            m_copies[original.get()] = made;
            if (const auto dict = original.as<Dict>()) {
                for (const auto& [key, element] : *dict)
                    made.as<Dict>()->set(key, copy(element));
            } else if (const auto list = original.as<AnyList>()) {
                for (int i = 0; i < list->size(); ++i)
                    made.as<AnyList>()->append(copy(list->get(i)));
            }
            // Runs for dicts and lists too, for members that their type describes besides the
            // elements.
            for (const Member& member : original->type().members())
                if (member.read)
                    member.write(*made, copy(member.read(*original)));
            return made;
        }

    private:
        std::unordered_map<const Object*, Ref<Object>> m_copies;
    };

} // namespace

QString toString(const Value& value) { return Dump().write(value); }

int getPropertyCount(const Value& record)
{
    int count = 0;
    // Keys that hold functions don't count. A list counts with its full size, and anything else
    // gives 0.
    if (const auto dict = record.as<Dict>())
        for (const auto& [key, value] : *dict)
            count += Handler(value) ? 0 : 1;
    else if (const auto list = record.as<AnyList>())
        count = list->size();
    return count;
}

QString getClassName(const Value& value)
{
    const QString name = value.typeName();
    const qsizetype colons = name.lastIndexOf("::");
    // The last "::" decides, so "a::b::C" gives "C". A name without one comes back whole.
    return colons < 0 ? name : name.mid(colons + 2);
}

QString getClassPackage(const Value& value)
{
    const QString name = value.typeName();
    return name.left(name.lastIndexOf("::"));
}

Value cloneDeep(const Value& value)
{
    // All or nothing: if one object deep inside fails, the parts already copied are dropped as
    // well.
    try {
        return Copier().copy(value);
    } catch (const Error&) {
        return {}; // something in it can't be made without arguments
    }
}

} // namespace ObjectUtils
