/*
 * Turns three events into one dialog. Each handler picks the player or club to show, lets the view
 * announce the event, sets buildings and rewards, and then calls show. Since the view is kept and
 * reused, each handler sets both lists, even to nothing, so that none stays from the event before.
 * Leagues count downwards: the smaller the step, the higher the league.
 */
#include "modules/eventPopup/view/LevelUpPopupMediator.h"

#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/BalancingProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/gui/model/RewardProxy.h"
#include "modules/popups/PopupDefines.h"
#include "modules/sound/SoundDefines.h"
#include "modules/sound/SoundProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/tournament/TournamentDefines.h"

#include <climits>

LevelUpPopupMediator::LevelUpPopupMediator()
    : DialogMediator(NAME)
{
    hear(UserDataDefines::INFO_USER_LEVEL_UP, { this, &LevelUpPopupMediator::showLevelUp });
    hear(TournamentDefines::INFO_TEAM_PROMOTED, { this, &LevelUpPopupMediator::showPromotion });
    hear(TournamentDefines::INFO_TEAM_RELEGATED, { this, &LevelUpPopupMediator::showRelegation });
    m_view->closeSignal().add(this, &LevelUpPopupMediator::close);
}

// The click sound goes unused; the view takes the close sound and one sound each for a new league
// and a new level.
void LevelUpPopupMediator::setSounds(const Ref<SoundVO>&, const Ref<SoundVO>& close)
{
    const auto sounds = find<SoundProxy>();
    m_view->setSounds(close, sounds->getSoundByName(SoundDefines::PROMOTION),
        sounds->getSoundByName(SoundDefines::LEVEL_UP));
}

Ref<UserDataVO> LevelUpPopupMediator::user(const Value& told) const
{
    const auto own = find<UserDataProxy>()->myUser();
    return own ? own : told.as<UserDataVO>();
}

Ref<TeamVO> LevelUpPopupMediator::team(const Value& told) const
{
    const auto own = find<TeamProxy>()->myTeam();
    return own ? own : told.as<TeamVO>();
}

// The empty value passed to user() means that there is no event to fall back on, so a player who
// isn't known yet counts as level 0.
ItemProxy::Items LevelUpPopupMediator::buildingsOf(int leagueStep) const
{
    const auto player = user({});
    return find<ItemProxy>()->getItemsByLeagueStep(
        player ? int(player->experienceLevel) : 0, leagueStep, INT_MAX);
}

void LevelUpPopupMediator::showLevelUp(const Value& told)
{
    const auto user = this->user(told);
    const auto team = this->team({});
    const int level = int(user->experienceLevel);
    m_view->levelUp(*user);
    const auto levels = find<BalancingProxy>(GameDataDefines::EXPERIENC_BALANCING_PROXY_NAME);
    const auto reached = levels->getLevelVoByLevel(level);
    m_view->setRewards(
        reached && reached->reward ? find<RewardProxy>()->splitReward(reached->reward) : nullptr);
    // An unknown club passes INT_MAX as its league step, the lowest end of the league count.
    m_view->setBuildings(
        find<ItemProxy>()->getItemsByLevel(level, team ? team->leagueStep : INT_MAX, INT_MAX));
    show(PopupDefines::WITH_RAYS);
}

void LevelUpPopupMediator::showPromotion(const Value& told)
{
    const auto team = this->team(told);
    m_view->promotion(*team);
    m_view->setBuildings(buildingsOf(team->leagueStep));
    m_view->setRewards(nullptr);
    show(PopupDefines::WITH_RAYS);
}

/// What asks for the league that the club has left can't be bought any more.
void LevelUpPopupMediator::showRelegation(const Value& told)
{
    const auto team = this->team(told);
    m_view->relegation(*team);
    // After a drop from league 3 to 4 the club's step is 4, so the buildings of 3 are asked for
    // and shown as locked.
    m_view->setBuildings(buildingsOf(team->leagueStep - 1), true);
    m_view->setRewards(nullptr);
    show();
}

// While the dialog is open only its contents change, and the type passed is not used.
void LevelUpPopupMediator::show(const QString& type)
{
    m_view->setNpc(npc("reporter"));
    if (!isOpen())
        open(m_view->displayObject(), type);
}
