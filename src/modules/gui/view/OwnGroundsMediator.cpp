/*
 * Shows one HUD element on the player's own grounds and hides it elsewhere. Fades and changes of
 * grounds both end in fadeIn, which decides by the present grid.
 */
#include "modules/gui/view/OwnGroundsMediator.h"

#include "common/griddata/model/GridDataProxy.h"
#include "modules/gui/GuiDefines.h"

OwnGroundsMediator::OwnGroundsMediator(const QString& name, const Value& view, const Ref<HudElement>& element)
    : Mediator(name, view)
    , m_element(element)
{
    hear(GridDataProxy::INFO_CURRENT_GRID_CHANGED, { this, &OwnGroundsMediator::gridChanged });
    hear(GuiDefines::INFO_FADE_OUT, { this, &OwnGroundsMediator::fadeOut });
    hear(GuiDefines::INFO_FADE_IN, { this, &OwnGroundsMediator::fadeIn });
}

/// The grid's model starts later than some of the HUD.
bool OwnGroundsMediator::isOwnGrid() const
{
    const auto grids = find<GridDataProxy>();
    // Without a grid model the grounds count as own, so that the element shows at the start.
    return !grids || grids->isOwnGrid();
}

void OwnGroundsMediator::gridChanged()
{
    // An element that is away stays so; the next fadeIn looks at the new grounds.
    if (!m_isAway)
        fadeIn({});
}

void OwnGroundsMediator::fadeOut(const Value& body)
{
    m_isAway = true;
    m_element->fadeOut(body);
}

void OwnGroundsMediator::fadeIn(const Value& body)
{
    m_isAway = false;
    if (isOwnGrid())
        m_element->fadeIn(body);
    else
        m_element->hide();
}
