/*
 * Keeps a text as one string plus a sorted list of runs, each holding from its beginning up to the
 * next one. Changes to a range go in three steps: split() puts run borders at both ends, the runs
 * between them are changed or dropped, and join() tidies up. Text that comes in passes through
 * withPlainLines() first, so run positions count the cleaned text.
 */
#include "runtime/text/StyledText.h"

#include <algorithm>

namespace {

/// Calls `use(member of a, same member of b)` for every member.
template <class A, class B, class Use> void forEachMember(A& a, B& b, const Use& use)
{
    use(a.font, b.font);
    use(a.size, b.size);
    use(a.color, b.color);
    use(a.bold, b.bold);
    use(a.italic, b.italic);
    use(a.underline, b.underline);
    use(a.align, b.align);
    use(a.leading, b.leading);
}

} // namespace

void TextFormat::apply(const TextFormat& other)
{
    // Only members that are given overwrite; an empty member leaves the old value, so { .bold =
    // true } keeps font, size and colour.
    forEachMember(*this, other, [](auto& mine, const auto& given) {
        if (given)
            mine = given;
    });
}

void TextFormat::keepCommon(const TextFormat& other)
{
    // A member that differs becomes empty and stays so: with sizes 12, 14 and 12 in turn, the
    // result has no size.
    forEachMember(*this, other, [](auto& mine, const auto& theirs) {
        if (mine != theirs)
            mine.reset();
    });
}

const TextFormat& TextFormat::plain()
{
    static const TextFormat format { "Lato", 12, 0x000000, false, false, false, TextAlign::Left, 0 };
    return format;
}

QString withPlainLines(const QString& text)
{
    const auto isOdd = [](QChar c) {
        return (c < ' ' && c != '\n' && c != '\t') || c == QChar::LineSeparator
            || c == QChar::ParagraphSeparator;
    };
    if (std::ranges::none_of(text, isOdd))
        return text;
    QString plain = text;
    // Pairs go first, or "\r\n" would end up as two breaks.
    plain.replace("\r\n", "\n").replace('\r', '\n');
    plain.replace(QChar::LineSeparator, '\n').replace(QChar::ParagraphSeparator, '\n');
    return plain.removeIf(isOdd);
}

StyledText::StyledText(const QString& text, const TextFormat& format) { append(text, format); }

int StyledText::runAt(int index) const
{
    // The last run that begins at or before the index. With runs at 0 and 5, index 4 gives run 0
    // and index 5 gives run 1. Negative places count as 0, so asking for the character before the
    // start is allowed.
    const auto after = std::ranges::upper_bound(m_runs, std::max(index, 0), {}, &Run::begin);
    return int(after - m_runs.begin()) - 1;
}

void StyledText::append(const QString& text, const TextFormat& format)
{
    // An empty text still has a run; it gives way to the format of the first text added.
    if (size() == 0)
        m_runs.clear();
    if (m_runs.empty() || m_runs.back().format != format)
        m_runs.push_back({ size(), format });
    m_text += withPlainLines(text);
}

void StyledText::replace(TextRange range, const QString& newText)
{
    const QString text = withPlainLines(newText);
    links.clear();
    // Taken before the runs are cut, as the run it comes from may be erased below.
    const TextFormat format = formatAt(range.begin - 1);
    split(range.begin);
    split(range.end);
    std::erase_if(m_runs, [&](const Run& run) { return run.begin >= range.begin && run.begin < range.end; });
    // Later runs move with their text: if 1 character replaces the range 2 to 5, a run at 5 moves
    // by 1 - 3 to 3.
    for (Run& run : m_runs)
        if (run.begin >= range.end)
            run.begin += int(text.size()) - range.length();
    m_text.replace(range.begin, range.length(), text);
    // Goes in front of a run that already begins here, which happens when the new text is empty.
    // join() then drops the new one, or keeps it as the only run if no text is left.
    const auto place = std::ranges::lower_bound(m_runs, range.begin, {}, &Run::begin);
    m_runs.insert(place, { range.begin, format });
    join();
}

void StyledText::apply(const TextFormat& format, TextRange range)
{
    if (range.isEmpty())
        return;
    split(range.begin);
    split(range.end);
    for (Run& run : m_runs)
        if (run.begin >= range.begin && run.begin < range.end)
            run.format.apply(format);
    join();
}

TextFormat StyledText::format(TextRange range) const
{
    TextFormat common = formatAt(range.begin);
    for (const Run& run : m_runs)
        if (run.begin > range.begin && run.begin < range.end)
            common.keepCommon(run.format);
    return common;
}

/// Lets a run begin here.
void StyledText::split(int index)
{
    if (index <= 0 || index >= size())
        return;
    const int run = runAt(index);
    if (m_runs[run].begin < index)
        m_runs.insert(m_runs.begin() + run + 1, { index, m_runs[run].format });
}

/// Drops runs without text and joins equal neighbours.
void StyledText::join()
{
    std::vector<Run> joined;
    for (Run& run : m_runs) {
        // Of two runs with the same beginning, the earlier one has no text.
        if (!joined.empty() && joined.back().begin == run.begin)
            joined.pop_back();
        if (joined.empty() || (run.begin < size() && joined.back().format != run.format))
            joined.push_back(std::move(run));
    }
    m_runs = std::move(joined);
}
