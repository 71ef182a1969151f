/*
 * Shows a squad list beside the rows of a pitch and moves players between them by two buttons.
 * Each side has its own choice, and picking on one clears the other, so at most one button is
 * enabled. A click only sends a signal with the player; the lists change when new data is set.
 * Whether the line-up is locked is stored by setLineup() and read by the counters and costs, so
 * setLineup() has to come before them.
 */
#include "modules/team/view/ui/LineupUi.h"

#include "modules/gui/NumberFormatter.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/view/ui/renderer/PlayerListElementRenderer.h"
#include "modules/team/view/ui/renderer/PlayerRenderer.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "runtime/text/TextField.h"
#include "ui/components/VScrollBarUi.h"
#include "ui/components/layout/Columns.h"
#include "ui/components/layout/Rows.h"

namespace {

constexpr double SQUAD_WIDTH = 495, SQUAD_HEIGHT = 504, SQUAD_MARGIN = 4;
constexpr double ROW_WIDTH = 368, ROW_HEIGHT = 80, ROW_MARGIN = 5, TOKEN_WIDTH = 50;
// Free space between tokens, by zone. Five defenders take 5 * 50 + 4 * 25 = 350 of the row's 368.
constexpr std::pair<const char*, double> GAPS[] { { TeamDefines::ZONE_KEEPER, 5 },
    { TeamDefines::ZONE_DEFENDER, 25 }, { TeamDefines::ZONE_MIDFIELDER, 15 },
    { TeamDefines::ZONE_OFFENDER, 5 } };

/// Players are chosen as soon as they are pressed.
Ref<ui::ChoiceSelectionBehavior> makeChoice(const ui::ChoiceSelectionBehavior::Condition& condition = {})
{
    return make<ui::ChoiceSelectionBehavior>(ui::ChoiceSelectionBehavior::SINGLE_SELECT, false, false,
        QStringList { PointerEvent::MOUSE_DOWN }, condition);
}

Ref<PlayerVo> chosen(const ui::ChoiceSelectionBehavior& choice)
{
    // Null stands for no choice, which spares the callers a look into the list.
    return choice.selection().empty() ? Ref<PlayerVo>() : choice.selection().front().as<PlayerVo>();
}

} // namespace

// One row of the pitch

LineupZoneInstanceRenderer::LineupZoneInstanceRenderer(
    const PlayerStatusCallback& getPlayerStatus, const ListUi::Behaviors& playerBehaviors)
    : WidgetRenderer(make<Clip>())
    , m_players(m_widgets.add<ListUi>(
          displayObject().as<Container>(),
          [getPlayerStatus] { return make<RemoveablePlayerRenderer>(getPlayerStatus); },
          make<HCenterLayout>(ROW_WIDTH, TOKEN_WIDTH, 10), -1, -1, false))
{
    m_players->setBehaviors(playerBehaviors);
}

void LineupZoneInstanceRenderer::render(const Value& data)
{
    const auto row = data.as<ZoneInstanceVo>();
    if (!row)
        return;
    // The layout is replaced only when the zone changes. A zone that isn't in GAPS keeps the
    // layout the row had before, at first the one with a gap of 10.
    if (!(m_zone == row->zone)) {
        m_zone = row->zone;
        for (const auto& [id, gap] : GAPS)
            if (m_zone && m_zone->id == id)
                m_players->setLayout(make<HCenterLayout>(ROW_WIDTH, TOKEN_WIDTH, gap));
    }
    m_players->setData(row->players);
}

// Squad and pitch

LineupUi::LineupUi(const Condition& canBeAdded, const Condition& canBeLinedUp,
    const PlayerStatusCallback& getPlayerStatus, const Ref<SoundUi>& confirmSound)
    : m_clip(ClipLibrary::shared().make("TeamLineup"))
    , m_canBeAdded(canBeAdded)
    , m_canBeLinedUp(canBeLinedUp)
    , m_squadChoice(
          makeChoice([canBeLinedUp](const Value& player) { return canBeLinedUp(player.as<PlayerVo>()); }))
    , m_lineupChoice(makeChoice())
    , m_squad(m_widgets.add<PlayerListUi>(
          m_clip->need<Container>("slotContainer"),
          [this, getPlayerStatus] {
              // Asks through this object, so the answer follows a later change of lock or line-up.
              return make<PlayerListElementRenderer>(PlayerListElementRenderer::Options {
                  .canBeUsed = [this](const auto& player) { return canBeUsed(player); },
                  .getPlayerStatus = getPlayerStatus });
          },
          SQUAD_WIDTH, SQUAD_HEIGHT, true, SQUAD_MARGIN))
    , m_rows(m_widgets.add<ListUi>(
          m_clip->need<Container>("positions"),
          [this, getPlayerStatus] {
              // All rows share this one behaviour, so a single player is chosen on the whole
              // pitch, not one in each row. It must be declared before m_rows, as the squad's
              // choice must be before m_squad.
              return make<LineupZoneInstanceRenderer>(getPlayerStatus, ListUi::Behaviors { m_lineupChoice });
          },
          make<VLayout>(ROW_HEIGHT, ROW_MARGIN, true), -1, -1, false))
    , m_in(m_widgets.add<Button>(m_clip->need("btnAdd"), "", confirmSound))
    , m_out(m_widgets.add<Button>(m_clip->need("btnRemove"), "", confirmSound))
    , m_buy(m_widgets.add<Button>(m_clip->need("btnBuyContracts"), "+"))
{
    for (const auto& [name, text] : { std::pair { "tfHeaderName", _("Name") }, { "tfHeaderAge", _("Age") },
             { "tfHeaderTalent", _("Talent") }, { "tfHeaderAttack", _("A") }, { "tfHeaderMidfield", _("M") },
             { "tfHeaderDefense", _("D") } })
        m_clip->write(name, text);
    for (const char* box : { "playerCount", "changeCount", "contractInfo" })
        m_clip->need(QString(box) + ".iconMc")->goToAndStop("check_lineup");
    m_squad->setBehaviors({ m_squadChoice });
    m_widgets.add<VScrollBarUi>(m_clip->need("playerListScroller"), SQUAD_HEIGHT)->scroll(m_squad);
    m_squadChoice->selectSignal.add(this, &LineupUi::squadPlayerPicked);
    m_lineupChoice->selectSignal.add(this, &LineupUi::linedUpPlayerPicked);
    m_in->clickSignal.add(this, &LineupUi::add);
    m_out->clickSignal.add(this, &LineupUi::remove);
    m_in->disable();
    m_out->disable();
    // A maximum of -1 hides the box until a real limit is set.
    setSubstitutionCount(0, -1);
}

