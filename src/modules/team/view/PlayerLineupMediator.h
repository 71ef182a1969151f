#pragma once

#include "modules/popups/view/DialogMediator.h"
#include "modules/team/model/ActionCardSlots.h"
#include "modules/team/model/vo/LineUpVo.h"

class ActionCardInventoryProxy;
class LineUpProxy;
class LineupNotificationVo;
class PlayerLineupUi;
class TeamProxy;
struct LineupChanges;

/// Lets the player set up the own team for the next match, and look at the line-up of others.
///
/// Changes are made in the store's copy of the line-up, which outlives the screen when that is closed in
/// passing.
class PlayerLineupMediator : public DialogMediator {
public:
    static constexpr auto NAME = "PlayerLineupMediator";

    PlayerLineupMediator();
    ~PlayerLineupMediator() override;

protected:
    void onRegister() override;
    void close() override;
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override;

private:
    void connectCards();

    // Showing
    void show(const Ref<TeamVO>& team);
    void begin(bool isAnimated);
    void refresh();
    void refreshTeam(const Ref<TeamVO>& team);
    void refreshWithNewSlots();
    void fill(bool isAnimated);
    void showChanges(const Ref<MatchVO>& match);
    void showContracts(const Ref<MatchVO>& match);
    void showMatch(const Ref<MatchVO>& match);
    void showCards();

    // What is shown
    bool isOwn() const;
    Ref<LineUpVo> shownLineup() const;
    /// The running match, else the next one; none without any.
    Ref<MatchVO> shownMatch() const;
    bool isMatchRunning() const;
    bool hasBegun(const Ref<MatchVO>& match) const;
    bool isLineupValid(const Ref<MatchVO>& match) const;
    /// What those who weren't in the saved line-up cost once the match has begun.
    int extraContracts(const Ref<MatchVO>& match) const;
    Ref<PlayerStatusVo> statusOf(const Ref<PlayerVo>& player) const;

    // Players and tactics
    bool canBeLinedUp(const Ref<PlayerVo>& player) const;
    bool isAddPlayerPossible(const Ref<PlayerVo>& player) const;
    Ref<LineupNotificationVo> makeOrder(const Ref<PlayerVo>& player = {}) const;
    void addPlayer(const Ref<PlayerVo>& player);
    void removePlayer(const Ref<PlayerVo>& player);
    void setTactics(double hardness, double alignment);
    void buyContracts();

    // Cards
    void beginCards(const Ref<MatchVO>& match);
    int countInventory(const Ref<InventoryActionCardVo>& entry) const;
    void placeCard(const Ref<ActionCardVo>& card, const Ref<ActionCardSlotVo>& slot);
    void takeCard(const Ref<ActionCardSlotVo>& slot);

    // Saving and leaving
    void save(const LineupChanges& changes);
    void revert();
    void leave(const LineupChanges& changes);
    void askToSave(const LineupChanges& changes, const QString& message, const Callback<>& afterSaving,
        const Handler& otherwise);

    // Refills for premium money
    void refreshPlayers();
    void remoralize(const LineupChanges& changes);
    void remoralizeTeam();

    Ref<LineUpProxy> m_lineups;
    Ref<TeamProxy> m_teams;
    Ref<ActionCardInventoryProxy> m_stash;
    Ref<PlayerLineupUi> m_view;
    Ref<TeamVO> m_team; // that is shown; none once it is closed
    bool m_isModified = false; // who is lined up, since it was saved
    ActionCardSlots m_cards;
};
