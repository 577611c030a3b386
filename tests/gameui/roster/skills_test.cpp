/*
 * Drives the roster's skill lists, weapon panel and team places by calling the UI elements
 * directly and reading their state back, without showing them on a screen. The fixture starts the
 * game before each test, because the elements look up cards and gear by id. Skill lines are
 * compared as a string of marks, one for each line in its order.
 */
#include <gtest/gtest.h>

#include "data/roster/gearinfo.h"
#include "gameui/roster/mainskill.h"
#include "gameui/roster/skillblock.h"
#include "gameui/roster/teammembercard.h"
#include "players/game.h"

namespace Tavik {

struct RosterCards : testing::Test {
    Game game;
    void SetUp() override { game.start(); }

    // A "+" for each line that is unlocked, a "-" for the others.
    static std::string unlocked(const StaticUISequence<UISkillInfoListItem>& lines) {
        std::string marks;
        for (auto& line : lines)
            marks += line.skillDescTextStateControl.currentState() == ActiveInactiveState::active ? '+' : '-';
        return marks;
    }
};

TEST_F(RosterCards, SkillsAreUnlockedByGrade) {
    UICharacterSkillInfoList hero;
    for (auto [grade, lines] : {std::pair(30, "---"), {41, "+--"}, {70, "+++"}}) {
        hero.setCharacterSkillSet("character_22", grade);
        EXPECT_EQ(unlocked(hero.skillItemList), lines);
    }
    UIGearSkillInfoList gear;
    // Grade 34 unlocks the lines up to level 3. The expected marks are built from the gear's own
    // table rows, so the check holds for whatever number of lines the table gives.
    gear.setGearSkill("Gloves1", 34);
    std::string expected;
    for (auto& [level, text] : GearInfo::manager().get("Gloves1")->getGearDynamicSkillDesc())
        expected += level <= 3 ? '+' : '-';
    EXPECT_EQ(unlocked(gear), expected);
}

TEST_F(RosterCards, TheBlockOfSkillsAlwaysBeginsWithThem) {
    SkillInfoListUIElement block;
    block.setInfo(*CharacterCardInfo::manager().get("character_22"), 10);
    block.onEnable();
    block.skillTypeSegment.setValue(1);
    EXPECT_TRUE(block.ultimateSkillInfoList.enabled());
    block.onDisable();
    block.onEnable();
    EXPECT_TRUE(block.skillInfoList.enabled());
    EXPECT_FALSE(block.ultimateSkillInfoList.enabled());
}

TEST_F(RosterCards, AnUnknownWeaponLeavesTheLastOneShown) {
    CharacterCardInfo card = *CharacterCardInfo::manager().get("character_22");
    MainSkillUIElement weapon;
    weapon.setWeapon(card);
    // The id is unknown but the type is a real one, so a panel that took over the type alone would
    // turn from "ranged" to melee and fail here.
    card.mainWeaponId = "weapon_spoon";
    card.type = CharacterCardType::Melee;
    weapon.setWeapon(card);
    EXPECT_EQ(weapon.getProperty<std::string>("state"), "ranged");
}

TEST_F(RosterCards, ABlockedPlaceTellsNoTaps) {
    TeamMemberCardUI place(2);
    std::vector<int> taps;
    place.onSelectClicked = [&](int index) { taps.push_back(index); };
    place.setBlock(true);
    place.onClick();
    // setEmpty also lifts the block, so of the two clicks only the second is told, with the index
    // 2 from the constructor.
    place.setEmpty();
    place.onClick();
    EXPECT_EQ(taps, std::vector{2});
}

}
