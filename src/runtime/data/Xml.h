#pragma once

#include "runtime/core/Object.h"

#include <QAnyStringView>

#include <variant>
#include <vector>

/// An element of an XML document, with all inside it.
class XmlElement : public Object {
public:
    using Attribute = std::pair<QString, QString>;

    /// Without its prefix.
    QString name() const { return m_qualifiedName.section(':', -1); }
    /// Whether it belongs to a namespace, by a prefix or by default.
    bool hasNamespace() const { return !m_namespace.isEmpty(); }
    const QString& namespaceUri() const { return m_namespace; }

    /// In the order of the document; comments and blanks between them don't count.
    std::vector<Ref<XmlElement>> children() const;
    /// The first child of that name; none if there is none.
    Ref<XmlElement> child(const QString& name) const;
    /// Null if it isn't given. A prefix is part of the name.
    QString attribute(const QString& name) const;
    const std::vector<Attribute>& attributes() const { return m_attributes; }

    /// Its own text, without that of its children.
    QString text() const;
    /// All inside it as it would be written.
    QString markup() const;
    /// The text, or the markup if it has children.
    QString toString() const override;

private:
    friend class XmlBuilder;
    using Part = std::variant<QString, Ref<XmlElement>>;

    QString m_qualifiedName;
    QString m_namespace;
    std::vector<Attribute> m_attributes;
    std::vector<Part> m_parts;
};

/// Reads a document and answers its root. Throws `FormatError`, which names line and column, also for
/// documents that bring a document type or are far too large or deep.
Ref<XmlElement> readXml(QAnyStringView text);
