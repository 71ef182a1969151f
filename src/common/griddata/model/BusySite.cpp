/*
 * Finds out what occupies the construction sites when an item can't be built, and words it for the
 * player. The search is done once, in the constructor, and the texts use what it has kept.
 */
#include "common/griddata/model/BusySite.h"

#include "common/gamedata/model/ItemProxy.h"
#include "modules/main/util/StringUtils.h"
#include "modules/resources/model/ResourceProxy.h"
#include "runtime/locale/Texts.h"

using StringUtils::replace;

BusySite::BusySite(const Notifier& asker, const GameItemVO& item)
{
    const auto resources = asker.find<ResourceProxy>();
    // Only the first missing resource and the first building it serves are looked at, even if
    // there are several.
    const auto full = resources->getMissingResources(item.initialState->resourceRequirements);
    if (full.empty())
        return;
    const auto served = resources->getServed(full.front()->type);
    if (served.empty())
        return;
    const auto provider = full.front()->target.lock().as<GameItemInstanceVO>();
    const auto building = served.front().as<GameItemInstanceVO>();
    // Provider and building are set together or not at all, so message needs to test only the
    // provider.
    if (!provider || !provider->gameItem() || !building || !building->gameItem())
        return;
    m_provider = provider;
    m_building = building;
    m_upgrade = asker.find<ItemProxy>()->getItemById(provider->gameItem()->upgradeItemId);
}

QString BusySite::message() const
{
    if (!m_provider)
        return _("... building this item requires a construction lot. You may have a look at your store");
    return replace(
        _("your %1$s is currently constructing %2$s"), { m_provider->item->name, m_building->item->name });
}

QString BusySite::upgradeQuestion() const
{
    // Call this only if upgrade() gives an item; provider and building are then set as well.
    return replace(_("your %1$s is currently constructing %2$s. Do you whant to upgreade your %1$s for "
                     "%3$s now?"),
        { m_provider->item->name, m_building->item->name,
            formatRequirements(*m_upgrade->staticPurchaseRequirements, true, true) });
}
