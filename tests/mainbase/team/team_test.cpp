/*
 * Checks who stands in the team, what gear it wears and how both add up to its health and attack.
 * Position 0 is the main character and the supports follow, while a place is an index into the
 * dormitory, so the tests translate between the two. Several of them restart the game to see that
 * a change was saved and not merely held in memory. The last test replaces the stat tables with
 * small ones so that the totals can be worked out by hand.
 */
#include "data/battle/dynamicskillinfo.h"
#include "data/roster/gearinfo.h"
#include "data/roster/talentinfo.h"
#include "data/table/loadtable.h"
#include "mainbase/economy.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/roster/armouryservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/team/playerteamservice.h"

namespace Tavik {

struct Team : Economy {
    Team() { enterMainMenu(); }
    // Both references are bound before the constructor body enters the menu, and the tests go on
    // using them after restart(), so the services must keep their addresses.
    PlayerTeamService& team = MainBaseServices::playerTeam();
    DormitoryService& dormitory = MainBaseServices::dormitory();

    // The places that the members have in the dormitory, position by position: "0 1 -".
    std::string lineUp() {
        List<std::string> places;
        // The loop includes the number of supports because position 0 is the main character. Two
        // supports give positions 0 to 2.
        for (int position = 0; position <= std::ssize(team.getSupportCharacters()); ++position) {
            auto member = team.getCharacter(position);
            places.push_back(member.isValid() ? toText(member.indexOfDormitory) : "-");
        }
        return joinText(places, " ");
    }
    bool put(int place, int position) { return team.changeCharacter(position, dormitory.getDormmate(place)); }
};

TEST_F(Team, MembersSwapJoinAndLeave) {
    addCharacter("character_1");
    // Set to zero after the character was added, so that only changes to the team are counted.
    writes = 0;
    // The team starts as "0 1 2" and the newcomer has place 3. Place 2 is already a member, so he
    // and the leader swap.
    EXPECT_TRUE(put(2, 0));
    EXPECT_EQ(lineUp(), "2 1 0");
    EXPECT_TRUE(put(3, 1));
    EXPECT_EQ(lineUp(), "2 3 0");
    EXPECT_FALSE(dormitory.getDormmate(1).inTeam()) << "who had to make room";
    // Place 0 already stands at position 2. Putting him there again takes him out.
    EXPECT_TRUE(put(0, 2));
    // Position 3 is empty, so this is a move and leaves position 1 empty behind it.
    EXPECT_TRUE(put(3, 3));
    // One write for each of the four changes.
    EXPECT_EQ(writes, 4);
    restart();
    EXPECT_EQ(lineUp(), "2 - - 3");
    EXPECT_EQ(int(team.getCharacter(3).status), 5);
    EXPECT_FALSE(dormitory.getDormmate(0).inTeam());
}

TEST_F(Team, WhatWouldBreakItIsRefused) {
    addCharacter("character_24");
    addCharacter("character_1");
    // A support leaves when put on his own position, but the main character cannot, because
    // position 0 must stay filled.
    EXPECT_FALSE(put(0, 0));
    EXPECT_FALSE(put(0, 3)) << "the main character into an empty place";
    // Place 3 is another version of someone who is already in the team at position 1. He is
    // refused at 0 and 2 but accepted at 1 further down, where he replaces his double.
    EXPECT_FALSE(put(3, 0) || put(3, 2)) << "the same person twice";
    EXPECT_FALSE(put(4, 4) || put(4, -1));
    // A record that the dormitory does not hold is refused, even for a free position.
    EXPECT_FALSE(team.changeCharacter(3, {"stranger", "character_2", 0, 1, 10}));
    team.swapTeamMember(0, 3);
    team.swapTeamMember(1, 14);
    EXPECT_EQ(lineUp(), "0 1 2");

    EXPECT_TRUE(put(3, 1));
    // Position 4 was refused above and opens once a chapter has been cleared.
    MainBaseServices::achievement().increment("chapterClearCount", 1);
    EXPECT_TRUE(put(4, 4));
    EXPECT_EQ(lineUp(), "0 3 2 - 4");
}

TEST_F(Team, ListenersHearOfAMemberThatHasChanged) {
    std::string told;
    RegistrationGroup handles;
    handles += team.mainCharacterChangedObservable().register_(
        [&](auto& main) { told += "main" + toText(main.level); });
    handles += team.supportCharacterChangedEvent().register_(
        [&](auto& all) { told += "support" + toText(all[1].level); });
    // The first "main2" comes from registering, as the observable reports its current value at
    // once and the event does not. Then the leader and the second support report level 7, and the
    // character outside the team reports nothing.
    for (auto character : {dormitory.getDormmate(0), dormitory.getDormmate(2), addCharacter("character_1")}) {
        character.level = 7;
        dormitory.updateCharacterRec(character, false);
    }
    EXPECT_EQ(told, "main2main7support7");
}

TEST_F(Team, TheFirstCharacterLeadsWhenTheMainOneIsGone) {
    dormitory.removeCharacters({dormitory.getDormmate(0)});
    savePlayerData();
    restart();
    // Removing place 0 moves the others down by one. The old place 1 is now 0 and leaves position
    // 1 to lead, and the old place 2 stays at position 2 as 1.
    EXPECT_EQ(lineUp(), "0 - 1");
}

TEST_F(Team, GearIsPutOnReplacedAndTakenOff) {
    auto& armoury = MainBaseServices::armoury();
    auto first = armoury.getAllGears()[0], second = addGear("Gloves2");
    team.equipGear(first);
    team.equipGear(second);
    // No gear has this key, so the call must not push the worn gloves out.
    team.equipGear({.key = "gone", .gearId = "Gloves1"});
    restart();
    EXPECT_FALSE(armoury.getGear(first.key).isEquipped());
    auto worn = team.teamGears()[int(GearType::Gloves)];
    EXPECT_TRUE(worn == second && worn.isEquipped());

    armoury.toggleGearLock(worn, false);
    EXPECT_TRUE(team.teamGears()[1].isLocked());
    // Equipping what is already worn takes it off. The lock was set while it was worn and has to
    // remain afterwards.
    team.equipGear(second);
    EXPECT_FALSE(team.checkGearIsEquipped(second) || team.teamGears()[1].isValid());
    EXPECT_EQ(armoury.getGear(second.key).status, int(GearRecord::RecordStatus::Locked));
}

TEST_F(Team, GearAndTalentsCountForEveryMember) {
    // Gloves of grade 31 at level 4 give 10 + 4 * 2 = 18 attack, and the armour gives its base of
    // 200 health.
    loadTable<GearStatInfo>(R"([{"grade": 31, "gearType": 1, "baseStat": 10, "growthStat": 2},
                                {"grade": 10, "gearType": 2, "baseStat": 200}])");
    loadTable<TalentInfo>(R"json([{"stat": ["hp(10)", "atk(5)", "hp(20)", "atk(1000)"]}])json");
    loadTable<DynamicSkillInfo>(R"([
      {"skillId": "gear_Gloves1", "levelInfo": [{"level": "1 .. 4", "cooldown": [0], "condition": [{"type": "DefaultOnce"}],
        "action": [{"type": "AddModifier", "param": ["Attack", "FlatAdd", "{1 *10}"]}]}]},
      {"skillId": "gear_Armor1", "levelInfo": [{"level": 1, "cooldown": [0, 0, 0],
        "condition": [{"type": "DefaultOnce"}, {"type": "OnReceiveHeal"}, {"type": "DefaultOnce"}],
        "action": [{"type": "AddModifier", "param": ["MaxHealth", "PercentAdd", "50%"]},
                   {"type": "AddModifier", "param": ["MaxHealth", "FlatAdd", "9"]},
                   {"type": "AddModifier", "param": ["Attack", "PercentMult", "9"]}]}]}])");
    // Progress 3 counts the first three talents, 30 health and 5 attack, and leaves out the 1000.
    playerSave().progress->setTalentProgress(3);
    team.equipGear(addGear("Gloves1", 31, 4));
    team.equipGear(addGear("Armor1"));

    auto [health, attack] =
        TeamStatCalculator::getTeamCharacterBaseStat(team.getMainCharacter(), team.getSupportCharacters());
    EXPECT_GT(health, 0);
    // Gear and talents count once for each of the three members. The gloves' skill adds 111 attack
    // and the armour's first modifier multiplies all health by 1.5. The 9 health tied to receiving
    // a heal is not included, and the PercentMult modifier is only logged.
    EXPECT_EQ(team.getTeamHpAndAtk(),
              (TeamSharedStat{1.5f * (health + 3 * (200 + 30)), attack + 3 * (18 + 111 + 5)}));
    EXPECT_TRUE(log.has("UnSupported Modifier Apply Type, Attack,PercentMult,9"));
    // This sum leaves out the gear's skills, so the factor of 1.5 and the 111 are missing.
    EXPECT_EQ(TeamStatCalculator::getTeamTotalBaseStat_Version4(
                  team.getMainCharacter(), team.getSupportCharacters(), team.teamGears()),
              (TeamSharedStat{health + 3 * (200 + 30), attack + 3 * (18 + 5)}));
    EXPECT_EQ(team.getTeamSharedBaseStatInfo().computedBaseStat(false, true), (TeamSharedStat{30, 5}));
}

}
