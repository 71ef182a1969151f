#pragma once

#include "common/ui/behaviors/Selection.h"
#include "modules/quests/view/ui/renderer/QuestRenderers.h"
#include "ui/components/ListUi.h"

/// The quests at the screen's edge, one below the other, and the starter's offer.
class QuestListUi : public Object {
public:
    explicit QuestListUi(const Handler& countdown);

    Signal<Value, Value>& selectSignal() const { return m_quests->selectSignal; } // QuestVo
    Signal<Value, Value>& shopRequestedSignal() const { return m_offers->selectSignal; }
    Signal<Value, Value>& offerExpiredSignal() const { return m_expiries->selectSignal; }

    /// QuestVos and at most one SpecialOfferVo.
    void setQuests(const Ref<List<>>& entries) { m_list->setData(entries); }

    const Ref<Container>& displayObject() const { return m_container; }
    double width() const { return m_list->width(); }

private:
    const Ref<Container> m_container = make<Container>();
    Widgets m_widgets;
    const Ref<SelectionBehavior> m_quests, m_offers, m_expiries;
    const Ref<ListUi> m_list;
};
