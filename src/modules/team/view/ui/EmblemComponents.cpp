/*
 * Builds the two sections of an emblem editor from carousels of parts and colour pickers. Each
 * choice in a carousel is a small LogoVO that shows just one part, made by options() with one of
 * the show functions. EmblemSection creates the controls and joins their selection signals into
 * one, while the two subclasses only name the clips and the initial choices.
 */
#include "modules/team/view/ui/EmblemComponents.h"

#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"

namespace {

constexpr int SHAPES = 19, PATTERNS = 36, ICON_TYPES = 93;

/// From the first to the last of a kind of part.
Ref<List<Ref<LogoVO>>> options(int first, int count, const std::function<void(LogoVO&, int)>& show)
{
    // The end is exclusive. From -1 to 36 this makes 37 entries, and pattern 0 stands at index 1,
    // because the "none" entry comes first.
    const auto logos = make<List<Ref<LogoVO>>>();
    for (int part = first; part < count; ++part) {
        const auto logo = make<LogoVO>();
        show(*logo, part);
        logos->add(logo);
    }
    return logos;
}

void showPattern(LogoVO& logo, int pattern)
{
    // A fixed shape carries the pattern, so entries differ in nothing but the pattern.
    logo.shape = 1;
    logo.pattern = pattern;
    logo.secondaryColor = 0xFFFFFF;
}

void showShape(LogoVO& logo, int shape)
{
    logo.shape = shape;
    logo.pattern = -1;
    logo.shapeColor = logo.primaryColor = 0xDD0000;
}

void showIcon(LogoVO& logo, int type)
{
    const auto icon = make<IconVo>();
    icon->type = type;
    icon->scale = 2;
    // No shape, just the icon. LogoListItemRenderer recognises the "none" entry by this together
    // with an icon type below 0.
    logo.shape = -1;
    logo.icons = make<List<Ref<IconVo>>>(List<Ref<IconVo>> { icon });
}

} // namespace

LogoListItemRenderer::LogoListItemRenderer()
    : WidgetRenderer(make<Container>())
    , m_logo(m_widgets.add<LogoRenderer>(
          displayObject().as<Container>(), QSizeF(120, 120), LogoRenderer::Options { .clipped = false }))
{
    m_ground->setData(0x888888);
    m_ground->setSelected(true);
    const auto& ground = m_ground->displayObject();
    ground->setAlpha(0.3);
    ground->setWidth(75);
    ground->setHeight(75);
    ground->setPosition(23.5, 23.5); // in the middle of the emblem
    // Both centres meet at 61: 1 + 120 / 2 for the emblem and 23.5 + 75 / 2 for the ground.
    m_logo->displayObject()->setPosition(1, 1);
    const auto view = displayObject().as<Container>();
    // Index 0 puts the ground behind the emblem.
    view->insert(ground, 0);
    view->setPointerChildren(false);
}

void LogoListItemRenderer::render(const Value& data)
{
    const auto logo = data.as<LogoVO>();
    // True for the "none" entry of the icons alone, so the grey square marks an empty choice. The
    // icons are read only if there is no shape; a logo without a shape must therefore bring at
    // least one icon.
    const bool isEmpty = logo && logo->shape < 0 && logo->icons->items.front()->type < 0;
    m_ground->displayObject()->setVisible(isEmpty);
    m_logo->setData(logo);
}

EmblemSection::EmblemSection(
    const char* symbol, const Ref<SoundPlayer>& clickSound, const Ref<SoundPlayer>& selectSound)
    : m_clip(ClipLibrary::shared().make(symbol))
    , m_clickSound(clickSound)
    , m_selectSound(selectSound)
{
}

Ref<OptionListUi> EmblemSection::makeOptions(
    const char* name, const QString& label, const Ref<List<Ref<LogoVO>>>& options, int selected)
{
    const auto skin = m_clip->need(name);
    // The caption is optional; a skin without one is left as it is.
    if (const auto caption = skin->child<TextField>("label"))
        caption->setText(label);
    constexpr OptionListUi::Ring RING { .size = { 372, 160 },
        .option = { 140, 160 },
        .margin = 3,
        .others = { .scaleX = 0.65, .scaleY = 0.65 } };
    const auto list = m_widgets.add<OptionListUi>(skin, make<LogoListItemRenderer>, RING, m_selectSound);
    list->setSelection(options->at(selected)); // before there are options, so that the ring needn't turn
    list->setData(options);
    // Connected last, so the initial selection isn't reported as a choice of the player.
    list->selectionSignal.add(this, &EmblemSection::tell);
    return list;
}

Ref<ColorPickerUi> EmblemSection::makePicker(const char* name, int selected)
{
    const auto picker = m_widgets.add<ColorPickerUi>(m_clip->need(name), m_clickSound, m_selectSound);
    // The number is an index into the picker's own palette, which must be long enough for it.
    picker->setColor(picker->colors()[selected]);
    picker->selectSignal.add(this, &EmblemSection::tell);
    return picker;
}

// The numbers are list indexes, not part numbers: 1 selects pattern 0, since that list starts at
// -1, while 11 selects shape 11. The base class comes first in construction, so its clip is ready
// for these members.
EmblemComponent::EmblemComponent(const Ref<SoundPlayer>& clickSound, const Ref<SoundPlayer>& selectSound)
    : EmblemSection("EmblemMC", clickSound, selectSound)
    , patterns(makeOptions("pattern", _("pattern"), options(-1, PATTERNS, showPattern), 1))
    , shapes(makeOptions("shape", _("emblem"), options(0, SHAPES, showShape), 11))
    , shapeColorPicker(makePicker("colorShape", 32))
    , primaryColorPicker(makePicker("colorPrimary", 4))
    , secondaryColorPicker(makePicker("colorSecondary", 8))
{
}

SymbolComponent::SymbolComponent(const Ref<SoundPlayer>& clickSound, const Ref<SoundPlayer>& selectSound)
    : EmblemSection("SymbolsMC", clickSound, selectSound)
{
    struct Row {
        const char *options, *color, *zoom;
        int selected, selectedColor;
    };
    // The third icon comes first, so index 0 of each of the three vectors belongs to "icon3".
    // Index 0 in a carousel is "none" and 88 is icon type 87, so at first just the last row has an
    // icon.
    static constexpr Row ROWS[ICONS] {
        { "icon3", "color3", "btnZoom3", 0, 39 },
        { "icon2", "color2", "btnZoom2", 0, 32 },
        { "icon1", "color1", "btnZoom1", 88, 39 },
    };
    for (const Row& row : ROWS) {
        iconSelectors.push_back(
            makeOptions(row.options, _("icons"), options(-1, ICON_TYPES, showIcon), row.selected));
        iconColors.push_back(makePicker(row.color, row.selectedColor));
        zoomButtons.push_back(m_widgets.add<Button>(m_clip->need(row.zoom), QString(), clickSound));
        // The button is passed along, so a listener can find the row by its position in
        // zoomButtons.
        zoomButtons.back()->clickSignal.add(this, [this](const Ref<Button>& button, PointerEvent& event) {
            zoomPressedSingal.dispatch(button, event);
        });
    }
}
