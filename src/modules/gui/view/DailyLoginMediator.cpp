/*
 * Keeps the daily steps, rewards and settings as they arrive, and shows them in a popup that is
 * built on the first request to greet. Since the notifications may come before the popup or after
 * it, the setters store what they are told and pass it on only while a view is there; greeting
 * then hands the stored values to the new view. User and team are looked up at that moment
 * instead. Closing saves the last reward received and lets go of the view.
 */
#include "modules/gui/view/DailyLoginMediator.h"

#include "common/gamedata/model/ItemProxy.h"
#include "common/userdata/Invitation.h"
#include "common/userdata/UserDataProxy.h"
#include "common/userdata/UserSettingsProxy.h"
#include "modules/gameservices/GameServicesDefines.h"
#include "modules/gui/GuiDefines.h"
#include "modules/popups/Messages.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/locale/Texts.h"

DailyLoginMediator::DailyLoginMediator()
    : DialogMediator(NAME)
{
    hear(GuiDefines::INFO_OPEN_DAILY_LOGIN_POPUP, { this, &DailyLoginMediator::greet });
    hear(UserDataDefines::INFO_DAILY_LOGIN_STEPS_LOADED, { this, &DailyLoginMediator::setSteps });
    hear(GuiDefines::INFO_JOINS_UPDATED, { this, &DailyLoginMediator::setJoined });
    hear(GuiDefines::INFO_REWARDS_PARSED, { this, &DailyLoginMediator::setRewards });
    hear(UserSettingsProxy::INFO_SETTINGS_UPDATE, { this, &DailyLoginMediator::setSettings });
    hear(UserDataProxy::INFO_CURRENT_USER_CHANGED, { this, &DailyLoginMediator::setUser });
    hear(TeamDefines::INFO_CURRENT_TEAM_CHANGED, { this, &DailyLoginMediator::setTeam });
    hear(GuiDefines::INFO_DAILY_LOGIN_REWARD_RECEIVED, { this, &DailyLoginMediator::showReward });
    hear(GuiDefines::INFO_DAILY_LOGIN_REWARD_FAILED, { this, &DailyLoginMediator::refuse });
}

void DailyLoginMediator::greet()
{
    // Both lists are loaded anew at every request, even if the popup has been shown before; the
    // flag below holds back only the popup.
    send(GuiDefines::CMD_LOAD_USER_INVENTATIONS);
    send(UserDataDefines::CMD_LOAD_DAILY_LOGIN_STEPS);
    if (std::exchange(m_hasGreeted, true))
        return;
    m_view = make<DailyLoginPopupUi>(
        [items = find<ItemProxy>()](const QString& id) { return items->getItemById(id); });
    m_view->closeSignal().add(this, &DailyLoginMediator::close);
    m_view->inviteFriendSignal().add(this, [this] { inviteFriends(*this); });
    m_view->collectRewardSignal.add(this, [this] { send(GuiDefines::CMD_COLLECT_DAILY_REWARD); });
    giveSounds();
    m_view->setNpc(npc("manager"));
    // Handed over only if some have come, as setSettings reads from the dictionary without asking
    // whether there is one.
    if (m_settings)
        setSettings(m_settings);
    if (m_steps)
        m_view->setDailyLoginSteps(m_steps);
    m_view->setRewards(m_rewards);
    // The changes of user and team may have been told before there was a view, so the present ones
    // are fetched here.
    setUser(find<UserDataProxy>()->myUser());
    setTeam(find<TeamProxy>()->myTeam());
    open(m_view->displayObject(), PopupDefines::FULLSCREEN);
}

void DailyLoginMediator::close()
{
    // Emptying the member first makes a second call end at the check, and keeps later
    // notifications from a closing view. The local reference holds the view until its reward id
    // has been read.
    const auto view = std::exchange(m_view, nullptr);
    if (!view)
        return;
    send(UserDataDefines::CMD_SAVE_USER_SETTING,
        make<SaveSettingVO>(UserSettingsDefines::KEY_LAST_RECEIVED_REWARD, view->lastReceivedRewardId));
    takeOff();
}

void DailyLoginMediator::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    if (m_view)
        m_view->setSounds(click, close);
}

// What it shows

void DailyLoginMediator::setSteps(const Value& steps)
{
    m_steps = steps;
    if (m_view)
        m_view->setDailyLoginSteps(steps);
}

void DailyLoginMediator::setJoined(int joined)
{
    if (m_view)
        m_view->setJoined(joined);
}

void DailyLoginMediator::setRewards(const Rewards& rewards)
{
    m_rewards = rewards;
    if (m_view)
        m_view->setRewards(rewards);
}

void DailyLoginMediator::setSettings(const Ref<Dict>& settings)
{
    m_settings = settings;
    if (!m_view)
        return;
    // The setting may hold the word "null" as text; that counts as no reward received, just like
    // an empty id.
    const auto id = settings->get<QString>(UserSettingsDefines::KEY_LAST_RECEIVED_REWARD);
    m_view->lastReceivedRewardId = id == "null" ? QString() : id;
}

void DailyLoginMediator::setUser(const Ref<UserDataVO>& user)
{
    // The notification also tells of a friend whose club is visited, so only the player's own
    // record may set the count.
    if (m_view && user && user == find<UserDataProxy>()->myUser())
        m_view->setDailyLoginCount(user->dailyLoginCount);
}

void DailyLoginMediator::setTeam(const Ref<TeamVO>& team)
{
    // As with the user: the logo stays that of the player's own team while another team is the
    // current one.
    if (m_view && team && team == find<TeamProxy>()->myTeam())
        m_view->setLogo(team->teamLogo);
}

// The bonus

void DailyLoginMediator::showReward(const Value& premiumMoney)
{
    if (m_view)
        m_view->setDailyLoginReward(premiumMoney.to<QString>());
    // Counted for the event even if the popup has been closed before the answer came.
    send(GameServicesDefines::CMD_INCREMENT_SPECIAL_EVENT_COUNTER);
}

void DailyLoginMediator::refuse()
{
    tellPlayer(*this, _("You've already collected your daily Login Reward."));
}
