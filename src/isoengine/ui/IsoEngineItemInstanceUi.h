#pragma once

#include "isoengine/model/vo/IsoEngineConfigurationVO.h"
#include "isoengine/model/vo/IsoEngineObjectVO.h"
#include "isoengine/ui/IIsoEngineObjectUi.h"
#include "tessaly/display/IsoSprite.h"

/// The sprite of an item: shows what its renderer draws, and what others put onto it.
class IsoEngineItemInstanceUi : public IsoSprite, public IIsoEngineObjectUi {
public:
    IsoEngineItemInstanceUi(const Ref<IsoEngineItemInstanceVO>& itemInstance,
        const Ref<IsoEngineConfigurationVO>& options, const Ref<IIsoEngineObjectRenderer>& renderer);

    void update() override;
    void setPosition(double x, double y, double z = 0) override;
    void glideTo(double x, double y, double z = 0) override;
    void setHighlight(bool on) override;
    void removeHighlight() { setHighlight(false); }

    /// Grows transparent in half a second, and then calls.
    void fadeOut(const Callback<const Ref<IsoEngineItemInstanceUi>&>& done);

    /// Shows something above the item, such as who walks over it, until it is removed or the sprite ends. It
    /// stays the caller's.
    void addContent(const Ref<::Node>& content);
    void removeContent(const Ref<::Node>& content);

    void dispose() override;
    QString toString() const override;

protected:
    Ref<IIsoEngineObjectRenderer> renderer() const override { return m_renderer; }

private:
    void showPicture(const Ref<::Node>& picture);
    void showAll();
    void measure();

    Weak<IsoEngineItemInstanceVO> m_itemInstance; // which holds the sprite
    Ref<IIsoEngineObjectRenderer> m_renderer;
    Ref<::Node> m_picture;
    std::vector<Ref<::Node>> m_additionalContent;
    bool m_hasCarried = false;
};
