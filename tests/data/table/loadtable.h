#pragma once
// Fills a table with rows written as JSON, by way of its binary form, as the game does:
//
//   loadTable<GearLevelInfo>(R"([{"level": 1, "costGold": 100}, {"level": 2, "costGold": 250}])");
//
// Rows of an earlier test are gone then.
#include <memory>
#include <nlohmann/json.hpp>

#include "basics/json.h"
#include "data/table/binaryrecordserializer.h"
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

    BinaryRecordSerializer serializer;
    typename std::remove_cvref_t<decltype(TValue::manager())>::Infos infos;
    for (auto& row : serializer.deserialize<Rows>(serializer.serialize(rows))) infos.add(row->key(), row);
    resetTable<TValue>();
    TValue::manager().finishLoading(std::move(infos));
}

}
