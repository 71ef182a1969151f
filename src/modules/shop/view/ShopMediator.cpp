/*
 * Links the shop's window to the rest of the game: notifications open, refill or close it, and
 * what the player picks goes out as notifications. An opening runs from show, which remembers the
 * wanted tab while the assets load, through openWith to fill. There the categories are put
 * together from ShopProxy and InventoryProxy on each call, so a change is shown by filling again.
 * The view hands over a handler for the way back to the categories; while m_showCategories is set,
 * a single category is open.
 */
#include "modules/shop/view/ShopMediator.h"

#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/ItemCategoryProxy.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/griddata/GridDataDefines.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "common/utils/date/Formatters.h"
#include "isoengine/model/IsoEngineItemInstanceProxy.h"
#include "modules/contracts/ContractsDefines.h"
#include "modules/gui/GuiDefines.h"
#include "modules/main/MainDefines.h"
#include "modules/main/util/StringUtils.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/vo/MatchVO.h"
#include "modules/payment/PaymentDefines.h"
#include "modules/popups/GpuPopupHelper.h"
#include "modules/popups/Messages.h"
#include "modules/shop/ShopDefines.h"
#include "modules/shop/model/InventoryProxy.h"
#include "modules/shop/model/ShopProxy.h"
#include "modules/shop/model/vo/BuyItemVo.h"
#include "modules/shop/model/vo/PlacingOptionsVo.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/tutorial/FAQDefines.h"
#include "runtime/locale/Texts.h"
#include "runtime/mvc/Core.h"

namespace {

/// Pieces of ground are sold one after the other: the next when there can't be more of the one before.
bool isGroundPurchaseable(
    const Ref<GameItemVO>& item, const ItemProxy& items, const IsoEngineItemInstanceProxy& placed)
{
    const auto isComplete = [&](const GameItemVO& ground) {
        return ground.maxAmountOfThisItem <= placed.getInstancesOf(ground).size();
    };
    // Index 0 or 1 has no predecessor, and one that the catalogue doesn't have holds nothing back.
    // The piece with index 3 is on sale once the piece with index 2 is placed as often as its
    // maximum allows, and until its own maximum is reached.
    const int index = item->additionalProperties ? item->additionalProperties->shopIndex : 0;
    const auto before = index > 1 ? items.getItemByShopIndex(index - 1) : nullptr;
    return !isComplete(*item) && (!before || isComplete(*before));
}

ShopRules rulesFor(const Notifier& shop)
{
    // The rules below keep copies of these references, so they go on working after this function
    // has returned.
    const auto items = shop.find<ItemProxy>();
    const auto users = shop.find<UserDataProxy>();
    const auto teams = shop.find<TeamProxy>();
    const auto categories = shop.find<ItemCategoryProxy>();
    const auto inventory = shop.find<InventoryProxy>();
    const auto placed = shop.find<IsoEngineItemInstanceProxy>();
    // Milliseconds until the offer ends, with validAfterRegistration given in seconds. With 3600 s
    // and a registration 1,000,000 ms ago, 2,600,000 are left. Without a registration date the
    // result is -1, which isSpecialOffer takes as expired.
    const auto timeLeft = [users, clock = shop.find<SuperTimerProxy>()](const BuyablePackageVO& package) {
        const auto registered = users->getRegisteredDate();
        return registered ? registered->time() + package.validAfterRegistration * 1000. - clock->serverTime()
                          : -1;
    };
    return {
        .getItemRequirements
        = [=](const Ref<GameItemVO>& item) { return items->getItemPurchaseRequirements(item); },
        .getMissingItemRequirements =
            [=](const Ref<GameItemVO>& item) {
                // User and team are asked for at each call, since either can change while the shop
                // exists.
                return items->getMissingItemPurchaseRequirements(item, users->myUser(), teams->myTeam());
            },
        .getItemCategoryLimitations
        = [=](const Ref<GameItemVO>& item) { return categories->getItemCategoryLimitations(item); },
        .getItemInventoryInformations
        = [=](const Ref<GameItemVO>& item) { return inventory->getInventoryInformationsForItem(item); },
        .isSpecialOffer = [=](const BuyablePackageVO& package) { return timeLeft(package) >= 0; },
        .getSpecialOfferCountdown
        = [=](const BuyablePackageVO& package) { return formatCountdown(timeLeft(package)); },
        .isGroundPurchaseable
        = [=](const Ref<GameItemVO>& item) { return isGroundPurchaseable(item, *items, *placed); },
    };
}

Ref<ShopCategoryVo> makeCategory(const QString& name, const QString& datasetName)
{
    const auto category = make<ShopCategoryVo>();
    category->name = name;
    category->datasetName = datasetName;
    return category;
}

} // namespace

