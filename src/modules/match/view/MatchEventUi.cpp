/*
 * Presents the highlights of a match one at a time in a box: face, emblem, animation, sound and a
 * text typed letter by letter. A highlight begins with showEvent and ends with hide, and both look
 * at the move of the event to decide whether the box stays open in between. Typing and the rising
 * bonus text hang on the frame handler of the clock and take their progress from the time passed,
 * so slow frames don't stretch them. Played cards land in two places of the same box, while the
 * countdown is a clip of its own, driven from outside with the remaining time.
 */
#include "modules/match/view/MatchEventUi.h"

#include "modules/main/util/checkLeagueProgress.h"
#include "modules/match/MatchDefines.h"
#include "modules/sound/SoundDefines.h"
#include "modules/team/view/ui/utils/PlayerState.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/core/Reading.h"
#include "runtime/locale/Texts.h"
#include "runtime/time/Clock.h"
#include "ui/utils/ClipUtils.h"

#include <QRegularExpression>

using namespace MatchDefines;

namespace {

constexpr double TYPING_SPEED = 20; // ms a letter
constexpr double SMALLEST_FONT = 12;

constexpr int FRAMES_BEFORE_ANIMATION = 50;
constexpr std::pair<int, const char*> ANIMATIONS[] {
    { MATCH_EVENT_TYPE_GOAL, "Goal" },
    { MATCH_EVENT_TYPE_CARD_YELLOW, "YellowCard" },
    { MATCH_EVENT_TYPE_CARD_RED, "RedCard" },
    { MATCH_EVENT_TYPE_CARD_YELLOW_RED, "YellowRedCard" },
    { MATCH_EVENT_TYPE_INJURED, "Injured" },
};

constexpr std::pair<int, const char*> SOUNDS[] {
    { MATCH_EVENT_TYPE_GOAL, SoundDefines::MATCH_GOAL },
    { MATCH_EVENT_TYPE_CARD_YELLOW, SoundDefines::MATCH_CARD },
    { MATCH_EVENT_TYPE_CARD_RED, SoundDefines::MATCH_CARD },
    { MATCH_EVENT_TYPE_CARD_YELLOW_RED, SoundDefines::MATCH_CARD },
    { MATCH_EVENT_TYPE_INJURED, SoundDefines::MATCH_INJURY },
    { MATCH_EVENT_TYPE_START, SoundDefines::MATCH_START },
    { MATCH_EVENT_TYPE_BREAK, SoundDefines::MATCH_HALFTIME },
    { MATCH_EVENT_TYPE_BREAK_END, SoundDefines::MATCH_HALFTIME_FINISHED },
    { MATCH_EVENT_TYPE_END, SoundDefines::MATCH_FINISHED },
};

constexpr double BONUS_DURATION = 3000, BONUS_WAY = -200;
constexpr double BONUS_APPEARS = 0.8; // of its time
constexpr QPointF BONUS_PLACE(-224, 35);

// Frames of the box and of the picture in it.
constexpr int BOX_OPEN = 28, PICTURE_SHOWN = 30, PICTURE_BETWEEN = 37;
// The typed text beside a face. It takes the room of what isn't there.
constexpr double TEXT_X = -171, TEXT_WIDTH = 362, TEXT_X_WITHOUT_FACE = -261, TEXT_ROOM = 80;

constexpr int COUNTDOWN = 5000, COUNTDOWN_INTRO = 250; // ms
constexpr int INTRO_FRAMES = 16;

/// Escapes all that isn't a tag for the looks of letters.
QString onlyFormatting(QString html)
{
    // Matches a "<" unless it begins a complete tag from the list, with or without a slash and
    // attributes. Just that character is replaced, so "<img>" becomes "&lt;img>" and is read as
    // text, while "<b>" stays. The word boundary keeps "<bold>" from passing as "<b".
    static const QRegularExpression other(
        "<(?!/?(b|i|u|font|p|br)\\b[^<>]*>)", QRegularExpression::CaseInsensitiveOption);
    return html.replace(other, "&lt;");
}

void goToEnd(const Ref<Clip>& clip) { clip->goToAndStop(clip->totalFrames()); }

} // namespace

// The default format of the field must have a size. It is the largest that fit tries, kept here
// because fit overwrites the format of the field.
TypeWriter::TypeWriter(const Ref<TextField>& field, bool htmlText)
    : AbstractRenderer(field)
    , m_field(field)
    , m_htmlText(htmlText)
    , m_fontSize(*field->defaultFormat().size)
{
}

void TypeWriter::render(const Value& text)
{
    m_text = m_htmlText ? onlyFormatting(text.to<QString>()) : text.to<QString>();
    m_startTime = Clock::get().now();
    // Measuring leaves the whole text in the field, so it has to be emptied again below before the
    // typing starts.
    fit();
    // An earlier text may still be typing, so an empty one has to take the handler off.
    if (m_text.isEmpty())
        Clock::get().offFrame(this, &TypeWriter::type);
    else
        Clock::get().onFrame(this, &TypeWriter::type);
    show({});
}

