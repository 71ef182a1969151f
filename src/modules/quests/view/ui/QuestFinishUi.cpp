#include "modules/quests/view/ui/QuestFinishUi.h"

#include "modules/eventPopup/view/ui/BuildingRewardRenderer.h"
#include "modules/match/view/MatchRewardRenderer.h"
#include "runtime/clip/ClipLibrary.h"
#include "ui/components/layout/Rows.h"

namespace {
constexpr double WIDTH = 485;
}

QuestFinishUi::QuestFinishUi()
    : m_clip(ClipLibrary::shared().make("QuestRewardPopup"))
    , m_header(m_widgets.add<PopupHeaderUi>(m_clip->need("header")))
    , m_buildings(m_widgets.add<ListUi>(
          m_clip->need<Container>("buildingRewardContainer"), [] { return make<BuildingRewardRenderer>(); },
          make<HCenterLayout>(WIDTH, -1, 10)))
    , m_rewards(m_widgets.add<ListUi>(
          m_clip->need<Container>("matchRewardContainer"), [] { return make<MatchRewardRenderer>(); },
          make<HCenterLayout>(WIDTH, -1, 58)))
{
    m_header->setEnableSubheader(false);
    m_buildings->setBehaviors({ m_taps });
}

void QuestFinishUi::setContent(const QString& headline, const QString& message, const QString& label)
{
    m_header->setHeadline(headline);
    m_clip->write("message", message);
    m_clip->write("label", label);
}

void QuestFinishUi::setUnlockedBuildings(const Ref<List<Ref<GameItemVO>>>& buildings)
{
    constexpr int SMALL = 1, WITH_BUILDINGS = 2; // frames
    m_clip->goToAndStop(elements(buildings).empty() ? SMALL : WITH_BUILDINGS);
    m_buildings->setData(buildings);
}
