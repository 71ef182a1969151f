/*
 * Plays a scripted first evening of a new player on one bad line per test instance. The steps come
 * from a file, and its "restart" step compares the running game with a fresh start before the
 * evening goes on. Store and network are simulated, and if a step fails a picture of the screen is
 * saved.
 */
#include "GameSteps.h"
#include "SimulatedNetwork.h"
#include "SimulatedStore.h"
#include "common/facebook/FbProxy.h"
#include "modules/BadLine.h"
#include "runtime/files/Files.h"
#include "runtime/files/Stores.h"
#include "runtime/locale/Texts.h"

#include <QRegularExpression>

namespace {

/// A new player's first evening in haste. Each restart on the way is compared.
struct Evening : BadLine, testing::WithParamInterface<BadLine::Line> {
    Evening()
        : BadLine("new player")
    {
        application.launchParameters["environment_core"] = "international";
        // Replaces the billing that the base constructor has just set, so it can't be done
        // earlier.
        Extensions::get().billing = make<SimulatedStore>(SOURCE_DIR "/localbackend/store.json");
        Extensions::get().webLogin = make<SimulatedNetwork>(SOURCE_DIR "/localbackend/network.json");
        player.patience = 400'000;
        player.meanwhile = [this] {
            const QString lost = _("Du hast keine Internetverbindung! Bitte prüfe deinen Netzwerkstatus.");
            // The message may come back at once, so it is confirmed until something else is shown.
            for (; text("message") == lost; wait(500))
                player.tap("btnOk");
        };
    }
    ~Evening() override
    {
        // The base destructor puts back the billing but not the login, which is therefore done
        // here.
        Extensions::get().webLogin = make<WebLoginExtension>();
        ObjectStore account(FbProxy::SO_NAME); // which the next start would sign in to
        account.set("accessToken", "");
        account.flush();
        MainDefines::AUTHORIZATION.clear();
    }
};

std::string nameOf(const testing::TestParamInfo<BadLine::Line>& line)
{
    // GoogleTest allows only letters, digits and underscores in these names: "some answers are
    // lost" becomes "some_answers_are_lost".
    return QString(line.param.name).replace(QRegularExpression("\\W+"), "_").toStdString();
}

} // namespace

TEST_P(Evening, isWhatTheNextStartShows)
{
    // Before the start, so that loading already suffers from the line.
    take(GetParam());
    start();
    addGameSteps(player);
    player.addStep("restart", [&](const QString&) {
        compareWithFreshStart();
        // The comparison ends on a good line, so the bad one has to be taken again for the steps
        // that follow.
        take(GetParam());
    });
    try {
        player.follow(readFile(SOURCE_DIR "/tests/evening.steps"));
    } catch (const Error& error) {
        const QString picture = BUILD_DIR "/evening " + QString(GetParam().name) + ".png";
        player.savePicture(picture);
        FAIL() << error.what() << "\nSee " << picture.toStdString();
    }
}

/// No message about it comes between two taps.
const BadLine::Line LOSSES { "some answers are lost",
    {
        { .kind = Fault::CUT_SHORT, .path = "grid/ChangeState" },
        { .kind = Fault::CUT_SHORT, .path = "team/SetLineUp" },
        { .kind = Fault::CUT_SHORT, .path = "player/StartTraining" },
    } };

INSTANTIATE_TEST_SUITE_P(Late, Evening, testing::Values(BadLine::LINES[1]), nameOf);

// These take minutes together: game_tests --gtest_filter='*Evening*' --gtest_also_run_disabled_tests
INSTANTIATE_TEST_SUITE_P(DISABLED_Other, Evening,
    testing::Values(BadLine::LINES[0], BadLine::LINES[2], BadLine::LINES[3], LOSSES), nameOf);
