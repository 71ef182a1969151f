#pragma once

#include "modules/team/model/vo/LogoVO.h"
#include "runtime/clip/Clip.h"
#include "runtime/core/Signal.h"
#include "runtime/display/Sprite.h"
#include "ui/components/AbstractRenderer.h"

/// Draws a club's emblem, a `LogoVO`, in a box.
class LogoRenderer : public AbstractRenderer, public ISelectable {
public:
    struct Options {
        bool clipped = true; // nothing stands out of the box
        bool interactive = false; // the player may drag the icons
    };
    explicit LogoRenderer(const Ref<Container>& holder, QSizeF size, Options options);
    explicit LogoRenderer(const Ref<Container>& holder = {}, QSizeF size = { 50, 50 })
        : LogoRenderer(holder, size, Options())
    {
    }

    /// Where the icons are, as an emblem keeps it.
    std::vector<QPointF> positions() const;
    /// An icon was dragged.
    Signal<const std::vector<QPointF>&> movedSignal;

    /// An emblem looks the same when it is selected.
    void setSelected(bool) override { setData(Value(data())); }
    void dispose() override;

protected:
    void render(const Value& data) override;

private:
    void showShape(const LogoVO& logo);
    void showIcons(const std::vector<Ref<IconVo>>& icons);
    void grab(Event& event);
    void drop();

    const QSizeF m_size;
    const Options m_options;
    Ref<Container> m_view;
    // From the bottom up; the masks aren't seen.
    Ref<Clip> m_silhouette;
    Ref<Shape> m_ground;
    Ref<Clip> m_groundMask;
    Ref<Clip> m_pattern;
    Ref<Clip> m_patternMask;
    std::vector<Ref<Clip>> m_icons;
    Ref<Clip> m_gloss;
    Ref<Clip> m_glossMask;
    Ref<Clip> m_dragged;
    Ref<Stage> m_stage; // while an icon is dragged
};
