#pragma once

#include "World.h"

/// What requests and answers do with texts.
namespace localbackend {

std::string lowered(std::string text);
/// With each such part exchanged.
std::string replaced(std::string text, const std::string& part, const std::string& by);
/// For HTML and XML, also as an attribute.
std::string escaped(const std::string& text);

/// Texts from outside may hold bytes that aren't UTF-8.
std::string toText(const Json&);
/// For texts from outside: throws if it isn't JSON, or nested so deeply that a copy would exhaust the stack.
Json fromText(const std::string&);

std::string toBase64(const std::string& bytes);
/// Empty if it can't be read.
std::string fromBase64(const std::string& text);

} // namespace localbackend
