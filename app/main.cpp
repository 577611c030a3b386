// Starts the game: in a window, or without one.
//   gloamrun --headless --frames 120 --picture shot.png
#include <cstdio>

#include "basics/log.h"
#include "basics/text.h"
#include "client/packages.h"
#include "options.h"
#include "runtime/assets/assets.h"
#include "runtime/assets/tree.h"
#include "runtime/audio/audio.h"
#include "runtime/device/device.h"
#include "runtime/draw/screen.h"
#include "runtime/runtime.h"
#include "runtime/store/files.h"
#include "runtime/store/preferences.h"
#include "runtime/time.h"

using namespace runtime;

namespace {

// Two copies on one save would wipe out each other's progress.
void openSave() {
    setDataFolder(userDataFolder("gloamrun"));
    if (!lockDataFolder()) throw Exception("Gloamrun is already running");
    Preferences::get().open(dataFolder() / "preferences");
}

void openWindow() {
    try {
        Screen::openWindow("Gloamrun");
    } catch (const InvalidOperationException& error) {
        throw Exception(error.message() + ". With --headless the game runs without one.");
    }
}

void openScene(std::string_view key) {
    if (!Assets::get<SceneFile>(key))
        throw Exception(
            formatText("{0} is missing or broken in the folder {1}", key, Assets::root().string()));
    Assets::loadScene(key, SceneMode::REPLACE);
}

void play(const Options& options) {
    Device::facts().applicationId = "gloamrun";
    Device::facts().version = VERSION;
    Tavik::registerGame();
    if (options.headless) {
        Screen::openHidden();  // and without the player's files, which a test run must not touch
    } else {
        openSave();
        openWindow();
    }
    openScene("Scenes/First");
    if (options.headless) {
        Runtime::steps(options.frames.value_or(120), 1.0 / Time::targetFrameRate());
        if (!options.picture.empty()) Screen::savePicture(options.picture);
    } else {
        Audio::open();
        Runtime::run();
    }
    Runtime::shutDown();
    Preferences::get().flush();
    Audio::close();
    Screen::close();
}

}

int main(int count, char** words) {
    Options options;
    try {
        options = Options::read({words + 1, words + count});
    } catch (const ArgumentException& mistake) {
        std::fprintf(stderr, "%s; see --help\n", mistake.what());
        return 2;
    }
    if (options.help) {
        std::fputs(Options::HELP, stdout);
        return 0;
    }
    try {
        play(options);
        return Device::finish(words);
    } catch (...) {
        Log::error(messageOf(std::current_exception()));
        return 1;
    }
}
