/*
 * Plays clips and keeps their children in step with the drawing. Player walks the playing clips
 * once per clock step and calls advance(), which, like the jumps, ends in show() and, if the new
 * frame differs, in setFrame(). That finds or makes the frame's children, merges them with those
 * the program added, removes the ones that leave and sets masks and order. Children are kept by
 * name or by part, so they can return as the same objects. Each remembers the placement last
 * applied, and place() passes on only what differs from it.
 */
#include "runtime/clip/Clip.h"

#include "runtime/clip/Shapes.h"
#include "runtime/text/TextField.h"
#include "runtime/time/Clock.h"

/// Moves the clips that play on by a frame, once a displayed frame. Clips that stand still cost nothing.
class Player {
public:
    // Must run after each change to m_playing or to the symbol, as both decide whether a clip
    // belongs on the list. Looking first keeps a clip from being listed twice and so moving two
    // frames at once.
    static void update(Clip& clip)
    {
        const auto found = std::ranges::find(clips(), &clip);
        const bool isKnown = found != clips().end();
        const bool plays = clip.isPlaying() && clip.totalFrames() > 1;
        if (plays && !isKnown)
            clips().push_back(&clip);
        else if (!plays && isKnown)
            *found = nullptr; // the list may be being walked
    }
    // The list holds plain pointers and keeps no clip alive, so the destructor has to come here
    // before step() meets the dead one.
    static void forget(Clip& clip) { std::ranges::replace(clips(), &clip, nullptr); }

private:
    static std::vector<Clip*>& clips()
    {
        // Never deleted, so that clips destroyed while the program ends can still reach it.
        static auto& playing = *new std::vector<Clip*>;
        static const bool started = [] {
            Clock::get().onStep(Clock::Step::Clips, [] { step(); });
            return true;
        }();
        return static_cast<void>(started), playing;
    }

    static void step()
    {
        const size_t count = clips().size(); // one that starts meanwhile moves with the next frame
        // Goes by index because advance() can start other clips, and a push_back may move the
        // whole list. The Ref keeps the clip alive while its own frame changes.
        for (size_t i = 0; i < count; ++i)
            if (const Ref<Clip> clip(clips()[i]); clip)
                clip->advance();
        std::erase(clips(), nullptr);
    }
};

