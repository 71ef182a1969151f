#pragma once

#include "common/ui/components/PopupHeaderUi.h"
#include "modules/team/view/ui/EmblemComponents.h"

/// The screen where a club gets its name and its emblem.
class TeamCreationUi : public Object {
public:
    TeamCreationUi();

    /// The name and the emblem, once the player is content with them.
    Signal<QString, Ref<LogoVO>> selectSignal;
    PopupHeaderUi::ClickSignal& helpSignal() const { return m_header->helpSignal(); }

    void enable();
    void disable();
    /// A locked name can't be changed.
    void setName(const QString& name, bool locked);
    /// Begins with a copy of that emblem.
    void setLogo(const Ref<LogoVO>& logo);
    /// For a club that has an emblem already.
    void changeHeader();
    void setNpc(const Ref<NpcVo>& npc) { m_header->setNpc(npc); }
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close);

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    void takeChoices();
    void enlargeIcon(const Ref<Button>& button);
    void confirm();

    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<SoundUi> m_clickSound, m_selectSound, m_closeSound;
    const Ref<PopupHeaderUi> m_header;
    const Ref<Button> m_ok;
    const Ref<EmblemComponent> m_emblem;
    const Ref<SymbolComponent> m_symbols;
    const Ref<LogoRenderer> m_preview;
    const Ref<TextField> m_name;
    const Ref<LogoVO> m_logo = make<LogoVO>(); // always with all icons
    bool m_isFilling = false; // the controls follow the emblem, not the other way round
};
