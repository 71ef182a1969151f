/*
 * Lets the player fill trainings at one building, start them and end them early. show() remembers
 * the building, and fill() reads the team and the building's trainings again on each change heard
 * while the dialog is open. A start passes two gates: checkTime() warns of a match that would be
 * missed, then INFO_TRAINING_TIME_CHECKED leads to checkMoney(), which sends the start command or
 * first offers to cover missing money with premium money. Adding and removing players go out as
 * commands, too, and the view follows when their notifications come back.
 */
#include "modules/team/view/TrainingSelectionMediator.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/gridactions/BettingModels.h"
#include "modules/gui/NumberFormatter.h"
#include "modules/main/util/StringUtils.h"
#include "modules/match/model/vo/MatchVO.h"
#include "modules/popups/PopupDefines.h"
#include "modules/shop/PremiumOffer.h"
#include "modules/sound/SoundDefines.h"
#include "modules/sound/SoundProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/PlayerProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/team/model/TrainingInstanceProxy.h"
#include "modules/team/model/TrainingProxy.h"
#include "modules/team/notifications/TeamNotifications.h"
#include "modules/team/view/ui/TrainingSelectionUi.h"
#include "modules/tutorial/FAQDefines.h"
#include "runtime/locale/Texts.h"

TrainingSelectionMediator::TrainingSelectionMediator()
    : DialogMediator(NAME)
{
    hear(TeamDefines::INFO_ITEM_INSTANCE_TRAININGS_REQUIRED, { this, &TrainingSelectionMediator::show });
    hear(TeamDefines::INFO_TRAINING_TIME_CHECKED, { this, &TrainingSelectionMediator::checkMoney });
    hear(PopupDefines::INFO_GPU_POPUP_OPENED, { this, &TrainingSelectionMediator::close });
    // These changes can touch players, costs or the state of a run, so they all simply fill the
    // view again; refresh() ignores them while the dialog is closed.
    for (const char* change : { TeamDefines::INFO_PLAYER_ADDED_TO_TRAINING_INSTANSTACE,
             TeamDefines::INFO_PLAYER_REMOVED_FROM_TRAINING_INSTANSTACE,
             TeamDefines::INFO_TRAINING_INSTANCES_RESETTED, TeamDefines::INFO_TRAINING_INSTANCE_PENDING,
             TeamDefines::INFO_TRAINING_INSTANCE_STARTED, TeamDefines::INFO_TRAINING_INSTANCE_FINISHED,
             TeamDefines::INFO_TRAINING_INSTANCE_START_FAILED, TeamDefines::INFO_PLAYER_UPDATE,
             TeamDefines::INFO_TEAM_UPDATE })
        hear(change, { this, &TrainingSelectionMediator::refresh });
}

TrainingSelectionMediator::~TrainingSelectionMediator() = default;

void TrainingSelectionMediator::onRegister()
{
    const auto runs = find<TrainingInstanceProxy>();
    const auto players = find<PlayerProxy>();
    const auto timers = find<SuperTimerProxy>();
    // Ready is a player who is no dummy, not leaving, in no run and no longer injured; the cure
    // must lie strictly before the server time. The null test comes first because the other tests
    // use the player.
    const auto isPlayerReadyForTraining = [=](const Ref<PlayerVo>& player) {
        return player && !player->isDummy && !players->isLeaving(player) && !runs->isTaken(player)
            && players->getPlayerStatus(player)->injuryCuredTimestamp < timers->serverTime();
    };
    m_view = make<TrainingSelectionUi>(
        isPlayerReadyForTraining, [=](const auto& run) { return timers->getProgressByContent(run); },
        [=](const auto& player) { return players->getPlayerStatus(player); });
    m_view->setZones(*find<LineUpProxy>()->getAllZones());
    m_view->addToTrainingSignal.add(
        this, [this](const Ref<PlayerVo>& player, const Ref<TrainingInstanceVo>& run) {
            send(TeamDefines::CMD_ADD_PLAYER_TO_TRAINING,
                make<TrainingNotificationVo>(player, run->training, run));
        });
    m_view->removeFromTrainingSignal.add(
        this, [this](const Ref<TrainingInstanceVo>&, const Ref<PlayerVo>& player) {
            send(TeamDefines::CMD_REMOVE_PLAYER_FROM_TRAINING, make<TrainingNotificationVo>(player));
        });
    m_view->trainingChangeSignal().add(this, &TrainingSelectionMediator::showState);
    m_view->confirmSignal.add(this, &TrainingSelectionMediator::checkTime);
    m_view->accelerateSignal.add(this, &TrainingSelectionMediator::accelerate);
    m_view->closeSignal().add(this, &TrainingSelectionMediator::close);
    m_view->helpSignal().add(this, [this] { send(FAQDefines::INFO_FAQ_POPUP_REQUESTED); });
    DialogMediator::onRegister();
}

void TrainingSelectionMediator::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    const auto sounds = find<SoundProxy>();
    m_view->setSounds(
        click, close, sounds->getSoundByName(SoundDefines::DRAG), sounds->getSoundByName(SoundDefines::DROP));
}

// What is shown