ShopMediator::ShopMediator()
    : DialogMediator(NAME)
{
    using Self = ShopMediator;
    hear(ShopDefines::INFO_SHOP_REQUIRED, { this, &Self::show });
    hear(PaymentDefines::INFO_PAYMENT_READY, { this, &Self::takePaymentProfiles });
    hear(ContractsDefines::INFO_CONTRACTS_READY, { this, &Self::takePackages });
    // Each of these can change what is on sale, what is in stock or what the player may buy.
    for (const char* change : { ShopDefines::INFO_SHOP_LOADED, ShopDefines::INFO_INVENTORY_LOADED,
             ShopDefines::INFO_INVENTORY_ITEM_ADDED, ShopDefines::INFO_INVENTORY_ITEM_REMOVED,
             GridDataDefines::CMD_ITEM_INSTANCE_INTERACTION_CONFIRMED, // the stock may have got a piece back
             ShopDefines::INFO_SPECIAL_OFFER_EXPPIRED, GameDataDefines::INFO_ITEM_UNLOCKED,
             UserDataProxy::INFO_USER_UPDATE, UserDataProxy::INFO_CURRENT_USER_CHANGED })
        hear(change, { this, &Self::refill });
    // This goes through showTab, so a closed shop stays closed.
    hear(PaymentDefines::INFO_PRODUCT_ITEM_IS_PENDING_CHANGED,
        { this, [this] { showTab(ShopDefines::TAB_PAYMENT); } });
    hear(MatchDefines::INFO_MATCH_STARTED, { this, &Self::matchStarted });
    hear(ShopDefines::INFO_SHOP_RELEASED, { this, &Self::close });
    hear(ShopDefines::INFO_SHOP_ITEM_BUY_CONFIRMED, { this, &Self::place });
    // Makes a handler for one pair of texts. They are translated once, when the mediator is made;
    // the number of contracts comes with the notification and fills the place of %1$s. For 50
    // contracts that is "50 contracts".
    const auto tell = [this](const QString& headline, const QString& message) {
        return Handler(this, [this, headline, message](int contracts) {
            const QString bought = QString::number(contracts) + " " + _("contracts");
            tellPlayer(*this, StringUtils::replace(message, { bought }), headline);
        });
    };
    hear(ContractsDefines::INFO_BOOST_CONTRACTS_SUCCESS,
        tell(_("Purchase finished!"), _("Thank you for buying %1$s!")));
    hear(ContractsDefines::INFO_BOOST_CONTRACTS_ERROR, tell(_("Error"), _("%1$s was not purchased!")));
    hear(
        GuiDefines::INFO_RESIZE, { this, [this] { m_view->layout(GuiDefines::width, GuiDefines::height); } });
}

void ShopMediator::onRegister()
{
    // The view is given the rules when it is made, so they have to exist before it.
    m_shopUtil = make<ShopUtil>(rulesFor(*this));
    // The mediator hears this notification itself and refills the shop, as other listeners may do
    // with their own views.
    m_shopUtil->offerExpiredSignal.add(
        { this, [this](const Ref<BuyablePackageVO>&) { send(ShopDefines::INFO_SPECIAL_OFFER_EXPPIRED); } });
    m_view = make<ShopUi>(m_shopUtil);
    m_view->selectSignal().add(
        { this, [this](const Value& item, const Value& isInventoryItem) {
             send(ShopDefines::CMD_BUY_ITEM, make<BuyItemVo>(item, truth(isInventoryItem)));
         } });
    m_view->closeSignal().add(this, &ShopMediator::close);
    m_view->helpSignal().add({ this, [this] { send(FAQDefines::INFO_FAQ_POPUP_REQUESTED); } });
    m_view->backButtonAvailableSignal.add(
        this, [this](const Handler& showCategories) { m_showCategories = showCategories; });
    // The view is back at all categories. From here on goBack treats a category as entered from
    // there, even if the shop was first opened on one.
    m_view->backButtonUnavailableSignal.add(this, [this] {
        m_showCategories = {};
        m_openedOnCategory = false;
    });
    DialogMediator::onRegister();
    if (!find<ShopProxy>()->buyablePackages)
        send(ShopDefines::CMD_SET_BUYABLE_PACKAGES);
}

void ShopMediator::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    m_view->setSounds(click, close);
}

// Opening

/// The open shop turns to what is asked for.
void ShopMediator::show(const Value& tab)
{
    // A bare true stands for the payment tab. The tab is kept in a member because loading the
    // assets may end after this method has returned.
    m_tab = tab == true ? ShopDefines::TAB_PAYMENT : tab.to<QString>();
    if (!isOpen())
        GpuPopupHelper::getInstance().loadAssets(m_view->getRequiredAssets(), {},
            { this, &ShopMediator::openWith }, !MainDefines::LOW_MENU_ASSETS_ACTIVE);
    else if (m_tab == ShopDefines::TAB_PAYMENT || m_tab == ShopDefines::TAB_INVENTORY)
        showTab(m_tab);
    else if (m_showCategories)
        m_showCategories();
}

