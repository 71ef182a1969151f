#pragma once

#include "runtime/display/Container.h"

/// A view that is pinned to an object of the stadium. By itself it can't be touched.
class AbstractItemInstanceOverlay : public Object {
public:
    explicit AbstractItemInstanceOverlay(const Ref<Node>& displayObject);

    const Ref<Node>& displayObject() const { return m_displayObject; }
    virtual double width() const { return m_displayObject->width(); }
    virtual double height() const { return m_displayObject->height(); }
    /// Where the object is seen now, and how large the camera shows it.
    virtual void setPosition(QPointF point, double zoom = 1);
    virtual void destruct();

    /// Whether the view belongs to the GPU tree.
    bool isGpuOverlay() const;

private:
    const Ref<Node> m_displayObject;
};
