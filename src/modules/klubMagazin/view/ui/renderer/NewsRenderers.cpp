/*
 * Shows news in three forms: a teaser row, the full article with its picture, and a feed item that
 * links to the browser. A teaser is cut by letting the text field wrap the whole content first and
 * then shortening its second line. The full article is laid out in two steps, since its picture
 * may arrive after render: the text is placed at once if there is no picture or the same one is
 * still there, and otherwise when the image renderer reports back.
 */
#include "modules/klubMagazin/view/ui/renderer/NewsRenderers.h"

#include "modules/klubMagazin/model/vo/FeedVO.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "runtime/net/Browser.h"

#include <QRegularExpression>

namespace {

constexpr double MORE_ROOM = 25; // beside the second line, for the button
constexpr double MASK_TEXT_GAP = 10;
constexpr double TEXT_END = 20; // below an article
constexpr double THUMBNAIL_HEIGHT = 106;
constexpr int LONGEST_TEASER = 500; // of which some lines are seen

/// The line without its last letters, so that it ends in "..." before the given width.
QString shortened(const QString& line, const TextFormat& format, double width)
{
    TextField measure;
    measure.setDefaultFormat(format);
    // At least four letters go, or the whole line if it is shorter: "Hello world" is first tried
    // as "Hello w...". The loop then drops one letter at a time. It stops at an empty start, so a
    // very narrow width still yields "...".
    QString start = line.chopped(std::min<int>(4, line.size()));
    for (;; start.chop(1)) {
        measure.setText(start + "...");
        if (measure.textWidth() <= width || start.isEmpty())
            return measure.text();
    }
}

/// Without tags and runs of blanks.
QString plainText(QString text)
{
    static const QRegularExpression blanks("\\s{2,}"), tags("<[^<]+?>");
    // The cut comes last, so removed tags don't use up any of the 500 characters.
    return text.replace(blanks, " ").remove(tags).left(LONGEST_TEASER);
}

} // namespace

NewsListItemRenderer::NewsListItemRenderer(const IsNew& isNew)
    : WidgetRenderer(ClipLibrary::shared().make("NewsListItem"))
    , m_clip(displayObject().as<Clip>())
    , m_isNew(isNew)
    , m_more(m_widgets.add<Button>(m_clip->need("moreBtn"), _(">> More")))
{
    m_clip->setCached(true);
    m_clip->write("newLabel.label", _("new"));
    m_more->clickSignal.add(this, &NewsListItemRenderer::select);
}

void NewsListItemRenderer::render(const Value& data)
{
    const auto news = data.as<NewsVo>();
    if (!news)
        return;
    m_clip->write("labelHeadLine", news->header);
    showTeaser(news->content);
    // Asked again at each render, so the label comes back if m_isNew still says yes for news that
    // select has already unmarked.
    m_clip->need("newLabel")->setVisible(m_isNew(news));
}

void NewsListItemRenderer::showTeaser(const QString& content)
{
    const auto field = m_clip->need<TextField>("labelDescription");
    field->setText(content);
    // A single line leaves the button enough room and stays whole. From two lines on, the second
    // is always shortened and any further ones are dropped.
    if (field->lineCount() < 2)
        return;
    // The offset where the second line begins also serves as an index into content, which works
    // because the field was given exactly that text. With a field 300 wide at x 10, the second
    // line may take 300 - 25 - 10 = 265.
    const int start = field->line(1).range.begin;
    const double width = field->width() - MORE_ROOM - field->x();
    field->setText(content.left(start) + shortened(field->lineText(1), field->defaultFormat(), width));
}

void NewsListItemRenderer::select()
{
    // Hidden right away, without waiting for the list to render the row again.
    m_clip->need("newLabel")->setVisible(false);
    newsSelected.dispatch(data().as<NewsVo>());
}

NewsDetailItemRenderer::NewsDetailItemRenderer()
    : WidgetRenderer(ClipLibrary::shared().make("NewsDetailItem"))
    , m_clip(displayObject().as<Clip>())
    , m_image(m_widgets.add<ImageRenderer>("imageUrl", m_clip->need("image")))
{
    m_clip->setCached(true);
    m_image->imageUpdateSignal.add(this, &NewsDetailItemRenderer::placePicture);
}

void NewsDetailItemRenderer::render(const Value& data)
{
    const auto news = data.as<NewsVo>();
    if (!news)
        return;
    m_clip->write("articleHeadline", news->header);
    const auto text = m_clip->need<TextField>("description");
    text->setText(news->content);
    text->setHeight(text->textHeight() + TEXT_END);
    // std::exchange stores the new address and returns the old one. Only a changed address drops
    // the picture and undoes the centring; rendering the same news again keeps both, so its text
    // can be placed without waiting.
    if (std::exchange(m_imageUrl, news->imageUrl) != news->imageUrl) {
        m_picture = nullptr;
        m_clip->need<Node>("image")->setX(m_clip->need<Node>("textMask")->x());
    }
    m_image->setData(news);
    // A frame of no height lets the text move up to where the picture would begin.
    if (m_imageUrl.isEmpty())
        m_clip->need<Node>("textMask")->setHeight(0);
    if (m_imageUrl.isEmpty() || m_picture)
        placeText();
}

void NewsDetailItemRenderer::placePicture(const Ref<ImageRendererBase>&, const Ref<Node>& picture)
{
    m_picture = picture;
    const auto frame = m_clip->need<Node>("textMask");
    if (picture) {
        frame->setHeight(picture->height());
        const double room = frame->width() - picture->width();
        // A picture 300 wide in a frame of 400 moves 50 to the right. One wider than the frame
        // gives a negative room and starts at the frame's left edge.
        m_clip->need<Node>("image")->setX(frame->x() + std::max(0., room / 2));
    }
    placeText();
    // Sent after the text has moved, so that listeners find the article in its final layout.
    renderSignal.dispatch(this, data());
}

void NewsDetailItemRenderer::placeText()
{
    const auto frame = m_clip->need<Node>("textMask");
    m_clip->need<Node>("description")->setY(frame->y() + frame->height() + MASK_TEXT_GAP);
}

FeedListItemRenderer::FeedListItemRenderer()
    : WidgetRenderer(ClipLibrary::shared().make("FeedListSmall"))
    , m_clip(displayObject().as<Clip>())
    , m_more(m_widgets.add<Button>(m_clip->need("moreBtn"), _(">> More")))
    , m_image(m_widgets.add<ImageRenderer>(
          "thumbnail", m_clip->need("feedImage"), QPointF(-1, THUMBNAIL_HEIGHT), 0))
{
    m_clip->setCached(true);
    m_more->clickSignal.add(this, [this] { openInBrowser(m_link); });
}

void FeedListItemRenderer::render(const Value& data)
{
    const auto item = data.as<FeedItemVO>();
    if (!item)
        return;
    m_link = item->link;
    // Without a link there is nothing to open, so the button goes. The click handler reads m_link
    // when it runs and thus follows the item shown.
    m_more->setVisible(!m_link.isEmpty());
    m_image->setData(item);
    m_clip->write("labelHeadLine", plainText(item->title));
    m_clip->write("labelDescription", plainText(item->description));
}
