/*
 * Keeps the teams, with m_teams holding one record per id that lookups, answers and notifications
 * share. Team records from the backend go through fill(), which makes a missing entry, or
 * updateTeam(), which doesn't; both end in apply(), where the record is mapped, completed and
 * announced. m_currentTeamId follows the grid on the screen, but is set only when the team's
 * answer has come, in setCurrentTeam(). m_myTeamId is set there too, the first time the own grid
 * is shown. The rest sends changes of the own club to the backend and keeps squads in step with
 * line-ups and trainings.
 */
#include "modules/team/model/TeamProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/communicator2/requests/vo/Parameters.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/asyncupdate/AsyncUpdateProxy.h"
#include "modules/main/MainDefines.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/TeamModels.h"
#include "modules/team/model/CatalogueProxies.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/PlayerProxy.h"
#include "modules/team/model/TrainingInstanceProxy.h"
#include "runtime/data/Json.h"

namespace {

// Both limits are allowed lengths themselves. QString counts UTF-16 units, so a character outside
// the basic plane counts as two.
bool hasAllowedLength(const QString& name)
{
    return name.size() >= MainDefines::TEAM_NAME_MIN_LENGTH
        && name.size() <= MainDefines::TEAM_NAME_MAX_LENGTH;
}

QString idOf(const Value& record) { return readMember(record, "id").to<QString>(); }
QString userServerOf(const Ref<UserDataVO>& user) { return user ? user->userServerId : QString(); }

} // namespace

TeamProxy::TeamProxy()
    : Proxy(NAME)
    , m_mapper(make<ConventionMapper>(
          QHash<QString, QString> { { "tactical_alignment", "alignment" }, { "logo_data", "teamLogo" } }))
{
}

void TeamProxy::onRegister()
{
    // Colours come as hexadecimal digits: "ff8000" becomes 16744448. Text that isn't a hexadecimal
    // number gives 0. logoChanged() writes them the other way round.
    const Handler readColour = [](const QString& digits) { return digits.toUInt(nullptr, 16); };
    m_mapper->addDataProvider("first_color", "teamLogo.primaryColor", readColour);
    m_mapper->addDataProvider("second_color", "teamLogo.secondaryColor", readColour);
    m_mapper->addDataProvider("club_id", "club", { &*find<ClubProxy>(), &ClubProxy::getClubById });
    m_mapper->addDataProvider("domain_type", "isNpc", [](const QString& type) { return type == "NpcTeam"; });
    find<AsyncUpdateProxy>()->addMapper(&Class::of<TeamVO>(), m_mapper);
}

// Looking up

Ref<TeamVO> TeamProxy::myTeam() const
{
    // The own grid is asked first; m_myTeamId serves while there is no grid or it names no team.
    const auto grid = find<GridDataProxy>()->myGrid();
    return m_teams.find(grid && !grid->teamId.isEmpty() ? grid->teamId : m_myTeamId);
}

bool TeamProxy::isShown(const Ref<TeamVO>& team) const
{
    // The current team alone isn't enough: it stays the old one until the next team's answer is
    // in, so the chosen user and the grid's items are checked as well.
    return team && team == currentTeam() && team->userId == find<UserDataProxy>()->chosenUserId()
        && find<GridItemInstanceProxy>()->isComplete();
}

Ref<TeamVO> TeamProxy::getTeamById(const QString& id)
{
    return id.isEmpty() ? Ref<TeamVO>() : m_teams.get(id);
}

// Loading

Ref<RequestVo> TeamProxy::requestFor(const QString& teamId) const
{
    return make<RequestVo>(CommunicatorApiDefines::GET_TEAM,
        make<GetTeamParameters>(teamId, userServerOf(find<UserDataProxy>()->currentUser())));
}

void TeamProxy::loadTeamById(const QString& id, bool withPlayers, const Value& answerTo)
{
    if (id.isEmpty())
        throw Error("No teamId Defined: " + id);
    // The own team is answered from m_teams without a request, at most its players are loaded.
    // Before it is known, its id is requested like any other.
    if (const auto own = myTeam(); !own || own->id != id)
        find<CommunicatorRequestProxy>()->sendRequest(
            requestFor(id), Handler(this, &TeamProxy::setTeam), {}, { withPlayers, answerTo });
    else if (withPlayers)
        find<PlayerProxy>()->loadPlayersByTeam(own, answerTo);
    else
        answer(answerTo, own);
}

