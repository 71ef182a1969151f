#pragma once

#include "runtime/clip/Clip.h"
#include "runtime/core/List.h"
#include "runtime/display/Sprite.h"
#include "runtime/text/TextField.h"
#include "ui/components/AbstractRenderer.h"

/// A row of the console: an entry, a key or a date.
class CheatItemRenderer : public AbstractRenderer, public ISelectable {
public:
    using Label = std::function<QString(const Value& item)>;
    using Condition = std::function<bool(const QString& key)>;
    using Mark = std::function<Ref<Clip>()>; // makes what stands beside keys that can be changed

    static constexpr double WIDTH = 200, HEIGHT = 20;

    /// Texts are shown as they are, all else by the label.
    explicit CheatItemRenderer(const Label& label, const Condition& isEditable = {}, const Mark& mark = {});

    void setSelected(bool selected) override;

protected:
    void render(const Value& item) override;

private:
    void paintState();

    const Ref<Sprite> m_row;
    const Ref<TextField> m_text = make<TextField>(WIDTH, HEIGHT);
    const Label m_label;
    const Condition m_isEditable;
    Ref<Clip> m_mark;
};
