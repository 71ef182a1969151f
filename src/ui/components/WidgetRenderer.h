#pragma once

#include "ui/components/AbstractRenderer.h"
#include "ui/components/Widgets.h"

/// A renderer that is made of widgets. They end with it.
class WidgetRenderer : public AbstractRenderer {
public:
    using AbstractRenderer::AbstractRenderer;

    void dispose() override
    {
        m_widgets.end();
        AbstractRenderer::dispose();
    }

protected:
    Widgets m_widgets;
};
