/*
 * Paints clips to a picture file from the command line, or goes through the whole library and
 * reports clips that throw. For each requested frame a new clip is made, moved to the frame,
 * sized, given its settings and painted with some room around it; the resulting pictures are then
 * joined into one sheet. The check uses the same painting with default settings. Errors end a
 * painting run but just add to the count in a check.
 */
#include "runtime/clip/ClipLibrary.h"
#include "runtime/text/TextField.h"
#include "runtime/time/Clock.h"

#include <QCommandLineParser>
#include <QGuiApplication>
#include <QPainter>

#include <cstdio>

namespace {

const char* const DESCRIPTION = R"(Paints clips of content/clips to a PNG, or checks them all.

  tools/preview-clip ButtonGo                       its first frame
  tools/preview-clip GenericPopup 31 -o /tmp/a.png  a frame by number or label
  tools/preview-clip Icons --all                    every labelled frame, side by side
  tools/preview-clip ButtonGo --size 400x60 --set label=TRAINIEREN --set icon=plus
  tools/preview-clip --check                        every clip can be made and painted on every frame)";

// A label wins over a number: "31" goes to the label of that name if the clip has one, and else to
// frame 31.
void goTo(Clip& clip, const QString& frame)
{
    bool isNumber = false;
    const int number = frame.toInt(&isNumber);
    if (isNumber && !clip.hasLabel(frame))
        clip.goToAndStop(number);
    else
        clip.goToAndStop(frame);
}

/// "label=TEXT" writes into a text or moves a child clip to a frame; children are shown by it.
void apply(Clip& clip, const QString& setting)
{
    // Splits at the first equals sign and leaves later ones in the value: "label=a=b" writes
    // "a=b". A typed \n becomes a line break.
    const QString path = setting.section('=', 0, 0);
    const QString value = setting.section('=', 1).replace("\\n", "\n");
    const auto child = clip.need<Node>(path);
    // Happens for any kind of child and also with an empty value, so "icon=" shows a child clip
    // without moving it. For a text, an empty value clears it.
    child->setVisible(true);
    if (const auto text = child.as<TextField>())
        text->setText(value);
    else if (const auto inner = child.as<Clip>(); inner && !value.isEmpty())
        goTo(*inner, value);
}

struct Settings {
    QStringList values;
    // Empty means that the clip keeps its own size.
    QSizeF size;
    double scale = 2;
    bool boxes = false;
};

// Walks the tree and carries the whole chain of transforms along, because setting the painter's
// transform replaces the last one. Containers are entered whether visible or not; visibility is
// asked of the text itself.
void drawTextBoxes(QPainter& painter, const Container& container, const QTransform& global)
{
    for (const auto& child : container.children()) {
        const QTransform own = child->transform() * global;
        if (const auto inner = child.as<Container>())
            drawTextBoxes(painter, *inner, own);
        if (!child.as<TextField>() || !child->visible())
            continue;
        painter.setWorldTransform(own);
        // Painting the clips may have left another opacity behind.
        painter.setOpacity(1);
        painter.setPen(Qt::magenta);
        painter.setBrush(Qt::NoBrush);
        painter.drawRect(child->bounds());
    }
}

QImage paint(const QString& symbol, const QString& frame, const Settings& settings, const QColor& back)
{
    const auto clip = ClipLibrary::shared().make(symbol);
    // The frame comes first, then the size, then the settings, so that the settings find the
    // children that stand on the chosen frame.
    goTo(*clip, frame);
    if (!settings.size.isEmpty()) {
        clip->setWidth(settings.size.width());
        clip->setHeight(settings.size.height());
    }
    for (const QString& value : settings.values)
        apply(*clip, value);

    constexpr double ROOM = 16; // for shadows
    // The container lets the box be measured from outside the clip, with the clip's own scale in
    // it.
    const auto around = make<Container>();
    around->add(clip);
    const QRectF box = around->bounds().adjusted(-ROOM, -ROOM, ROOM, ROOM);
    // A clip of 100 x 40 gets 16 on each side, so 132 x 72, and at scale 2 a picture of 264 x 144
    // pixels.
    QImage picture((box.size() * settings.scale).toSize(), QImage::Format_ARGB32_Premultiplied);
    picture.fill(back);
    QPainter painter(&picture);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    // Moves the box's corner to the origin first and scales after, so the shift is counted in the
    // clip's units.
    const QTransform place = QTransform::fromTranslate(-box.x(), -box.y())
        * QTransform::fromScale(settings.scale, settings.scale);
    around->paint(painter, place, 1);
    // Boxes are drawn last, to lie over the texts.
    if (settings.boxes)
        drawTextBoxes(painter, *around, place);
    return picture;
}

