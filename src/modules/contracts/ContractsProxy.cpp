/*
 * Orders contracts from the backend and puts together the packages that the shop offers. An order
 * goes out as a request, and its outcome is passed on as a notification with the number of
 * contracts as its body. The package list is built anew on each call, with titles, prices and
 * picture addresses worked out at that moment.
 */
#include "modules/contracts/ContractsProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "modules/contracts/ContractsDefines.h"
#include "modules/main/FlashVarsProxy.h"
#include "runtime/locale/Texts.h"

void ContractsProxy::boostContracts(int contracts, int withPremiumMoney)
{
    const auto parameters = make<Dict>();
    parameters->set("contracts", contracts);
    parameters->set("withPremiumMoney", withPremiumMoney);
    // Builds the handler for either outcome. It keeps the notification's name as a bare pointer,
    // which stays valid because the names are string literals.
    const auto tell = [this, contracts](const char* result) {
        return Handler(this, [this, contracts, result] { send(result, contracts); });
    };
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::BUY_CONTRACTS, parameters),
        tell(ContractsDefines::INFO_BOOST_CONTRACTS_SUCCESS),
        tell(ContractsDefines::INFO_BOOST_CONTRACTS_ERROR));
}

Ref<BuyablePackages> ContractsProxy::getContractsProfiles(int missing) const
{
    using namespace ContractsDefines;
    const struct {
        const char* id;
        int amount;
        QString title;
        const char* picture;
    } rows[] {
        { ID_TINY, missing, _("amount of contracts you need to play"), "contractsTiny" },
        { ID_SMALL, 250, _("tip of the iceberg"), "contractsSmall" },
        { ID_MEDIUM, 2500, _("the regular contractpackage"), "contractsMedium" },
    };
    const auto configuration = find<PortalConfigurationProxy>();
    const QString content = find<FlashVarsProxy>()->getValue("baseUrl").to<QString>();
    const auto packages = make<BuyablePackages>();
    for (const auto& row : rows) {
        // Only the first row can be dropped here, as the other amounts are fixed. With 37 missing
        // there are three packages, of 37, 250 and 2500; with 0 or less, just the last two.
        if (row.amount <= 0)
            continue;
        const auto package = make<BuyablePackageVO>();
        package->id = row.id;
        package->amount = row.amount;
        package->price = configuration->calculatePremiumMoneyForContracts(row.amount);
        package->title = row.title;
        package->currency = BuyablePackageVO::PREMIUM_MONEY;
        package->thumbnailImageUrl = content + "static/images/" + row.picture + ".png";
        packages->add(package);
    }
    return packages;
}
