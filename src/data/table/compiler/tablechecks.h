#pragma once
// What must hold inside and between tables, since the game would only show it as silence: a stage that names
// a monster that isn't there, a shop slot that can never be drawn. The compiler runs every check of the list
// in tablechecks.cpp when all tables are loaded; a check reads them as the game does:
//
//   void checkStage(const StageInfo& stage, const Place& at) {
//       at("mapId").requireRow<DungeonInfo>(stage.mapId);
//       at("dropRate").require(stage.dropRate >= 0, "0 or more expected");
//   }
//   ...
//   eachRow<StageInfo>(report, checkStage);
#include <set>

#include "data/table/localizationinfo.h"

namespace Tavik {

struct TableReport {
    List<std::string> faults;
};
using TableCheck = void (*)(TableReport& report);
const List<TableCheck>& tableChecks();

// A place in a table, as messages name it: Dungeon/StageInfo["stage_1"].waveInfos[0].enemy
struct Place {
    TableReport& report;
    std::string path;

    Place operator()(std::string_view field) const { return {report, formatText("{0}.{1}", path, field)}; }
    Place operator[](std::size_t index) const { return {report, formatText("{0}[{1}]", path, index)}; }

    void require(bool holds, const std::string& why) const {
        if (!holds) report.faults.push_back(path + ": " + why);
    }
    void requireNone(const std::string& fault) const { require(fault.empty(), fault); }
    template <class TRow> void requireRow(const typename TRow::Key& key) const {
        require(TRow::manager().containsKey(key),
                formatText("{0} has no row \"{1}\"", TRow::DATA_PREFIX, key));
    }
    // A text in the player's language; not asked for as long as nobody has written any.
    void requireText(const std::string& key) const;
    // The same for every LocalizationKey inside the value.
    void requireTexts(const runtime::Type& type, const void* value) const;

    // Calls the rule with every item of a list that stands here, and its place.
    void each(const auto& items, auto rule) const {
        std::size_t i = 0;
        for (auto& item : items) rule(item, (*this)[i++]);
    }
};

// Calls the rule with every row of a table, and its place. Its texts are checked without it.
template <class TRow> void eachRow(TableReport& report, auto rule) {
    for (auto [key, row] : TRow::manager().infos()) {
        Place at{report, formatText("{0}[\"{1}\"]", TRow::DATA_PREFIX, key)};
        if (auto* type = TRow::manager().rowType()) at.requireTexts(*type, row.get());
        rule(*row, at);
    }
}

// What the game asks for by name. A table that is still empty is not asked.
template <class TRow> void requireRows(TableReport& report, std::initializer_list<typename TRow::Key> keys) {
    if (TRow::manager().count() == 0) return;
    for (auto& key : keys)
        Place{report, std::string(TRow::DATA_PREFIX)}.require(
            TRow::manager().containsKey(key), formatText("the game needs the row \"{0}\"", key));
}

// There is a record for each level, the first one for level 1.
void requireLevels(const auto& levels, const Place& at) {
    at.require(!levels.empty(), "a level is needed");
    int expected = 0;
    at.each(levels, [&](auto& record, const Place& at) {
        at("level").require(record.level == ++expected, formatText("{0} expected", expected));
    });
}

void requireDifferent(const auto& items, auto id, const Place& at) {
    std::set<std::string> seen;
    at.each(items, [&](auto& item, const Place& at) {
        at.require(seen.insert(item.*id).second, "\"" + item.*id + "\" stands twice");
    });
}

}
