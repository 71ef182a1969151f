#pragma once

#include "modules/gui/view/ui/UpgradePopupUi.h"
#include "modules/popups/view/DialogMediator.h"

/// Asks whether an item is to be upgraded. Another question takes the place of that on the screen.
class UpgradePopupMediator : public DialogMediator {
public:
    static constexpr auto NAME = "UpgradePopupMediator";

    UpgradePopupMediator();

protected:
    void onRegister() override;
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override;

private:
    void ask(const Ref<UpgradePopupVo>& question);
    void answer(const QString& notification, const Value& body);

    Ref<UpgradePopupUi> m_view;
};
