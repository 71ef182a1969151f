/*
 * Lets the player put together a club emblem and a name, and sends both when ok is pressed. The
 * state is m_logo: takeChoices fills it from the pickers, the option lists and the positions in
 * the preview, while setLogo goes the other way and writes a given logo to m_logo and the
 * controls. Both end by handing m_logo to the preview. The scale of an icon cannot be read back
 * from a control, so it lives in m_logo alone, where enlargeIcon changes it.
 */
#include "modules/team/view/ui/TeamCreationUi.h"

#include "common/ui/components/TabItemRenderer.h"
#include "common/ui/components/TabUi.h"
#include "common/ui/layout/DynamicHCenterLayout.h"
#include "modules/main/MainDefines.h"
#include "modules/sound/SoundDefines.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/core/Reading.h"
#include "runtime/locale/Texts.h"

#include <QScopedValueRollback>

namespace {

constexpr auto NAME_CHARACTERS = "1234567890abcdefghijklmnopqrstuvwxyzäÄÖöÜüßABCDEFGHIJKLMNOPQRSTUVWXYZ._ ";
constexpr double FIRST_SCALE = 1.25, SMALLEST_SCALE = 0.5, LARGEST_SCALE = 2, SCALE_STEP = 0.25;

// Type -1 leads to entry 0 of a symbol list, as setLogo selects type + 1. Each call makes a new
// object, since the icons are changed separately.
Ref<IconVo> noIcon()
{
    const auto icon = make<IconVo>();
    icon->type = -1;
    icon->scale = FIRST_SCALE;
    return icon;
}

// 12.34 becomes 123.4, then 123, then 12.3.
double toTenths(double value) { return roundHalfUp(value * 10) / 10; }

} // namespace

TeamCreationUi::TeamCreationUi()
    : m_clip(ClipLibrary::shared().make("TeamCreation"))
    , m_clickSound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_selectSound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_closeSound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_header(m_widgets.add<PopupHeaderUi>(m_clip->need("bg.header"), _("Create your club"),
          _("Select your emblem and your club colors"),
          PopupHeaderOptions { .hasClose = false, .hasHelp = true, .fillsScreen = true }))
    , m_ok(m_widgets.add<Button>(m_clip->need("btnOk"), _("ok")))
    , m_emblem(make<EmblemComponent>(m_clickSound, m_selectSound))
    , m_symbols(make<SymbolComponent>(m_clickSound, m_selectSound))
    , m_preview(m_widgets.add<LogoRenderer>(
          m_clip->need<Container>("logo"), QSizeF(280, 280), LogoRenderer::Options { .interactive = true }))
    , m_name(m_clip->need<TextField>("teamName"))
{
    const auto strip = m_widgets.add<ListUi>(
        m_clip->need<Container>("steps"), [] { return make<TabItemRenderer>(nullptr, true); },
        make<DynamicHCenterLayout>(300, -1, -10));
    const auto tabs = m_widgets.add<TabUi>(m_clip->need<Container>("container"), strip);
    tabs->addTab(_("emblem"), m_emblem->displayObject());
    tabs->addTab(_("symbols"), m_symbols->displayObject());
    tabs->openTab(_("emblem"));

    m_logo->icons = make<List<Ref<IconVo>>>();
    // The list holds ICONS entries from here on; takeChoices uses the same index for icons,
    // selectors and colors.
    for (int i = 0; i < SymbolComponent::ICONS; ++i)
        m_logo->icons->add(noIcon());
    m_preview->movedSignal.add(this, &TeamCreationUi::takeChoices);
    m_emblem->selectedSingal.add(this, &TeamCreationUi::takeChoices);
    m_symbols->selectedSingal.add(this, &TeamCreationUi::takeChoices);
    m_symbols->zoomPressedSingal.add(this, &TeamCreationUi::enlargeIcon);
    m_ok->clickSignal.add(this, &TeamCreationUi::confirm);
    // Gives the preview a complete logo from the first state of the controls, before the player
    // has touched anything.
    takeChoices();
}

void TeamCreationUi::takeChoices()
{
    // setLogo sets the controls one by one, and each may report back here. Reading them then would
    // overwrite m_logo with choices from controls that are not set yet.
    if (m_isFilling)
        return;
    const auto chosen = [](const Ref<OptionListUi>& options) { return options->selection().as<LogoVO>(); };
    m_logo->shapeColor = m_emblem->shapeColorPicker->color();
    m_logo->primaryColor = m_emblem->primaryColorPicker->color();
    m_logo->secondaryColor = m_emblem->secondaryColorPicker->color();
    const auto pattern = chosen(m_emblem->patterns);
    const auto shape = chosen(m_emblem->shapes);
    // As long as a list has no selection, fixed values stand in: pattern 1, shape 0 and, below,
    // symbol type 1.
    m_logo->pattern = pattern ? pattern->pattern : 1;
    m_logo->shape = shape ? shape->shape : 0;

    const auto positions = m_preview->positions();
    for (size_t i = 0; i < m_logo->icons->items.size(); ++i) {
        IconVo& icon = *m_logo->icons->items[i];
        const auto option = chosen(m_symbols->iconSelectors[i]);
        // A symbol option is a whole logo too, whose first icon carries the type; its list of
        // icons must not be empty.
        icon.type = option ? option->icons->items.front()->type : 1;
        icon.color = m_symbols->iconColors[i]->color();
        // The preview may give fewer positions than there are icons; the others keep their x and
        // y.
        if (i < positions.size()) {
            icon.x = toTenths(positions[i].x());
            icon.y = toTenths(positions[i].y());
        }
    }
    m_preview->setData(m_logo);
}

