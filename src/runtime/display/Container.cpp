/*
 * Keeps an ordered list of children and passes painting, pointer tests, measuring and stage
 * changes down to them. `insert` and `arrange` put the list and the parents in order before they
 * tell the newcomers; `remove` tells first and takes the child out afterwards. Listeners may
 * change the tree meanwhile, so parents are checked again after events and lists are copied before
 * loops that call out. Changes to the list go through `childrenChanged`, which also discards the
 * remembered places of visible children.
 */
#include "runtime/display/Container.h"

#include "runtime/core/Sort.h"
#include "runtime/display/Stage.h"
#include "runtime/time/Clock.h"

#include <QPainter>
#include <QScopeGuard>
#include <QStringList>

namespace {

/// Of so many children, as long lists have them, most are hidden: those aren't asked at each painting.
constexpr int MANY = 100;

} // namespace

Container::~Container()
{
    // Others may hold a child and keep it alive longer than its parent.
    for (const auto& child : m_children)
        child->m_parent = nullptr;
}

void Container::insert(const Ref<Node>& child, int index)
{
    // Begins with this container itself. A ring of parents would make the walks up and down the
    // tree endless.
    for (const Node* ancestor = this; ancestor; ancestor = ancestor->parent().get())
        if (child == ancestor)
            throw ArgumentError("\"" + child->name() + "\" can't stand inside itself");
    if (child->m_parent == this) {
        // `add` passes `size()`, but once the child is taken out the last place is one less: of
        // three children, 3 becomes 2. It never leaves, so no events are sent.
        setIndex(child, std::min(index, size() - 1));
        return;
    }
    // Comes before the clamping below, which then goes by the list as it is after the child has
    // left its old parent.
    child->removeFromParent();
    m_children.insert(m_children.begin() + std::clamp(index, 0, size()), child);
    child->m_parent = this;
    childrenChanged();
    welcome(child);
}

void Container::remove(const Ref<Node>& child)
{
    if (child->m_parent != this)
        throw ArgumentError("\"" + child->name() + "\" is no child of \"" + name() + "\"");
    // The argument may be a reference to the list's own entry, as in `removeAll`, and that entry
    // goes away in `release`.
    const Ref<Node> alive = child;
    const auto leave = qScopeGuard([&] { // also if a listener fails
        if (alive->m_parent == this) // a listener may have taken it already
            release(alive);
    });
    // Listeners still find the child in its place; the guard takes it out at the end.
    Event removed(REMOVED, true);
    alive->dispatch(removed);
    if (stage())
        alive->tellStageChange(REMOVED_FROM_STAGE);
}

void Container::release(const Ref<Node>& child)
{
    std::erase(m_children, child);
    child->m_parent = nullptr;
    childrenChanged();
}

void Container::removeAll()
{
    // The guard in `remove` takes a child out even when its listener throws, so the loop gets on.
    // If several fail, the last error is the one thrown.
    std::exception_ptr failure; // of a listener; all children go first
    while (!m_children.empty())
        try {
            remove(m_children.back());
        } catch (...) {
            failure = std::current_exception();
        }
    if (failure)
        std::rethrow_exception(failure);
}

void Container::dispose()
{
    // Disposing a child may change `m_children`, which would break a loop over the list itself.
    const auto children = m_children;
    for (const auto& child : children)
        child->dispose();
    removeAll();
    Node::dispose();
}

Ref<Node> Container::childAt(int index) const
{
    if (index < 0 || index >= size())
        throw ArgumentError(QString("\"%1\" has no child %2").arg(name()).arg(index));
    return m_children[index];
}

int Container::indexOf(const Ref<Node>& child) const
{
    const auto found = std::ranges::find(m_children, child);
    return found == m_children.end() ? -1 : int(found - m_children.begin());
}

void Container::setIndex(const Ref<Node>& child, int index)
{
    const int present = indexOf(child);
    if (present < 0)
        throw ArgumentError("\"" + child->name() + "\" is no child of \"" + name() + "\"");
    const Ref<Node> moved = child;
    m_children.erase(m_children.begin() + present);
    // The index counts without the moved child: in A, B, C, moving A to 1 gives B, A, C.
    m_children.insert(m_children.begin() + std::clamp(index, 0, size()), moved);
    if (indexOf(moved) != present)
        childrenChanged();
}

void Container::arrange(const std::vector<Ref<Node>>& order)
{
    auto arranged = order;
    const auto isHere = [this](const Ref<Node>& child) { return child->m_parent == this; };
    // If all children are named, the slow search is spared. With A, B, C here and an order of C,
    // X, only one is, so A and B are appended: C, X, A, B.
    if (std::ranges::count_if(order, isHere) < size())
        for (const auto& child : m_children)
            if (std::ranges::find(order, child) == order.end())
                arranged.push_back(child);
    if (arranged == m_children)
        return;
    std::vector<Ref<Node>> added;
    for (const auto& child : order) {
        if (child->m_parent == this)
            continue;
        child->removeFromParent();
        child->m_parent = this;
        added.push_back(child);
    }
    m_children = std::move(arranged);
    childrenChanged();
    // Only now, so that listeners see the whole new order and not a half-built one.
    for (const auto& child : added)
        welcome(child);
}

void Container::childrenChanged()
{
    // The remembered places are indexes, which any shift in the list makes wrong.
    m_knowsVisible = false;
    changed();
}

