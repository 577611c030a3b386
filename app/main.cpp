// Starts the game: in a window, or without one.
//   gloamrun --headless --frames 120 --picture shot.png
#include <cstdio>

#include "basics/log.h"
#include "basics/text.h"
#include "client/clientmain.h"
#include "client/packages.h"
#include "client/start/earlyloads.h"
#include "flow/settings.h"
#include "options.h"
#include "runtime/assets/assets.h"
#include "runtime/audio/audio.h"
#include "runtime/device/device.h"
#include "runtime/device/workers.h"
#include "runtime/draw/output/screen.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"
#include "runtime/store/files.h"
#include "runtime/store/preferences.h"
#include "runtime/time/time.h"

using namespace runtime;

namespace {

void readSettings(const Options& options) {
    auto& settings = Tavik::GameSettings::current();
    if (!options.settings.empty()) settings.layOver(options.settings);
    if (!options.language.empty()) settings.language = options.language;
    settings.develop = options.develop;
    settings.firstStage = options.stage;
    settings.firstSecond = float(options.second.value_or(0));
    settings.firstSeed = options.seed;
}

// A folder that cannot be used does not end the program: the game finds that it cannot save, and says so.
void openSave(const std::filesystem::path& folder) {
    bool isFree = true;
    try {
        setDataFolder(folder);
        isFree = lockDataFolder();
    } catch (const std::exception&) {
        Log::caught("the player's folder");
    }
    if (!isFree)
        throw Exception("Gloamrun is already running");  // each copy would wipe out the other's progress
    try {
        Preferences::get().open(folder / "preferences");
    } catch (const std::exception&) {
        Log::caught("the player's save");
    }
}

void openWindow() {
    try {
        Screen::openWindow("Gloamrun", 720, 1280, Tavik::loadForTheStart);
    } catch (const InvalidOperationException& error) {
        throw Exception(error.message() + ". With --headless the game runs without one.");
    }
}

// No time passes between these frames, so each waits for what the one before has asked for.
void runWithoutWindow(const Options& options) {
    for (int frame = 0; frame < options.frames.value_or(120) && !Runtime::isQuitting(); ++frame) {
        Assets::finishLoading();
        Workers::finishAll();
        Runtime::step(1.0 / Time::targetFrameRate());
    }
    if (!options.picture.empty()) Screen::savePicture(options.picture);
}

void play(const Options& options) {
    Device::facts().applicationId = "gloamrun";
    Device::facts().version = VERSION;
    Device::facts().hasWindow = !options.headless;
    Tavik::registerGame();
    readSettings(options);

    // A run without a window touches the player's files only when it is told to.
    if (!options.data.empty())
        openSave(options.data);
    else if (!options.headless)
        openSave(userDataFolder("gloamrun"));

    options.headless ? Screen::openHidden() : openWindow();
    if (!options.headless) Audio::open();
    createObject("ClientMain").add<Tavik::ClientMain>();
    options.headless ? runWithoutWindow(options) : Runtime::run();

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
        std::string why = messageOf(std::current_exception());
        Log::error(why);
        Device::alert("Gloamrun", why);  // who starts the game by its icon sees no terminal
        return 1;
    }
}
