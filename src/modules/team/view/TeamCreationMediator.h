#pragma once

#include "modules/popups/view/DialogMediator.h"
#include "modules/team/model/vo/TeamVO.h"

class TeamCreationUi;

/// Founds the player's club, or changes its emblem.
class TeamCreationMediator : public DialogMediator {
public:
    static constexpr auto NAME = "TeamCreationMediator";

    TeamCreationMediator();

protected:
    void close() override;
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override;

private:
    void found();
    void foundAnew();
    void edit(const Ref<TeamVO>& team);
    void confirm(const QString& name, const Ref<LogoVO>& logo);

    const Ref<TeamCreationUi> m_ui;
    bool m_forceTeamCreation = false; // there shall be a new club, not only an emblem
};
