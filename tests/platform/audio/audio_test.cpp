/*
 * Runs the audio system on the game's own sound library and checks which clips start, on which
 * sources and how loudly. The fixture sets up the runtime and the assets and has the names of
 * started clips recorded in a list; start() then builds the system from its template with four
 * channels. Requests go by channel and name, are loaded when needed and end as voices that the
 * tests count while they step the frames by hand. The last test plays nothing and measures the
 * samples of the library instead.
 */
#include <cmath>
#include <set>

#include "platform/assets/assetmanager.h"
#include "platform/audio/audiotriggers.h"
#include "platform/audio/engineaudiosystem.h"
#include "platform/fixture.h"
#include "platform/packages.h"
#include "runtime/packages.h"
#include "runtime/scene.h"
#include "support/gameassets.h"

using namespace Tavik;
using runtime::Assets, runtime::Audio, runtime::AudioClip, runtime::AudioSource, runtime::LogCapture,
    runtime::Ref, runtime::Runtime;

namespace {

// The audio system as the game makes it, from the game's own files.
class GameAudio : public testing::Test {
protected:
    GameAudio() {
        runtime::registerRuntime();
        registerPlatform();
        Assets::setRoot(gameAssets());
        AssetManager::initialize();
        // From here on the names of started clips are added to this list, in order, until the
        // destructor takes the pointer back.
        Audio::record(&played);
    }
    // The list dies with the fixture, so recording ends first. The systems are destroyed and a
    // frame is run before the asset manager they loaded from is disposed of.
    ~GameAudio() override {
        Audio::record(nullptr);
        for (auto& system : runtime::Scene::get().findAllActive<EngineAudioSystem>())
            runtime::destroy(system->object());
        Runtime::step(0);
        AssetManager::dispose();
    }

    // Call it once in a test, before anything that should be heard. The system is looked up in the
    // scene because initialize gives back no reference to it.
    EngineAudioSystem& start() {
        TavikAudio::initialize(ended(EngineAudioSystem::createTemplateFuture("AudioSystem")).value(),
                               {"BGM", "SFX", "UI", "VO"});
        return *runtime::Scene::get().findFirst<EngineAudioSystem>();
    }
    static EngineAudioChannel& channel(EngineAudioSystem& system, const char* name) {
        return *system.object().find(name)->get<EngineAudioChannel>();
    }

    std::vector<std::string> played;
};

using Names = std::vector<std::string>;

}

TEST_F(GameAudio, PlaysSoundsByChannelAndName) {
    // Without a system the request is dropped and must not fail.
    ViewAudio::playOneShot("heal");  // nobody hears it yet
    auto& system = start();
    EXPECT_EQ(system.object().childCount(), 4);

    struct Case {
        const char *channel, *name, *clip;
    };
    // The order matters at the end: "dungeon" comes last, so the battle music is what still plays
    // after the loop. "lobby" and "default" are two names for one clip, and the second starts it
    // anew.
    for (auto& [channel, name, clip] : {Case{"SFX", "monster_hit", "Sounds/MonsterHit"},
                                        {"SFX", "map_obj_hit", "Sounds/MapObjectHit"},
                                        {"SFX", "heal", "Sounds/Heal"},
                                        {"SFX", "getexp", "Sounds/GetExp"},
                                        {"SFX", "reward", "Sounds/Reward"},
                                        {"SFX", "dungeon_levelup", "Sounds/LevelUp"},
                                        {"SFX", "smallclick", "Sounds/Click"},
                                        {"BGM", "lobby", "Music/Lobby"},
                                        {"BGM", "default", "Music/Lobby"},
                                        {"BGM", "dungeon", "Music/Battle"}}) {
        played.clear();
        EXPECT_TRUE(ended(system.loadOrPlaySound(channel, name, 1, false)).value()) << name;
        EXPECT_EQ(played, Names{clip}) << name;
    }

    // One tune at a time, and it never ends by itself.
    auto& music = channel(system, "BGM").getAudioSourceByIndex(0);
    // Three long steps outlast the effects started above, so the one voice left is the music.
    Runtime::steps(3, 200);
    EXPECT_TRUE(music.isPlaying());
    EXPECT_EQ(music.clip->name, "Music/Battle");
    EXPECT_EQ(Audio::voiceCount(), 1);
    system.stop("BGM");
    // A channel that does not exist is passed over.
    system.stop("none");
    EXPECT_EQ(Audio::voiceCount(), 0);

    LogCapture log;
    played.clear();
    // There are four ways to be refused. A name that the channel does not know and an unknown
    // channel give false and a log line, UI gives false without one, and BGM gives a failed
    // future. None of them starts a clip.
    EXPECT_FALSE(system.loadOrPlaySound("SFX", "lobby", 1, false).value());
    EXPECT_FALSE(system.loadOrPlaySound("Radio", "lobby", 1, false).value());
    EXPECT_EQ(log.lines().size(), 2u);
    EXPECT_TRUE(log.has("Not Supported Sound Name: lobby") && log.has("Invalid Channel Name: Radio"));
    EXPECT_FALSE(system.loadOrPlaySound("UI", "smallclick", 1, false).value());
    EXPECT_EQ(runtime::messageOf(system.loadOrPlaySound("BGM", "heal", 1, false).exception()),
              "Invalid BGM Name");
    EXPECT_EQ(log.lines().size(), 2u);
    EXPECT_EQ(played, Names());
}

