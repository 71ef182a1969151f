#include "runtime/data/Uri.h"

#include <QRegularExpression>
#include <QUrl>

namespace {

QString encode(const QString& text, const char* kept)
{
    // The platform keeps letters, digits and - . _ ~ by itself.
    return QString::fromLatin1(QUrl::toPercentEncoding(text, kept));
}

} // namespace

QString encodeUri(const QString& text) { return encode(text, ";,/?:@&=+$!*'()#"); }

QString encodeUriComponent(const QString& text) { return encode(text, "!*'()"); }

QString encodeForm(const QMap<QString, QString>& form)
{
    const auto encoded = [](const QString& text) {
        return QString::fromLatin1(QUrl::toPercentEncoding(text, " *", "~")).replace(' ', '+');
    };
    QStringList fields;
    for (auto field = form.begin(); field != form.end(); ++field)
        fields << encoded(field.key()) + '=' + encoded(field.value());
    return fields.join('&');
}

QString decodeUri(const QString& text)
{
    const QByteArray utf8 = text.toUtf8();
    const auto isDigit = [&](qsizetype i) { return i < utf8.size() && std::isxdigit(uchar(utf8[i])); };
    QByteArray decoded;
    for (qsizetype i = 0; i < utf8.size(); ++i)
        if (utf8[i] == '%' && isDigit(i + 1) && isDigit(i + 2)) {
            decoded += QByteArray::fromHex(utf8.mid(i + 1, 2));
            i += 2;
        } else
            decoded += utf8[i];
    return QString::fromUtf8(decoded);
}

QString escape(const QString& text)
{
    static const QString kept = "@*_+-./";
    QString escaped;
    for (const QChar c : text) {
        const char16_t code = c.unicode();
        if (code < 0x80 && (c.isLetterOrNumber() || kept.contains(c)))
            escaped += c;
        else
            escaped += QString::asprintf(code < 0x100 ? "%%%02X" : "%%u%04X", uint(code));
    }
    return escaped;
}

QString unescape(const QString& text)
{
    static const QRegularExpression escape("%u([0-9a-fA-F]{4})|%([0-9a-fA-F]{2})");
    QString result;
    qsizetype end = 0;
    for (const auto& match : escape.globalMatch(text)) {
        result += QStringView(text).mid(end, match.capturedStart() - end);
        result += QChar((match.captured(1) + match.captured(2)).toUShort(nullptr, 16));
        end = match.capturedEnd();
    }
    return result + text.mid(end);
}

Ref<Dict> readQuery(const QString& query)
{
    const auto values = make<Dict>();
    const auto decoded = [](QString text) { return decodeUri(text.replace('+', ' ')); };
    for (const QString& field : query.mid(query.startsWith('?')).split('&', Qt::SkipEmptyParts))
        values->set(decoded(field.section('=', 0, 0)), decoded(field.section('=', 1)));
    return values;
}
