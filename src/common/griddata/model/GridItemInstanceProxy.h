#pragma once

#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "common/griddata/model/vo/GridVO.h"
#include "common/userdata/ClubModels.h"
#include "data/mapper/Records.h"
#include "modules/shop/model/vo/PlacingOptionsVo.h"

class ItemInstanceMapper;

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
    void updateItemInstance(const Value& record);
    void clear() override;
    void checkAssetLoadingState() { }

    // Looking up

    /// The item of that id; an empty one, which is filled when it is loaded, if there is none yet.
    Ref<GameItemInstanceVO> getItemInstanceByUid(const QString& id);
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

    // States

    /// Silent: the backend isn't told.
    void setNextState(const Ref<GameItemInstanceVO>& instance, bool silent = false);
    /// Asks the backend to go on with one of several next states.
    void setSelectedState(const Ref<GameItemInstanceVO>& instance, const Ref<StateVo>& state);
    /// Ends the current state at once, for premium money.
    void finishCurrentState(const Value& object, int premiumMoney);

    // Placing, moving and removing. God mode: wherever the player likes, by the backend's commands for
    // testers.

    void initObjectPlacing(
        const Ref<GameItemInstanceVO>& object, const Ref<PlacingOptionsVo>& options, bool godMode = false);
    void initObjectMove(const Ref<GameItemInstanceVO>& object, bool godMode = false);
    void placeObject(const Ref<IsoEngineObjectVO>& object, const Ref<PlacingOptionsVo>& options,
        bool godMode = false, int premiumMoney = 0);
    void placePremiumObject(const Ref<IsoEngineObjectVO>& object);
    void moveObject(const Ref<IsoEngineObjectVO>& object, bool sendRequest = true, bool cheat = false);
    void levelUpItemInstance(const Ref<GameItemInstanceVO>& oldInstance,
        const Ref<GameItemInstanceVO>& newInstance, int premiumMoney);
    void storeItemInstance(const Ref<GameItemInstanceVO>& instance);
    void wrackItemInstance(
        const Ref<GameItemInstanceVO>& instance, bool sendRequest = true, bool cheat = false);
    void cancelInteraction(const Ref<IsoEngineObjectVO>& object);

protected:
    void onRegister() override;
    void onRemove() override;

private:
    Records<GameItemInstanceVO> m_instances;
    QHash<QString, Ref<GameItemInstanceVO>> m_waiting; // upgraded ones, until the backend tells of them
    Ref<ItemInstanceMapper> m_mapper;
};
