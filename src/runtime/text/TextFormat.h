#pragma once

#include <QString>

#include <optional>

enum class TextAlign { Left, Center, Right };

/// How a text looks. What isn't given stays as it was where the format is applied.
struct TextFormat {
    /// "Lato", "Lato Black" (headlines, buttons and numbers) or one of the names that the game's data use.
    std::optional<QString> font;
    std::optional<double> size; // of the em square, in the field's units
    std::optional<uint32_t> color; // 0xRRGGBB
    std::optional<bool> bold, italic, underline;
    std::optional<TextAlign> align; // of whole paragraphs, by their first character
    std::optional<double> leading; // between lines, beyond the font's own height

    /// Takes over what the other one gives.
    void apply(const TextFormat& other);
    /// Forgets what isn't the same in both.
    void keepCommon(const TextFormat& other);
    bool operator==(const TextFormat&) const = default;

    /// Everything given: plain black Lato of size 12.
    static const TextFormat& plain();
};
