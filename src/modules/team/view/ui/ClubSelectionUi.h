#pragma once

#include "common/ui/components/PopupHeaderUi.h"
#include "modules/team/model/vo/ClubVo.h"
#include "modules/team/view/ui/OptionListUi.h"

/// The emblem of a real club.
class ClubListItemRenderer : public ImageRenderer, public ISelectable {
public:
    ClubListItemRenderer()
        : ImageRenderer("thumbnailImageUrl", {}, QPointF(140, 140))
    {
    }
    void setSelected(bool) override { }
};

/// The choice of a real club as the favourite one.
class ClubSelectionUi : public Object {
public:
    ClubSelectionUi();

    /// The chosen club; none if there was nothing to choose.
    Signal<Ref<ClubVo>> selectSignal;
    PopupHeaderUi::ClickSignal& helpSignal() const { return m_header->helpSignal(); }

    /// Of all leagues.
    void setClubs(const Value& clubs);
    void setNpc(const Ref<NpcVo>& npc) { m_header->setNpc(npc); }
    void enable() { m_ok->enable(); }
    void disable() { m_ok->disable(); }

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    Ref<OptionListUi> makeCarousel();
    void showLeague();
    void showName(const Value& club);

    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<PopupHeaderUi> m_header;
    const Ref<ChoiceSelectionBehavior> m_tabs = make<ChoiceSelectionBehavior>(false, false, true);
    const Ref<OptionListUi> m_carousel;
    const Ref<Button> m_ok;
    Value m_clubs;
};
