/*
 * Runs one full-screen dialog for two jobs, founding a club and editing an existing one. found()
 * and edit() fill the same ui and record in m_forceTeamCreation which job it is; confirm() closes
 * the dialog and sends name, logo and flag with CMD_CREATE_TEAM in both cases. A refusal comes
 * back as INFO_TEAM_CREATION_FAILED and reopens the founding form, and a change of the current
 * team closes the dialog.
 */
#include "modules/team/view/TeamCreationMediator.h"

#include "common/gamedata/GameDataDefines.h"
#include "modules/main/FlashVarsProxy.h"
#include "modules/popups/Messages.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/team/notifications/TeamNotifications.h"
#include "modules/team/view/ui/TeamCreationUi.h"
#include "modules/tutorial/FAQDefines.h"
#include "runtime/core/Reading.h"
#include "runtime/locale/Texts.h"

TeamCreationMediator::TeamCreationMediator()
    : DialogMediator(NAME)
    , m_ui(make<TeamCreationUi>())
{
    hear(TeamDefines::INFO_TEAM_CREATION_REQUIRED, { this, &TeamCreationMediator::found });
    hear(TeamDefines::INFO_TEAM_CREATION_FAILED, { this, &TeamCreationMediator::foundAnew });
    hear(TeamDefines::INFO_TEAM_EDIT_REQUIRED, { this, &TeamCreationMediator::edit });
    hear(TeamDefines::INFO_CURRENT_TEAM_CHANGED, { this, &TeamCreationMediator::close });
    m_ui->selectSignal.add(this, &TeamCreationMediator::confirm);
    m_ui->helpSignal().add(this, [this] { send(FAQDefines::INFO_FAQ_POPUP_REQUESTED); });
}

void TeamCreationMediator::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    m_ui->setSounds(click, close);
}

void TeamCreationMediator::found()
{
    m_forceTeamCreation = true;
    m_ui->enable();
    m_ui->setNpc(npc("manager"));
    m_ui->setName(find<TeamProxy>()->sentName(), false);
    if (const auto& logo = find<TeamProxy>()->chosenLogo())
        m_ui->setLogo(logo);
    send(TeamDefines::CMD_SET_TEAM_POPUP_VISIBLILITY, true);
    // takeOff() and not close(), which would disable the ui again and report the popup as hidden.
    takeOff();
    openWithoutBackKey(m_ui->displayObject(), PopupDefines::FULLSCREEN);
    if (readInteger(find<FlashVarsProxy>()->getValue("firstRun")) == 1)
        send(GameDataDefines::CMD_TRACK_FEATURE_USAGE, make<TrackingVo>("Game", "Team", "Creation"));
}

void TeamCreationMediator::foundAnew()
{
    found();
    tellPlayer(*this, _("Invalid team name"));
}

void TeamCreationMediator::edit(const Ref<TeamVO>& team)
{
    m_forceTeamCreation = false;
    m_ui->enable();
    m_ui->setNpc(npc("manager"));
    const QString sentName = find<TeamProxy>()->sentName();
    const auto sentLogo = find<TeamProxy>()->sentLogo();
    // Name and logo sent earlier win over those of the team, each on its own: with a sent name but
    // no sent logo, the sent name appears beside the team's present logo.
    m_ui->setName(sentName.isEmpty() ? team->name : sentName, true);
    m_ui->changeHeader();
    if (const auto logo = sentLogo ? sentLogo : team->teamLogo)
        m_ui->setLogo(logo);
    send(TeamDefines::CMD_SET_TEAM_POPUP_VISIBLILITY, true);
    takeOff();
    open(m_ui->displayObject(), PopupDefines::FULLSCREEN);
}

void TeamCreationMediator::close()
{
    // Undoes the enable() and the visibility notice of found() and edit(), which both repeat them
    // on opening.
    m_ui->disable();
    send(TeamDefines::CMD_SET_TEAM_POPUP_VISIBLILITY, false);
    DialogMediator::close();
}

void TeamCreationMediator::confirm(const QString& name, const Ref<LogoVO>& logo)
{
    close(); // first: a name that is refused at once opens a new dialog
    send(TeamDefines::CMD_CREATE_TEAM,
        make<TeamNotificationVo>(nullptr, name, logo, nullptr, 0, m_forceTeamCreation));
}
