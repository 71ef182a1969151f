/*
 * Builds the HUD's buttons out of one clip, and turns taps into notifications or commands that
 * other modules answer. Each button goes into a list of elements together with the grounds it
 * belongs to; a change of grounds or a fade runs through that list and shows, slides or hides
 * accordingly. The list, the flag for being away and the music change together in the fades.
 * Settings, news and line-up come back as notifications, which update labels, the counter and the
 * warning sign.
 */
#include "modules/gui/view/GuiMediator.h"

#include "common/crafting/CraftingDefines.h"
#include "common/facebook/FacebookLogoutButton.h"
#include "common/facebook/FbDefines.h"
#include "common/gamedata/GameState.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataProxy.h"
#include "common/userdata/UserSettingsProxy.h"
#include "modules/contracts/ContractsDefines.h"
#include "modules/gui/GuiDefines.h"
#include "modules/klubMagazin/KlubMagazineDefines.h"
#include "modules/login/LoginDefines.h"
#include "modules/main/MainDefines.h"
#include "modules/main/util/StringUtils.h"
#include "modules/news/NewsDefines.h"
#include "modules/popups/Messages.h"
#include "modules/shop/ShopDefines.h"
#include "modules/sound/SoundDefines.h"
#include "modules/sound/SoundProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/team/notifications/TeamNotifications.h"
#include "modules/tutorial/FAQDefines.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/core/Reading.h"
#include "runtime/locale/Texts.h"
#include "ui/utils/ClipUtils.h"

namespace {

constexpr int ALIGN_MIDDLE = InterfaceLayout::ALIGN_CENTER;
// A line-up of 10 players still brings the warning, one of 11 passes this test.
constexpr int FULL_TEAM = 11;

QString hudName()
{
    return MainDefines::VERSION == MainDefines::INTERNATIONAL_VERSION ? "HudInternational" : "Hud";
}

} // namespace

GuiMediator::GuiMediator(const Ref<Container>& container)
    : Mediator(NAME, ClipLibrary::shared().make(hudName()))
    , m_music(SoundUi::create(SoundDefines::TYPE_MUSIC))
    , m_click(SoundUi::create(SoundDefines::TYPE_FX))
{
    // The buttons take m_click here, before it has a sound; setSounds gives it one later. It is
    // initialized ahead of this body, as the makers need it.
    makeFeatureButtons();
    makeSmallButtons();
    // Hides the counter until the first number of news arrives.
    showNews(0);
    container->add(clip());

    hear(GridDataProxy::INFO_CURRENT_GRID_CHANGED, { this, &GuiMediator::gridChanged });
    hear(GuiDefines::INFO_FADE_OUT, { this, &GuiMediator::fadeOut });
    hear(GuiDefines::INFO_FADE_IN, { this, &GuiMediator::fadeIn });
    hear(UserSettingsProxy::INFO_SETTINGS_UPDATE, { this, &GuiMediator::showSettings });
    hear(NewsDefines::INFO_VIEWED_NEWS_SET, { this, &GuiMediator::showNews });
    hear(SoundDefines::INFO_SOUNDS_AVAILABLE, { this, &GuiMediator::setSounds });
    // The warning depends on the team, its line-up and the user's contracts, so a change to any of
    // them has it worked out again.
    for (const auto change : { TeamDefines::INFO_LINEUP_CHANGED, TeamDefines::INFO_TEAM_UPDATE,
             TeamDefines::INFO_PLAYER_UPDATE, TeamDefines::INFO_LINEUP_CONFIRMED,
             TeamDefines::INFO_CURRENT_TEAM_CHANGED, UserDataProxy::INFO_CURRENT_USER_CHANGED,
             UserDataProxy::INFO_USER_UPDATE, ContractsDefines::INFO_BOOST_CONTRACTS_SUCCESS })
        hear(change, { this, &GuiMediator::checkLineup });
}

