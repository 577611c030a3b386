/*
 * Starts the loads of a whole set of tables and joins their results into one future. The game set
 * and the system set both go through TableSet::load; the two public loads only choose the source
 * and the file name for each table. Entries in gameDataVersionItems must be there before
 * loadConfigInfo, which reads them while it starts the loads.
 */
#include "data/table/configdataloader.h"

#include <algorithm>
#include <filesystem>

namespace Tavik {

ConfigDataLoader& ConfigDataLoader::instance() {
    static auto* const loader = new ConfigDataLoader(gameTables(), systemTables());
    return *loader;
}

ConfigDataLoader::ConfigDataLoader(List<ConfigDataManager> gameTables, List<ConfigDataManager> systemTables)
    : _game{std::move(gameTables)}, _system{std::move(systemTables)} {}

Future<bool> ConfigDataLoader::TableSet::load(
    const std::function<Future<bool>(const ConfigDataManager&)>& loadTable) {
    // The flag is set before the first load starts. A later call gets the same future, and the
    // sources it brings are not used.
    if (std::exchange(isStarted, true)) return loading.future();
    if (tables.empty()) {
        loading.resolve(false);
        return loading.future();
    }
    std::vector<Future<bool>> loads;
    for (auto& table : tables) loads.push_back(loadTable(table));
    loading.completeWith(futures::reduce(loads, [](const List<bool>& results) {
        return std::find(results.begin(), results.end(), false) == results.end();
    }));
    return loading.future();
}

Future<bool> ConfigDataLoader::loadSystemConfigInfo(const Ptr<ByteConfigInfoSource>& source) {
    return _system.load([&](const ConfigDataManager& table) {
        return table.loadConfig(*source,
                                makePtr<GetByteConfigInfoParam>(table.dataPrefix, table.byteFileName()));
    });
}

Future<bool> ConfigDataLoader::loadConfigInfo(
    const OrderedMap<ConfigDataType, Ptr<IConfigInfoSource>>& sources) {
    return _game.load([&](const ConfigDataManager& table) {
        auto* source = sources.find(table.type);
        // The failure goes into the future instead of being thrown: a throw would leave the loop
        // with the set marked as started and its promise never completed.
        if (!source)
            return futures::failure<bool>(makeError(KeyNotFoundException(
                "Config info source for config data type not found: " + toText(table.type))));
        if (table.type == ConfigDataType::WebRequest)
            return table.loadConfig(**source, makePtr<GetConfigInfoParam>(table.dataPrefix));

        auto* newer = gameDataVersionItems.find(table.dataPrefix);
        return table.loadConfig(**source, makePtr<GetByteConfigInfoParam>(
                                              table.dataPrefix, newer ? *newer : table.byteFileName()));
    });
}

static std::string besideProgram(const char* folder) {
    // The link gives the program's own path, so the working directory does not matter:
    // /opt/game/server becomes /opt/game/ConfigData.
    return std::filesystem::read_symlink("/proc/self/exe").replace_filename(folder).string();
}
std::string ByteConfigDataHelper::defaultByteRoot() { return besideProgram("ConfigData"); }
std::string ByteConfigDataHelper::defaultSystemByteRoot() { return besideProgram("SystemConfigData"); }

}
