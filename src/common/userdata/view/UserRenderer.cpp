/*
 * Fills one tile of the friend bar and decides what a tap on it means. The same tile is filled
 * again and again with different people, so render() has to set or hide what the person before
 * left behind. showBet() sets the mark for the bet, and tap() reads that mark to choose between
 * collecting and visiting.
 */
#include "common/userdata/view/UserRenderer.h"

#include "modules/main/util/checkLeagueProgress.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "runtime/text/TextField.h"
#include "ui/components/Button.h"

UserRenderer::UserRenderer(const IsOwn& isOwn)
    : WidgetRenderer(ClipLibrary::shared().make("FriendListItem"))
    , m_clip(displayObject().as<Clip>())
    , m_isOwn(isOwn)
    , m_avatar(m_widgets.add<ImageRenderer>(
          "avatarImageUrl", m_clip->need<Container>("playerImage"), QPointF(92, 92)))
    , m_logo(m_widgets.add<LogoRenderer>(m_clip->need<Container>("logo"), QSizeF(40, 40)))
{
    m_clip->setCached(true);
    m_clip->need("leagueStars")->setVisible(false);
    m_widgets.add<Button>(m_clip)->clickSignal.add(this, &UserRenderer::tap);
}

void UserRenderer::render(const Value& data)
{
    const auto entry = data.as<FriendVo>();
    if (!entry || !entry->user)
        return;
    const auto team = entry->team;
    m_logo->setData(team ? team->teamLogo : nullptr);
    const auto stars = m_clip->need("leagueStars");
    // Hidden first, as the tile may still carry the stars of the person before.
    stars->setVisible(false);
    if (team && team->leagueStars)
        checkLeagueProgressAndSetStars(stars, team->leagueStars);
    m_avatar->setData(entry->user);
    m_clip->write("username", entry->user->name.section(' ', 0, 0));
    m_clip->need<TextField>("leagueLabel")
        ->setHtml(QString("<b>%1.</b> %2").arg(team ? team->leagueStep : 0).arg(_("League").toUpper()));
    m_clip->need("fans")->setVisible(!m_isOwn(entry->user));
    m_clip->write("fans.tfFans", QString::number(team ? team->fans : 0));
    showBet(entry->bet);
}

void UserRenderer::showBet(const Ref<BetVo>& bet)
{
    // Reduces a score to 1, 0 or -1 for a win of A, a draw or a win of B. A bet of 2:1 on a match
    // that ends 3:0 is won, as both give 1; the exact score doesn't count.
    const auto tendency = [](int a, int b) { return (a > b) - (a < b); };
    const auto mark = m_clip->need("betState");
    const bool isOpen = bet && !bet->isFinished;
    const bool isWon = bet && bet->isFinished
        && tendency(bet->bettedTeamPointsA, bet->bettedTeamPointsB)
            == tendency(bet->teamPointsA, bet->teamPointsB);
    // A lost bet shows no mark, just like no bet at all.
    mark->setVisible(isOpen || isWon);
    if (mark->visible())
        mark->goToAndStop(isOpen ? "bet_friends" : "bet_friends_done");
}

void UserRenderer::tap()
{
    const auto mark = m_clip->need("betState");
    // A hidden mark may still stand on the frame of an earlier entry, so its label counts only
    // while it is visible.
    const bool canCollect = mark->visible() && mark->currentLabel() == "bet_friends_done";
    (canCollect ? fetchBetSignal : visitSignal).dispatch(data().as<FriendVo>());
}
