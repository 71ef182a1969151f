#pragma once

#include "modules/sound/SoundVO.h"
#include "runtime/core/List.h"

/// A recurring character, shown with a portrait and heard with a voice.
class NpcVo : public Object {
public:
    QString id;
    QString name;
    QString taskOverlayImageUrl; // large, for quest details
    QString npcOverlayImageUrl;
    QString sidebarImageUrl; // the portrait in popup headers
    QString datasetName; // a fixed key, such as "trainer"
    Ref<List<Ref<SoundVO>>> sounds;

    static void describe(Description& d)
    {
        d.field("id", &NpcVo::id);
        d.field("name", &NpcVo::name);
        d.field("taskOverlayImageUrl", &NpcVo::taskOverlayImageUrl);
        d.field("npcOverlayImageUrl", &NpcVo::npcOverlayImageUrl);
        d.field("sidebarImageUrl", &NpcVo::sidebarImageUrl);
        d.field("datasetName", &NpcVo::datasetName);
        d.field("sounds", &NpcVo::sounds);
    }
};
