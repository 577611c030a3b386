// What a write of the player's save costs, beside a bare dump of the same JSON. The save holds 200 characters
// and 500 pieces of gear.
//
//   savebench FOLDER    writes FOLDER/preferences
#include <chrono>
#include <cstdio>
#include <nlohmann/json.hpp>

#include "mainbase/save/localplayerdatagateway.h"
#include "mainbase/save/newkeys.h"
#include "runtime/store/preferences.h"

using namespace Tavik;
using runtime::Json, runtime::Preferences;

// Builds the save in memory and encodes it as it is stored. The main function uses the result
// twice: decoded for the bare dump, and as the stored entry for both writes.
static std::string entryOfAVeteran() {
    PlayerSaveData save("veteran");
    for (int i = 0; i < 200; ++i) {
        CharacterRecord character(NewKeys::lettersAndDigits(20), "character_22", 1'797'000'000 + i,
                                  1 + i % 40, 40);
        save.dormitory->addRecord(character);
    }
    for (int i = 0; i < 500; ++i)
        save.armoury->gears.add({NewKeys::guid(), "Gloves1", 1 + i % 40, 30, 0, 1'797'000'000'000 + i, 0});
    SaveDocument document;
    save.GetObjectData(document);
    return document.encode();
}

// In microseconds.
static double measure(const char* what, const std::function<void()>& work) {
    std::vector<double> times(1000);
    for (double& time : times) {
        auto begin = std::chrono::steady_clock::now();
        work();
        time = std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - begin).count();
    }
    // Once sorted, index 500 of the 1000 runs is the median and index 990 bounds 99 percent of
    // them. Both indices have to change along with the number of runs.
    std::ranges::sort(times);
    std::printf("%-24s median %5.0f us, 99 of 100 within %5.0f us\n", what, times[500], times[990]);
    return times[500];
}

int main(int argc, char** argv) {
    if (argc != 2 || *argv[1] == '-') return std::puts("savebench FOLDER"), 1;
    runtime::LogCapture quiet;
    const auto entry = entryOfAVeteran();
    auto document = SaveDocument::decode(entry);
    // Parsed before the clock runs, so that the bare dump measures nothing but turning JSON into
    // text.
    Json rows = {Json::parse(document.text("dormitory")), Json::parse(document.text("armoury"))};
    std::printf("%zu bytes of JSON, %zu stored\n", rows.dump().size(), entry.size());
    double dump = measure("bare dump", [&] { rows.dump(); });

    auto measureWrite = [&](const char* what) {
        // The entry and the gateway are set up anew for each measurement, so both writes start
        // from the same save.
        Preferences::get().setText(LocalPlayerDataGateway::PLAYER_KEY, entry);
        LocalPlayerDataGateway::create();
        std::printf("    %.2f times the dump\n", measure(what, savePlayerData) / dump);
    };
    measureWrite("write, in memory");
    // Opened only after the first measurement; the difference between the two is what the file
    // costs.
    Preferences::get().open(std::filesystem::path(argv[1]) / "preferences");
    measureWrite("write, with the file");
}
