/*
 * Fills GameSettings from JSON: fields() ties each key to its member, and layOver() reads a file
 * through that table into an object that already has values. current() does this once, over the
 * defaults, and hands out that same object from then on.
 */
#include "flow/settings.h"

#include <nlohmann/json.hpp>

#include "basics/json.h"
#include "runtime/assets/assets.h"
#include "runtime/store/files.h"

namespace Tavik {

// develop, firstStage, firstSecond and firstSeed are left out, so a settings file cannot reach
// them through this table.
void GameSettings::fields(FieldList& f) {
    f("language", language)("showSplashScreen", showSplashScreen)("clickToStart", clickToStart);
    f("worldClockHost", worldClockHost)("serviceStage", serviceStage)("serviceStages", serviceStages);
    f("assetPlatform", assetPlatform)("authenticateMethod", authenticateMethod)("guestUserId", guestUserId);
    f("requestSeconds", requestSeconds);
    f("publicAuthorization", publicAuthorization)("userAuthorizationMask", userAuthorizationMask);
    f("attributionKey", attributionKey)("advertKey", advertKey);
}

GameSettings& GameSettings::current() {
    // If the file cannot be read, the exception leaves the static unset and the next call tries
    // again.
    static auto& settings = *new GameSettings([] {
        GameSettings own;
        own.layOver(runtime::Assets::root() / "Game.settings.json");
        return own;
    }());
    return settings;
}

void GameSettings::layOver(const std::filesystem::path& file) {
    auto json = runtime::parseJson(runtime::readFile(file), file.string());
    runtime::readJson(runtime::typeOf<GameSettings>(), this, json, file.string());
}

}
