/*
 * Turns a node's place into matrices for painting, bounds and hit tests, and passes word of
 * changes up the tree. Painting joins the parent's matrix and alpha with the node's own, while a
 * hit test takes the point back through the inverse. A new place ends in `placed`, which starts
 * counting at the parent; new content goes through `changed`, which starts at the node itself.
 */
#include "runtime/display/Node.h"

#include "runtime/display/Container.h"
#include "runtime/display/Effects.h"
#include "runtime/display/Stage.h"
#include "runtime/time/Clock.h"

#include <QPainter>

Node::Node()
{
    static uint64_t made = 0;
    m_name = "instance" + QString::number(++made);
}

Node::~Node() = default;

void Node::describe(Description& d)
{
    d.property("x", &Node::x, &Node::setX);
    d.property("y", &Node::y, &Node::setY);
    d.property("scaleX", &Node::scaleX, &Node::setScaleX);
    d.property("scaleY", &Node::scaleY, &Node::setScaleY);
    d.property("rotation", &Node::rotation, &Node::setRotation);
    d.property("width", &Node::width, &Node::setWidth);
    d.property("height", &Node::height, &Node::setHeight);
    d.property("alpha", &Node::alpha, &Node::setAlpha);
    d.property("visible", &Node::visible, &Node::setVisible);
    d.property("name", &Node::name, &Node::setName);
}

QTransform Node::transform() const
{
    // The shift puts the pivot at (x, y): with x 100, pivot 10 and scale 2 it is 80, and the point
    // 10 lands on 10 * 2 + 80 = 100.
    if (m_rotation == 0 && m_skew == 0)
        return { m_scaleX, 0, 0, m_scaleY, m_x - m_pivotX * m_scaleX, m_y - m_pivotY * m_scaleY };
    const double a = std::cos(m_rotation) * m_scaleX;
    const double b = std::sin(m_rotation) * m_scaleX;
    const double c = -std::sin(m_rotation + m_skew) * m_scaleY;
    const double d = std::cos(m_rotation + m_skew) * m_scaleY;
    return { a, b, c, d, m_x - m_pivotX * a - m_pivotY * c, m_y - m_pivotX * b - m_pivotY * d };
}

void Node::setTransform(const QTransform& t)
{
    m_pivotX = m_pivotY = 0;
    m_x = t.dx();
    m_y = t.dy();
    m_scaleX = std::hypot(t.m11(), t.m12());
    m_rotation = std::atan2(t.m12(), t.m11());
    m_scaleY = std::hypot(t.m21(), t.m22());
    m_skew = std::atan2(-t.m21(), t.m22()) - m_rotation;
    // For the matrix 1, 0, 0, -1 the lines above give scaleY 1 and a skew of half a turn; this
    // makes it scaleY -1 and skew 0.
    if (t.determinant() < 0) { // a mirrored y axis reads better as a negative scale than as a half turn
        m_scaleY = -m_scaleY;
        m_skew = std::atan2(t.m21(), -t.m22()) - m_rotation;
    }
    // `transform` compares with exactly 0, so a rounding remainder would cost it the short way.
    if (std::abs(m_skew) < 1e-12)
        m_skew = 0;
    placed(isSeen());
}

double Node::width() const { return shownBounds(transform()).width(); }
double Node::height() const { return shownBounds(transform()).height(); }

void Node::setWidth(double width)
{
    // The size at scale 1 gives the new scale directly, even when the present scale is 0: 50 wide,
    // set to 100, gives 2. A turned node is rescaled by the ratio to its present width, and left
    // alone if that is 0.
    const double plain = shownBounds({}).width();
    if (plain > 0 && m_rotation == 0)
        setScaleX(width / plain);
    else if (const double present = this->width(); present > 0)
        setScaleX(m_scaleX * width / present);
}

void Node::setHeight(double height)
{
    const double plain = shownBounds({}).height();
    if (plain > 0 && m_rotation == 0)
        setScaleY(height / plain);
    else if (const double present = this->height(); present > 0)
        setScaleY(m_scaleY * height / present);
}

