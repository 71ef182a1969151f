/*
 * Declares the money display, whose setters go through count() and whose two click signals belong
 * to the buttons for premium money and contracts.
 */
#pragma once

#include "common/utils/number/Counter.h"
#include "modules/gui/NumberFormatter.h"
#include "ui/components/Button.h"
#include "ui/components/Widgets.h"

/// Shows money and contracts, which count up and down, and offers more.
class MoneyDisplayUi : public Object {
public:
    MoneyDisplayUi();

    Signal<Ref<Button>, PointerEvent&>& addPremiumMoneySignal() { return m_addPremium->clickSignal; }
    Signal<Ref<Button>, PointerEvent&>& addContractsSignal() { return m_addContracts->clickSignal; }

    // A debt isn't shown.
    void setPremiumMoney(double value) { count(*m_premium, value); }
    void setStandardMoney(double value) { count(*m_standard, value); }
    void setContracts(double value) { count(*m_contracts, value); }

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    Ref<Counter> counterOf(const char* field);
    static void count(Counter& counter, double value);

    // Members are built in the order they stand here. The buttons and counterOf() use m_clip and
    // m_widgets while the members below are built, so both have to stay above them.
    const Ref<Clip> m_clip;
    HighNumberFormatter m_formatter;
    Widgets m_widgets;
    const Ref<Button> m_addPremium, m_addContracts;
    const Ref<Counter> m_premium, m_standard, m_contracts;
};
