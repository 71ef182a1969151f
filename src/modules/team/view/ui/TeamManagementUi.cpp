/*
 * Fills a popup with two player lists and one player card, and keeps the lists' selection and the
 * card in step. Both lists share one selection behavior, so a row picked in either tab sends its
 * player to the card, and `selectedDetail` reads the current player back from there. New squad or
 * market data goes into its list first; then the code decides whether the player on the card may
 * stay. `setState` opens tabs by the names given to `setStateNames`, which therefore comes first.
 */
#include "modules/team/view/ui/TeamManagementUi.h"

#include "common/ui/behaviors/PendingBehavior.h"
#include "common/ui/components/TabItemRenderer.h"
#include "common/ui/layout/DynamicHCenterLayout.h"
#include "modules/sound/SoundDefines.h"
#include "modules/team/view/ui/renderer/PlayerListElementRenderer.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "ui/components/VScrollBarUi.h"

// `makeSound` and `makeList` run while the members are still being initialized and use
// `m_widgets`, `m_choice` and `m_waiting`, so these must stay declared before the members built
// with them.
TeamManagementUi::TeamManagementUi(const PlayerProfileRenderer::Questions& questions)
    : m_clip(ClipLibrary::shared().make("TeamManagementPopup"))
    , m_clickSound(makeSound())
    , m_soldSound(makeSound())
    , m_boughtSound(makeSound())
    , m_header(m_widgets.add<PopupHeaderUi>(m_clip->need("bg.header"), _("My team"), QString(),
          PopupHeaderOptions { .hasHelp = true, .fillsScreen = true }))
    , m_profile(m_widgets.add<PlayerProfileRenderer>(m_clip->need("detailProfile"), questions))
    , m_squadSkin(ClipLibrary::shared().make("TeamList"))
    , m_marketSkin(ClipLibrary::shared().make("TeamList"))
    , m_squad(makeList(m_squadSkin, questions.playerStatus))
    , m_market(makeList(m_marketSkin, questions.playerStatus))
    , m_tabs(m_widgets.add<TabUi>(m_clip->need<Container>("slotContainer"),
          m_widgets.add<ListUi>(
              m_clip->need<Container>("tabNavigation"), [] { return make<TabItemRenderer>(nullptr, true); },
              make<DynamicHCenterLayout>(480, -1, -10))))
{
    m_clip->write("tfHeaderName", _("Name"));
    m_clip->write("tfHeaderAge", _("Age"));
    m_clip->write("tfHeaderTalent", _("Talent"));
    m_clip->write("tfHeaderAttack", _("A"));
    m_clip->write("tfHeaderMidfield", _("M"));
    m_clip->write("tfHeaderDefense", _("D"));
    m_header->showRepeatTutorialButton(true);
    m_choice->selectSignal.add(this, [this](const Value& player) {
        m_clickSound->play();
        m_profile->setData(player);
    });
}

Ref<SoundUi> TeamManagementUi::makeSound() { return m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)); }

Ref<PlayerListUi> TeamManagementUi::makeList(const Ref<Clip>& skin, const PlayerStatusCallback& status)
{
    constexpr double WIDTH = 650, HEIGHT = 430;
    // The callback is copied into the factory, since rows can be made after this method has
    // returned.
    const auto row = [status] {
        return make<PlayerListElementRenderer>(
            PlayerListElementRenderer::Options { .getPlayerStatus = status });
    };
    const auto list = m_widgets.add<PlayerListUi>(skin->need<Container>("slotContainer"), row, WIDTH, HEIGHT);
    list->setBehaviors({ m_choice });
    m_widgets.add<VScrollBarUi>(skin->need("playerListScroller"), HEIGHT)->scroll(list);
    m_waiting.push_back(make<PendingBehavior>(skin->need("pending")));
    m_waiting.back()->applyTo(list);
    return list;
}

void TeamManagementUi::setStateNames(const QString& squad, const QString& market)
{
    m_tabs->addTab(squad, m_squadSkin);
    m_tabs->addTab(market, m_marketSkin);
    m_tabs->openTab(squad);
}

void TeamManagementUi::setState(const QString& tab, const QString& headline, const QString& subheadline)
{
    m_tabs->openTab(tab);
    m_header->setHeadline(headline);
    m_header->setSubheadline(subheadline);
}

void TeamManagementUi::setZones(const List<Ref<ZoneVo>>& zones)
{
    m_squad->setZones(zones);
    m_market->setZones(zones);
}

// The list is filled first, as the search by zone below reads the new squad from it. A player on
// the card who isn't in the squad, such as one from the market, is replaced.
void TeamManagementUi::setTeam(const Ref<TeamVO>& team)
{
    const auto players = squadOf(team);
    m_squad->setData(players);
    const auto selected = selectedDetail();
    if (selected && players->contains(selected))
        return;
    constexpr int OFFENDERS = 3;
    // Goes from zone 3 down to 0: if zone 3 is empty and zone 2 has two players, the first of
    // those two is selected. If all four are empty, the card is cleared.
    for (int zone = OFFENDERS; zone >= 0; --zone)
        if (const auto group = m_squad->getPlayersAtZone(zone); !group->isEmpty()) {
            select(group->at(0));
            return;
        }
    select(nullptr);
}

// A player on the card who is missing from the page is deselected, and nobody takes the place in
// the same call. So a null page clears the card, and the next page with players selects its first.
void TeamManagementUi::setMarketPage(const Ref<TransferMarketPageVo>& page)
{
    const auto players = page ? page->players : nullptr;
    m_market->setData(players);
    const auto selected = selectedDetail();
    if (selected && players && players->contains(selected))
        return;
    const auto first = !selected && players && !players->isEmpty() ? players->at(0) : nullptr;
    select(first);
    if (first) // who needn't be in the topmost group
        m_market->scrollToPlayer(first);
}

void TeamManagementUi::setDetail(const Ref<PlayerVo>& player)
{
    if (player == selectedDetail())
        m_profile->setData(player);
}

void TeamManagementUi::select(const Ref<PlayerVo>& player)
{
    m_choice->setSelection(player ? ui::Items { player } : ui::Items());
    m_profile->setData(player);
}

// All four have the same type, so the compiler won't notice a swap: bought comes before sold here,
// though the members are declared the other way round.
void TeamManagementUi::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close,
    const Ref<SoundVO>& bought, const Ref<SoundVO>& sold)
{
    m_clickSound->setSound(click);
    m_header->setSound(close);
    m_boughtSound->setSound(bought);
    m_soldSound->setSound(sold);
}
