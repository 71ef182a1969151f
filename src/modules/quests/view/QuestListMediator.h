#pragma once

#include "modules/gui/view/HudElement.h"
#include "modules/quests/view/ui/QuestListUi.h"
#include "runtime/mvc/Mediator.h"

class TeamVO;

/// The column of quests at the left edge, and the starter's offer as long as it runs.
class QuestListMediator : public Mediator {
public:
    static constexpr auto NAME = "QuestTaskMediator";

    explicit QuestListMediator(const Ref<Container>& layer);

protected:
    void onRegister() override;

private:
    void updadeQuestList();
    void teamUpdated(const Ref<TeamVO>& team);
    void paymentReady(const Value& profiles);
    /// Quests that open by themselves do so once, but that which founds the club as long as there is none.
    bool opensByItself(const QuestVo& quest) const;
    void openQuest(const Ref<QuestVo>& quest);
    void openShop();

    double offerEnd() const; // server ms
    bool offerRuns() const;
    void expireOffer();
    QString countdown() const;

    const Ref<QuestListUi> m_view;
    const Ref<HudElement> m_place;
    double m_expiredEnd = 0; // the end of the offer whose clock has run out
};
