/*
 * Checks the cache that downloads files, keeps them in folders on the device and serves them from
 * there. A request names an address, a version and whether the file is only to be stored; it waits
 * for one of a few slots, is fetched from a local test server and saved, and then its future
 * completes. The tests hold answers back, let them go or make them fail, and compare the order of
 * requests at the server with the files below "Cache". Later ones cover scrambled files, a process
 * killed while it writes, and answers that are not a whole file.
 */
#include <sys/resource.h>

#include "downloadserver.h"
#include "platform/download/encryptedstorages.h"
#include "platform/download/filemultipleloadexception.h"

using namespace Tavik;
using runtime::LogCapture;
using enum CacheStatus;

namespace {

class DownloadCache : public DownloadServer {
protected:
    // The first number is how many downloads run at once. The second is how often a failed one is
    // tried again, so with 0 a single failure is final.
    static Ptr<PersistentCacheStorage> makeCache(int slots, int retries = 0) {
        return makePtr<PersistentCacheStorage>("Cache", slots, retries);
    }
    // Waits for the file and turns a failure into text as well, so that one comparison covers
    // both.
    static std::string text(const Future<Bytes>& file) {
        if (ended(file).isFailure()) return "failed: " + runtime::messageOf(file.exception());
        return std::string(file.value().begin(), file.value().end());
    }
    // Everything below the cache's folder, in order.
    std::string stored() const {
        // The set gives a fixed order, which a directory walk does not. Folders are listed too:
        // one stored file "a" reads "a a/a".
        std::set<std::string> files;
        for (auto& entry : std::filesystem::recursive_directory_iterator(folder.path / "Cache"))
            files.insert(entry.path().lexically_relative(folder.path / "Cache").string());
        return StringExtensionMethods::join(files, " ");
    }
};

}

TEST_F(DownloadCache, AsManyAtOnceAsThereAreSlots) {
    LogCapture log;
    auto cache = makeCache(8);
    hold({"0", "1", "2", "3", "4", "5", "6", "7", "8"});
    std::vector<Future<Bytes>> files;
    for (int i = 0; i < 9; ++i)
        files.push_back(cache->getFile(url(std::to_string(i)), "", true).value().file);
    // Eight names of one letter and the seven spaces between them. The ninth request has no slot.
    EXPECT_TRUE(until([&] { return asked().size() == 15; }));
    // Asking again gives the same future and no second download, both for a file that is running
    // and for one that still waits.
    EXPECT_EQ(cache->getFile(url("3"), "", true).value().file, files[3]);
    EXPECT_EQ(cache->getFile(url("8"), "", true).value().file, files[8]);
    runtime::Runtime::steps(20);
    EXPECT_EQ(asked().find('8'), std::string::npos);

    // One free slot is enough for the ninth to start, while the others are still held.
    letGo("5");
    EXPECT_EQ(text(files[5]), "5");
    EXPECT_TRUE(until([&] { return asked().ends_with(" 8"); }));
    letGo();
    for (int i = 0; i < 9; ++i) EXPECT_EQ(text(files[i]), std::to_string(i));
    EXPECT_EQ(asked().size(), 17u);
    EXPECT_EQ(log.count(), 0);
}

TEST_F(DownloadCache, TheMoreUrgentGoFirst) {
    LogCapture log;
    auto cache = makeCache(1);
    hold({"a", "b", "c", "d", "e", "f"});
    // There are three ranks: a prefetch is the lowest, then a file that is only to be stored, then
    // one that is wanted now. A higher rank pushes a running lower one out; an equal one waits.
    for (auto* file : {"a", "b", "c"}) cache->prefetch(url(file), "");
    EXPECT_TRUE(untilAsked("a"));
    cache->getFile(url("d"), "", true);  // pushes a out, which waits behind c
    EXPECT_TRUE(untilAsked("a d"));
    cache->getFile(url("e"), "", true);
    cache->getFile(url("f"), "", false);  // pushes d out, which waits behind e
    EXPECT_TRUE(untilAsked("a d f"));
    // Asking again with a higher rank moves a waiting file up: a joins the middle rank behind e
    // and d, and c goes to the top.
    auto last = cache->getFile(url("a"), "", true).value().file;
    auto first = cache->getFile(url("c"), "", false).value().file;
    letGo();
    EXPECT_EQ(text(first), "c");
    EXPECT_EQ(text(last), "a");
    // After f come c from the top rank, then e, d and a from the middle one, then b, which is
    // still a prefetch.
    EXPECT_TRUE(untilAsked("a d f c e d a b"));
    EXPECT_TRUE(until([&] { return stored() == "a a/a b b/b c c/c d d/d e e/e f f/f"; }));
    // Only a and d were pushed out while running; both are fetched again from the start.
    EXPECT_EQ(log.count("Abort downloading file at index 0: "), 2);
    EXPECT_EQ(log.count("Abort downloading file completed: "), 2);
}

