/*
 * Runs the dialog with the squad and the transfer market as its two tabs. Requests from elsewhere
 * and clicks on a tab take the same way: a notification leads to showSquad() or showMarket(),
 * which set m_state, fill the ui and open the dialog if needed. m_state then decides what
 * refresh() reloads when the team, the user or the offers change. Selling, healing and buying
 * build a confirmation question and hand it to ask(), which locks the profile; finished or
 * cancelled transfers come back as notifications and unlock it. The ui exists only from
 * onRegister() on.
 */
#include "modules/team/view/TeamManagementMediator.h"

#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/gui/NumberFormatter.h"
#include "modules/main/util/StringUtils.h"
#include "modules/popups/Messages.h"
#include "modules/shop/PremiumOffer.h"
#include "modules/sound/SoundDefines.h"
#include "modules/sound/SoundProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/PlayerProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/team/model/TransferMarketProxy.h"
#include "modules/team/notifications/TeamNotifications.h"
#include "modules/team/view/ui/TeamManagementUi.h"
#include "modules/tournament/model/LeagueStepProxy.h"
#include "modules/tutorial/FAQDefines.h"
#include "modules/tutorial/TutorialDefines.h"
#include "runtime/locale/Texts.h"

using StringUtils::replace;

TeamManagementMediator::TeamManagementMediator()
    : DialogMediator(NAME)
{
    hear(TeamDefines::INFO_TEAM_MANAGEMENT_REQUESTED, { this, &TeamManagementMediator::showSquad });
    hear(TeamDefines::INFO_TRANSFERMARKET_REQUESTED, { this, &TeamManagementMediator::showMarket });
    hear(TeamDefines::INFO_PLAYER_UPDATE, { this, &TeamManagementMediator::updatePlayer });
    for (const char* change : { TeamDefines::INFO_TEAM_UPDATE, UserDataProxy::INFO_USER_UPDATE,
             TeamDefines::INFO_TRANSFER_MARKET_PLAYERS_UPDATE })
        hear(change, { this, &TeamManagementMediator::refresh });
    // Both transfers share one handler and differ only in the ui method called for the sound. The
    // lambda copies that method pointer, because the handler outlives this loop.
    for (const auto& [transfer, playSound] :
        { std::pair { TeamDefines::INFO_PLAYER_SOLD, &TeamManagementUi::playerSold },
            { TeamDefines::INFO_PLAYER_BOUGHT, &TeamManagementUi::playerBought } })
        hear(transfer, { this, [this, playSound = playSound](const Ref<PlayerVo>& player) {
                            finishTransfer(player, playSound);
                        } });
    hear(TeamDefines::INFO_PLAYER_TRANSFER_CANCELD, { this, [this] { m_ui->unlockProfile(); } });
    hear(PopupDefines::INFO_GPU_POPUP_OPENED, { this, &TeamManagementMediator::close });
}

void TeamManagementMediator::onRegister()
{
    const auto market = find<TransferMarketProxy>();
    const auto players = find<PlayerProxy>();
    const auto users = find<UserDataProxy>();
    const auto teams = find<TeamProxy>();
    // The questions are answered on demand: myUser() and myTeam() are asked at each call, so the
    // requirements follow the present user and team. The proxies are captured by value because the
    // callbacks outlive this method.
    m_ui = make<TeamManagementUi>(PlayerProfileRenderer::Questions {
        .buyRequirements =
            [=](const Ref<PlayerVo>& player) {
                return market->getPlayerPurchaseRequirements(player, users->myUser(), teams->myTeam());
            },
        .missingBuyRequirements =
            [=](const Ref<PlayerVo>& player) {
                return market->getMissingPlayerPurchaseRequirements(player, users->myUser(), teams->myTeam());
            },
        .missingSellRequirements = {},
        .playerStatus = [=](const Ref<PlayerVo>& player) { return players->getPlayerStatus(player); },
    });
    m_ui->closeSignal().add(this, &TeamManagementMediator::close);
    m_ui->helpSignal().add(this, [this] { send(FAQDefines::INFO_FAQ_POPUP_REQUESTED); });
    m_ui->sellSignal().add(this, &TeamManagementMediator::sell);
    m_ui->buySignal().add(this, &TeamManagementMediator::buy);
    m_ui->recoverSignal().add(this, &TeamManagementMediator::heal);
    m_ui->setStateNames(_("My team"), _("Transfers"));
    m_ui->stateChangeSignal().add(this, &TeamManagementMediator::changeTab);
    m_ui->setZones(*find<LineUpProxy>()->getAllZones());
    // The signal may be null, and then nothing is connected.
    if (const auto repeat = m_ui->repeatTutorialSignal())
        repeat->add(this, [this] { send(TutorialDefines::INFO_TRANSFER_MARKET_REPEAT_TUTORIAL); });
    DialogMediator::onRegister();
}

