/*
 * Turns the rewards of items into views above the stadium: money earned, contracts, experience and
 * loot fly, while lesser changes only rise as a text. showPiece and showLoot make that choice. fly
 * starts a piece, and collected ends it once its view signals so: it reports the piece with
 * CMD_REWARD_COLLECTED, adds a text and sends the view off to its counter. Flying pieces and texts
 * alike enter m_views through add, are moved along by placeAll and leave through remove. Anchors
 * are looked up anew each time, since the item may have moved or gone.
 */
#include "modules/gui/view/RewardMediator.h"

#include "common/ui/layout/InterfaceLayout.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/common/IsoEngineModes.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "isoengine/view/IsoEngineMediator.h"
#include "modules/gui/GuiDefines.h"
#include "modules/gui/model/RewardProxy.h"
#include "modules/sound/SoundDefines.h"
#include "modules/sound/SoundProxy.h"
#include "runtime/locale/Texts.h"
#include "ui/images/ImageRenderer.h"

namespace {

constexpr double SPACING = 200; // ms between the starts of two flying pieces
constexpr uint32_t BLACK = 0x000000, WHITE = 0xFFFFFF, YELLOW = 0xFFFF33, GREEN = 0x23C436, GOLD = 0xFFD602;

// Only a gain gets a sign here; zero and losses stay as numberText writes them.
QString signedText(double amount) { return (amount > 0 ? "+" : "") + numberText(amount); }

/// Where in the HUD a kind is counted.
QPointF counterOf(const QString& type)
{
    // Distances from an edge grow with the interface, while the middle and the far edges come from
    // the size of the GUI. At a scale of 0.5 money flies to (50, 25).
    const double scale = getInterfaceScale(GuiDefines::width, GuiDefines::height, make<Container>());
    if (type == RewardProxy::TYPE_STANDARDMONEY)
        return QPointF(100, 50) * scale;
    if (type == RewardProxy::TYPE_CONTRACTS)
        return QPointF(100, 100) * scale;
    if (type == RewardProxy::TYPE_EXPERIENCEPOINTS)
        return { GuiDefines::width / 2, 100 * scale };
    return { GuiDefines::width - 100 * scale, GuiDefines::height - 460 * scale }; // the action cards
}

/// What rises from a piece that is collected.
RewardSpawn collectedText(const SingleRewardVo& piece)
{
    const QString amount = signedText(piece.amount);
    if (piece.type == RewardProxy::TYPE_STANDARDMONEY)
        return { .title = _("standard money"), .amount = amount, .color = GOLD };
    if (piece.type == RewardProxy::TYPE_CONTRACTS)
        return { .title = _("contracts"), .amount = amount };
    if (piece.type == RewardProxy::TYPE_EXPERIENCEPOINTS)
        return { .title = _("xp"), .amount = amount, .color = GREEN };
    // What is left is taken for loot; a piece of another class, or loot without an item, gets an
    // empty title.
    const auto* loot = dynamic_cast<const LootItemRewardVo*>(&piece);
    return { .delay = 500, .title = loot && loot->lootItem ? loot->lootItem->name : "" };
}

/// What rises from an item for a piece that isn't worth a flight: costs, premium money and fans.
RewardSpawn textAtOnce(const SingleRewardVo& piece)
{
    if (piece.type == RewardProxy::TYPE_STANDARDMONEY)
        return {
            .delay = 200, .title = _("standard money"), .amount = numberText(piece.amount), .color = BLACK
        };
    // If the same reward also changes the standard money, this text waits 800 ms instead of 150,
    // so that it starts well after the one about costs, which waits 200.
    if (piece.type == RewardProxy::TYPE_PREMIUMMONEY)
        return { .delay = piece.base->standardMoney != 0 ? 800. : 150.,
            .title = _("premium money"),
            .amount = numberText(piece.amount),
            .color = YELLOW };
    return {
        .title = _("fans"), .amount = signedText(piece.amount), .color = piece.amount > 0 ? WHITE : BLACK
    };
}

} // namespace

