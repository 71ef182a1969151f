/*
 * Fills a clip with two columns, each with a user's figures, a team and a click area. The users
 * come first, as they give each column its button; the teams can follow repeatedly as their data
 * arrives. A click on a column is told through userChoosen, and one on the cancel button through
 * the header's closeSignal, so that a listener needs only one signal for leaving.
 */
#include "common/userdata/DescisionUI.h"

#include "modules/gui/NumberFormatter.h"
#include "modules/main/util/checkLeagueProgress.h"
#include "modules/team/view/LogoRenderer.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"

// Members are made in the order of their declaration, so m_clip and m_widgets have to stand before
// m_header and m_cancel, which are built from them.
DescisionUI::DescisionUI()
    : m_clip(ClipLibrary::shared().make("GameProgressDescisionOverlay"))
    , m_header(m_widgets.add<PopupHeaderUi>(m_clip->need<Clip>("header"), _("Choose your Team to continue"),
          _("make a descision with which team you wanna cintinue to play")))
    , m_cancel(m_widgets.add<Button>(m_clip->need<Clip>("btnCancel"), _("cancel")))
{
    m_cancel->clickSignal.add(this,
        [this](const Ref<Button>& button, PointerEvent& event) { closeSignal().dispatch(button, event); });
    m_clip->need<TextField>("message")->setText(_(
        "You have to choose a game progress to continue the game. You have a Gameprogress on facebook and a "
        "local one. CHoose wisely"));
    m_columns[0].clip = m_clip->need<Clip>("playerOne");
    m_columns[1].clip = m_clip->need<Clip>("playerTwo");
    for (const Column& column : m_columns) {
        column.clip->write("tfLeague", _("League"));
        column.clip->write("leagueLevel", "");
        column.clip->need("leagueStars")->setVisible(false);
    }
}

void DescisionUI::setGameProgressData(const Ref<UserDataVO>& userOne, const Ref<UserDataVO>& userTwo)
{
    showUser(m_columns[0], userOne);
    showUser(m_columns[1], userTwo);
}

void DescisionUI::showUser(Column& column, const Ref<UserDataVO>& user)
{
    column.user = user;
    column.button = m_widgets.add<Button>(column.clip->need<Clip>("clickArea"));
    // The user is captured by value, so the button reports the one it was made for and keeps it
    // alive.
    column.button->clickSignal.add(this, [this, user] { userChoosen.dispatch(user); });
    const auto show
        = [&](const char* field, const QString& text) { column.clip->need<TextField>(field)->setText(text); };
    const auto amount = [](double value) { return NumberFormatter().format(value); };
    show("teamName", user->name);
    show("stdMoney", amount(user->standardMoney));
    show("contracts", amount(user->contracts));
    show("prmMoney", amount(user->premiumMoney));
    show("level", numberText(user->experienceLevel));
}

void DescisionUI::setTeamData(const Value& teamOne, const Value& teamTwo)
{
    showTeam(m_columns[0], teamOne);
    showTeam(m_columns[1], teamTwo);
}

void DescisionUI::showTeam(Column& column, const Value& team)
{
    const Value emblem = readMember(team, "teamLogo");
    // A logo is made only once there is an emblem; after that each call passes on what it finds,
    // even nothing.
    if (emblem && !column.logo)
        column.logo = m_widgets.add<LogoRenderer>(column.clip->need<Container>("logo"), QSizeF(110, 110));
    if (column.logo)
        column.logo->setData(emblem);
    // A step of 3 is shown as "3."; without a step the field is emptied.
    const Value step = readMember(team, "leagueStep");
    column.clip->need<TextField>("leagueLevel")->setText(step ? step.toString() + "." : "");
    const auto badge = column.clip->need<Clip>("leagueStars");
    checkLeagueProgressAndSetStars(badge, readMember(team, "leagueStars"));
    // Replaces the user's name that showUser wrote; without a team name that one stays.
    if (const auto name = readMember(team, "name").to<QString>(); !name.isEmpty())
        column.clip->need<TextField>("teamName")->setText(name);
}
