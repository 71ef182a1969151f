/*
 * Collects small independent helpers that take a text and return a new one, for trimming,
 * replacing, shortening, encoding and filling in values. The exception is the shortening of a text
 * field, which changes the field itself because only the field can measure its text. Several
 * replacements run one after the other over the same text, so later ones also see what earlier
 * ones put in. White space means the same four characters for trimming and for cutting at words.
 */
#include "stdlib/utils/StringUtils.h"

#include "modules/main/util/StringUtils.h"
#include "runtime/data/Uri.h"
#include "runtime/text/TextField.h"
#include "stdlib/errors/Errors.h"

#include <QRegularExpression>

namespace stdlib::StringUtils {

namespace {

    bool isWhite(QChar character)
    {
        // Other Unicode spaces, such as the non-breaking one, count as text and survive trimming.
        return character == u'\r' || character == u'\n' || character == u'\t' || character == u' ';
    }

    QString replaceAll(const QString& text, const QString& search, const QString& replacement)
    {
        // An empty search puts the replacement between the characters: "abc" with "-" becomes
        // "a-b-c".
        if (!search.isEmpty())
            return QString(text).replace(search, replacement);
        QStringList characters; // nothing stands between any two of them
        for (const QChar character : text)
            characters << QString(character);
        return characters.join(replacement);
    }

} // namespace

QString repeat(const QString& text, int count) { return text.repeated(count); }

QString replace(const QString& text, const Value& search, const Value& replacement)
{
    const auto searched = search.as<AnyList>();
    const auto replacements = replacement.as<AnyList>();
    // A single search takes the replacement as text, even if that is a list.
    if (!searched)
        return replaceAll(text, search.toString(), replacement.toString());
    if (!replacements)
        throw IllegalArgumentError(
            "StringUtils.replace() Both arguments search and replace must be an Array.",
            ERROR_CODE_REPLACE_INVALID_ARGUMENTS);
    if (searched->size() != replacements->size())
        throw IllegalArgumentError(
            "StringUtils.replace() both input Arrays for search and replace must have the same length.",
            ERROR_CODE_REPLACE_INVALID_LENGTH);
    QString replaced = text;
    // The order of the pairs matters: with a to b and then b to c, "ab" turns into "bb" and ends
    // as "cc".
    for (int i = 0; i < searched->size(); ++i)
        replaced = replaceAll(replaced, searched->get(i).toString(), replacements->get(i).toString());
    return replaced;
}

QString remove(const QString& text, const QStringList& unwanted)
{
    QString rest = text;
    // One part after the other, so a removal can form a later part: "aXb" without "X" and "ab" is
    // empty.
    for (const QString& part : unwanted)
        rest.remove(part);
    return rest;
}

QString firstChar(const QString& text) { return text.left(1); }
QString lastChar(const QString& text) { return text.right(1); }
QString ucFirst(const QString& text) { return text.left(1).toUpper() + text.mid(1); }
QString lcFirst(const QString& text) { return text.left(1).toLower() + text.mid(1); }

QString addChar(const QString& text, int count, const QString& character, bool inFront)
{
    // A count of zero or less adds nothing.
    return inFront ? character.repeated(count) + text : text + character.repeated(count);
}

QString trim(const QString& text) { return leftTrim(rightTrim(text)); }

QString leftTrim(const QString& text)
{
    const auto first = std::find_if_not(text.begin(), text.end(), isWhite);
    return QString(first, text.end() - first);
}

QString rightTrim(const QString& text)
{
    qsizetype end = text.size();
    while (end > 0 && isWhite(text[end - 1]))
        --end;
    // An empty text here, not a null one.
    return end == 0 ? QString("") : text.left(end);
}

Ref<Dict> parseUrl(const QString& address)
{
    const qsizetype query = address.indexOf('?');
    // An address without a query gives null, not an empty record.
    if (query < 0)
        return {};
    const auto record = make<Dict>();
    // Only the value is decoded, not the name. It ends at a second "=": "a=1=2" gives "1". A name
    // without "=" gets an empty value.
    for (const QString& pair : address.mid(query + 1).split('&'))
        record->set(pair.section('=', 0, 0), decodeUri(pair.section('=', 1, 1)));
    return record;
}

bool checkEMail(const QString& text)
{
    static const QRegularExpression pattern(
        R"(^[a-z][\w.-]+@\w[\w.-]+\.[\w.-]*[a-z][a-z]\z)", QRegularExpression::CaseInsensitiveOption);
    return pattern.match(text).hasMatch();
}

bool startsWith(const QString& text, const QString& prefix) { return text.startsWith(prefix); }

QString duration2hourminsec(double seconds, bool showHours, const QString& separator)
{
    // Rounded before it is split, so that 59.6 seconds become 01:00 and not 00:60. For 3725
    // seconds the parts are 1, 62 % 60 = 2 and 5, so 01:02:05 with ":" between.
    const int total = toInt(roundHalfUp(seconds));
    const auto two = [](int number) { return leadingZeros(QString::number(number), 2); };
    const QString minutes = two(total / 60 % 60) + separator + two(total % 60);
    return showHours || total >= 3600 ? two(total / 3600) + separator + minutes : minutes;
}

// The leading :: is needed, as the name would otherwise lead back to this namespace.
QString leadingZeros(const QString& text, int width) { return ::StringUtils::leadingZeros(text, width); }

QString truncateToFit(const QString& text, int maximum, const QString& suffix, bool atWordBoundary)
{
    // The maximum is for the text alone; the suffix comes on top of it. From here on the text is
    // longer than the maximum, so text[cut] exists.
    if (text.size() <= maximum)
        return text;
    int cut = maximum;
    while (atWordBoundary && cut > 0 && !isWhite(text[cut]))
        --cut;
    // "hello big world" cut at 8 goes back to the space at 5 and leaves "hello". If no white space
    // is found on the way to the start, the cut falls at the maximum, within the word.
    return text.left(cut > 0 ? cut : maximum) + suffix;
}

bool truncateToFitInTextField(TextField& field, const QString& suffix, double margin)
{
    QString text = field.text();
    const auto tooLong = [&] { return field.textWidth() + margin > field.width(); };
    if (text.isEmpty() || !tooLong())
        return false;
    do {
        // The whole text is known to be too wide, so a character goes before the next measurement.
        // Each try has to be set in the field, as the width is measured there. It ends with at
        // most one character and the suffix, even if those are still too wide.
        text.chop(1);
        field.setText(text + suffix);
    } while (text.size() > 1 && tooLong());
    return true;
}

QString injectPropertiesIntoString(const QString& pattern, const Value& source, const Ref<Dict>& mapping,
    const QString& start, const QString& end)
{
    const auto dict = source.as<Dict>();
    const auto record = source.as<>();
    // A dict is asked for its keys, any other object for the members of its type.
    const auto has = [&](const QString& name) {
        return dict ? dict->has(name) : record && record->type().member(name) != nullptr;
    };
    QString filled = pattern;
    for (const auto& [key, target] : *mapping) {
        // Stays if the target is neither the name of something in the source nor a function. A
        // function gets the whole source.
        Value value = "N/A";
        if (target.isText() && has(target.toString()))
            value = readMember(source, target.toString());
        else if (const Handler function(target); function)
            value = function(source);
        // With "{" and "}" around the key, a mapping of name to label puts the source's label in
        // place of "{name}", wherever that occurs.
        filled.replace(start + key + end, value.toString());
    }
    return filled;
}

// Encoded as the value of a pair without a name; the "=" before it is cut off.
QString urlEncodeString(const QString& text) { return encodeForm({ { "", text } }).mid(1); }

Ref<Dict> urlDecodeString(const QString& pairs) { return readQuery(pairs); }

Ref<Dict> urlEncodeObject(const Ref<Dict>& record)
{
    const auto encoded = make<Dict>();
    for (const auto& [key, value] : *record)
        encoded->set(key, urlEncodeString(value.toString()));
    return encoded;
}

int hashCode(const QString& text)
{
    uint32_t hash = 0; // wraps as the signed number does
    for (const QChar character : text)
        hash = 31 * hash + character.unicode();
    return int(hash);
}

QString decodeHTMLEntities(const QString& text)
{
    // Case counts, as it tells "&auml;" from "&Auml;". Entities that aren't listed stay as they
    // are.
    static const std::pair<const char*, const char*> entities[]
        = { { "&auml;", "ä" }, { "&Auml;", "Ä" }, { "&ouml;", "ö" }, { "&Ouml;", "Ö" }, { "&uuml;", "ü" },
              { "&Uuml;", "Ü" }, { "&amp;", "&" }, { "&szlig;", "ß" }, { "&quot;", "\"" }, { "&apos;", "'" },
              { "&lt;", "<" }, { "&gt;", ">" }, { "&copy;", "©" }, { "&reg;", "®" } };
    QString decoded = text;
    for (const auto& [entity, character] : entities)
        decoded.replace(entity, character);
    return decoded;
}

// Differs from the length beyond ASCII: "ä" is one character but two bytes.
int numBytesUTF8(const QString& text) { return int(text.toUtf8().size()); }

} // namespace stdlib::StringUtils
