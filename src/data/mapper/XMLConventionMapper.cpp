/*
 * Fills records from an XML element, child by child, with ConventionMapper's names, custom
 * mappers, providers and conversions. mapData hands each child to its custom mapper or to
 * mapChild, which tries provide first and otherwise stores the child raw or goes through
 * mapMember. Nested elements come back to mapData through mapperFor unless a sub mapper takes
 * them.
 */
#include "data/mapper/XMLConventionMapper.h"

#include "runtime/core/List.h"
#include "runtime/core/Mistakes.h"
#include "runtime/data/Xml.h"

using Kind = DeclaredType::Kind;

namespace {

/// The child's text, or the part of it that the member asks for: "@url" is its attribute.
QString textFor(const Member& member, const XmlElement& child)
{
    const auto source = member.tags.find("Source");
    if (source == member.tags.end())
        return child.toString();
    const QString part = source->second.at("name");
    const auto inner = child.child(part);
    const QString text = part.startsWith('@') ? child.attribute(part.mid(1))
        : inner                               ? inner->toString()
                                              : QString();
    // A missing attribute or inner element reads as an empty text, not as a null one.
    return text.isNull() ? QString("") : text;
}

/// Only variables are filled from XML.
const Member* variableOf(const Object& record, const QString& name)
{
    const Member* member = record.type().member(name);
    return member && member->access == Member::Access::Variable ? member : nullptr;
}

} // namespace

void XMLConventionMapper::mapData(const Value& target, const Value& source)
{
    const auto list = source.as<AnyList>();
    // A list with a single element stands for that element; a longer one fills nothing.
    const auto element = (list && list->size() == 1 ? list->get(0) : source).as<XmlElement>();
    const auto record = target.as<>();
    if (!record || !element)
        return;
    try {
        // A custom mapper gets the whole parent element, and gets it again for each child of its
        // name. The first exception that arrives here ends the loop, so the children after it
        // aren't read.
        for (const auto& child : element->children())
            if (const auto mapper = customMapperFor(child->name()))
                mapper->mapData(target, element);
            else
                mapChild(record, child);
    } catch (const std::exception&) {
        // What was read before stays.
    }
}

void XMLConventionMapper::mapChild(const Ref<Object>& record, const Ref<XmlElement>& child)
{
    // The name is taken whole, as one member; a path with dots isn't walked here.
    const QString name = convertPath(child->name());
    const Member* member = variableOf(*record, name);
    if (provide(*record, member, child))
        return;
    if (const auto dict = record.as<Dict>())
        dict->set(name, child);
    else if (member && member->type->kind == Kind::Any)
        member->write(*record, child);
    else if (member)
        mapMember(*record, *member, child);
}

void XMLConventionMapper::mapMember(Object& record, const Member& member, const Ref<XmlElement>& child)
{
    const DeclaredType& type = *member.type;
    if (type.isPlain()) {
        member.write(record, convert(type, member, textFor(member, *child)));
        return;
    }
    if (member.read(record).isNone()) {
        // Unlike in ConventionMapper, a member that can't be made is skipped without an error.
        if (!type.makeEmpty)
            return;
        member.write(record, type.makeEmpty());
    }
    const Value current = member.read(record);
    const auto list = current.as<AnyList>();
    if (!list) {
        mapperFor(type).mapData(current, child);
        return;
    }
    // Repeated children add up: three of one name append three elements, and mapping the record
    // again appends more. Plain ones are converted with this untagged member, so a "Converted" tag
    // on the list doesn't scale them.
    static const Member inItsOwnUnits {};
    const DeclaredType& elementType = type.element();
    if (elementType.isPlain())
        list->append(convert(elementType, inItsOwnUnits, child->toString()));
    else if (elementType.kind == Kind::Any)
        list->append(child);
    else if (elementType.makeEmpty) {
        const Value element = elementType.makeEmpty();
        // Appended before it is filled, so it stays in the list even if the filling fails.
        list->append(element);
        mapperFor(elementType).mapData(element, child);
    }
}

/// False if nobody provides the value, or if that fails.
bool XMLConventionMapper::provide(Object& record, const Member* member, const Ref<XmlElement>& child)
{
    const Provider* provider = providerFor(child->name());
    // A dynamic record may lack the member without a report; the child is then mapped the usual
    // way.
    if (provider && !member && !record.type().isDynamic())
        reportMistake(record.type().name() + " has nothing for what is provided for <" + child->name() + ">");
    if (!provider || !member)
        return false;
    try {
        // For a plain member the provider gets the converted value as text: with "multiply" by
        // 1000, "5" arrives as "5000".
        const DeclaredType& type = *member->type;
        const Value text
            = type.isPlain() ? convert(type, *member, textFor(*member, *child)).toString() : Value();
        member->write(record, provider->function(text));
        return true;
    } catch (const std::exception&) {
        // mapChild then reads the child as if there were no provider.
        return false;
    }
}