// The two values after the response are those that loadTeamById() gave along with the request.
void TeamProxy::setTeam(const Ref<ResponseVo>& response, bool withPlayers, const Value& answerTo)
{
    const auto team = fill(response->data);
    if (withPlayers)
        find<PlayerProxy>()->loadPlayersByTeam(team, answerTo);
    else
        answer(answerTo, team);
}

void TeamProxy::loadTeamsByIds(const Ref<AnyList>& ids, const Value& answerTo)
{
    if (!ids)
        throw Error("No teamIds Defined: " + Value().toString());
    loadTeamsFrom(0, ids, answerTo);
}

/// Some at a time: they stand in the request's address, and backends refuse long ones.
void TeamProxy::loadTeamsFrom(int first, const Ref<AnyList>& ids, const Value& answerTo)
{
    // With 250 ids the calls start at 0, 100 and 200 and ask for 100, 100 and 50. The fourth
    // starts at 250, finds no ids left and answers. An empty list is answered at once, without a
    // request.
    constexpr int MOST = 100;
    const auto next = make<List<QString>>();
    const int end = std::min(first + MOST, ids->size());
    for (int i = first; i < end; ++i)
        next->add(ids->get(i).to<QString>());
    if (next->size() > 0)
        return find<CommunicatorRequestProxy>()->sendRequest(
            make<RequestVo>(CommunicatorApiDefines::GET_TEAMS, make<GetTeamsParameters>(next)),
            Handler(this, &TeamProxy::setTeams), {}, { end, ids, answerTo });

    // The answer is built from the ids, not from the responses, so it has an entry for each id
    // even if the backend left one out or an id stands there twice.
    const auto teams = make<List<Ref<TeamVO>>>();
    for (const Value& id : elements(ids))
        teams->add(m_teams.find(id.to<QString>()));
    answer(answerTo, teams);
}

void TeamProxy::setTeams(
    const Ref<ResponseVo>& response, int next, const Ref<AnyList>& ids, const Value& answerTo)
{
    // Records without id are passed over here because fill() throws on them, and that would break
    // the chain before the caller gets an answer.
    for (const Value& record : elements(response->data))
        if (!idOf(record).isEmpty())
            fill(record);
    loadTeamsFrom(next, ids, answerTo);
}

Ref<TeamVO> TeamProxy::fill(const Value& record)
{
    if (idOf(record).isEmpty())
        throw InvalidResponseError(" a team without id");
    // get() makes the record if there is none. One that exists is filled in place, so whoever
    // holds it sees the new values.
    const auto team = m_teams.get(idOf(record));
    apply(team, record);
    return team;
}

Ref<TeamVO> TeamProxy::updateTeam(const Value& record)
{
    // find() instead of get(): an update of a team that nobody has loaded must not leave a
    // half-filled record behind.
    const auto team = m_teams.find(idOf(record));
    if (team)
        apply(team, record);
    return team;
}

void TeamProxy::apply(const Ref<TeamVO>& team, const Value& told)
{
    const Value record = find<CommunicatorRequestProxy>()->newest<TeamVO>(told);
    m_mapper->mapData(team, record);
    // This has to follow the mapping, which brings isNpc, the name and the emblem if there is one.
    // An emblem from the backend is kept.
    if (team->isNpc && !team->teamLogo)
        team->teamLogo = createLogoFormString(team->name);
    team->timeStamp = find<SuperTimerProxy>()->serverTime();
    find<LineUpProxy>()->setLineup(team, record);
    find<AsyncUpdateProxy>()->replaceUpdates(
        team, readMember(record, "delayed_value_updates"), TeamDefines::INFO_TEAM_UPDATE);
    // Sent last, so that listeners find the line-up and the planned updates already in place.
    send(TeamDefines::INFO_TEAM_UPDATE, team);
}

// The current team

void TeamProxy::changeCurrentTeam(const Ref<GridVO>& grid)
{
    // A grid without a team has nothing to load, so currentTeam() is empty from now on. The old
    // team isn't announced as gone.
    if (grid->teamId.isEmpty()) {
        m_currentTeamId.clear();
        return;
    }
    find<CommunicatorRequestProxy>()->sendRequest(
        requestFor(grid->teamId), Handler(this, &TeamProxy::setCurrentTeam), {}, { grid });
}

