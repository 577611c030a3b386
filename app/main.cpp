// Starts the game: in a window, or without one.
//   gloamrun --headless --frames 120 --picture shot.png
#include <cstdio>
#include <string_view>

#include "basics/log.h"
#include "basics/text.h"
#include "client/packages.h"
#include "runtime/assets/assets.h"
#include "runtime/audio/audio.h"
#include "runtime/device/device.h"
#include "runtime/draw/screen.h"
#include "runtime/runtime.h"
#include "runtime/store/files.h"
#include "runtime/store/preferences.h"
#include "runtime/time.h"

using namespace runtime;

namespace {

struct Options {
    bool headless = false;
    // Without a window only: how many frames to run, and the PNG file that gets what the last one shows.
    int frames = 120;
    std::string picture;
};

bool read(int count, char** words, Options& options) {
    for (int i = 1; i < count; ++i) {
        std::string_view word = words[i], next = i + 1 < count ? words[i + 1] : "";
        if (word == "--headless") {
            options.headless = true;
        } else if (word == "--frames" && parseNumber<int>(next)) {
            options.frames = *parseNumber<int>(next);
            ++i;
        } else if (word == "--picture" && !next.empty()) {
            options.picture = next;
            ++i;
        } else {
            return false;
        }
    }
    return true;
}

void play(const Options& options) {
    Device::facts().applicationId = "gloamrun";
    Device::facts().version = VERSION;
    Tavik::registerGame();
    if (options.headless) {
        Screen::openHidden();  // and without the player's files, which a test run must not touch
    } else {
        setDataFolder(userDataFolder("gloamrun"));
        Preferences::get().open(dataFolder() / "preferences");
        Screen::openWindow("Gloamrun");
    }
    Assets::loadScene("Scenes/First", SceneMode::REPLACE);
    if (options.headless) {
        Runtime::steps(options.frames, 1.0 / Time::targetFrameRate());
        if (!options.picture.empty()) Screen::savePicture(options.picture);
    } else {
        Audio::open();
        Runtime::run();
    }
    Runtime::shutDown();
    Audio::close();
    Screen::close();
}

}

int main(int count, char** words) {
    Options options;
    if (!read(count, words, options)) {
        std::fprintf(stderr, "Usage: %s [--headless] [--frames N] [--picture FILE]\n", words[0]);
        return 2;
    }
    try {
        play(options);
        return Device::finish(words);
    } catch (...) {
        Log::caught("start");
        return 1;
    }
}
