/*
 * Gives the parts of a stadium the side on which they stand, seen from the base beneath them, when
 * they are moved, placed or upgraded. These ways all lead to turn, which looks for the base in the
 * cells below the part. A part without a base waits until the grid's content changes and is then
 * tried once more.
 */
#include "common/griddata/view/StadionMediator.h"

#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/model/GridDataProxy.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"

#include <numbers>

namespace {

/// The side of the stadium on which a part of it stands. The sectors meet on the stadium's own diagonals, but
/// for a little that keeps corners on one side.
QString orientationOf(const GameItemInstanceVO& element, const GameItemInstanceVO& base)
{
    const QPointF way
        = element.position.flat() + element.bounds.flat() / 2 - base.position.flat() - base.bounds.flat() / 2;
    // Scaling y by the base's proportions turns its diagonals into lines of 45 degrees. Counted in
    // such steps, 0 and 8 are west, 2 north, 4 east and 6 south. On a base of 20 by 10, a part
    // whose centre is off by (10, -5) gives atan2(-10, 10), so 3, which is E.
    const double angle = std::atan2(way.y() * base.bounds.x / base.bounds.y, way.x()) + std::numbers::pi;
    const double quarters = angle / (std::numbers::pi / 4);
    if (quarters < 1 || quarters >= 6.9)
        return "W";
    return quarters < 2.9 ? "N" : quarters < 4.9 ? "E" : "S";
}

} // namespace

StadionMediator::StadionMediator()
    : Mediator(NAME)
{
    hear(IsoEngineDefines::INFO_OBJECT_MOVING, { this, &StadionMediator::turn });
    hear(IsoEngineDefines::INFO_OBJECT_PLACE_FINISHED, { this, &StadionMediator::placed });
    hear(IsoEngineDefines::INFO_ITEM_INSTANCE_UPGRADED, { this, &StadionMediator::upgraded });
    hear(GridDataDefines::INFO_GRID_CONTENT_CHANGED, { this, &StadionMediator::turnWaiting });
    // Parts that still wait belong to the grid that was left.
    hear(GridDataProxy::INFO_CURRENT_GRID_CHANGED, { this, [this] { m_waiting.clear(); } });
}

void StadionMediator::onRegister() { m_engine = find<IsoEngineProxy>(); }

void StadionMediator::placed(const Ref<IsoEngineObjectNotificationVO>& placing) { turn(placing->object); }

void StadionMediator::upgraded(const Ref<IsoEngineUpgradeItemInstanceNotificationVO>& upgrade)
{
    turn(upgrade->newItemInstance);
}

void StadionMediator::turn(const Ref<IsoEngineObjectVO>& object)
{
    const auto element = object.as<GameItemInstanceVO>();
    if (!element)
        return;
    const auto item = element->gameItem();
    if (!item || !ItemProxy::isItemWithStaticTag(item, GameDataDefines::ITEM_TAG_STADION_ELEMENT))
        return;
    if (const auto base = baseBelow(*element)) {
        element->orientation = orientationOf(*element, *base);
        // After the orientation is set, so that listeners find the new side.
        send(IsoEngineDefines::INFO_OBJECT_UPDATED, element);
    } else
        m_waiting.push_back(element);
}

void StadionMediator::turnWaiting()
{
    // The list is emptied first, as turn appends to m_waiting while this loop runs. What still has
    // no base is dropped afterwards, so a part isn't retried forever.
    for (const auto& element : std::exchange(m_waiting, {}))
        turn(element);
    m_waiting.clear();
}

Ref<GameItemInstanceVO> StadionMediator::baseBelow(const GameItemInstanceVO& element) const
{
    Ref<GameItemInstanceVO> base;
    element.everyCell([&](int x, int y) {
        for (const auto& object : m_engine->getObjectsAt(x, y)) {
            const auto instance = object.as<GameItemInstanceVO>();
            const auto item = instance ? instance->gameItem() : nullptr;
            if (item && ItemProxy::isItemWithStaticTag(item, GameDataDefines::ITEM_TAG_STADION_BASE)) {
                base = instance;
                return false;
            }
        }
        return true;
    });
    return base;
}
