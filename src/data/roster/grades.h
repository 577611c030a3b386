#pragma once
// Characters, gear and items have grades of the same kind: a main grade and the steps above it in one number.
// 41 is main grade 4 with one step, which players see as "4+1".
//
// Five things tell the worth of something, and none converts into another:
//
//   int grade            of one copy that the player owns; merging raises it    records, rewards, levels
//   CharacterCardRarity  of a kind of character, for good: Rare, SuperRare      cards and the gacha
//   GearRarity           of a kind of gear, for good: Normal (0) to Legendary   GearInfo and the gacha
//   GearGrade            the names of GearRarity with other values              only the unused skill chart
//   ColorState           the colour in which a main grade is shown              frames of cards and icons
//
// For one piece of gear, GearInfo::rarityAsKey and ItemUtil::getGearRarityName may give different letters.
#include <string>
#include <string_view>
#include <utility>

namespace Tavik {

struct GradeRules {
    static constexpr int LOWEST = 10;  // where everything begins

    static int getMainGrade_SingleDigit(int grade) { return grade < 10 ? grade : grade / 10; }
    static int getMainGrade_DoubleDigit(int grade) { return grade / 10 * 10; }
    static int getSubGrade(int grade) { return grade % 10; }
    static std::pair<int, int> getGradePair(int grade, bool mainGradeSingleDigit) {
        return {mainGradeSingleDigit ? getMainGrade_SingleDigit(grade) : getMainGrade_DoubleDigit(grade),
                getSubGrade(grade)};
    }

protected:
    // The text of the key made of the prefix and the main grade, and then the steps.
    static std::string nameOfGrade(std::string_view keyPrefix, int grade);
};

}
