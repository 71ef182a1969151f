/*
 * Forwards calls to the wrapped renderer and receives what that one draws in showPicture, where a
 * subclass can add to it. An override has to call m_renderCallback itself, or nothing reaches the
 * owner.
 */
#pragma once

#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "isoengine/ui/states/IsoEngineAbstractStateRenderer.h"

/// A renderer that adds something to what another one draws.
class WrappingRenderer : public IsoEngineAbstractStateRenderer {
public:
    explicit WrappingRenderer(const Ref<IIsoEngineObjectRenderer>& wrapped)
        : m_wrapped(wrapped)
    {
    }

    void init(const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineConfigurationVO>& options,
        const Content& showContent) override
    {
        // The base goes first, so that this renderer is ready if the wrapped one shows a picture
        // during its own init.
        IsoEngineAbstractStateRenderer::init(object, options, showContent);
        // showPicture is virtual, so this pointer leads to the subclass's override.
        m_wrapped->init(object, options, { this, &WrappingRenderer::showPicture });
    }
    void render() override { m_wrapped->render(); }
    void setPosition(double x, double y, double z) override { m_wrapped->setPosition(x, y, z); }
    void dispose() override
    {
        m_wrapped->dispose();
        IsoEngineAbstractStateRenderer::dispose();
    }
    Ref<IIsoEngineObjectRenderer> wrapped() const override { return m_wrapped; }

protected:
    /// The wrapped renderer has a new picture, or none.
    virtual void showPicture(const Ref<Node>& picture) { m_renderCallback(picture); }

    Ref<GameItemInstanceVO> instance() const { return m_itemInstance.lock().as<GameItemInstanceVO>(); }

private:
    const Ref<IIsoEngineObjectRenderer> m_wrapped;
};
