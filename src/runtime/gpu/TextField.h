#pragma once

#include "runtime/gpu/BitmapFont.h"
#include "runtime/text/TextField.h"

namespace gpu {

/// A text in the middle of its box, in a registered bitmap font or, if there is none of that name, in one of
/// the program's own fonts.
class TextField : public Node {
public:
    TextField(int width, int height, const QString& text, const QString& font = "Verdana", double size = 12,
        uint32_t color = 0, bool bold = false);

    const QString& text() const { return m_text; }
    void setText(const QString& text) { reset(m_text, text); }
    const QString& font() const { return m_font; }
    void setFont(const QString& font) { reset(m_font, font); }
    double fontSize() const { return m_fontSize; }
    void setFontSize(double size) { reset(m_fontSize, size); }
    uint32_t color() const { return m_color; }
    void setColor(uint32_t color) { reset(m_color, color); }

    /// The box around the shown text.
    QRectF textBounds() const;

protected:
    /// Called before a text without a bitmap font is laid out in a field of the classic kind.
    virtual void prepare(::TextField&) const { }

    void drawContent(QPainter&, const QTransform& global, double alpha) const override;
    QRectF ownBounds() const override { return QRectF(QPointF(), m_box); }
    QRectF paintedContent(const QTransform& toDevice) const override
    {
        return toDevice.mapRect(ownBounds() | textBounds());
    }

private:
    /// What the text looks like, made when first asked for after a change.
    struct Shown {
        Ref<BitmapFont> font;
        std::vector<BitmapFont::Line> lines;
        Ref<::TextField> field; // if there is no bitmap font
        QRectF bounds;
    };

    template <class T> void reset(T& member, const T& value)
    {
        m_shown.reset();
        set(member, value);
    }
    const Shown& shown() const;
    void layOut(Shown& shown, const Ref<BitmapFont>& font) const;
    void layOutField(Shown& shown) const;
    double scale(const BitmapFont& font) const { return m_fontSize / font.size(); }

    QSize m_box;
    QString m_text;
    QString m_font;
    double m_fontSize;
    uint32_t m_color;
    bool m_bold;
    mutable std::unique_ptr<Shown> m_shown;
};

} // namespace gpu