namespace {

using Nodes = std::vector<Ref<Node>>;

bool has(const Nodes& nodes, const Ref<Node>& node) { return std::ranges::find(nodes, node) != nodes.end(); }

// The result has the order of the first list; mergeChildren() relies on that.
Nodes common(const Nodes& nodes, const Nodes& others)
{
    Nodes both;
    std::ranges::copy_if(
        nodes, std::back_inserter(both), [&](const Ref<Node>& node) { return has(others, node); });
    return both;
}

/// Puts those nodes into the given order; all others stay where they are.
void reorder(Nodes& nodes, const Nodes& order)
{
    // For example, [A, x, B] with the order [B, A] becomes [B, x, A].
    auto next = order.begin();
    for (Ref<Node>& node : nodes)
        if (has(order, node))
            node = *next++;
}

/// The children of a clip after a change of frame. What the program added or moved keeps its place among the
/// drawn ones, as long as the drawing doesn't say otherwise.
Nodes mergeChildren(Nodes present, const Nodes& drawnBefore, Nodes drawn)
{
    const Nodes kept = common(drawn, present);
    // If the children that stay are drawn in the same order as before, the program's order holds;
    // otherwise the new drawing's does. Either way both lists then agree on their order, without
    // which the inner loop below would run past the end of drawn.
    if (common(drawnBefore, kept) == kept)
        reorder(drawn, common(present, kept));
    else
        reorder(present, kept);

    Nodes merged;
    size_t above = 0; // the place above the topmost drawn one so far
    auto next = drawn.begin();
    const auto put = [&](size_t place) {
        merged.insert(merged.begin() + place, *next++);
        above = place + 1;
    };
    // Say A and B were drawn, the program put x between them, and the new frame draws A, C, B. A
    // goes in, x follows, then B makes C go in first, right above A: the result is A, C, x, B.
    for (const Ref<Node>& node : present) {
        if (has(kept, node)) {
            while (*next != node)
                put(above > 0 ? above : merged.size());
            put(merged.size());
        } else if (!has(drawnBefore, node))
            merged.push_back(node);
        else if (next != drawn.end() && !has(kept, *next))
            put(merged.size()); // takes the place of one that leaves
    }
    // What remains goes right above the topmost drawn child, below what the program laid on top;
    // with none drawn yet it goes to the bottom.
    while (next != drawn.end())
        put(above);
    return merged;
}

/// Moves a node as far as the drawing moves it. What the program has changed beyond that stays.
void moveAsDrawn(Node& node, const QTransform& before, const QTransform& now)
{
    const bool isTurned = before.m11() != now.m11() || before.m12() != now.m12() || before.m21() != now.m21()
        || before.m22() != now.m22();
    // Each axis goes by itself. If the drawing has x at 10 on both frames and the program moved
    // the node to 50, it stays at 50; once the drawing says 20, it goes to 20.
    const double x = before.dx() == now.dx() ? node.x() : now.dx();
    const double y = before.dy() == now.dy() ? node.y() : now.dy();
    if (isTurned)
        node.setTransform({ now.m11(), now.m12(), now.m21(), now.m22(), x, y });
    else
        node.setPosition(x, y);
}

// The drawn text is set only here. On later frames place() follows format and shadow but not the
// text, so what the program wrote stays.
Ref<TextField> makeTextField(const TextLook& look)
{
    const auto field = make<TextField>();
    field->setWordWrap(look.wraps);
    field->setMultiline(look.wraps);
    if (look.isFitted)
        field->setFitted(true);
    if (look.isInput)
        field->setInput(true);
    field->setDefaultFormat(look.format);
    field->setText(look.text);
    return field;
}

const Ref<Symbol>& emptySymbol()
{
    static const auto& symbol = *new Ref<Symbol>(make<Symbol>());
    return symbol;
}

} // namespace

Clip::Clip()
    : Clip(emptySymbol())
{
}

Clip::Clip(const Ref<Symbol>& symbol)
    : m_symbol(symbol)
    , m_playing(!symbol->standsStill)
{
    // Not by way of show(), which would compare frame 1 with itself and could leave the children
    // unmade.
    setFrame(symbol, 1);
    Player::update(*this);
}

Clip::~Clip() { Player::forget(*this); }

QString Clip::currentLabel() const
{
    QString last;
    // The last match wins, so labels have to be sorted by frame: with labels at 1, 10 and 20,
    // frame 12 gives the one at 10.
    for (const auto& label : labels())
        if (label.frame <= m_frame)
            last = label.name;
    return last;
}

bool Clip::hasLabel(const QString& label) const
{
    return std::ranges::any_of(labels(), [&](const Symbol::Label& known) { return known.name == label; });
}

int Clip::frameOf(const QString& label) const
{
    for (const auto& known : labels())
        if (known.name == label)
            return known.frame;
    throw ClipError("clip " + m_symbol->place + " has no frame labelled \"" + label + "\"");
}

void Clip::play()
{
    m_playing = true;
    Player::update(*this);
}

void Clip::stop()
{
    m_playing = false;
    Player::update(*this);
}

void Clip::goToAndStop(int frame)
{
    // Stops first, so that setFrame() already drops shapes no longer shown, and a listener that
    // calls play() during the change has the last word.
    stop();
    show(frame);
}

void Clip::goToAndPlay(int frame)
{
    play();
    show(frame);
}

// The label is looked up before anything else happens, so an unknown one throws and leaves the
// clip as it was.
void Clip::goToAndStop(const QString& label) { goToAndStop(frameOf(label)); }
void Clip::goToAndPlay(const QString& label) { goToAndPlay(frameOf(label)); }