TEST_F(GameAudio, ASoundThatIsStillLoadingPlaysOnceItIsThere) {
    auto& system = start();
    // Nothing is loaded yet, so both requests wait for the same clip. Once it is there they start
    // it once, although they ask for different volumes.
    ViewAudio::playOneShot("heal");
    TavikAudio::system()->playOneShot("heal", 0.5f);
    auto lobby = system.loadOrPlaySound("BGM", "lobby", 1, true);
    // The later request for music wins, whichever file arrives first: the earlier one completes
    // with false and its tune is never started.
    auto battle = system.loadOrPlaySound("BGM", "dungeon", 1, true);
    EXPECT_EQ(played, Names());
    ended(lobby), ended(battle);
    EXPECT_FALSE(lobby.value());  // the battle's music was asked for after it
    EXPECT_TRUE(battle.value());
    EXPECT_EQ(std::count(played.begin(), played.end(), "Sounds/Heal"), 1);  // both in one frame
    EXPECT_EQ(std::count(played.begin(), played.end(), "Music/Lobby"), 0);

    // After this the clip has to be loaded again before it can be heard, hence the wait in the
    // next line.
    system.unloadSound("heal");
    EXPECT_TRUE(ended(system.loadOrPlaySound("SFX", "heal", 1, false)).value());
    EXPECT_EQ(std::count(played.begin(), played.end(), "Sounds/Heal"), 2);
}

TEST_F(GameAudio, VolumesAreSetInDecibels) {
    auto& system = start();
    auto& mixer = *system.audioMixer;
    // The value becomes 20 * log10(value) with a floor of -80: 0.1 gives -20 and 0.5 gives
    // -6.0206. 1e-9 would give -180, and 0 has no logarithm, so both end at the floor.
    for (auto [value, decibels] :
         {std::pair(0.0f, -80.0f), {1e-9f, -80.0f}, {0.1f, -20.0f}, {0.5f, -6.0206f}, {1.0f, 0.0f}}) {
        system.setMasterVolume(value);
        EXPECT_NEAR(*mixer.getFloat("MasterVolume"), decibels, 1e-3) << value;
    }

    auto volumes = [&] {
        return std::vector{*mixer.getFloat("BGMVolume"), *mixer.getFloat("SFXVolume"),
                           *mixer.getFloat("UIVolume")};
    };
    TavikAudio::setMutedAll(true);
    EXPECT_EQ(volumes(), (std::vector<float>{-80, -80, -80}));
    // Brings only this channel back from silence. The mixer then shows 0 decibels, not the -10.5
    // that 0.3 would give by the formula for the master volume.
    system.setVolume("BGM", 0.3f);
    system.setVolume("VO", 0.3f);
    EXPECT_EQ(volumes(), (std::vector<float>{0, -80, -80}));
    // At the floor the gain is exactly 0, not the 0.0001 that -80 decibels would come to.
    EXPECT_EQ(channel(system, "SFX").getAudioSource().outputGroup->gain, 0);
    TavikAudio::setMutedAll(false);
    EXPECT_EQ(volumes(), (std::vector<float>{0, 0, 0}));
    EXPECT_EQ(channel(system, "SFX").getAudioSource().outputGroup->gain, 1);
}