Ref<Container> Node::parent() const { return Ref<Container>(m_parent); }

Ref<Stage> Node::stage() const { return m_parent ? m_parent->stage() : Ref<Stage>(); }

void Node::removeFromParent()
{
    if (m_parent)
        m_parent->remove(this);
}

void Node::dispose()
{
    removeAllListeners();
    setFilters({});
}

QTransform Node::globalTransform() const
{
    QTransform global = toParent();
    // QTransform applies the left factor first, so the node's own place must come first and the
    // outermost last.
    for (const Node* ancestor = m_parent; ancestor; ancestor = ancestor->m_parent)
        global *= ancestor->toParent();
    return global;
}

QRectF Node::bounds(const Node* space) const
{
    return shownBounds(
        !space || space == this ? QTransform() : globalTransform() * space->globalTransform().inverted());
}

QRectF Node::contentBounds(const QTransform& ofContent) const { return ofContent.mapRect(ownBounds()); }

void Node::paint(QPainter& painter, const QTransform& parentTransform, double parentAlpha) const
{
    const double alpha = parentAlpha * m_alpha;
    if (!m_visible || alpha <= 0)
        return;
    if (m_effects) [[unlikely]]
        paintEffects(painter, toParent() * parentTransform, alpha);
    else
        drawContent(painter, transform() * parentTransform, alpha);
}

void Node::drawContent(QPainter& painter, const QTransform& global, double alpha) const
{
    painter.setWorldTransform(global);
    painter.setOpacity(alpha);
    drawSelf(painter);
}

Ref<Node> Node::hitTest(QPointF inParent)
{
    const QTransform own = toParent();
    // A node scaled to 0 has no inverse and can't be hit. Alpha isn't asked: a fully transparent
    // node can still take the pointer.
    if (!m_visible || !own.isInvertible())
        return {};
    const QPointF point = own.inverted().map(inParent);
    return !m_effects || letsThrough(point) ? hitContent(point) : Ref<Node>();
}

Ref<Node> Node::hitContent(QPointF point)
{
    return m_pointerEnabled && hitsSelf(point) ? Ref<Node>(this) : Ref<Node>();
}

void Node::tellAncestry(bool isSeen)
{
    for (Node* node = this; node; node = node->m_parent) {
        ++node->m_revision;
        node->m_look += isSeen;
        if (node->m_effects) [[unlikely]]
            node->tellMasked();
        // Cleared only after this node has counted: a hidden node's own look follows its content,
        // but the looks above it stay the same.
        isSeen = isSeen && node->isSeen();
    }
}

void Node::setVisible(bool visible)
{
    if (visible == m_visible)
        return;
    place(m_visible, visible);
    if (m_parent)
        m_parent->childShown(*this);
}

// `place` passes whether the node was seen before or after the change, so hiding it counts in the
// parent's look, but moving a hidden node doesn't.
void Node::placed(bool isSeen)
{
    if (m_effects)
        tellMasked();
    if (m_parent)
        m_parent->tellAncestry(isSeen);
    else
        ++m_revision, ++m_look; // nobody else would count it
}

Ref<EventDispatcher> Node::eventParent() const { return Ref<EventDispatcher>(m_parent); }

void Node::tellStageChange(const QString& eventType) { dispatch(eventType); }

void Node::listenerAdded(const QString& type)
{
    if (type == ENTER_FRAME)
        Clock::get().onFrame(this, &Node::tellFrame);
}

// The node signs off here, on the first frame that finds no listener. On a stage that stands still
// it stays signed on, so the events go on once the stage runs again.
void Node::tellFrame()
{
    if (!hasListener(ENTER_FRAME))
        Clock::get().offFrame(this, &Node::tellFrame);
    else if (const auto shown = stage(); !shown || shown->isRunning())
        dispatch(ENTER_FRAME);
}
