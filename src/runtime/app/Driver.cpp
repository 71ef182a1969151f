/*
 * Plays the program from a script, with input and time both made by hand. A step's word selects a
 * function, which finds a node by its path, sends input to the node's centre and lets game time
 * pass. All time passes through `wait`, which also takes in answers from outside; without it no
 * timer or tween moves on. Searches go through the stage first and then through the GPU's tree, if
 * there is one.
 */
#include "runtime/app/Driver.h"

#include "runtime/app/TextCheck.h"
#include "runtime/clip/Clip.h"
#include "runtime/core/Mistakes.h"
#include "runtime/display/Painting.h"
#include "runtime/gpu/Layer.h"
#include "runtime/gpu/TextField.h"
#include "runtime/time/Background.h"
#include "runtime/time/Clock.h"

#include <QRegularExpression>

namespace {

constexpr double STEP = 10; // ms of game time between two looks at what came from outside

/// The class of a clip is its symbol.
QString className(const Node& node)
{
    const auto* clip = dynamic_cast<const Clip*>(&node);
    return clip && !clip->symbolName().isEmpty() ? clip->symbolName() : node.type().simpleName();
}

/// Depth first, from the top, as a person would see them; none within another one.
void collect(const Ref<Node>& node, const QString& name, std::vector<Ref<Node>>& found)
{
    const auto container = node.as<Container>();
    if (!container)
        return;
    const auto& children = container->children();
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        // Leaves out the whole branch, so a visible child of a hidden parent isn't found either.
        if (!(*child)->visible())
            continue;
        if ((*child)->name() == name || className(**child) == name || (*child)->type().simpleName() == name)
            found.push_back(*child);
        else
            collect(*child, name, found);
    }
}

void sortForReading(std::vector<Ref<Node>>& nodes)
{
    // Rounds to whole pixels, so that a fraction doesn't decide the row: nodes at (200, 10.3) and
    // (50, 9.8) both count as y = 10, and the second comes first. Nodes at the same place stay in
    // the order found, topmost first.
    std::ranges::stable_sort(nodes, {}, [](const Ref<Node>& node) {
        const QPoint place = node->toGlobal({}).toPoint();
        return std::pair(place.y(), place.x());
    });
}

// Uses up one part of the path with each call and tries each match until one leads to the end. So
// a "Row" on top that has no "shop" in it doesn't hide a lower one that has.
Ref<Node> searchBelow(const Ref<Node>& node, const QStringList& parts)
{
    if (parts.isEmpty())
        return node;
    static const QRegularExpression numbered(R"(^(.+)\[(\d+)\]$)");
    const auto number = numbered.match(parts.first());
    std::vector<Ref<Node>> found;
    collect(node, number.hasMatch() ? number.captured(1) : parts.first(), found);
    if (number.hasMatch()) {
        const size_t wanted = number.captured(2).toUInt();
        if (wanted >= found.size())
            return {};
        sortForReading(found);
        // A number settles the choice: if the rest of the path isn't below this node, no other
        // match is tried.
        found = { found[wanted] };
    }
    for (const auto& match : found)
        if (const auto end = searchBelow(match, parts.mid(1)))
            return end;
    return {};
}

/// What a field of either tree says, in one line.
QString textOf(const Ref<Node>& node)
{
    constexpr int SHOWN = 80;
    const auto field = node.as<TextField>();
    const auto gpuField = node.as<gpu::TextField>();
    const QString text = (field ? field->text() : gpuField ? gpuField->text() : QString()).simplified();
    return text.isEmpty() ? text : " \"" + (text.size() > SHOWN ? text.left(SHOWN) + "..." : text) + '"';
}

