#pragma once
// The talent tree: rows that open with the level of the account, each with a few nodes. The player buys them
// one after the other, and each one strengthens the whole team.
#include "data/table/infomanager.h"

namespace Tavik {

NAMED_ENUM(TalentStatType, std::int32_t, atk, hp, mh, armor);

// Tables write it as atk(5).
struct TalentStat {
    std::string rawValue;  // what the other two were made from
    TalentStatType statType{};
    std::int32_t statValue = 0;

    TalentStat() = default;
    TalentStat(std::string rawValue, TalentStatType statType, int statValue)
        : rawValue(std::move(rawValue)), statType(statType), statValue(statValue) {}
    // Throws for a text that is no such command, for an unknown stat and for a value that is no number.
    explicit TalentStat(std::string_view statDesc);

    std::string toText() const { return formatText("{0}({1})", statType, statValue); }
    static std::optional<TalentStat> fromText(std::string_view text);
    void fields(FieldList& f) { f("rawValue", rawValue)("statType", statType)("statValue", statValue); }
};

struct TalentInfo : ConfigInfo<std::int32_t, TalentInfo> {
    static constexpr std::string_view DATA_PREFIX = "TalentInfo";
    class Manager;
    std::int32_t level = 0;  // of the account, which opens the row
    std::int32_t cost = 0;   // gold for each node
    List<TalentStat> stat;   // the nodes
    // Not read:
    std::string skill;
    std::int32_t skillCost = 0;
    std::string skillIcon;

    int talentCount() const { return static_cast<int>(stat.size()); }

    std::int32_t _key() const { return level; }
    void fields(FieldList& f) {
        f("level", level)("cost", cost)("stat", stat);
        f("skill", skill)("skillCost", skillCost)("skillIcon", skillIcon);
    }
};

class TalentInfo::Manager : public ConfigInfoManager<std::int32_t, TalentInfo> {
public:
    List<TalentStat> talentStats;  // the nodes of all rows, in the order in which they are bought
    int totalRowCount() const { return static_cast<int>(talentStats.size()); }

protected:
    void onLoadComplete() override;
};

}
