/*
 * Opens the club selection when it is required, hands changed clubs to the view and sends the
 * chosen one on as a command. Choosing doesn't close the dialog; the notice of a changed current
 * team does.
 */
#include "modules/team/view/ClubSelectionMediator.h"

#include "modules/team/TeamDefines.h"
#include "modules/team/model/CatalogueProxies.h"
#include "modules/team/notifications/TeamNotifications.h"
#include "modules/team/view/ui/ClubSelectionUi.h"
#include "modules/tutorial/FAQDefines.h"

ClubSelectionMediator::ClubSelectionMediator()
    : DialogMediator(NAME)
    , m_ui(make<ClubSelectionUi>())
{
    hear(TeamDefines::INFO_CLUB_SELECTION_REQUIRED, { this, &ClubSelectionMediator::show });
    hear(TeamDefines::INFO_FAV_CLUBS_CHANGED, { &*m_ui, &ClubSelectionUi::setClubs });
    hear(TeamDefines::INFO_CURRENT_TEAM_CHANGED, { this, &ClubSelectionMediator::close });
    m_ui->selectSignal.add(this, &ClubSelectionMediator::select);
    m_ui->helpSignal().add(this, [this] { send(FAQDefines::INFO_FAQ_POPUP_REQUESTED); });
}

void ClubSelectionMediator::onRegister()
{
    DialogMediator::onRegister();
    find<ClubProxy>()->loadClubs();
}

void ClubSelectionMediator::show()
{
    // The view is kept between openings, so this undoes the disable() of an earlier select().
    m_ui->enable();
    m_ui->setNpc(npc("manager"));
    send(TeamDefines::CMD_SET_CLUB_SELECTION_POPUP_VISIBILITY, true);
    // A repeated request enables the open dialog again but doesn't open it twice.
    if (!isOpen())
        openWithoutBackKey(m_ui->displayObject());
}

/// It stays open until there is a team.
void ClubSelectionMediator::select(const Ref<ClubVo>& club)
{
    // Stays disabled until show() runs again, so one choice is sent at a time.
    m_ui->disable();
    send(TeamDefines::CMD_CLUB_SELECTED, make<TeamNotificationVo>(nullptr, QString(), nullptr, club));
}

void ClubSelectionMediator::close()
{
    send(TeamDefines::CMD_SET_CLUB_SELECTION_POPUP_VISIBILITY, false);
    DialogMediator::close();
}
