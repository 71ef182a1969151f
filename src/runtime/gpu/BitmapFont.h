#pragma once

#include "runtime/display/SparePicture.h"
#include "runtime/gpu/Texture.h"

#include <QHash>

#include <map>

namespace gpu {

/// Letters on a page, placed by an XML description (the "BMFont" format with one page). All measures are for
/// the size that the page was drawn in.
class BitmapFont : public Object {
public:
    /// A broken description is an error that names file and line.
    BitmapFont(const Ref<Texture>& page, const QByteArray& description, const QString& file = {});

    /// Text fields find it by its own name or the one given, which is the answer. Fonts stay known for the
    /// process; a later one of the same name takes the place.
    static QString registerFont(const Ref<BitmapFont>& font, const QString& name = {});
    static Ref<BitmapFont> named(const QString& name);

    const QString& name() const { return m_name; }
    double size() const { return m_size; }
    double lineHeight() const { return m_lineHeight; }

    struct Line {
        QString text;
        double width;
    };
    /// Breaks a text at its line ends and, where a line would be longer than `width`, at blanks or else
    /// inside a word.
    std::vector<Line> lines(const QString& text, double width) const;
    /// Draws a line with its upper left corner at the painter's origin.
    void draw(QPainter& painter, const QString& line, uint32_t color) const;

private:
    struct Letter {
        QRect place; // on the page
        QPointF offset;
        double advance;
    };
    using Places = QHash<char16_t, QPoint>;

    void read(const QByteArray& description, const QString& file);
    double advance(QChar letter, QChar next) const;
    /// The letters in one colour. Each level halves their size, since painters blur only two pixels into one.
    QImage sheet(int level, uint32_t color) const;
    QImage shrunkSheet(int level) const;
    const Places& places(int level) const; // in the sheets of that level

    Ref<Texture> m_page;
    QString m_name;
    double m_size = 0;
    double m_lineHeight = 0;
    QHash<char16_t, Letter> m_letters;
    QHash<std::pair<char16_t, char16_t>, double> m_kernings;
    mutable std::map<std::pair<int, uint32_t>, SparePicture> m_sheets;
    mutable std::map<int, Places> m_places;
};

} // namespace gpu
