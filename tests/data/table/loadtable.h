#pragma once
// Fills a table with rows written as JSON, by way of its binary form, as the game does:
//
//   loadTable<GearLevelInfo>(R"([{"level": 1, "costGold": 100}, {"level": 2, "costGold": 250}])");
//
// The rows are there until the test ends.
#include <gtest/gtest.h>

#include <memory>
#include <nlohmann/json.hpp>

#include "basics/json.h"
#include "data/table/byteconfiginfosource.h"
#include "data/table/infomanager.h"

namespace Tavik {

// The row with members added or replaced.
inline std::string changed(const char* row, const char* changes) {
    auto json = runtime::parseJson(row, "row");
    json.update(runtime::parseJson(changes, "changes"));
    return json.dump();
}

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

template <class TValue> void loadTable(std::string_view json) {
    using Rows = List<Ptr<TValue>>;
    std::string file(TValue::DATA_PREFIX);
    auto rows = runtime::fromJson<Rows>(runtime::parseJson(json, file), file);

    auto serializer = makePtr<BinaryRecordSerializer>();
    auto storage = [&](auto&, auto&) { return futures::success(serializer->serialize(rows)); };
    ByteConfigInfoSource source(storage, serializer);
    resetTable<TValue>();
    TablesOfTest::resetAtEnd(resetTable<TValue>);
    TValue::manager().loadConfig(source, makePtr<GetByteConfigInfoParam>(file, file)).value();
}

}
