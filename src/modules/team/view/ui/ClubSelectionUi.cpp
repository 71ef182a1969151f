/*
 * Fills a popup with two league tabs and a ring of club emblems, and reports the selected club
 * when the button is clicked. setClubs() keeps the whole list, and showLeague() filters it by the
 * current tab, both for new clubs and after a change of tab. The ring's own selection signal keeps
 * the club's name up to date.
 */
#include "modules/team/view/ui/ClubSelectionUi.h"

#include "common/ui/components/TabItemRenderer.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/core/Reading.h"
#include "runtime/locale/Texts.h"
#include "ui/components/layout/Rows.h"

ClubSelectionUi::ClubSelectionUi()
    : m_clip(ClipLibrary::shared().make("KlubSelection"))
    , m_header(m_widgets.add<PopupHeaderUi>(m_clip->need("header"), _("Favorite Club"),
          _("Select your favorite club to stay updated"),
          PopupHeaderOptions { .hasClose = false, .hasHelp = true }))
    , m_carousel(makeCarousel())
    , m_ok(m_widgets.add<Button>(m_clip->need("btnOk"), _("ok")))
{
    m_clip->setCached(true);
    const auto strip = m_widgets.add<ListUi>(
        m_clip->need<Container>("tabNavigation"), [] { return make<TabItemRenderer>(nullptr, true); },
        make<HLayout>(-1, -10), 500, 26);
    strip->setBehaviors({ m_tabs });
    strip->setData(make<List<QString>>(List<QString> { _("Premier League"), _("Championship") }));
    // Tabs are told apart by their translated text, so this must be the same text as in the
    // strip's data and in showLeague().
    m_tabs->setSelection({ _("Premier League") });
    // Connected after the first tab is preselected, so setting up the tabs can't start the filter.
    m_tabs->selectSignal.add(this, &ClubSelectionUi::showLeague);

    m_carousel->selectionSignal.add(this, &ClubSelectionUi::showName);
    showName({});
    m_ok->clickSignal.add(this, [this] { selectSignal.dispatch(m_carousel->selection().as<ClubVo>()); });
}

Ref<OptionListUi> ClubSelectionUi::makeCarousel()
{
    // Runs while members are still being initialised, and so relies on m_clip and m_widgets being
    // declared before m_carousel.
    const auto skin = m_clip->need("clubs");
    skin->write("label", _("Club Emblem"));
    const auto makeClub = [this] {
        const auto club = make<ClubListItemRenderer>();
        // An emblem's image can arrive after the ring was laid out, so the ring is arranged anew.
        club->imageUpdateSignal.add(this, [this] { m_carousel->reLayout(); });
        return club;
    };
    return m_widgets.add<OptionListUi>(skin, makeClub,
        OptionListUi::Ring { .size = { 555, 150 },
            .option = { 80, 80 },
            .margin = 7,
            .selected = { .width = 140, .height = 140 },
            .others = { .width = 100, .height = 100 } });
}

void ClubSelectionUi::setClubs(const Value& clubs)
{
    m_clubs = clubs;
    showLeague();
}

void ClubSelectionUi::showLeague()
{
    // Anything but the first tab means league 2. Clubs of a league other than 1 or 2 appear under
    // neither tab.
    const int league = m_tabs->selection() == ui::Items { _("Premier League") } ? 1 : 2;
    const auto clubs = make<List<Ref<ClubVo>>>();
    for (const auto& club : elements<ClubVo>(m_clubs))
        if (readInteger(club->league) == league)
            clubs->add(club);
    m_carousel->setData(clubs);
    if (!clubs->isEmpty())
        m_carousel->setSelection(clubs->at(0));
}

void ClubSelectionUi::showName(const Value& selection)
{
    const auto club = selection.as<ClubVo>();
    m_clip->write("labelTeamName", club ? club->name : _("Select a club"));
}
