#include "common/ui/components/PopupHeaderUi.h"

#include "modules/sound/SoundDefines.h"
#include "ui/utils/ClipUtils.h"

namespace {

constexpr double PORTRAIT_HEIGHT = 75;
constexpr double HEADLINE_OVERFLOW = 30; // what may hang over before the headline takes two lines

} // namespace

PopupHeaderUi::PopupHeaderUi(const Ref<Clip>& skin, const QString& headline, const QString& subheadline,
    bool withClose, bool withHelp, bool fullscreenHeader)
    : m_skin(skin)
{
    skin->goToAndStop(1);
    skin->setCached(true);
    if (withClose || withHelp)
        m_sound = SoundUi::create(SoundDefines::TYPE_FX);

    // The button for help takes the place of one that isn't there.
    if (withClose)
        m_close = makeButton("btnClose", "close");
    if (withHelp)
        m_help = makeButton(withClose ? "btnHelp" : "btnClose", "help");
    if (!withClose && !withHelp)
        hide("btnClose");
    if (!withClose || !withHelp)
        hide("btnHelp");
    m_back = makeHiddenButton("btnBack", "prevPage");
    m_repeatTutorial = makeHiddenButton("btnRepeatTutorial", "repeatTutorial");

    m_portrait = make<ImageRenderer>("sidebarImageUrl", skin->need<Container>("npcMc"), QPointF(85, 85));
    m_portrait->imageUpdateSignal.add(this, &PopupHeaderUi::placePortrait);
    for (const char* name : { "headlineTxt", "headlineTwoLinesTxt" })
        if (const auto field = skin->child<TextField>(name))
            m_headlines.push_back({ field, field->y() });
    setHeadline(headline);
    setSubheadline(subheadline);
    if (fullscreenHeader)
        m_stageResize = make<StageResizeUtil>(skin, StageResizeUtil::Layout(this, &PopupHeaderUi::layout));
}

Ref<Button> PopupHeaderUi::makeButton(const QString& name, const QString& icon) const
{
    return make<Button>(m_skin->need(name), icon, m_sound);
}

Ref<Button> PopupHeaderUi::makeHiddenButton(const QString& name, const QString& icon) const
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
    const auto line = m_skin->need<TextField>("headlineTxt");
    const auto twoLines = m_skin->child<TextField>("headlineTwoLinesTxt");
    line->setText(text.toUpper());
    const bool isTooLong = twoLines && line->width() < line->textWidth() - HEADLINE_OVERFLOW;
    line->setVisible(!isTooLong);
    if (!twoLines)
        return;
    twoLines->setVisible(isTooLong);
    twoLines->setText(isTooLong ? text.toUpper() : "");
}

void PopupHeaderUi::setSubheadline(const QString& text)
{
    if (const auto line = m_skin->child<TextField>("subheadlineTxt"))
        line->setText(text);
    placeHeadline();
}

void PopupHeaderUi::setEnableSubheader(bool enabled)
{
    if (const auto line = m_skin->child("subheadlineTxt"))
        line->setVisible(enabled);
    m_skin->need<TextField>("headlineTxt")->setMultiline(!enabled);
    placeHeadline();
}

/// Without a second line it stands in the middle of the room for both.
void PopupHeaderUi::placeHeadline()
{
    const auto second = m_skin->child<TextField>("subheadlineTxt");
    if (!second)
        return;
    const bool isAlone = !second->visible() || second->text().isEmpty();
    const double bottom = second->y() + second->height();
    for (auto& [field, top] : m_headlines)
        field->setY(isAlone ? (m_headlines.front().top + bottom - field->height()) / 2 : top);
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
        return;
    image->setHeight(PORTRAIT_HEIGHT);
    image->setScaleX(image->scaleY());
    image->setPosition(-image->width() / 2, -PORTRAIT_HEIGHT);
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
    for (const auto& button : { m_close, m_help, m_back, m_repeatTutorial })
        if (button)
            button->destruct();
    m_portrait->dispose();
    if (m_sound)
        m_sound->dispose();
    m_stageResize = nullptr;
    m_skin = nullptr;
}
