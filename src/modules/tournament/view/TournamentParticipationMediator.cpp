/*
 * Runs the badge for the next season and the popup that asks whether to join. News about seasons,
 * grids, settings or the user leads to update(), which decides afresh whether the badge is visible
 * and what it says. The question opens by a tap or through checkAutoPopup(), and m_autoPopup and
 * m_isPutOff remember whether it still has to come back after other popups or a match. Answers
 * leave as commands; the models are not changed here.
 */
#include "modules/tournament/view/TournamentParticipationMediator.h"

#include "common/gamedata/GameState.h"
#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserSettingsProxy.h"
#include "modules/gui/GuiDefines.h"
#include "modules/main/util/StringUtils.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/PopupProxy.h"
#include "modules/tournament/TournamentDefines.h"
#include "modules/tournament/model/TournamentProxy.h"
#include "modules/tournament/model/TournamentScheduleProxy.h"
#include "runtime/locale/Texts.h"
#include "runtime/time/Clock.h"

namespace {

// An offset from the anchored place: fadeOut() moves the badge there, and fadeIn() brings it back
// to zero.
constexpr QPointF OFF_THE_SCREEN { 281, 0 };
constexpr int MATCH_DAYS_AHEAD = 4; // from then on the player is asked without a tap
constexpr double PAUSE = 1000; // ms after another popup, which the next one may follow

} // namespace

// The badge is drawn left of its origin.
TournamentParticipationMediator::TournamentParticipationMediator(const Ref<Container>& container)
    : DialogMediator(NAME)
    , m_anchor(make<InterfaceLayout>(m_view->displayObject(), std::nullopt, InterfaceLayout::ALIGN_RIGHT,
          InterfaceLayout::ALIGN_TOP, -220, 120,
          Callback<>(this, &TournamentParticipationMediator::tellPosition)))
{
    using namespace TournamentDefines;
    // Apart from this news, just askAgain() after a fade-in can bring up the question by itself.
    hear(INFO_UPCOMMING_TOURNAMENT_UPDATE, { this, &TournamentParticipationMediator::checkAutoPopup });
    for (const char* change : { INFO_UPCOMMING_TOURNAMENT_UPDATE, INFO_TOURNAMENT_SCHEDULE_UPDATE,
             GridDataProxy::INFO_CURRENT_GRID_CHANGED, UserSettingsProxy::INFO_SETTINGS_UPDATE,
             UserDataDefines::INFO_CHANGING_CURRENT_USER })
        hear(change, { this, &TournamentParticipationMediator::update });
    hear(GuiDefines::INFO_FADE_OUT, { this, &TournamentParticipationMediator::fadeOut });
    hear(GuiDefines::INFO_FADE_IN, { this, &TournamentParticipationMediator::fadeIn });
    hear(PopupDefines::INFO_OPEN_POPUP, { this, &TournamentParticipationMediator::makeWay });
    m_view->clickSignal().add(this, &TournamentParticipationMediator::ask);
    container->add(m_view->displayObject());
}

void TournamentParticipationMediator::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    // Before the first question there is no popup to take them; ask() calls giveSounds() once it
    // has made one.
    if (m_popup)
        m_popup->setSounds(click, close);
}

// The badge

void TournamentParticipationMediator::update()
{
    const auto joined = find<TournamentProxy>()->getNextTournament();
    const auto open = openSeason();
    // Taken off first, so that a hidden badge or one without a joined season doesn't go on
    // counting, and a visible one isn't registered twice. It is put back below for a joined
    // season.
    Clock::get().offFrame(this, &TournamentParticipationMediator::countDown);
    if (!joined && !open)
        m_isPutOff = false; // nothing is left to ask
    if ((!joined && !open) || !isAtHome()) {
        m_view->hide();
        return;
    }
    m_view->show();
    if (joined) {
        m_view->setNextTournament();
        // setNextTournament() empties the bottom line, so it is filled at once instead of on the
        // next frame.
        countDown();
        Clock::get().onFrame(this, &TournamentParticipationMediator::countDown);
    } else
        m_view->setUpcomingTournament(*open);
    // Has to come last, because both branches above set the icon themselves.
    if (isOpenSeasonDeclined())
        m_view->setUpcomingTournamentCanceled(true);
}

void TournamentParticipationMediator::countDown()
{
    const auto joined = find<TournamentProxy>()->getNextTournament();
    // The season may have started since the last update(); then there is no next one and the badge
    // shows zero.
    m_view->setRemainingDuration(joined ? joined->startTimestamp - find<SuperTimerProxy>()->serverTime() : 0);
}

/// The own grounds are on the screen, with the HUD.
bool TournamentParticipationMediator::isAtHome() const
{
    const auto grids = find<GridDataProxy>();
    return !m_isFadedOut && grids->myGrid() && grids->isOwnGrid();
}

/// The one that can be joined; none before it is known which ones the team has joined.
Ref<TournamentScheduleVo> TournamentParticipationMediator::openSeason() const
{
    return find<TournamentProxy>()->isLoaded() ? find<TournamentScheduleProxy>()->getNextSchedule()
                                               : Ref<TournamentScheduleVo>();
}

bool TournamentParticipationMediator::isOpenSeasonDeclined() const
{
    const auto open = openSeason();
    // The setting holds the id of the declined season, so a refusal doesn't carry over to the next
    // one.
    return open
        && find<UserSettingsProxy>()
               ->getValue(TournamentDefines::USER_SETTINGS_KEY_TOURNAMENT_CANCELED)
               .to<QString>()
        == open->id;
}

