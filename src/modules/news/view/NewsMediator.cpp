/*
 * Waits for the own user and the own team, in either order, then asks once for news and messages.
 * Independently of that, each settings update passes on the ids of viewed news.
 */
#include "modules/news/view/NewsMediator.h"

#include "common/userdata/UserDataProxy.h"
#include "common/userdata/UserSettingsProxy.h"
#include "modules/news/NewsDefines.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/TeamProxy.h"

NewsMediator::NewsMediator()
    : Mediator(NAME)
{
    hear(TeamDefines::INFO_CURRENT_TEAM_CHANGED, { this, &NewsMediator::changeTeam });
    hear(UserDataProxy::INFO_CURRENT_USER_CHANGED, { this, &NewsMediator::changeUser });
    hear(UserSettingsProxy::INFO_SETTINGS_UPDATE, { this, &NewsMediator::readSettings });
}

void NewsMediator::changeUser(const Ref<UserDataVO>& user)
{
    // The current user can be somebody else, so only a match with myUser() counts. Once set, the
    // flag stays.
    m_knowsUser = m_knowsUser || (user && user == find<UserDataProxy>()->myUser());
    load();
}

void NewsMediator::changeTeam(const Ref<TeamVO>& team)
{
    m_knowsTeam = m_knowsTeam || (team && team == find<TeamProxy>()->myTeam());
    load();
}

void NewsMediator::load()
{
    // The exchange is reached only when both are known, so earlier calls don't use up the single
    // request.
    if (!m_knowsUser || !m_knowsTeam || std::exchange(m_hasAsked, true))
        return;
    send(NewsDefines::CMD_LOAD_NEWS);
    send(NewsDefines::CMD_LOAD_USER_MESSAGES, find<UserDataProxy>()->myUser());
}

void NewsMediator::readSettings()
{
    const QString ids = find<UserSettingsProxy>()->getValue(UserSettingsDefines::KEY_VIEWED_NEWS).toString();
    const auto viewed = make<List<QString>>();
    // "5,9" gives two ids. An empty setting gives one empty entry, which equals no id.
    for (const QString& id : ids.split(','))
        viewed->add(id);
    send(NewsDefines::CMD_SET_VIEWED_NEWS, viewed);
}
