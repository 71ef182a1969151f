#include "runtime/data/Json.h"

#include "runtime/core/List.h"

#include <nlohmann/json.hpp>

#include <unordered_map>

namespace {

constexpr size_t MAX_DEPTH = 512; // far beyond any honest text; values are destroyed one inside the other

/// Builds the value while nlohmann's parser reads the text. What is complete waits on one stack for its list
/// or record to end, which then takes its part at once.
class Builder {
public:
    using Json = nlohmann::json;

    bool null() { return add({}); }
    bool boolean(bool flag) { return add(flag); }
    bool number_integer(int64_t number) { return addWhole(number); }
    bool number_unsigned(uint64_t number) { return addWhole(number); }
    bool number_float(double number, const std::string&) { return add(number); }
    bool string(std::string& text) { return add(textOf(text)); }
    bool binary(Json::binary_t&) { return false; } // never in a text

    bool start_object(size_t) { return open(); }
    bool key(std::string& text)
    {
        Key& key = m_knownKeys[text];
        if (key.text.isNull())
            key.text = textOf(text);
        m_keys.push_back(&key);
        return true;
    }
    bool end_object()
    {
        const size_t start = m_starts.back();
        const size_t count = m_values.size() - start;
        const auto keys = m_keys.end() - count;
        std::vector<Dict::Entry> entries;
        entries.reserve(count);
        ++m_endedObjects;
        for (size_t i = 0; i < count; ++i) {
            Key& key = *keys[i];
            Value& value = m_values[start + i];
            if (key.seenIn == m_endedObjects) // given twice: the last value holds
                entries[key.place].second = std::move(value);
            else {
                key.seenIn = m_endedObjects;
                key.place = entries.size();
                entries.emplace_back(key.text, std::move(value));
            }
        }
        m_keys.erase(keys, m_keys.end());
        return close(Dict::fromDistinct(std::move(entries)));
    }

    bool start_array(size_t) { return open(); }
    bool end_array()
    {
        const auto first = m_values.begin() + m_starts.back();
        return close(
            make<List<>>(std::vector<Value>(std::move_iterator(first), std::move_iterator(m_values.end()))));
    }

    bool parse_error(size_t position, const std::string&, const Json::exception& error)
    {
        m_errorPosition = position;
        m_error = QString::fromUtf8(error.what());
        return false;
    }

    Value result() const { return m_values.front(); }
    size_t errorPosition() const { return m_errorPosition; }
    /// What is wrong, without the parser's own prefix and without a piece of the text, which may hold
    /// secrets.
    QString error() const
    {
        const QString reason = m_error.section("; last read", 0, 0);
        return reason.contains(" - ") ? reason.section(" - ", 1) : reason.section("] ", 1);
    }

private:
    struct Key {
        QString text;
        uint64_t seenIn = 0;
        size_t place = 0;
    };

    static QString textOf(std::string_view utf8)
    {
        // The platform would drop a byte-order mark, which makes another text, and another key.
        constexpr std::string_view MARK = "\xEF\xBB\xBF";
        if (utf8.starts_with(MARK))
            return QChar(QChar::ByteOrderMark) + textOf(utf8.substr(MARK.size()));
        return utf8.empty() ? QString("") : QString::fromUtf8(utf8.data(), qsizetype(utf8.size()));
    }
    bool add(Value value)
    {
        m_values.push_back(std::move(value));
        return true;
    }
    template <class T> bool addWhole(T number)
    {
        return std::in_range<int32_t>(number) ? add(int32_t(number)) : add(double(number));
    }
    bool open()
    {
        if (m_starts.size() == MAX_DEPTH) {
            m_error = "] nested too deeply";
            return false;
        }
        m_starts.push_back(m_values.size());
        return true;
    }
    bool close(const Value& whole)
    {
        m_values.resize(m_starts.back());
        m_starts.pop_back();
        return add(whole);
    }

