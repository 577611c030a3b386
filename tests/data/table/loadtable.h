#pragma once
// Fills a table with rows written as JSON, by way of its binary form, as the game does:
//
//   loadTable<GearLevelInfo>(R"([{"level": 1, "costGold": 100}, {"level": 2, "costGold": 250}])");
//
// Rows of an earlier test are gone then.
#include <memory>
#include <nlohmann/json.hpp>

#include "basics/json.h"
#include "data/table/byteconfiginfosource.h"
#include "data/table/infomanager.h"

namespace Tavik {

// Puts the table back to where it was when the game started.
template <class TValue> void resetTable() {
    auto* table = &TValue::manager();
    std::destroy_at(table);
    std::construct_at(table);
}

template <class TValue> void loadTable(std::string_view json) {
    using Rows = List<Ptr<TValue>>;
    std::string file(TValue::DATA_PREFIX);
    auto rows = runtime::fromJson<Rows>(runtime::parseJson(json, file), file);

    auto serializer = makePtr<BinaryRecordSerializer>();
    auto storage = [&](auto&, auto&) { return futures::success(serializer->serialize(rows)); };
    ByteConfigInfoSource source(storage, serializer);
    resetTable<TValue>();
    TValue::manager().loadConfig(source, makePtr<GetByteConfigInfoParam>(file, file)).value();
}

}
