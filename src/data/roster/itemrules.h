#pragma once
// Small rules about what lies in the player's inventory.
#include "basics/names.h"
#include "data/roster/grades.h"

namespace Tavik {

namespace GameConfig {

struct Item : GradeRules {
    // Flags of a piece of gear.
    MEMBER_ENUM(RecordStatus, std::int32_t, None = 0, Equip = 1, Locked = 2, Favourite = 4, New = 8);

    static std::string getGradeLocalizedName(int grade) { return nameOfGrade("item_grade_", grade); }
};

}

struct ItemUtil {
    // Whether every one of the flags is set.
    static bool recordStatusHasFlag(int status, int flag) { return (status & flag) == flag; }
    static bool checkItemIsBlueprint(std::string_view itemName);
    // The letter on the icon of gear. Only GearRarity::Good has an "S"; see GearInfo::rarityAsKey.
    static std::string getGearRarityName(int rare) { return rare == 1 ? "S" : "R"; }
};

}
