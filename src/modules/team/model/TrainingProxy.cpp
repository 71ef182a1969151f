/*
 * Loads the catalogue of trainings and answers questions about it. The response is mapped into
 * records, and then each training is linked to the building that its item id names. The link is
 * tried again before a search by building, so the order in which the two catalogues arrive doesn't
 * matter.
 */
#include "modules/team/model/TrainingProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/gamedata/model/ItemProxy.h"

TrainingProxy::TrainingProxy()
    : Proxy(NAME)
{
    // "#FF8000" becomes 0xFF8000, with or without the sign; text that isn't a hexadecimal number
    // gives 0.
    m_mapper->addDataProvider("color", "color",
        [](const QString& digits) { return QString(digits).remove('#').toInt(nullptr, 16); });
}

void TrainingProxy::loadTrainings()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<CachedRequestVo>(CommunicatorApiDefines::GET_TRAININGS),
        Handler(this, &TrainingProxy::setTrainings));
}

void TrainingProxy::setTrainings(const Ref<ResponseVo>& response)
{
    m_trainings.fill(response->data, *m_mapper);
    findBuildings();
}

/// The catalogue of buildings may come later than that of trainings.
void TrainingProxy::findBuildings()
{
    // Linked trainings are skipped, so repeated calls only look up what is still open.
    for (const auto& training : m_trainings)
        if (!training->item && !training->itemId.isEmpty())
            training->item = find<ItemProxy>()->getItemById(training->itemId);
}

std::vector<Ref<TrainingVo>> TrainingProxy::getTrainingsByItem(const Ref<GameItemVO>& item)
{
    findBuildings();
    const auto levels = find<ItemProxy>()->getLevelUpInheritanceList(item);
    std::vector<Ref<TrainingVo>> held;
    // A training without a linked building passes for every item.
    for (const auto& training : m_trainings)
        if (!training->item || std::ranges::count(levels, training->item) > 0)
            held.push_back(training);
    return held;
}

double TrainingProxy::getMaxTrainingStrength() const
{
    // Starts at 0, which is also the result for an empty catalogue.
    int most = 0;
    for (const auto& training : m_trainings)
        most = std::max(
            { most, training->offenseStrength, training->defenseStrength, training->midfieldStrength });
    return most;
}
