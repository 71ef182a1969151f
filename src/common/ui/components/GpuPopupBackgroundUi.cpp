#include "common/ui/components/GpuPopupBackgroundUi.h"

#include "modules/popups/GpuPopupHelper.h"
#include "modules/popups/PopupDefines.h"
#include "modules/sound/SoundDefines.h"
#include "ui/gpu/GpuTextField.h"

namespace {

constexpr double CANVAS_WIDTH = PopupDefines::POPUP_FULLSCREEN_WIDTH;
constexpr double CANVAS_HEIGHT = PopupDefines::POPUP_FULLSCREEN_HEIGHT;
constexpr double SIDE = 900; // seen beside the canvas on wide screens
constexpr QSizeF HEADER_TILE(6, 135);
constexpr double BUTTON_SCALE = 2;
constexpr QSize HEADLINE_SIZE(2048, 80);

} // namespace

GpuPopupBackgroundUi::GpuPopupBackgroundUi(const Ref<Container>& container)
    : m_container(container)
    , m_sound(SoundUi::create(SoundDefines::TYPE_FX))
{
}

void GpuPopupBackgroundUi::init(const Atlases& atlases, const QString& headline, bool withHelp, bool withBack)
{
    const auto found = atlases.find(TEXTURE_ATLAS_URL);
    if (found == atlases.end())
        throw Error(QString("building a popup: the atlas \"%1\" wasn't loaded").arg(TEXTURE_ATLAS_URL));
    m_atlas = found->second;
    drawTiles();
    m_close = makeButton("btnClose", closeSignal);
    if (withHelp)
        m_help = makeButton("btnHelp", helpSignal);
    if (withBack)
        m_back = makeButton("btnBack", backSignal);
    setHeadline(headline);
}

void GpuPopupBackgroundUi::drawTiles()
{
    const auto fill = [this](const QString& name, std::optional<QSizeF> size, double height) {
        const auto tile = make<gpu::Image>(m_atlas->texture(name));
        tile->setSmoothing(false); // or seams would be seen
        if (size) {
            tile->setWidth(size->width());
            tile->setHeight(size->height());
        }
        const double tileWidth = std::floor(tile->width()), tileHeight = std::floor(tile->height());
        for (double x = -std::ceil(SIDE / tileWidth) * tileWidth; x < CANVAS_WIDTH + SIDE; x += tileWidth)
            for (double y = 0; y < height; y += tileHeight) {
                tile->setPosition(x, y);
                m_tiles->addImage(*tile);
            }
    };
    fill("overlayBackground.png", {}, CANVAS_HEIGHT);
    fill("header_kachel.png", HEADER_TILE, HEADER_TILE.height());
    m_container->add(m_tiles);
}

Ref<gpu::Button> GpuPopupBackgroundUi::makeButton(const QString& name, const Signal<>& signal)
{
    const auto button
        = make<gpu::Button>(m_atlas->texture(name + "Up.png"), m_atlas->texture(name + "Down.png"));
    button->setScale(BUTTON_SCALE);
    button->on(gpu::Button::TRIGGERED, [sound = m_sound, signal](Event& event) {
        sound->play();
        event.stopImmediatePropagation();
        signal.dispatch();
    });
    m_container->add(button);
    return button;
}

void GpuPopupBackgroundUi::layout(double screenWidth, double)
{
    m_screenWidth = screenWidth;
    placeHeader();
}

void GpuPopupBackgroundUi::placeHeader()
{
    if (!m_close || !m_screenWidth)
        return;
    const QPointF left = m_container->toLocal({ 0, 0 });
    const QPointF right = m_container->toLocal({ *m_screenWidth, 0 });
    m_close->setPosition(right.x() - m_close->width() - 20, right.y() + 17);
    if (m_help)
        m_help->setPosition(m_close->x() - m_help->width() - 50, right.y() + 17);
    if (m_back)
        m_back->setPosition(left.x() + 20, left.y() + 17);
    if (m_headline)
        m_headline->setPosition((CANVAS_WIDTH - HEADLINE_SIZE.width()) / 2,
            left.y() + (HEADER_TILE.height() - HEADLINE_SIZE.height()) / 2);
}

void GpuPopupBackgroundUi::setHeadline(const QString& text)
{
    if (text.trimmed().isEmpty()) {
        if (m_headline)
            m_headline->removeFromParent();
        m_headline = nullptr;
    } else if (m_headline)
        m_headline->setText(text);
    else {
        m_headline = make<GpuTextField>(
            HEADLINE_SIZE.width(), HEADLINE_SIZE.height(), text, GpuPopupHelper::fontName, 62, 0xFFFFFF);
        m_headline->setTouchable(false);
        m_container->add(m_headline);
    }
    placeHeader();
}

void GpuPopupBackgroundUi::showBackButton()
{
    if (!m_back)
        m_back = makeButton("btnBack", backSignal);
    m_back->setVisible(true);
    placeHeader();
}

void GpuPopupBackgroundUi::hideBackButton()
{
    if (m_back)
        m_back->setVisible(false);
}

void GpuPopupBackgroundUi::dispose()
{
    for (const Ref<Node>& part :
        std::initializer_list<Ref<Node>> { m_tiles, m_close, m_help, m_back, m_headline })
        if (part) {
            part->removeFromParent();
            part->dispose();
        }
    m_close = m_help = m_back = nullptr;
    m_headline = nullptr;
    m_atlas = nullptr;
    m_sound->dispose();
    for (auto* signal : { &closeSignal, &helpSignal, &backSignal })
        signal->removeAll();
}