void write(const Ref<Node>& node, int depth, QString& text)
{
    if (!node->visible())
        return;
    // The upright box around the node in global coordinates; for a rotated node it is larger than
    // the node itself.
    const QRectF box = node->globalTransform().mapRect(node->bounds());
    text += QString(2 * depth, ' ') + node->name() + " : " + className(*node) + textOf(node)
        + QString(" (%1, %2, %3 x %4)\n")
              .arg(box.x(), 0, 'f', 0)
              .arg(box.y(), 0, 'f', 0)
              .arg(box.width(), 0, 'f', 0)
              .arg(box.height(), 0, 'f', 0);
    const auto container = node.as<Container>();
    if (!container)
        return;
    constexpr int SHOWN = 50; // the grounds of a club have thousands
    for (int i = 0; i < std::min(container->size(), SHOWN); ++i)
        write(container->childAt(i), depth + 1, text);
    if (container->size() > SHOWN)
        text += QString(2 * depth + 2, ' ') + QString("and %1 more\n").arg(container->size() - SHOWN);
}

/// What follows the word of a step.
struct Words {
    explicit Words(const QString& step)
        : list(step.split(' ', Qt::SkipEmptyParts))
    {
    }
    // Tells coordinates from a path by the first character: "tap 100 200" means a place, "tap
    // Hud/shop" a node. A path that begins with a digit or a minus would therefore be read as
    // numbers.
    bool beginWithNumber() const
    {
        return !list.isEmpty() && (list.first()[0].isDigit() || list.first()[0] == '-');
    }
    // A word that is absent or isn't a number counts as 0.
    double number(int i) const { return list.value(i).toDouble(); }
    QPointF point(int i) const { return { number(i), number(i + 1) }; }

    const QStringList list;
};

/// What lies on top first.
std::vector<Ref<Container>> treesOf(Application& application)
{
    std::vector trees { Ref<Container>(&application.stage()) };
    if (const auto gpu = gpu::Layer::current())
        trees.emplace_back(&gpu->stage());
    return trees;
}

// A node counts as within itself. The walk up ends at `whole` or, beyond the root, at null.
bool isWithin(Ref<Node> node, const Ref<Node>& whole)
{
    while (node && node != whole)
        node = node->parent();
    return bool(node);
}

/// Whether a finger there meets the node or the button that it is part of, not what the stage shows over it,
/// nor a button that is switched off.
bool isReached(const Ref<Node>& stage, const Ref<Node>& node, QPointF position)
{
    const auto hit = stage->hitTest(position);
    // Nothing on the stage covers this point. That leaves a node of the stage itself unreached,
    // but a node of the GPU's tree open to the finger.
    if (!hit || hit == stage)
        return !isWithin(node, stage); // but in the tree below it
    if (const auto clip = hit.as<Clip>(); clip && clip->currentLabel().contains("_inactive"))
        return false;
    // Either the finger meets something inside the node, or the node is part of a button that
    // takes the press for it. A node of the GPU's tree fails both tests, since what was hit
    // belongs to the stage.
    return isWithin(hit, node) || (isWithin(node, hit) && hit->buttonMode());
}

} // namespace

Ref<Node> findShown(Application& application, const QString& path)
{
    for (const auto& tree : treesOf(application))
        if (const auto found = searchBelow(tree, path.split('/')))
            return found;
    return {};
}

Driver::Driver(Application& application, QSizeF stageSize)
    : m_application(application)
{
    // Has to come before the first `wait`, which advances the clock itself.
    Clock::get().stepByHand();
    application.stage().resize(stageSize);

    addStep("tap", [this](const QString& step) {
        const Words to(step);
        // With a path, the step waits until the node can be tapped; with coordinates, it taps at
        // once.
        to.beginWithNumber() ? tap(to.point(0)) : tapSoon(step);
    });
    addStep("drag", [this](const QString& step) {
        const Words way(step);
        // Only the first word is the path here, as in "drag Map 0 -50", so it can't contain
        // blanks. `tap` and `wait` take the whole rest of the step as their path.
        way.beginWithNumber() ? drag(way.point(0), way.point(2)) : drag(way.list.value(0), way.point(1));
    });
    addStep("wait", [this](const QString& step) {
        const Words until(step);
        until.beginWithNumber() ? wait(until.number(0)) : void(waitFor(step));
    });
    addStep("wheel", [this](const QString& step) {
        const Words turn(step);
        turnWheel(turn.list.value(0), int(turn.number(1)));
    });
    addStep("pinch", [this](const QString& step) {
        const Words fingers(step);
        pinch(fingers.point(0), fingers.number(2), fingers.number(3));
    });
    addStep("resize", [this](const QString& step) {
        m_application.stage().resize({ Words(step).number(0), Words(step).number(1) });
    });
    addStep("type", [this](const QString& text) { type(text); });
    addStep("key", [this](const QString& code) { pressKey(code.toInt()); });
    addStep("back", [this](const QString&) { pressKey(KeyEvent::BACK); });
    addStep("picture", [this](const QString& file) { savePicture(file); });
    addStep("tree", [this](const QString&) { qInfo().noquote() << tree(); });
}

