#pragma once

#include "runtime/clip/Clip.h"
#include "ui/components/ListUi.h"
#include "ui/components/SoundPlayer.h"
#include "ui/components/Widgets.h"

/// The 40 colours (0xRRGGBB) that players choose from: five rows of eight, from dark to light.
std::vector<uint32_t> createColorPalette();

/// A square in a colour, 0xRRGGBB; larger when it is selected.
class ColorRenderer : public AbstractRenderer, public ISelectable {
public:
    ColorRenderer();

    void setSelected(bool selected) override;

protected:
    void render(const Value&) override { setSelected(false); }

private:
    const Ref<Shape> m_square = make<Shape>();
};

/// A button in the chosen colour, which opens the palette.
class ColorPickerUi : public Object {
public:
    /// The skin holds the panel `colorList`, and that the place `list`.
    explicit ColorPickerUi(const Ref<Clip>& skin, const Ref<SoundPlayer>& clickSound = {},
        const Ref<SoundPlayer>& selectSound = {});

    Signal<uint32_t> selectSignal;

    const std::vector<uint32_t>& colors() const { return m_colors; }
    uint32_t color() const { return m_button->data().to<uint32_t>(); }
    /// The same as if the player had picked it, with sound and signal.
    void setColor(uint32_t color);

    const Ref<Clip>& displayObject() const { return m_skin; }
    void dispose();

private:
    void toggle(Event& event);
    void close();
    void pick(const Value& color, const Value& event);

    const Ref<Clip> m_skin;
    const Ref<Clip> m_panel;
    const Ref<SoundPlayer> m_clickSound, m_selectSound;
    const std::vector<uint32_t> m_colors = createColorPalette();
    Widgets m_widgets;
    Ref<ColorRenderer> m_button;
    Ref<Stage> m_stage; // while the palette is open
};