/// Pictures side by side, in rows.
QImage sheet(const std::vector<QImage>& pictures, const QColor& back)
{
    constexpr int WIDTH = 2400;
    std::vector<QPoint> places;
    QPoint next;
    QSize size;
    int below = 0;
    for (const QImage& picture : pictures) {
        // A picture that would pass 2400 starts a new row below the tallest one so far: of three
        // 1000 wide, the third wraps. One that is wider than the sheet stays where a row begins,
        // and the sheet grows to hold it.
        if (next.x() > 0 && next.x() + picture.width() > WIDTH)
            next = { 0, below };
        places.push_back(next);
        size = size.expandedTo({ next.x() + picture.width(), next.y() + picture.height() });
        below = std::max(below, next.y() + picture.height());
        next.rx() += picture.width();
    }
    // Without pictures the size is still invalid and the image is null, so saving it fails and
    // main() reports that.
    QImage all(size, QImage::Format_ARGB32_Premultiplied);
    all.fill(back);
    QPainter painter(&all);
    for (size_t i = 0; i < pictures.size(); ++i)
        painter.drawImage(places[i], pictures[i]);
    return all;
}

// Moves each clip through its frames and asks for the bounds on each, then paints the first frame.
// An error ends the work on that clip and counts once; the others still get their turn. The result
// is the exit code: 1 if there was a problem, else 0.
int checkAll()
{
    int problems = 0;
    const QStringList symbols = ClipLibrary::shared().symbols();
    for (const QString& symbol : symbols) {
        try {
            const auto clip = ClipLibrary::shared().make(symbol);
            for (int frame = 1; frame <= clip->totalFrames(); ++frame) {
                clip->goToAndStop(frame);
                clip->bounds();
            }
            paint(symbol, "1", {}, Qt::transparent);
        } catch (const Error& error) {
            ++problems;
            std::fprintf(stderr, "%s: %s\n", qPrintable(symbol), error.what());
        }
    }
    std::printf("%d symbols, %d problems\n", int(symbols.size()), problems);
    return problems > 0;
}

} // namespace

int main(int count, char** arguments)
{
    // Both variables must be set before the application object exists.
    qputenv("QT_QPA_PLATFORM", "offscreen"); // also on a machine without a display
    qputenv("QT_LOGGING_RULES", "*.warning=false");
    const QGuiApplication application(count, arguments);
    Clock::get().stepByHand();

    QCommandLineParser line;
    line.setApplicationDescription(DESCRIPTION);
    line.addHelpOption();
    line.addPositionalArgument("symbol", "The clip's name.");
    line.addPositionalArgument("frame", "A number or label.");
    line.addOptions({
        { { "o", "output" }, "The picture's file.", "file", "/tmp/clip.png" },
        { "all", "Every labelled frame." },
        { "size", "As given on a <use>.", "WIDTHxHEIGHT" },
        { "scale", "Pixels for each unit.", "factor", "2" },
        { "back", "The colour behind.", "colour", "#4E9E63" },
        { "set", "Writes into a text or moves a child clip to a frame, such as header.headlineTxt=SQUAD.",
            "child=value" },
        { "boxes", "Shows the boxes of texts." },
        { "check", "Checks all clips." },
    });
    line.process(application);
    ClipLibrary::shared().addFolder(SOURCE_DIR "/content/clips");
    const QStringList given = line.positionalArguments();
    // Without a clip's name there is nothing to paint, so the check runs then too.
    if (given.isEmpty() || line.isSet("check"))
        return checkAll();
    try {
        // The values follow the order of the struct's members. The size stays empty unless the
        // option splits into two parts, as "400x60" does.
        Settings settings { line.values("set"), {}, line.value("scale").toDouble(), line.isSet("boxes") };
        if (const QStringList size = line.value("size").split('x'); size.size() == 2)
            settings.size = { size[0].toDouble(), size[1].toDouble() };
        const QColor back(line.value("back"));
        QStringList frames { given.value(1, "1") };
        if (line.isSet("all")) {
            // This clip serves just to list the frames; paint() makes its own for each.
            const auto clip = ClipLibrary::shared().make(given[0]);
            frames.clear();
            for (const auto& label : clip->labels())
                frames << label.name;
            // Runs only for a clip without labels, which is then shown frame by frame: three
            // frames give "1", "2" and "3".
            for (int frame = 1; clip->labels().empty() && frame <= clip->totalFrames(); ++frame)
                frames << QString::number(frame);
        }
        std::vector<QImage> pictures;
        for (const QString& frame : frames)
            pictures.push_back(paint(given[0], frame, settings, back));
        // One frame goes through the sheet as well, which then has exactly that picture's size.
        const QString file = line.value("output");
        if (!sheet(pictures, back).save(file))
            throw Error(file + " can't be written");
        std::printf("%s\n", qPrintable(file));
    } catch (const Error& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    return 0;
}