void GuiMediator::onRemove()
{
    m_music->stopSound();
    m_music->dispose();
    m_click->dispose();
}

// The buttons

void GuiMediator::makeFeatureButtons()
{
    // The right column goes up from the lower edge in steps of 102: 10, 112, 214, 316 and 418,
    // which leaves 7 between buttons 95 high. The team is looked up at the tap, as there may be
    // none yet when the button is made.
    m_lineup = addFeature("lineup", _("Team Lineup"), "setup", OWN, 316,
        { this, [this] { openLineup(find<TeamProxy>()->myTeam()); } });
    const auto cards = addFeature("crafting", _("Action Cards"), "actioncards", OWN, 418,
        sends(CraftingDefines::INFO_LOOT_ITEM_CRAFTING_REQUIRED));
    cards->setAutoResize(true);
    cards->setMinResizeNum(10);
    addFeature(
        "transfers", _("Transfers"), "transfer", OWN, 112, sends(TeamDefines::INFO_TRANSFERMARKET_REQUESTED));
    addFeature("teamManagement", _("My Team"), "team", OWN, 214, { this, &GuiMediator::openSquad });
    addFeature("shop", _("Build"), "shop", OWN, 10, sends(ShopDefines::INFO_SHOP_REQUIRED));

    // Takes the same place as "shop", and the next one that of "transfers". They can share it
    // because the two kinds of grounds are never shown at once.
    addFeature("home", _("Home"), "home", VISITED, 10,
        { this,
            [this] { send(UserDataDefines::CMD_CHANGE_CURRENT_USER, find<UserDataProxy>()->myUser()); } });
    addFeature("lineupOpponent", _("Opponents Team Lineup"), "setupSmall", VISITED, 112,
        { this, &GuiMediator::openOpponentLineup });

    const auto magazine = m_widgets.add<Button>(clip()->need("clubMag"), "", m_click);
    magazine->clickSignal.add(this, [this] { send(KlubMagazineDefines::INFO_FEED_LIST_REQUIRED); });
    m_elements.push_back({ OWN,
        make<HudElement>(make<InterfaceLayout>(magazine->displayObject(), std::nullopt,
                             InterfaceLayout::ALIGN_LEFT, InterfaceLayout::ALIGN_BOTTOM),
            QPointF(0, 200)) });
}

// Puts a button into the right column and enters it for its grounds. It leaves to the right by
// 150, which is more than its margin of 20 and width of 95 together, so nothing of it stays in
// sight.
Ref<IconButton> GuiMediator::addFeature(const char* name, const QString& label, const QString& icon,
    Grounds grounds, double bottomMargin, const Callback<>& tapped)
{
    const auto button = m_widgets.add<IconButton>(clip()->need(name), label, icon, false, m_click);
    button->clickSignal.add(this, [tapped] { tapped(); });
    // Starts without a sign over the icon; checkLineup later sets the one of the line-up button.
    showIcon(button->displayObject()->need("iconMc2"), "");
    m_elements.push_back({ grounds,
        make<HudElement>(make<InterfaceLayout>(button->displayObject(), QPointF(95, 95),
                             InterfaceLayout::ALIGN_RIGHT, InterfaceLayout::ALIGN_BOTTOM, 20, bottomMargin),
            QPointF(150, 0)) });
    return button;
}

