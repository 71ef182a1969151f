/*
 * Lets players be dragged from a list onto a carousel of trainings, and back out of it. List rows
 * and the tokens on the cards have separate drag behaviors, but both end in one drop behavior,
 * which leads to `dropped`. This view doesn't change a training itself: it sends signals and shows
 * what the setters bring. Each row marks what the selected training would improve, and is told
 * when the selection changes.
 */
#include "modules/team/view/ui/TrainingSelectionUi.h"

#include "modules/sound/SoundDefines.h"
#include "modules/team/view/ui/renderer/PlayerListElementRenderer.h"
#include "modules/team/view/ui/renderer/PlayerRenderer.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "ui/components/VScrollBarUi.h"

namespace {

constexpr double LIST_WIDTH = 495, LIST_HEIGHT = 504, ROW_MARGIN = 4;
constexpr double CATCH_RADIUS = 100; // on the stage

// Sorts by offense, then midfield, then defense: a training with defense 5 gets 5, one with
// midfield 5 gets 500 and one with offense 2 gets 20000, so they appear in that order. This holds
// while midfield and defense stay below 100.
int sortKey(const Ref<TrainingInstanceVo>& run)
{
    const TrainingVo& training = *run->training;
    return training.defenseStrength + 100 * training.midfieldStrength + 10000 * training.offenseStrength;
}

} // namespace

// The order of the members matters: `makeTrainings` uses the drop and token behaviors, the click
// sound and `m_scale`, and the row factory connects to `m_trainings`.
TrainingSelectionUi::TrainingSelectionUi(const std::function<bool(const Ref<PlayerVo>&)>& isPlayerReady,
    const TrainingRenderer::ProgressCallback& getProgress, const PlayerStatusCallback& getPlayerStatus)
    : m_clip(ClipLibrary::shared().make("TrainingSelectionPopup"))
    , m_isPlayerReady(isPlayerReady)
    , m_clickSound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_dragSound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_dropSound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_header(m_widgets.add<PopupHeaderUi>(m_clip->need("bg.header"), QString(), QString(),
          PopupHeaderOptions { .hasHelp = true, .fillsScreen = true }))
    , m_drop(make<DropBehavior>(CATCH_RADIUS, m_dropSound))
    , m_tokenDrag(make<DragBehavior>(make<PlayerRenderer>()))
    , m_playerDrag(make<DragBehavior>(
          make<PlayerRenderer>(), nullptr,
          [isPlayerReady](const Value& player) { return isPlayerReady(player.as<PlayerVo>()); },
          DragBehavior::DataSelector(), m_dragSound, "dragPanel"))
    , m_trainings(makeTrainings(getProgress))
    , m_players(m_widgets.add<PlayerListUi>(
          m_clip->need<Container>("slotContainer"),
          [=, this] {
              const auto row = make<PlayerListElementRenderer>(
                  PlayerListElementRenderer::Options { .canBeUsed = isPlayerReady,
                      .getPlayerStatus = getPlayerStatus,
                      .getTrainingBenefits = [this] { return currentTrainingInstance(); },
                      .drawDragPanel = true });
              // A row asks for the current training when it is rendered; this connection covers a
              // later change of the selection. The bare pointer keeps the connection from owning
              // the row.
              m_trainings->selectionSignal.add(&*row, [row = &*row](const Value& run) {
                  row->setTrainingBenefits(run.as<TrainingInstanceVo>());
              });
              return row;
          },
          LIST_WIDTH, LIST_HEIGHT, true, ROW_MARGIN))
    , m_start(m_widgets.add<IconButton>(m_clip->need("btnStartTraining"), "", "", true, m_clickSound))
{
    for (const auto& [name, text] :
        { std::pair { "nameLabel", _("Name") }, { "ageLabel", _("Age") }, { "talentLabel", _("Talent") },
            { "defenseLabel", _("D") }, { "midfieldLabel", _("M") }, { "attackLabel", _("A") } })
        m_clip->write(name, text);
    m_players->setBehaviors({ m_playerDrag });
    m_widgets.add<VScrollBarUi>(m_clip->need("playerListScroller"), LIST_HEIGHT)->scroll(m_players);

    m_playerDrag->dropSignal.add(&*m_drop, &DropBehavior::drop);
    m_tokenDrag->dropSignal.add(&*m_drop, &DropBehavior::drop);
    // The removal is requested by the drag, not by the drop. A token let go on the selected
    // training is then requested again through `dropped`.
    m_tokenDrag->dragSignal.add(this,
        [this](const Value& player) { removeFromTrainingSignal.dispatch(nullptr, player.as<PlayerVo>()); });
    m_drop->dropSignal.add(this, &TrainingSelectionUi::dropped);
    m_start->clickSignal.add(this, &TrainingSelectionUi::buttonPressed);
}