RewardMediator::RewardMediator(const Ref<GuiModule>& module, const Ref<gpu::Sprite>& container)
    : Mediator(NAME, module)
    , m_container(container)
    , m_coins(SoundUi::create(SoundDefines::TYPE_FX))
    , m_contracts(SoundUi::create(SoundDefines::TYPE_FX))
    , m_loot(SoundUi::create(SoundDefines::TYPE_FX))
{
    hear(GuiDefines::INFO_SINGLE_REWARD_RECIEVED, { this, &RewardMediator::showPiece });
    hear(GuiDefines::INFO_LOOT_ITEM_REWARD_RECIEVED, { this, &RewardMediator::showLoot });
    // Each of these shifts the items on the screen, while the views lie in a container of their
    // own and would be left behind.
    for (const auto moved : { IsoEngineDefines::INFO_PANNING_VIEW, IsoEngineDefines::INFO_ZOOM_LEVEL_CHANGED,
             GuiDefines::INFO_RESIZE })
        hear(moved, { this, &RewardMediator::placeAll });
    hear(SoundDefines::INFO_SOUNDS_AVAILABLE, { this, &RewardMediator::setSounds });
}

void RewardMediator::onRemove()
{
    // The member is emptied before the views go, so a remove that is set off by a destruct can't
    // change the list this loop walks over.
    for (const auto& view : std::exchange(m_views, {}))
        view->destruct();
    for (const auto& sound : { m_coins, m_contracts, m_loot })
        sound->dispose();
}

void RewardMediator::setSounds()
{
    const auto sounds = find<SoundProxy>();
    m_coins->setSound(sounds->getSoundByName("collect_coins"));
    m_contracts->setSound(sounds->getSoundByName("collect_contracts"));
    m_loot->setSound(sounds->getSoundByName("drop_item"));
}

// Pieces

void RewardMediator::showPiece(const Ref<SingleRewardVo>& piece)
{
    const Ref<RewardVo> whole = piece ? piece->base : nullptr;
    // Returns before the report at the end, so a piece without an item isn't counted from here.
    if (!whole || !whole->itemInstance)
        return; // such as that of a quest, which the player confirms
    const QString& type = piece->type;
    const auto anchor = anchorOf(*piece);
    // Money and experience of the same reward get opposite directions, 1 and -1, to keep them
    // apart; either gets 0 when it comes alone. Costs don't pass this condition and go on to the
    // texts.
    if (anchor && type == RewardProxy::TYPE_STANDARDMONEY && piece->amount > 0)
        return fly(piece, make<RewardIconRenderer>(), whole->experiencePoints > 0 ? 1 : 0, m_coins.get());
    if (anchor && type == RewardProxy::TYPE_EXPERIENCEPOINTS)
        return fly(piece, make<RewardIconRenderer>(), whole->standardMoney > 0 ? -1 : 0, nullptr);
    if (anchor && type == RewardProxy::TYPE_CONTRACTS)
        return fly(piece, make<RewardIconRenderer>(), 0, m_contracts.get());
    const bool hasText = type == RewardProxy::TYPE_STANDARDMONEY || type == RewardProxy::TYPE_PREMIUMMONEY
        || type == RewardProxy::TYPE_POPULATION;
    if (anchor && hasText && piece->amount != 0) {
        RewardSpawn text = textAtOnce(*piece);
        text.reward = piece;
        text.anchor = *anchor;
        addText(text);
    }
    // Reached by whatever doesn't fly, even with no anchor or an amount of 0: the reward has to
    // count although nothing is seen of it. Pieces that fly have returned above and are reported
    // by collected instead, so none is reported twice.
    send(GuiDefines::CMD_REWARD_COLLECTED, piece);
}

void RewardMediator::showLoot(const Ref<SingleRewardVo>& loot)
{
    if (anchorOf(*loot))
        fly(loot, make<GpuImageRenderer>("lootItem.rewardImageUrl", Ref<Container>(), std::nullopt, 1, true),
            0, m_loot.get());
}

// The anchor is used unchecked, so callers must have made sure that there is one.
void RewardMediator::fly(
    const Ref<SingleRewardVo>& piece, const Ref<IRenderer>& renderer, int direction, SoundUi* sound)
{
    const double now = Clock::get().now();
    // Pieces that come together queue up. With now at 1000 and the last start at 950, this one
    // starts at 1150, a delay of 150; another at the same moment starts at 1350. After a longer
    // break the maximum is now, and the delay 0.
    m_lastStart = std::max(now, m_lastStart + SPACING);
    const auto view = make<RewardUi>(renderer);
    view->collectionSignal.add(this, &RewardMediator::collected);
    const double cellSize = find<IsoEngineProxy>()->options()->gridCellSize;
    add(view,
        { .anchor = *anchorOf(*piece),
            .reward = piece,
            .direction = direction,
            .delay = m_lastStart - now,
            .height = piece->itemInstance->item->bounds.z * cellSize });
    if (sound)
        sound->play();
}

