#pragma once

#include "common/userdata/view/FanCapacityDisplayUi.h"
#include "modules/gui/view/OwnGroundsMediator.h"

/// Shows the own club's fans and the seats of its stadium.
class FanCapacityDisplayMediator : public OwnGroundsMediator {
public:
    static constexpr auto NAME = "ProgressDisplayMediator";

    explicit FanCapacityDisplayMediator(const Ref<Container>& container);

private:
    explicit FanCapacityDisplayMediator(const Ref<FanCapacityDisplayUi>& ui);

    void refresh();
    void help(const char* article);

    const Ref<FanCapacityDisplayUi> m_ui;
};
