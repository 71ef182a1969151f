/*
 * Links three counters to three text fields of a clip: a setter in the header calls count(), the
 * counter runs towards the value, and its callback writes the number through m_formatter.
 */
#include "common/userdata/view/MoneyDisplayUi.h"

#include "runtime/clip/ClipLibrary.h"

MoneyDisplayUi::MoneyDisplayUi()
    : m_clip(ClipLibrary::shared().make("MoneyDisplay"))
    , m_addPremium(m_widgets.add<Button>(m_clip->need("btnAddPremiumMoney"), "addPlus"))
    , m_addContracts(m_widgets.add<Button>(m_clip->need("btnAddContracts"), "addPlus"))
    , m_premium(counterOf("premiumMoney"))
    , m_standard(counterOf("standardMoney"))
    , m_contracts(counterOf("contracts"))
{
    m_formatter.integerOnly = true;
    // Only premium money and contracts have a signal for adding more.
    m_clip->need("btnAddStandardMoney")->setVisible(false);
}

Ref<Counter> MoneyDisplayUi::counterOf(const char* field)
{
    const auto counter = m_widgets.add<Counter>();
    counter->addCallbackTarget(
        { this, [this, field](double value) { m_clip->write(field, m_formatter.format(value)); } });
    return counter;
}

void MoneyDisplayUi::count(Counter& counter, double value)
{
    // A negative value leaves the counter and its text at the former amount.
    if (value >= 0)
        counter.countToValue(value);
}
