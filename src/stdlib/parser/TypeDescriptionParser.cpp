/*
 * Walks the members that a value's type describes and files each under its name with its current
 * value and declared type.
 */
#include "stdlib/parser/TypeDescriptionParser.h"

#include "stdlib/utils/ObjectUtils.h"

Ref<Dict> TypeDescriptionParser::toObject(const Value& value)
{
    const auto props = make<Dict>();
    const auto add = [&](bool variables) {
        // A value that isn't an object adds no members, so its props stay empty.
        const auto record = value.as<>();
        if (!record)
            return;
        for (const Member& member : record->type().members())
            if ((member.access == Member::Access::Variable) == variables) {
                // One member that can only be written fails the whole call.
                if (!member.read)
                    throw Error("\"" + member.name + "\" can't be read");
                props->set(member.name,
                    make<Dict>(
                        Dict { { "__value", member.read(*record) }, { "__type", member.type->name() } }));
            }
    };
    add(false);
    add(true);
    return make<Dict>(Dict { { "type", ObjectUtils::getClassName(value) }, { "props", props } });
}