void TeamProxy::setCurrentTeam(const Ref<ResponseVo>& response, const Ref<GridVO>& grid)
{
    const auto grids = find<GridDataProxy>();
    const QString id = idOf(response->data);
    // An answer for the team that is current already is dropped whole: it neither fills the record
    // nor loads players and trainings again. teamCreated() relies on knowing this.
    if (id == m_currentTeamId || !(grid == grids->currentGrid())) // by now another club may be on the screen
        return;
    m_currentTeamId = id;
    // Worked out before m_myTeamId is set, as the condition would no longer hold further down
    // where it is needed again.
    const bool isNewOwnTeam = m_myTeamId.isEmpty() && grids->isOwnGrid();
    if (isNewOwnTeam)
        m_myTeamId = id; // before others hear of the team
    const auto team = fill(response->data);
    find<PlayerProxy>()->loadPlayersByTeam(team);
    // Happens once, since m_myTeamId is never cleared. It must come after fill():
    // loadOwnCalendar() looks the team up in m_teams and would find nothing earlier.
    if (isNewOwnTeam)
        loadOwnCalendar();
    find<TrainingInstanceProxy>()->loadTrainingInstancesByTeam(team);
    send(TeamDefines::INFO_CURRENT_TEAM_CHANGED, team);
}

/// What lies before the own team: matches, tournaments and seasons.
void TeamProxy::loadOwnCalendar()
{
    const auto team = m_teams.find(m_myTeamId);
    // Each of the three is asked for by its interface and left out if nobody provides it.
    if (const auto schedule = find<IMatchSchedule>())
        schedule->loadSchedulesMatchesByTeam(team);
    if (const auto tournaments = find<ITournaments>())
        tournaments->loadPendingTournaments(team);
    if (const auto seasons = find<ISeasons>())
        seasons->loadTournamentInstance(team);
}

// The own club

void TeamProxy::createTeam(const QString& name, const Ref<LogoVO>& logo, const Ref<ClubVo>& club)
{
    // What is given is stored before anything can stop the try, so that a later call with only the
    // missing part can go on from there.
    if (club)
        m_chosenClub = club;
    if (logo) // also if the name is refused: the player goes on with it
        m_chosenLogo = logo;
    // A null name, which is the default, means that the earlier one stays. An empty one isn't null
    // and is checked like any other. Spaces at the ends don't count: "  Rovers  " is measured as 6
    // characters, not 10.
    if (!name.isNull()) {
        m_chosenName = name.trimmed();
        if (!hasAllowedLength(m_chosenName)) {
            onCreationFailed();
            return;
        }
    }
    // In this version a club must be chosen first. Nothing is sent until createTeam() is called
    // again with one; the name and emblem are kept for that call. Elsewhere the club's id is just
    // left empty.
    if (!m_chosenClub && MainDefines::VERSION == MainDefines::DACH_VERSION) {
        send(TeamDefines::INFO_CLUB_SELECTION_REQUIRED);
        return;
    }
    const QString clubId = m_chosenClub ? m_chosenClub->id : QString();
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::CREATE_TEAM,
            make<TeamParameters>(find<GridDataProxy>()->myGrid()->id, m_chosenName, QString(), clubId,
                ownUserServer(), m_chosenLogo)),
        Handler(this, &TeamProxy::teamCreated), Handler(this, &TeamProxy::onCreationFailed));
}

void TeamProxy::teamCreated(const Ref<ResponseVo>& response)
{
    // The current team can't go through setCurrentTeam(), which returns early for the same id and
    // would lose the new values.
    if (idOf(response->data) == m_currentTeamId)
        updateTeam(response->data); // a new name for the club that there was
    else
        setCurrentTeam(response, find<GridDataProxy>()->myGrid());
}

QString TeamProxy::sentName() const
{
    // A change of name counts before a founding. If several of one kind are under way, the one
    // sent last gives the name.
    for (const auto url : { CommunicatorApiDefines::CHANGE_TEAM_NAME, CommunicatorApiDefines::CREATE_TEAM })
        if (const auto sent = find<CommunicatorRequestProxy>()->underWay(url); !sent.empty())
            return readMember(sent.back()->parameters, "name").to<QString>();
    return {};
}

