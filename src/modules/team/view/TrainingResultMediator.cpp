/*
 * Shows finished trainings in a dialog and confirms them when it is closed. New results and player
 * updates both go through fill(), which hands the current list to the view and tells whether it
 * holds anything.
 */
#include "modules/team/view/TrainingResultMediator.h"

#include "modules/team/TeamDefines.h"
#include "modules/team/model/TrainingInstanceProxy.h"
#include "modules/team/view/ui/TrainingResultUi.h"

TrainingResultMediator::TrainingResultMediator()
    : DialogMediator(NAME)
    , m_view(make<TrainingResultUi>())
{
    hear(TeamDefines::INFO_TRAINING_RESULT_AVAILABLE, { this, &TrainingResultMediator::show });
    hear(TeamDefines::INFO_PLAYER_UPDATE, { this, [this] { fill(); } }); // the gains reach the players later
    m_view->closeSignal().add(this, &TrainingResultMediator::close);
}

void TrainingResultMediator::show()
{
    // fill() comes first so that a dialog already open takes up the new results, too.
    if (!fill() || isOpen())
        return;
    m_view->setNpc(npc("trainer"));
    open(m_view->displayObject());
}

bool TrainingResultMediator::fill()
{
    const auto& results = find<TrainingInstanceProxy>()->getFinishedTrainings();
    m_view->setTrainingResults(results);
    return results && !results->isEmpty();
}

void TrainingResultMediator::close()
{
    takeOff();
    send(TeamDefines::CMD_CONFIRM_TRAINING_RESULTS);
    leaveCore();
}
