/*
 * Runs a game in a forked child and brings its answer back through files in the folder. The child
 * opens the stored preferences and clock, plays, and leaves an answer and an exit code. The parent
 * waits, and from the way the child ended makes either the returned text or a DriverError.
 */
#include "players/sitting.h"

#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstring>

#include "runtime/runtime.h"
#include "runtime/scene.h"
#include "runtime/store/files.h"
#include "runtime/store/preferences.h"
#include "runtime/time/clock.h"

namespace Tavik {

namespace {

constexpr auto ANSWER = "answer.txt", CLOCK = "clock.txt";
constexpr int HAS_THROWN = 3;  // an exit code that the sanitizers do not use

// Ends the process when frames cease to come.
struct Watchdog : SceneComponent {
    static constexpr unsigned LONGEST_FRAME = 180;  // seconds; the machine may be busy
    void onFrame() override { alarm(LONGEST_FRAME); }
};

// For the next sitting, also where this one has ended on a full disk.
void leave(const std::filesystem::path& file, const std::string& text) {
    runtime::pretendFullDisk(false);
    runtime::writeFile(file, text);
}

// std::_Exit runs no destructors and flushes nothing, so the game is not closed in an orderly way
// and the output is flushed by hand.
[[noreturn]] void endWith(int exitCode, const std::filesystem::path& folder, const std::string& answer) {
    leave(folder / ANSWER, answer);
    std::fflush(nullptr);
    std::_Exit(exitCode);
}

[[noreturn]] void sit(const std::filesystem::path& folder, const std::function<std::string(Game&)>& play) {
    Game game;
    try {
        runtime::setDataFolder(folder);
        runtime::Preferences::get().open(folder / "preferences");
        // The first sitting in a folder finds no clock file and keeps the clock as it is.
        if (exists(folder / CLOCK))
            game.setClock(DateTime(parseNumber<std::int64_t>(runtime::readFile(folder / CLOCK)).value()));
        auto& watchdog = runtime::createObject("Watchdog");
        // A change of scene would else take the watchdog away, and the alarm already set would end
        // a healthy game.
        watchdog.keptAcrossScenes = true;
        watchdog.add<Watchdog>();

        std::string answer = play(game);
        // Stands inside the try, so what it throws counts like a failure of the play itself.
        game.log.check();
        // Written only after success: a sitting that throws leaves the earlier clock in place.
        leave(folder / CLOCK, toText(runtime::DeviceClock::utcNow().ticks()));
        endWith(EXIT_SUCCESS, folder, answer);
    } catch (const std::exception& error) {
        game.savePicture(folder / PICTURE_OF_A_FAILURE);
        endWith(HAS_THROWN, folder, error.what());
    }
}

}

std::string playSitting(const std::filesystem::path& folder, const std::function<std::string(Game&)>& play) {
    std::fflush(nullptr);  // else both processes would print what waits
    pid_t child = fork();
    if (child == 0) sit(folder, play);

    int status = 0;
    if (child < 0 || waitpid(child, &status, 0) != child) throw DriverError("The game cannot be started.");
    // Asked first, since an exit code has a meaning only for a process that ended by itself.
    if (WIFSIGNALED(status))
        throw DriverError(WTERMSIG(status) == SIGALRM
                              ? "The game hangs."
                              : formatText("The game has crashed: {0}.", strsignal(WTERMSIG(status))));
    if (WEXITSTATUS(status) == HAS_THROWN) throw DriverError(runtime::readFile(folder / ANSWER));
    if (status != 0) throw DriverError(formatText("The game has ended with {0}.", WEXITSTATUS(status)));
    return runtime::readFile(folder / ANSWER);
}

void quitGame(Game& game) {
    runtime::Runtime::shutDown();
    // Follows the shutdown, so that what is stored during it reaches the file too.
    runtime::Preferences::get().flush();
    game.log.check();
}

std::filesystem::path makeSittingFolder() {
    // mkdtemp replaces the six X in place, so the name afterwards is that of the real folder.
    std::string name = std::filesystem::temp_directory_path() / "gloamrun-XXXXXX";
    if (!mkdtemp(name.data())) throw DriverError("Cannot make the folder " + name);
    return name;
}

}
