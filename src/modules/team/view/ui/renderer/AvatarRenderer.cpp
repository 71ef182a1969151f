/*
 * Draws a face from a player's style number and club colours, and shows it as a bitmap in a given
 * view. `lookOf` reduces the player to what the picture depends on, `pictureOf` looks that up
 * among the faces shared by all renderers, and `draw` makes a missing one. `dress` reads the parts
 * of the face from the bits of the style in a fixed order, so changing that order, a reserved
 * width or a colour table changes existing faces.
 */
#include "modules/team/view/ui/renderer/AvatarRenderer.h"

#include "modules/team/model/vo/TeamVO.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/display/SparePicture.h"
#include "ui/utils/Colors.h"

#include <bit>

namespace {

constexpr int SIZE = 300;
constexpr uint32_t HAIR_COLORS[] { 0x363636, 0x895C20, 0xA85A26, 0xD6CA01, 0xFFF38A };
constexpr uint32_t SKIN_COLORS[] { 0xC3904D, 0x8B683D, 0x655138, 0xF8DFCA, 0xE2A773, 0xEFC780, 0xDAD096 };
constexpr uint32_t EYE_COLORS[] { 0x0000FF, 0x00FF00, 0x000099 };

/// All that a picture depends on. That of a style of 0 is a black shape.
struct Look {
    double style = 0;
    uint32_t shirt = 0;
    uint32_t overlay = 0;
    // Serves as the cache key, so players with the same style and colours share a picture. A look
    // equal to the default one means the black shape.
    bool operator==(const Look&) const = default;
};

Look lookOf(const PlayerVo& player)
{
    // Tested before the team, so that the shape stays black even in a club with a logo.
    if (player.isDummy || player.style == 0)
        return {};
    const auto team = player.team.lock();
    if (!team || !team->teamLogo)
        return { player.style, 0xFFFFFF, 0x000000 };
    return { player.style, team->teamLogo->primaryColor, team->teamLogo->secondaryColor };
}

/// Takes small numbers out of the bits of a large one, the lowest first.
class Seed {
public:
    explicit Seed(double style)
        : m_bits(uint32_t(int64_t(std::fmod(style, 4294967295.0))))
    {
    }

    /// From 0 to `max`. The mask reaches one bit into the next number: that is what all faces are made with.
    int take(int max, int reserved)
    {
        const int position = 2 * m_taken++;
        // Returns before the shift, so a part without a choice uses up no bits.
        if (max < 1)
            return 0;
        const int needed = std::bit_width(unsigned(max - 1));
        if (reserved < needed)
            throw Error(QString("not enough bits reseved for param %1 (%2)").arg(position).arg(max));
        const uint32_t mask = (2u << needed) - 1;
        // Spreads the masked bits over 0 to `max`. With `max` 4 the mask is 7: bits of 2 give 1.14
        // and so 1, 6 give 3.43 and so 3, and just 7 reaches 4.
        const int value = int((m_bits & mask) * (double(max) / mask));
        // The signed shift copies the top bit downwards, so a style with that bit set feeds ones
        // into the later numbers.
        m_bits = uint32_t(int32_t(m_bits) >> reserved);
        return value;
    }

private:
    uint32_t m_bits;
    int m_taken = 0;
};

void dress(const Clip& avatar, const Look& look)
{
    const auto part = [&](const char* name) { return avatar.need(name); };
    const auto last = [&](const char* name) { return part(name)->totalFrames() - 1; };
    // The reserved widths below add up to 32, the whole seed, which leaves no bits for another
    // part.
    Seed seed(look.style);
    const uint32_t hairColor = HAIR_COLORS[seed.take(std::size(HAIR_COLORS) - 1, 4)];
    const uint32_t skinColor = SKIN_COLORS[seed.take(std::size(SKIN_COLORS) - 1, 4)];
    // Frames count from 1: a clip of 7 frames gives 0 to 6 here, and so frames 1 to 7. Six
    // reserved bits allow 65 frames; more would throw.
    const int beard = seed.take(last("beard"), 6) + 1;
    const int hair = seed.take(last("hair"), 6) + 1;
    const uint32_t eyeColor = EYE_COLORS[seed.take(std::size(EYE_COLORS) - 1, 4)];
    const int face = seed.take(part("face")->totalFrames(), 4);
    const int eyebrows = seed.take(part("eyebrows")->totalFrames(), 4);

    part("face")->goToAndStop(hair >= 7 ? face % 3 : face); // long hair doesn't go with the others
    part("eyebrows")->goToAndStop(eyebrows);
    part("beard")->goToAndStop(beard);
    part("hair")->goToAndStop(hair);
    part("hairband")->setVisible(hair == 9);
    for (const char* name : { "beard", "hair", "eyebrows" })
        applyColor(part(name), hairColor);
    applyColor(part("face"), skinColor);
    applyColor(part("eyes"), eyeColor);
    applyColor(part("shirt"), look.shirt);
    applyColor(part("shirtOverlay"), look.overlay);
}

Ref<BitmapData> draw(const Look& look)
{
    const auto avatar = ClipLibrary::shared().make("Avatar");
    const bool isKnown = look != Look();
    if (isKnown)
        dress(*avatar, look);
    else
        avatar->need("hairband")->setVisible(false);
    const auto picture = make<BitmapData>(SIZE, SIZE);
    picture->draw(*avatar, {}, isKnown ? ColorTransform() : ColorTransform::brightness(0));
    return picture;
}

/// Each face is drawn once, as long as there is room for it.
QImage pictureOf(const Look& look)
{
    static std::vector<std::pair<Look, SparePicture>> faces;
    for (const auto& [known, picture] : faces)
        if (known == look && picture.isKept())
            return picture.image();
    // Drops entries whose picture is gone, including an old one for this look, before the new one
    // is added.
    std::erase_if(faces, [](const auto& face) { return !face.second.isKept(); });
    const QImage picture = draw(look)->image();
    faces.emplace_back(look, SparePicture(picture));
    return picture;
}

} // namespace

AvatarRenderer::AvatarRenderer(const Ref<Container>& view, double scale)
    : AbstractRenderer(view)
    , m_view(view)
{
    const auto clip = view.as<Clip>();
    // The clip's own parts are hidden before the bitmap is added, or it would be hidden with them.
    if (clip && clip->isInstanceOf("Avatar"))
        for (const auto& part : view->children())
            part->setVisible(false);
    m_bitmap->setScale(scale);
    view->add(m_bitmap);
}

void AvatarRenderer::render(const Value& data)
{
    const auto player = data.as<PlayerVo>();
    m_view->setVisible(bool(player));
    if (!player)
        return;
    const QImage picture = pictureOf(lookOf(*player));
    // Copies of a `QImage` that share their pixels have the same key, so an unchanged face keeps
    // its bitmap data.
    if (!m_bitmap->data() || m_bitmap->data()->image().cacheKey() != picture.cacheKey())
        m_bitmap->setData(make<BitmapData>(picture));
}

void AvatarRenderer::dispose()
{
    m_bitmap->setData({}); // which others may still show
    m_bitmap->removeFromParent();
    m_view = nullptr;
    AbstractRenderer::dispose();
}
