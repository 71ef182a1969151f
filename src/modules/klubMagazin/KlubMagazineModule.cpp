/*
 * Startup registers the store of feeds and the command that loads them, then lets one of two
 * mediators open the magazine. A load request arrives as a notification, whose body the command
 * unpacks and hands to the store. The store must be registered by then, since the command looks it
 * up anew at each run.
 */
#include "modules/klubMagazin/KlubMagazineModule.h"

#include "modules/klubMagazin/KlubMagazineDefines.h"
#include "modules/klubMagazin/model/FeedProxy.h"
#include "modules/klubMagazin/view/InternationalKlubMagazineMediator.h"
#include "modules/klubMagazin/view/KlubMagazineMediator.h"
#include "modules/main/MainDefines.h"
#include "modules/popups/view/PopupMediator.h"
#include "modules/tournament/TournamentDefines.h"

namespace {

class LoadRSSFeedCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        find<FeedProxy>()->loadRSSFeedByUrl(readMember(notification.body, "url").to<QString>(),
            readMember(notification.body, "global").to<bool>());
    }
};

class KlubMagazineStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        core()->registerProxy(make<FeedProxy>());
        core()->registerCommand<LoadRSSFeedCommand>(KlubMagazineDefines::CMD_LOAD_RSS_FEED);
        // Just one of the two is mapped, so a single magazine answers the openings.
        if (MainDefines::VERSION == MainDefines::INTERNATIONAL_VERSION)
            openWith<InternationalKlubMagazineMediator>();
        else
            openWith<KlubMagazineMediator>();
    }

private:
    template <class M> void openWith() const
    {
        // The popup mediator is used without a check, so it has to be registered before this
        // command runs.
        const auto popups = find<PopupMediator>();
        for (const char* opening :
            { KlubMagazineDefines::INFO_FEED_LIST_REQUIRED, TournamentDefines::INFO_TOURNAMENT_FINISHED })
            popups->mapMediator<M>(opening);
    }
};

} // namespace

const Class* KlubMagazineModule::getStartupCommand() const
{
    return &Class::of<KlubMagazineStartupCommand>();
}
