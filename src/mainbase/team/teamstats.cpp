/*
 * Adds up the health and attack of a team. Gear records and the player's talents are first
 * gathered into one UnitTeamStatInfo, which is then applied to each valid member, so what is
 * shared counts once per member and not once per team. Base values, flat skill amounts and
 * percentages stay in separate fields until the last step, because the base totals leave the
 * skills out and the multiplied totals need them apart.
 */
#include "mainbase/team/teamstats.h"

#include "data/roster/gearinfo.h"
#include "data/roster/talentinfo.h"
#include "mainbase/save/playersavedata.h"

namespace Tavik {

TeamSharedStat TeamSharedStat::operator+(const TeamSharedStat& o) const {
    // The values go in by position, so they must follow the declared order, in which
    // attackPercentAdd stands before healthPercentAdd. Percentages add up: 0.1 and 0.2 give 0.3,
    // not 0.32.
    return {health + o.health,
            attack + o.attack,
            attackPercentAdd + o.attackPercentAdd,
            healthPercentAdd + o.healthPercentAdd,
            armor + o.armor,
            heal + o.heal};
}

TeamSharedStat UnitTeamStatInfo::computedBaseStat(bool includeGear, bool includeTalent) const {
    TeamSharedStat ofGear{gear.health.baseAndFlatAdded(), gear.attack.baseAndFlatAdded(),
                          gear.attack.skillPercentAdd, gear.health.skillPercentAdd};
    // Only health and attack are passed on; the armor and heal of talents stay 0 in this result.
    TeamSharedStat ofTalents{talent.health.baseAndFlatAdded(), talent.attack.baseAndFlatAdded()};
    return (includeGear ? ofGear : TeamSharedStat()) + (includeTalent ? ofTalents : TeamSharedStat());
}

TeamSharedStat UnitTeamStatInfo::computeCharacterGearTalentBaseStat(const CharacterRecord& gearOwner) const {
    auto [health, attack] = gearOwner.getCharacterHpAndAtk();
    // Takes baseValue alone, so flat amounts and percentages from gear skills stay out.
    return {health + gear.health.baseValue + talent.health.baseValue,
            attack + gear.attack.baseValue + talent.attack.baseValue};
}

TeamSharedStat UnitTeamStatInfo::computeCharacterMultipliedStat(const CharacterRecord& character) const {
    auto [health, attack] = character.getCharacterHpAndAtk();
    auto shared = computedBaseStat(/*includeGear=*/true, /*includeTalent=*/true);
    // Percentages are fractions and cover the gear and talent amounts too: health 100, 30 shared
    // and 0.1 give 1.1 * 130 = 143.
    return {(shared.healthPercentAdd + 1) * (health + shared.health),
            (shared.attackPercentAdd + 1) * (attack + shared.attack)};
}

// --- talents

TeamStatCalculator::TalentBonus TeamStatCalculator::getTalentStatBonus() {
    return getTalentStatBonus(playerSave().progress->talentProgress.value());
}

TeamStatCalculator::TalentBonus TeamStatCalculator::getTalentStatBonus(std::uint32_t talentProgress) {
    auto& talents = TalentInfo::manager().talentStats;
    auto sumOf = [&](TalentStatType type) {
        int sum = 0;
        // The progress says how many entries from the front of the list count, and one beyond the
        // list takes them all. With 5 atk, 10 hp, 7 atk and a progress of 2, atk is 5 and hp 10; a
        // progress of 3 makes atk 12.
        for (std::size_t i = 0; i < talentProgress && i < talents.size(); ++i)
            if (talents[i].statType == type) sum += talents[i].statValue;
        return sum;
    };
    using enum TalentStatType;
    return {sumOf(atk), sumOf(hp), sumOf(mh), sumOf(armor)};
}

// --- gear

std::pair<float, float> TeamStatCalculator::getTeamGearBaseStat(const Gears& gearRecords) {
    using enum GearType;
    int health = 0, attack = 0;
    for (auto& gear : gearRecords) {
        health += gear.getGearStatValue({Armor, Core, Shoes});
        attack += gear.getGearStatValue({Gloves, Chip});
    }
    return {float(health), float(attack)};
}

// Leaves baseValue alone, which is what lets computeCharacterGearTalentBaseStat ignore gear
// skills. A modifier of another kind is logged and changes nothing.
static void add(const UnitStat::Modifier& modifier, UnitTeamStatInfo::StatEntry& entry) {
    using enum UnitStat::Modifier::ApplyType;
    if (modifier.applyType == FlatAdd)
        entry.skillValue += modifier.applyValue;
    else if (modifier.applyType == PercentAdd)
        entry.skillPercentAdd += modifier.applyValue;
    else
        LogUtil::logError(formatText("UnSupported Modifier Apply Type, {0}", modifier));
}

UnitTeamStatInfo::StatEntry& TeamStatCalculator::_getGearStatEntryRef(UnitStat::PropertyType statType,
                                                                      UnitTeamStatInfo::Gear& gear) {
    if (statType == UnitStat::PropertyType::MaxHealth) return gear.health;
    if (statType == UnitStat::PropertyType::Attack) return gear.attack;
    throw ArgumentOutOfRangeException("statType");
}

UnitTeamStatInfo::Gear TeamStatCalculator::extractGearStat(const Gears& gearRecords) {
    auto [health, attack] = getTeamGearBaseStat(gearRecords);
    UnitTeamStatInfo::Gear stats{{health}, {attack}};
    List<Ptr<UnitStat::Modifier>> modifiers;
    for (auto& gear : gearRecords) gear.tryAppendModifiers(modifiers);
    for (auto& modifier : modifiers) {
        auto type = modifier->modifyStatType;
        // Other stats are skipped before the lookup, which would throw for them.
        if (type == UnitStat::PropertyType::MaxHealth || type == UnitStat::PropertyType::Attack)
            add(*modifier, _getGearStatEntryRef(type, stats));
    }
    return stats;
}

UnitTeamStatInfo TeamStatCalculator::getTeamSharedStat_Version4(const Gears& gearRecords) {
    // The health and attack bonuses go into baseValue, so they count in the base totals as well as
    // in the multiplied ones.
    auto bonus = getTalentStatBonus();
    return {extractGearStat(gearRecords),
            {.health = {float(bonus.hp)},
             .attack = {float(bonus.atk)},
             .armor = {float(bonus.armor)},
             .heal = {float(bonus.mh)}}};
}

// --- the team

static TeamSharedStat total(const CharacterRecord& main, const List<CharacterRecord>& supports,
                            const List<GearRecord>& gears, auto figuresOf) {
    // Reckoned once and then applied to each member: 20 health from gear adds 60 to the base total
    // of three characters.
    auto shared = TeamStatCalculator::getTeamSharedStat_Version4(gears);
    // An empty main character adds neither figures of its own nor the shared ones.
    auto sum = main.isValid() ? (shared.*figuresOf)(main) : TeamSharedStat();
    for (auto& support : supports)
        if (support.isValid()) sum = sum + (shared.*figuresOf)(support);
    return sum;
}

TeamSharedStat TeamStatCalculator::getTeamTotalBaseStat_Version4(const CharacterRecord& mcRec,
                                                                 const Characters& supsRec,
                                                                 const Gears& gearRecords) {
    return total(mcRec, supsRec, gearRecords, &UnitTeamStatInfo::computeCharacterGearTalentBaseStat);
}

TeamSharedStat TeamStatCalculator::getTeamTotalMultipliedStat_Version4(const CharacterRecord& mcRec,
                                                                       const Characters& supsRec,
                                                                       const Gears& gearRecords) {
    return total(mcRec, supsRec, gearRecords, &UnitTeamStatInfo::computeCharacterMultipliedStat);
}

std::pair<float, float> TeamStatCalculator::getTeamCharacterBaseStat(
    const CharacterRecord& mainCharacterRecord, const Characters& supCharacterRecords) {
    auto [health, attack] = mainCharacterRecord.getCharacterHpAndAtk();
    for (auto& support : supCharacterRecords) {
        if (!support.isValid()) continue;
        float weight = getSupCharacterStatWightByGrade(support.grade);
        auto [itsHealth, itsAttack] = support.getCharacterHpAndAtk();
        health += weight * itsHealth;
        attack += weight * itsAttack;
    }
    return {health, attack};
}

float TeamStatCalculator::getSupCharacterStatWightByGrade(int grade) {
    // Higher grades are only logged; they still weigh 1, so getTeamCharacterBaseStat comes out as
    // a plain sum.
    if (grade > 70)
        LogUtil::logError(formatText("Stat weight of [Character Grade {0}] is not defined yet.", grade));
    return 1;
}

}