void Clip::advance() { show(m_frame == totalFrames() ? 1 : m_frame + 1); }

void Clip::show(int frame)
{
    const int next = std::clamp(frame, 1, totalFrames());
    if (m_symbol->isSame(m_frame, next))
        m_frame = next;
    else
        setFrame(m_symbol, next);
}

void Clip::setFrame(const Ref<Symbol>& symbol, int frame)
{
    const Ref<Clip> alive(this);
    // Removing a child can run listeners that jump again. The inner call then completes its own
    // frame, and the outer one sees the changed count and gives up.
    const int jump = ++m_jumps;
    // Has to come while m_shown still tells of the old frame; compared with the new one, children
    // that merely aren't drawn would count as taken.
    noticeTaken();
    // The keys are addresses of the old symbol's parts and mean nothing in another. Named children
    // stay.
    if (symbol != m_symbol)
        m_unnamed.clear();
    m_symbol = symbol;
    m_frame = frame;

    const Nodes drawn = drawnChildren();
    const Nodes order = mergeChildren(children(), m_shown, drawn);
    const Nodes before = m_shown;
    for (const Ref<Node>& node : before) {
        if (has(drawn, node))
            continue;
        // Struck off before it is removed: if a listener jumps meanwhile, noticeTaken() would
        // otherwise think that the program took this child out.
        std::erase(m_shown, node);
        if (node->parent() == this)
            remove(node);
        if (jump != m_jumps)
            return; // a listener has asked for another frame
    }
    m_shown = drawn;
    setMasks();
    arrange(order);
    if (!m_playing) // shapes are soon made again, and an emblem has many frames that aren't seen twice
        std::erase_if(m_unnamed, [&](const auto& entry) {
            const auto& [part, child] = entry;
            // Shapes that were taken out are kept, since a new one would know nothing of it and
            // appear again.
            return part->drawing && !child.isTaken && !has(m_shown, child.node);
        });
}

/// Children that the program took out of the frame stay out until it puts them back.
void Clip::noticeTaken()
{
    // A child that is neither in the clip nor on the old frame keeps its mark: its absence says
    // nothing about the program.
    const auto notice = [this](Child& child) {
        if (child.node->parent() == this)
            child.isTaken = false;
        else if (has(m_shown, child.node))
            child.isTaken = true;
    };
    for (auto& [name, child] : m_named)
        notice(child);
    for (auto& [part, child] : m_unnamed)
        notice(child);
}

/// What the present frame has, in the order in which it is drawn, each placed as drawn.
Clip::Nodes Clip::drawnChildren()
{
    Nodes drawn;
    for (const Symbol::Part& part : m_symbol->parts) {
        if (m_frame < part.firstFrame || m_frame > part.lastFrame)
            continue;
        Child& child = childOf(part);
        const Ref<Container> parent = child.node->parent();
        // A child that now lives in another container is left there and isn't placed. Its last
        // placement stays on record, so the difference is caught up when it returns.
        if (child.isTaken || (parent && parent != this))
            continue;
        place(child, part);
        drawn.push_back(child.node);
    }
    return drawn;
}

Clip::Child& Clip::childOf(const Symbol::Part& part)
{
    Child& child = part.name.isNull() ? m_unnamed[&part] : m_named[part.name];
    if (child.node)
        return child;
    if (part.drawing)
        child.node = make<Shapes>(part.drawing);
    else if (part.text)
        child.node = makeTextField(*part.text);
    else {
        const auto clip = make<Clip>(part.symbol);
        clip->m_isDrawn = true;
        if (part.startFrame)
            clip->goToAndStop(part.startFrame);
        child.node = clip;
    }
    // Calls the base version, because Clip::setName() refuses a new name once m_isDrawn is set.
    if (!part.name.isNull())
        child.node->Node::setName(part.name);
    child.node->setVisible(!part.startsHidden);
    return child;
}

