/*
 * Declares the achievements dialog and the renderer of its rows. The dialog owns its clip, the
 * widgets on it and the catalogue, and leaves closing to whoever listens to its signal. The
 * achievements must be set before the instances, because only the latter builds the rows.
 */
#pragma once

#include "common/ui/components/PopupHeaderUi.h"
#include "modules/achievements/model/vo/AchievementVos.h"
#include "ui/components/ListUi.h"
#include "ui/components/WidgetRenderer.h"

/// One achievement; the player's own glows when it is reached.
class AchievementListItemRenderer : public WidgetRenderer {
public:
    AchievementListItemRenderer();

protected:
    void render(const Value& data) override;

private:
    const Ref<Clip> m_clip;
    const Ref<ImageRenderer> m_image;
};

/// All achievements.
class AchievementListUi : public Object {
public:
    AchievementListUi();

    Signal<> closeSignal;

    void setAchievements(const Ref<Achievements>& achievements) { m_achievements = achievements; }
    /// Shows the list.
    void setAchievementInstances(const Ref<AchievementInstances>& instances);
    void setNpc(const Ref<NpcVo>& npc) { m_header->setNpc(npc); }
    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    const Ref<Clip> m_clip;
    // Must stay after the clip and before the header and the list: members are made in this order,
    // and those two are added to it.
    Widgets m_widgets;
    const Ref<PopupHeaderUi> m_header;
    const Ref<ListUi> m_list;
    Ref<Achievements> m_achievements;
};
