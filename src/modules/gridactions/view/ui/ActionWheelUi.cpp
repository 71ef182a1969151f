/*
 * Shows what can be done with an item as buttons around its middle and tells by signals which one
 * was chosen. Entries come in through setActions or setChoices; both pass all places through show,
 * so that nothing of an earlier filling stays, and then let arrange centre the two rows. While the
 * clip is on the stage, its parent listens for clicks: select stops those on the action buttons,
 * and one that gets through closes the wheel. Scale and position are worked out from the stage's
 * size whenever they are asked for or set.
 */
#include "modules/gridactions/view/ui/ActionWheelUi.h"

#include "common/ui/layout/InterfaceLayout.h"
#include "modules/gridactions/GridActionsDefines.h"
#include "modules/main/util/StringUtils.h"
#include "runtime/app/Application.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"

namespace {

// Design pixels.
constexpr double REACH = 150;
constexpr QMarginsF HUD(232, 204, 120, 182); // what it takes at each edge, above the wheel

/// The first and the last one are drawn in the same spot.
constexpr int FIRST = 0, LAST = 6;
constexpr std::initializer_list<int> ROWS[] { { 5, FIRST, LAST, 1 }, { 4, 3, 2 } }; // left to right

} // namespace

ActionWheelUi::ActionWheelUi()
    : AbstractItemInstanceOverlay(ClipLibrary::shared().make("ActionWheel"))
{
    clip()->setTouchable(true);
    for (int i = 0; i < PLACES; ++i) {
        m_places[i].button = m_widgets.add<Button>(clip()->need("actionButton" + QString::number(i + 1)));
        m_places[i].button->clickSignal.add(this, &ActionWheelUi::select);
    }
    m_stateY = clip()->need<Node>("label4")->y();
    m_widgets.add<Button>(clip()->need("btnClose"), "close")->clickSignal.add(this, &ActionWheelUi::close);
    clip()->on(Node::ADDED_TO_STAGE, this, &ActionWheelUi::enterStage);
    clip()->on(Node::REMOVED_FROM_STAGE, this, &ActionWheelUi::leaveStage);
}

Ref<Clip> ActionWheelUi::clip() const { return displayObject().as<Clip>(); }

// Buttons

int ActionWheelUi::placeOf(const GridActionVO& action)
{
    using namespace GridActionsDefines;
    // The index in this list is the place, so its order has to fit ROWS. A name that isn't found
    // gives the list's length, 6, which is LAST; with one more name here, LAST and PLACES have to
    // grow too.
    static constexpr const char* NAMES[] { DEFAULT_MODE_ACTION, CANCEL_STATE_MODE, LEVELUP_MODE_ACTION,
        MOVE_MODE_ACTION, WRECK_MODE_ACTION, INVENTORY_MODE_ACTION };
    return int(std::ranges::find(NAMES, action.name) - NAMES); // all others share the last one
}

void ActionWheelUi::setActions(const std::vector<WheelEntry>& entries)
{
    std::array<std::optional<WheelEntry>, PLACES> shown;
    for (const WheelEntry& entry : entries)
        if (auto& place = shown[placeOf(*entry.action)]; !place)
            place = entry;
    // Upwards, because show lets the later one of FIRST and LAST win: with both filled, LAST is
    // seen.
    for (int i = 0; i < PLACES; ++i)
        show(i, shown[i]);
    arrange();
}

void ActionWheelUi::setChoices(const std::vector<WheelEntry>& entries)
{
    // LAST stays empty here, so at most six entries are shown and the rest are dropped.
    for (int i = 0; i < PLACES; ++i)
        show(i, i < LAST && i < int(entries.size()) ? std::optional(entries[i]) : std::nullopt);
    arrange();
}

void ActionWheelUi::show(int place, const std::optional<WheelEntry>& entry)
{
    auto& [button, shown] = m_places[place];
    shown = entry;
    button->setEnabled(bool(entry));
    const auto& skin = button->displayObject();
    skin->setPointerEnabled(bool(entry)); // an empty place is none
    // Only a filled place claims the shared spot. If an empty one did too, emptying LAST right
    // after filling FIRST would hide FIRST.
    if (entry && (place == FIRST || place == LAST)) {
        m_places[FIRST].button->setVisible(place == FIRST);
        m_places[LAST].button->setVisible(place == LAST);
    }

    QString text = entry ? entry->label : "";
    if (entry && text.isEmpty())
        text = entry->action->name;
    if (entry && entry->nextState && !entry->nextState->displayName.isEmpty())
        text += " " + entry->nextState->displayName;
    skin->write("label", text);

    const QString name = entry ? entry->icon : "";
    const auto icon = skin->need("icon");
    icon->setVisible(!name.isEmpty());
    // A name that the icon has no frame label for still shows the first frame.
    if (icon->hasLabel(name))
        icon->goToAndStop(name);
    else
        icon->goToAndStop(1);
}

