#pragma once

#include "runtime/core/Handler.h"
#include "runtime/core/List.h"

#include <QStringList>

class TextField;

/// General work on texts. Placeholders of translated texts are filled by the game's own
/// `StringUtils::replace`.
namespace stdlib::StringUtils {

constexpr int ERROR_CODE_REPLACE_INVALID_LENGTH = 1;
constexpr int ERROR_CODE_REPLACE_INVALID_ARGUMENTS = 2;

QString repeat(const QString& text, int count);
/// Replaces every occurrence. Two lists of equal length are replaced pair by pair, each in what the others
/// have left.
QString replace(const QString& text, const Value& search, const Value& replacement);
QString remove(const QString& text, const QStringList& unwanted);

QString firstChar(const QString& text);
QString lastChar(const QString& text);
QString ucFirst(const QString& text);
QString lcFirst(const QString& text);
QString addChar(const QString& text, int count, const QString& character, bool inFront);

/// These take line ends, tabs and blanks away, and nothing else.
QString trim(const QString& text);
QString leftTrim(const QString& text);
QString rightTrim(const QString& text);

/// The query of an address as a record; none if the address has none.
Ref<Dict> parseUrl(const QString& address);
bool checkEMail(const QString& text);
bool startsWith(const QString& text, const QString& prefix);

/// "01:05:07", or "05:07" for less than an hour if hours aren't asked for.
QString duration2hourminsec(double seconds, bool showHours = true, const QString& separator = ":");
QString leadingZeros(const QString& text, int width);

/// Cuts a text that is too long, between two words if it can, and adds the suffix.
QString truncateToFit(
    const QString& text, int maximum, const QString& suffix = {}, bool atWordBoundary = true);
/// Shortens a field's text until it fits the field's width; true if it had to.
bool truncateToFitInTextField(TextField& field, const QString& suffix = "...", double margin = 5);

/// Fills "%key%" with the source's member that the mapping names for the key, or with what its function
/// answers.
QString injectPropertiesIntoString(const QString& pattern, const Value& source, const Ref<Dict>& mapping,
    const QString& start = "%", const QString& end = "%");

QString urlEncodeString(const QString& text);
Ref<Dict> urlDecodeString(const QString& pairs);
Ref<Dict> urlEncodeObject(const Ref<Dict>& record);

/// The same number for the same text, everywhere.
int hashCode(const QString& text);
QString decodeHTMLEntities(const QString& text);
int numBytesUTF8(const QString& text);

} // namespace stdlib::StringUtils
