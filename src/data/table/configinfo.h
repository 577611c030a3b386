#pragma once
// Game tables: every number of the game that a designer can tune. A table is one record type with one file:
// assets/tables/Gear/GearCostInfo.json, which the build compiles into ConfigData/Gear/GearCostInfo.bytes.
//
// How to add a table:
//
//   struct GearCostInfo : ConfigInfo<int, GearCostInfo> {        // 1. the type of its key, and itself
//       static constexpr std::string_view DATA_PREFIX = "Gear/GearCostInfo";
//       int level = 0, gold = 0;                                 // 2. members start at 0 or empty, always
//       int _key() const { return level; }                       // 3. the key; unique in the table
//       void fields(FieldList& f) { f("level", level)("gold", gold); }
//   };                                                           // 4. fields: the file's order; only append
//
// 5. Add it to its folder's list: rostertables.cpp. 6. Read it: GearCostInfo::manager().get(7)->gold. Its
// header includes infomanager.h, so that whoever includes it can do that.
//
// A member is a number, bool, enumeration (its underlying type is its width in the file), std::string,
// NullableString, LocalizationKey, SkillLevelPair, Decimal, std::optional<DateTime>, PropertyBlock, a nested
// struct with `fields`, or a List of these. Lists of a struct of numbers that has AS_BYTES are stored as
// plain memory. f.outdated<int>() at the end passes over a value that files hold but the game computes.
//
// A table with lookups of its own declares `class Manager;` in the record and defines it below, derived from
// ConfigInfoManager (infomanager.h); manager() then returns that class. Tests fill tables by loadTable().
#include <string>
#include <string_view>

#include "basics/fields.h"
#include "core/decimal.h"
#include "core/names.h"
#include "data/table/nullablestring.h"
#include "data/table/skilllevelpair.h"

namespace Tavik {

template <class TKey, class TValue> class ConfigInfoManager;

template <class TValue> struct ManagerOf { using type = ConfigInfoManager<typename TValue::Key, TValue>; };
template <class TValue>
requires requires { typename TValue::Manager; }
struct ManagerOf<TValue> {
    using type = typename TValue::Manager;
};

// The base of every table row. Rows never change after their table has loaded.
template <class TKey, class TValue> struct ConfigInfo {
    using Key = TKey;

    static TKey keyOf(const TValue& row) { return TKey(row._key()); }
    TKey key() const { return keyOf(static_cast<const TValue&>(*this)); }

    // The one table of this record type, made at the first call.
    static auto& manager() {
        static auto* const table = new typename ManagerOf<TValue>::type;
        return *table;
    }
};

}
