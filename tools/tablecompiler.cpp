// Compiles the game's tables, or shows a compiled one:
//
//   tablecompiler assets/tables build/debug
//   tablecompiler build/debug/ConfigData/Gear/GearInfo.bytes
#include <cstdio>
#include <fstream>

#include "basics/log.h"
#include "data/table/compiler/tablecompiler.h"

using namespace Tavik;

// A build hears of faults only, not of each table that is loaded and empty.
static void keepQuiet() {
    auto tell = [](const runtime::LogMessage& message) {
        std::fprintf(stderr, "%s\n", runtime::toText(message).c_str());
    };
    // The first of the four loggers drops its messages; the other three write to stderr.
    runtime::LogUtil::setLoggers([](auto&) {}, tell, tell, tell);
}

// Prints each fault on a line of its own and turns them into the exit code, so that a build stops
// at a single one.
static int compile(const std::string& source, const std::string& target) {
    keepQuiet();
    auto faults = compileTables(source, target, gameTables(), systemTables());
    for (auto& fault : faults) std::fprintf(stderr, "%s\n", fault.c_str());
    return faults.empty() ? 0 : 1;
}

static int show(const std::string& file) {
    auto tables = gameTables();
    // Both kinds of tables are searched, just as both are compiled.
    for (auto& table : systemTables()) tables.push_back(table);
    for (auto& table : tables) {
        // The slash in front makes the name match from its start: a table file Info.bytes is not
        // taken for GearInfo.bytes. A path therefore needs a folder, even if it is only "./".
        if (!file.ends_with("/" + table.byteFileName())) continue;
        std::ifstream stream(file, std::ios::binary);
        Bytes bytes((std::istreambuf_iterator<char>(stream)), {});
        std::fputs(tableAsJson(table, bytes).c_str(), stdout);
        return 0;
    }
    std::fprintf(stderr, "%s: no table has this name\n", file.c_str());
    return 1;
}

int main(int count, char** arguments) {
    try {
        if (count == 3) return compile(arguments[1], arguments[2]);
        if (count == 2) return show(arguments[1]);
        std::fputs("usage: tablecompiler SOURCE_FOLDER TARGET_FOLDER | COMPILED_FILE\n", stderr);
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
    }
    // Reached after a wrong call and after an exception alike.
    return 1;
}
