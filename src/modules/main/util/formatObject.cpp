/*
 * Walks a value depth first and collects its text. write() finishes plain values, nodes and
 * objects met before at once; the contents of other objects go through writeLine(), which calls
 * write() again one level deeper.
 */
#include "modules/main/util/formatObject.h"

#include "runtime/core/List.h"
#include "runtime/display/Node.h"

#include <unordered_map>

namespace {

class Dump {
public:
    QString text;

    void write(const Value& value, int level)
    {
        const auto object = value.as<>();
        if (!object) {
            text += value.toString() + "\n";
            return;
        }
        if (object.as<Node>()) {
            text += object->toString() + "\n";
            return;
        }
        if (const auto known = m_numbers.find(object.get()); known != m_numbers.end()) {
            text += "INTERNAL_ID " + QString::number(known->second) + "\n";
            return;
        }
        // Noted before the contents are written, so that an object that leads back to itself ends
        // in its number instead of endless recursion. The first object gets 0.
        m_numbers.emplace(object.get(), int(m_numbers.size()));
        text += object->type().name() + "\n";
        for (const Member& member : object->type().members())
            if (member.access == Member::Access::Variable)
                writeLine(member.name, member.read(*object), level);
        if (const auto dict = object.as<Dict>())
            for (const auto& [key, element] : *dict)
                writeLine(key, element, level);
        if (const auto list = object.as<AnyList>())
            for (int i = 0; i < list->size(); ++i)
                writeLine(QString::number(i), list->get(i), level);
    }

private:
    void writeLine(const QString& name, const Value& value, int level)
    {
        // write() adds the line break: at level 1 an id of 7 becomes " id:7".
        text += QString(level, ' ') + name + ":";
        write(value, level + 1);
    }

    std::unordered_map<const Object*, int> m_numbers;
};

} // namespace

QString formatObject(const Value& value)
{
    Dump dump;
    dump.write(value, 0);
    return dump.text;
}
