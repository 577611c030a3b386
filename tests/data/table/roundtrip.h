#pragma once
// Takes one row of each table from JSON to its file and back; nothing may change. The rows are members of one
// object, named after their tables. Write every member of every record, in the order in which files hold
// them, with a value other than 0.
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "basics/json.h"
#include "data/table/compiler/tablecompiler.h"

namespace Tavik {

inline ConfigDataManager tableOf(std::string_view dataPrefix) {
    for (auto& table : gameTables())
        if (table.dataPrefix == dataPrefix) return table;
    throw KeyNotFoundException(std::string(dataPrefix));
}

inline Bytes compileRows(std::string_view dataPrefix, const std::string& json) {
    TableFaults faults;
    auto bytes = compileTable(tableOf(dataPrefix), json, faults);
    EXPECT_EQ(faults, TableFaults());
    return bytes;
}

inline void expectRoundTrip(std::string_view rows) {
    auto all = runtime::parseJson(rows, "rows");
    for (auto& [dataPrefix, row] : all.items()) {
        auto bytes = compileRows(dataPrefix, "[" + row.dump() + "]");
        EXPECT_EQ(runtime::parseJson(tableAsJson(tableOf(dataPrefix), bytes), dataPrefix)[0].dump(),
                  row.dump());
    }
}

}