Ref<LogoVO> TeamProxy::sentLogo() const
{
    // Rests on changeTeamLogo() naming the emblem in the request's options.
    return find<CommunicatorRequestProxy>()->lastSent<LogoVO>(CommunicatorApiDefines::CHANGE_TEAM_LOGO);
}

void TeamProxy::changeTeamLogo(const Ref<TeamVO>& team, const Ref<LogoVO>& logo)
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::CHANGE_TEAM_LOGO,
            make<TeamParameters>(QString(), QString(), team->id, QString(), ownUserServer(), logo),
            RequestOptions { .about = { logo } }),
        Handler(this, &TeamProxy::logoChanged), {}, { logo, team });
}

void TeamProxy::logoChanged(const Ref<ResponseVo>&, const Ref<LogoVO>& logo, const Ref<TeamVO>& team)
{
    // The emblem is changed only now that the backend has accepted it; until then sentLogo() tells
    // of it.
    team->teamLogo = logo;
    const auto digits = [](uint32_t color) { return QString::number(color, 16); };
    // Handed over under the names and in the form that the mapper reads from records, so the
    // colours become digits again. Leading zeros are lost, 0x0000ff becomes "ff", but reading that
    // gives the same number.
    find<CommunicatorRequestProxy>()->accepted<TeamVO>(team->id,
        { { "logo_data", readJson(writeJson(logo)) }, { "first_color", digits(logo->primaryColor) },
            { "second_color", digits(logo->secondaryColor) } });
    send(TeamDefines::INFO_TEAM_UPDATE, team);
}

/// The new name comes as an update of the team.
void TeamProxy::changeName(const QString& name)
{
    // A name of the wrong length is refused without a request, with the same notification as a
    // refusal by the backend.
    if (!hasAllowedLength(name)) {
        onEditFailed();
        return;
    }
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::CHANGE_TEAM_NAME,
            make<TeamParameters>(QString(), name, myTeam()->id, QString(), ownUserServer())),
        {}, Handler(this, &TeamProxy::onEditFailed));
}

void TeamProxy::unlockPlayerSlot()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::UNLOCK_TEAM_PLAYER_SLOT,
            make<TeamParameters>(QString(), QString(), myTeam()->id, QString(), ownUserServer())));
}

void TeamProxy::resotoreMorale(const Ref<TeamVO>& team, int premiumMoney)
{
    find<CommunicatorRequestProxy>()->sendOnce(team,
        make<RequestVo>(CommunicatorApiDefines::BOOST_MORALE,
            make<Dict>(Dict { { "team", team->id }, { "withPremiumMoney", premiumMoney } })));
}

QString TeamProxy::ownUserServer() const { return userServerOf(find<UserDataProxy>()->myUser()); }

void TeamProxy::onCreationFailed() { send(TeamDefines::INFO_TEAM_CREATION_FAILED); }
void TeamProxy::onEditFailed() { send(TeamDefines::INFO_TEAM_EDIT_FAILED); }

// Players

void TeamProxy::addPlayerToTeam(const Ref<PlayerVo>& player, const Ref<TeamVO>& team)
{
    // Members are compared by id, so a second object for the same player isn't added either. In
    // that case nothing is announced and the player's team stays as it is.
    if (!player || !team
        || std::ranges::any_of(*team->members, [&](const auto& member) { return member->id == player->id; }))
        return;
    team->members->add(player);
    player->team = team;
    find<LineUpProxy>()->updateTempLineupByTeam(team);
    send(TeamDefines::INFO_TEAM_UPDATE, team);
}

void TeamProxy::removePlayerFromTeam(const Ref<PlayerVo>& player, const Ref<TeamVO>& team)
{
    // remove() tells whether the player was a member. If not, the player may belong to another
    // team, whose line-up and trainings must stay untouched.
    if (!player || !team || !team->members->remove(player))
        return;
    find<LineUpProxy>()->forgetPlayer(team, player);
    find<TrainingInstanceProxy>()->forgetPlayer(player);
    // Cleared before the notification, so that listeners no longer find the team through the
    // player.
    player->team = {};
    send(TeamDefines::INFO_TEAM_UPDATE, team);
}
