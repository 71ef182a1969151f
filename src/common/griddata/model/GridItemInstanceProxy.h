#pragma once

#include "common/communicator2/Requests.h"
#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "common/griddata/model/vo/GridVO.h"
#include "common/userdata/ClubModels.h"
#include "data/mapper/Records.h"
#include "modules/shop/model/vo/PlacingOptionsVo.h"
#include "runtime/mvc/Proxy.h"

#include <deque>

class GridDataProxy;
class ItemInstanceMapper;
class ItemProxy;
class ResourceProxy;
class SuperTimerProxy;

/// The items on the shown grid: what they are, which states they run through, and all that the backend is
/// told of them.
class GridItemInstanceProxy : public Proxy, public IClubModel {
public:
    static constexpr auto NAME = "GridItemInstanceProxy";

    GridItemInstanceProxy();

    // Loading

    /// Asks for the grid's items and shows them one after the other, without stopping the picture.
    void loadGridItemInstances(const Ref<GridVO>& grid);
    /// Applies a record of the backend; it never moves an item.
    void updateItemInstance(const Value& told);
    void clear() override;
    /// Whether all items of the shown grid are there.
    bool isComplete() const { return m_isComplete; }
    void checkAssetLoadingState() { }

    // Looking up

    /// The item of that id; an empty one, which is filled when it is loaded, if there is none yet.
    Ref<GameItemInstanceVO> getItemInstanceByUid(const QString& id) { return m_instances.get(id); }
    /// None if there is none; makes none.
    Ref<GameItemInstanceVO> findItemInstance(const QString& id) const { return m_instances.find(id); }
    /// Those whose kind has all the tags, whatever their states.
    std::vector<Ref<GameItemInstanceVO>> getItemInstancesByCategories(const QStringList& tags) const;
    /// All of them, also those whose kind isn't known.
    std::vector<Ref<GameItemInstanceVO>> getAllItemInstances() const { return m_instances.all()->items; }
    /// Counts the tags that the current state gives and takes, too.
    bool isItemInstanceWithTag(const Ref<GameItemInstanceVO>& instance, const QString& tag) const;
    Ref<GameItemInstanceVO> createInstanceOf(const Ref<GameItemVO>& item, const QString& id);
    void mapItemData(const Ref<GameItemInstanceVO>& instance, const Ref<GameItemVO>& item);

    // States (GridItemStates.cpp)

    /// Silent: the backend isn't told. An item whose state has no next one stays as it is, and so does one
    /// that waits for the player to choose.
    void setNextState(const Ref<GameItemInstanceVO>& instance, bool silent = false);
    /// Asks the backend to go on with one of several next states.
    void setSelectedState(const Ref<GameItemInstanceVO>& instance, const Ref<StateVo>& state);
    /// Whether the player has ordered its next state, by choosing it or for premium money, and the backend
    /// hasn't answered yet.
    bool isStepOrdered(const Ref<GameItemInstanceVO>& instance) const;
    /// Ends the current state at once, for premium money.
    void finishCurrentState(const Ref<GameItemInstanceVO>& instance, int premiumMoney);

    // Placing, moving and removing (GridItemPlacing.cpp). God mode: wherever the player likes, by the
    // backend's commands for testers.

    /// Why no more of an item may stand on the grid, in the player's words; empty if more may.
    QString limitReached(const Ref<GameItemVO>& item) const;
    void initObjectPlacing(
        const Ref<GameItemInstanceVO>& object, const Ref<PlacingOptionsVo>& options, bool godMode = false);
    void initObjectMove(const Ref<GameItemInstanceVO>& object, bool godMode = false);
    void placeObject(const Ref<IsoEngineObjectVO>& object, const Ref<PlacingOptionsVo>& options,
        bool godMode = false, int premiumMoney = 0);
    void placePremiumObject(const Ref<IsoEngineObjectVO>&) { } // it waits for the player's answer
    void moveObject(const Ref<IsoEngineObjectVO>& object, bool sendRequest = true, bool cheat = false);
    void levelUpItemInstance(const Ref<GameItemInstanceVO>& oldInstance,
        const Ref<GameItemInstanceVO>& newInstance, int premiumMoney);
    /// An error tells that something stands on the item; it then stays. The same holds for wrecking.
    void storeItemInstance(const Ref<GameItemInstanceVO>& instance);
    void wrackItemInstance(
        const Ref<GameItemInstanceVO>& instance, bool sendRequest = true, bool cheat = false);
    /// What the backend has taken: off the grid at once, whatever stands on it.
    void removeItemInstance(const QString& id);
    /// After a placing or a move that came to nothing.
    void cancelInteraction(const Ref<IsoEngineObjectVO>& object);

protected:
    void onRegister() override;
    void onRemove() override;

private:
    void startLoading(const Ref<ResponseVo>& response, const Ref<GridVO>& grid);
    void loadSome();
    bool load(const Value& record);
    void show(const Ref<GameItemInstanceVO>& instance, const Value& record);
    Value withNewChanges(const Value& told) const;

    void beginFirstState(const Ref<GameItemInstanceVO>& instance);
    void changeState(const Ref<GameItemInstanceVO>& instance, int premiumMoney = 0);
    void refreshLater(const Ref<GameItemInstanceVO>& instance);
    void startTimer(const Ref<StateInstanceVo>& state);
    void stopTimer(const Ref<StateInstanceVo>& state);

    bool isOnGrid(const Ref<GameItemInstanceVO>& instance) const;
    void undoPlacing(const Ref<ResponseVo>& response, const Ref<GameItemInstanceVO>& instance);
    bool takeAway(const Ref<GameItemInstanceVO>& instance);
    void remove(const Ref<GameItemInstanceVO>& instance);
    void forget(const Ref<GameItemInstanceVO>& instance);

    /// What an item of the own club can build.
    void registerResource(const Ref<GameItemInstanceVO>& instance);
    void unregisterResource(const Ref<GameItemInstanceVO>& instance);

    /// Is about the piece whose id the parameters have. Confirms the item's interaction once the backend has
    /// agreed, if one is given.
    void request(const QString& url, const Value& parameters, RequestOptions options = {},
        const Ref<GameItemInstanceVO>& toConfirm = {}, const Handler& onError = {});
    void tellPlace(const QString& url, const Ref<GameItemInstanceVO>& instance, const RequestOptions& options,
        int premiumMoney = 0);
    void confirm(const Ref<ResponseVo>& response, const Ref<GameItemInstanceVO>& instance);
    /// Of the shown club.
    QString userServer() const;

    Ref<GridDataProxy> m_grids;
    Ref<ItemProxy> m_items;
    Ref<ResourceProxy> m_resources;
    Ref<SuperTimerProxy> m_timers;
    Ref<ItemInstanceMapper> m_mapper;

    Records<GameItemInstanceVO> m_instances;
    QHash<QString, Ref<GameItemInstanceVO>> m_upgraded; // until the backend tells of them
    std::vector<Ref<ResourceVO>> m_ownResources; // registered; they stay while another club is shown

    std::deque<Value> m_records; // of items that are still to be shown
    double m_lastFrame = 0;
    bool m_isComplete = false;
};
