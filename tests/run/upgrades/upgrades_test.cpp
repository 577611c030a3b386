/*
 * Checks what a team is offered on a level-up and what taking an offer does. The generator makes
 * slots from the team's present state and a pool of equipment, and the handler applies a chosen
 * slot to the team. The systems are then updated with no time passing, so that the next offer is
 * made from the new state. The fixture opens a field with a hero and three supports who have not
 * joined yet.
 */
#include "battle/drops/livefield.h"
#include "battle/systems/unitsystemmanager.h"
#include "run/upgrades/leveluprewardgenerator.h"
#include "run/upgrades/leveluprewardhandler.h"

using namespace Tavik;
using testing::ElementsAre;

namespace {

using Slot = LevelUpSelectionSlotDesc;
using Generator = LevelUpRewardGenerator;
using Equipment = CharacterEquipmentComponentData;

struct Upgrades : LiveField {
    // A copy, so a test may change the pool without touching the loaded data.
    StageEquipmentPoolInfo pool;

    Upgrades() {
        openWithSupports(1);
        pool = *StageEquipmentPoolInfo::manager().values()[0];
    }
    void openWithSupports(std::uint64_t seed) {
        auto card = [](const char* id) { return Battlefield::hero(id); };
        open({.supports = {card("character_24"), card("character_26"), card("character_1")}, .seed = seed});
    }
    UnitTeam& team() { return *field->team; }
    void take(const Slot& slot) {
        LevelUpRewardHandler::reward(slot, team());
        UnitSystemManager::instance().update(0);
    }
    void setAllWeapons(int level) {
        for (auto& each : team().activeCharacters()) Battlefield::setWeaponLevel(each.entity, level);
        Battlefield::frames(2);
    }
    static std::vector<std::string> idsOf(const List<Slot>& slots) {
        std::vector<std::string> ids;
        for (auto& slot : slots) ids.push_back(slot.objectId);
        return ids;
    }
    // Sorted by id, so two characters compare as equal even if their slots are in another order.
    static std::map<std::string, int> suppliesOf(const Equipment& equipment) {
        std::map<std::string, int> levels;
        for (auto& supply : equipment.supplySlots.states()) levels[supply->id] = supply->level;
        return levels;
    }
};

}

// By level-ups, of which one choice is taken, and by chests, of which all are.
TEST_F(Upgrades, EveryChoiceIsAStepUpUntilAllIsAtItsTop) {
    for (int seed = 1; seed <= 6; ++seed) {
        openWithSupports(seed);
        // Odd seeds take one choice a round like a level-up, even ones take them all like a chest.
        bool takesAll = seed % 2 == 0;
        int steps = 0;
        // More rounds than the 53 steps there are, so even one step a round reaches the top.
        for (int round = 0; round < 150; ++round) {
            List<Slot> choices = Generator::generate(team(), pool, 3);
            auto ids = idsOf(choices);
            ASSERT_THAT(ids.size(), testing::AllOf(testing::Ge(2u), testing::Le(3u)));
            ASSERT_EQ(std::set(ids.begin(), ids.end()).size(), ids.size());
            // Fewer than three choices are allowed only after eight steps, when little may be left
            // to offer.
            ASSERT_TRUE(ids.size() == 3 || steps >= 8);

            // Pick-ups are no step up and are not counted. When nothing else is offered, the list
            // becomes empty and the count stands still.
            std::erase_if(choices, [](auto& slot) { return slot.type == Slot::Type::PickupInfo; });
            if (!takesAll && !choices.empty()) choices = {ListExtension::random(choices)};
            for (auto& slot : choices) LevelUpRewardHandler::reward(slot, team());
            UnitSystemManager::instance().update(0);
            steps += int(choices.size());
            // Supplies belong to the whole team, so each member must carry the same ones at the
            // same levels, including those who joined late.
            for (auto& each : team().activeCharacters())
                ASSERT_EQ(suppliesOf(each.entity.getRef<Equipment>()), suppliesOf(*team().teamEquipment));
        }
        // Three supports join, four weapons take 5 steps and six supplies take 5 levels: 3 + 20 +
        // 30 = 53. An offer that changed nothing would make the count too high.
        constexpr int JOINS = 3, WEAPON_STEPS = 4 * 5, SUPPLY_STEPS = 6 * 5;
        EXPECT_EQ(steps, JOINS + WEAPON_STEPS + SUPPLY_STEPS);
        EXPECT_THAT(idsOf(Generator::generate(team(), pool, 3)), ElementsAre("healBox", "bigCoinBag"));
        ASSERT_EQ(team().activeCharacters().size(), 4u);
        for (auto& each : team().activeCharacters())
            EXPECT_TRUE(each.entity.getRef<Equipment>().getMainWeapon()->isEvo());
    }
}

TEST_F(Upgrades, FinalFormsComeFirst) {
    field->callInSupport();
    setAllWeapons(5);
    auto choices = Generator::generate(team(), pool, 3);
    // Two characters have weapons at level 5, so their final forms take the first two places and
    // the third is free.
    EXPECT_THAT(idsOf(choices), ElementsAre("character_24", "character_22", testing::_));
    EXPECT_TRUE(choices[0].asCharacterInstance().eqState->isEvo());
    // Making the offer must not change the weapon the hero holds.
    EXPECT_EQ(hero().getRef<Equipment>().getMainWeapon()->level, 5);

    // Now four final forms are due for three places, and nothing else may get in.
    field->callInSupport();
    field->callInSupport();
    setAllWeapons(5);
    choices = Generator::generate(team(), pool, 3);
    ASSERT_EQ(choices.size(), 3u);
    for (auto& slot : choices) EXPECT_EQ(slot.type, Slot::Type::MemberCharacter_Evo_Pair);
}

TEST_F(Upgrades, PickUpsFillWhatIsLeft) {
    open();
    // Without supports and with the weapon in its final form, only supplies can still be offered.
    setAllWeapons(EVO_LEVEL);
    // The supply paired with 0 is not offered, so one real choice is left and the pick-ups fill
    // the other places.
    pool.supplyIds = {{"supply_boots", 1}, {"supply_heart", 0}};
    auto choices = Generator::generate(team(), pool, 3);
    ASSERT_THAT(idsOf(choices), ElementsAre("supply_boots", "healBox", "bigCoinBag"));
    EXPECT_THAT(idsOf(Generator::generate(team(), pool, 2)), ElementsAre("supply_boots", "healBox"));

    stats().setHealth(1);
    take(choices[1]);
    // The box heals 30 percent of the maximum on top of the 1 that was left.
    EXPECT_FLOAT_EQ(stats().health(), 1 + 0.3f * stats().MaxHealth);
}

TEST_F(Upgrades, AHeroJoinsOnceAndAnEmptySlotIsRefused) {
    Slot joins = Generator::CharacterGenerator::tryGenNewMemberCharacter(team(), {"character_22"});
    ASSERT_EQ(joins.type, Slot::Type::MemberCharacter_New_Pair);
    take(joins);
    // The second time he is refused with a message, and the team stays at two.
    take(joins);
    expectLogged("Character is already in active list");
    EXPECT_EQ(team().activeCharacters().size(), 2u);
    take({});
    expectLogged("Unknown Slot Type: None");
}
