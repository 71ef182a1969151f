#pragma once

#include "modules/team/model/vo/TrainingVo.h"
#include "modules/team/view/ui/renderer/AvatarRenderer.h"
#include "modules/team/view/ui/utils/PlayerState.h"
#include "ui/components/WidgetRenderer.h"

/// A row of a list of players.
class PlayerListElementRenderer : public WidgetRenderer, public ISelectable {
public:
    struct Options {
        std::function<bool(const Ref<PlayerVo>&)> canBeUsed; // for what the list is there for; none: all can
        PlayerStatusCallback getPlayerStatus;
        std::function<Ref<TrainingInstanceVo>()> getTrainingBenefits; // the run that players are chosen for
        bool drawDragPanel = false; // the player is dragged by the face
    };
    explicit PlayerListElementRenderer(const Options& options);
    PlayerListElementRenderer()
        : PlayerListElementRenderer(Options())
    {
    }

    void setSelected(bool selected) override;
    /// Marks the values that the training can raise.
    void setTrainingBenefits(const Ref<TrainingInstanceVo>& run);

protected:
    void render(const Value& player) override;

private:
    bool canBeUsed() const;
    Ref<TextField> label(int number) const;

    const Options m_options;
    const Ref<Clip> m_clip;
    const Ref<AvatarRenderer> m_face;
    bool m_isSelected = false;
};
