#include "common/FeatureTest.h"
#include "modules/gameservices/GameServicesDefines.h"
#include "modules/gameservices/GameServicesModule.h"
#include "runtime/device/Extensions.h"

using namespace GameServicesDefines;

namespace {

struct Prompt : RatingExtension {
    explicit Prompt(bool isThere)
        : isThere(isThere)
    {
    }
    bool isSupported() const override { return isThere; }
    void create(const QString& id, const Texts& texts, const Conditions& c) override
    {
        // The four conditions are written without gaps: "5303" is 5 launches, 3 events, 0 days and
        // 3 days after a "not now".
        calls << QString("create %1 %2 %3%4%5%6")
                     .arg(id, texts.title)
                     .arg(c.launches)
                     .arg(c.events)
                     .arg(c.days)
                     .arg(c.daysAfterNotNow);
    }
    void useStoreInside(bool inside) override { calls << (inside ? "inside" : "outside"); }
    void setAutomatic(bool) override { calls << "automatic"; }
    void setTestMode(bool) override { calls << "test"; }
    void countLaunch() override { calls << "launch"; }
    void countEvent() override { calls << "event"; }
    void reset() override { calls << "reset"; }
    void show(const Texts& texts) override { calls << "show " + texts.decline; }

    const bool isThere;
    QStringList calls;
};

} // namespace

TEST_F(BackendTest, theRatingPromptIsSetUpOnceAndOnlyWhereThereIsOne)
{
    // The id is set before the module starts, because it is handed over when the prompt is
    // created.
    core->proxy<FlashVarsProxy>()->data().as<Dict>()->set(APPLE_ID, "123456789");
    // The unsupported prompt goes first and must not receive a single call, whatever is sent.
    for (const bool isThere : { false, true }) {
        const auto prompt = make<Prompt>(isThere);
        Extensions::get().rating = prompt;
        MainDefines::IS_ANDROID_DEVICE = !isThere;
        make<GameServicesModule>(core->key())->startup();
        Application::get().dispatch(Application::INVOKE);
        for (const auto command : { CMD_SHOW_RATING_BOX, CMD_INCREMENT_SPECIAL_EVENT_COUNTER,
                 CMD_RESET_RATING_BOX, CMD_ENABLE_TEST_MODE })
            core->send(command);
        EXPECT_EQ(prompt->calls.join(", "),
            isThere ? "create 123456789 rate game title 5303, inside, automatic, launch, launch, "
                      "show rate game decline, event, reset, test"
                    : "");
        // Makes room for the second round, whose service has to work with the other prompt.
        core->removeProxy(GameRatingService::NAME);
    }
    // Extensions outlives the test, so the plain prompt is put back for whatever runs next.
    Extensions::get().rating = make<RatingExtension>();
}
