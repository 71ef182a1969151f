#pragma once

#include "common/gamedata/view/ui/iteminstancerenderer/utils/FigureUi.h"

/// A footballer who follows the play, and drifts there a little late. Places are in iso pixels from the
/// pitch's rear corner.
class PlayerUi : public FigureUi {
public:
    /// The influence says how far the play draws somebody away from the place in the formation: 0 to 1.
    PlayerUi(const Ref<gpu::TextureAtlas>& atlas, QPointF formationPlace, double influence, bool isGuest);

    /// Stands there.
    void setTo(QPointF play);
    /// Runs there.
    void moveTo(QPointF play);

private:
    void onEnterFrame();

    const Ref<gpu::TextureAtlas> m_atlas;
    const QPointF m_origin; // this and all below: on the screen
    const double m_influence;
    QPointF m_target;
    QPointF m_velocity;
    double m_step;
};

/// Flies to where the play goes, and hops a few times on its way.
class BallUi : public gpu::Image {
public:
    explicit BallUi(const Ref<gpu::Texture>& texture);

    void setTo(QPointF place);
    void moveTo(QPointF place);

private:
    void onEnterFrame();

    QPointF m_source, m_target;
    int m_bounces = 0;
    double m_height = 0; // of the first bounce, pixels
    double m_begin = 0; // of the flight, ms
};
