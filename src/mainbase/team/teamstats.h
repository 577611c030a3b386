#pragma once
// How strong a team is. Each character brings the health and attack of its level and grade; gear and talents
// add theirs to every one of them. Menus and battles reckon alike, in floats and in this very order.
#include "data/records/characterrecord.h"
#include "data/records/gearrecord.h"

namespace Tavik {

// The figures of a character, or the sum of several.
struct TeamSharedStat {
    float health = 0, attack = 0, attackPercentAdd = 0, healthPercentAdd = 0, armor = 0, heal = 0;

    TeamSharedStat operator+(const TeamSharedStat& o) const;
    bool operator==(const TeamSharedStat&) const = default;
};

// What all members of a team share.
struct UnitTeamStatInfo {
    struct StatEntry {
        float baseValue = 0, skillValue = 0, skillPercentAdd = 0;
        float baseAndFlatAdded() const { return baseValue + skillValue; }
    };
    struct Gear {
        StatEntry health, attack;
    } gear;
    struct Talent {
        StatEntry health, attack, armor, heal;
    } talent;

    // Without any character.
    TeamSharedStat computedBaseStat(bool includeGear, bool includeTalent) const;
    // Of one character: without what the skills of the gear add, and with it.
    TeamSharedStat computeCharacterGearTalentBaseStat(const CharacterRecord& gearOwner) const;
    TeamSharedStat computeCharacterMultipliedStat(const CharacterRecord& character) const;
};

// Empty records count for nothing. Talents are those of the player's save.
struct TeamStatCalculator {
    using Characters = List<CharacterRecord>;
    using Gears = List<GearRecord>;
    struct TalentBonus {
        int atk = 0, hp = 0, mh = 0, armor = 0;
    };

    static TalentBonus getTalentStatBonus();
    static TalentBonus getTalentStatBonus(std::uint32_t talentProgress);

    static std::pair<float, float> getTeamGearBaseStat(const Gears& gearRecords);  // health and attack
    static UnitTeamStatInfo::Gear extractGearStat(const Gears& gearRecords);
    // Throws ArgumentOutOfRangeException for other stats than MaxHealth and Attack.
    static UnitTeamStatInfo::StatEntry& _getGearStatEntryRef(UnitStat::PropertyType statType,
                                                             UnitTeamStatInfo::Gear& gear);
    static UnitTeamStatInfo getTeamSharedStat_Version4(const Gears& gearRecords);

    // The sums of computeCharacterGearTalentBaseStat and of computeCharacterMultipliedStat.
    static TeamSharedStat getTeamTotalBaseStat_Version4(const CharacterRecord& mcRec,
                                                        const Characters& supsRec, const Gears& gearRecords);
    static TeamSharedStat getTeamTotalMultipliedStat_Version4(const CharacterRecord& mcRec,
                                                              const Characters& supsRec,
                                                              const Gears& gearRecords);

    // Health and attack of the characters alone.
    static std::pair<float, float> getTeamCharacterBaseStat(const CharacterRecord& mainCharacterRecord,
                                                            const Characters& supCharacterRecords);
    static float getSupCharacterStatWightByGrade(int grade);  // 1 for all of them
};

}
