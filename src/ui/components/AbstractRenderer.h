#pragma once

#include "ui/components/IRenderer.h"

/// The base of renderers. A subclass draws the item in `render` and ends its `dispose` with this one's.
class AbstractRenderer : public IRenderer {
public:
    /// A clip is stopped on its first frame.
    explicit AbstractRenderer(const Ref<Node>& displayObject);

    void setData(const Value& item) override;
    const Value& data() const override { return m_data; }
    const Ref<Node>& displayObject() const override { return m_displayObject; }
    void dispose() override;
    ItemPosition tryGetPosOf(const Value&) override { return {}; }

    QString toString() const override;

protected:
    virtual void render(const Value&) { }

private:
    Value m_data;
    Ref<Node> m_displayObject;
};
