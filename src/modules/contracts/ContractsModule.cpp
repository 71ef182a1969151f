/*
 * Sets up the sale of contract packages and carries out its two commands. One works out the
 * packages, leaves them in the ShopProxy and then tells that they are ready. The other takes the
 * chosen package from the notification's body and has the ContractsProxy buy it. Startup registers
 * that proxy before the commands, since both look it up.
 */
#include "modules/contracts/ContractsModule.h"

#include "common/userdata/UserDataProxy.h"
#include "modules/contracts/ContractsDefines.h"
#include "modules/contracts/ContractsProxy.h"
#include "modules/shop/model/ShopProxy.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/TeamProxy.h"

namespace {

/// One of the packages has what the line-up needs beyond the player's contracts, unsaved changes included.
class SetContractsPackagesCommand : public Command {
public:
    void execute(const Notification&) override
    {
        const auto lineups = find<LineUpProxy>();
        const auto lineup = lineups->getPresentLineup(find<TeamProxy>()->myTeam());
        const auto user = find<UserDataProxy>()->myUser();
        // An unknown user counts as having no contracts. A line-up that needs 120 with 100 in hand
        // misses 20; with 150 in hand the result is -30, and the package for the shortfall is left
        // out.
        const double missing = lineups->getNeededContractsByLineup(lineup) - (user ? user->contracts : 0);
        // Stored before the notification goes out, as a listener may read the profiles at once.
        find<ShopProxy>()->contractProfiles = find<ContractsProxy>()->getContractsProfiles(toInt(missing));
        send(ContractsDefines::INFO_CONTRACTS_READY);
    }
};

class BoostContractsCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto package = notification.bodyAs<BuyablePackageVO>();
        find<ContractsProxy>()->boostContracts(package->amount, int(package->price));
    }
};

constexpr CommandRow COMMANDS[] {
    { ContractsDefines::CMD_BOOST_CONTRACTS, command<BoostContractsCommand> },
    { ContractsDefines::CMD_SET_CONTRACTS_PACKAGES, command<SetContractsPackagesCommand> },
};

class ContractsStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        core()->registerProxy(make<ContractsProxy>());
        core()->registerCommands(COMMANDS);
    }
};

} // namespace

const Class* ContractsModule::getStartupCommand() const { return &Class::of<ContractsStartupCommand>(); }
