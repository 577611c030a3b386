#pragma once
// Turns tables as designers write them into the files that the game loads, and back.
//
// assets/tables/Gear/GearLevelInfo.json is a list with an object for each row. Names stand for enumerations,
// fields that are 0 or empty may be left out, and // comments are allowed:
//
//   [
//     {"level": 1, "costGold": 100},
//     {"level": 2, "costGold": 250, "costBlueprints": 3}  // the first one that needs blueprints
//   ]
//
// Rows that grow by a rule are written as one: {"level": "1 .. 100", "costGold": "100 +50"}; see ladders.h.
// A row with `extraData` holds its entries directly: {"key": "ui_ok", "value_en": "OK", "value_de": "Gut"}.
#include "data/table/configdataloader.h"

namespace Tavik {

// What is wrong, one text each: the table, the row, the field and why.
using TableFaults = List<std::string>;

// The file of one table. Goes on after a fault, so that one run tells all of them.
Bytes compileTable(const ConfigDataManager& table, std::string_view json, TableFaults& faults);
// Throws what the serializer throws.
std::string tableAsJson(const ConfigDataManager& table, std::span<const std::uint8_t> bytes);

// Compiles the folder `source` into ConfigData and SystemConfigData below `target`. The tables are loaded as
// in the game and go through all checks first; with a fault nothing is written. A missing file is an empty
// table.
TableFaults compileTables(const std::string& source, const std::string& target,
                          const List<ConfigDataManager>& gameTables,
                          const List<ConfigDataManager>& systemTables);

}
