// A kill leaves the save as it lies on the disk. So one process plays the tutorial and keeps each form that
// the file takes on the way, and from each of them a new process must find to the end.
#include <gtest/gtest.h>

#include <csignal>
#include <fstream>

#include "mainbase/account/playerprogressservice.h"
#include "players/pupil.h"
#include "runtime/store/preferences.h"
#include "support/testfolder.h"

namespace Tavik {

namespace {

namespace fs = std::filesystem;

// Copies the save into the folder after each frame in which it has changed.
struct SaveCollector {
    const TestFolder& folder;
    std::string latest;
    int count = 0;

    void look() {
        std::ifstream file(runtime::Preferences::get().file(), std::ios::binary);
        std::string save(std::istreambuf_iterator<char>(file), {});
        if (save != std::exchange(latest, save)) folder.write(toText(count++), save);
    }
};

// Ends the process: by a kill when the tutorial is over, else with 1.
void playOn(const fs::path& save, const std::function<void()>& eachFrame) {
    constexpr int TOO_MANY_MARKS = 40;
    Game game;
    runtime::Preferences::get().open(save);
    game.afterEachFrame = eachFrame;
    Pupil pupil(game);
    if (pupil.start())
        for (int marks = 0; marks < TOO_MANY_MARKS && pupil.waitForMark(); ++marks) pupil.pressMark();
    if (playerSave().progress->tutorialProgress.value() == std::uint32_t(TutorialStep::T9999_End))
        std::raise(SIGKILL);
    std::_Exit(1);
}

}

TEST(KilledTutorial, DISABLED_GoesOnFromEverySaveThatItHasLeft) {
    TestFolder home, saves;
    SaveCollector collector{saves, {}};
    auto hasFinished = testing::KilledBySignal(SIGKILL);
    ASSERT_EXIT(playOn(home.path / "first", [&] { collector.look(); }), hasFinished, "");

    int lives = 0;
    for (; fs::exists(saves.path / toText(lives)); ++lives)
        EXPECT_EXIT(playOn(saves.path / toText(lives), {}), hasFinished, "") << "from save " << lives;
    EXPECT_GE(lives, 5);  // one for each step that is stored
    RecordProperty("lives", lives);
}

}
