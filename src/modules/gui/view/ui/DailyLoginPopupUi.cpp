/*
 * Shows progress through the login steps, the ball that holds the bonus, and a carousel of rewards
 * for inviting friends. Steps and count may come in either order, as both end in showProgress,
 * which decides through enableBall whether the ball can be tapped. A tap sends
 * collectRewardSignal; the owner answers with setDailyLoginReward, which shrinks the ball and lets
 * the reward grow in its place. Apart from that, setRewards and setJoined meet in chooseTier,
 * which picks the tier to show.
 */
#include "modules/gui/view/ui/DailyLoginPopupUi.h"

#include "modules/sound/SoundDefines.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/core/Sort.h"
#include "runtime/locale/Texts.h"

namespace {

// The clip has to hold as many bars, named boniProgress1 to boniProgress7.
constexpr int MOST_STEPS = 7;
constexpr QSizeF LOGO_SIZE(54, 54);
constexpr double SHORTEST_PAUSE = 4000; // ms, between two hops of the ball
constexpr double ARROW_WAY = 40, ARROW_SECONDS = 2;
constexpr double REWARD_SECONDS = 0.5, REWARD_SCALE = 5, REWARD_MARGIN = 16;

} // namespace

// The order of the members matters: makeCarousel already uses the clip, the widgets and the click
// sound. The arrows keep their drawn x, from which each move is reckoned, so they can't wander off
// over time.
DailyLoginPopupUi::DailyLoginPopupUi(const InventationRewardRenderer::ItemById& getGameItemById)
    : m_clip(ClipLibrary::shared().make("DailyLoginPopup"))
    , m_clickSound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_header(m_widgets.add<PopupHeaderUi>(m_clip->need("bg.header"), _("Daily Bonus"),
          _("Pick up your Login Bonus for visiting us every single day!"),
          PopupHeaderOptions { .fillsScreen = true }))
    , m_logo(m_widgets.add<LogoRenderer>(m_clip->need<Container>("status.icon"), LOGO_SIZE))
    , m_invite(
          m_widgets.add<AnimatedButton>(m_clip->need("btnCallAction"), _("Invite Friends"), m_clickSound))
    , m_ball(m_widgets.add<AnimatedButton>(m_clip->need("ball"), QString(), m_clickSound, SHORTEST_PAUSE))
    , m_carousel(makeCarousel(getGameItemById))
    , m_arrows { { m_clip->need<Node>("leftArrow"), m_clip->need<Node>("leftArrow")->x(), 1 },
        { m_clip->need<Node>("rightArrow"), m_clip->need<Node>("rightArrow")->x(), -1 } }
{
    m_clip->setCached(true);
    writeTexts();
    for (int i = 1; i <= MOST_STEPS; ++i) {
        const auto bar = m_clip->need("boniProgress" + QString::number(i));
        bar->goToAndStop(1);
        m_bars.push_back(m_widgets.add<DailyLoginProgressBar>(bar));
    }
    m_ball->clickSignal.add(this, &DailyLoginPopupUi::collect);
    // Hides all bars and the status and locks the ball until real steps arrive.
    setDailyLoginSteps({});
    moveArrows(ARROW_WAY);
}

DailyLoginPopupUi::~DailyLoginPopupUi()
{
    // The tweens call back into this object or move its nodes, so they mustn't outlive it.
    for (const Arrow& arrow : m_arrows)
        Tween::stopAll(arrow.node);
    Tween::stopAll(m_ball->displayObject());
}

void DailyLoginPopupUi::writeTexts()
{
    for (const auto& [field, text] :
        { std::pair { "label", _("Daily Login Bonus") }, { "label1", _("Inventation Bonus") },
            { "label2",
                _("Login in Daily and you'll get a Prize for every Login step you finish. Good luck with "
                  "that") },
            { "label3", _("Annoy your friends and ask them all to play that funny soccer game") },
            { "label4", _("Your Bonus") }, { "label5", _("Invite Friends") }, { "label6", QString("0/0") },
            { "label7", _("Your Price") }, { "label8", _("*Prices can be find in the storage") } })
        m_clip->write(field, text);
}

