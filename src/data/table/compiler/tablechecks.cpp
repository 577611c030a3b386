/*
 * Holds the list of checks that compileTables runs once the tables are loaded, and those tests of
 * a Place that look up keys among the loaded texts.
 */
#include "data/table/compiler/tablechecks.h"

#include "data/battle/battlechecks.h"
#include "data/rewards/checks/reachchecks.h"
#include "data/rewards/checks/rewardchecks.h"
#include "data/roster/rosterchecks.h"
#include "data/table/compiler/textchecks.h"

namespace Tavik {

using runtime::Kind;

const List<TableCheck>& tableChecks() {
    static const List<TableCheck> checks = {
        checkBattleTables, checkRewardTables, checkRosterTables, checkTexts, checkAllIsInReach,
    };
    return checks;
}

void Place::requireText(const std::string& key) const {
    Info<LocalizationInfo> text;
    auto& texts = LocalizationInfo::manager();
    require(texts.count() == 0 || texts.tryGetValue(key, text), "no text for \"" + key + "\"");
}

void Place::requireTexts(const runtime::Type& type, const void* value) const {
    // A type is recognised by the address of its description. This is asked before the kind, and
    // an empty key needs no text.
    if (&type == &runtime::typeOf<LocalizationKey>()) {
        auto& text = *static_cast<const LocalizationKey*>(value);
        if (text.hasValue()) requireText(text.key);
    } else if (type.kind == Kind::Record) {
        // `value` must point to an object of exactly this type, since fields are found by their
        // offsets in raw memory. Each step down makes a Place with a longer path and the same
        // report.
        for (auto& f : type.fields)
            (*this)(f.name).requireTexts(*f.type, static_cast<const char*>(value) + f.offset);
    } else if (type.kind == Kind::List) {
        for (std::size_t i = 0, count = type.count(value); i < count; ++i)
            (*this)[i].requireTexts(*type.element, type.item(value, i));
    }
}

}
