#pragma once

#include "modulecore/ModuleCore.h"

/// The quests and the characters who set them. The module's node is the layer of the quest column.
class QuestModule : public ModuleCore {
public:
    static constexpr auto NAME = "QuestModule";

    explicit QuestModule(const QString& key)
        : ModuleCore(NAME, key)
    {
    }

protected:
    const Class* getStartupCommand() const override;
};