void RewardMediator::collected(const Ref<IRewardUi>& view)
{
    // Disconnected first, so that a second signal of this view can't report the same reward again.
    view->collectionSignal.removeAll();
    const auto piece = view->reward();
    // Comes before the search for the anchor: the reward counts even if its item can no longer be
    // found on the screen.
    send(GuiDefines::CMD_REWARD_COLLECTED, piece);
    const auto anchor = anchorOf(*piece);
    if (!anchor)
        return remove(view);
    RewardSpawn text = collectedText(*piece);
    text.reward = piece;
    text.anchor = *anchor;
    text.offset = view->spawnOffset();
    addText(text);
    view->fadeOut(counterOf(piece->type));
}

// All views

void RewardMediator::add(const Ref<IRewardUi>& view, const RewardSpawn& spawn)
{
    // Connected before spawn, so that a signal sent from there on isn't missed.
    view->removeSignal.add(this, &RewardMediator::remove);
    view->spawn(spawn);
    m_views.push_back(view);
    view->displayObject()->setTouchable(false);
    m_container->add(view->displayObject());
}

void RewardMediator::addText(const RewardSpawn& spawn)
{
    const auto text = make<BonusUi>();
    text->beginSignal.add(this, &RewardMediator::keepClear);
    add(text, spawn);
}

/// A text that would come to cover others begins beside them, as near as there is room. Those that began
/// earlier rise more slowly by now, so none reaches another one later.
void RewardMediator::keepClear(const Ref<BonusUi>& text)
{
    constexpr double GAP = 6;
    const QRectF way = text->way();
    std::vector<QRectF> others;
    for (const auto& view : m_views)
        if (const auto other = view.as<BonusUi>();
            other && other != text && other->displayObject()->visible())
            others.push_back(other->letters());
    const auto isCovered = [&](const QRectF& place) {
        return std::ranges::any_of(others, [&](const QRectF& other) { return other.intersects(place); });
    };
    // A text wholly beside the screen may overlap others, as nobody sees it.
    const bool isBesideTheScreen = way.right() <= 0 || way.left() >= GuiDefines::width;
    if (isBesideTheScreen || !isCovered(way))
        return;
    std::optional<double> nearest;
    // Tries the places just right and just left of each text. For a way from 100 to 180 and
    // letters from 150 to 210 the steps are 210 + 6 - 100 = 116 and 150 - 6 - 180 = -36; the
    // shorter one wins, unless it leaves the screen or meets another text.
    for (const QRectF& other : others)
        for (const double step : { other.right() + GAP - way.left(), other.left() - GAP - way.right() }) {
            const QRectF place = way.translated(step, 0);
            const bool isSeen = place.left() >= 0 && place.right() <= GuiDefines::width;
            if (isSeen && (!nearest || std::abs(step) < std::abs(*nearest)) && !isCovered(place))
                nearest = step;
        }
    // With no free place the step is 0, and the text overlaps after all.
    text->stepAside(nearest.value_or(0));
}

void RewardMediator::remove(const Ref<IRewardUi>& view)
{
    // Holds the view until the end, since the list may have had the last other reference to it.
    const Ref<IRewardUi> alive = view;
    std::erase(m_views, view);
    alive->removeSignal.removeAll();
    alive->collectionSignal.removeAll();
    alive->destruct();
}

void RewardMediator::placeAll()
{
    // Walks over a copy, because remove erases from m_views.
    for (const auto& view : std::vector(m_views))
        if (const auto anchor = anchorOf(*view->reward()))
            view->moveTo(*anchor);
        else
            remove(view);
}

std::optional<QPointF> RewardMediator::anchorOf(const SingleRewardVo& piece) const
{
    // Without an item or an engine there is no point to give; callers then show nothing new or
    // drop the view.
    const auto engine = find<IsoEngineMediator>();
    if (!piece.itemInstance || !engine)
        return {};
    try {
        return engine->getIScreenCoordinates(piece.itemInstance, IsoEngineCoordinatesDefines::TOP_CENTER);
    } catch (const std::exception&) {
        return {}; // no grid to stand on
    }
}