void ShopMediator::openWith(const GpuPopupBackgroundUi::Atlases& atlases)
{
    // The view needs all its atlases. If one is missing the opening is given up before init, and
    // the player gets a message instead.
    for (const QString& atlas : m_view->getRequiredAssets())
        if (!atlases.contains(atlas)) {
            close();
            return tellPlayer(*this, _("The shop can't be opened at the moment. Please try again later."));
        }
    send(ContractsDefines::CMD_SET_CONTRACTS_PACKAGES); // the line-up may need others than before
    // The view gets its atlases before fill gives it something to show with them.
    m_view->init(atlases);
    fill(m_tab);
    // This has to come after fill: if the wanted tab led straight into a category, the view has
    // set m_showCategories by now.
    m_openedOnCategory = bool(m_showCategories);
    DialogMediator::open(m_view->displayObject(), PopupDefines::FULLSCREEN);
    m_view->layout(GuiDefines::width, GuiDefines::height);
    // The profiles are asked for at each opening until they are there. The shop doesn't wait for
    // them and is refilled when they arrive.
    if (!find<ShopProxy>()->paymentProfilesLoaded)
        send(PaymentDefines::CMD_PAYMENT_REQUIRED);
}

/// Until the shop is open nothing needs to be kept up to date.
void ShopMediator::showTab(const QString& tab)
{
    if (isOpen())
        fill(tab);
}

/// The packages come first, then the backend's categories, then the stock.
void ShopMediator::fill(const QString& tab)
{
    using namespace ShopDefines;
    const auto all = make<List<Ref<ShopCategoryVo>>>();
    const auto shop = find<ShopProxy>()->getShopByDatasetName("shop");
    // Before the backend's answer the shop is shown empty, without packages or stock.
    // INFO_SHOP_LOADED fills it later.
    if (!shop)
        return m_view->setCategories(all);

    Ref<ShopCategoryVo> packages, stock;
    // The backend may send categories for packages and stock itself. They are held back here,
    // because their places in the line-up are fixed.
    for (const auto& category : *shop->categories) {
        if (category->datasetName == CATEGORY_DATASET_NAME_PACKAGES)
            packages = category;
        else if (category->datasetName == CATEGORY_DATASET_NAME_INVENTORY)
            stock = category;
        else
            all->add(category);
    }
    // When the backend doesn't send these two, plain ones with a name but no image take their
    // place.
    if (!stock)
        stock = makeCategory(_("Store"), CATEGORY_DATASET_NAME_INVENTORY);
    if (!packages)
        packages = makeCategory(_("Premium PAckages"), CATEGORY_DATASET_NAME_PACKAGES);
    // Whatever items the two categories had are replaced at each fill, also in those that belong
    // to the loaded shop.
    packages->items = find<ShopProxy>()->buyablePackages;
    // Pieces that are just being placed are already left out, so they can't be picked a second
    // time.
    stock->items = find<InventoryProxy>()->getPiecesAtHand();
    all->items.insert(all->items.begin(), packages);
    all->add(stock);
    // The indices rely on the order made above. Four categories from the backend give six in all,
    // with the packages at 0 and the stock at 5. Any other tab opens no category.
    m_view->setCategories(all,
        tab == TAB_PAYMENT         ? 0
            : tab == TAB_INVENTORY ? all->size() - 1
                                   : ShopUi::NO_CATEGORY);
}

// What happens meanwhile

void ShopMediator::takePaymentProfiles(const Value& profiles)
{
    // The limits of the special offers are renewed first, so the refill in takePackages comes
    // after them.
    send(ShopDefines::CMD_SET_EXPIRATION_TIME, profiles);
    takePackages();
}

void ShopMediator::takePackages()
{
    // fill reads the finished list from ShopProxy, so the list has to be made again before the
    // refill.
    send(ShopDefines::CMD_SET_BUYABLE_PACKAGES);
    refill();
}

void ShopMediator::matchStarted(const Ref<MatchVO>& match)
{
    // The first check matters for players without a team: none would equal none, and the start of
    // a match without teamA would close their shop.
    if (match->teamA && match->teamA == find<TeamProxy>()->myTeam())
        close();
}

void ShopMediator::place(const Ref<PlacingOptionsVo>& options)
{
    // The shop fills the screen, so it makes way before the item is put on the grid.
    close();
    send(GridDataDefines::CMD_INIT_PLACE_ITEM, options);
}

// Closing

/// From a category to all of them, and from there out of the shop. Opened on a category, it closes at once.
void ShopMediator::goBack()
{
    // A shop opened on the stock tab closes here. One opened on all categories goes back to them
    // first, and closes at the next call, when m_showCategories is empty.
    if (m_showCategories && !m_openedOnCategory)
        m_showCategories();
    else
        close();
}

void ShopMediator::onRemove()
{
    m_shopUtil->dispose();
    // Loading is stopped before the view is disposed, since openWith would go on to use that view.
    GpuPopupHelper::getInstance().stop();
    m_view->dispose();
}
