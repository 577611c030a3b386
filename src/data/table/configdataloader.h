#pragma once
// Knows every table of the game and loads them: first the system texts, then all the others at once.
#include "data/table/infomanager.h"
#include "data/table/sources/byteconfiginfosource.h"

namespace Tavik {

NAMED_ENUM(ConfigDataType, std::uint8_t, Byte, WebRequest);

// One registered table, as those see it who load, compile or check all of them.
struct ConfigDataManager {
    std::string dataPrefix;
    const runtime::Type* rowType;
    std::string (*keyText)(const void* row);
    Future<bool> (*loadConfig)(IConfigInfoSource& source, const Ptr<GetConfigInfoParam>& param);
    ConfigDataType type = ConfigDataType::Byte;

    std::string byteFileName() const { return dataPrefix + ".bytes"; }
};
template <class TValue> ConfigDataManager table() {
    return {std::string(TValue::DATA_PREFIX), &runtime::typeOf<TValue>(),
            [](const void* row) { return toText(static_cast<const TValue*>(row)->_key()); },
            [](IConfigInfoSource& source, const Ptr<GetConfigInfoParam>& param) {
                return TValue::manager().loadConfig(source, param);
            }};
}

// All tables: the loader, the compiler and the checks go through these lists.
List<ConfigDataManager> gameTables();
List<ConfigDataManager> systemTables();
// Those of one folder, in a file of their own: data/battle/battletables.cpp.
List<ConfigDataManager> battleTables();
List<ConfigDataManager> rewardTables();
List<ConfigDataManager> rosterTables();

class ConfigDataLoader {
public:
    static ConfigDataLoader& instance();
    ConfigDataLoader(List<ConfigDataManager> gameTables, List<ConfigDataManager> systemTables);

    // Each of these loads once; later calls give the future of the first. It is true when all rows are in,
    // and fails with the first table that does, while the others still arrive.
    Future<bool> loadSystemConfigInfo(const Ptr<ByteConfigInfoSource>& source);
    Future<bool> loadConfigInfo(const OrderedMap<ConfigDataType, Ptr<IConfigInfoSource>>& sources);

    // File names that replace the usual ones, by data prefix; none unless a version list brings some.
    OrderedMap<std::string, std::string> gameDataVersionItems;

private:
    // The tables that are loaded together.
    struct TableSet {
        List<ConfigDataManager> tables;
        Promise<bool> loading = {};
        bool isStarted = false;

        Future<bool> load(const std::function<Future<bool>(const ConfigDataManager&)>& loadTable);
    };

    TableSet _game, _system;
};

// Where the files of the two sets lie: beside the program.
struct ByteConfigDataHelper {
    static std::string defaultByteRoot();
    static std::string defaultSystemByteRoot();
};

}