void TeamManagementMediator::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    const auto sounds = find<SoundProxy>();
    // Needs m_ui, so onRegister() must have made it before this is called.
    m_ui->setSounds(click, close, sounds->getSoundByName(SoundDefines::PLAYER_BOUGHT),
        sounds->getSoundByName(SoundDefines::PLAYER_SOLD));
}

// Showing

void TeamManagementMediator::showSquad()
{
    m_ui->setUser(find<UserDataProxy>()->myUser());
    m_ui->setTeam(find<TeamProxy>()->myTeam());
    enterSquad();
    open();
}

/// Offers come and go, so the page is loaded anew.
void TeamManagementMediator::showMarket()
{
    enterMarket();
    m_ui->setUser(find<UserDataProxy>()->myUser());
    open();
    // No new request goes out while a page is loading. The refresh() below must come after open(),
    // since it does nothing on a closed dialog; it shows the current page at once, and
    // INFO_TRANSFER_MARKET_PLAYERS_UPDATE refreshes it later.
    if (!find<TransferMarketProxy>()->isLoading())
        send(TeamDefines::CMD_FILTER_RESULT, make<FilterNotificationVo>());
    refresh();
}

void TeamManagementMediator::open()
{
    // An open dialog keeps its place; the caller has already switched the tab.
    if (isOpen())
        return;
    m_ui->setNpc(npc("trainer"));
    DialogMediator::open(m_ui->displayObject(), PopupDefines::FULLSCREEN);
}

/// The state comes first, so that the tab's change tells nothing new.
void TeamManagementMediator::enterSquad()
{
    m_state = _("My team");
    m_ui->setState(
        m_state, m_state, _("Here you can inspect details of your players and also sell them if required."));
}

void TeamManagementMediator::enterMarket()
{
    m_state = _("Transfers");
    m_ui->setState(m_state, m_state,
        _("On the transfer market are regularly new players available that can be bought by you. The market "
          "price is made up mainly by the strength of the player, his talent and his age."));
}

/// Others hear of it, too, such as the tutorials.
void TeamManagementMediator::changeTab(const QString& name)
{
    // With "My team" shown, a click on "Transfers" sends INFO_TRANSFERMARKET_REQUESTED, which this
    // mediator hears itself and answers with showMarket(). That sets m_state before setState(), so
    // a change signal from there finds equal names and sends nothing, which prevents a loop.
    if (name != m_state)
        send(name == _("Transfers") ? TeamDefines::INFO_TRANSFERMARKET_REQUESTED
                                    : TeamDefines::INFO_TEAM_MANAGEMENT_REQUESTED);
}

void TeamManagementMediator::refresh()
{
    if (!isOpen())
        return;
    // m_state holds the translated tab name, so it must be compared with the translation of the
    // very same text.
    if (m_state == _("Transfers"))
        m_ui->setMarketPage(find<TransferMarketProxy>()->getCurrentPage());
    else
        m_ui->setTeam(find<TeamProxy>()->myTeam());
}

void TeamManagementMediator::updatePlayer(const Ref<PlayerVo>& player)
{
    refresh();
    // The detail is set on the squad tab alone; on the market a player update only reloads the
    // page.
    if (isOpen() && m_state == _("My team"))
        m_ui->setDetail(player);
}

void TeamManagementMediator::finishTransfer(
    const Ref<PlayerVo>& player, void (TeamManagementUi::*playSound)())
{
    if (isOpen()) {
        // Only the profile of the player just transferred is reset; another one that is selected
        // stays.
        if (player == m_ui->selectedDetail())
            m_ui->resetProfile();
        ((*m_ui).*playSound)();
        refresh();
    }
    // Outside the check above: the lock set by ask() must go even if the dialog was closed
    // meanwhile.
    m_ui->unlockProfile();
}

// Selling, healing and buying

