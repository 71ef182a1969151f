#include "ui/gpu/GpuTextField.h"

void GpuTextField::fitText(const QString& text)
{
    constexpr double STEP = 0.95, SMALLEST = 8;
    setText(text);
    setFontSize(m_largestSize);
    if (const auto font = gpu::BitmapFont::named(this->font()))
        while (!fits(*font) && fontSize() > SMALLEST)
            setFontSize(fontSize() * STEP);
}

/// A word isn't broken either: it may stand in a line of its own, but not in two.
bool GpuTextField::fits(const gpu::BitmapFont& font) const
{
    const double scale = fontSize() / font.size();
    const double width = m_width / scale;
    const auto isBroken = [&](const QString& word) { return font.lines(word, width).size() > 1; };
    const size_t mostLines = m_multiline ? size_t(m_height / (font.lineHeight() * scale)) : 1;
    return font.lines(text(), width).size() <= std::max<size_t>(mostLines, 1)
        && std::ranges::none_of(text().split(' '), isBroken);
}