void TournamentParticipationMediator::tellPosition()
{
    const double position = m_view->displayObject()->y();
    // m_lastPosition starts as NAN, which differs from every number, so the first position is sent
    // in any case and later ones just when they change.
    if (std::exchange(m_lastPosition, position) != position)
        send(TournamentDefines::INFO_PARTICIPATION_UI_POS_CHANGED, position);
}

void TournamentParticipationMediator::fadeOut(const Value& duration)
{
    m_isFadedOut = true;
    m_anchor->fadeTo(OFF_THE_SCREEN, readNumber(duration));
    if (isOpen() && !GameState::isGameStateWithMenu()) { // a match has the screen for itself
        // takeOff() instead of close(), which would count the question as answered. The flag lets
        // fadeIn() bring it back after the match.
        m_isPutOff = true;
        takeOff();
    }
}

void TournamentParticipationMediator::fadeIn(const Value& duration)
{
    m_isFadedOut = false;
    // Needs m_isFadedOut cleared first, since isAtHome() reads it. It also has to run before the
    // check below, as it drops m_isPutOff when no season is left.
    update();
    m_anchor->fadeTo({}, readNumber(duration));
    if (m_isPutOff || m_autoPopup == AutoPopup::WAITING)
        Clock::get().after(PAUSE, { this, &TournamentParticipationMediator::askAgain });
}

// The question

/// What comes by itself covers nothing: it waits until other popups have closed.
void TournamentParticipationMediator::checkAutoPopup()
{
    const auto open = openSeason();
    const int matchDay = find<PortalConfigurationProxy>()->matchDay();
    const auto seasons = find<TournamentProxy>();
    // A matchDay of 0 or less has to stop here, because it is the divisor below. A joined season
    // ahead, a pending request or a refusal each make the question pointless.
    if (isOpen() || m_autoPopup == AutoPopup::ANSWERED || !open || matchDay <= 0 || !isAtHome()
        || seasons->getNextTournament() || seasons->hasAskedFor(open->id) || isOpenSeasonDeclined())
        return;
    const double remaining = open->startTimestamp - find<SuperTimerProxy>()->serverTime();
    // With a matchDay of 600,000 ms the limit is 2,400,000 ms: exactly that much gives 4 and is
    // too early, one millisecond less is asked.
    if (remaining <= 0 || remaining / matchDay >= MATCH_DAYS_AHEAD)
        return; // a season that began while the device slept is still known as open
    if (!find<PopupProxy>()->openPopups().empty()) {
        // fadeIn() looks for this state and tries again after the pause.
        m_autoPopup = AutoPopup::WAITING;
        return;
    }
    // Set before ask(), so that makeWay() can tell this question from one that was tapped open.
    m_autoPopup = AutoPopup::OPEN;
    ask();
}

/// For a popup that comes later. The question is asked again after it.
void TournamentParticipationMediator::makeWay(const Value& popup)
{
    // A question from a tap stays open, as the state isn't OPEN then. The last condition keeps the
    // popup from giving way to its own opening.
    if (m_autoPopup != AutoPopup::OPEN || !isOpen() || popup == m_popup->displayObject())
        return;
    m_autoPopup = AutoPopup::WAITING;
    takeOff();
}

void TournamentParticipationMediator::askAgain()
{
    // A question that was put off returns without the checks for the automatic one, since it may
    // have come from a tap. It still needs a visible badge and no other popup.
    if (!m_isPutOff)
        checkAutoPopup();
    else if (isAtHome() && m_view->displayObject()->visible() && find<PopupProxy>()->openPopups().empty())
        ask();
}

void TournamentParticipationMediator::ask()
{
    if (isOpen())
        return;
    m_isPutOff = false;
    // Made once and used again, so that answer() is connected a single time.
    if (!m_popup) {
        m_popup = make<PopupUi>();
        m_popup->confirmWithFirst();
        m_popup->selectSignal.add(this, &TournamentParticipationMediator::answer);
        giveSounds();
    }
    QString question = _("Do you want to join the next tournament?");
    if (const auto joined = find<TournamentProxy>()->getNextTournament()) {
        const auto config = find<PortalConfigurationProxy>()->config();
        const double closing = joined->startTimestamp - (config ? config->tournamentOffset : 0);
        question = StringUtils::replace(_("Do you want to join the next tournament on %1$s %2$s?"),
            { DateFormatter().formatDate(closing, true), "" });
    }
    m_popup->setContent(_("Join tournament"), question);
    m_popup->setButtons({ _("yes"), _("no"), _("later") });
    m_popup->setNpc(npc("trainer"));
    open(m_popup->displayObject());
}

void TournamentParticipationMediator::answer(const QString& button)
{
    // Buttons are told apart by their translated text, which has to match setButtons(). The season
    // may have closed while the popup was open; "yes" then sends nothing. "later" just closes the
    // popup.
    const auto open = openSeason();
    if (button == _("yes") && open)
        send(TournamentDefines::CMD_JOIN_TOURNAMENT, open);
    else if (button == _("no") && !isOpenSeasonDeclined())
        send(TournamentDefines::CMD_LEAVE_TOURNAMENT);
    close();
}

/// Whoever has answered the badge's question needs no other one.
void TournamentParticipationMediator::close()
{
    // WAITING and OPEN both end as ANSWERED, which checkAutoPopup() doesn't get past. If the
    // question was tapped open while the state was still NOT_SHOWN, that state remains.
    if (m_autoPopup != AutoPopup::NOT_SHOWN)
        m_autoPopup = AutoPopup::ANSWERED;
    takeOff();
}