/// Where a part stands in this clip as large as it is now.
Clip::Placement Clip::placementOf(const Symbol::Part& part) const
{
    QTransform transform = part.transform;
    if (!part.box && m_stretch.isPlain())
        return { transform, part.alpha };
    if (!part.box) {
        const QPointF place = part.symbol->liesInPlace ? part.symbol->box().center()
                                                       : QPointF(transform.dx(), transform.dy());
        // Without a box the part keeps its size and only follows its reference point: if the
        // stretch maps (90, 10) to (190, 10), it moves by 100 to the right.
        const QPointF shift = m_stretch.map(place) - place;
        return { transform * QTransform::fromTranslate(shift.x(), shift.y()), part.alpha };
    }
    QRectF box = *part.box;
    if (!m_stretch.isPlain()) {
        const QRectF before = transform.mapRect(box);
        const QRectF now = m_stretch.map(before);
        transform *= QTransform::fromTranslate(now.x() - before.x(), now.y() - before.y());
        // The box is in the part's own units, so it grows by the ratio seen in the clip: from 50
        // to 100 there doubles it. The lower limit avoids a division by zero.
        box.setWidth(box.width() * now.width() / std::max(before.width(), 1e-9));
        box.setHeight(box.height() * now.height() / std::max(before.height(), 1e-9));
    }
    const auto at = [&](double x, double y) { return QTransform::fromTranslate(x, y) * transform; };
    if (part.text)
        return { at(box.x(), box.y()), part.alpha, box.size() };

    // A view box lies where the `<use>` says, else the clip's origin does.
    const QRectF drawn = part.symbol->box();
    if (part.symbol->slices) {
        const QRectF stretched = Stretch::to(box.size(), drawn, *part.symbol->slices).stretched;
        const QPointF origin = part.symbol->viewBox ? box.topLeft() - stretched.topLeft() : box.topLeft();
        return { at(origin.x(), origin.y()), part.alpha, box.size() };
    }
    const double scaleX = drawn.width() > 0 ? box.width() / drawn.width() : 1;
    const double scaleY = drawn.height() > 0 ? box.height() / drawn.height() : 1;
    // With a box 200 wide and a view box 100 wide from x = 10, the scale is 2 and the corner lands
    // at 20; taking that off puts it on the box's corner. An empty drawing keeps the scale 1.
    const QPointF corner = part.symbol->viewBox ? QPointF(drawn.x() * scaleX, drawn.y() * scaleY) : QPointF();
    return { QTransform::fromScale(scaleX, scaleY) * at(box.x() - corner.x(), box.y() - corner.y()),
        part.alpha };
}

/// Applies what the drawing says now and didn't say before.
void Clip::place(Child& child, const Symbol::Part& part)
{
    Node& node = *child.node;
    if (part.drawing) {
        static_cast<Shapes&>(node).setStretch(m_stretch);
        return;
    }
    const Placement now = placementOf(part);
    // A new child starts from a default placement, so its first comparison applies whatever
    // differs from that.
    const Placement before = std::exchange(child.drawn, now);
    if (now.transform != before.transform)
        moveAsDrawn(node, before.transform, now.transform);
    if (now.alpha != before.alpha)
        node.setAlpha(now.alpha);
    if (part.text) {
        auto& field = static_cast<TextField&>(node);
        // The box is unscaled and setWidth() counts the scale in: 100 at a scale of 2 asks for
        // 200. Hence this comes after the transform is set.
        if (now.size.width() != before.size.width())
            field.setWidth(now.size.width() * std::abs(field.scaleX()));
        if (now.size.height() != before.size.height())
            field.setHeight(now.size.height() * std::abs(field.scaleY()));
        const TextLook look = std::exchange(child.look, *part.text);
        if (look.format != part.text->format) {
            field.setDefaultFormat(part.text->format);
            field.setTextFormat(part.text->format);
        }
        if (look != *part.text)
            field.setShadow(part.text->shadowColor, part.text->shadowDistance);
        return;
    }
    auto& clip = static_cast<Clip&>(node);
    // Goes before resize(), which reads the slices of the new symbol, while become() clears the
    // old stretch.
    if (clip.m_symbol != part.symbol)
        clip.become(part.symbol);
    if (now.size != before.size)
        clip.resize(now.size);
}