/// Of another club's players, those who play are marked.
bool LineupUi::canBeUsed(const Ref<PlayerVo>& player) const
{
    // When locked, a player in the line-up gives false and one outside it true; without a line-up
    // the answer is true for everyone. Otherwise the caller's condition decides.
    return m_isLocked ? !m_lineup || !m_lineup->players->contains(player) : m_canBeLinedUp(player);
}

void LineupUi::squadPlayerPicked(const Value& data)
{
    const auto player = data.as<PlayerVo>();
    m_lineupChoice->setSelection({});
    m_out->disable();
    // If nothing is chosen, the two conditions aren't asked at all. A player who may play still
    // can't be added while there is no room.
    m_in->setEnabled(chosen(*m_squadChoice) && m_canBeAdded(player) && m_canBeLinedUp(player));
}

void LineupUi::linedUpPlayerPicked()
{
    m_squadChoice->setSelection({});
    m_in->disable();
    m_out->setEnabled(bool(chosen(*m_lineupChoice)));
}

void LineupUi::add()
{
    // Taken before the selection is cleared, after which it would be lost. Clearing and disabling
    // come before the signal, so listeners find the view at rest and the same choice can't be sent
    // twice.
    const auto player = chosen(*m_squadChoice);
    m_squadChoice->setSelection({});
    m_in->disable();
    if (player)
        addToZoneSignal.dispatch(player);
}

void LineupUi::remove()
{
    // Same order as in add(): read the player, reset the choice, then tell.
    const auto player = chosen(*m_lineupChoice);
    m_lineupChoice->setSelection({});
    m_out->disable();
    if (player)
        removeSignal.dispatch(player);
}

void LineupUi::setLineup(const Ref<LineUpVo>& lineup, bool isLocked)
{
    m_lineup = lineup;
    m_isLocked = isLocked;
    // Without a line-up the rows are given an empty value rather than keeping the old one.
    m_rows->setData(lineup ? Value(lineup->zoneInstances) : Value());
    for (const char* box : { "contractInfo", "playerCount" })
        m_clip->need(box)->setVisible(!isLocked);
}

void LineupUi::showCount(const char* name, int count, int maximum, bool warns)
{
    // Both markers are replaced by the name, as the text field is called like its box:
    // "playerCount" writes to "playerCount.playerCount", for example "7/11".
    m_clip->write(QString("%1.%1").arg(name), QString("%1/%2").arg(count).arg(maximum));
    m_clip->need(QString(name) + ".iconMc")->setVisible(warns);
}

void LineupUi::setNumPlayers(int linedUp, int maximum)
{
    // Warns of too many players as well as too few.
    showCount("playerCount", linedUp, maximum, linedUp != maximum);
}

void LineupUi::setSubstitutionCount(int used, int maximum)
{
    // Warns once the limit is reached, not just when it is passed: 2 of 3 is fine, 3 of 3 warns.
    showCount("changeCount", used, maximum, used >= maximum);
    m_clip->need("changeCount")->setVisible(maximum > 0 && !m_isLocked);
}

void LineupUi::setLineupCost(int needed, double available, int extra, bool hasMatchStarted)
{
    NumberFormatter formatter;
    formatter.integerOnly = true;
    m_clip->write("contractInfo.labelAgreement", formatter.format(needed));
    m_clip->write("contractInfo.currentContracts", formatter.format(available));
    m_clip->write("contractInfo.additionalContracts.additionalContracts", "+" + formatter.format(extra));
    m_clip->need("contractInfo.additionalContracts")->setVisible(extra > 0 && hasMatchStarted);
    // Before the match the whole line-up must be paid for, afterwards just the extra. With 30
    // needed, 10 available and 5 extra, contracts are short before the start but not after it.
    const bool isShort = (hasMatchStarted ? extra : needed) > available;
    m_clip->need("contractInfo.iconMc")->setVisible(isShort);
    // Buying is offered only for a shortage in a line-up that isn't locked.
    m_buy->setVisible(isShort && !m_isLocked);
}

void LineupUi::setLineupEditable(bool isEditable)
{
    // Changes visibility alone; whether a button is enabled still depends on the current choice.
    m_in->setVisible(isEditable);
    m_out->setVisible(isEditable);
}