    std::vector<Value> m_values;
    std::vector<size_t> m_starts; // of the open lists and records
    std::vector<Key*> m_keys;
    std::unordered_map<std::string, Key> m_knownKeys; // thousands of records share a few keys
    uint64_t m_endedObjects = 0;
    size_t m_errorPosition = 0;
    QString m_error;
};

/// Whoever cuts a name in the middle of an emoji leaves half of it, "\ud83d" without its second part, which
/// no parser takes. It becomes the sign for what can't be shown.
QByteArray withoutHalves(QByteArrayView utf8)
{
    constexpr int ESCAPE = 6; // bytes
    QByteArray json = utf8.toByteArray();
    const auto unitAt = [&](qsizetype at) {
        const QByteArray escape = json.mid(at, ESCAPE);
        return escape.startsWith("\\u") ? char16_t(escape.mid(2).toUShort(nullptr, 16)) : u'\0';
    };
    for (qsizetype at = 0; (at = json.indexOf('\\', at)) >= 0; at += 2) {
        if (QChar::isHighSurrogate(unitAt(at)) && QChar::isLowSurrogate(unitAt(at + ESCAPE)))
            at += ESCAPE;
        else if (QChar::isSurrogate(unitAt(at)))
            json.replace(at, ESCAPE, "\\ufffd");
    }
    return json;
}

void write(const Value& value, QString& json, size_t depth);

void write(const QString& text, QString& json)
{
    json += '"';
    for (const QChar c : text) {
        if (c == '"' || c == '\\')
            json += '\\';
        if (c == '\n')
            json += "\\n";
        else if (c < u' ')
            json += "\\u" + QString::number(c.unicode(), 16).rightJustified(4, '0');
        else
            json += c;
    }
    json += '"';
}

template <class Entries, class WriteEntry>
void writeAll(const Entries& entries, const char* brackets, QString& json, WriteEntry writeEntry)
{
    json += brackets[0];
    const qsizetype start = json.size();
    for (const auto& entry : entries) {
        if (json.size() > start)
            json += ',';
        writeEntry(entry);
    }
    json += brackets[1];
}

void write(const Ref<Object>& object, QString& json, size_t depth)
{
    if (depth > MAX_DEPTH)
        throw ArgumentError("a value that holds itself can't be written as JSON");
    const auto writeMember = [&](const QString& key, const Value& value) {
        write(key, json);
        json += ':';
        write(value, json, depth);
    };
    if (const auto dict = object.as<Dict>())
        writeAll(
            *dict, "{}", json, [&](const Dict::Entry& entry) { writeMember(entry.first, entry.second); });
    else if (const auto list = object.as<AnyList>()) {
        std::vector<Value> elements;
        for (int i = 0; i < list->size(); ++i)
            elements.push_back(list->get(i));
        writeAll(elements, "[]", json, [&](const Value& element) { write(element, json, depth); });
    } else {
        std::vector<const Member*> readable;
        for (const Member& member : object->type().members())
            if (member.read)
                readable.push_back(&member);
        writeAll(readable, "{}", json,
            [&](const Member* member) { writeMember(member->name, member->read(*object)); });
    }
}

void write(const Value& value, QString& json, size_t depth)
{
    if (value.isText())
        write(value.toString(), json);
    else if (value.isObject())
        write(value.as(), json, depth + 1);
    else if (value.isReal() && !std::isfinite(value.to<double>()))
        json += "null";
    else
        json += value.toString();
}

} // namespace

Value readJson(QAnyStringView text)
{
    QByteArray converted;
    const QByteArrayView utf8 = text.visit([&](auto view) -> QByteArrayView {
        if constexpr (std::same_as<decltype(view), QUtf8StringView>)
            return QByteArrayView(view.data(), view.size());
        else
            return converted = view.toString().toUtf8();
    });

    Builder builder;
    if (nlohmann::json::sax_parse(utf8.begin(), utf8.end(), &builder))
        return builder.result();
    if (const QByteArray whole = withoutHalves(utf8); whole != utf8)
        return readJson(QUtf8StringView(whole));

    const QByteArrayView read = utf8.first(std::clamp<qsizetype>(builder.errorPosition(), 0, utf8.size()));
    const qsizetype lineStart = read.lastIndexOf('\n') + 1;
    throw FormatError(QString("JSON, line %1, column %2: %3")
                          .arg(std::ranges::count(read, '\n') + 1)
                          .arg(QString::fromUtf8(read.sliced(lineStart)).size())
                          .arg(builder.error()));
}

bool isJson(const QByteArray& utf8) { return nlohmann::json::accept(utf8.begin(), utf8.end()); }

QString writeJson(const Value& value)
{
    QString json;
    write(value, json, 0);
    return json;
}
