/*
 * Describes the feature modules as a constant table and builds none of them itself. Each row
 * carries a function that makes the module, one that wraps it in a holder or null, and its place.
 * The templates start and hold fill in the rows from the types alone, and whoever walks
 * featureModules calls the functions row by row.
 */
#include "modules/main/ModuleTable.h"

#include "common/crafting/CraftingModule.h"
#include "common/gamedata/GameDataModule.h"
#include "common/routing/RoutingModule.h"
#include "modules/asyncupdate/AsyncUpdateModule.h"
#include "modules/bet/BetModule.h"
#include "modules/contracts/ContractsModule.h"
#include "modules/eventPopup/EventPopupModule.h"
#include "modules/gameservices/GameServicesModule.h"
#include "modules/gridactions/GridActionsModule.h"
#include "modules/klubMagazin/KlubMagazineModule.h"
#include "modules/main/IsoEngineModuleMediator.h"
#include "modules/main/ModuleHolders.h"
#include "modules/news/NewsModule.h"
#include "modules/overlays/OverlaysModule.h"
#include "modules/payment/PaymentModule.h"
#include "modules/quests/QuestModule.h"
#include "modules/resources/ResourceModule.h"
#include "modules/shop/ShopModule.h"
#include "modules/sound/SoundModule.h"
#include "modules/team/TeamModule.h"
#include "modules/tournament/TournamnetModule.h"
#include "modules/tutorial/TutorialModule.h"

namespace {

/// Modules are given their name, the core's key and a place in the GPU tree, as far as they take them.
template <class Module> Ref<ModuleCore> build(const QString& key, const GpuUi& gpu)
{
    // The widest constructor is tried first, and the first that fits is used: a module that takes
    // two strings and a sprite gets its name, the key and isoEngineContainer. Only the chosen
    // branch is compiled, so a module that takes just the key needs no NAME.
    if constexpr (std::constructible_from<Module, QString, QString, Ref<gpu::Sprite>>)
        return make<Module>(Module::NAME, key, gpu.isoEngineContainer);
    else if constexpr (std::constructible_from<Module, QString, QString>)
        return make<Module>(Module::NAME, key);
    else
        return make<Module>(key);
}

template <class Module> constexpr ModuleRow start(ModuleRow::Place place)
{
    // The null means that there is no holder, so a reader of the row must check it before the
    // call.
    return { &build<Module>, nullptr, place };
}

template <class Module, class Holder> constexpr ModuleRow hold(ModuleRow::Place place)
{
    // The lambda captures nothing and so turns into a plain function pointer, which lets the row
    // be a constant. Registering the holder it makes is what starts the module.
    return { &build<Module>,
        [](const Ref<ModuleCore>& module) -> Ref<Mediator> { return make<Holder>(Holder::NAME, module); },
        place };
}

/// In the order in which they start: each finds those above it.
constexpr ModuleRow MODULES[] {
    // GridDataModule, for example, stands below GameDataModule and UserDataModule and so can count
    // on both; moved above them it could not.
    start<GameServicesModule>(ModuleRow::ADDED_BEFORE_START),
    hold<AsyncUpdateModule, AsyncUpdateMuduleMediator>(ModuleRow::ADDED_AFTER_START),
    start<ResourceModule>(ModuleRow::UNSEEN),
    hold<IsoEngineModule, IsoEngineModuleMediator>(ModuleRow::ADDED_AFTER_START),
    start<OverlaysModule>(ModuleRow::ADDED_AFTER_START),
    hold<SoundModule, SoundModuleMediator>(ModuleRow::UNSEEN),
    start<GameDataModule>(ModuleRow::UNSEEN),
    start<CraftingModule>(ModuleRow::UNSEEN),
    hold<UserDataModule, UserDataModuleMediator>(ModuleRow::ADDED_BEFORE_START),
    hold<GridDataModule, GridDataModuleMediator>(ModuleRow::ADDED_AFTER_START),
    start<GridActionsModule>(ModuleRow::UNSEEN),
    start<RoutingModule>(ModuleRow::UNSEEN),
    start<QuestModule>(ModuleRow::ADDED_AFTER_START),
    start<TeamModule>(ModuleRow::UNSEEN),
    hold<MatchModule, MatchModuleMediator>(ModuleRow::ADDED_BEFORE_START),
    start<TournamnetModule>(ModuleRow::ADDED_AFTER_START),
    hold<GuiModule, GuiModuleMediator>(ModuleRow::ADDED_BEFORE_START),
    start<ShopModule>(ModuleRow::ADDED_AFTER_START),
    start<EventPopupModule>(ModuleRow::UNSEEN),
    start<KlubMagazineModule>(ModuleRow::UNSEEN),
    start<BetModule>(ModuleRow::UNSEEN),
    start<ContractsModule>(ModuleRow::UNSEEN),
    start<TutorialModule>(ModuleRow::UNSEEN),
    start<NewsModule>(ModuleRow::UNSEEN),
    start<PaymentModule>(ModuleRow::UNSEEN),
};

} // namespace

// The span refers to a constant that lives as long as the program, so it may be kept.
std::span<const ModuleRow> featureModules() { return MODULES; }
