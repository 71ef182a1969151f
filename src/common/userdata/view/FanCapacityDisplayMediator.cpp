/*
 * Keeps the display of fans and stadium seats in step with the models and turns its two help
 * buttons into requests for an FAQ popup. News about the grid, the user or the team leads to
 * refresh(), which reads both figures anew instead of taking them from the news.
 */
#include "common/userdata/view/FanCapacityDisplayMediator.h"

#include "common/griddata/model/GridDataProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/tutorial/FAQDefines.h"
#include "modules/tutorial/model/vo/FAQSessionVO.h"

FanCapacityDisplayMediator::FanCapacityDisplayMediator(const Ref<Container>& container)
    : FanCapacityDisplayMediator(make<FanCapacityDisplayUi>())
{
    container->add(m_ui->displayObject());
}

// The base class needs the display object while it is being built, so the public constructor makes
// the display first and passes it on.
FanCapacityDisplayMediator::FanCapacityDisplayMediator(const Ref<FanCapacityDisplayUi>& ui)
    : OwnGroundsMediator(NAME, ui->displayObject(),
        make<HudElement>(make<InterfaceLayout>(ui->displayObject(), QPointF(0, 0),
                             InterfaceLayout::ALIGN_RIGHT, InterfaceLayout::ALIGN_TOP, 20, 20),
            QPointF(210, 0)))
    , m_ui(ui)
{
    m_ui->helpFansSignal().add(this, [this] { help(FAQDefines::FAQ_ARTICLE_FANS); });
    m_ui->helpStadiumSignal().add(this, [this] { help(FAQDefines::FAQ_ARTICLE_STADIUM_CAPACITY); });
    for (const auto change : { GridDataProxy::INFO_CURRENT_GRID_CHANGED, GridDataProxy::INFO_GRID_UPDATE,
             UserDataProxy::INFO_CURRENT_USER_CHANGED, UserDataProxy::INFO_USER_UPDATE,
             TeamDefines::INFO_TEAM_UPDATE })
        hear(change, { this, &FanCapacityDisplayMediator::refresh });
}

/// Both models start later than the display.
void FanCapacityDisplayMediator::refresh()
{
    const auto teams = find<TeamProxy>();
    const auto grids = find<GridDataProxy>();
    const auto team = teams ? teams->myTeam() : nullptr;
    const auto grid = grids ? grids->myGrid() : nullptr;
    // Each figure falls back to 0 on its own, so a known team shows its fans even without a grid.
    m_ui->setFans(team ? team->fans : 0, grid ? toInt(grid->stadiumCapacity) : 0);
}

void FanCapacityDisplayMediator::help(const char* article)
{
    send(FAQDefines::INFO_FAQ_POPUP_REQUESTED,
        make<FAQSessionVO>(FAQDefines::FAQ_TOPIC_CLUB_TERRAIN_RESOURCES, article));
}