/// A child was shown or hidden.
void Container::childShown(const Node& child)
{
    // The next painting that needs the places will collect them.
    if (!m_knowsVisible)
        return;
    const auto isMeant = [&](const Ref<Node>& other) { return other == &child; };
    if (!child.visible()) {
        std::erase_if(m_visibleChildren, [&](int i) { return isMeant(m_children[i]); });
        return;
    }
    const int place = int(std::ranges::find_if(m_children, isMeant) - m_children.begin());
    // The places stay ascending, since painting follows them from bottom to top: 6 goes into 0, 4,
    // 9 as 0, 4, 6, 9.
    m_visibleChildren.insert(std::ranges::lower_bound(m_visibleChildren, place), place);
}

/// Tells a child that it has come.
void Container::welcome(const Ref<Node>& child)
{
    Event added(Node::ADDED, true);
    child->dispatch(added);
    // A listener of the first event may have taken the child away again.
    if (child->m_parent == this && stage())
        child->tellStageChange(ADDED_TO_STAGE);
}

void Container::swap(const Ref<Node>& a, const Ref<Node>& b)
{
    const int first = indexOf(a);
    const int second = indexOf(b);
    if (first < 0 || second < 0)
        throw ArgumentError("only children of \"" + name() + "\" can change places in it");
    std::swap(m_children[first], m_children[second]);
    childrenChanged();
}

bool Container::contains(const Ref<Node>& node) const
{
    for (const Node* ancestor = node.get(); ancestor; ancestor = ancestor->parent().get())
        if (ancestor == this)
            return true;
    return false;
}

void Container::sort(const std::function<double(const Ref<Node>&, const Ref<Node>&)>& compare)
{
    // Compared afterwards, so that a sort that moves nothing isn't reported as a change.
    const auto before = m_children;
    sortStable(m_children, compare);
    if (before != m_children)
        childrenChanged();
}

Ref<Node> Container::child(const QString& path) const
{
    const qsizetype dot = path.indexOf('.');
    const QStringView name = QStringView(path).left(dot < 0 ? path.size() : dot);
    for (const auto& child : m_children) {
        if (child->name() != name)
            continue;
        if (dot < 0)
            return child;
        // The first child of that name decides: for "bg.header", if the first "bg" is no container
        // or has no "header", a second "bg" isn't tried.
        const auto inner = child.as<Container>();
        return inner ? inner->child(path.mid(dot + 1)) : Ref<Node>();
    }
    return {};
}

QRectF Container::contentBounds(const QTransform& ofContent) const
{
    QRectF all = Node::contentBounds(ofContent);
    for (const auto& child : m_children)
        all |= child->shownBounds(child->toParent() * ofContent);
    return all;
}

void Container::paintPart(const Node& part, QPainter& painter, const QTransform& global, double alpha)
{
    try {
        part.paint(painter, global, alpha);
    } catch (...) {
        Clock::get().after(0, [error = std::current_exception()] { std::rethrow_exception(error); });
    }
}

void Container::drawContent(QPainter& painter, const QTransform& global, double alpha) const
{
    Node::drawContent(painter, global, alpha);
    if (size() <= MANY) {
        for (const auto& child : m_children)
            paintPart(*child, painter, global, alpha);
        return;
    }
    // Built at the first painting after the list changed; from then on `childShown` keeps it up to
    // date.
    if (!m_knowsVisible) {
        m_visibleChildren.clear();
        for (int i = 0; i < size(); ++i)
            if (m_children[i]->visible())
                m_visibleChildren.push_back(i);
        m_knowsVisible = true;
    }
    for (const int i : m_visibleChildren)
        paintPart(*m_children[i], painter, global, alpha);
}

Ref<Node> Container::hitContent(QPointF point)
{
    // With neither the children nor the container open to the pointer, the search below could
    // yield nothing.
    if (!m_pointerChildren && !pointerEnabled())
        return {};
    // From the top down, as the uppermost child takes the pointer. If children can't be targets, a
    // hit on one counts for the container, provided it takes the pointer itself.
    for (auto child = m_children.rbegin(); child != m_children.rend(); ++child)
        if (const auto hit = (*child)->hitTest(point))
            return m_pointerChildren ? hit : pointerEnabled() ? Ref<Node>(this) : Ref<Node>();
    // The container's own content is painted below the children, so it is asked last.
    return Node::hitContent(point);
}

QRectF Container::paintedContent(const QTransform& toDevice) const
{
    QRectF all = Node::contentBounds(toDevice);
    // Unlike `contentBounds`, this leaves out hidden children and masks.
    for (const auto& child : m_children)
        if (child->visible() && !child->isMask())
            all |= child->paintedBounds(child->toParent() * toDevice);
    return all;
}

bool Container::covers(QPointF point) const
{
    const auto childCovers = [&](const Ref<Node>& child) {
        const QTransform own = child->toParent();
        // The point is brought into the child's own coordinates. A child scaled to 0 has no
        // inverse and covers nothing.
        return child->visible() && own.isInvertible() && child->covers(own.inverted().map(point));
    };
    return Node::covers(point) || std::ranges::any_of(m_children, childCovers);
}

void Container::tellStageChange(const QString& eventType)
{
    Node::tellStageChange(eventType);
    const auto children = m_children;
    // Children that left their parent during an earlier one's events are passed over.
    for (const auto& child : children)
        if (child->parent() == this)
            child->tellStageChange(eventType);
}
