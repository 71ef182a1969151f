/*
 * Keeps an item together with the node that shows it. `setData` stores the item, has the subclass
 * draw it, and only then tells the listeners, who thus find it drawn.
 */
#include "ui/components/AbstractRenderer.h"

#include "runtime/clip/Clip.h"

AbstractRenderer::AbstractRenderer(const Ref<Node>& displayObject)
    : m_displayObject(displayObject)
{
    if (!displayObject)
        throw Error("invalid displayObject");
    if (const auto clip = displayObject.as<Clip>())
        clip->goToAndStop(1);
}

void AbstractRenderer::setData(const Value& item)
{
    // Drawing or a listener may drop the last other reference.
    const Ref<AbstractRenderer> alive(this);
    m_data = item;
    render(item);
    renderSignal.dispatch(alive, item);
}

void AbstractRenderer::dispose()
{
    renderSignal.removeAll();
    m_data = {};
    m_displayObject = nullptr;
}

QString AbstractRenderer::toString() const
{
    return "Renderer (" + type().name() + ") - displayObject: " + Value(m_displayObject).toString()
        + ", data: " + m_data.toString();
}