/// Side by side in the middle of their row.
void ActionWheelUi::arrange() const
{
    constexpr double STEP = 102, GAP = 6;
    for (const auto& row : ROWS) {
        std::vector<Ref<Node>> shown;
        for (const int place : row)
            if (const auto& [button, entry] = m_places[place]; entry && button->displayObject()->visible())
                shown.push_back(button->displayObject());
        // Three buttons start at (6 - 306) / 2 = -150 and stand at -150, -48 and 54. Each has 96
        // to itself, so the row ends at 150, which is REACH.
        double x = (GAP - STEP * double(shown.size())) / 2;
        for (const auto& button : shown) {
            button->setX(x);
            x += STEP;
        }
    }
}

void ActionWheelUi::select(const Ref<Button>& button, PointerEvent& event)
{
    event.stopPropagation();
    const auto place = std::ranges::find(m_places, button, &Place::button);
    // A copy is sent, so that a listener may refill the wheel during the dispatch.
    if (place->entry)
        selectSignal.dispatch(WheelEntry(*place->entry));
}

// The middle

void ActionWheelUi::setItem(const GameItemVO& item, int level)
{
    clip()->write("label", item.name);
    clip()->write("label2", StringUtils::replace(_("item level %1$s"), { level }));
}

void ActionWheelUi::setState(const Ref<StateVo>& state, const Ref<SuperTimerProgressVO>& progress)
{
    constexpr double LINE = 10; // half of the one above it
    const QString label = state ? state->label : "";
    // Counted from the height kept by the constructor, so that repeated calls don't move the line
    // further.
    clip()->need<Node>("label4")->setY(m_stateY - (progress ? 0 : LINE));
    if (progress) {
        const double left = progress->endTime - progress->startTime - progress->timePassed;
        clip()->write("label3", label.isEmpty() ? _("storage full in") : label);
        clip()->write("label4", " " + m_durations.formatDuration(left));
    } else {
        clip()->write("label3", "");
        // A state without a label counts as completed; no state at all leaves the line blank.
        clip()->write("label4", state && label.isEmpty() ? _("completed") : label);
    }
}

// On the screen

double ActionWheelUi::width() const { return REACH * fitScreen(); }

/// As near to its item as the HUD leaves all buttons free.
void ActionWheelUi::setPosition(QPointF point, double zoom)
{
    const double scale = fitScreen();
    const Stage& stage = Application::get().stage();
    const QRectF room = QRectF(0, 0, stage.stageWidth(), stage.stageHeight())
        - (HUD + QMarginsF(REACH, REACH, REACH, REACH)) * scale;
    // On a stage of 760 by 595 at scale 1 the middle may lie from 232 + 150 = 382 to 760 - 120 -
    // 150 = 490 across. Downwards the limits cross, 354 and 263, so the wheel goes halfway, to
    // 308.5; std::clamp must not get crossed limits.
    const auto within = [](double place, double first, double last) {
        return first < last ? std::clamp(place, first, last) : (first + last) / 2;
    };
    AbstractItemInstanceOverlay::setPosition(
        { within(point.x(), room.left(), room.right()), within(point.y(), room.top(), room.bottom()) }, zoom);
}

/// Gives the scale.
double ActionWheelUi::fitScreen() const
{
    const Stage& stage = Application::get().stage();
    clip()->setScale(getInterfaceScale(stage.stageWidth(), stage.stageHeight(), clip()));
    return clip()->scaleX();
}

void ActionWheelUi::enterStage()
{
    // Kept, so that leaveStage takes the listener off the same container that got it, whatever the
    // parent is by then.
    m_layer = clip()->parent();
    m_layer->on(PointerEvent::CLICK, this, &ActionWheelUi::close);
}

void ActionWheelUi::leaveStage()
{
    if (const auto layer = std::exchange(m_layer, nullptr))
        layer->off(PointerEvent::CLICK, this, &ActionWheelUi::close);
}

void ActionWheelUi::close() { closeSignal.dispatch(); }
