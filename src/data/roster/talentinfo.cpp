/*
 * Reads talent nodes from texts such as atk(5), and joins the nodes of all rows into one list
 * after loading.
 */
#include "data/roster/talentinfo.h"

#include "data/table/infoutil.h"

namespace Tavik {

TalentStat::TalentStat(std::string_view statDesc) : rawValue(statDesc) {
    auto command = ZephGameEngine::InfoUtil::parseCommand<TalentStatType>(statDesc);
    statType = command.type;
    // A command without variables is accepted and leaves statValue at 0. Variables after the first
    // are ignored.
    if (command.variables.empty()) return;
    auto value = parseNumber<std::int32_t>(command.variables[0]);
    if (!value) throw FormatException(formatText("{0}: a whole number expected", statDesc));
    statValue = *value;
}

std::optional<TalentStat> TalentStat::fromText(std::string_view text) {
    try {
        return TalentStat(text);
    } catch (const Exception&) {
        return std::nullopt;
    }
}

void TalentInfo::Manager::onLoadComplete() {
    // The order of values() becomes the order of buying.
    for (auto& row : values()) talentStats.insert(talentStats.end(), row->stat.begin(), row->stat.end());
}

}
