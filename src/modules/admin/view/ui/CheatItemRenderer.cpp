/*
 * Draws one row: a text, a background that shows the choice, and a mark beside keys that can be
 * changed. `render` runs when the row gets an item and `setSelected` when the choice changes; both
 * end in `paintState`, which colours the text by the record's state.
 */
#include "modules/admin/view/ui/CheatItemRenderer.h"

namespace {

constexpr uint32_t SELECTED = 0xAAAAAA, GOOD = 0x2AFF00, BAD = 0xFF3C3C;
constexpr double MARK_RIGHT = 217;

} // namespace

CheatItemRenderer::CheatItemRenderer(const Label& label, const Condition& isEditable, const Mark& mark)
    : AbstractRenderer(make<Sprite>())
    , m_row(displayObject().as<Sprite>())
    , m_label(label)
    , m_isEditable(isEditable)
{
    m_text->setDefaultFormat({ .size = 13, .color = 0x000000 });
    m_text->setFitted(true);
    m_row->add(m_text);
    m_row->setPointerChildren(false);
    if (mark) {
        m_mark = mark();
        // Set by its right edge and centred in height: a mark 12 wide and 10 high stands at 205,
        // 5, to the right of the 200 wide row.
        m_mark->setPosition(MARK_RIGHT - m_mark->width(), (HEIGHT - m_mark->height()) / 2);
        m_mark->setVisible(false);
        m_row->add(m_mark);
    }
    setSelected(false);
}

void CheatItemRenderer::render(const Value& item)
{
    // The label is never called without an item, which `dayText` relies on.
    m_text->setText(item.isNone() || item.isText() ? item.to<QString>() : m_label(item));
    if (m_mark)
        m_mark->setVisible(item.isText() && m_isEditable && m_isEditable(item.to<QString>()));
    paintState();
}

void CheatItemRenderer::setSelected(bool selected)
{
    // Seen or not, it takes the pointer.
    m_row->canvas().clear().fill(SELECTED, selected ? 1 : 0).rectangle({ 0, 0, WIDTH, HEIGHT });
    paintState();
}

/// Whether a purchase is valid, or an invitation was followed.
void CheatItemRenderer::paintState()
{
    // Stays empty for keys, dates and records with neither field, which takes away the colour of
    // the item shown before.
    std::optional<uint32_t> color;
    if (const auto entry = data().as<Dict>())
        for (const auto key : { "valid", "is_joined" })
            if (entry->has(key))
                color = entry->get<bool>(key) ? GOOD : BAD;
    m_text->setBackgroundColor(color);
}
