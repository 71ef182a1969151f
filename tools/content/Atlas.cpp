/*
 * Packs pictures into one texture page, at full and at half size, and lists in JSON where each of
 * them lies. makeAtlas() trims the pictures to what is visible, gives one box to those that look
 * the same, has pack() arrange the boxes and paints the result. pack() tries several page widths,
 * each with a Skyline of its own, and keeps the smallest page. Sizes and places stay even
 * throughout, because the half-size page has to divide them by two without a remainder.
 */
#include "Atlas.h"

#include <QCryptographicHash>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QPainter>
#include <QRegularExpression>

#include <algorithm>
#include <cmath>
#include <map>
#include <numeric>
#include <optional>
#include <stdexcept>

namespace {

constexpr int PAGE_LIMIT = 2048; // what every graphics chip takes
// Room to the right of and below a picture, so that smooth scaling doesn't mix in its neighbour.
// It has to be even, as the places add up from it.
constexpr int PADDING = 2;

/// The smallest box around all that isn't transparent. Its edges are even, so that the half size can halve
/// them.
QRect visiblePart(const QImage& image)
{
    int left = image.width();
    int top = image.height();
    int right = 0;
    int bottom = 0;
    for (int y = 0; y < image.height(); ++y) {
        const auto* line = reinterpret_cast<const QRgb*>(image.constScanLine(y));
        const auto* end = line + image.width();
        const auto isVisible = [](QRgb pixel) { return qAlpha(pixel) != 0; };
        const auto* first = std::find_if(line, end, isVisible);
        if (first == end)
            continue;
        // Searched from the right end. base() is one past the pixel found, so right is exclusive,
        // like bottom.
        const auto last = std::find_if(std::reverse_iterator(end), std::reverse_iterator(first), isVisible);
        left = std::min(left, int(first - line));
        right = std::max(right, int(last.base() - line));
        top = std::min(top, y);
        bottom = y + 1;
    }
    // Nothing is visible. The picture still gets a small box that can be halved, and with it an
    // entry.
    if (right == 0)
        return { 0, 0, 2, 2 };
    const auto even = [](int edge) { return edge & ~1; };
    // QRect takes its last pixel, hence the - 1. Visible columns 3 to 6 give left 3 and right 7,
    // which become 2 and 8, so the box covers columns 2 to 7.
    return { QPoint(even(left), even(top)), QPoint(even(right + 1) - 1, even(bottom + 1) - 1) };
}

/// Pictures that look the same share a place. Those that the game repaints in a club's colours keep to
/// themselves.
QByteArray lookOf(const Picture& picture, const QRect& part)
{
    static const QRegularExpression repainted("_color|_opponent");
    QCryptographicHash look(QCryptographicHash::Sha1);
    look.addData(repainted.match(picture.name).captured().toUtf8());
    // The rows are joined without a mark between them, so without the width a 2 x 8 and a 4 x 4
    // picture of the same pixels would look alike.
    look.addData(QByteArray::number(part.width()));
    for (int y = part.top(); y <= part.bottom(); ++y)
        look.addData({ reinterpret_cast<const char*>(picture.image.constScanLine(y)) + 4 * part.left(),
            4 * part.width() });
    return look.result();
}

/// The upper edge of what has been placed so far, from left to right, in steps.
class Skyline {
public:
    explicit Skyline(int width)
        : m_steps { { 0, 0 }, { width, 0 } }
    {
    }

    /// Puts a box where its bottom comes to lie highest on the page; none if it is too wide.
    std::optional<QPoint> place(QSize box)
    {
        // Tries the left end of each step; the box rests on the lowest edge beneath it, and on a
        // tie the leftmost place wins. On a width of 100, a 60 x 40 box goes to (0, 0) and leaves
        // the steps (0, 40), (60, 0) and (100, 0). A 30 x 20 box then goes to (60, 0).
        std::optional<QPoint> best;
        for (size_t i = 0; i + 1 < m_steps.size() && m_steps[i].x + box.width() <= m_steps.back().x; ++i) {
            int top = 0;
            for (size_t j = i; m_steps[j].x < m_steps[i].x + box.width(); ++j)
                top = std::max(top, m_steps[j].y);
            if (!best || top < best->y())
                best = { m_steps[i].x, top };
        }
        if (best)
            cover({ *best, box });
        return best;
    }

private:
    struct Step {
        int x;
        int y;
    };

    void cover(const QRect& box)
    {
        const int end = box.x() + box.width();
        const auto first = std::find_if(
            m_steps.begin(), m_steps.end(), [&](const Step& step) { return step.x >= box.x(); });
        auto next = std::find_if(first, m_steps.end(), [&](const Step& step) { return step.x > end; });
        // What is left of the last step that the box covers goes on at its old height. If the box
        // reaches the right end, this puts the end mark back.
        const Step after { end, std::prev(next)->y };
        next = m_steps.erase(first, next);
        m_steps.insert(next, { { box.x(), box.y() + box.height() }, after });
    }