void TeamCreationUi::enlargeIcon(const Ref<Button>& button)
{
    // The button has to be one of zoomButtons, whose order is that of the icons; its place is used
    // as an index without a check.
    const auto place = std::ranges::find(m_symbols->zoomButtons, button) - m_symbols->zoomButtons.begin();
    double& scale = m_logo->icons->items[place]->scale;
    // Goes round in a circle: from 1.25 over 1.5 and 1.75 to 2, then 2.25 is too large and it
    // starts again at 0.5. Multiples of 0.25 are exact in a double, so 2 itself is not skipped.
    scale += SCALE_STEP;
    if (scale > LARGEST_SCALE)
        scale = SMALLEST_SCALE;
    m_preview->setData(m_logo);
}

void TeamCreationUi::setLogo(const Ref<LogoVO>& logo)
{
    // Holds takeChoices off until this method returns, by whatever way. No call of it is needed
    // afterwards, as m_logo is filled directly.
    const QScopedValueRollback filling(m_isFilling, true);
    m_logo->shapeColor = logo->shapeColor;
    m_logo->primaryColor = logo->primaryColor;
    m_logo->secondaryColor = logo->secondaryColor;
    m_logo->pattern = logo->pattern;
    m_logo->shape = logo->shape;
    m_emblem->shapeColorPicker->setColor(logo->shapeColor);
    m_emblem->primaryColorPicker->setColor(logo->primaryColor);
    m_emblem->secondaryColorPicker->setColor(logo->secondaryColor);
    const auto select = [](const Ref<OptionListUi>& options, int index) {
        // Takes the option from the list's own data, so the options must have been set before.
        options->setSelection(options->data().as<AnyList>()->get(index));
    };
    // Patterns and symbols stand one place further back than their number, so pattern 2 is entry 3
    // and symbol type -1 is entry 0. Shapes are used as they are.
    select(m_emblem->patterns, logo->pattern + 1);
    select(m_emblem->shapes, logo->shape);
    for (int i = 0; i < SymbolComponent::ICONS; ++i) {
        const auto stored = logo->icons ? logo->icons->at(i) : nullptr;
        // Copies the icon, so that later moves, colors and scales do not reach the logo that was
        // passed in. A place without a stored icon gets an empty one.
        const IconVo& icon = *(m_logo->icons->items[i] = make<IconVo>(stored ? *stored : *noIcon()));
        select(m_symbols->iconSelectors[i], icon.type + 1);
        m_symbols->iconColors[i]->setColor(icon.color);
    }
    m_preview->setData(m_logo);
}

// Opens the name for input even if setName has locked it, so a lock has to be set after this call.
void TeamCreationUi::enable()
{
    m_name->setInput(true);
    m_name->setMaxLength(MainDefines::TEAM_NAME_MAX_LENGTH);
    m_name->setAllowedCharacters(NAME_CHARACTERS);
    m_ok->enable();
}

void TeamCreationUi::disable()
{
    m_name->setInput(false);
    m_ok->disable();
}

// A locked name can't be edited, selected or touched; it is shown half transparent and without the
// pencil.
void TeamCreationUi::setName(const QString& name, bool locked)
{
    m_name->setText(name);
    m_name->setInput(!locked);
    m_name->setSelectable(!locked);
    m_name->setTouchable(!locked);
    m_name->setFitted(locked);
    m_name->setAlpha(locked ? 0.5 : 1);
    m_clip->need("pencil")->setVisible(!locked);
}

void TeamCreationUi::changeHeader()
{
    m_header->setHeadline(_("Change your club emblem"));
    m_header->setSubheadline(_("You can make changes to your club emblem anytime"));
}

void TeamCreationUi::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    m_clickSound->setSound(click);
    m_selectSound->setSound(click);
    m_closeSound->setSound(close);
}

void TeamCreationUi::confirm()
{
    m_closeSound->play();
    // Disabled before the signal goes out, so that a second press does not send the club twice. It
    // stays so until enable is called.
    m_ok->disable();
    selectSignal.dispatch(m_name->text(), m_logo);
}
