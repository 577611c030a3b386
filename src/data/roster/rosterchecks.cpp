/*
 * Holds the loaded tables of characters, gear, items, talents and accounts against what the code
 * that reads them relies on, and reports each broken rule at its place. The function at the end
 * runs the checks one table after the other. Some look at a single row, others at the run of rows
 * or at ids that must exist. Many rules reach into other tables, such as a card's weapon or a
 * gear's skill, so those tables have to be loaded as well.
 */
#include "data/roster/rosterchecks.h"

#include "data/battle/dynamicskillinfo.h"
#include "data/battle/weaponinfo.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/characters/charactercardutil.h"
#include "data/roster/characters/characterpersonalinfo.h"
#include "data/roster/gearrules.h"
#include "data/roster/iteminfo.h"
#include "data/roster/itemrules.h"
#include "data/roster/playerprogressinfo.h"
#include "data/roster/talentinfo.h"

namespace Tavik {

namespace {

// The rows stand in the order of their levels, without gaps. A table that is still empty is not asked.
template <class TRow> void requireRun(TableReport& report, int first, int last) {
    // Goes up by one with every row, whatever level the row has. One gap is therefore reported
    // again at each row after it: with 1, 3, 4 both 3 and 4 are wrong.
    int next = first;
    eachRow<TRow>(report, [&](const TRow& row, const Place& at) {
        at("level").require(row.level == next, formatText("{0} expected", next));
        ++next;
    });
    // After rows 1 to 100 next is 101, which is enough for a last of 100. If it still equals
    // first, there were no rows. A longer table passes too.
    Place{report, std::string(TRow::DATA_PREFIX)}.require(next == first || next > last,
                                                          formatText("rows up to {0} are needed", last));
}

// --- characters

void checkCard(const CharacterCardInfo& card, const Place& at) {
    at("personalId").requireRow<CharacterPersonalInfo>(card.personalId);
    at("displayName").requireText(card.displayName);
    at("characterConfigPath").require(!card.characterConfigPath.empty(), "a file for its looks is needed");
    at("speedBase").require(card.speedBase > 0, "it stands still");
    at("mainWeaponId").requireRow<WeaponInfo>(card.mainWeaponId);
    // A missing weapon was reported by the line above, so only one that exists is asked for its
    // final form.
    if (Info<WeaponInfo> weapon; WeaponInfo::manager().tryGetValue(card.mainWeaponId, weapon))
        at("mainWeaponId").require(!weapon->finalForm.empty(), "a weapon with a final form is needed");
    at("ultimateSkillId").requireRow<DynamicSkillInfo>(card.ultimateSkillId);
    at("ultGaugeBase").require(card.ultGaugeBase > 0, "a number above 0 expected");
    at("characterSkills").require(card.characterSkills.size() == 3, "three skills are needed");
    at("characterSkills").each(card.characterSkills, [](auto& id, const Place& at) {
        at.requireRow<DynamicSkillInfo>(id);
    });
}

// The team of a new player, which can have one card of each person.
void checkFirstTeam(TableReport& report) {
    // character_1 has to exist as well, but it is not compared with the three below.
    requireRows<CharacterCardInfo>(report, {"character_22", "character_24", "character_26", "character_1"});
    std::set<std::string> persons;
    for (auto id : {"character_22", "character_24", "character_26"}) {
        Info<CharacterCardInfo> card;
        // A card that is missing is passed over here, since requireRows has already asked for it.
        if (CharacterCardInfo::manager().tryGetValue(id, card))
            Place{report, formatText("{0}[\"{1}\"].personalId", CharacterCardInfo::DATA_PREFIX, id)}.require(
                persons.insert(card->personalId).second, "another one of the first team is the same person");
    }
}

void checkUpgrades(const CharacterGradeConfigInfo& row, const Place& at) {
    // Compares addresses, not contents: a row passes only if it is the very object at the front of
    // the list.
    at.require(&row == CharacterGradeConfigInfo::manager().values()[0].get(), "only the first row is read");
    // Fills up while the steps are read, so their order counts: the grade that a step costs must
    // be in here by the time the step is checked. Grade 10 goes in before its early return, so
    // later steps can cost it.
    std::set<int> grades;
    at("upgradeTable").each(row.upgradeTable, [&](const CharacterUpgradeConfig& step, const Place& at) {
        at("grade").require(grades.insert(step.grade).second, "it stands twice");
        if (step.grade == 10) return;  // nobody climbs to the first one
        at("costGrade").require(grades.contains(step.costGrade), "a lower grade of the list expected");
        at("costCount").require(step.costCount > 0, "a number above 0 expected");
        at("costCount")
            .require(step.costCount <= 2 || !step.needSameCard, "there is room for two of one card");
        if (step.grade == 20)
            at.require(step.costGrade == 10 && step.costCount == 2 && step.needSameCard,
                       "the tutorial merges two of the same card of grade 10");
    });
    // Climbs by the same rule as getNextGrade and wants a step for every grade on the way. The
    // test for 70 comes after the check so that 70 itself is asked for, and it is the only way out
    // of the loop.
    for (int grade = 10;; grade = CharacterCardUtil::getNextGrade(grade)) {
        at("upgradeTable").require(grades.contains(grade), formatText("grade {0} is missing", grade));
        if (grade == 70) break;
    }
}

void checkCharacterLevels(TableReport& report) {
    requireRun<CharacterLevelInfo>(report, 1, 100);
    eachRow<CharacterLevelInfo>(report, [](const CharacterLevelInfo& row, const Place& at) {
        at("expToNextLevel").require(row.expToNextLevel > 0, "the wallet refuses a cost of 0");
        at("cumulativeExp")
            .require(row.cumulativeExp > 0, "without it nothing comes back for a merged character");
    });
}

// --- gear and items

void checkGear(const GearInfo& gear, const Place& at) {
    at("skillListId").requireRow<DynamicSkillInfo>(gear.skillListId);
    // checkRosterTables demands this id by name, so its kind is fixed along with it.
    if (gear.gearId == "Gloves1") at("type").require(gear.type == GearType::Gloves, "Gloves expected");
}

void checkGearGrade(const GearGradeInfo& row, const Place& at) {
    // The key of a stat row is grade and kind written together, as in GearStatInfo::_key: grade 20
    // and Gloves ask for 201. Without the row, getGearStatValue would give 0 for that pair.
    for (auto& kind : runtime::enumNames<GearType>())
        at.requireRow<GearStatInfo>(toText(row.grade) + toText(kind.value));
    // What follows is about the price of a step, which grade 10 does not have. Its stats are still
    // checked above.
    if (row.grade == 10) return;  // the first one
    at("costTier").requireRow<GearGradeInfo>(row.costTier);
    at("costTier").require(row.costTier < row.grade, "a lower grade expected");
    at("costCount").require(row.costCount > 0, "a number above 0 expected");
    if (row.needSameKey) return;
    // Stand-ins for what was merged, which come back when the merge is undone.
    for (auto& kind : runtime::enumNames<GearType>())
        for (int grade : {row.costTier, row.grade})
            at.requireRow<ItemInfo>(
                GameConfig::Gear::getSpecialMergeGearItemIdByGearType(GearType(kind.value), grade));
}

void checkItem(const ItemInfo& item, const Place& at) {
    at("iconPath").require(!item.iconPath.empty(), "an icon is needed");
    // Compares two answers, so it fails both ways: for a blueprint id with another type, and for
    // another id with the type Blueprint.
    at("type").require((item.type == ItemType::Blueprint) == ItemUtil::checkItemIsBlueprint(item.itemId),
                       "Blueprint is the type of the five blueprints of gear, and of nothing else");
}

// --- talents

void checkTalentRow(const TalentInfo& row, const Place& at) {
    at("cost").require(row.cost > 0, "the wallet refuses a cost of 0");
    at("stat").require(!row.stat.empty(), "a node is needed");
    at("stat").each(row.stat, [](const TalentStat& node, const Place& at) {
        // The return leaves this node only, and its texts are then not asked for.
        if (node.statType != TalentStatType::atk && node.statType != TalentStatType::hp)
            return at("statType")
                .require(false, "atk or hp expected: no rule of the battle reads the others");
        for (auto part : {"name", "description"})
            at("statType").requireText(formatText("talent_{0}_{1}", node.statType, part));
        // A node given by its parts alone has no text to compare them with.
        if (node.rawValue.empty()) return;
        // Parses the text afresh and compares it with the stored parts, so atk(5) beside a
        // statValue of 6 is reported. A text that cannot be parsed throws, and the catch turns
        // that into an entry in the report so that the remaining checks still run.
        try {
            TalentStat text(node.rawValue);
            at("rawValue")
                .require(text.statType == node.statType && text.statValue == node.statValue,
                         "statType and statValue tell something else");
        } catch (const Exception& e) {
            at("rawValue").require(false, e.message());
        }
    });
}

void checkGradeNames(TableReport& report) {
    // Without this, an empty table of cards could still bring up fourteen missing names.
    if (CharacterCardInfo::manager().count() == 0) return;
    // Main grades are enough, because nameOfGrade adds the steps itself: 41 uses the key that ends
    // in 40.
    for (int main = 10; main <= 70; main += 10)
        for (auto prefix : {"character_item_grade_", "item_grade_"})
            Place{report, "Names of grades"}.requireText(formatText("{0}{1}", prefix, main));
}

}

void checkRosterTables(TableReport& report) {
    eachRow<CharacterCardInfo>(report, checkCard);
    checkFirstTeam(report);
    eachRow<CharacterGradeConfigInfo>(report, checkUpgrades);
    checkCharacterLevels(report);

    eachRow<GearInfo>(report, checkGear);
    requireRows<GearInfo>(report, {"Gloves1"});
    eachRow<GearGradeInfo>(report, checkGearGrade);
    requireRows<GearGradeInfo>(report, {10});
    // Begins at 2 because a row holds the cost of reaching its level from the one below, and
    // nobody pays for level 1.
    requireRun<GearLevelInfo>(report, 2, 100);
    eachRow<GearLevelInfo>(report, [](const GearLevelInfo& row, const Place& at) {
        at("costGold").require(row.costGold > 0, "the wallet refuses a cost of 0");
    });
    eachRow<ItemInfo>(report, checkItem);
    requireRows<ItemInfo>(report, {"blueprint_chip", "blueprint_gloves", "blueprint_armor", "blueprint_core",
                                   "blueprint_shoes"});

    // With 0 for both ends, the rows must start at level 0 and have no gaps, but their number is
    // open. The accounts below do the same from level 1.
    requireRun<TalentInfo>(report, 0, 0);
    eachRow<TalentInfo>(report, checkTalentRow);
    requireRun<PlayerProgressInfo>(report, 1, 1);
    eachRow<PlayerProgressInfo>(report, [](const PlayerProgressInfo& row, const Place& at) {
        at("nextLvExp").require(row.nextLvExp > 0, "a number above 0 expected");
    });
    checkGradeNames(report);
}

}
