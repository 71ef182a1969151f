#pragma once

#include "common/communicator2/Requests.h"
#include "common/gamedata/model/vo/RequirementVo.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/team/model/vo/TransferMarketPageVo.h"
#include "runtime/mvc/Proxy.h"

class TeamVO;
class UserDataVO;

/// One page of the players on the transfer market, and buying and selling there.
class TransferMarketProxy : public Proxy {
public:
    static constexpr auto NAME = "TransferMarketProxy";

    TransferMarketProxy();

    /// None before the first load; then always the same record.
    const Ref<TransferMarketPageVo>& getCurrentPage() const { return m_page; }
    /// Loads the page again, or the first one if the zone has changed; without a zone players of all.
    void loadPlayers(const Ref<ZoneVo>& zone = {});
    bool isLoading() const;
    void nextPage(const Ref<TransferMarketPageVo>& page);
    void previousPage(const Ref<TransferMarketPageVo>& page);
    void firstPage(const Ref<TransferMarketPageVo>& page);
    void lastPage(const Ref<TransferMarketPageVo>& page);

    void buyPlayer(const Ref<PlayerVo>& player, int premiumMoney);
    void sellPlayer(const Ref<PlayerVo>& player);
    Ref<RequirementVo> getPlayerPurchaseRequirements(
        const Ref<PlayerVo>& player, const Ref<UserDataVO>& user, const Ref<TeamVO>& team) const;
    /// None: a player on the market asks for money alone.
    Ref<RequirementVo> getMissingPlayerPurchaseRequirements(
        const Ref<PlayerVo>& player, const Ref<UserDataVO>& user, const Ref<TeamVO>& team) const;

protected:
    void onRegister() override;

private:
    void showPage(const Ref<TransferMarketPageVo>& page, int number);
    void waitForPlayers();
    void setPlayers(const Ref<ResponseVo>& response);
    void playerBought(const Ref<ResponseVo>& response, const Ref<PlayerVo>& player);
    void purchaseRefused(const Ref<ResponseVo>& response, const Ref<PlayerVo>& player);
    void playerSold(const Ref<ResponseVo>& response, const Ref<PlayerVo>& player);

    const Ref<ConventionMapper> m_mapper;
    Ref<TransferMarketPageVo> m_page;
    Ref<RequestVo> m_request; // the latest for a page; none while a transfer is under way
};
