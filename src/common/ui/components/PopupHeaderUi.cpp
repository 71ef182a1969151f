#include "common/ui/components/PopupHeaderUi.h"

#include "modules/sound/SoundDefines.h"
#include "ui/utils/ClipUtils.h"

namespace {

constexpr double PORTRAIT_HEIGHT = 75;
constexpr double TEXT_MARGIN = 33; // from the header's edges, above the texts of the popup
constexpr double HEADLINE_OVERFLOW = 30; // what may hang over before the headline takes two lines

} // namespace

PopupHeaderUi::PopupHeaderUi(const Ref<Clip>& skin, const QString& headline, const QString& subheadline,
    const PopupHeaderOptions& options)
    : m_skin(skin)
    , m_right(skin->bounds().right())
{
    skin->goToAndStop(1);
    skin->setCached(true);
    if (options.hasClose || options.hasHelp)
        m_sound = m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX));

    // The button for help takes the place of one that isn't there.
    if (options.hasClose)
        m_close = makeButton("btnClose", "close");
    if (options.hasHelp)
        m_help = makeButton(options.hasClose ? "btnHelp" : "btnClose", "help");
    if (!options.hasClose && !options.hasHelp)
        hide("btnClose");
    if (!options.hasClose || !options.hasHelp)
        hide("btnHelp");
    m_back = makeHiddenButton("btnBack", "prevPage");
    m_repeatTutorial = makeHiddenButton("btnRepeatTutorial", "repeatTutorial");

    m_portrait
        = m_widgets.add<ImageRenderer>("sidebarImageUrl", skin->need<Container>("npcMc"), QPointF(85, 85));
    m_portrait->imageUpdateSignal.add(this, &PopupHeaderUi::placePortrait);
    if (options.fillsScreen)
        m_stageResize = make<StageResizeUtil>(skin, StageResizeUtil::Layout(this, &PopupHeaderUi::layout));
    for (const char* name : { "headlineTxt", "headlineTwoLinesTxt", "subheadlineTxt" })
        if (const auto field = skin->child<TextField>(name))
            m_texts.push_back({ field, { field->x(), field->y() } });
    setHeadline(headline);
    setSubheadline(subheadline);
    lightPortrait();
}

Ref<Button> PopupHeaderUi::makeButton(const QString& name, const QString& icon)
{
    return m_widgets.add<Button>(m_skin->need(name), icon, m_sound);
}

Ref<Button> PopupHeaderUi::makeHiddenButton(const QString& name, const QString& icon)
{
    if (!m_skin->child(name))
        return {};
    const auto button = makeButton(name, icon);
    hide(name);
    return button;
}

void PopupHeaderUi::hide(const QString& name) const
{
    const auto button = m_skin->child(name);
    if (!button)
        return;
    button->setVisible(false);
    stopClipsRecursive(button);
}

void PopupHeaderUi::show(const Ref<Button>& button, bool show)
{
    if (!button)
        return;
    button->setVisible(show);
    if (show)
        button->enable();
    else
        button->disable(0);
}

void PopupHeaderUi::setHeadline(const QString& text)
{
    m_headline = text.toUpper();
    placeTexts();
}

void PopupHeaderUi::setSubheadline(const QString& text)
{
    if (const auto line = m_skin->child<TextField>("subheadlineTxt"))
        line->setText(text);
    placeTexts();
}

void PopupHeaderUi::setEnableSubheader(bool enabled)
{
    if (const auto line = m_skin->child("subheadlineTxt"))
        line->setVisible(enabled);
    m_skin->need<TextField>("headlineTxt")->setMultiline(!enabled);
    placeTexts();
}

void PopupHeaderUi::setNpc(const Ref<NpcVo>& npc)
{
    m_portrait->setData(npc);
    lightPortrait();
    placeTexts();
}

void PopupHeaderUi::placeTexts()
{
    for (const auto& [field, place] : m_texts)
        field->setPosition(place.x(), place.y());
    if (!m_stageResize) // whose buttons move
        fillRoom();
    const bool isShort = showHeadline();

    // Without a second line the headline stands in the middle of the room for both.
    const auto second = m_skin->child<TextField>("subheadlineTxt");
    if (!second || (second->visible() && !second->text().isEmpty()))
        return;
    const double middle = (m_texts.front().place.y() + second->y() + second->height()) / 2;
    const auto& shown = m_texts[isShort ? 0 : 1].field;
    shown->setY(middle - shown->textHeight() / 2 - TextField::MARGIN);
}

/// The texts reach from the portrait to the buttons, or to the edges where there are none.
void PopupHeaderUi::fillRoom()
{
    const double left = m_portrait->data() ? m_texts.front().place.x() : TEXT_MARGIN;
    double right = m_right - TEXT_MARGIN;
    for (const auto& button : { m_close, m_help })
        if (button)
            right = std::min(right, button->displayObject()->bounds(m_skin.get()).left() - HEADLINE_OVERFLOW);
    for (const auto& text : m_texts) {
        text.field->setX(left);
        text.field->setWidth(right - left);
    }
}

/// False if it takes two lines.
bool PopupHeaderUi::showHeadline()
{
    const auto line = m_skin->need<TextField>("headlineTxt");
    const auto twoLines = m_skin->child<TextField>("headlineTwoLinesTxt");
    line->setText(m_headline);
    const bool isTooLong = twoLines && line->width() < line->textWidth() - HEADLINE_OVERFLOW;
    line->setVisible(!isTooLong);
    if (twoLines) {
        twoLines->setVisible(isTooLong);
        twoLines->setText(isTooLong ? m_headline : "");
    }
    return !isTooLong;
}

void PopupHeaderUi::setSound(const Ref<SoundVO>& sound)
{
    if (m_sound)
        m_sound->setSound(sound);
}

/// It stands on the container's origin.
void PopupHeaderUi::placePortrait(const Ref<ImageRendererBase>&, const Ref<Node>& image)
{
    if (!image)
        return setNpc({}); // whom nobody sees needs no room
    lightPortrait();
    image->setHeight(PORTRAIT_HEIGHT);
    image->setScaleX(image->scaleY());
    image->setPosition(-image->width() / 2, -PORTRAIT_HEIGHT);
}

/// The spotlight is on who speaks, once there is somebody to see.
void PopupHeaderUi::lightPortrait()
{
    if (const auto light = m_skin->child("spotlight"))
        light->setVisible(m_skin->need<Container>("npcMc")->size() > 0);
}

void PopupHeaderUi::layout(double stageWidth)
{
    const double left = std::trunc(m_skin->toLocal({ 0, 0 }).x());
    double right = std::trunc(m_skin->toLocal({ stageWidth, 0 }).x());
    right -= 120;
    for (const auto& button : { m_close, m_help, m_repeatTutorial })
        if (button) {
            button->displayObject()->setX(right);
            right -= 160;
        }
    if (m_back)
        m_back->displayObject()->setX(left + 120);
}

void PopupHeaderUi::dispose()
{
    if (!m_skin)
        return;
    m_stageResize = nullptr; // or else it would place buttons that have ended
    m_widgets.end();
    m_skin = nullptr;
}
