#pragma once
// What must hold between the rows of several tables, since the game would only show it as silence: a stage
// that names a monster that isn't there, a shop slot that can never be drawn. The compiler runs every check
// of the list in tablechecks.cpp when all tables are loaded; a check reads them as the game does.
#include "basics/names.h"

namespace Tavik {

class TableReport {
public:
    // Notes "Dungeon/StageInfo["stage_1"].waveInfos: no monster "bat"" when the condition does not hold.
    template <class TValue>
    void require(bool holds, const TValue& row, std::string_view field, const std::string& why) {
        if (!holds)
            faults.push_back(
                formatText("{0}[\"{1}\"].{2}: {3}", TValue::DATA_PREFIX, TValue::keyOf(row), field, why));
    }
    // The row names a row of another table, which must be there.
    template <class TOther, class TValue>
    void requireRow(const TValue& row, std::string_view field, const typename TOther::Key& key) {
        require(TOther::manager().containsKey(key), row, field,
                formatText("{0} has no row \"{1}\"", TOther::DATA_PREFIX, key));
    }
    List<std::string> faults;
};

using TableCheck = void (*)(TableReport& report);
const List<TableCheck>& tableChecks();

}