void GuiMediator::makeSmallButtons()
{
    // The small buttons stand 50 apart, from 315 down to 165. These two are kept as members, since
    // showSettings changes their labels.
    m_soundButton = addSmall("btnSound", "sound_on", 315,
        { this, [this] { toggle(UserSettingsDefines::KEY_ENABLE_SOUNDEFFECTS, SoundDefines::TYPE_FX); } });
    m_musicButton = addSmall("btnMusik", "music_on", 265,
        { this, [this] { toggle(UserSettingsDefines::KEY_ENABLE_MUSIC, SoundDefines::TYPE_MUSIC); } });
    addSmall("btnHelp", "question_mark", 215, sends(FAQDefines::INFO_FAQ_POPUP_REQUESTED));
    const bool isSocial = LoginDefines::LOGIN_TYPE == LoginDefines::FACEBOOK_LOGIN;
    // The clip brings this button along in any case, so it must be hidden where there is no such
    // login. Then m_logout stays null, and toggleLogout can't be reached, as its button is never
    // wired.
    clip()->need("btnLogout")->setVisible(isSocial);
    if (!isSocial)
        return;
    addSmall("btnLogout", "logout", 165, { this, &GuiMediator::toggleLogout });
    m_logout = make<FacebookLogoutButton>();
    m_logout->logoutSignal().add(this, [this] { send(FbDefines::CMD_FACEBOOK_USER_LOGOUT); });
    clip()->add(m_logout->displayObject());
    // The part that slides out is an element of its own, so that it leaves and returns with the
    // other buttons.
    addSmall(m_logout->displayObject(), { 7, 129 });
}

Ref<Button> GuiMediator::addSmall(const char* name, const QString& icon, double x, const Callback<>& tapped)
{
    const auto button = m_widgets.add<Button>(clip()->need(name), icon, m_click);
    button->clickSignal.add(this, [tapped] { tapped(); });
    addSmall(button->displayObject(), { x, 130 });
    return button;
}

/// Beside the friends at the lower edge.
void GuiMediator::addSmall(const Ref<Node>& node, QPointF margins)
{
    // They leave downwards by 200: a margin of 130 and a height of 51 make 181, so they are gone
    // entirely.
    m_elements.push_back({ ANY,
        make<HudElement>(make<InterfaceLayout>(node, QPointF(51, 51), ALIGN_MIDDLE,
                             InterfaceLayout::ALIGN_BOTTOM, margins.x(), margins.y()),
            QPointF(0, 200)) });
}

Callback<> GuiMediator::sends(const char* notification)
{
    // Keeps only the pointer, so the text must outlive the buttons, as the constants of the
    // defines do.
    return { this, [this, notification] { send(notification); } };
}

// Coming and going

bool GuiMediator::isShown(Grounds grounds) const
{
    // On a friend's grounds isOwnGrid is false: for OWN that compares true with false and hides,
    // for VISITED false with false and shows.
    return grounds == ANY || (grounds == OWN) == find<GridDataProxy>()->isOwnGrid();
}

void GuiMediator::gridChanged()
{
    if (GameState::isGameStateWithMenu()) // else the match that is on ends first
        GameState::setCurrentState(
            find<GridDataProxy>()->isOwnGrid() ? GameState::GAME_STATE_HOME : GameState::GAME_STATE_VISIT);
    // While the HUD is away only the state changes; the next fadeIn picks the buttons for the new
    // grounds.
    if (!m_isAway)
        showButtons({});
}

void GuiMediator::fadeOut(const Value& body)
{
    // Set before anything moves, so that a change of grounds during the fade doesn't bring the
    // buttons back.
    m_isAway = true;
    for (const auto& [grounds, element] : m_elements)
        element->fadeOut(body);
    m_music->stopSound();
}

void GuiMediator::fadeIn(const Value& body)
{
    m_isAway = false;
    showButtons(body);
    if (!m_music->isPlaying()) // it goes on while a dialog closes over the stadium
        m_music->loop({});
}

/// Those of the other grounds may still be where the last fade has left them.
void GuiMediator::showButtons(const Value& body)
{
    for (const auto& [grounds, element] : m_elements)
        if (isShown(grounds))
            element->fadeIn(body);
        else
            element->hide();
}

// What they do

void GuiMediator::openLineup(const Ref<TeamVO>& team)
{
    // Doesn't open the screen itself: the team is loaded again first, and the wish names the
    // notification that is to follow.
    const auto wish = make<TeamNotificationVo>(team);
    wish->responseNotification = TeamDefines::INFO_LINEUP_CHANGE_REQUESTED;
    send(TeamDefines::CMD_RELOAD_TEAM, wish);
}

