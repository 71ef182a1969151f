/*
 * Checks when music and effects are heard while volume, muting, loading and the application's
 * activity change, and how the catalogue fills in sounds that others already hold. The first tests
 * play a short silent recording from the storage folder with one music and one effect player. The
 * others start the sound module against the scripted backend and look at volumes and shared sound
 * objects.
 */
#include "common/BackendTest.h"
#include "common/userdata/UserSettingsProxy.h"
#include "modules/quests/model/NpcProxy.h"
#include "modules/sound/SoundDefines.h"
#include "modules/sound/SoundModule.h"
#include "modules/sound/SoundProxy.h"
#include "modules/sound/SoundUi.h"
#include "runtime/app/Application.h"
#include "runtime/files/Files.h"
#include "runtime/files/Folders.h"

using localbackend::Json;
using namespace SoundDefines;

namespace {

/// A fifth of a second of silence.
QByteArray recording()
{
    constexpr auto HEADER = "RIFF\0\0\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x44\xAC\0\0\x88\x58\1\0\2\0\x10\0data";
    // 44,100 / 5 is 8,820 samples of two bytes, 17,640 bytes in all. That fits into the two low
    // bytes of the length, which are written lowest first.
    const int size = 44'100 / 5 * 2;
    const char length[] { char(size & 0xFF), char(size >> 8), 0, 0 };
    // The length 40 is given because the header contains zeros, at the first of which a plain C
    // string would end.
    return QByteArray(HEADER, 40) + QByteArray(length, 4) + QByteArray(size, 0);
}

struct SoundUiTest : testing::Test {
    SoundUiTest()
    {
        // Forgets what an earlier test has loaded, so that the sound really has to load while a
        // test changes the volume.
        AssetLoader::reset();
        writeFile(pathInside(Folder::Storage, "sounds/silence.mp3"), recording());
        sound->url = "app-storage:/sounds/silence.mp3";
    }
    ~SoundUiTest() override
    {
        music->stopSound();
        music->dispose();
        effect->dispose();
        Sound::endRun();
    }
    // Asks the loader and not a player, since a player may be silent for reasons of its own.
    bool isLoaded()
    {
        return waitUntil([&] { return !AssetLoader::instance().getAsset(sound->url).isNone(); });
    }

    Ref<SoundVO> sound = make<SoundVO>();
    Ref<SoundUi> music = SoundUi::create(TYPE_MUSIC);
    Ref<SoundUi> effect = SoundUi::create(TYPE_FX);
};

} // namespace

TEST_F(SoundUiTest, effectsStopWithTheirVolumeAndMusicComesBack)
{
    EXPECT_EQ(SoundUi::getGlobalVolume("unknown"), 1);
    effect->play(make<SoundVO>()); // one that the catalogue hasn't brought yet
    EXPECT_FALSE(effect->isPlaying());

    music->loop(sound);
    // Music keeps its wish to play through a volume of 0, even when the file arrives in the
    // meantime, and is heard once the volume returns.
    SoundUi::setGlobalVolume(0, TYPE_MUSIC); // while it loads
    ASSERT_TRUE(isLoaded());
    SoundUi::setGlobalVolume(1, TYPE_MUSIC);
    EXPECT_TRUE(music->isPlaying());

    effect->play(sound);
    EXPECT_TRUE(effect->isPlaying());
    // An effect is ended by the volume 0. Raising it again must not bring back a sound whose
    // moment has passed.
    SoundUi::setGlobalVolume(0, TYPE_FX);
    SoundUi::setGlobalVolume(1, TYPE_FX);
    EXPECT_FALSE(effect->isPlaying());
    // Without an argument, the sound given last is played again.
    effect->play();
    EXPECT_TRUE(waitUntil([&] { return !effect->isPlaying(); })) << "at its own end";
}

TEST_F(SoundUiTest, whatIsStoppedWhileTheGameIsMutedStaysSilent)
{
    effect->play(sound);
    SoundUi::setMuted(true);
    ASSERT_TRUE(isLoaded());
    EXPECT_FALSE(effect->isPlaying());
    music->loop(sound);
    // Muted music still counts as playing, because it is to come back afterwards. Stopping it
    // while muted has to cancel that return.
    EXPECT_TRUE(music->isPlaying());
    music->stopSound();
    SoundUi::setMuted(false);
    EXPECT_FALSE(music->isPlaying());
}

TEST_F(BackendTest, newsOfThePlayerWakeNoSoundWhileNobodyLooks)
{
    make<SoundModule>(SoundModule::NAME, "test")->startup();
    const auto settings = make<UserSettingsProxy>();
    core->registerProxy(settings);
    Application::get().activate(false);
    // Settings that arrive in the background are kept but not heard: music is switched on and its
    // volume stays 0 until the application is active. Effects stay at 0 even then, as the settings
    // switch them off.
    settings->updateSettings(make<Dict>(Dict { { "enable_soundeffects", 0 }, { "enable_music", 1 } }));
    EXPECT_EQ(SoundUi::getGlobalVolume(TYPE_MUSIC), 0);
    Application::get().activate(true);
    EXPECT_EQ(SoundUi::getGlobalVolume(TYPE_MUSIC), 1);
    EXPECT_EQ(SoundUi::getGlobalVolume(TYPE_FX), 0);
}

TEST_F(BackendTest, theCatalogueFillsSoundsThatWereAskedForBefore)
{
    backend.answer("game/GetAllNpcs", [](localbackend::Call&) {
        return Json { { { "id", 7 }, { "dataset_name", "trainer" }, { "sidebar_image_url", "trainer.png" },
            { "sound_ids", { "drop" } } } };
    });
    listen({ INFO_SOUNDS_AVAILABLE });
    make<SoundModule>(SoundModule::NAME, "test")->startup();
    const auto sounds = core->proxy<SoundProxy>();
    const auto npcs = make<NpcProxy>();
    core->registerProxy(npcs);
    bool isFetched = false;
    npcs->fetchNpcs([&](const Value&) { isFetched = true; });
    ASSERT_TRUE(waitUntil([&] { return isFetched; }));
    const auto trainer = npcs->getNpcById("trainer");
    // The id and the dataset name lead to the same object, and with a single entry the random
    // choice has to be that one, too.
    EXPECT_EQ(trainer, npcs->getNpcById("7"));
    EXPECT_EQ(trainer, npcs->getRandomNpc());
    EXPECT_EQ(trainer->sidebarImageUrl, "trainer.png");
    EXPECT_FALSE(npcs->getNpcById("nobody"));

    ASSERT_TRUE(hears("INFO_SOUNDS_AVAILABLE"));
    // The trainer's list was made from ids alone. The catalogue has to fill those very objects
    // instead of replacing them, or the trainer would keep sounds without a url.
    EXPECT_EQ(trainer->sounds->at(0)->url, "static/sounds/drop.mp3");
    EXPECT_EQ(trainer->sounds->at(0), sounds->getSoundByName("drop"));
    // No ids give null, not an empty list.
    EXPECT_FALSE(sounds->getSoundsByIds(make<List<>>()));
}
