/*
 * Keeps the drawn pitch and the stands in step with teams, trainings and matches. A change of the
 * grid's content picks the pitch anew, and refresh then decides what it shows: an active home
 * match if there is one, otherwise whether the current team trains. Match notifications act on the
 * renderer directly, once the match has proved to be at home. The renderer hangs on the instance's
 * sprite, so it is fetched anew for each use and may be none.
 */
#include "common/griddata/view/PitchMediator.h"

#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/gamedata/view/ui/iteminstancerenderer/PitchItemInstanceRenderer.h"
#include "common/gamedata/view/ui/iteminstancerenderer/StadiumElementItemInstanceRenderer.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "isoengine/ui/IIsoEngineObjectUi.h"
#include "modules/gui/GuiDefines.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/MatchSimulationProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/team/model/TrainingInstanceProxy.h"

using namespace GameDataDefines;

// Teams and matches start later: they are looked up when they are needed.
PitchMediator::PitchMediator()
{
    hear(IsoEngineDefines::INFO_OBJECT_PLACE_FINISHED, { this, &PitchMediator::placed });
    hear(IsoEngineDefines::INFO_DISPOSED_UI, { this, &PitchMediator::disposePitches });
    hear(GridDataDefines::INFO_GRID_CONTENT_CHANGED, { this, &PitchMediator::findPitch });
    for (const auto change : { TeamDefines::INFO_CURRENT_TEAM_CHANGED,
             TeamDefines::INFO_TRAINING_INSTANCE_STARTED, TeamDefines::INFO_TRAINING_INSTANCE_FINISHED })
        hear(change, { this, &PitchMediator::refresh });
    hear(MatchDefines::INFO_MATCH_STARTED, { this, &PitchMediator::matchStarted });
    hear(MatchDefines::INFO_MATCH_MOVE_OCCURED, { this, &PitchMediator::moved });
    hear(MatchDefines::INFO_MATCH_FINISHED, { this, &PitchMediator::matchFinished });
}

// The pitch

void PitchMediator::findPitch()
{
    const auto pitches = instancesWith(ITEM_TAG_STADION_PITCH);
    // The first pitch counts if the grid has more. With none, refresh returns at once.
    m_pitch = pitches.empty() ? Ref<GameItemInstanceVO>() : pitches.front();
    refresh();
}

void PitchMediator::refresh()
{
    if (!m_pitch)
        return;
    if (const auto replay = find<MatchSimulationProxy>()) {
        // The first active home match wins. It takes the same way as one that has just started, so
        // camera and stands follow, too.
        for (const auto& match : *replay->activeMatches())
            if (isAtHome(match))
                return matchStarted(match);
        // No home match is active: the renderer leaves its match before the training is set.
        if (const auto renderer = rendererOf(m_pitch))
            renderer->finishMatch();
    }
    showTraining(m_pitch);
}

void PitchMediator::placed(const Ref<IsoEngineObjectNotificationVO>& placing)
{
    const auto instance = placing->object.as<GameItemInstanceVO>();
    // Works on the placed instance and not on m_pitch, which changes only when findPitch runs.
    if (instance && ItemProxy::isItemWithStaticTag(instance->gameItem(), ITEM_TAG_STADION_PITCH))
        showTraining(instance);
}

void PitchMediator::disposePitches()
{
    for (const auto& pitch : instancesWith(ITEM_TAG_STADION_PITCH))
        if (pitch->sprite)
            pitch->sprite->dispose();
}

std::vector<Ref<GameItemInstanceVO>> PitchMediator::instancesWith(const QString& tag) const
{
    return find<GridItemInstanceProxy>()->getItemInstancesByCategories({ tag });
}

Ref<PitchItemInstanceRenderer> PitchMediator::rendererOf(const Ref<GameItemInstanceVO>& pitch)
{
    return pitch && pitch->sprite ? pitch->sprite->getRenderer<PitchItemInstanceRenderer>()
                                  : Ref<PitchItemInstanceRenderer>();
}

// What is on it

bool PitchMediator::isAtHome(const Ref<MatchVO>& match) const
{
    return find<TeamProxy>()->isShown(match->teamA);
}

void PitchMediator::matchStarted(const Ref<MatchVO>& match)
{
    if (!isAtHome(match))
        return;
    // First: a stand that is put down is drawn anew, without its fans.
    send(IsoEngineDefines::CMD_CANCEL_CURRENT_INTERACTION);
    // Without a pitch no match is drawn, but the stands still get their fans.
    if (m_pitch)
        showMatch(match);
    setFans(match->teamA->fans);
}

void PitchMediator::showMatch(const Ref<MatchVO>& match)
{
    using namespace IsoEngineInternalDefines;
    send(GuiDefines::INFO_RESET_SIZE);
    // Halfway between the two limits: were they 0.5 and 1.5, the zoom would be 1.
    send(IsoEngineDefines::INFO_ZOOM_LEVEL_CHANGE,
        make<Dict>(
            Dict { { "zoomFactor", (MAX_ZOOM_OUT_FACTOR() + MAX_ZOOM_IN_FACTOR()) / 2 }, { "pan", false } }));
    send(MatchDefines::INFO_CENTER_CAMERA_ON_MATCH_START);
    if (const auto renderer = rendererOf(m_pitch)) {
        renderer->setTraining(false);
        renderer->startMatch(match);
    }
}

void PitchMediator::moved(const Ref<MoveVo>& move)
{
    const auto renderer = rendererOf(m_pitch);
    // The renderer is asked first, so without one the way up to the match isn't followed. The
    // halftime holds its match weakly, hence the lock.
    if (!renderer || !isAtHome(move->segment->halftime->match.lock()))
        return;
    renderer->setMove(move);
    renderer->setTraining(false);
}

void PitchMediator::matchFinished(const Ref<MatchVO>& match)
{
    if (!isAtHome(match))
        return;
    // Before refresh: if another home match is active, refresh fills the stands again, and the
    // other order would empty them.
    setFans(0);
    refresh();
}

void PitchMediator::showTraining(const Ref<GameItemInstanceVO>& pitch)
{
    const auto trainings = find<TrainingInstanceProxy>();
    // Also sets false, which takes away a training that is over. Without a training proxy it is
    // false, too, and the team isn't looked up.
    if (const auto renderer = rendererOf(pitch))
        renderer->setTraining(
            trainings && !trainings->getTrainingInstancesByTeam(find<TeamProxy>()->currentTeam()).empty());
}

void PitchMediator::setFans(int count)
{
    for (const auto& stand : instancesWith(ITEM_TAG_STADION_ELEMENT))
        if (stand->sprite)
            if (const auto renderer = stand->sprite->getRenderer<StadiumElementItemInstanceRenderer>())
                renderer->updateFans(count);
}
