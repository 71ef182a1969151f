#pragma once

#include "modules/team/view/ui/renderer/AvatarRenderer.h"
#include "modules/team/view/ui/utils/PlayerState.h"
#include "ui/components/WidgetRenderer.h"

/// A face alone, such as under the finger that drags a player.
class PlayerRenderer : public WidgetRenderer {
public:
    struct Options {
        bool autoHide = true; // while it shows nobody
        std::function<bool(const Ref<PlayerVo>&)> isActive; // whether it takes the pointer; none: always
    };
    /// The face stands in the child `avatar`, or small in the view itself.
    explicit PlayerRenderer(const Ref<Container>& view, const Options& options);
    explicit PlayerRenderer(const Ref<Container>& view = make<Container>())
        : PlayerRenderer(view, Options())
    {
    }

protected:
    void render(const Value& player) override;

private:
    const Options m_options;
    Ref<AvatarRenderer> m_face;
};

/// A player's token on the pitch or, small, in a training's slot.
class RemoveablePlayerRenderer : public WidgetRenderer, public ISelectable {
public:
    explicit RemoveablePlayerRenderer(const PlayerStatusCallback& getPlayerStatus = {}, bool small = false);

    void setSelected(bool selected) override;

protected:
    void render(const Value& player) override;

private:
    void showName(const QString& name);
    void showState(const Ref<PlayerVo>& player);
    void showPart(const char* name, const QString& label);

    const PlayerStatusCallback m_getPlayerStatus;
    const Ref<Clip> m_clip;
    Ref<AvatarRenderer> m_face;
    bool m_isPremium = false;
};

/// A player's card with the three values, one of which may have been raised.
class PlayerCardRenderer : public WidgetRenderer {
public:
    /// A `PlayerCard` if no clip is given.
    explicit PlayerCardRenderer(const Ref<Clip>& clip = {}, const PlayerStatusCallback& getPlayerStatus = {});

    // For the next player shown.
    QString highlightAbility; // "defense", "attack" or "midfield"
    int bonusAmount = 0;
    bool countBonusAmount = false; // adds it to the highlighted value; holds for all players

protected:
    void render(const Value& player) override;

private:
    QString strengths(const PlayerVo& player) const;

    const PlayerStatusCallback m_getPlayerStatus;
    const Ref<Clip> m_clip;
    const Ref<AvatarRenderer> m_face;
};
