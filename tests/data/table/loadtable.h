#pragma once
// Fills a table with rows written as JSON, by way of its binary form, as the game does:
//
//   loadTable<GearLevelInfo>(R"([{"level": 1, "costGold": 100}, {"level": 2, "costGold": 250}])");
//
// The rows are there until the test ends.
#include <gtest/gtest.h>

#include <memory>

#include "data/table/compiler/tablecompiler.h"

namespace Tavik {

// Puts the table back to where it was when the game started.
template <class TValue> void resetTable() {
    auto* table = &TValue::manager();
    std::destroy_at(table);
    std::construct_at(table);
}

class TablesOfTest : public testing::EmptyTestEventListener {
public:
    static void resetAtEnd(void (*reset)()) {
        static auto* const tables = new TablesOfTest;
        tables->_resets.push_back(reset);
    }

private:
    TablesOfTest() { testing::UnitTest::GetInstance()->listeners().Append(this); }
    void OnTestEnd(const testing::TestInfo&) override {
        for (auto reset : std::exchange(_resets, {})) reset();
    }
    std::vector<void (*)()> _resets;
};

inline void loadRows(const ConfigDataManager& table, std::string_view json) {
    TableFaults faults;
    auto rows = compileTable(table, json, faults);
    if (!faults.empty()) throw FormatException(faults[0]);
    ByteConfigInfoSource source([&](auto&, auto&) { return futures::success(rows); },
                                makePtr<BinaryRecordSerializer>());
    table.loadConfig(source, makePtr<GetByteConfigInfoParam>(table.dataPrefix, table.dataPrefix)).value();
}

template <class TValue> void loadTable(std::string_view json) {
    resetTable<TValue>();
    TablesOfTest::resetAtEnd(resetTable<TValue>);
    loadRows(table<TValue>(), json);
}

}
