#pragma once

#include "common/ui/components/PopupHeaderUi.h"
#include "common/userdata/UserDataVO.h"
#include "ui/components/Widgets.h"

class LogoRenderer;

/// Shows two clubs side by side, of which the player keeps one.
class DescisionUI : public Object {
public:
    DescisionUI();

    void setGameProgressData(const Ref<UserDataVO>& userOne, const Ref<UserDataVO>& userTwo);
    /// Their teams; none for a player without one.
    void setTeamData(const Value& teamOne, const Value& teamTwo);
    void setNpc(const Ref<NpcVo>& npc) { m_header->setNpc(npc); }

    const Ref<UserDataVO>& userOne() const { return m_columns[0].user; }
    const Ref<UserDataVO>& userTwo() const { return m_columns[1].user; }
    Signal<Ref<UserDataVO>> userChoosen;
    PopupHeaderUi::ClickSignal& closeSignal() const { return m_header->closeSignal(); }

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    struct Column {
        Ref<Clip> clip;
        Ref<UserDataVO> user;
        Ref<Button> button;
        Ref<LogoRenderer> logo; // made for the first emblem
    };
    void showUser(Column& column, const Ref<UserDataVO>& user);
    void showTeam(Column& column, const Value& team);

    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<PopupHeaderUi> m_header;
    const Ref<Button> m_cancel;
    Column m_columns[2];
};
