/*
 * Cuts one texture into named parts as a description lists them, and finds them again by name or
 * by the beginning of a name. The constructor wraps each record in an Entry, which checks it and
 * turns its pixels into a Texture::Part in units. The first broken record throws, so no
 * half-filled atlas comes into being.
 */
#include "runtime/gpu/TextureAtlas.h"

#include "runtime/core/List.h"

namespace gpu {

namespace {

    /// Reads one entry, with errors that say which one it is and what is wrong with it.
    class Entry {
    public:
        Entry(const Value& value, const QString& place)
            : m_record(value.as<Dict>())
            , m_place(place)
        {
            if (!m_record)
                fail("is no record");
            if (!m_record->get("n").isText())
                fail("has no name \"n\"");
        }

        QString name() const { return m_record->get<QString>("n"); }

        // Checks in pixels, then divides by the texture's scale: at 0.5, a region 110 pixels wide
        // becomes 220 units wide. Missing frame numbers count as 0, missing region numbers are
        // errors.
        Texture::Part part(const Texture& whole) const
        {
            const double scale = whole.scale();
            const QRectF region(number("x", true), number("y", true), number("w", true), number("h", true));
            const QRectF pixels = whole.root().pixels().rect();
            // Files of half the resolution round odd numbers up.
            if (region.left() < 0 || region.top() < 0 || region.width() < 0 || region.height() < 0
                || region.right() > pixels.right() + 1 || region.bottom() > pixels.bottom() + 1)
                fail("lies outside the picture");
            // Cuts off the pixel of grace: in a picture 255 pixels wide, x = 200 with w = 56 ends
            // at 256 and passes, but 55 pixels are kept.
            const QRectF inside = region & pixels;
            const QRectF frame(number("fX"), number("fY"), number("fW"), number("fH"));
            const auto units
                = [scale](const QRectF& r) { return QRectF(r.topLeft() / scale, r.size() / scale); };
            return { units(inside), units(frame), m_record->get<bool>("r") };
        }

    private:
        double number(const QString& key, bool needed = false) const
        {
            const Value value = m_record->get(key);
            const double number = value.isNone() && !needed ? 0 : plainNumber(value);
            // Negated so that NaN fails too, as every ordered comparison with it is false.
            if (!(std::abs(number) <= LARGEST))
                fail("has no usable number \"" + key + "\"");
            return number;
        }

        [[noreturn]] void fail(const QString& what) const { throw FormatError(m_place + " " + what); }

        static constexpr double LARGEST = 1 << 20; // pixels

        Ref<Dict> m_record;
        QString m_place;
    };

} // namespace

TextureAtlas::TextureAtlas(const Ref<Texture>& texture, const Value& description, const QString& file)
    : m_texture(texture)
{
    const QString atlas = file.isEmpty() ? QString("texture atlas") : "texture atlas " + file;
    const auto record = description.as<Dict>();
    const auto entries = record ? record->get("subtextures").as<AnyList>() : Ref<AnyList>();
    if (!entries)
        throw FormatError(atlas + " has no list \"subtextures\"");
    for (int i = 0; i < entries->size(); ++i) {
        const Entry entry(entries->get(i), QString("%1: subtexture %2").arg(atlas).arg(i));
        // Of two records with the same name, the later one wins.
        m_parts[entry.name()] = make<Texture>(*texture, entry.part(*texture));
    }
}

Ref<Texture> TextureAtlas::texture(const QString& name) const
{
    const auto found = m_parts.find(name);
    return found == m_parts.end() ? Ref<Texture>() : found->second;
}

std::vector<Ref<Texture>> TextureAtlas::textures(const QString& prefix) const
{
    std::vector<Ref<Texture>> textures;
    // Names with the same beginning lie side by side in the sorted map, so the walk stops at the
    // first that doesn't fit. Characters are compared, not numbers: "walk10" comes before "walk2".
    for (auto part = m_parts.lower_bound(prefix); part != m_parts.end() && part->first.startsWith(prefix);
         ++part)
        textures.push_back(part->second);
    return textures;
}

} // namespace gpu
