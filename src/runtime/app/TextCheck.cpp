/*
 * Finds visible texts that their fields can't show properly. A walk down the tree hands each text
 * field to the `complaint` for its kind, which returns an empty string if all is well or else the
 * end of a sentence; `check` puts the text and the field's path before it.
 */
#include "runtime/app/TextCheck.h"

#include "runtime/clip/Clip.h"
#include "runtime/gpu/TextField.h"

#include <QTextBoundaryFinder>

namespace {

QString pathOf(const Node& node)
{
    QStringList names;
    // Walks up to the root. A name that begins with "instance" gives way to the clip's symbol, or
    // is left out if there is none.
    for (Ref<const Node> part(&node); part; part = part->parent()) {
        const auto clip = part.as<const Clip>();
        if (!part->name().startsWith("instance"))
            names.prepend(part->name());
        else if (clip && !clip->symbolName().isEmpty())
            names.prepend(clip->symbolName());
    }
    return names.join('/');
}

/// Whether a line ends where no word does.
bool breaksWord(const TextField& field)
{
    QTextBoundaryFinder words(QTextBoundaryFinder::Line, field.text());
    for (int i = 0; field.wordWrap() && i + 1 < field.lineCount(); ++i) {
        const int end = field.line(i).range.end;
        words.setPosition(end);
        // The end of a paragraph is no break inside a word, so only lines of the same paragraph
        // are compared. Without word wrap the loop doesn't run at all.
        if (field.line(i).paragraph == field.line(i + 1).paragraph && !words.isAtBoundary())
            return true;
    }
    return false;
}

QString complaint(const TextField& field)
{
    if (field.text().isEmpty() || field.input())
        return {};
    const QRectF box = field.bounds();
    // Half a pixel is tolerated: in a field 100 wide, 100.4 passes, while 100.6 is reported as 1
    // wider.
    if (field.textWidth() > box.width() + 0.5)
        return QString("is %1 wider than its field").arg(std::ceil(field.textWidth() - box.width()));
    // The room below a last line's baseline may be missing: art leaves little of it. Other lines can be
    // scrolled to.
    const auto& last = field.line(field.lineCount() - 1);
    const bool growsOrScrolls = field.autoSize() != TextField::AutoSize::None || field.scrollRect();
    if (!growsOrScrolls && TextField::MARGIN + last.baseline() > box.height())
        return QString("has %1 lines, which its field is too low for").arg(field.lineCount());
    // Characters remain after the last line that was laid out.
    if (last.range.end < field.text().size())
        return "is cut short";
    return breaksWord(field) ? "breaks inside a word" : QString();
}

QString complaint(const gpu::TextField& field)
{
    const QRectF box = field.bounds(), text = field.textBounds();
    if (text.width() > box.width() + 0.5)
        return QString("is %1 wider than its field").arg(std::ceil(text.width() - box.width()));
    double height = text.height();
    if (const auto font = gpu::BitmapFont::named(field.font())) { // which leaves out what doesn't fit
        // Lines are broken in the font's own units: at size 16, a font of size 32 has scale 0.5,
        // so a box 100 wide holds lines of 200.
        const double scale = field.fontSize() / font->size();
        height = font->lineHeight() * scale * double(font->lines(field.text(), box.width() / scale).size());
    }
    return height > box.height() + 0.5 ? "is higher than its field" : QString();
}

void check(const Node& node, QStringList& found)
{
    // Nothing below a hidden or fully transparent node is checked.
    if (!node.visible() || node.alpha() == 0)
        return;
    const auto tell = [&](const auto* field) {
        const QString what = field ? complaint(*field) : QString();
        if (!what.isEmpty())
            found << QString("the text \"%1\" of %2 %3").arg(field->text(), pathOf(node), what);
    };
    if (const auto* container = dynamic_cast<const Container*>(&node))
        for (const auto& child : container->children())
            check(*child, found);
    else if (const auto* field = dynamic_cast<const TextField*>(&node))
        tell(field);
    else
        tell(dynamic_cast<const gpu::TextField*>(&node));
}

} // namespace

QStringList textsThatDontFit(const Container& tree)
{
    QStringList found;
    check(tree, found);
    return found;
}