void TeamManagementMediator::sell(const Ref<PlayerVo>& player)
{
    const int required = requiredPlayers();
    const auto players = find<PlayerProxy>();
    const auto isStaying = [&](const Ref<PlayerVo>& member) { return !players->isLeaving(member); };
    // Players already on their way out do not count. With 18 required, 19 staying players allow a
    // sale, while 19 of whom one is leaving count as 18 and are refused.
    if (std::ranges::count_if(*squadOf(player->team.lock()), isStaying) <= required) {
        const QString refusal
            = _("You cannot sell %1$s. Your team requires at least %2$s players to compensate deficits.");
        return tellPlayer(*this, replace(refusal, { player->fullName(), required }),
            _("Your players are your capital"), npc("trainer"));
    }
    const auto question = make<ConfirmationPopupVo>();
    question->message = replace(_("Do you want to let %1$s go for %2$s {standard_money}?"),
        { player->fullName(), NumberFormatter().format(player->price) });
    question->confirmNotification = TeamDefines::CMD_SELL_PLAYER;
    question->confirmData = make<PlayerNotificationVo>(player);
    ask(player, question);
}

int TeamManagementMediator::requiredPlayers() const
{
    constexpr int WITHOUT_A_LEAGUE = 18;
    const auto steps = find<LeagueStepProxy>();
    const auto step = steps ? steps->ownLeagueStep() : nullptr;
    // The fallback of 18 applies both when the league proxy is absent and when it returns no step.
    return step ? step->requiredPlayers : WITHOUT_A_LEAGUE;
}

void TeamManagementMediator::heal(const Ref<PlayerVo>& player)
{
    const auto rates = find<PortalConfigurationProxy>();
    const double left = player->injuriesData->time - find<SuperTimerProxy>()->serverTime();
    const int matchDay = rates->matchDay();
    // A begun match day counts in full: 30 hours left with match days of 24 hours give 1.25, so 2
    // are charged. A length of 0 or less cannot be divided by and counts as one day.
    const double days = matchDay > 0 ? std::ceil(left / matchDay) : 1;
    const int price = rates->calculatePremiumMoneyForHealing(days);

    const auto question = make<ConfirmationPopupVo>();
    question->npc = "trainer";
    question->message = replace(_("Do you want to restore the health of %1$s for %2$s {premium_money}?"),
        { player->fullName(), NumberFormatter().format(price) });
    offerForPremium(*question, price, find<UserDataProxy>()->purse()->premiumMoney,
        TeamDefines::CMD_HEALING_PLAYER, make<PlayerNotificationVo>(player, price));
    ask(player, question);
}

void TeamManagementMediator::buy(const Ref<PlayerVo>& player)
{
    const auto purse = find<UserDataProxy>()->purse();
    const NumberFormatter numbers;
    const auto question = make<ConfirmationPopupVo>();
    question->npc = "manager";
    int premium = 0;
    // Premium players are paid for in premium money alone. For others the purse decides: with
    // 4,200 in it, a price of 5,000 leaves 800 short, and only these 800 are converted; with 5,000
    // or more nothing is missing and premium stays 0.
    if (player->isPremiumPlayer) {
        premium = player->premiumPrice;
        question->message = replace(_("Do you want to buy %1$s for %2$s {premium_money}?"),
            { player->fullName(), numbers.format(premium) });
    } else if (const double missing = player->price - purse->standardMoney; missing > 0) {
        premium = find<PortalConfigurationProxy>()->calculatePremiumMoneyForStandard(missing);
        question->message
            = replace(_("You are %1$s short. Do you want to fill in with %2$s {premium_money}?"),
                { numbers.format(missing), premium });
    } else {
        question->message = replace(_("Do you want to buy %1$s for %2$s {standard_money}?"),
            { player->fullName(), numbers.format(player->price) });
    }
    offerForPremium(*question, premium, purse->premiumMoney, TeamDefines::CMD_BUY_PLAYER,
        make<PlayerNotificationVo>(player, premium));
    ask(player, question);
}

void TeamManagementMediator::ask(const Ref<PlayerVo>& player, const Ref<ConfirmationPopupVo>& question)
{
    m_ui->lockProfile();
    // Cancelling sends INFO_PLAYER_TRANSFER_CANCELD, whose handler from the constructor unlocks
    // the profile again.
    question->cancelNotification = TeamDefines::INFO_PLAYER_TRANSFER_CANCELD;
    question->cancelData = player;
    send(PopupDefines::INFO_CONFIRMATION_REQUIRED, question);
}
