/*
 * Describes the shop's cards as trees of dictionaries, from which GeneratedGpuUi builds the
 * display objects. Small helpers make one node each, and the three functions at the end put them
 * together. The names given here are the ones by which the renderers find texts, icons and parts,
 * so a renamed node needs the same change there. Each layout is built at its first call and then
 * shared by the cards of its kind, so it must not be changed.
 */
#include "modules/shop/view/renderer/GpuShopLayouts.h"

#include "runtime/core/List.h"

#include <QRectF>

namespace {

using Nodes = std::initializer_list<Value>;

// Parts that no code looks up pass a null name and get no name entry.
Value node(const char* type, const char* name, Dict transform, std::initializer_list<Dict::Entry> more)
{
    const auto node = make<Dict>(more);
    node->set("type", type);
    node->set("transform", make<Dict>(std::move(transform)));
    if (name)
        node->set("name", name);
    return node;
}

// Children are placed in the component's own units, before its scale is applied.
Value component(const char* name, QPointF place, double scale, Nodes children)
{
    return node("Component", name,
        { { "x", place.x() }, { "y", place.y() }, { "scaleX", scale }, { "scaleY", scale } },
        { { "children", make<List<>>(children) } });
}

/// For what code puts there: a picture or an icon.
Value mount(const char* name, QPointF place, double scale = 1) { return component(name, place, scale, {}); }

Value image(const char* texture, QPointF place = {}, double scale = 1)
{
    return node("Image", nullptr,
        { { "x", place.x() }, { "y", place.y() }, { "scaleX", scale }, { "scaleY", scale } },
        { { "texture", texture } });
}

Dict placeOf(QRectF box)
{
    return { { "x", box.x() }, { "y", box.y() }, { "width", box.width() }, { "height", box.height() } };
}

constexpr bool MULTILINE = true;

Value text(const char* name, QRectF box, double size, bool isMultiline = false)
{
    return node("Textfield", name, placeOf(box),
        { { "fontFace", "TitilliumText22L XBold" }, { "fontSize", size }, { "fontColor", "#ffffff" },
            { "lineType", isMultiline ? "multiline" : "single line" } });
}

Value cover(QRectF box)
{
    return node("Quad", nullptr, placeOf(box), { { "color", "#000000" }, { "alpha", 0.7 } });
}

/// An icon and a text beside it, drawn small and shown large.
Value badge(const char* name, QPointF place, double width, double textSize)
{
    // The width comes in the card's units and is divided by the scale: 270 / 2.8 - 24 leaves about
    // 72 for the label, and a text size of 13 appears as 36.4. The label starts half an icon's
    // width to the right because Price::show moves it by half of icon and gap when there is an
    // icon.
    constexpr double SCALE = 2.8, ICON_SCALE = 0.3, ICON_WIDTH = 24;
    return component(name, place, SCALE,
        { mount("icon", { 0, 0 }, ICON_SCALE),
            text("label", { ICON_WIDTH / 2, 0, width / SCALE - ICON_WIDTH, 20 }, textSize) });
}

} // namespace

const Value& GpuShopLayouts::categoryTile()
{
    // The premium background lies after the normal one and covers it; the renderer switches just
    // the premium one.
    static const Value layout = component(nullptr, {}, 1,
        {
            component("backgroundNormal", {}, 1, { image("ShopCategory_6.png") }),
            component("backgroundPremium", {}, 1, { image("ShopCategory_4.png") }),
            mount("image", {}),
            image("ShopCategory_1.png", { 12, 488 }),
            text("categoryName", { 32, 499, 536, 100 }, 79),
        });
    return layout;
}

const Value& GpuShopLayouts::itemCard()
{
    // The order of the children matters: "unavailable" darkens the picture, while the required
    // level, name and price come after it and stay readable. The picture, 456 high from y 84, ends
    // at 540; the badges start at 483 and so lie over its lower edge.
    static const Value layout = component(nullptr, {}, 1,
        {
            image("ShopItem_13.png"),
            mount("image", { 12, 84 }),
            component(
                "unavailable", {}, 1, { cover({ 12, 12, 456, 642 }), image("ShopItem_1.png", { 12, 12 }) }),
            text("requiredLevel", { 32, 180, 416, 260 }, 64, MULTILINE),
            badge("itemReward", { 16, 483 }, 270, 13),
            badge("itemBuildingTime", { 286, 483 }, 168, 12),
            mount("iconMc", { 0, 565 }),
            text("itemName", { 26, 14, 428, 72 }, 54),
            text("label", { 72, 558, 336, 80 }, 54),
        });
    return layout;
}

const Value& GpuShopLayouts::packageCard()
{
    constexpr double TIMER_SCALE = 1.7, OFFER_SCALE = 2.6; // their texts are drawn small
    // Images inside the scaled components are scaled by the inverse and keep their own size, while
    // a text of 24 appears as 40.8 in the timer and 62.4 in the offer. Three texts are called
    // "label"; the renderer reaches the inner ones by a path such as "packageOffer.label".
    static const Value layout = component(nullptr, {}, 1,
        {
            image("PackageItem_13.png"),
            text("label", { 72, 558, 336, 80 }, 54),
            mount("iconMc", { 0, 565 }),
            mount("image", { 12, 92 }),
            image("PackageItem_9.png", { 72, 440 }),
            text("packageTitle", { 26, 14, 428, 72 }, 54),
            text("packageAmount", { 92, 444, 296, 100 }, 79.2, MULTILINE),
            component("packageOfferTimer", { 20, 104 }, TIMER_SCALE,
                { image("PackageItem_6.png", {}, 1 / TIMER_SCALE),
                    text("label", { 36, 4, 106, 30 }, 24, MULTILINE) }),
            component("packageOffer", { 282, 84 }, OFFER_SCALE,
                { image("PackageItem_3.png", {}, 1 / OFFER_SCALE), text("label", { 14, 42, 45, 16 }, 12),
                    text("labelPercent", { 10, 16, 53, 31 }, 24) }),
        });
    return layout;
}
