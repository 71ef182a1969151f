#pragma once

#include "modules/popups/view/DialogMediator.h"
#include "modules/team/model/vo/ClubVo.h"

class ClubSelectionUi;

/// Asks for the favourite club while the own one is being founded.
class ClubSelectionMediator : public DialogMediator {
public:
    static constexpr auto NAME = "ClubSelectionMediator";

    ClubSelectionMediator();

protected:
    void onRegister() override;
    void close() override;

private:
    void show();
    void select(const Ref<ClubVo>& club);

    const Ref<ClubSelectionUi> m_ui;
};
