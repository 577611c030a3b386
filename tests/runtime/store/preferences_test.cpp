/*
 * Opens, changes and saves a store of texts in a folder of its own, damages or blocks the files in
 * between, and checks what is read, what is reported and what remains on disk. A fresh Preferences
 * stands for a new run of the game: open() reads the file or falls back on its safe copy,
 * setText() changes memory, save() writes the main file, and flush() settles what is still
 * outstanding, such as the copy. Failures show up in three ways: open() throws, save() returns
 * false, or a line goes to the log. The rule behind most tests is that data which could not be
 * read is not overwritten.
 */
#include "runtime/store/preferences.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "basics/log.h"
#include "runtime/runtime.h"
#include "runtime/store/files.h"
#include "support/testfolder.h"

using namespace runtime;
namespace fs = std::filesystem;

namespace {

struct StoreTest : testing::Test {
    // Has to stay the first member: the paths below are built from it, in the order of
    // declaration.
    const TestFolder own;
    fs::path folder = own.path;
    fs::path file = folder / "deep/preferences", safe = folder / "deep/preferences.safe";

    // What an earlier run has left.
    void leave(std::string_view key, const std::string& text) {
        // Flushed at the end, so that both the main file and the safe copy hold the text when a
        // test begins to damage them.
        Preferences earlier;
        earlier.open(file);
        earlier.setText(key, text);
        earlier.save();
        earlier.flush();
    }

    // Sorted, as a folder is listed in no fixed order. Comparing the whole list also shows that no
    // temporary file stayed behind.
    std::vector<std::string> names() {
        std::vector<std::string> all;
        for (auto& entry : fs::directory_iterator(file.parent_path())) all.push_back(entry.path().filename());
        std::sort(all.begin(), all.end());
        return all;
    }
};

}

TEST_F(StoreTest, KeepsTextsAcrossRuns) {
    // The length is given because the text holds a zero byte, at which a plain literal would end
    // after 9 of the 17 bytes. Line breaks, digits and a byte that is no UTF-8 would upset a
    // format that relies on separators.
    const std::string odd("line\nend \0 12 3\n\xff", 17);
    Preferences store;
    store.setText("kept only here", "x");
    EXPECT_TRUE(store.save());  // no file yet: memory only
    store.open(file);
    // open() replaces what was in memory, so a text set before it is gone.
    EXPECT_EQ(store.text("kept only here"), "");
    store.setText("", "no key");
    store.setText(odd, odd);
    store.setText("empty", "");
    store.setText("gone", "x");
    store.deleteKey("gone");
    store.deleteKey("never there");
    EXPECT_TRUE(store.save());

    // Read before the first store is flushed: save() alone has to bring the main file to disk.
    Preferences next;
    next.open(file);
    EXPECT_EQ(next.text(""), "no key");
    EXPECT_EQ(next.text(odd), odd);
    EXPECT_TRUE(next.has("empty"));
    EXPECT_FALSE(next.has("gone"));
    store.flush();
    EXPECT_EQ(names(), (std::vector<std::string>{"preferences", "preferences.safe"}));
}

TEST_F(StoreTest, AFileCutAtAnyLengthIsToldAndNeverHalfRead) {
    leave("save", "progress of the player");
    const std::string whole = readFile(file);
    // Without the safe copy nothing can step in, and the damage has to come to light.
    fs::remove(safe);

    for (std::size_t length = 0; length < whole.size(); ++length) {
        // Three kinds of damage at each position: the file ends there, it goes on in zeros up to
        // its full length, or one bit of the byte there is flipped.
        const std::string cut = whole.substr(0, length);
        std::string damaged[] = {cut, cut + std::string(whole.size() - length, '\0'),  // blocks never written
                                 cut + char(whole[length] ^ 1) + whole.substr(length + 1)};
        for (auto& bytes : damaged) {
            writeFile(file, bytes);
            Preferences next;
            ASSERT_THROW(next.open(file), Exception) << length;
            ASSERT_FALSE(next.has("save"));
        }
    }
}

// Whoever wants to leave, and have somebody look at them, finds both as they were.
TEST_F(StoreTest, TwoDamagedFilesStayAsTheyAreUntilThePlayerBeginsAnew) {
    leave("gold", "4711");
    // Both files are damaged in different ways, so that the comparisons below can tell them apart.
    const std::string zeros(readFile(file).size(), '\0'), half = readFile(safe).substr(0, 20);
    writeFile(file, zeros);
    writeFile(safe, half);
    LogCapture log;
    Preferences next;
    EXPECT_THROW(next.open(file), Exception);
    EXPECT_TRUE(next.isUnread());
    // Neither save() nor flush() may write as long as the files are unread, since that would
    // destroy what might still be rescued.
    EXPECT_FALSE(next.save());
    next.flush();
    EXPECT_EQ(names(), (std::vector<std::string>{"preferences", "preferences.safe"}));
    EXPECT_EQ(readFile(file), zeros);
    EXPECT_EQ(readFile(safe), half);

    // Moves both files to names of their own, and from here on saving is allowed again.
    next.setUnreadAside();
    next.setText("gold", "1");
    EXPECT_TRUE(next.save());
    next.flush();
    EXPECT_EQ(readFile(folder / "deep/preferences.damaged1"), zeros);
    EXPECT_EQ(readFile(folder / "deep/preferences.safe.damaged1"), half);
    EXPECT_EQ(readFile(safe), readFile(file));
}

