#include "runtime/data/Xml.h"

#include <QXmlStreamReader>

namespace {

constexpr qsizetype MAX_SIZE = 32 << 20; // bytes
constexpr size_t MAX_DEPTH = 200;

} // namespace

class XmlBuilder {
public:
    explicit XmlBuilder(QXmlStreamReader& reader)
        : m_reader(reader)
    {
    }

    Ref<XmlElement> build()
    {
        while (!m_reader.atEnd()) {
            const auto token = m_reader.readNext();
            if (token == QXmlStreamReader::StartElement)
                open();
            else if (token == QXmlStreamReader::EndElement)
                m_open.pop_back();
            else if (token == QXmlStreamReader::Characters && !m_reader.isWhitespace())
                m_open.back()->m_parts.emplace_back(m_reader.text().toString());
            else if (token == QXmlStreamReader::DTD || token == QXmlStreamReader::EntityReference)
                fail("document types and their entities aren't read");
        }
        if (m_reader.hasError())
            fail(m_reader.errorString());
        return m_root;
    }

    [[noreturn]] void fail(const QString& problem) const
    {
        throw FormatError(QString("XML, line %1, column %2: %3")
                              .arg(m_reader.lineNumber())
                              .arg(m_reader.columnNumber())
                              .arg(problem));
    }

private:
    void open()
    {
        if (m_open.size() == MAX_DEPTH)
            fail("nested too deeply");
        const auto element = make<XmlElement>();
        element->m_qualifiedName = m_reader.qualifiedName().toString();
        element->m_namespace = m_reader.namespaceUri().toString();
        for (const auto& attribute : m_reader.attributes())
            element->m_attributes.emplace_back(
                attribute.qualifiedName().toString(), attribute.value().toString());
        if (m_open.empty())
            m_root = element;
        else
            m_open.back()->m_parts.emplace_back(element);
        m_open.push_back(element);
    }

    QXmlStreamReader& m_reader;
    Ref<XmlElement> m_root;
    std::vector<Ref<XmlElement>> m_open;
};

Ref<XmlElement> readXml(QAnyStringView text)
{
    QXmlStreamReader reader;
    text.visit([&](auto view) {
        if constexpr (std::same_as<decltype(view), QUtf8StringView>)
            reader.addData(QByteArray(view.data(), view.size())); // the document names its encoding
        else
            reader.addData(view.toString());
    });
    XmlBuilder builder(reader);
    if (text.size_bytes() > MAX_SIZE)
        builder.fail("too large");
    return builder.build();
}

std::vector<Ref<XmlElement>> XmlElement::children() const
{
    std::vector<Ref<XmlElement>> children;
    for (const Part& part : m_parts)
        if (const auto* element = std::get_if<Ref<XmlElement>>(&part))
            children.push_back(*element);
    return children;
}

Ref<XmlElement> XmlElement::child(const QString& name) const
{
    const auto all = children();
    const auto found = std::ranges::find(all, name, [](const auto& child) { return child->name(); });
    return found == all.end() ? nullptr : *found;
}

QString XmlElement::attribute(const QString& name) const
{
    const auto found = std::ranges::find(m_attributes, name, &Attribute::first);
    return found == m_attributes.end() ? QString() : found->second;
}

QString XmlElement::text() const
{
    QString text("");
    for (const Part& part : m_parts)
        if (const auto* piece = std::get_if<QString>(&part))
            text += *piece;
    return text;
}

QString XmlElement::markup() const
{
    QString markup("");
    for (const Part& part : m_parts) {
        if (const auto* text = std::get_if<QString>(&part)) {
            markup += text->toHtmlEscaped();
            continue;
        }
        const auto& element = std::get<Ref<XmlElement>>(part);
        markup += '<' + element->m_qualifiedName;
        for (const auto& [name, value] : element->m_attributes)
            markup += ' ' + name + "=\"" + value.toHtmlEscaped() + '"';
        markup += element->m_parts.empty() ? QString("/>")
                                           : '>' + element->markup() + "</" + element->m_qualifiedName + '>';
    }
    return markup;
}

QString XmlElement::toString() const { return children().empty() ? text() : markup(); }