    std::vector<Step> m_steps; // the last one marks the end
};

struct Entry {
    QString name;
    QRect place;
    QRect frame;
};

QByteArray describe(const std::vector<Entry>& entries, int divisor)
{
    QJsonArray subtextures;
    for (const auto& [name, place, frame] : entries)
        subtextures.append(QJsonObject {
            { "n", name },
            { "x", place.x() / divisor },
            { "y", place.y() / divisor },
            { "w", place.width() / divisor },
            { "h", place.height() / divisor },
            { "fX", frame.x() / divisor },
            { "fY", frame.y() / divisor },
            { "fW", frame.width() / divisor },
            { "fH", frame.height() / divisor },
        });
    return QJsonDocument(QJsonObject { { "subtextures", subtextures } }).toJson(QJsonDocument::Compact);
}

} // namespace

// The places come back in the order of the boxes, not in that of the sorting. The result is empty
// if no width works.
std::vector<QPoint> pack(const std::vector<QSize>& boxes, int limit)
{
    std::vector<size_t> order(boxes.size());
    std::iota(order.begin(), order.end(), 0);
    std::stable_sort(order.begin(), order.end(), [&](size_t a, size_t b) {
        return std::pair(boxes[a].height(), boxes[a].width())
            > std::pair(boxes[b].height(), boxes[b].width());
    });
    double area = 0;
    int widest = 0;
    for (const QSize& box : boxes) {
        area += double(box.width()) * box.height();
        widest = std::max(widest, box.width());
    }

    std::vector<QPoint> best;
    double bestArea = INFINITY;
    // Starts with a page about 2.25 times as high as wide and widens it by 5 percent a round. The
    // end lies beyond the limit so that the limit itself, to which the width is cut, is tried too.
    for (double width = std::max<double>(widest, std::sqrt(area) / 1.5); width < 1.05 * limit;
         width *= 1.05) {
        Skyline skyline(std::min(limit, int(width)) & ~1);
        std::vector<QPoint> places(boxes.size());
        QRect page;
        for (const size_t i : order) {
            const auto place = skyline.place(boxes[i]);
            if (!place || place->y() + boxes[i].height() > limit) {
                // An empty page has no area, so this width is passed over below.
                page = {};
                break;
            }
            places[i] = *place;
            page |= QRect(*place, boxes[i]);
        }
        const double pageArea = double(page.width()) * page.height();
        if (pageArea > 0 && pageArea < bestArea) {
            best = std::move(places);
            bestArea = pageArea;
        }
    }
    return best;
}

AtlasPair makeAtlas(std::vector<Picture> pictures)
{
    std::sort(pictures.begin(), pictures.end(), [](const auto& a, const auto& b) { return a.name < b.name; });
    const auto twice = std::adjacent_find(
        pictures.begin(), pictures.end(), [](const auto& a, const auto& b) { return a.name == b.name; });
    if (twice != pictures.end())
        throw std::runtime_error("two pictures are called \"" + twice->name.toStdString() + '"');

    // Grows with a single picture larger than the usual page, which then gets a larger page
    // instead of an error.
    int limit = PAGE_LIMIT;
    std::vector<QRect> parts;
    std::vector<QSize> boxes;
    std::vector<size_t> boxOf;
    std::map<QByteArray, size_t> known;
    for (const Picture& picture : pictures) {
        const QSize size = picture.image.size();
        if (size.width() % 2 || size.height() % 2)
            throw std::runtime_error(QString("\"%1\" is %2 x %3 pixels; only an even size can be halved")
                                         .arg(picture.name)
                                         .arg(size.width())
                                         .arg(size.height())
                                         .toStdString());
        const QRect part = parts.emplace_back(visiblePart(picture.image));
        // A new look gets the index of the box pushed next, a known one keeps its old index. If
        // the first and third of three pictures are alike, boxOf is 0, 1, 0.
        const auto [look, isNew] = known.try_emplace(lookOf(picture, part), boxes.size());
        boxOf.push_back(look->second);
        if (isNew)
            boxes.push_back(part.size() + QSize(PADDING, PADDING));
        limit = std::max({ limit, part.width(), part.height() });
    }
    // The last box in a row or column brings padding that the page doesn't need, so the limit is
    // wider by as much.
    const std::vector<QPoint> places = pack(boxes, limit + PADDING);
    if (places.empty())
        throw std::runtime_error(
            QString("%1 pictures don't fit on one page of %2 x %2 pixels: draw them smaller, "
                    "or put some into a folder of their own")
                .arg(pictures.size())
                .arg(limit)
                .toStdString());

    std::vector<Entry> entries;
    QRect area;
    for (size_t i = 0; i < pictures.size(); ++i) {
        const QRect place(places[boxOf[i]], parts[i].size());
        // A part that begins at (4, 6) in a picture of 64 x 64 gives the frame (-4, -6, 64, 64),
        // from which the trimmed edge can be restored.
        entries.push_back({ pictures[i].name, place, { -parts[i].topLeft(), pictures[i].image.size() } });
        area |= place;
    }
    QImage page(area.size(), QImage::Format_ARGB32_Premultiplied);
    page.fill(Qt::transparent);
    QPainter painter(&page);
    // Replaces pixels instead of blending them. Pictures that share a place are painted there
    // repeatedly, and half-transparent pixels would otherwise grow denser.
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    for (size_t i = 0; i < pictures.size(); ++i)
        painter.drawImage(entries[i].place.topLeft(), pictures[i].image, parts[i]);
    painter.end();

    const QImage halfPage = page.scaled(page.size() / 2, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    return { { page, describe(entries, 1) }, { halfPage, describe(entries, 2) } };
}