TEST_F(DownloadCache, APushedOutDownloadKeepsItsLateAnswer) {
    LogCapture log;
    MainThreadExecutor::create();
    auto cache = makeCache(1);
    hold({"early"});
    auto early = cache->getFile(url("early"), "", true).value().file;
    EXPECT_TRUE(untilAsked("early"));
    letGo();
    // No frame runs, so the answer comes without being noticed.
    for (int i = 0; i < 5000 && early.progress() < 1; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    std::this_thread::sleep_for(std::chrono::milliseconds(50));

    Future<Bytes> urgent;
    // Submitted, so that it runs inside the next frame, where the finished download still holds
    // the only slot. Its answer must be kept instead of thrown away and fetched again.
    MainThreadExecutor::submit([&] { urgent = cache->getFile(url("urgent"), "", false).value().file; });
    runtime::Runtime::step();
    EXPECT_TRUE(log.has("Downloading file at index 0 is just completed, skip aborting: "));
    EXPECT_EQ(text(urgent), "urgent");
    EXPECT_EQ(text(early), "early");
    EXPECT_EQ(asked(), "early urgent");
}

TEST_F(DownloadCache, TriesAgainAndThenFails) {
    LogCapture log;
    auto cache = makeCache(1, 3);
    // Three retries make four attempts: three failures still end well, four do not.
    fail("weak", 3);
    fail("broken", 4);
    EXPECT_EQ(text(cache->getFile(url("weak"), "", false).value().file), "weak");
    log.clear();
    auto broken = cache->getFile(url("broken"), "", false).value().file;
    // The only slot must be free again after the failure, or this one would never start.
    auto next = cache->getFile(url("next"), "", false).value().file;
    EXPECT_EQ(text(broken), "failed: Download file failed at index 0: url=" + url("broken") +
                                ", responseCode=500, error=\"HTTP status 500\"");
    EXPECT_EQ(log.count("Download file failed at index 0: "), 4);
    EXPECT_EQ(log.count("Retry downloading file: "), 3);
    EXPECT_EQ(text(next), "next");

    // A failure is no answer to later requests.
    EXPECT_FALSE(cache->deleteCache(url("broken"), "").value());
    // The server has used up its four failures, so a new download succeeds, which shows that the
    // failed future was not handed out again.
    EXPECT_EQ(text(cache->getFile(url("broken"), "", false).value().file), "broken");
}

TEST_F(DownloadCache, KeepsOneVersionOfEachFile) {
    LogCapture log;
    auto cache = makeCache(2);
    auto status = [&](const char* version) {
        return cache->checkCacheStatus(url("hero.hd.b"), version).value();
    };
    auto get = [&](const char* version, bool downloadOnly) {
        return text(cache->getFile(url("hero.hd.b"), version, downloadOnly).value().file);
    };
    // There is no cache folder yet, so there is nothing to clean.
    EXPECT_FALSE(cache->cleanUpUnusedCache({}, {}).value());
    EXPECT_EQ(status("3"), Unavailable);
    EXPECT_EQ(get("3", true), "hero.hd.3.b");
    // The version goes before the last ending, and the folder is the name up to its first dot.
    EXPECT_EQ(stored(), "hero hero/hero.hd.3.b");
    EXPECT_EQ(status("3"), Available);
    EXPECT_EQ(status("4"), OutDated);
    // A stored file that is only to be stored gives empty bytes; the next line gets its content
    // without a new download.
    EXPECT_EQ(get("3", true), "");
    EXPECT_EQ(get("3", false), "hero.hd.3.b");
    EXPECT_EQ(asked(), "hero.hd.3.b");

    // Files that come at the same time share a folder as well.
    auto other = cache->getFile(url("hero.x"), "", false).value().file;
    EXPECT_EQ(get("4", false), "hero.hd.4.b");
    EXPECT_EQ(text(other), "hero.x");
    EXPECT_EQ(log.count(), 0);
    // Each save empties the folder first, so the file that was saved last is the only one left.
    // Either may be last.
    EXPECT_TRUE(stored() == "hero hero/hero.hd.4.b" || stored() == "hero hero/hero.x") << stored();

    get("5", true);
    EXPECT_TRUE(cache->deleteCache(url("hero.hd.b"), "5").value());
    // The file is gone, yet the answer is not Unavailable, as it was before the first download.
    EXPECT_EQ(status("5"), OutDated);
    EXPECT_FALSE(cache->deleteCache(url("hero.hd.b"), "5").value());
    EXPECT_TRUE(log.has("Cache not found: path=" + url("hero.hd.b") + ", version=5"));

    text(cache->getFile(url("bat"), "1", true).value().file);
    // The list has bat in another folder, with an ending and another version, and still its folder
    // stays. The one of hero is removed.
    EXPECT_TRUE(cache->cleanUpUnusedCache({{"elsewhere/bat.png", "9"}}, {"*"}).value());
    EXPECT_EQ(stored(), "bat bat/bat.1");
}

TEST_F(DownloadCache, NoNameLeadsOutOfIt) {
    auto cache = makeCache(1);
    runtime::writeFile(folder.path / "Cache" / "bystander", "");
    // An empty name, the parent folder, a hidden name and a version with slashes: none may become
    // a path. They are refused before the server is asked.
    for (auto [file, version] : std::vector<std::pair<std::string, std::string>>{
             {"", ""}, {"..", ""}, {".hidden", "1"}, {"hero.b", "/../../../x"}}) {
        EXPECT_EQ(cache->checkCacheStatus(url(file), version).value(), Unavailable) << file;
        EXPECT_TRUE(
            text(cache->getFile(url(file), version, false).value().file).starts_with("failed: No name"));
        // A prefetch gives no future to look at, so the untouched folder and the empty list of
        // requests below must show that it did nothing.
        cache->prefetch(url(file), version);
    }
    runtime::Runtime::steps(20);
    EXPECT_EQ(stored(), "bystander");
    EXPECT_EQ(asked(), "");
}

TEST_F(DownloadCache, AFileThatCannotBeKeptIsGivenAllTheSame) {
    LogCapture log;
    auto cache = makeCache(1);
    // A file stands where the folder has to be, so saving must fail while the download itself
    // succeeds.
    runtime::writeFile(folder.path / "Cache", "in the way");
    EXPECT_EQ(text(cache->getFile(url("a"), "", false).value().file), "a");
    EXPECT_EQ(log.count("Cannot write"), 1);
    std::filesystem::remove(folder.path / "Cache");
    EXPECT_EQ(text(cache->getFile(url("a"), "", false).value().file), "a");
    // Nothing was kept the first time, so the second request had to go to the server again.
    EXPECT_EQ(asked(), "a a");
    EXPECT_EQ(stored(), "a a/a");
}

TEST_F(DownloadCache, OutlivesItsOwnerUntilAllHasCome) {
    auto cache = makeCache(1);
    auto first = cache->getFile(url("first"), "", false).value().file;
    auto second = cache->getFile(url("second"), "", false).value().file;
    // Watches the cache without keeping it alive. The unfinished downloads must do that, even for
    // the second file, which has not started yet; afterwards the cache must be gone.
    std::weak_ptr<PersistentCacheStorage> left = cache;
    cache = nullptr;
    EXPECT_EQ(text(first), "first");
    EXPECT_EQ(text(second), "second");
    EXPECT_TRUE(until([&] { return left.expired(); }));
}

// ---- scrambled files

TEST(EncryptionHelper, InvertsEveryBit) {
    // 0x5A inverted is 0xA5, and doing it twice gives the start again, so one function serves both
    // directions. The sizes include an empty file and lengths that are no multiple of a machine
    // word.
    for (std::size_t size : {0, 1, 3, 6, 65537}) {
        Bytes plain(size, 0x5A);
        EXPECT_EQ(EncryptionHelper::decrypt(plain), Bytes(size, 0xA5));
        EXPECT_EQ(EncryptionHelper::decrypt(EncryptionHelper::decrypt(plain)), plain);
    }
    // The numbers are an offset and a length: bytes 1 and 2 become 0xFE and 0xFD. In the next
    // check 3 + 2 goes past the four bytes and is refused.
    EXPECT_EQ(BitInvertCryptoTransform::TransformFinalBlock({0, 1, 2, 3}, 1, 2), (Bytes{0xFE, 0xFD}));
    EXPECT_THROW(BitInvertCryptoTransform::TransformFinalBlock({0, 1, 2, 3}, 3, 2),
                 ArgumentOutOfRangeException);
}

TEST_F(DownloadCache, ScrambledFilesStayScrambledOnTheDevice) {
    auto cache = makePtr<EncryptedPersistentCacheStorage>("Cache", 1, 0);
    // The server sends readable names, which the cache takes for scrambled text, so the expected
    // result is the name with its bits inverted.
    auto plain = [](std::string text) { return EncryptionHelper::decrypt(Bytes(text.begin(), text.end())); };
    auto get = [&](const char* file, bool downloadOnly) {
        return ended(cache->getFile(url(file), "", downloadOnly).value().file).value();
    };
    EXPECT_EQ(get("a", false), plain("a"));
    // The second time it comes from the device, and must be inverted just the same.
    EXPECT_EQ(get("a", false), plain("a"));
    // A file that is only to be stored is given as it came, not inverted.
    EXPECT_EQ(get("b", true), Bytes{'b'});
    EXPECT_EQ(runtime::readFile(folder.path / "Cache/a/a"), "a");
    EXPECT_EQ(asked(), "a b");

    EncryptedWebStorage storage(url("deep"));
    // The version goes before the ending here as well, so the server is asked for "deep/c.7.b".
    EXPECT_EQ(ended(storage.getContent("c.b", "7")).value(), plain("deep/c.7.b"));
    LogCapture log;
    fail("deep/c", 1);
    EXPECT_TRUE(ended(storage.getContent("c", "")).isFailure());
}

TEST(FileMultipleLoadException, TellsAllCauses) {
    FileMultipleLoadException error("M",
                                    {runtime::makeError(Exception("A")), runtime::makeError(Exception("B"))});
    EXPECT_EQ(error.message(), "M\nRethrown by:\nA\nB");
}

// ---- a process that is killed

// Another process fetches a file. It may write no more than a part of it, and is killed at that very byte.
TEST(KilledDownloadCache, NeverServesHalfAFile) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");  // the other process starts anew and comes here too
    // The last argument keeps a value that is already set. The other process inherits the variable
    // and so uses the same folder, although its own process number differs.
    setenv("KILLED_CACHE", (testing::TempDir() + "killed" + std::to_string(getpid())).c_str(), false);
    const std::filesystem::path folder = getenv("KILLED_CACHE");
    runtime::setDataFolder(folder);
    const std::string body(200'000, 'x');
    LocalServer server([&](const std::string&) { return LocalServer::answer(body); });
    auto cache = makePtr<PersistentCacheStorage>("Cache", 1, 0);
    auto fetch = [&](const char* version) {
        auto file = cache->getFile(server.address("/hero"), version, false).value();
        while (!file.file.isCompleted()) runtime::Runtime::step();
        EXPECT_EQ(file.file.value().size(), body.size());
        return file.status;
    };
    // Both limits are below the 200,000 bytes of the body, so the write is cut off early in one
    // round and late in the other.
    for (rlim_t bytes : {4'096, 150'000}) {
        auto fetchInPart = [&] {
            rlimit limit{bytes, bytes};
            // Writing past this limit raises SIGXFSZ, which ends the process on the spot, with no
            // chance to tidy up.
            setrlimit(RLIMIT_FSIZE, &limit);
            fetch("2");
        };
        fetch("1");
        EXPECT_EXIT(fetchInPart(), testing::KilledBySignal(SIGXFSZ), "");
        // The half-written version 2 must not count as stored: it is fetched anew, with its full
        // size checked in fetch, and only then is it Available.
        EXPECT_EQ(fetch("2"), OutDated);
        EXPECT_EQ(fetch("2"), Available);
    }
    std::filesystem::remove_all(folder);
}

TEST_F(DownloadCache, AHandlerThatThrowsStopsNoOtherDownload) {
    LogCapture log;
    auto cache = makeCache(2);
    auto ask = [&](const char* file) { return cache->getFile(url(file), "", false).value().file; };
    auto first = ask("a.1"), second = ask("a.2");  // they share a folder
    // Set before a frame runs, so both are called when the downloads complete. What they throw is
    // logged, and the slots and the shared folder must still be free for "c" afterwards.
    for (auto& file : {first, second}) file.onSuccess([](auto&) { throw Exception("a faulty handler"); });
    EXPECT_EQ(text(first), "a.1");
    EXPECT_EQ(text(second), "a.2");
    EXPECT_EQ(text(ask("c")), "c");
    EXPECT_EQ(log.count("a faulty handler"), 2);
}

TEST_F(DownloadCache, SavesIntoDifferentFoldersDoNotWaitForEachOther) {
    const std::set<std::string> names{"a", "b", "c", "d", "e", "f", "g", "h"};
    auto cache = makeCache(8);
    hold(names);
    std::map<std::string, Future<Bytes>> files;
    for (auto& name : names) {
        // Puts an old file into each folder; its disappearance marks the beginning of a save.
        folder.write("Cache/" + name + "/old", "");
        files[name] = cache->getFile(url(name), "", true).value().file;
    }
    // Eight one-letter names and seven spaces: all are at the server before any is answered, so
    // their saves can overlap.
    EXPECT_TRUE(until([&] { return asked().size() == 15; }));
    letGo();

    // A save begins by emptying its folder.
    auto isBeingSaved = [&](auto& name) {
        return !exists(folder.path / "Cache" / name / "old") && !files[name].isCompleted();
    };
    std::ptrdiff_t mostAtOnce = 0;
    until([&] {
        // Remembers the largest number of saves seen running together. If they waited for each
        // other, it would never pass 1.
        mostAtOnce = std::max(mostAtOnce, std::ranges::count_if(names, isBeingSaved));
        std::this_thread::sleep_for(std::chrono::milliseconds(100));  // several answers come in one frame
        return std::ranges::all_of(names, [&](auto& name) { return files[name].isCompleted(); });
    });
    EXPECT_GT(mostAtOnce, 1);
}

TEST_F(DownloadCache, KeepsOnlyAWholeAnswerWithTheFile) {
    LogCapture log;
    auto cache = makeCache(1);
    // One answer breaks off inside its headers; the others are complete but have a status other
    // than 200. Even the redirect's "page" must not be taken for the file.
    for (std::string answer :
         {std::string("HTTP/1.1 200 OK\r\nContent-Le"), LocalServer::answer("", "204 No Content"),
          LocalServer::answer("", "304 Not Modified"), LocalServer::answer("page", "302 Found")}) {
        LocalServer odd([&](const std::string&) { return answer; });
        auto address = odd.address("/file");
        EXPECT_TRUE(text(cache->getFile(address, "", false).value().file).starts_with("failed: ")) << answer;
        // The failure must leave nothing behind that a later request could be served from.
        EXPECT_EQ(cache->checkCacheStatus(address, "").value(), Unavailable);
    }
}