Ref<Node> Driver::find(const QString& path)
{
    if (const auto found = findShown(m_application, path))
        return found;
    throw Error("there is no \"" + path + "\" on the stage, but:\n" + tree());
}

QPointF Driver::centre(const Ref<Node>& node) { return node->toGlobal(node->bounds().center()); }

void Driver::tap(const QString& path)
{
    // Looks before the press, because the tap may replace the texts that are on the screen now.
    look();
    tap(centre(find(path)));
}

void Driver::tap(QPointF position)
{
    m_application.input().move(position);
    m_application.input().press(position);
    // Time passes while the pointer is down and again after its release, so that what either of
    // them starts can run.
    wait(50);
    m_application.input().release(position);
    wait(50);
}

void Driver::tapSoon(const QString& path)
{
    constexpr double AT_REST = 100; // ms
    QPointF place;
    double since = 0;
    // Holds once the node has been reachable at the same place for 100 ms. If it moves, vanishes
    // or gets covered, the count starts again: a node that comes to rest at 250 ms is ready at 350
    // ms.
    const auto canBeTapped = [&] {
        const auto node = findShown(m_application, path);
        const double now = Clock::get().now();
        if (!node || centre(node) != place || !isReached(&m_application.stage(), node, place)) {
            place = node ? centre(node) : QPointF();
            since = now;
        }
        return now - since >= AT_REST;
    };
    // If the node isn't there at all, this is passed over, and `find` within `tap` throws the
    // error that says so.
    if (!waitUntil(canBeTapped) && has(path))
        throw Error(path + " is switched off, or something lies over it:\n" + tree());
    tap(path);
}

void Driver::drag(const QString& path, QPointF way)
{
    // Taken once, so the way stays the same even if the node follows the pointer.
    const QPointF start = centre(find(path));
    drag(start, start + way);
}

void Driver::drag(QPointF from, QPointF to)
{
    constexpr int STEPS = 10;
    auto& input = m_application.input();
    input.move(from);
    input.press(from);
    for (int i = 1; i <= STEPS; ++i) {
        wait(16);
        // Ten even moves, 16 ms apart: from x = 0 to x = 100 the pointer goes to 10, 20 and so on,
        // and the last move lands exactly on `to`.
        input.move(from + (to - from) * i / STEPS);
    }
    wait(16);
    input.release(to);
    wait(16);
}

void Driver::pinch(QPointF centre, double fromDistance, double toDistance)
{
    constexpr int STEPS = 10;
    auto& input = m_application.input();
    // The fingers lie half the distance to the left and right of the centre. Around x = 300, a
    // pinch from 100 to 200 begins at 250 and 350 and ends at 200 and 400.
    const auto finger
        = [&](int i, double distance) { return centre + QPointF((i == 0 ? -0.5 : 0.5) * distance, 0); };
    for (const int i : { 0, 1 })
        input.press(finger(i, fromDistance), i);
    for (int step = 1; step <= STEPS; ++step) {
        wait(16);
        for (const int i : { 0, 1 })
            input.move(finger(i, fromDistance + (toDistance - fromDistance) * step / STEPS), i);
    }
    for (const int i : { 0, 1 })
        input.release(finger(i, toDistance), i);
    wait(16);
}