void TypeWriter::fit() const
{
    // Tries the whole text at the original size, then one smaller each time: 15, 14, 13, 12. The
    // first size that fits stays, and if none does, the last one tried. Starting from the stored
    // size lets a short text grow back after a long one.
    for (double size = m_fontSize; size >= SMALLEST_FONT; --size) {
        m_field->setDefaultFormat({ .size = size });
        show(m_text);
        if (m_field->textHeight() <= m_field->height() - 2 * TextField::MARGIN)
            return;
    }
}

void TypeWriter::type()
{
    // After 130 ms this gives 6.5, rounded to 7 letters. The limit below is applied before the
    // cast to int, so a long pause between frames can't overflow it and the last step shows the
    // full text.
    const double letters = roundHalfUp((Clock::get().now() - m_startTime) / TYPING_SPEED);
    if (letters >= m_text.size())
        Clock::get().offFrame(this, &TypeWriter::type);
    show(m_text.left(int(std::min<double>(letters, m_text.size()))));
}

void TypeWriter::show(const QString& text) const
{
    if (m_htmlText)
        m_field->setHtml(text);
    else
        m_field->setText(text);
}

MatchEventAnimationRenderer::MatchEventAnimationRenderer(const Ref<Container>& container)
    : AbstractRenderer(container)
{
}

void MatchEventAnimationRenderer::render(const Value& event)
{
    // The previous animation has to go first, since the member holds a single clip and the old one
    // would stay in the container.
    stop();
    const int type = event ? event.as<MatchEventVo>()->type : 0;
    for (const auto& [animated, symbol] : ANIMATIONS)
        if (animated == type) {
            m_animation = ClipLibrary::shared().make(symbol);
            displayObject().as<Container>()->add(m_animation);
            ClipUtils::playFrames(m_animation, 1, m_animation->totalFrames(), {}, FRAMES_BEFORE_ANIMATION);
        }
}

void MatchEventAnimationRenderer::stop()
{
    const auto animation = std::exchange(m_animation, nullptr);
    if (!animation)
        return;
    ClipUtils::stopPlayback(animation);
    animation->removeFromParent();
}

void MatchEventAnimationRenderer::dispose()
{
    // Ends the playback before the base class lets go of the container.
    stop();
    AbstractRenderer::dispose();
}

ActionCardBonusUi::ActionCardBonusUi()
    : m_clip(ClipLibrary::shared().make("RewardText"))
{
    m_clip->setCached(true);
}

void ActionCardBonusUi::spawn(
    QPointF position, int amount, const QString& typeText, uint32_t color, const Callback<>& callback)
{
    m_position = position;
    m_spawnTime = Clock::get().now();
    m_callback = callback;
    m_clip->write("labelAmount", QString("+%1%").arg(amount));
    m_clip->write("labelType", typeText);
    for (const char* field : { "labelAmount", "labelType" })
        m_clip->need<TextField>(field)->setTextColor(color);
    Clock::get().onFrame(this, &ActionCardBonusUi::rise);
    // Places the clip at once, nearly transparent. Without this it could be seen at its former
    // place until the next frame.
    rise();
}

void ActionCardBonusUi::rise()
{
    // The text fades in during the first 80 percent and out in the rest: alpha is 0.5 after 1200
    // ms, 1 after 2400 ms and 0.5 again after 2700 ms. The way up slows down towards its end, so
    // at half time it has done three quarters of it, 150 of 200.
    const double part = (Clock::get().now() - m_spawnTime) / BONUS_DURATION;
    m_clip->setAlpha(part <= BONUS_APPEARS ? part / BONUS_APPEARS
                                           : std::max(0.0, 1 - (part - BONUS_APPEARS) / (1 - BONUS_APPEARS)));
    m_clip->setPosition(m_position.x(), m_position.y() + BONUS_WAY * (1 - (1 - part) * (1 - part)));
    if (part <= 1)
        return;
    // The handler goes before the callback runs, so that the callback may spawn the text anew.
    Clock::get().offFrame(this, &ActionCardBonusUi::rise);
    m_callback();
}

// Cuts the rise short without calling the callback. The clip itself is kept, so a later spawn can
// use it once it is added to a parent again.
void ActionCardBonusUi::dispose()
{
    Clock::get().offFrame(this, &ActionCardBonusUi::rise);
    m_clip->removeFromParent();
}

