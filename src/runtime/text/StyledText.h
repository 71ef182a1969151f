#pragma once

#include "runtime/text/TextFormat.h"

#include <vector>

/// From one place in a text up to another, counted in 16-bit units.
struct TextRange {
    int begin = 0;
    int end = 0;

    int length() const { return end - begin; }
    bool isEmpty() const { return end <= begin; }
    bool operator==(const TextRange&) const = default;
};

struct TextLink {
    TextRange range;
    QString address;
    bool operator==(const TextLink&) const = default;
};

/// Every kind of line break as "\n", and no other control characters than that and the tabulator.
QString withPlainLines(const QString& text);

/// A text with the formats of its parts. Lines end with "\n".
class StyledText {
public:
    StyledText() = default;
    StyledText(const QString& text, const TextFormat& format);

    /// From `begin` to the next run or to the text's end, all members of the format given.
    struct Run {
        int begin;
        TextFormat format;
        bool operator==(const Run&) const = default;
    };

    const QString& text() const { return m_text; }
    const std::vector<Run>& runs() const { return m_runs; }
    int size() const { return int(m_text.size()); }
    int runAt(int index) const;
    int endOfRun(int run) const { return run + 1 < int(m_runs.size()) ? m_runs[run + 1].begin : size(); }
    const TextFormat& formatAt(int index) const { return m_runs[runAt(index)].format; }

    // Both take the text `withPlainLines`.
    void append(const QString& text, const TextFormat& format);
    /// The new text looks like what stands before it, or like what it replaces at the very start.
    void replace(TextRange range, const QString& text);
    void apply(const TextFormat& format, TextRange range);
    /// What the whole range has in common.
    TextFormat format(TextRange range) const;

    std::vector<TextLink> links; // of texts that aren't edited

    bool operator==(const StyledText&) const = default;

private:
    void split(int index);
    void join();

    QString m_text = ""; // never null: an empty text is a text
    std::vector<Run> m_runs { { 0, TextFormat::plain() } }; // never empty
};
