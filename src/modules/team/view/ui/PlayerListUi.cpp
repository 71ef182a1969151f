/*
 * Sorts a flat list of players by zone and shows it as a list of lists: the outer one holds the
 * groups, and each group view holds the rows of its players. setZones fixes the groups and their
 * order, and render fills them again from the data. Players that come before the zones are not
 * drawn until setZones renders them.
 */
#include "modules/team/view/ui/PlayerListUi.h"

#include "runtime/clip/ClipLibrary.h"
#include "ui/components/layout/Columns.h"

PlayerListZoneInstanceRenderer::PlayerListZoneInstanceRenderer(
    const ListUi::Factory& row, const ListUi::Behaviors& behaviors, double margin)
    : WidgetRenderer(ClipLibrary::shared().make("PlayerZoneItem"))
    , m_clip(displayObject().as<Clip>())
    , m_rows(m_widgets.add<ListUi>(m_clip->need("player"), row, make<VLayout>(-1, margin), -1, -1, false))
{
    m_rows->setBehaviors(behaviors);
}

void PlayerListZoneInstanceRenderer::render(const Value& data)
{
    const auto group = data.as<ZoneInstanceVo>();
    m_rows->setData(group->players);
    m_clip->write("zoneName", group->zone ? group->zone->name : QString());
}

PlayerListUi::PlayerListUi(const Ref<Container>& container, const Factory& row, double width, double height,
    bool enableMouseInteraction, double margin)
    : ListUi(
        container,
        [this, row, margin] {
            // The views are kept for scrollToPlayer to search. This uses members that do not exist
            // yet while the base class is being constructed, so it may run only after that.
            m_groupViews.push_back(make<PlayerListZoneInstanceRenderer>(row, m_rowBehaviors, margin));
            return m_groupViews.back();
        },
        make<DynamicVLayout>(30, 10, true), width, height, enableMouseInteraction)
{
    setAutoReset(false); // a group that comes or goes leaves the others where they are
}

void PlayerListUi::setZones(const List<Ref<ZoneVo>>& zones)
{
    m_groups.clear();
    for (const auto& zone : zones.items)
        m_groups.push_back(make<ZoneInstanceVo>(zone));
    m_hasZones = true;
    render(Value(data()));
}

Ref<ZoneInstanceVo> PlayerListUi::groupOf(const Ref<ZoneVo>& zone)
{
    // A zone that setZones did not name gets a group at the end, so the indexes of
    // getPlayersAtZone stay valid. Players with a null zone share one such group, which has no
    // name.
    for (const auto& group : m_groups)
        if (group->zone == zone)
            return group;
    const auto group = make<ZoneInstanceVo>(zone);
    m_groups.push_back(group);
    return group;
}

void PlayerListUi::scrollToPlayer(const Ref<PlayerVo>& player)
{
    // Views without a parent are not on display and are skipped. The position becomes a share of
    // the overflow: a group at 200, its row at 100 and an overflow of 600 give 0.5. The lower
    // limit of 1 avoids a division by zero when all fits.
    for (const auto& group : m_groupViews)
        if (const auto row = group->tryGetPosOf(player).position; row && group->displayObject()->parent())
            jumpTo(NAN, (group->displayObject()->y() + row->y()) / std::max(1.0, contentOverflow().y()));
}

void PlayerListUi::render(const Value& data)
{
    if (!m_hasZones)
        return;
    // Emptied, not replaced, so that a list obtained from getPlayersAtZone stays the one in use.
    for (const auto& group : m_groups)
        group->players->items.clear();
    for (const auto& player : elements<PlayerVo>(data))
        groupOf(player->zone)->players->add(player);
    // Without the empty groups, which would leave gaps.
    const auto shown = make<List<Ref<ZoneInstanceVo>>>();
    for (const auto& group : m_groups)
        if (group->players->size() > 0)
            shown->add(group);
    ListUi::render(shown);
}