Ref<OptionListUi> DailyLoginPopupUi::makeCarousel(const InventationRewardRenderer::ItemById& getGameItemById)
{
    constexpr OptionListUi::Ring RING { .size = { 200, 200 },
        .option = { 200, 200 },
        .margin = 20,
        .selected = { .scaleX = 0.9, .scaleY = 0.9 },
        .others = { .scaleX = 0.8, .scaleY = 0.8 } };
    // The card asks for m_joined through a function, so it reads the present number whenever it is
    // filled again.
    const auto makeCard = [this, getGameItemById] {
        return make<InventationRewardRenderer>(getGameItemById, [this] { return m_joined; });
    };
    return m_widgets.add<OptionListUi>(m_clip, makeCard, RING, m_clickSound);
}

void DailyLoginPopupUi::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    m_clickSound->setSound(click);
    m_header->setSound(close);
}

// Logins

void DailyLoginPopupUi::setDailyLoginSteps(const Value& list)
{
    const auto steps = elements(list);
    // Steps beyond the seventh aren't shown, and bars without a step are hidden.
    m_countSteps = std::min(steps.size(), m_bars.size());
    for (size_t i = 0; i < m_bars.size(); ++i) {
        m_bars[i]->displayObject()->setVisible(i < m_countSteps);
        // Each bar covers only the days since the one before it. With steps at 3 and 7 days the
        // second runs from 3 to 7, which is why the list must be in order.
        if (i < m_countSteps)
            m_bars[i]->setStep(steps[i], i > 0 ? m_bars[i - 1]->days() : 0);
    }
    showProgress();
}

void DailyLoginPopupUi::setDailyLoginCount(int count)
{
    m_loginCount = count;
    showProgress();
}

void DailyLoginPopupUi::showProgress()
{
    Ref<DailyLoginProgressBar> reached;
    bool isUnderWay = false;
    for (size_t i = 0; i < m_countSteps; ++i) {
        const auto& bar = m_bars[i];
        // Bars are filled up to the first unfinished one; those after it only name their days. For
        // steps at 3, 7 and 14 days and a count of 5, the first is full, the second half full and
        // the third shows just its days.
        if (isUnderWay) {
            bar->showDaysOnly();
            continue;
        }
        bar->setCount(m_loginCount);
        if (bar->isReached())
            reached = bar;
        isUnderWay = bar->progress() < 1;
    }
    m_hasReachedStep = bool(reached);
    const auto status = m_clip->need("status");
    status->setVisible(m_hasReachedStep);
    // The status stands beside the last bar that was reached.
    if (reached)
        status->setY(reached->displayObject()->y());
    enableBall();
}

// The ball

void DailyLoginPopupUi::enableBall()
{
    // m_bonusClicked is never taken back, so the ball can be tapped only once in the life of this
    // popup, whatever counts arrive later.
    const bool canCollect = m_hasReachedStep && !m_bonusClicked;
    for (const Arrow& arrow : m_arrows)
        arrow.node->setVisible(canCollect);
    if (canCollect)
        m_ball->enable();
    else
        m_ball->disable(1);
}

void DailyLoginPopupUi::collect()
{
    // Set before the signal goes out, so the ball is already locked when listeners run.
    m_bonusClicked = true;
    enableBall();
    collectRewardSignal.dispatch();
}

/// To and fro, until the ball has been tapped.
void DailyLoginPopupUi::moveArrows(double way)
{
    if (m_bonusClicked)
        return;
    // The directions are opposite, so both arrows move 40 inwards and then back to where they were
    // drawn. Only the left one has an onEnd; if both had, each leg would start the next one twice.
    // After a tap the current leg still runs to its end.
    for (const Arrow& arrow : m_arrows)
        Tween::to(arrow.node, ARROW_SECONDS, { { "x", arrow.x + arrow.direction * way } },
            { .easing = easing::expoInOut,
                .onEnd = arrow.direction > 0
                    ? Callback<>(this, [this, way] { moveArrows(way > 0 ? 0 : ARROW_WAY); })
                    : Callback<>() });
}