Ref<OptionListUi> TrainingSelectionUi::makeTrainings(const TrainingRenderer::ProgressCallback& getProgress)
{
    constexpr OptionListUi::Ring RING { .size = { 321, 435 },
        .option = { 321, 431 },
        .margin = 10,
        .others = { .scaleX = 0.75, .scaleY = 0.75 } };
    const auto trainings = m_widgets.add<OptionListUi>(
        m_clip,
        [this, getProgress] {
            // `m_scale` is read when a card is made, so `setMaxTrainingStrength` belongs before
            // `setTrainigns`.
            return make<TrainingRenderer>(ListUi::Behaviors { m_tokenDrag }, getProgress, m_scale);
        },
        RING, m_clickSound);
    trainings->setBehaviors({ m_drop });
    return trainings;
}

// Readiness is tested during this call, so the list needs another call when it changes. A null
// team empties the list.
void TrainingSelectionUi::setTeam(const Ref<TeamVO>& team)
{
    const auto ready = make<Players>();
    if (team)
        std::ranges::copy_if(*team->members, std::back_inserter(ready->items), m_isPlayerReady);
    m_players->setData(ready);
}

void TrainingSelectionUi::setTrainigns(std::vector<Run> runs)
{
    // Trainings with equal keys keep the order they came in. The one with the lowest key then
    // decides the title for the whole list; an empty list gets the one for training.
    std::ranges::stable_sort(runs, {}, sortKey);
    const bool isRegeneration = !runs.empty() && runs.front()->training->freshnessStrength > 0;
    m_header->setHeadline(isRegeneration ? _("Regeneration") : _("Training"));
    m_header->setSubheadline(isRegeneration
            ? _("Allow your players some regenerative measures to restore their freshness")
            : _("Train the offense, midfield and defense abilities of your players"));
    m_trainings->setData(make<List<Run>>(std::move(runs)));
}

void TrainingSelectionUi::setCurrentTrainingInstanceState(double cost, bool isRunning, bool isPending)
{
    m_start->setEnabled(!isPending);
    // A running training shows the button whatever the cost, to finish it early. One not running
    // shows it at a cost of 500, say, but not at 0. A pending one leaves it visible but disabled.
    m_start->setVisible(isRunning || cost > 0);
    m_start->setIcon(isRunning ? "premium_money" : "");
    m_start->setLabel(isRunning ? _("Finish Training") : _("Start Training"));
}

void TrainingSelectionUi::dropped(const Value& player, const Value& run)
{
    // Drops on a card other than the selected one are ignored.
    if (run == m_trainings->selection())
        addToTrainingSignal.dispatch(player.as<PlayerVo>(), run.as<TrainingInstanceVo>());
}

void TrainingSelectionUi::buttonPressed()
{
    const Run run = currentTrainingInstance();
    // The timestamp picks the signal, while the label follows `isRunning` in
    // `setCurrentTrainingInstanceState`, so callers must keep the two in agreement.
    if (run)
        (run->startedTimestamp > 0 ? accelerateSignal : confirmSignal).dispatch(run);
}

// The behaviors and buttons already hold these sound objects, so this may be called after
// construction. Tokens were given no drag sound.
void TrainingSelectionUi::setSounds(
    const Ref<SoundVO>& click, const Ref<SoundVO>& close, const Ref<SoundVO>& drag, const Ref<SoundVO>& drop)
{
    m_clickSound->setSound(click);
    m_header->setSound(close);
    m_dragSound->setSound(drag);
    m_dropSound->setSound(drop);
}
