/*
 * Draws the pitch, with training scenes if they are on, and the players and the ball of a match.
 * Drawing, starting, moving and finishing end in showScene, which composes the layers anew for
 * m_renderCallback. A match that starts before m_textureAtlas is there waits in m_pendingMatch
 * until the pitch is drawn. From then on setMove only sets new targets, and the figures get there
 * by themselves, frame by frame.
 */
#include "common/gamedata/view/ui/iteminstancerenderer/PitchItemInstanceRenderer.h"

#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/view/ui/iteminstancerenderer/utils/PitchFigures.h"
#include "isoengine/model/vo/IsoEngineConfigurationVO.h"
#include "isoengine/ui/utils/GroundShapes.h"
#include "modules/match/model/vo/HalfTimeVo.h"
#include "runtime/core/Random.h"

namespace {

constexpr int TRAININGS = 4; // scenes on the pitch
constexpr double MARGIN = 0.8; // keeps the play off the edges
constexpr double SPREAD = 25; // of the players around the ball
constexpr double SHORTEST_MOVE = 1000; // ms

/// The team that plays towards the rear; the guests stand opposite.
constexpr struct {
    double x, y;
    double influence;
} FORMATION[] {
    { 0, 100, 0.1 },
    { 90, 50, 0.3 },
    { 20, 50, 0.3 },
    { -20, 50, 0.3 },
    { -90, 50, 0.3 },
    { 75, 0, 0.5 },
    { 0, 0, 0.5 },
    { -75, 0, 0.5 },
    { 50, -50, 0.8 },
    { 0, -50, 0.8 },
    { -50, -50, 0.8 },
};

// A draw of 0.5 gives 0 and a draw of 0 gives -25, on the scale from -100 to 100 that
// transformCoords takes.
double spread() { return (2 * randomNumber() - 1) * SPREAD; }

} // namespace

// The pitch

void PitchItemInstanceRenderer::renderItemInstance(const Ref<GameItemInstanceVO>& instance)
{
    const auto item = instance->gameItem();
    const auto building
        = std::ranges::find(item->stateList, GameDataDefines::ITEM_STATE_BUILDING, &StateVo::name);
    const Look look {
        .state = instance->stateInstance ? instance->stateInstance->state->name : QString(),
        .uuid = item->uuid,
        .rotation = transformRotation(instance->orientation),
        .isInstantBuild = building != item->stateList.end() && (*building)->duration > 0, // never a site
    };
    std::vector<Frames> trainings;
    for (int i = 0; m_isTraining && i < TRAININGS; ++i)
        if (const auto frames = m_textureAtlas->textures(QString("player%1_animation").arg(i));
            !frames.empty())
            trainings.push_back(frames);
    renderDisplayObjects(renderTexture(look), {}, trainings);
    showScene();
    // Emptied before the call, so that a later drawing doesn't start the same match again.
    if (const auto match = std::exchange(m_pendingMatch, {}))
        startMatch(match);
}

void PitchItemInstanceRenderer::setTraining(bool isOn)
{
    if (std::exchange(m_isTraining, isOn) != isOn)
        render();
}

void PitchItemInstanceRenderer::showScene()
{
    // Whoever has the greater y stands nearer and must be drawn later. Players with the same y
    // keep their order and so don't swap from scene to scene.
    std::ranges::stable_sort(m_players, {}, [](const auto& player) { return player->y(); });
    std::vector<Ref<Node>> layers { m_image };
    layers.insert(layers.end(), m_animations.begin(), m_animations.end());
    layers.push_back(m_ball);
    layers.insert(layers.end(), m_players.begin(), m_players.end());
    m_renderCallback(composeAssets(layers));
}

// The match

void PitchItemInstanceRenderer::startMatch(const Ref<MatchVO>& match)
{
    if (!m_textureAtlas) {
        m_pendingMatch = match;
        return;
    }
    // A second start keeps the figures that are out already and just sets them back.
    if (m_players.empty())
        bringOut();
    if (m_ball)
        m_ball->setTo(transformCoords({}));
    // The play is at the centre now, and each player's influence decides how far from the
    // formation that draws him.
    for (const auto& player : m_players)
        player->setTo(transformCoords({}));
    showScene();
}

void PitchItemInstanceRenderer::bringOut()
{
    if (const auto picture = m_textureAtlas->texture("ball.png"))
        m_ball = make<BallUi>(picture);
    // The guests get the same places with y negated, such as (0, -100) for (0, 100), which makes
    // 22 players.
    for (const int side : { 1, -1 })
        for (const auto& [x, y, influence] : FORMATION)
            m_players.push_back(
                make<PlayerUi>(m_textureAtlas, transformCoords({ x, side * y }), influence, side < 0));
}

void PitchItemInstanceRenderer::setMove(const Ref<MoveVo>& move)
{
    // Comparing with NAN is false, so the first move after takeOff passes the time check. After a
    // move at 5000, one at 5600 is dropped and one at 6000 is taken.
    if (!move || !move->position || move->time - m_lastMove < SHORTEST_MOVE)
        return;
    m_lastMove = move->time;
    if (m_players.empty())
        return;
    // Each player draws an offset of his own, or those with the same influence would all be pulled
    // to the same point of play.
    for (const auto& player : m_players)
        player->moveTo(transformCoords(*move->position, spread(), spread()));
    if (m_ball)
        m_ball->moveTo(transformCoords(*move->position));
    showScene();
}

void PitchItemInstanceRenderer::finishMatch()
{
    takeOff();
    showScene();
}

void PitchItemInstanceRenderer::takeOff()
{
    // A match that still waits is dropped too, or the next drawing would start it.
    m_pendingMatch = nullptr;
    m_lastMove = NAN;
    disposeDisplayObject(std::exchange(m_ball, {}));
    for (const auto& player : std::exchange(m_players, {}))
        disposeDisplayObject(player);
}

// With 10 cells of 20 pixels the length is 200: 0 becomes 100, while 100 shrinks to 80 and becomes
// 180. The offset is added after the margin and may use it up, but clamping keeps the result on
// the pitch: 80 + 25 counts as 100 and becomes 200.
QPointF PitchItemInstanceRenderer::transformCoords(QPointF point, double dx, double dy) const
{
    const auto bounds = instance()->gameItem()->bounds;
    const auto along = [&](double place, double cells) {
        const double length = cells * m_options->gridCellSize;
        return std::clamp(place, -100., 100.) / 200 * length + length / 2;
    };
    return { along(point.x() * MARGIN + dx, bounds.x), along(point.y() * MARGIN + dy, bounds.y) };
}

void PitchItemInstanceRenderer::dispose()
{
    takeOff();
    GameItemInstanceStateRenderer::dispose();
}
