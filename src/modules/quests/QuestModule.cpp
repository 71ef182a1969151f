#include "modules/quests/QuestModule.h"

#include "modules/quests/model/NpcProxy.h"

namespace {

class QuestStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        const auto characters = make<NpcProxy>();
        core()->registerProxy(characters);
        characters->fetchNpcs();
    }
};

} // namespace

const Class* QuestModule::getStartupCommand() const { return &Class::of<QuestStartupCommand>(); }
