#pragma once

#include "modules/gui/view/HudElement.h"
#include "modules/gui/view/ui/StatusUi.h"
#include "runtime/mvc/Mediator.h"

/// Keeps the panel at the upper edge showing the club whose grounds are on the screen.
class StatusMediator : public Mediator {
public:
    static constexpr auto NAME = "HudMediator";

    explicit StatusMediator(const Ref<Container>& container);

private:
    void refresh();
    void editEmblem();
    void setSounds();

    const Ref<StatusUi> m_ui = make<StatusUi>();
    const Ref<HudElement> m_element;
};