TEST_F(GameAudio, HundredsOfHitsStayWithinTheVoices) {
    auto& system = start();
    // The clips are loaded beforehand, so that the one-shots below start in the frame that asks
    // for them. The long step then lets these first effects end.
    ended(system.loadOrPlaySound("BGM", "dungeon", 1, true));
    for (auto* name : {"monster_hit", "map_obj_hit", "getexp"})
        ended(system.loadOrPlaySound("SFX", name, 1, false));
    Runtime::step(10);
    played.clear();
    for (int frame = 0; frame < 30; ++frame) {
        for (int hit = 0; hit < 300; ++hit)
            for (auto* name : {"monster_hit", "map_obj_hit", "getexp"}) system.playOneShot(name);
        EXPECT_LE(Audio::voiceCount(), Audio::MAX_VOICES);
        // Far shorter than the effects, so that their voices pile up from frame to frame.
        Runtime::step(0.002);
    }
    // A name starts once in a frame however often it is asked for: 30 frames with 3 names make 90
    // starts out of 27,000 requests.
    EXPECT_EQ(played.size(), 90u);
    // The channel makes no source for each shot; three carry them all.
    EXPECT_EQ(system.object().find("SFX")->getAll<AudioSource>().size(), 3u);
    EXPECT_TRUE(channel(system, "BGM").getAudioSourceByIndex(0).isPlaying());
}

TEST_F(GameAudio, AChannelTakesItsLastIdleSource) {
    auto& system = start();
    TavikAudio::system()->addChannel("Extra");
    // A second channel of the same name is not made: four from start() and one more are five.
    TavikAudio::system()->addChannel("Extra");
    EXPECT_EQ(system.object().childCount(), 5);

    // No frame runs in this test, so a source that plays this clip stays busy until it is stopped.
    auto clip = makePtr<AudioClip>(AudioClip{"long", std::vector<float>(AudioClip::RATE)});
    for (auto* name : {"BGM", "Extra"}) {
        auto& tested = channel(system, name);
        std::vector<AudioSource*> sources;
        for (int i = 0; i < 3; ++i) {
            // With no idle source the channel makes another, up to three. The new ones take over
            // the loop setting and the output group of the first.
            sources.push_back(&tested.getAudioSource());
            tested.playAudioClip(clip);
        }
        EXPECT_EQ(std::set(sources.begin(), sources.end()).size(), 3u);
        EXPECT_EQ(sources[2]->loop, sources[0]->loop);
        EXPECT_EQ(sources[2]->outputGroup, sources[0]->outputGroup);
        // All three are busy now, and instead of making a fourth the channel gives its first one
        // again.
        EXPECT_EQ(&tested.getAudioSource(), sources[0]);
        sources[1]->stop();
        EXPECT_EQ(&tested.getAudioSource(), sources[1]);
        tested.stop();
        // All are idle after the stop, and the last of them is chosen.
        EXPECT_EQ(&tested.getAudioSource(), sources[2]);
        EXPECT_EQ(&tested.getAudioSourceByIndex(0), sources[0]);
        // An index past the end adds one source, not enough to reach the index: 9 gives the
        // fourth, which is then found at 3.
        auto& fourth = tested.getAudioSourceByIndex(9);
        EXPECT_EQ(&tested.getAudioSourceByIndex(3), &fourth);
    }
}

