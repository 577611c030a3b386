/*
 * Compiles JSON tables to bytes and writes them only when the whole set has no faults.
 * compileTables turns each file into bytes in memory, looks for files that belong to no table,
 * loads the bytes back, runs the checks on them and writes last. One list of faults goes through
 * these steps, and loading and writing wait for it to be empty. tableAsJson goes the other way,
 * from bytes to text.
 */
#include "data/table/compiler/tablecompiler.h"

#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>

#include "data/table/compiler/kin.h"
#include "data/table/compiler/ladders.h"
#include "data/table/compiler/tablechecks.h"

namespace Tavik {

using runtime::Json;
using runtime::Type;

namespace {

namespace fs = std::filesystem;

constexpr const char* EXTRA_DATA = "extraData";

// Moves what the row type does not know into the map that is there for it.
Json gatherExtraData(const Type& row, Json json) {
    // A row that writes "extraData" itself is left alone, as is one whose type has no such map.
    // Otherwise, with "bonus" unknown, {"id": 1, "bonus": 2} becomes {"id": 1, "extraData":
    // {"bonus": 2}}.
    if (!row.find(EXTRA_DATA) || json.contains(EXTRA_DATA)) return json;
    Json known = Json::object(), extra = Json::object();
    for (auto& [name, value] : json.items()) (row.find(name) ? known : extra)[name] = value;
    known[EXTRA_DATA] = extra;
    return known;
}

Json spreadExtraData(Json json) {
    auto extra = json.find(EXTRA_DATA);
    if (extra == json.end()) return json;
    // A copy, since the erase below destroys what the iterator points to.
    Json entries = *extra;
    json.erase(extra);
    json.update(entries);
    return json;
}

// The row as its designer finds it: by the first value written in it.
std::string placeOf(const ConfigDataManager& table, const Json& row, std::size_t index) {
    // A row that begins with "stage_7" is named by that text. One that begins with a list or an
    // object gets its index, counted after ladders and kin are written out.
    bool isNamed = row.is_object() && !row.empty() && row.front().is_primitive();
    return formatText("{0}[{1}]", table.dataPrefix, isNamed ? row.front().dump() : std::to_string(index));
}

// Of a field that is written twice the parser keeps the last one, without a word.
void findDoubledFields(std::string_view text, const std::string& table, TableFaults& faults) {
    using Event = Json::parse_event_t;
    List<std::set<std::string>> open;  // the fields of each object that has begun
    int row = 0;
    auto look = [&](int depth, Event event, Json& parsed) {
        if (event == Event::object_start) open.emplace_back();
        // Objects at depth 1 lie directly in the list, so rows count from 1 as they stand in the
        // file, before ladders add any.
        if (event == Event::object_start && depth == 1) ++row;
        if (event == Event::key && !open.back().insert(parsed.get<std::string>()).second)
            faults.push_back(formatText("{0}, row {1}: {2} stands twice", table, row, parsed.dump()));
        if (event == Event::object_end) open.pop_back();
        return event != Event::object_end;  // nothing needs to be kept
    };
    std::ignore = Json::parse(text, look, true, /*ignore_comments=*/true);
}

// Runs a step that may find a fault, so that the next one can follow.
void attempt(TableFaults& faults, const std::function<void()>& step) {
    try {
        step();
    } catch (const Exception& e) {
        faults.push_back(e.message());
    }
}

std::string readFile(const fs::path& path) {
    std::ifstream stream(path, std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(stream), {});
}

void writeFile(const fs::path& path, const Bytes& bytes) {
    fs::create_directories(path.parent_path());
    std::ofstream stream(path, std::ios::binary);
    stream.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    // A buffered write may fail only at the flush. A file that could not be opened is noticed here
    // too.
    if (!stream.flush()) throw Exception("Cannot write " + path.string());
}

}

Bytes compileTable(const ConfigDataManager& table, std::string_view text, TableFaults& faults) {
    auto& listType = runtime::pointersTo(*table.rowType);
    auto rows = listType.create();
    OrderedMap<std::string, std::string> places;  // by key

    auto compileRow = [&](const Json& json, std::size_t index) {
        auto place = placeOf(table, json, index);
        if (!json.is_object()) throw FormatException(place + ": an object expected");
        // The list holds pointers. Resizing one to 1 makes the record it points to, and `row` is
        // the memory that readJson then fills.
        void* pointer = listType.item(rows.get(), index);
        listType.element->resize(pointer, 1);
        void* row = listType.element->item(pointer, 0);
        runtime::readJson(*table.rowType, row, gatherExtraData(*table.rowType, json), place);

        auto key = table.keyText(row);
        if (key.empty()) throw FormatException(place + ": the row has no key");
        if (auto* other = places.find(key)) throw FormatException(place + ": has the key of " + *other);
        places.add(key, place);
    };
    attempt(faults, [&] {
        auto json = runtime::parseJson(text, table.dataPrefix + ".json");
        if (!json.is_array()) throw FormatException(table.dataPrefix + ": a list of rows expected");
        findDoubledFields(text, table.dataPrefix, faults);
        // Ladders go before kin, so that rules in "like", "with" and "times" have their values by
        // then: "times": {"hp": "{1 *1.5}"} over three rows gives the factors 1, 1.5 and 2.25. A
        // fault in either step ends this table, as there are no complete rows to go on with.
        json = writeOutLadders(listType, json, table.dataPrefix);
        json = writeOutKin(listType, json, table.dataPrefix);
        listType.resize(rows.get(), json.size());
        // Each row has its own attempt, so one bad row does not hide the faults of those after it.
        for (std::size_t i = 0; i < json.size(); ++i) attempt(faults, [&] { compileRow(json[i], i); });
    });
    // `faults` may also come from tables compiled before this one. The bytes are then empty too,
    // and compileTables writes nothing.
    return faults.empty() ? BinaryRecordSerializer().write(listType, rows.get()) : Bytes();
}

std::string tableAsJson(const ConfigDataManager& table, std::span<const std::uint8_t> bytes) {
    auto& listType = runtime::pointersTo(*table.rowType);
    auto rows = listType.create();
    BinaryRecordSerializer().read(listType, rows.get(), bytes);

    auto json = runtime::writeJson(listType, rows.get(), listType.create().get());
    std::string text;
    // Each row goes on a line of its own, with its extra data back among the other fields. An
    // empty table gives just the brackets.
    for (auto& row : json) text += (text.empty() ? "\n  " : ",\n  ") + spreadExtraData(row).dump();
    return "[" + text + "\n]\n";
}

static void findStrayFiles(const fs::path& source, const OrderedMap<std::string, Bytes>& files,
                           TableFaults& faults) {
    if (!fs::exists(source)) return faults.push_back(source.string() + ": no such folder");
    for (auto& entry : fs::recursive_directory_iterator(source)) {
        // Dungeon/StageInfo.json is looked up as "ConfigData/Dungeon/StageInfo.bytes". A table
        // without a file compiles as an empty list, so a misspelt file name would otherwise go
        // unnoticed.
        auto name = fs::relative(entry.path(), source).replace_extension("bytes").string();
        bool isTable = files.contains("ConfigData/" + name) || files.contains("SystemConfigData/" + name);
        if (entry.path().extension() == ".json" && !isTable)
            faults.push_back(entry.path().string() + ": no table has this name");
    }
}

// Loads the compiled files as the game does, then runs the checks that need all of them.
static void loadAndCheck(const OrderedMap<std::string, Bytes>& files, ConfigDataLoader loader,
                         TableFaults& faults) {
    auto folder = [&](const std::string& root) {
        // Holds `files` by reference, so the sources must not be read from after it is gone.
        auto storage = [&files, root](const std::string& path, const std::string&) {
            return futures::success(files.get(root + "/" + path));
        };
        return makePtr<ByteConfigInfoSource>(storage, makePtr<BinaryRecordSerializer>());
    };
    OrderedMap<ConfigDataType, Ptr<IConfigInfoSource>> sources;
    sources.add(ConfigDataType::Byte, folder("ConfigData"));
    for (auto& load :
         {loader.loadSystemConfigInfo(folder("SystemConfigData")), loader.loadConfigInfo(sources)})
        if (load.isFailure()) faults.push_back("The tables do not load: " + toText(load.exception()));
    // The checks look into the loaded tables; after a failed load they would complain of rows that
    // are merely not loaded.
    if (!faults.empty()) return;

    TableReport report;
    for (auto check : tableChecks()) check(report);
    // `faults` is empty at this point, so replacing it loses nothing.
    faults = std::move(report.faults);
}

TableFaults compileTables(const std::string& source, const std::string& target,
                          const List<ConfigDataManager>& gameTables,
                          const List<ConfigDataManager>& systemTables) {
    TableFaults faults;
    OrderedMap<std::string, Bytes> files;
    auto compile = [&](const List<ConfigDataManager>& tables, const std::string& folder) {
        for (auto& table : tables) {
            auto file = fs::path(source) / (table.dataPrefix + ".json");
            auto text = fs::exists(file) ? readFile(file) : "[]";
            files.add(folder + "/" + table.byteFileName(), compileTable(table, text, faults));
        }
    };
    compile(gameTables, "ConfigData");
    compile(systemTables, "SystemConfigData");
    // Needs the file names of both sets of tables, so it follows both calls.
    findStrayFiles(source, files, faults);
    if (faults.empty()) loadAndCheck(files, ConfigDataLoader(gameTables, systemTables), faults);
    if (faults.empty())
        for (auto [path, bytes] : files) writeFile(fs::path(target) / path, bytes);
    return faults;
}

}
