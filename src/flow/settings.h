#pragma once
// How this copy of the game is set up: assets/Game.settings.json tells what each value means. Unlike the
// options, the player does not change them while he plays.
#include <filesystem>

#include "basics/names.h"

namespace Tavik {

struct GameSettings {
    // Where the back end of one service stage answers. Without an address the game answers itself.
    struct ServiceStage {
        std::string api, storage;
        void fields(FieldList& f) { f("api", api)("storage", storage); }
    };

    std::string language = "English";
    bool showSplashScreen = false, clickToStart = false;

    std::string worldClockHost;
    std::string serviceStage, assetPlatform, authenticateMethod, guestUserId;
    OrderedMap<std::string, ServiceStage> serviceStages;
    float requestSeconds = 30;

    // Never logged or shown.
    std::string publicAuthorization, attributionKey, advertKey;
    std::uint32_t userAuthorizationMask = 0;

    // These come from the command line only.
    bool develop = false;          // no tutorials, every line of the log, the language and debug buttons
    std::string firstStage;        // the start leads straight into a run of this stage
    float firstSecond = 0;         // of that run: where its stage's clock begins
    std::optional<int> firstSeed;  // and its luck

    void fields(FieldList& f);

    static GameSettings& current();  // the game's own file is read when they are first asked for
    // Takes over what the file names. Throws for a mistake, with the file and the field.
    void layOver(const std::filesystem::path& file);
};

}
