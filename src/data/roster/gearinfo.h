#pragma once
// Gear: what characters wear in battle. Each piece has a main stat, which grows with grade and level, and a
// skill of which every main grade unlocks one more level.
#include "data/table/infomanager.h"

namespace Tavik {

NAMED_ENUM(GearType, std::int32_t, Chip, Gloves, Armor, Core, Shoes);

NAMED_ENUM(GearRarity, std::int32_t, Normal, Good, Better, Excellent, Epic, Legendary);

struct GearInfo : ConfigInfo<std::string, GearInfo> {
    static constexpr std::string_view DATA_PREFIX = "Gear/GearInfo";
    class Manager;
    std::string gearId;
    GearType type{};
    GearRarity rarity{};
    LocalizationKey displayName, description;
    NullableString iconPath;
    std::string skillListId;  // a dynamic skill

    // "S" for every rarity but the lowest. The letter on icons is ItemUtil::getGearRarityName.
    std::string rarityAsKey() const { return rarity == GearRarity::Normal ? "R" : "S"; }
    // The sign of the main stat of a kind, for use inside a text.
    static std::string getGearStatTextSprite(GearType gearType);
    // Each level of its skill with what it does, in the player's language.
    List<std::pair<int, std::string>> getGearDynamicSkillDesc() const;

    const std::string& _key() const { return gearId; }
    void fields(FieldList& f) {
        f("gearId", gearId)("type", type)("rarity", rarity)("displayName", displayName);
        f("description", description)("iconPath", iconPath)("skillListId", skillListId);
        f.outdated<std::string>();
    }
};

class GearInfo::Manager : public ConfigInfoManager<std::string, GearInfo> {
public:
    OrderedMap<GearType, List<std::string>> gearIdByType;  // only kinds of which there are any

protected:
    void onLoadComplete() override;
};

// The ladder of grades, with what it costs to reach each: pieces of the same kind that are merged into it.
struct GearGradeInfo : ConfigInfo<std::int32_t, GearGradeInfo> {
    static constexpr std::string_view DATA_PREFIX = "Gear/GearGradeInfo";
    std::int32_t grade = 0;
    std::int32_t costTier = 0, costCount = 0;  // the grade of these pieces, and how many
    bool needSameKey = false;                  // whether they must be the same gear

    std::int32_t gradeLevel() const { return grade / 10 * 10; }

    std::int32_t _key() const { return grade; }
    void fields(FieldList& f) {
        f("grade", grade)("costTier", costTier)("costCount", costCount)("needSameKey", needSameKey);
        f.outdated<std::int32_t>();
    }
};

// What it costs to reach a level from the one below. The last row is the highest level.
struct GearLevelInfo : ConfigInfo<std::int32_t, GearLevelInfo> {
    static constexpr std::string_view DATA_PREFIX = "Gear/GearLevelInfo";
    std::int32_t level = 0, costGold = 0, costBlueprints = 0;

    std::int32_t _key() const { return level; }
    void fields(FieldList& f) { f("level", level)("costGold", costGold)("costBlueprints", costBlueprints); }
};

// The main stat of a kind at a grade: attack for chips and gloves, health for the others.
struct GearStatInfo : ConfigInfo<std::string, GearStatInfo> {
    static constexpr std::string_view DATA_PREFIX = "Gear/GearStatInfo";
    class Manager;
    std::int32_t grade = 0, gearType = 0;
    std::int32_t baseStat = 0, growthStat = 0;  // the second once for each level

    std::string _key() const { return toText(grade) + toText(gearType); }
    void fields(FieldList& f) {
        f("grade", grade)("gearType", gearType)("baseStat", baseStat)("growthStat", growthStat);
    }
};

class GearStatInfo::Manager : public ConfigInfoManager<std::string, GearStatInfo> {
public:
    OrderedMap<std::int32_t, List<Info<GearStatInfo>>> gearStatDict;  // by kind

    int getGearStatValue(int gearType, int gearGrade, int gearLevel) const;  // 0 for an unknown kind or grade

protected:
    void onLoadComplete() override;
};

}
