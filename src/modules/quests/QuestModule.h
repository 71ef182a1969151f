#pragma once

#include "modulecore/ModuleCore.h"

/// The quests and their characters. Now it has the characters, whom popups show too.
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