/// There is none while the club is being founded.
void GuiMediator::openSquad()
{
    if (find<TeamProxy>()->myTeam())
        send(TeamDefines::INFO_TEAM_MANAGEMENT_REQUESTED);
}

/// Without a team the screen would show the own one.
void GuiMediator::openOpponentLineup()
{
    if (const auto team = find<TeamProxy>()->currentTeam())
        return openLineup(team);
    tellPlayer(*this,
        StringUtils::replace(_("%1$s has not yet funded a team. Try again later"),
            { find<UserDataProxy>()->currentUser()->name }));
}

/// The button follows when the backend has told of the new setting.
void GuiMediator::toggle(const QString& setting, const QString& soundType)
{
    const Value stored = find<UserSettingsProxy>()->getValue(setting); // counts before the answer
    // Without a stored value the volume decides: at 0.8 the sound counts as on, and 0 is saved. A
    // stored 1 also leads to 0, a stored 0 to 1.
    const bool isOn = stored.isNone() ? SoundUi::getGlobalVolume(soundType) > 0.5 : looselyEqual(stored, 1);
    send(UserDataDefines::CMD_SAVE_USER_SETTING, make<SaveSettingVO>(setting, isOn ? 0 : 1));
}

void GuiMediator::toggleLogout()
{
    if (m_logout->expanded())
        m_logout->collapse();
    else
        m_logout->expand();
}

// What they show

void GuiMediator::showSettings(const Ref<Dict>& settings)
{
    const auto isOn = [&](const char* key) { return looselyEqual(settings->get(key), 1); };
    m_soundButton->setLabel(isOn(UserSettingsDefines::KEY_ENABLE_SOUNDEFFECTS) ? "sound_on" : "sound_off");
    m_musicButton->setLabel(isOn(UserSettingsDefines::KEY_ENABLE_MUSIC) ? "music_on" : "music_off");
}

void GuiMediator::showNews(int count)
{
    clip()->need("clubMag.newsCounter")->setVisible(count > 0);
    clip()->write("clubMag.newsCounter.counter", QString::number(count));
}

/// Warns while the own team couldn't play.
void GuiMediator::checkLineup()
{
    showIcon(m_lineup->displayObject()->need("iconMc2"), isLineupReady() ? "" : "check_lineup");
}

// True also while team, members or line-up are still lacking, so that no warning shows during
// loading. After that it takes enough players, a valid line-up and enough contracts.
bool GuiMediator::isLineupReady() const
{
    const auto teams = find<TeamProxy>();
    const auto lineups = find<LineUpProxy>();
    // The team model may not have started yet when the first notification comes, hence the check
    // before it is used.
    const auto team = teams ? teams->myTeam() : nullptr;
    const auto lineup = team && !team->members->isEmpty() ? lineups->getLineupByTeam(team) : nullptr;
    if (!lineup)
        return true; // nothing to say yet
    const auto user = find<UserDataProxy>()->myUser();
    // An unknown user counts as having 0 contracts. With 10 contracts and a line-up that needs 11
    // the warning appears; with 11 it goes.
    return lineup->players->size() >= FULL_TEAM && lineups->isLineupValid(lineup)
        && lineups->getNeededContractsByLineup(lineup) <= (user ? user->contracts : 0);
}

// The sounds arrive later than the HUD, so the music begins here and not in the constructor.
// Buttons already made with m_click need no change, as they share that object.
void GuiMediator::setSounds()
{
    const auto sounds = find<SoundProxy>();
    m_click->setSound(sounds->getSoundByName(SoundDefines::BUTTON_CLICK));
    m_music->setSound(sounds->getSoundByName(SoundDefines::BACKGROUND_LOOP));
    m_music->loop({});
}
