/*
 * Makes texts and fields fit each other in three separate ways: markers give way to icons, the
 * font shrinks, or the end is cut off. Each sets a text into the field and reads its measures
 * back, so the field's font and size have to be set before. Icons take two passes, because their
 * positions are known only once all exchanges are done and the lines are laid out anew.
 */
#include "ui/utils/TextFitting.h"

#include "runtime/clip/ClipLibrary.h"

namespace {

constexpr double SMALLEST_FONT = 8;

struct InlineIcon {
    Ref<Clip> clip;
    int place; // in the text
};

Ref<Clip> makeIcon(const QString& name, double height, std::optional<QPointF> scale)
{
    const auto icon = ClipLibrary::shared().make("Icons");
    if (!icon->hasLabel(name))
        return {};
    icon->goToAndStop(name);
    icon->setCached(true);
    if (!scale) {
        icon->setHeight(height);
        // Takes over the scale that the height has led to, so that the picture keeps its
        // proportions.
        icon->setScaleX(icon->scaleY());
        return icon;
    }
    if (scale->x() > 0)
        icon->setScaleX(scale->x());
    if (scale->y() > 0)
        icon->setScaleY(scale->y());
    return icon;
}

} // namespace

std::vector<Ref<Clip>> replaceTextByIcon(TextField& field, std::optional<QPointF> iconScale)
{
    QString text = field.text();
    if (!text.contains('{') || !text.contains('}'))
        return {};
    const double height = (field.line(0).ascent + field.line(0).descent) * field.scaleY();
    // The field serves as a ruler for one blank and gets its text back further down, even if no
    // icon was found. The minimum of 1 is for a font whose blank measures nothing.
    field.setText(QString(QChar::Nbsp));
    const double blank = std::max(field.textWidth(), 1.0) * field.scaleX();

    std::vector<InlineIcon> icons;
    for (;;) {
        const int begin = int(text.indexOf('{'));
        const int end = int(text.indexOf('}'));
        // Also true if there is no closing brace, as `end` is then -1.
        if (begin < 0 || end < begin)
            break;
        const auto icon = makeIcon(text.mid(begin + 1, end - begin - 1), height, iconScale);
        if (!icon)
            break;
        // Blanks that hold together keep the room in one piece where lines break.
        const QString room(std::max(1, int(std::ceil(icon->width() / blank))), QChar::Nbsp);
        // An icon 25 wide with blanks of 4 gets 7 of them. Places noted earlier stay right, since
        // each exchange lies behind those before it.
        text.replace(begin, end + 1 - begin, room);
        if (begin > 1 && text[begin - 1] == ' ' && text[begin - 2].isDigit())
            text[begin - 1] = QChar::Nbsp; // an amount and its icon stay together
        icons.push_back({ icon, begin });
    }
    field.setText(text);

    std::vector<Ref<Clip>> clips;
    for (const auto& [icon, place] : icons) {
        const QRectF first = *field.characterBox(place);
        const QPointF left = field.transform().map(QPointF(first.left(), first.center().y()));
        // The position is meant for the icon's middle, hence half its width is added to the left
        // edge of the first blank.
        icon->setPosition(left.x() + icon->width() / 2, left.y());
        clips.push_back(icon);
    }
    return clips;
}

void fitTextsize(TextField& field, const QString& text)
{
    field.setText(text);
    double size = *field.defaultFormat().size;
    const auto isTooLarge = [&] {
        return field.textWidth() > field.width() - 2 * TextField::MARGIN
            || field.textHeight() > field.height();
    };
    while (isTooLarge() && size > SMALLEST_FONT) {
        // Goes down in whole sizes, from 14.5 to 13 and then 12. At the smallest size the text
        // stays as it is, even if it is still too large.
        size = std::max(std::floor(size) - 1, SMALLEST_FONT);
        field.setTextFormat({ .size = size });
    }
}

void setLengthControlledText(TextField& field, const QString& text)
{
    constexpr qsizetype MEASURED = 300; // letters; no field has room for more, and measuring them takes time
    QString shown = text;
    // A text that is too long counts as not fitting without being measured. Three letters are
    // accepted at any width, as only the dots may be left and the loop has to end.
    const auto fits = [&] {
        if (shown.size() > MEASURED)
            return false;
        field.setText(shown);
        return field.textWidth() <= field.width() || shown.size() <= 3;
    };
    while (!fits()) {
        // Five off and three dots on make each round two letters shorter: "Hello world" becomes
        // "Hello ...", then "Hell...". Half of a surrogate pair left at the cut is dropped too.
        shown.chop(5);
        if (!shown.isEmpty() && shown.back().isHighSurrogate())
            shown.chop(1);
        shown += "...";
    }
}