TEST_F(StoreTest, TheSafeCopyTakesThePlaceOfADamagedFile) {
    Preferences store;
    store.open(file);
    // Many saves in a row may outrun the background copy. After the flush it must hold the last
    // value, 20, and not one in between.
    for (int gold = 1; gold <= 20; ++gold) {
        store.setText("gold", toText(gold));
        store.save();
    }
    store.flush();
    writeFile(file, "");

    LogCapture log;
    for (int start = 0; start < 2; ++start) {  // the first one ends without saving
        Preferences next;
        next.open(file);
        EXPECT_EQ(next.text("gold"), "20");
    }
    // The first start also repairs the main file, so the second finds it whole and has nothing to
    // tell.
    EXPECT_EQ(log.count("takes its place"), 1);
}

TEST_F(StoreTest, TheSafeCopyCountsUntilItIsStoredAnew) {
    leave("gold", "4711");
    writeFile(file, "");  // a loss of power
    LogCapture log;
    {
        // Reading still works, but the restored main file cannot be written. It is switched back
        // before the store goes out of scope.
        pretendFullDisk(true);
        Preferences next;
        next.open(file);
        EXPECT_EQ(next.text("gold"), "4711");
        next.flush();
        pretendFullDisk(false);
    }
    // The main file is missing now, so all rests on the safe copy, which the failed repair must
    // have left alone. The next start can then restore from it.
    EXPECT_FALSE(fs::exists(file));
    Preferences next;
    next.open(file);
    EXPECT_EQ(next.text("gold"), "4711");
    EXPECT_TRUE(fs::exists(file));
}

// A folder stands for a file with a bad sector: it is there, and reading it fails.
TEST_F(StoreTest, TheSafeCopyTakesThePlaceOfAFileThatCannotBeRead) {
    leave("gold", "4711");
    fs::remove(file);
    // The folder has something in it, so a plain remove cannot clear it away. It has to be moved
    // aside whole.
    fs::create_directories(file / "bad sector");
    LogCapture log;
    Preferences next;
    next.open(file);
    EXPECT_EQ(next.text("gold"), "4711");
    EXPECT_TRUE(fs::exists(folder / "deep/preferences.damaged1/bad sector"));
    // After the fallback the main file is written anew from the copy, and both agree again.
    EXPECT_EQ(readFile(file), readFile(safe));
}

TEST_F(StoreTest, ASafeCopyThatCannotBeReadIsNotReplacedEither) {
    fs::create_directories(safe / "bad sector");
    LogCapture log;
    // An unreadable safe copy is reason enough to refuse, whether the main file is damaged or not
    // there at all. A missing main file must not pass for a first start here.
    for (const char* damage : {"", "no file"}) {
        Preferences next;
        if (*damage) writeFile(file, damage);
        EXPECT_THROW(next.open(file), Exception);
        EXPECT_TRUE(next.isUnread());
        EXPECT_FALSE(next.save());
    }
    Preferences next;
    EXPECT_THROW(next.open(file), Exception);
    next.setUnreadAside();
    next.setText("gold", "1");
    EXPECT_TRUE(next.save());
    next.flush();
    EXPECT_EQ(names(), (std::vector<std::string>{"preferences", "preferences.damaged1", "preferences.safe",
                                                 "preferences.safe.damaged1"}));
}