/// On another frame the same child can be drawn otherwise: it stays the same object, and so do its named
/// children.
void Clip::become(const Ref<Symbol>& symbol)
{
    m_stretch = {};
    // From frame 12 into a symbol with 5 frames the clip goes to frame 5.
    setFrame(symbol, std::min(m_frame, symbol->frameCount));
    Player::update(*this);
}

void Clip::resize(QSizeF size)
{
    if (!m_symbol->slices)
        return;
    m_stretch = Stretch::to(size, m_symbol->box(), *m_symbol->slices);
    // Parts of other frames get the new stretch when drawnChildren() places them.
    for (const Symbol::Part& part : m_symbol->parts)
        if (m_frame >= part.firstFrame && m_frame <= part.lastFrame)
            place(childOf(part), part);
}

void Clip::write(const QString& path, const QString& text) const { need<TextField>(path)->setText(text); }

void Clip::setWidth(double width)
{
    // Turned clips are scaled because their outer width doesn't run along the box; a scale of 0
    // would divide by zero below.
    if (!m_symbol->slices || scaleX() == 0 || rotation() != 0)
        return Container::setWidth(width);
    // Strokes and children can reach beyond the box that is stretched, so it takes a few steps.
    for (int step = 0; step < 8 && std::abs(width - this->width()) > 1e-6; ++step) {
        // With a box of 100 and strokes that add 10, a wanted 150 is 40 short, so the box becomes
        // 140.
        const double change = (width - this->width()) / std::abs(scaleX());
        resize({ std::max(0.0, boxSize().width() + change), boxSize().height() });
    }
}

void Clip::setHeight(double height)
{
    if (!m_symbol->slices || scaleY() == 0 || rotation() != 0)
        return Container::setHeight(height);
    for (int step = 0; step < 8 && std::abs(height - this->height()) > 1e-6; ++step) {
        const double change = (height - this->height()) / std::abs(scaleY());
        resize({ boxSize().width(), std::max(0.0, boxSize().height() + change) });
    }
}

QSizeF Clip::boxSize() const { return (m_stretch.isPlain() ? m_symbol->box() : m_stretch.stretched).size(); }

void Clip::setName(const QString& name)
{
    if (m_isDrawn && name != this->name())
        throw ClipError("\"" + this->name() + "\" was named in its drawing and can't be renamed");
    Container::setName(name);
}

void Clip::setMasks()
{
    std::vector<std::pair<Ref<Node>, Ref<Node>>> masks;
    for (const Symbol::Part& part : m_symbol->parts)
        if (m_frame >= part.firstFrame && m_frame <= part.lastFrame)
            for (const QString& name : part.maskOf)
                if (const auto seen = m_named.find(name); seen != m_named.end())
                    masks.emplace_back(seen->second.node, m_named[part.name].node);
    // Old masks go first: a child that only changes its window is in both loops and must end with
    // the new one.
    for (const auto& [seen, window] : m_masks)
        if (std::ranges::find(masks, std::pair(seen, window)) == masks.end())
            seen->setMask(nullptr);
    for (const auto& [seen, window] : masks)
        if (std::ranges::find(m_masks, std::pair(seen, window)) == m_masks.end())
            seen->setMask(window);
    m_masks = std::move(masks);
}

void Clip::throwNoChild(const QString& path, const Ref<Node>& found, const std::type_info& type) const
{
    const QString clip = "clip " + (m_symbol->place.isNull() ? '"' + name() + '"' : m_symbol->place);
    if (found)
        throw ClipError(clip + ": child \"" + path + "\" is no " + readableName(type));
    throw ClipError(clip + " has no child \"" + path + '"');
}
