/*
 * Listens for resizes and for nodes being added or removed only while the node is on the stage,
 * and answers each with a layout. The constructor calls begin itself when the node is there
 * already, so the first layout doesn't wait for an event.
 */
#include "common/ui/layout/StageResizeUtil.h"

#include <QScopedValueRollback>

StageResizeUtil::StageResizeUtil(const Ref<Node>& displayObject, const Layout& layout)
    : m_displayObject(displayObject)
    , m_layout(layout)
{
    displayObject->on(Node::ADDED_TO_STAGE, this, &StageResizeUtil::begin);
    displayObject->on(Node::REMOVED_FROM_STAGE, this, &StageResizeUtil::end);
    if (displayObject->stage())
        begin();
}

void StageResizeUtil::begin()
{
    m_displayObject->stage()->on(Stage::RESIZE, this, &StageResizeUtil::callLayout);
    m_displayObject->on(Node::ADDED, this, &StageResizeUtil::callLayout);
    m_displayObject->on(Node::REMOVED, this, &StageResizeUtil::callLayout);
    callLayout();
}

void StageResizeUtil::end()
{
    m_displayObject->stage()->off(Stage::RESIZE, this, &StageResizeUtil::callLayout);
    m_displayObject->off(Node::ADDED, this, &StageResizeUtil::callLayout);
    m_displayObject->off(Node::REMOVED, this, &StageResizeUtil::callLayout);
}

void StageResizeUtil::callLayout()
{
    // Only a weak reference is kept, so this object doesn't keep the node alive; the lock holds it
    // until the layout is done.
    const Ref<Node> node = m_displayObject.lock();
    const Ref<Stage> stage = node ? node->stage() : nullptr;
    if (!stage || m_isLayingOut) // a layout may add nodes itself
        return;
    const QScopedValueRollback layingOut(m_isLayingOut, true);
    m_layout(stage->stageWidth(), stage->stageHeight());
}
