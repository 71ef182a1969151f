#include "modules/tutorial/TutorialModule.h"

#include "modules/tutorial/FAQCommands.h"

namespace {

class TutorialStartupCommand : public Command {
public:
    void execute(const Notification&) override { registerHelpPages(*core()); }
};

} // namespace

const Class* TutorialModule::getStartupCommand() const { return &Class::of<TutorialStartupCommand>(); }
