#include "modules/klubMagazin/KlubMagazineModule.h"

#include "modules/klubMagazin/KlubMagazineDefines.h"
#include "modules/klubMagazin/view/InternationalKlubMagazineMediator.h"
#include "modules/popups/view/PopupMediator.h"
#include "modules/tournament/TournamentDefines.h"

namespace {

class KlubMagazineStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        const auto popups = find<PopupMediator>();
        for (const char* opening :
            { KlubMagazineDefines::INFO_FEED_LIST_REQUIRED, TournamentDefines::INFO_TOURNAMENT_FINISHED })
            popups->mapMediator<InternationalKlubMagazineMediator>(opening);
    }
};

} // namespace

const Class* KlubMagazineModule::getStartupCommand() const
{
    return &Class::of<KlubMagazineStartupCommand>();
}