void DailyLoginPopupUi::setDailyLoginReward(const QString& amount)
{
    const auto& ball = m_ball->displayObject();
    // The ball shrinks towards its own origin, so it is moved to its centre meanwhile and seems to
    // vanish on the spot.
    const QPointF center = ball->bounds(m_clip.get()).center();
    Tween::to(ball, REWARD_SECONDS,
        { { "scaleX", 0 }, { "scaleY", 0 }, { "x", center.x() }, { "y", center.y() } },
        { .onEnd = { this, [this, amount, center] { showReward(amount, center); } } });
}

void DailyLoginPopupUi::showReward(const QString& amount, QPointF center)
{
    const auto reward = ClipLibrary::shared().make("ItemReward");
    const auto label = reward->need<TextField>("label");
    label->setText(amount);
    reward->need("icon")->goToAndStop("premium_money");
    // Fits the background to the text, and has to come before the bounds are taken. A label at 30
    // with a text 40 wide gives 30 + 40 + 16 = 86.
    reward->need<Node>("background")->setWidth(label->x() + label->textWidth() + REWARD_MARGIN);
    reward->setCached(true);
    // The offset that centres the reward at full size. If its own centre is (30, 10), that is
    // (150, 50) at a scale of 5; around a ball at (400, 300) it ends at (250, 250).
    const QPointF middle = reward->bounds().center() * REWARD_SCALE;
    reward->setPosition(center.x(), center.y());
    reward->setScale(0);
    m_clip->add(reward);
    Tween::to(reward, REWARD_SECONDS,
        { { "scaleX", REWARD_SCALE }, { "scaleY", REWARD_SCALE }, { "x", center.x() - middle.x() },
            { "y", center.y() - middle.y() } },
        { .easing = easing::elasticOut });
}

// Invitations

void DailyLoginPopupUi::setRewards(const Ref<List<Ref<InventationRewardVo>>>& tiers)
{
    if (!tiers || tiers->isEmpty())
        return;
    // Sorts the caller's own list, most invitations first. The carousel then gets a list of its
    // own, though with the same tiers in it.
    sortStable(tiers->items, [](const auto& a, const auto& b) { return b->invitations - a->invitations; });
    m_tiers = tiers->items;
    m_carousel->setData(make<List<Ref<InventationRewardVo>>>(*tiers));
    chooseTier();
}

void DailyLoginPopupUi::setJoined(int joined)
{
    m_joined = joined;
    // Both places take the same number, such as "3/3", which stands until there are tiers to count
    // towards.
    m_clip->write("label6", QString("%1/%1").arg(joined));
    if (m_tiers.empty())
        return;
    m_carousel->setData(Value(m_carousel->data())); // the cards tell how many are missing
    chooseTier();
}

/// The next one to be reached, or the last one.
void DailyLoginPopupUi::chooseTier()
{
    // Needs at least one tier, which both callers check. Goes from the easiest tier up to the
    // first that is still out of reach: with 20, 10 and 5 invitations and 7 joined it stops at 10,
    // writes "7/10" and takes the id from the tier of 5. With 3 joined it stays at 5, and the id
    // is null.
    size_t i = m_tiers.size() - 1;
    while (i > 0 && m_tiers[i]->invitations <= m_joined)
        --i;
    m_clip->write("label6", QString("%1/%2").arg(m_joined).arg(m_tiers[i]->invitations));
    m_carousel->setSelection(m_tiers[i]);
    lastReceivedRewardId
        = i + 1 < m_tiers.size() ? readMember(m_tiers[i + 1]->firstReward(), "id").to<QString>() : QString();
}
