#pragma once

#include "common/ui/components/ColorPickerUi.h"
#include "modules/team/view/LogoRenderer.h"
#include "modules/team/view/ui/OptionListUi.h"
#include "ui/components/WidgetRenderer.h"

/// A part of an emblem to choose: a `LogoVO`. Icons stand on grey, so that every colour can be seen.
class LogoListItemRenderer : public WidgetRenderer, public ISelectable {
public:
    LogoListItemRenderer();

    void setSelected(bool) override { }

protected:
    void render(const Value& logo) override;

private:
    const Ref<ColorRenderer> m_ground = m_widgets.add<ColorRenderer>();
    const Ref<LogoRenderer> m_logo;
};

/// What the sections of the emblem editor have in common: carousels of parts, and colours.
class EmblemSection : public Object {
public:
    /// The player has chosen another part or colour.
    Signal<> selectedSingal;

    const Ref<Clip>& displayObject() const { return m_clip; }

protected:
    EmblemSection(
        const char* symbol, const Ref<SoundPlayer>& clickSound, const Ref<SoundPlayer>& selectSound);

    Ref<OptionListUi> makeOptions(
        const char* name, const QString& label, const Ref<List<Ref<LogoVO>>>& options, int selected);
    Ref<ColorPickerUi> makePicker(const char* name, int selected);

    const Ref<Clip> m_clip;
    const Ref<SoundPlayer> m_clickSound, m_selectSound;
    Widgets m_widgets;

private:
    void tell() { selectedSingal.dispatch(); }
};

/// Shape, pattern and their colours.
class EmblemComponent : public EmblemSection {
public:
    EmblemComponent(const Ref<SoundPlayer>& clickSound, const Ref<SoundPlayer>& selectSound);

    const Ref<OptionListUi> patterns, shapes;
    const Ref<ColorPickerUi> shapeColorPicker, primaryColorPicker, secondaryColorPicker;
};

/// The icons: which one, its colour and its size, in the order of the emblem's icons.
class SymbolComponent : public EmblemSection {
public:
    static constexpr int ICONS = 3;

    SymbolComponent(const Ref<SoundPlayer>& clickSound, const Ref<SoundPlayer>& selectSound);

    std::vector<Ref<OptionListUi>> iconSelectors;
    std::vector<Ref<ColorPickerUi>> iconColors;
    std::vector<Ref<Button>> zoomButtons;
    decltype(Button::clickSignal) zoomPressedSingal;
};
