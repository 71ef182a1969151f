#pragma once

#include "modules/popups/PopupDefines.h"
#include "runtime/display/Container.h"

/// Fits a view to the screen, each time that it is asked to.
class ILayout : public Object {
public:
    explicit ILayout(const Ref<Node>& view = {})
        : m_view(view)
    {
    }
    virtual void layout() = 0;
    /// Whether the view leaves hardly anything of the screen to what lies behind it.
    virtual bool isPage() const { return false; }
    void setDisplayObject(const Ref<Node>& view) { m_view = view; }

protected:
    Ref<Node> m_view;
};

/// In the middle of the screen, almost as large as it. A child `sizePanel` tells what is to fit; else all of
/// the view does.
class CenterPopupLayout : public ILayout {
public:
    using ILayout::ILayout;
    void layout() override;
};

/// As high as the screen, and its canvas in the middle of it: a narrow screen cuts off the sides.
class Fullscreen16to9PopupLayout : public ILayout {
public:
    explicit Fullscreen16to9PopupLayout(
        const Ref<Node>& view, double canvasHeight = PopupDefines::POPUP_FULLSCREEN_HEIGHT)
        : ILayout(view)
        , m_canvasHeight(canvasHeight)
    {
    }
    void layout() override;
    bool isPage() const override { return true; }

private:
    const double m_canvasHeight;
};

/// In the scale of full-screen views; where it stands is up to the view's owner.
class FullscreenLayout : public ILayout {
public:
    using ILayout::ILayout;
    void layout() override;
};