MatchEventUi::MatchEventUi()
    : m_clip(ClipLibrary::shared().make("MatchEvent"))
    , m_picture(m_clip->need("playerPicture"))
    , m_stars(m_clip->need("logoContainer.leagueStars"))
    , m_text(m_clip->need<TextField>("label2"))
    , m_sound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_animation(m_widgets.add<MatchEventAnimationRenderer>(m_clip->need<Container>("eventContainer")))
    , m_face(m_widgets.add<AvatarRenderer>(m_picture->need("avatar")))
    , m_logo(m_widgets.add<LogoRenderer>(m_clip->need<Container>("logoContainer.logo"), QSizeF(100, 100)))
    , m_typeWriter(m_widgets.add<TypeWriter>(m_text, true))
{
    for (const auto& [place, name] :
        { std::pair { &m_cardA, "teamAactionCard" }, { &m_cardB, "teamBactionCard" } }) {
        place->clip = m_clip->need(name);
        // Frame 1 stands for a place without a played card; playCard relies on it.
        place->clip->goToAndStop(1);
        place->card = m_widgets.add<ActionCardRenderer>(place->clip->need("card"));
        place->card->setData({});
    }
    m_stars->setVisible(false);
    m_clip->write("labelCard", "");
}

void MatchEventUi::showEvent(const Ref<MatchEventVo>& event, const Ref<MatchEventVo>& previous)
{
    // Kept for hide, which needs the move. With no event, hide closes the box.
    m_event = event;
    if (!event)
        return;
    const auto player = event->activePlayer ? event->activePlayer : event->passivePlayer;
    m_face->setData(player);
    showTeam(event->team);

    const auto move = event->move.lock();
    // While an action card can still be played, the highlight has neither animation nor sound.
    const bool hasCountdown = move && move->hasCountdown;
    m_animation->setData(hasCountdown ? Value() : Value(event));
    // A type without a sound gets an empty entry here and stays silent, as does each type until
    // setSounds has run.
    if (const auto sound = m_sounds[event->type]; sound && !hasCountdown)
        m_sound->play(sound);

    // The counterpart of the choice in hide: after a move that goes on, the box was left open and
    // must not be opened again. A previous move that no longer exists counts as ended.
    const auto previousMove = previous ? previous->move.lock() : nullptr;
    if (!previousMove || previousMove->isTerminating)
        m_clip->goToAndStop(BOX_OPEN);
    m_picture->setVisible(bool(player));
    m_picture->goToAndStop(player ? PICTURE_SHOWN : 1);
    m_picture->write("strenght", player ? QString::number(averageOf(*player)) : "");

    // In-game time is in milliseconds and cut to whole minutes: 754000 gives 12. Without a move it
    // is 0.
    const int minute = int((move ? move->ingameTime : 0) / 60'000);
    m_clip->write("label", QString("%1 ' ").arg(minute) + event->headline);
    // The width has to be set before the text, because the type writer chooses the letter size by
    // the height the text takes at that width.
    placeText(bool(player));
    // The blank line also works as a pause: its 60 spaces and two line breaks take 62 steps of 20
    // ms, about 1.2 seconds, before the message begins.
    m_typeWriter->setData(event->message.isEmpty()
            ? event->intro
            : event->intro + '\n' + QString(60, ' ') + '\n' + event->message);
}

void MatchEventUi::showTeam(const Ref<TeamVO>& team)
{
    m_logo->setData(team ? Value(team->teamLogo) : Value());
    // Without a team the stars stay as they are; it is hide that takes them away.
    if (team)
        checkLeagueProgressAndSetStars(m_stars, team->leagueStars);
}

void MatchEventUi::placeText(bool hasFace) const
{
    // Measures the animation's container, so the event must have been given to it before. The
    // width is 362 beside both face and animation, 442 if one is missing and 522 without either.
    const bool hasAnimation = m_animation->displayObject()->width() >= 1;
    m_text->setX(hasFace ? TEXT_X : TEXT_X_WITHOUT_FACE);
    m_text->setWidth(TEXT_WIDTH + (hasFace ? 0 : TEXT_ROOM) + (hasAnimation ? 0 : TEXT_ROOM));
}

void MatchEventUi::hide(const Callback<>& callback)
{
    m_clip->write("label", "");
    m_typeWriter->setData({});
    m_stars->setVisible(false);
    m_logo->setData({});
    m_animation->setData({});
    const auto move = m_event ? m_event->move.lock() : nullptr;
    // A move that goes on leaves the box open for its next highlight; otherwise picture and box
    // jump to their last frames.
    if (move && !move->isTerminating)
        m_picture->goToAndStop(PICTURE_BETWEEN);
    else {
        goToEnd(m_picture);
        goToEnd(m_clip);
    }
    // Comes last, since the callback may show the next event and the clearing above would wipe it
    // out.
    callback();
}

void MatchEventUi::reset()
{
    m_picture->setVisible(false);
    m_picture->goToAndStop(1);
}

void MatchEventUi::playActionCards(const Ref<ActionCardVo>& cardA, const Ref<ActionCardVo>& cardB)
{
    m_clip->write("labelCard", "");
    // Both cards are set before either is played, because playCard reads them from the renderers.
    m_cardA.card->setData(cardA);
    m_cardB.card->setData(cardB);
    // Two separate calls, as joining them with || would skip the second place whenever the first
    // one plays.
    const bool playsA = playCard(m_cardA, m_cardB), playsB = playCard(m_cardB, m_cardA);
    if (playsA || playsB)
        showBonus(cardA ? *cardA : *cardB);
}

/// False if it has no card or shows one already.
bool MatchEventUi::playCard(CardPlace& place, CardPlace& other)
{
    if (!place.card->data()) {
        clearPlace(place);
        return false;
    }
    // Beyond frame 1 the card is on its way or has landed. Repeated calls with the same card then
    // neither restart it nor bring another bonus.
    if (place.clip->currentFrame() != 1)
        return false;
    clearPlace(other);
    ClipUtils::playFrames(place.clip, 1, place.clip->totalFrames(), { this, &MatchEventUi::showCardText });
    return true;
}

void MatchEventUi::clearPlace(const CardPlace& place)
{
    // A playback still running would move the clip off frame 1 again.
    ClipUtils::stopPlayback(place.clip);
    place.clip->goToAndStop(1);
}

void MatchEventUi::showCardText()
{
    const auto card = m_cardA.card->data().as<ActionCardVo>();
    m_clip->write("labelCard",
        !card                ? ""
            : card->isMyCard ? _("Your ActionCard was played!")
                             : _("Your opponent's ActionCard was played!"));
}

void MatchEventUi::showBonus(const ActionCardVo& card)
{
    // Made once and used again. Its dispose, called at the end of the rise, takes the clip out of
    // the box, hence the add on each use.
    if (!m_bonus)
        m_bonus = m_widgets.add<ActionCardBonusUi>();
    // A card that both attacks and defends counts as attacking.
    const bool defends = card.isDefendingCard && !card.isAttackingCard;
    m_clip->add(m_bonus->displayObject());
    m_bonus->spawn(BONUS_PLACE, card.successFactor, defends ? _("defend bonus") : _("attack bonus"), 0xFFFFFF,
        { &*m_bonus, &ActionCardBonusUi::dispose });
}

void MatchEventUi::setSounds(const std::function<Ref<SoundVO>(const char* name)>& soundOf)
{
    for (const auto& [type, name] : SOUNDS)
        m_sounds[type] = soundOf(name);
}

MatchEventTimerUi::MatchEventTimerUi()
    : m_clip(ClipLibrary::shared().make("Timer"))
    , m_timer(m_clip->need("timer"))
{
    m_clip->setScale(0.25);
    m_clip->goToAndStop(1);
    m_clip->write("label", _("set actioncard"));
    m_clip->setVisible(false);
    m_timer->setVisible(false);
}

void MatchEventTimerUi::setRemainingTime(const Ref<MatchEventVo>& event, double remaining)
{
    const auto move = event->move.lock();
    const int time = toInt(remaining);
    // The last 5250 ms count: 250 for the intro, then five seconds of countdown. A negative time
    // hides the clip.
    const bool counts = move && move->hasCountdown && remaining >= 0 && time < COUNTDOWN + COUNTDOWN_INTRO;
    m_clip->setVisible(counts);
    if (counts && time < COUNTDOWN)
        return count(time);
    // Spreads the intro over frames 1 to 16: with 5125 ms left, 125 have passed, 125 * 15 / 250
    // gives 7, so frame 8. When nothing counts, it rests on frame 1.
    const int passed = counts ? COUNTDOWN + COUNTDOWN_INTRO - time : 0;
    m_clip->goToAndStop(passed * (INTRO_FRAMES - 1) / COUNTDOWN_INTRO + 1);
    m_timer->setVisible(false);
}

void MatchEventTimerUi::count(int remaining)
{
    // Rounds up, so 4001 ms still show 5 and 4000 show 4.
    const int seconds = int(std::ceil(remaining / 1000.0));
    // The digit restarts when the second changes. The test for visibility covers a new countdown
    // that begins with the digit shown last. The exchange stands first so that the new value is
    // stored either way.
    if (std::exchange(m_seconds, seconds) != seconds || !m_timer->visible()) {
        m_timer->goToAndStop(9);
        m_timer->write("timerAnimation.label", QString::number(seconds));
        m_timer->setVisible(true);
    }
    // Runs from frame 16 at 5000 ms to the last one at 0. A clip of 116 frames would stand at 66
    // with 2500 ms left.
    m_clip->goToAndStop(
        int(double(COUNTDOWN - remaining) / COUNTDOWN * (m_clip->totalFrames() - INTRO_FRAMES))
        + INTRO_FRAMES);
}
