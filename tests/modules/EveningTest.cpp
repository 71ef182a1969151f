#include "GameSteps.h"
#include "SimulatedNetwork.h"
#include "SimulatedStore.h"
#include "modules/BadLine.h"
#include "runtime/files/Files.h"
#include "runtime/locale/Texts.h"

#include <QRegularExpression>

namespace {

/// A new player's first evening in haste. Each restart on the way is compared.
struct Evening : BadLine, testing::WithParamInterface<BadLine::Line> {
    Evening()
        : BadLine("new player")
    {
        application.launchParameters["environment_core"] = "international";
        Extensions::get().billing = make<SimulatedStore>(SOURCE_DIR "/localbackend/store.json");
        Extensions::get().webLogin = make<SimulatedNetwork>(SOURCE_DIR "/localbackend/network.json");
        player.patience = 400'000;
        player.meanwhile = [this] {
            const QString lost = _("Du hast keine Internetverbindung! Bitte prüfe deinen Netzwerkstatus.");
            for (; text("message") == lost; wait(500))
                player.tap("btnOk");
        };
    }
    ~Evening() override { Extensions::get().webLogin = make<WebLoginExtension>(); }
};

std::string nameOf(const testing::TestParamInfo<BadLine::Line>& line)
{
    return QString(line.param.name).replace(QRegularExpression("\\W+"), "_").toStdString();
}

} // namespace

TEST_P(Evening, isWhatTheNextStartShows)
{
    take(GetParam());
    start();
    addGameSteps(player);
    player.addStep("restart", [&](const QString&) {
        compareWithFreshStart();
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

INSTANTIATE_TEST_SUITE_P(Late, Evening, testing::Values(BadLine::LINES[1]), nameOf);

// These take minutes together: game_tests --gtest_filter='*Evening*' --gtest_also_run_disabled_tests
INSTANTIATE_TEST_SUITE_P(DISABLED_Other, Evening, testing::ValuesIn(BadLine::LINES), nameOf);
