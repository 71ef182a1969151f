#pragma once

#include "modules/sound/SoundUi.h"
#include "runtime/core/Signal.h"
#include "runtime/gpu/Button.h"
#include "runtime/gpu/QuadBatch.h"
#include "runtime/gpu/TextureAtlas.h"

class GpuTextField;

/// A popup of the GPU tree. What it needs is loaded before it is built; see `GpuPopupHelper`.
class IGpuPopupUi {
public:
    virtual ~IGpuPopupUi() = default;
    /// The addresses of its atlases, without extension.
    virtual QStringList getRequiredAssets() const = 0;
};

/// The frame of a GPU popup that fills the screen: a tiled background, and a header with headline and
/// buttons, which keep to the screen's edges.
class GpuPopupBackgroundUi : public Object, public IGpuPopupUi {
public:
    static constexpr auto TEXTURE_ATLAS_URL = "app:/assets/overlay/background";
    using Atlases = std::map<QString, Ref<gpu::TextureAtlas>>;

    explicit GpuPopupBackgroundUi(const Ref<Container>& container);

    Signal<> closeSignal, helpSignal, backSignal;

    QStringList getRequiredAssets() const override { return { TEXTURE_ATLAS_URL }; }
    void init(
        const Atlases& atlases, const QString& headline = {}, bool withHelp = false, bool withBack = false);
    void layout(double screenWidth, double screenHeight);

    /// Shown as it is; blanks alone take the headline away.
    void setHeadline(const QString& text);
    void showBackButton();
    void hideBackButton();
    /// What the buttons play.
    void setSound(const Ref<SoundVO>& sound) { m_sound->setSound(sound); }

    const Ref<Container>& displayObject() const { return m_container; }
    void dispose();

private:
    void drawTiles();
    Ref<gpu::Button> makeButton(const QString& name, const Signal<>& signal);
    void placeHeader();

    const Ref<Container> m_container;
    const Ref<SoundUi> m_sound;
    const Ref<gpu::QuadBatch> m_tiles = make<gpu::QuadBatch>();
    Ref<gpu::TextureAtlas> m_atlas;
    Ref<gpu::Button> m_close, m_help, m_back;
    Ref<GpuTextField> m_headline;
    std::optional<double> m_screenWidth; // known since the first layout
};
