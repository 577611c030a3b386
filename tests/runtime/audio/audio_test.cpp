/*
 * Plays clips on a source in the scene and checks both what the source says and the samples that
 * are mixed. Game time moves with Runtime::step, and most tests fetch samples themselves through
 * mixed, without a sound device. The fixture has the names of clips that begin to play written
 * into a list. Clips of constant height make the volume readable straight from a sample.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include <chrono>
#include <cmath>
#include <thread>

#include "basics/log.h"
#include "runtime/audio/audiosource.h"
#include "runtime/packages.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"
#include "support/gameassets.h"

using namespace runtime;

namespace {

// A clip of one height, so that what is mixed can be read off.
Ptr<AudioClip> flat(const char* name, float seconds, float height = 0.1f) {
    return makePtr<AudioClip>(
        AudioClip{name, std::vector<float>(std::size_t(seconds * AudioClip::RATE), height)});
}
// Returns the last sample of the block, because the first ones may still be gliding from an older
// volume to the new one.
float mixed(int count = 1000) {
    std::vector<float> out(count);
    Audio::mix(out.data(), count);
    return out.back();
}
Ptr<AudioMixer> makeMixer() {
    AudioMixerInfo info;
    info.masterParameter = "MasterVolume";
    // VO has no parameter name, so no setFloat call can reach its volume.
    info.groups = {{"BGM", "BGMVolume", 0}, {"SFX", "SFXVolume", 0}, {"VO", "", 0}};
    return makePtr<AudioMixer>(info);
}

struct AudioTest : testing::Test {
    std::vector<std::string> played;
    AudioSource& source = createObject("speaker").add<AudioSource>();
    AudioTest() { Audio::record(&played); }
    // Recording stops first, since the list dies with the fixture. The steps afterwards let the
    // destroyed object go before the next test.
    ~AudioTest() override {
        Audio::record(nullptr);
        destroy(source.object());
        Runtime::steps(2);
    }
};

}

TEST_F(AudioTest, ASourcePlaysForAsLongAsItsClipLasts) {
    source.play();  // no clip
    EXPECT_FALSE(source.isPlaying());
    source.clip = flat("short", 0.5f);
    source.play();
    Runtime::step(0.4);
    EXPECT_TRUE(source.isPlaying());
    Runtime::step(0.2);
    EXPECT_FALSE(source.isPlaying());

    source.loop = true;
    source.play();
    // Forty seconds pass for a clip of half a second, so only the loop can keep it playing.
    Runtime::steps(100, 0.4);
    EXPECT_TRUE(source.isPlaying());
    // One shots count for isPlaying, and stop ends them together with the clip.
    source.playOneShot(flat("shot", 1));
    source.stop();
    EXPECT_FALSE(source.isPlaying());

    source.playOneShot(flat("shot", 1));
    EXPECT_TRUE(source.isPlaying());
    source.object().setActive(false);
    EXPECT_FALSE(source.isPlaying());
    // Switching the object on again starts the clip by itself, which is the last "short" in the
    // list below.
    source.playOnCreation = true;
    source.object().setActive(true);
    EXPECT_TRUE(source.isPlaying());
    // The first play had no clip and left no entry.
    EXPECT_EQ(played, (std::vector<std::string>{"short", "short", "shot", "shot", "short"}));
}

TEST_F(AudioTest, HundredsOfHitsStayWithinTheVoices) {
    source.clip = flat("music", 1);
    source.loop = true;
    source.play();
    auto hit = flat("hit", 2);
    auto& other = source.object().add<AudioSource>();
    // The same clip started 300 times within one frame takes a single voice, even from two
    // sources. With the music that makes two, and both sources still count as playing.
    for (int i = 0; i < 300; ++i) (i % 2 ? source : other).playOneShot(hit);
    EXPECT_EQ(Audio::voiceCount(), 2);
    EXPECT_TRUE(other.isPlaying());
    // The steps add up to 0.6 seconds, while the sounds last two, so none ends by itself and the
    // number of voices has to be held down by the limit.
    for (int i = 0; i < 60; ++i) {
        Runtime::step(0.01);
        source.playOneShot(hit);
        source.playOneShot(flat("other", 2));
        EXPECT_LE(Audio::voiceCount(), Audio::MAX_VOICES);
    }
    EXPECT_EQ(Audio::voiceCount(), Audio::MAX_VOICES);
    // Many voices at 0.1 would add up to far more than 1, so the sum has to be limited.
    EXPECT_LE(std::abs(mixed()), 1);
    other.stop();
    Runtime::step(3);
    EXPECT_EQ(Audio::voiceCount(), 1);  // the music outlives them all
}

TEST_F(AudioTest, GroupsHaveVolumesUnderAMaster) {
    auto mixer = makeMixer();
    source.clip = flat("tone", 9);
    source.outputGroup = mixer->group("BGM");
    source.play();
    EXPECT_NEAR(mixed(), 0.1, 1e-5);
    // Volumes are in decibels: -20 is a tenth, so 0.1 becomes 0.01, and 0.001 once the master is
    // at -20 too. At -80 the group is fully silent, which is why that result is compared with 0
    // exactly.
    EXPECT_TRUE(mixer->setFloat("SFXVolume", -80));
    EXPECT_NEAR(mixed(), 0.1, 1e-5);
    mixer->setFloat("BGMVolume", -20);
    EXPECT_NEAR(mixed(), 0.01, 1e-5);
    mixer->setFloat("MasterVolume", -20);
    EXPECT_NEAR(mixed(), 0.001, 1e-5);
    mixer->setFloat("BGMVolume", -80);
    EXPECT_EQ(mixed(), 0);
    mixer->setFloat("BGMVolume", 0);
    mixer->setFloat("MasterVolume", 0);
    EXPECT_EQ(mixer->getFloat("BGMVolume"), 0);
    // Setting an unknown parameter is refused, and the empty name doesn't match the group that has
    // none.
    EXPECT_FALSE(mixer->setFloat("VOVolume", 0) || mixer->setFloat("", 0) || mixer->getFloat("VOVolume"));
    EXPECT_FALSE(mixer->group("UI"));

    // Neither a stop nor a new volume makes a jump that clicks.
    mixed();
    std::vector<float> out(1000);
    source.stop();
    Audio::mix(out.data(), 1000);
    // With steps below 0.001 the fall from 0.1 takes more than a hundred samples, yet it must be
    // over within the thousand.
    for (std::size_t i = 1; i < out.size(); ++i) ASSERT_LT(std::abs(out[i] - out[i - 1]), 0.001);
    EXPECT_GT(out.front(), 0.09);
    EXPECT_EQ(out.back(), 0);
}

TEST_F(AudioTest, ADeviceTakesItsSamplesWhenItWantsThem) {
    // SDL looks at this variable when its audio part starts, so it has to be set before open.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Audio::open();
    source.clip = flat("short", 0.1f);
    source.play();
    for (int i = 0; i < 1000 && source.isPlaying(); ++i) {
        source.playOneShot(flat("shot", 0.01f));
        // No game time passes here, so the clip moves on only as the device takes samples.
        Runtime::step(0);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    source.stop();
    Audio::close();
    EXPECT_GE(played.size(), 2u);

    setenv("SDL_AUDIODRIVER", "none such", 1);
    // SDL's audio part is shut down so that the next open starts it again and meets the unknown
    // driver name.
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    LogCapture log;
    Audio::open();
    EXPECT_TRUE(log.has("No sound: "));
    // Without a device a source still plays as far as the game can tell.
    source.play();
    EXPECT_TRUE(source.isPlaying());
}

// The files as the game loads them.
TEST_F(AudioTest, LoadsClipsAndMixers) {
    registerRuntime();
    Assets::setRoot(gameAssets());
    auto click = Assets::get<AudioClip>("Sounds/Click");
    ASSERT_TRUE(click);
    EXPECT_EQ(click->name, "Sounds/Click");
    source.outputGroup = Assets::get<AudioGroup>("Audio/Main[SFX]");
    ASSERT_TRUE(source.outputGroup);
    EXPECT_TRUE(Assets::get<AudioMixer>("Audio/Main")->setFloat("SFXVolume", -80));
    // The group was fetched by its own key, yet it must follow the mixer, so both have to come
    // from the same loaded file.
    EXPECT_EQ(source.outputGroup->gain, 0);
}
