// The game's real tables, as designers write them in assets/tables.
#include <gtest/gtest.h>

#include <ctime>
#include <filesystem>
#include <fstream>
#include <thread>

#include "data/table/compiler/tablecompiler.h"
#include "data/table/configdataloader.h"
#include "platform/assets/storage.h"
#include "runtime/runtime.h"
#include "support/gameassets.h"
#include "support/testfolder.h"

namespace Tavik {

namespace {

const std::string SOURCE = gameAssets() + "/tables";

// A file that cannot be opened gives an empty text, so a missing table shows up when the text is
// compiled.
std::string written(const ConfigDataManager& table) {
    std::ifstream stream(SOURCE + "/" + table.dataPrefix + ".json");
    return std::string(std::istreambuf_iterator<char>(stream), {});
}

List<ConfigDataManager> allTables() {
    auto tables = gameTables();
    for (auto& table : systemTables()) tables.push_back(table);
    return tables;
}

// A folder with the compiled files, but no table is loaded.
struct CompiledTables {
    CompiledTables() {
        for (auto& [tables, root] :
             {std::pair(gameTables(), "/ConfigData/"), {systemTables(), "/SystemConfigData/"}})
            for (auto& table : tables) {
                TableFaults faults;
                auto bytes = compileTable(table, written(table), faults);
                // The roots have to agree with the folders that load() reads from.
                std::filesystem::path file = folder + root + table.byteFileName();
                // A file stream does not create folders, so they must exist before it is opened.
                std::filesystem::create_directories(file.parent_path());
                std::ofstream(file, std::ios::binary)
                    .write(reinterpret_cast<const char*>(bytes.data()), bytes.size());
            }
    }
    ~CompiledTables() { std::filesystem::remove_all(folder); }
    // The process number keeps test processes that run at the same time out of each other's files.
    const std::string folder = testing::TempDir() + "gametables" + std::to_string(getpid());
};

// Tells whether all tables have arrived, and how long the processor was busy with them.
int load(const std::string& folder) {
    auto source = [&](const std::string& root) {
        return makePtr<ByteConfigInfoSource>(makePtr<WebStorage>(folder + root),
                                             makePtr<BinaryRecordSerializer>());
    };
    // Counts processor time rather than time on the wall, so the naps in the loop below add next
    // to nothing.
    auto begin = std::clock();
    ConfigDataLoader loader(gameTables(), systemTables());
    auto system = loader.loadSystemConfigInfo(source("/SystemConfigData"));
    OrderedMap<ConfigDataType, Ptr<IConfigInfoSource>> sources;
    sources.add(ConfigDataType::Byte, source("/ConfigData"));
    auto game = loader.loadConfigInfo(sources);
    // Loading goes on while the runtime steps. The loop gives up after 20000 turns of at least 1
    // ms, some 20 seconds, so a load that never ends still fails the test.
    for (int i = 0; i < 20000 && !(system.isCompleted() && game.isCompleted()); ++i) {
        runtime::Runtime::step();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    bool isLoaded = system.isSuccess() && game.isSuccess();
    // Written to stderr because that is where EXPECT_EXIT looks for its pattern.
    std::fprintf(stderr, "loaded: %d, in %d ms\n", isLoaded,
                 int((std::clock() - begin) * 1000 / CLOCKS_PER_SEC));
    return isLoaded ? 0 : 1;
}

// The number of faults becomes the exit code of the child process, so 0 means that the tables have
// none. The faults themselves are printed to stderr.
int check() {
    TestFolder compiled;
    auto faults = compileTables(SOURCE, compiled.path, gameTables(), systemTables());
    for (auto& fault : faults) std::fprintf(stderr, "%s\n", fault.c_str());
    return int(faults.size());
}

// Loaded tables would stay for the tests that follow, so these two run in processes of their own.
struct GameTablesDeathTest : testing::Test {
    // In this style the child starts the test program afresh instead of going on from a copy of
    // the parent, so it takes over no threads or loaded tables.
    GameTablesDeathTest() { GTEST_FLAG_SET(death_test_style, "threadsafe"); }
};

}

TEST_F(GameTablesDeathTest, PassEveryCheck) {
    EXPECT_EXIT(std::exit(check()), testing::ExitedWithCode(0), "");
}

// About 20 ms in the game as it is played; the sanitizers take several times as long.
TEST_F(GameTablesDeathTest, LoadInNoTime) {
    // std::exit does not destroy locals, so the folder is removed by hand before it. The pattern
    // allows up to 499 ms and wants loaded: 1, so a slow load fails as well as a broken one.
    EXPECT_EXIT(
        {
            CompiledTables compiled;
            auto result = load(compiled.folder);
            std::filesystem::remove_all(compiled.folder);
            std::exit(result);
        },
        testing::ExitedWithCode(0), "loaded: 1, in [1-4]?[0-9]?[0-9] ms");
}

TEST(GameTables, ComeBackAsTheyWereWritten) {
    auto tables = allTables();
    // Has to be changed along with the lists of tables; it notices a table that was added or
    // dropped by mistake.
    EXPECT_EQ(tables.size(), 39u);
    for (auto& table : tables) {
        TableFaults faults;
        auto bytes = compileTable(table, written(table), faults);
        auto shown = tableAsJson(table, bytes);
        // Compares compiled bytes, not texts, since layout may differ from what the designers
        // wrote. Both compilations report into the same faults, so neither may find one.
        EXPECT_EQ(compileTable(table, shown, faults), bytes) << table.dataPrefix;
        EXPECT_EQ(faults, TableFaults());
    }
}

}
