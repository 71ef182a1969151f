/*
 * Draws the rows of the help pages: a topic as one large button, an article as headline, picture
 * and HTML text with clickable links. render() fills an article and reserves room for its picture;
 * once that has come, the row is laid out with the real height and resizeSignal tells the list.
 * Each layout moves the text and builds the link buttons anew, since they lie over the text as
 * separate clips.
 */
#include "modules/tutorial/view/ui/renderer/FAQRenderers.h"

#include "runtime/clip/ClipLibrary.h"

namespace {

constexpr double MASK_TEXT_GAP = 10;
constexpr double TEXT_BOTTOM = 20;
constexpr double PICTURE_HEIGHT = 170;
constexpr double FINGER = 5; // links are that much larger than their letters
constexpr uint32_t LINK_COLOR = 0x2574C0;

} // namespace

FAQTopicListItemRenderer::FAQTopicListItemRenderer(const Ref<SoundUi>& sound)
    : WidgetRenderer(ClipLibrary::shared().make("FAQTopicElement"))
    , m_button(m_widgets.add<Button>(displayObject().as<Clip>(), QString(), sound))
{
    displayObject()->setCached(true);
    // The topic is read at the click, so it is the one the row shows at that time.
    m_button->clickSignal.add(this, [this] { onTopicSelected.dispatch(data().as<FAQTopicsVo>()); });
}

// m_areaHeight is measured before layout() first scales the mask, and stays the base of all later
// scaling.
FAQArticleListItemRenderer::FAQArticleListItemRenderer(const Ref<SoundUi>& sound)
    : WidgetRenderer(ClipLibrary::shared().make("FAQArticleElement"))
    , m_sound(sound)
    , m_clip(displayObject().as<Clip>())
    , m_area(m_clip->need<Node>("textMask"))
    , m_areaHeight(m_area->height())
    , m_description(m_clip->need<TextField>("description"))
    , m_image(m_widgets.add<ImageRenderer>(
          "imageUrl", m_clip->need<Container>("image"), QPointF(-1, PICTURE_HEIGHT)))
{
    m_clip->setCached(true);
    // Added last and so above the text, where the buttons can receive the clicks.
    m_clip->add(m_links);
    m_image->imageUpdateSignal.add(this, &FAQArticleListItemRenderer::placePicture);
}

void FAQArticleListItemRenderer::render(const Value& data)
{
    const auto article = data.as<FAQArticlesVo>();
    m_clip->write("articleHeadline", article->header);
    m_description->setHtml(article->content);
    // Setting the HTML replaces the text with its formats, so the links are coloured anew each
    // time.
    for (const auto& link : m_description->links())
        m_description->setTextFormat({ .color = LINK_COLOR }, link.range);
    // The text's height must be known before layout(), which measures the letters of the links.
    m_description->setHeight(m_description->textHeight() + TEXT_BOTTOM);
    // Until the picture is there, its place is as high as the unscaled mask; without an address
    // there is no gap for it.
    layout(article->imageUrl.isEmpty() ? 0 : m_areaHeight);
    m_image->setData(article);
    const auto& shown = m_image->displayObject().as<Container>()->children();
    if (!shown.empty()) // the same as before: it isn't loaded again
        showPicture(shown.front());
}

void FAQArticleListItemRenderer::showPicture(const Ref<Node>& picture)
{
    // A picture 300 wide in an area of 500 begins at 100. A wider one begins at 0 instead of
    // sticking out to the left.
    m_image->displayObject()->setX(std::max(0.0, (m_area->width() - picture->width()) / 2));
    layout(picture->height());
}

void FAQArticleListItemRenderer::placePicture(const Ref<ImageRendererBase>&, const Ref<Node>& picture)
{
    // Without a picture the reserved room stays as it is, but the list is told all the same.
    if (picture)
        showPicture(picture);
    resizeSignal.dispatch();
}

void FAQArticleListItemRenderer::layout(double pictureHeight)
{
    // For a mask 200 high, a picture of 150 gives the scale 0.75, and the text begins 160 below
    // the mask's top.
    m_area->setScaleY(pictureHeight / m_areaHeight);
    m_description->setY(m_area->y() + pictureHeight + MASK_TEXT_GAP);
    // Has to follow the move of the text, whose position the links take over.
    makeLinks();
}

void FAQArticleListItemRenderer::makeLinks()
{
    // The old buttons are ended before their clips are taken away.
    m_linkButtons.end();
    m_links->removeAll();
    // The letters' boxes are measured within the text field, so the layer of links must lie
    // exactly on it.
    m_links->setPosition(m_description->x(), m_description->y());
    for (const auto& link : m_description->links())
        makeLink(link);
}

/// One button for each line that the link stands on.
void FAQArticleListItemRenderer::makeLink(const TextLink& link)
{
    std::map<int, QRectF> lines;
    // The boxes of one line grow into a single rectangle, and characters without a box are passed
    // over. A link over characters 10 to 19 that breaks after 14 gives two buttons.
    for (int i = link.range.begin; i < link.range.end; ++i)
        if (const auto box = m_description->characterBox(i))
            lines[m_description->lineOf(i)] |= *box;
    for (const auto& [line, box] : lines) {
        const auto area = ClipLibrary::shared().make("FAQLink");
        // A box of 100 by 20 becomes 110 by 30, moved 5 to the left and up.
        const QRectF large = box.adjusted(-FINGER, -FINGER, FINGER, FINGER);
        area->setPosition(large.x(), large.y());
        area->setWidth(large.width());
        area->setHeight(large.height());
        m_links->add(area);
        const auto button = m_linkButtons.add<Button>(area, QString(), m_sound);
        // The address is copied, as the button outlives the link it was made from.
        button->clickSignal.add(this, [this, address = link.address] { openLinkSignal.dispatch(address); });
    }
}

void FAQArticleListItemRenderer::dispose()
{
    // The link buttons are held apart from m_widgets, because each layout replaces them, and so
    // have to be ended separately.
    m_linkButtons.end();
    WidgetRenderer::dispose();
}
