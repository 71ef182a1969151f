#pragma once

#include "modules/gui/view/HudElement.h"
#include "runtime/mvc/Mediator.h"

/// Keeps a part of the HUD that is seen only while the own grounds are on the screen.
class OwnGroundsMediator : public Mediator {
protected:
    OwnGroundsMediator(const QString& name, const Value& view, const Ref<HudElement>& element);

private:
    void gridChanged();
    void fadeOut(const Value& body);
    void fadeIn(const Value& body);
    bool isOwnGrid() const;

    const Ref<HudElement> m_element;
    bool m_isAway = false;
};
