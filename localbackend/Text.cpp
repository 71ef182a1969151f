/*
 * Helpers for texts on their way in and out: lower case, replacing, escaping for markup, JSON and
 * Base64. They keep no state and return new texts, so they can be called in any order.
 */
#include "Text.h"

#include <openssl/evp.h>

#include <algorithm>
#include <cctype>

// Works byte by byte, so a letter of several UTF-8 bytes isn't treated as one letter.
std::string localbackend::lowered(std::string text)
{
    // Without the unsigned char, bytes above 127 could be negative, for which tolower is
    // undefined.
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return char(std::tolower(c)); });
    return text;
}

// The part must not be empty, since that is found everywhere and the loop wouldn't end.
std::string localbackend::replaced(std::string text, const std::string& part, const std::string& by)
{
    // Goes on behind the inserted text, so "&" becomes "&amp;" once, though that contains "&"
    // again.
    for (size_t at = 0; (at = text.find(part, at)) != std::string::npos; at += by.size())
        text.replace(at, part.size(), by);
    return text;
}

std::string localbackend::escaped(const std::string& text)
{
    // Must come first, or the "&" of "&lt;" would be escaped as well.
    std::string safe = replaced(text, "&", "&amp;");
    for (const auto& [sign, entity] : { std::pair { "<", "&lt;" }, { ">", "&gt;" }, { "\"", "&quot;" } })
        safe = replaced(safe, sign, entity);
    return safe;
}

std::string localbackend::toText(const Json& json)
{
    // On one line; invalid bytes become the replacement character, where the default would throw.
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

localbackend::Json localbackend::fromText(const std::string& text)
{
    constexpr int DEEPEST = 100;
    // Runs while parsing, so the throw stops it before deeper levels are built. Broken JSON throws
    // the library's parse_error, not a Refusal.
    return Json::parse(text, [](int depth, Json::parse_event_t, const Json&) {
        if (depth > DEEPEST)
            throw Refusal(Refusal::BAD_REQUEST, "This JSON is nested too deeply");
        return true;
    });
}

std::string localbackend::toBase64(const std::string& bytes)
{
    // Four characters for each three bytes begun, and one for the final zero that OpenSSL writes:
    // 5 bytes need 8 + 1. The resize then drops the zero.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
        reinterpret_cast<const unsigned char*>(bytes.data()), int(bytes.size())));
    return text;
}

std::string localbackend::fromBase64(const std::string& text)
{
    std::string bytes(text.size(), '\0');
    const int size = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
        reinterpret_cast<const unsigned char*>(text.data()), int(text.size()));
    // OpenSSL counts padding as decoded zero bytes. "QQ==" gives size 3 and padding 2, so 1 byte
    // remains; without "=" the padding is 0.
    const size_t padding = text.size() - std::min(text.size(), text.find('='));
    // A failure gives -1, which is less than any padding and so ends as an empty text.
    bytes.resize(size < int(padding) ? 0 : size - padding);
    return bytes;
}