// Whoever waits for the audio system learns that there is none, and nothing stays behind.
TEST_F(GameAudio, ABrokenTemplateIsAFailure) {
    TestFolder folder;
    auto write = [&](const std::string& name, std::string_view text) {
        folder.write("Templates/" + name + ".tree.json", text);
    };
    write("Plain", "{}");
    write("Unset", R"({"add": ["EngineAudioSystem"]})");
    write("Lost", R"({"add": [{"EngineAudioSystem": {"audioLibraryRef": "Nowhere"}}]})");
    // The library is missing here too, yet the message is about the channels, so their names are
    // checked first.
    write("Twice", R"({"add": [{"EngineAudioSystem": {"audioLibraryRef": "Nowhere"}}],
        "kids": [{"name": "A", "add": ["EngineAudioChannel"]}, {"name": "A", "add": ["EngineAudioChannel"]}]})");
    Assets::setRoot(folder.path);
    LogCapture log;
    for (auto [key, message] : {std::pair("Missing", "There is no audio system at Missing"),
                                {"Plain", "There is no audio system at Plain"},
                                {"Unset", "The audio system has no sound library."},
                                {"Lost", "There is no sound library at Nowhere"},
                                {"Twice", "Two audio channels have the name A"}})
        EXPECT_EQ(runtime::messageOf(ended(EngineAudioSystem::createTemplateFuture(key)).exception()),
                  message);
    // A template that fails must take its half-made object out of the scene again.
    EXPECT_FALSE(runtime::Scene::get().findFirst<EngineAudioSystem>());
    EXPECT_FALSE(TavikAudio::system());
}

TEST_F(GameAudio, ATriggerAsksForItsSoundAtEachActivation) {
    start();
    LogCapture log;
    auto& object = runtime::createObject("panel");
    // Inactive before the trigger is added, so that adding it is not an activation already.
    object.setActive(false);
    // The system does not know this name and says so in the log, which makes the number of log
    // lines the number of requests.
    object.add<VoEnableAudioTrigger>().soundAsset_Enable = runtime::AssetReference("Sounds/Click");
    for (int i = 1; i <= 2; ++i) {
        object.setActive(true);
        // Staying active for three frames is still one activation.
        for (int frame = 0; frame < 3; ++frame) runtime::Runtime::step();
        object.setActive(false);

        object.setActive(true);  // too briefly to be seen
        object.setActive(false);
        runtime::Runtime::step();
        EXPECT_EQ(log.count("Not Supported Sound Name: Sounds/Click"), i);
    }
}

// Nothing in the library is cut off at full strength, and nothing clicks: tunes at the seam where they begin
// anew, effects at their ends.
TEST_F(GameAudio, TheSoundsOfTheLibraryAreClean) {
    auto library = Assets::get<TavikAudioLibrary>("Audio/Main");
    ASSERT_TRUE(library);
    auto sounds = library->namedEffects;
    // Goes through the registered fields and reads the references at their byte offsets in the
    // library, so a sound in a new field is checked without being listed here.
    for (auto& field : runtime::typeOf<TavikAudioLibrary>().fields) {
        auto* at = reinterpret_cast<const char*>(library.get()) + field.offset;
        if (field.type == &runtime::typeOf<AssetReference>())
            sounds.add(std::string(field.name), *reinterpret_cast<const AssetReference*>(at));
    }
    // Ten fields hold a reference; a new one has to raise this number.
    EXPECT_EQ(sounds.size(), 10 + library->namedEffects.size());
    for (auto [name, sound] : sounds) {
        auto clip = Assets::get<AudioClip>(sound.id);
        ASSERT_TRUE(clip) << name;
        auto& s = clip->samples;
        float peak = 0;
        for (float sample : s) peak = std::max(peak, std::abs(sample));
        EXPECT_GT(peak, 0.1) << name;
        EXPECT_LT(peak, 0.95) << name;

        // The field name decides: tunes end in "Music" and repeat, and anything else is an effect
        // that must begin and end near zero.
        if (!name.ends_with("Music")) {
            EXPECT_LT(std::abs(s.front()) + std::abs(s.back()), 0.002) << name;
            continue;
        }
        // The step over the seam is no larger than those within ten milliseconds around it.
        float seam = std::abs(s.front() - s.back()), around = 0;
        // Compares neighbours among the first 220 and the last 220 samples, so a tune must have at
        // least 220.
        for (int i = 1; i < 220; ++i)
            around = std::max({around, std::abs(s[i] - s[i - 1]), std::abs(s.end()[-i] - s.end()[-i - 1])});
        EXPECT_LE(seam, around) << name;
    }
}