void Driver::turnWheel(const QString& path, int notches)
{
    m_application.input().turnWheel(centre(find(path)), notches);
    wait(16);
}

void Driver::type(const QString& text)
{
    for (const QChar character : text) {
        // Every character has the same key code, so listeners can tell them apart only by the
        // character code. The text itself comes from `Input::type`, which is called even if a
        // listener keeps the key press.
        m_application.pressKey(KeyEvent::PUNCTUATION, character.unicode());
        m_application.input().type(character);
        m_application.releaseKey(KeyEvent::PUNCTUATION, character.unicode());
    }
    wait(16);
}

void Driver::pressKey(int keyCode, int characterCode)
{
    m_application.pressKey(keyCode, characterCode);
    m_application.releaseKey(keyCode, characterCode);
    wait(16);
}

void Driver::wait(double milliseconds)
{
    for (double passed = 0; passed < milliseconds; passed += STEP) {
        background::receive(int(STEP)); // time doesn't run ahead of answers
        // The last step is cut to what is left: `wait(16)` advances by 10 and then by 6.
        Clock::get().advance(std::min(STEP, milliseconds - passed));
    }
}

bool Driver::waitUntil(const std::function<bool()>& condition, double milliseconds)
{
    // Only mistakes made from here on end the wait; earlier ones don't count.
    const int mistakes = mistakeCount();
    // The condition is tested before the limit, so one that already holds costs no time, and one
    // that comes true with the last step still counts. Time that `meanwhile` itself lets pass
    // isn't added to `passed`.
    for (double passed = 0; !condition(); passed += STEP) {
        if (passed >= milliseconds || mistakeCount() > mistakes)
            return false;
        wait(STEP);
        meanwhile();
    }
    return true;
}

Ref<Node> Driver::waitFor(const QString& path, double milliseconds)
{
    // The result can be ignored: `find` either returns the node or throws with the tree as it is
    // now.
    waitUntil([&] { return has(path); }, milliseconds);
    return find(path);
}

QImage Driver::picture()
{
    const Stage& stage = m_application.stage();
    return paintToImage(
        stage, { int(stage.stageWidth()), int(stage.stageHeight()) }, m_application.background);
}

void Driver::savePicture(const QString& file)
{
    look();
    if (!picture().save(file))
        throw Error("the picture can't be written to " + file);
}

void Driver::look()
{
    for (const auto& tree : treesOf(m_application))
        for (const QString& misfit : textsThatDontFit(*tree))
            if (!m_misfits.contains(misfit)) {
                m_misfits.insert(misfit);
                reportMistake(misfit);
            }
}

QString Driver::tree()
{
    QString text;
    for (const auto& tree : treesOf(m_application))
        write(tree, 0, text);
    return text;
}

void Driver::follow(const QString& steps)
{
    // A semicolon in quotes belongs to the step.
    static const QRegularExpression separateSteps(R"((?:"(?:\\.|[^"\\\n])*"|[^;\n])+)");
    for (auto found = separateSteps.globalMatch(steps); found.hasNext();) {
        const auto match = found.next();
        const QString line = match.captured().trimmed();
        const QString verb = line.section(' ', 0, 0);
        const QString rest = line.section(' ', 1).trimmed();
        // A `#` takes out only its own step; what follows a semicolon on the same line is still
        // done.
        if (verb.isEmpty() || verb.startsWith('#'))
            continue;
        const auto step = m_steps.find(verb);
        // Thrown outside the `try`, so this error names the step but not its line.
        if (step == m_steps.end())
            throw ArgumentError("unknown step: " + line);
        try {
            meanwhile();
            (*step)(rest);
        } catch (const Error& error) {
            const auto number = steps.left(match.capturedStart()).count('\n') + 1;
            throw Error(QString("line %1, \"%2\": %3").arg(number).arg(line, error.message()));
        }
    }
}
