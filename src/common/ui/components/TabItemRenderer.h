#pragma once

#include "runtime/clip/Clip.h"
#include "runtime/display/Sprite.h"
#include "runtime/text/TextField.h"
#include "ui/components/AbstractRenderer.h"

/// A tab with its name in upper case. The selected one is higher and lies above its neighbours.
class TabItemRenderer : public AbstractRenderer, public ISelectable {
public:
    /// How wide a tab with that label may be; -1 for no limit.
    using SizeCallback = std::function<double(const QString& label)>;

    /// The skin has a text `label` and a clip `icon`. With `autoSize` the box of the label grows with it.
    explicit TabItemRenderer(
        const Ref<Clip>& skin = {}, bool autoSize = false, const SizeCallback& maximumWidth = {});

    void setSelected(bool selected) override;

protected:
    void render(const Value& name) override;

private:
    void enter();
    void leave();
    void press();
    void release();
    void trim();
    double neededWidth() const;
    void draw();

    Ref<Clip> m_skin;
    Ref<TextField> m_label;
    Ref<Shape> m_shape = make<Shape>(); // below the label
    SizeCallback m_maximumWidth;
    bool m_selected = false;
    bool m_pressed = false;
    bool m_hovered = false;
};
