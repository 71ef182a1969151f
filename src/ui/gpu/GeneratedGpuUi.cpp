/*
 * Builds a tree of GPU nodes from a layout record. The constructor goes through "children", has
 * `makeNode` pick a maker by "type", and then sets position, scale and name on what it gets. A
 * component is built by the same constructor, so layouts nest to any depth, with the atlas and the
 * double scale handed down in `Plan`. An unknown type or picture throws and ends the building.
 */
#include "ui/gpu/GeneratedGpuUi.h"

#include "runtime/core/List.h"
#include "runtime/gpu/Image.h"
#include "ui/gpu/GpuTextField.h"

namespace {

struct Plan {
    Ref<gpu::TextureAtlas> atlas;
    bool doubleScale;
};

/// Written as "#3a8fd9".
uint32_t colorOf(const Dict& node, const QString& key)
{
    // Drops the "#" and reads the rest as hexadecimal, so "#3a8fd9" gives 0x3a8fd9. Text that
    // isn't a number gives 0, which is black.
    return node.get<QString>(key).mid(1).toUInt(nullptr, 16);
}

Ref<Node> makeImage(const Dict& node, const Dict&, const Plan& plan)
{
    const auto name = node.get<QString>("texture");
    const auto texture = plan.atlas->texture(name);
    if (!texture)
        throw Error("the atlas has no picture \"" + name + "\" for the layout");
    const auto image = make<gpu::Image>(texture);
    if (plan.doubleScale)
        image->setScale(2);
    return image;
}

Ref<Node> makeText(const Dict& node, const Dict& place, const Plan&)
{
    // Only the exact "single line" gives one line; with another value the text wraps.
    return make<GpuTextField>(place.get<int>("width"), place.get<int>("height"), node.get<QString>("name"),
        node.get<QString>("fontFace"), node.get<double>("fontSize"), colorOf(node, "fontColor"), false,
        node.get<QString>("lineType") != "single line");
}

Ref<Node> makeQuad(const Dict& node, const Dict& place, const Plan&)
{
    const auto quad
        = make<gpu::Quad>(place.get<double>("width"), place.get<double>("height"), colorOf(node, "color"));
    quad->setAlpha(node.get<double>("alpha"));
    return quad;
}

Ref<Node> makeComponent(const Dict& node, const Dict&, const Plan& plan)
{
    // The component itself isn't doubled, only the pictures in it, so nesting doesn't double a
    // picture twice.
    return make<GeneratedGpuUi>(Value(&node), plan.atlas, plan.doubleScale);
}

constexpr std::pair<const char*, Ref<Node> (*)(const Dict&, const Dict&, const Plan&)> TYPES[] = {
    { "Image", makeImage },
    { "Textfield", makeText },
    { "Quad", makeQuad },
    { "Component", makeComponent },
};

Ref<Node> makeNode(const Dict& node, const Dict& place, const Plan& plan)
{
    const auto type = node.get<QString>("type");
    // Within the loop `make` is the function from the table and hides the template of that name.
    // Types must match in case too.
    for (const auto& [name, make] : TYPES)
        if (type == name)
            return make(node, place, plan);
    throw Error("a layout can't have a \"" + type + "\"");
}

} // namespace

GeneratedGpuUi::GeneratedGpuUi(const Value& layout, const Ref<gpu::TextureAtlas>& atlas, bool doubleScale)
{
    for (const auto& node : elements<Dict>(readMember(layout, "children"))) {
        const auto given = node->get<Ref<Dict>>("transform");
        // Without a transform an empty record takes its place, and the reference keeps it alive
        // until the end of this pass.
        const Dict& place = given ? *given : Dict();
        const auto child = makeNode(*node, place, { atlas, doubleScale });
        child->setPosition(roundHalfUp(place.get<double>("x")), roundHalfUp(place.get<double>("y")));
        // Multiplied, not set, because a picture may already be doubled: 2 with a scale of 1.5
        // gives 3. What isn't a number leaves the scale alone.
        if (const Value scale = place.get("scaleX"); scale.isNumber())
            child->setScaleX(child->scaleX() * scale.to<double>());
        if (const Value scale = place.get("scaleY"); scale.isNumber())
            child->setScaleY(child->scaleY() * scale.to<double>());
        if (const auto name = node->get<QString>("name"); !name.isEmpty())
            child->setName(name);
        add(child);
    }
}
