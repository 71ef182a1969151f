#pragma once

#include "modules/sound/SoundVO.h"
#include "runtime/core/List.h"

/// A recurring character, shown with a portrait and heard with a voice.
class NpcVo : public Object {
public:
    FIELDS_OF(NpcVo)
    FIELD(QString, id);
    FIELD(QString, name);
    FIELD(QString, taskOverlayImageUrl); // large, for quest details
    FIELD(QString, npcOverlayImageUrl);
    FIELD(QString, sidebarImageUrl); // the portrait in popup headers
    FIELD(QString, datasetName); // a fixed key, such as "trainer"
    FIELD(Ref<List<Ref<SoundVO>>>, sounds);

    static void describe(Description& d);
};
