#include "modules/quests/view/QuestListMediator.h"

#include "common/griddata/model/GridDataProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "common/userdata/UserSettingsProxy.h"
#include "common/utils/date/Formatters.h"
#include "modules/gui/GuiDefines.h"
#include "modules/payment/PaymentDefines.h"
#include "modules/quests/QuestDefines.h"
#include "modules/quests/model/QuestTaskProxy.h"
#include "modules/shop/ShopDefines.h"
#include "modules/shop/model/ShopProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/locale/Texts.h"

namespace {
constexpr double MARGIN = 20; // from the screen's edge
}

QuestListMediator::QuestListMediator(const Ref<Container>& layer)
    : Mediator(NAME, layer)
    , m_view(make<QuestListUi>(Handler(this, &QuestListMediator::countdown)))
    , m_place(make<HudElement>(make<InterfaceLayout>(m_view->displayObject(), QPointF(100, 0),
                                   InterfaceLayout::ALIGN_LEFT, InterfaceLayout::ALIGN_TOP, MARGIN, 200),
          QPointF(-m_view->width() - MARGIN, 0)))
{
    hear(TeamDefines::INFO_TEAM_UPDATE, { this, &QuestListMediator::teamUpdated });
    hear(TeamDefines::INFO_CURRENT_TEAM_CHANGED, { this, &QuestListMediator::teamUpdated });
    hear(PaymentDefines::INFO_PAYMENT_READY, { this, &QuestListMediator::paymentReady });
    for (const char* change : { UserSettingsProxy::INFO_SETTINGS_UPDATE,
             QuestDefines::INFO_QUEST_TASK_INSTANCE_UPDATED, QuestDefines::INFO_QUEST_TASK_INSTANCE_FINISHED,
             QuestDefines::INFO_QUEST_TASKS_UPDATED, ShopDefines::INFO_SPECIAL_OFFER_EXPPIRED })
        hear(change, { this, &QuestListMediator::updadeQuestList });
    hear(GuiDefines::INFO_FADE_OUT, { &*m_place, &HudElement::fadeOut });
    hear(GuiDefines::INFO_FADE_IN, { &*m_place, &HudElement::fadeIn });
}

void QuestListMediator::onRegister()
{
    m_view->selectSignal().add(this, [this](const Value& quest) { openQuest(quest.as<QuestVo>()); });
    m_view->offerExpiredSignal().add(this, &QuestListMediator::expireOffer);
    m_view->shopRequestedSignal().add(this, &QuestListMediator::openShop);
    viewAs<Container>()->add(m_view->displayObject());
}

// The quests

void QuestListMediator::updadeQuestList()
{
    const auto entries = make<List<>>();
    for (const auto& quest : elements<QuestVo>(find<QuestTaskProxy>()->getActiveQuests()))
        if (!quest->taskInstances->isEmpty())
            entries->add(quest);
    const auto quests = elements<QuestVo>(entries);
    if (offerRuns())
        entries->add(make<SpecialOfferVo>(find<ShopProxy>()->highestBonusPercentage));
    m_view->setQuests(entries);
    for (const auto& quest : quests)
        if (opensByItself(*quest))
            openQuest(quest);
}

bool QuestListMediator::opensByItself(const QuestVo& quest) const
{
    if (!quest.isOverlay)
        return false;
    const auto teams = find<TeamProxy>();
    const bool isBeingFounded = teams && (teams->teamEditPopupVisible || teams->clubSelectionPopupVisible);
    // Their records name the team long before it is loaded.
    const auto user = find<UserDataProxy>()->myUser();
    const auto grids = find<GridDataProxy>();
    const auto grid = grids ? grids->myGrid() : nullptr;
    const bool hasTeam = (teams && teams->myTeam()) || (user && !user->teamId.isEmpty())
        || (grid && !grid->teamId.isEmpty());
    return !quest.taskInstances->at(0)->isQuestViewed || (!hasTeam && !isBeingFounded);
}

void QuestListMediator::openQuest(const Ref<QuestVo>& quest)
{
    send(QuestDefines::CMD_QUEST_VIEWED, quest);
    send(QuestDefines::INFO_QUEST_DETAIL_REQUIRED, quest);
}

void QuestListMediator::teamUpdated(const Ref<TeamVO>& team)
{
    const auto teams = find<TeamProxy>();
    if (teams && team == teams->myTeam())
        updadeQuestList();
}

// The offer

void QuestListMediator::paymentReady(const Value& profiles)
{
    send(ShopDefines::CMD_SET_EXPIRATION_TIME, profiles);
    updadeQuestList();
}

double QuestListMediator::offerEnd() const
{
    const auto registered = find<UserDataProxy>()->getRegisteredDate();
    const auto shop = find<ShopProxy>();
    return registered && shop ? registered->time() + shop->longestExpirationTime * 1000.0 : 0;
}

bool QuestListMediator::offerRuns() const
{
    const double end = offerEnd();
    return end > m_expiredEnd && end >= find<SuperTimerProxy>()->serverTime();
}

/// The clock shows whole seconds: it has run out before the end has passed.
void QuestListMediator::expireOffer()
{
    m_expiredEnd = offerEnd();
    send(ShopDefines::INFO_SPECIAL_OFFER_EXPPIRED);
}

void QuestListMediator::openShop() { send(ShopDefines::INFO_SHOP_REQUIRED, true); }

QString QuestListMediator::countdown() const
{
    constexpr double HOUR = 3'600'000; // ms
    constexpr int LONGEST = 96; // hours that are written as such
    const double left = offerEnd() - find<SuperTimerProxy>()->serverTime();
    const int hours = int(std::floor(left / HOUR));
    return hours > LONGEST ? QString("%1 %2").arg(hours / 24).arg(_("days")) : formatCountdown(left);
}
