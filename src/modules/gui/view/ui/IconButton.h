#pragma once

#include "ui/components/Button.h"

#include <optional>

/// A button with a picture: its skin has a clip `iconMc` with a frame for each.
class IconButton : public Button {
public:
    /// With `placesIcon`, the icon stands left of the caption, or in the middle without one.
    explicit IconButton(const Ref<Clip>& skin, const QString& label = {}, const QString& icon = "money",
        bool placesIcon = false, const Ref<SoundPlayer>& sound = {});

    /// None hides it.
    void setIcon(const QString& icon);

protected:
    void renderLabel() override;

private:
    void placeIcon();

    Ref<Clip> m_iconClip;
    QString m_icon;
    bool m_placesIcon;
    std::optional<double> m_captionX; // as it is drawn
};