void TrainingSelectionMediator::show(const Ref<GameItemInstanceVO>& building)
{
    // Set before fill(), which reads it without a null test; refresh() can rely on it because it
    // fills only while the dialog is open.
    m_building = building;
    m_view->setMaxTrainingStrength(find<TrainingProxy>()->getMaxTrainingStrength());
    m_view->setNpc(npc("trainer"));
    fill();
    if (!isOpen())
        open(m_view->displayObject(), PopupDefines::FULLSCREEN);
}

void TrainingSelectionMediator::refresh()
{
    if (isOpen())
        fill();
}

void TrainingSelectionMediator::fill()
{
    m_view->setTeam(find<TeamProxy>()->myTeam());
    m_view->setTrainigns(find<TrainingInstanceProxy>()->getTrainingInstancesByItem(m_building->gameItem()));
    showState();
}

void TrainingSelectionMediator::showState()
{
    const auto run = m_view->currentTrainingInstance();
    // Without a selected run the cost is 0 and both states are false. A negative startedTimestamp
    // counts as not started.
    m_view->setCurrentTrainingInstanceState(run ? find<TrainingInstanceProxy>()->sumTrainingCosts(run) : 0,
        run && run->startedTimestamp >= 0, run && run->isPending);
}

// Starting

void TrainingSelectionMediator::checkTime(const Ref<TrainingInstanceVo>& run)
{
    const auto schedule = find<IUpcomingMatches>();
    const auto match
        = schedule ? schedule->getNextMatchByTeam(find<TeamProxy>()->currentTeam()) : Ref<MatchVO>();
    const double end = find<SuperTimerProxy>()->serverTime() + run->training->duration;
    // Without a schedule or a next match there is nothing to miss. At server time 1,000 a training
    // of 600 ends at 1,600: a match at 1,500 raises the question, one at 1,600 does not.
    if (!match || !(end > match->startTimestamp))
        return send(TeamDefines::INFO_TRAINING_TIME_CHECKED);
    const auto question = make<ConfirmationPopupVo>();
    question->npc = "manager";
    question->message = _("If you start a training now your players will miss the next match!");
    // Confirming sends the same notification as the direct way above, so both go on in
    // checkMoney().
    question->confirmNotification = TeamDefines::INFO_TRAINING_TIME_CHECKED;
    send(PopupDefines::INFO_CONFIRMATION_REQUIRED, question);
}

void TrainingSelectionMediator::checkMoney()
{
    // The notification carries no run, so the selected one is read again; if there is none by the
    // time the question is answered, nothing starts.
    const auto run = m_view->currentTrainingInstance();
    if (!run)
        return;
    const auto purse = find<UserDataProxy>()->purse();
    // With costs of 900 and 700 in the purse, 200 are missing and are converted; with 900 or more
    // in it the order goes out at once with a premium of 0.
    const double missing = find<TrainingInstanceProxy>()->sumTrainingCosts(run) - purse->standardMoney;
    const auto order
        = [&](int premium) { return make<TrainingNotificationVo>(nullptr, nullptr, run, premium); };
    if (!(missing > 0))
        return send(TeamDefines::CMD_START_TRAININGS, order(0));
    const int price = find<PortalConfigurationProxy>()->calculatePremiumMoneyForStandard(missing);
    const auto question = make<ConfirmationPopupVo>();
    question->npc = "trainer";
    question->message = StringUtils::replace(_("Do you want to fill in for the missing %1$s {standard_money} "
                                               "for the training with %2$s {premium_money}?"),
        { NumberFormatter().format(missing), price });
    offerForPremium(*question, price, purse->premiumMoney, TeamDefines::CMD_START_TRAININGS, order(price));
    send(PopupDefines::INFO_CONFIRMATION_REQUIRED, question);
}

// Ending early

void TrainingSelectionMediator::accelerate(const Ref<TrainingInstanceVo>& run)
{
    if (find<CommunicatorRequestProxy>()->isSentFor(CommunicatorApiDefines::FINISH_TRAINING, run))
        return; // paid a moment ago
    // A run past its end would give a negative time, so it is held at 0 for both the price and the
    // order.
    const double timeLeft = std::max(0.0, run->finishedTimestamp - find<SuperTimerProxy>()->serverTime());
    // The time is paid for each player: if the time left costs 3, a run with 4 players costs 12.
    const int price
        = find<PortalConfigurationProxy>()->calculatePremiumMoneyForTime(timeLeft) * run->players->size();
    const auto question = make<ConfirmationPopupVo>();
    question->npc = "trainer";
    question->headline = _("Complete Training");
    question->message = StringUtils::replace(_("End %1$s for %2$s {premium_money} immediately?"),
        { run->training->freshnessStrength > 0 ? _("Regeneration") : _("Training"), price });
    question->abortNotification = TeamDefines::INFO_TRAINING_INSTANCE_FINISHED; // it ends by itself
    // Names the run, since the end of a different run sends the same notification.
    question->abortData = run;
    offerForPremium(*question, price, find<UserDataProxy>()->purse()->premiumMoney,
        TeamDefines::CMD_START_ACCELERATE_TRAINING,
        make<TrainingNotificationVo>(nullptr, nullptr, run, price, toInt(timeLeft)));
    send(PopupDefines::INFO_CONFIRMATION_REQUIRED, question);
}

void TrainingSelectionMediator::close()
{
    // The close button and an opening GPU popup both lead here, so the reset is requested either
    // way.
    takeOff();
    send(TeamDefines::CMD_RESET_TRAINING_INSTANCES);
    leaveCore();
}
