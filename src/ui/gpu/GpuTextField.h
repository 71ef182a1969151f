#pragma once

#include "runtime/gpu/TextField.h"

/// A text of the GPU tree that stands in one line unless it is told otherwise.
class GpuTextField : public gpu::TextField {
public:
    GpuTextField(int width, int height, const QString& text, const QString& font = "Verdana",
        double size = 12, uint32_t color = 0, bool bold = false, bool multiline = false)
        : gpu::TextField(width, height, text, font, size, color, bold)
        , m_width(width)
        , m_height(height)
        , m_largestSize(size)
        , m_multiline(multiline)
    {
    }

    void setMultiline(bool multiline)
    {
        m_multiline = multiline;
        setText(text()); // lays it out anew
        changed();
    }

    /// Writes a text in the size that the field was made with, or smaller until it fits.
    void fitText(const QString& text);

protected:
    void prepare(::TextField& field) const override
    {
        field.setMultiline(m_multiline);
        field.setWordWrap(m_multiline);
    }

private:
    bool fits(const gpu::BitmapFont& font) const;

    const double m_width, m_height;
    const double m_largestSize;
    bool m_multiline;
};