TEST_F(StoreTest, TheSafeCopyIsWrittenWhileTheGameRuns) {
    Preferences store;
    store.open(file);
    store.setText("gold", "20");
    store.save();
    // No flush on purpose: the background has to do it. The wait ends as soon as the copy is
    // there, after 30 seconds at the latest. As it is compared right away, it must appear under
    // its name in one piece.
    for (int i = 0; i < 3000 && !fs::exists(safe); ++i) usleep(10'000);
    EXPECT_EQ(readFile(safe), readFile(file));
}

// Else a main file that is lost weeks later would throw the player back by weeks.
TEST_F(StoreTest, ASafeCopyThatTheDiskRefusesIsToldAndTriedAgain) {
    leave("gold", "1");
    std::vector<fs::path> inTheWay;  // of the new copy, whichever thread writes it
    // Folders that are not empty take the names under which the new copy would first be written,
    // so that each attempt fails.
    for (int thread = 0; thread < 4; ++thread) inTheWay.push_back(safe.string() + ".new" + toText(thread));
    for (auto& path : inTheWay) fs::create_directories(path / "in the way");

    LogCapture log;
    Preferences store;
    store.open(file);
    store.setText("gold", "2");
    // A save returns true until the background has reported its failure, so it is repeated until
    // the first false.
    for (int i = 0; i < 3000 && store.save(); ++i) usleep(10'000);  // no save waits for the first answer
    EXPECT_FALSE(store.save()) << "as long as it is behind";
    EXPECT_NE(readFile(safe), readFile(file));

    for (auto& path : inTheWay) fs::remove_all(path);
    // With the way clear, the next save catches up on the copy too, and it is in place when the
    // call returns.
    EXPECT_TRUE(store.save());
    EXPECT_EQ(readFile(safe), readFile(file));
}

TEST_F(StoreTest, ASyncThatFailsSaysSo) {
    EXPECT_TRUE(syncFile(folder));
    EXPECT_FALSE(syncFile(folder / "nothing"));
    EXPECT_FALSE(syncFile("/dev/null")) << "it opens, but no disk holds it";
}

TEST_F(StoreTest, WhatCouldNotBeReadIsNotReplaced) {
    LogCapture log;
    fs::create_directories(file);
    // Other than with a bad sector, there is no safe copy to fall back on, so open() has to throw.
    Preferences store;
    EXPECT_THROW(store.open(file), Exception);
    store.setText("a", "1");
    EXPECT_FALSE(store.save());
    EXPECT_TRUE(fs::is_directory(file));
}

TEST_F(StoreTest, AProcessKilledWhileItSavesLeavesTheOldOrTheNewState) {
    for (int round = 0; round < 20; ++round) {
        // The child writes without end and never leaves its loop, so it does not run on into the
        // other tests.
        pid_t writer = fork();
        if (writer == 0) {
            Preferences store;
            store.open(file);
            for (int i = 0;; ++i) {
                // Both texts get the same letter in each round and are saved together. If they
                // differ after a kill, the file mixes two states.
                store.setText("a", std::string(50'000, char('a' + i % 26)));
                store.setText("b", std::string(50'000, char('a' + i % 26)));
                store.save();
            }
        }
        // From 2 to 15.3 milliseconds over the 20 rounds, so that the kill falls into different
        // moments of a save.
        usleep(2000 + 700 * round);
        kill(writer, SIGKILL);
        // Waits until the writer is really gone, since it could otherwise still change the file
        // that is read next.
        waitpid(writer, nullptr, 0);
        LogCapture log;
        Preferences store;
        store.open(file);
        ASSERT_EQ(store.text("a"), store.text("b"));
        // Not even the safe copy was needed: the main file itself has to be whole after each kill.
        ASSERT_EQ(log.count(), 0);
    }
}

// On a drive that comes late, or is away while a link leads to it.
TEST_F(StoreTest, ASaveThatWasNotThereAtTheStartIsNotReplaced) {
    LogCapture log;
    Preferences early;
    early.open(file);
    // The file appears after early has found none. Saving now would replace data that this store
    // has never read.
    leave("gold", "4711");
    early.setText("gold", "0");
    EXPECT_FALSE(early.save());
    Preferences next;
    next.open(file);
    EXPECT_EQ(next.text("gold"), "4711");

    // The link leads into a folder that does not exist. This counts as a file out of reach and not
    // as a first start, and a save must not put a file in the place of the link.
    fs::create_symlink(folder / "away/preferences", folder / "link");
    EXPECT_THROW(next.open(folder / "link"), Exception);
    EXPECT_FALSE(next.save());
    EXPECT_TRUE(fs::is_symlink(folder / "link"));
}

TEST_F(StoreTest, AFailedSaveIsToldAndLeavesTheOldFile) {
    Preferences store;
    store.open(file);
    store.setText("a", "1");
    store.save();
    store.flush();
    // With the folder renamed and a plain file under its name, the path leads through something
    // that is no folder, and each write fails.
    fs::rename(folder / "deep", folder / "kept");
    writeFile(folder / "deep", "in the way");
    LogCapture log;
    // Nothing was changed since the last save, and it is still tried and told.
    EXPECT_FALSE(store.save());
    EXPECT_TRUE(log.has("Cannot write"));
    EXPECT_TRUE(log.has("Not a directory"));
    fs::remove(folder / "deep");
    EXPECT_FALSE(fs::exists(file));
    // The failed save is remembered. flush() makes it good and creates the folder again.
    store.flush();
    EXPECT_TRUE(fs::exists(file)) << "the end of the game tries once more";
}

TEST_F(StoreTest, WritesInTheBackgroundEndOnTheMainThread) {
    auto good = FileWrite::start(file, "bytes");
    auto bad = FileWrite::start("/dev/null/file", "bytes");
    // The result is handed over in Runtime::step(), so even a write that has long ended is not
    // done before the first step.
    EXPECT_FALSE(good->isDone());
    while (!good->isDone() || !bad->isDone()) Runtime::step();
    EXPECT_FALSE(good->error());
    EXPECT_EQ(readFile(file), "bytes");
    EXPECT_TRUE(messageOf(bad->error()).starts_with("Cannot write /dev/null/file: "))
        << messageOf(bad->error());
    EXPECT_THROW(readFile(folder), Exception);
    // Holds only if nothing in this process has set the data folder before. Setting it also
    // creates it.
    EXPECT_THROW(dataFolder(), InvalidOperationException);
    setDataFolder(folder / "data");
    EXPECT_TRUE(fs::exists(dataFolder()));
}
