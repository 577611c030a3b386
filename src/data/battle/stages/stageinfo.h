#pragma once
// Stages: where each plays, what it offers, and all that happens in it.
#include "data/battle/stages/stagetimeline.h"
#include "data/table/infomanager.h"

namespace Tavik {

struct StageInfo : ConfigInfo<std::string, StageInfo> {
    static constexpr std::string_view DATA_PREFIX = "Dungeon/StageInfo";
    std::string stageId;
    std::string mapId;                // its dungeon
    std::string equipmentPoolId;      // what level-ups and chests offer
    std::string firstWinRewardBoxId;  // not read
    std::string rewardBoxId;          // from which its monsters drop; empty: they drop nothing
    float dropRate = 0;               // how often at once: 1.25 is once, and in a quarter of cases twice
    std::int32_t playerExp = 0, essence = 0;  // not read: the chapter's entry counts
    List<WaveInfo> waveInfos;
    List<StageEventInfo> eventInfos;
    List<MapObjectInfo> mapObjectInfos;

    const std::string& _key() const { return stageId; }
    void fields(FieldList& f) {
        f("stageId", stageId)("mapId", mapId)("equipmentPoolId", equipmentPoolId);
        f("firstWinRewardBoxId", firstWinRewardBoxId)("rewardBoxId", rewardBoxId)("dropRate", dropRate);
        f("playerExp", playerExp)("essence", essence);
        f("waveInfos", waveInfos)("eventInfos", eventInfos)("mapObjectInfos", mapObjectInfos);
    }
};

// Makes the monsters of a stage stronger. Battles take defaultInfo() and never look at the table.
struct StageStatMultiplierInfo : ConfigInfo<std::string, StageStatMultiplierInfo> {
    static constexpr std::string_view DATA_PREFIX = "Dungeon/StageStatMultiplierInfo";
    std::string stageId;
    float hp = 0, atk = 0;

    StageStatMultiplierInfo() = default;
    StageStatMultiplierInfo(std::string stageId, float hp, float atk)
        : stageId(std::move(stageId)), hp(hp), atk(atk) {}
    static const StageStatMultiplierInfo& defaultInfo() {
        static const auto* const info = new StageStatMultiplierInfo("Default", 1, 1);
        return *info;
    }

    // 1 in place of what would leave nothing.
    struct Multiplier {
        float hp, atk;
    };
    Multiplier getSafeMultiplier() const { return {hp > 0 ? hp : 1, atk > 0 ? atk : 1}; }

    const std::string& _key() const { return stageId; }
    void fields(FieldList& f) { f("stageId", stageId)("hp", hp)("atk", atk); }
};

}
