// What heroes hold, and the requests that change it.
#include "battle/equipment/equipmentsystem.h"
#include "battle/systems/unitsystemmanager.h"
#include "data/battle/supplyinfo.h"
#include "data/battle/weaponinfo.h"
#include "teamfield.h"

using namespace Tavik;

namespace {

using System = CharacterEquipmentSystem;
using State = Ptr<CharacterEquipmentState>;

State weapon(std::string id, int level = 1) {
    return makePtr<CharacterEquipmentState>(EquipmentType::Weapon, id, level, -1);
}
State supply(std::string id, int level = 1) {
    return makePtr<CharacterEquipmentState>(EquipmentType::Supply, id, level, -1);
}

// Writes "id:level " for each state, with a space after the last one as well, so the expected
// texts below end in a space.
std::string listed(const List<State>& states) {
    std::string text;
    for (auto& state : states) text += state->id + ":" + state->getLevelString() + " ";
    return text;
}

// Tests the component by itself, with no battle running, so each call takes effect at once instead
// of waiting for a frame.
struct HeldEquipment : TeamField {
    CharacterEquipmentComponentData held;
};

TEST_F(HeldEquipment, HasSixSlotsOfEachKindAndFillsAnEmptiedOneFirst) {
    held.setEquipment(*supply("boots"));
    for (auto id : {"a", "b", "c", "d", "e", "f"}) held.addEquipment(*weapon(id));
    EXPECT_FALSE(held.addEquipment(*weapon("g")));
    expectLogged("Unable to Add g to Weapon slots : Max supply count reached");
    // Leaves a gap without moving the others up, and g then takes the place of c between b and d.
    EXPECT_EQ(held.weaponSlots.removeAt(2)->id, "c");
    held.addEquipment(*weapon("g"));
    // An id already held is replaced in its slot, not added again. A level below zero is stored as
    // 0, so -3 shows as b:0.
    held.setEquipment(*supply("boots", 2));
    held.setEquipment(*weapon("b", -3));
    // Weapons are listed before supplies, though the boots came first.
    EXPECT_EQ(listed(held.getAllEquipmentStates()), "a:1 b:0 g:1 d:1 e:1 f:1 boots:2 ");
}

TEST_F(HeldEquipment, RefusesWhatDoesNotFitAndStaysAsItWas) {
    held.addEquipment(*weapon("a"));
    EXPECT_FALSE(held.addEquipment(CharacterEquipmentState::empty));
    expectLogged("Slot is missing");
    // An id made only of blanks counts as empty.
    EXPECT_FALSE(held.addEquipment(*supply(" ")));
    expectLogged("Unable to Add Equipment with Empty ID");
    // The slot is found by its id across both kinds, so the supply "a" meets the weapon "a" and is
    // refused for its type.
    EXPECT_FALSE(held.setEquipment(*supply("a", 2)));
    expectLogged("Set Slot : Original Type Weapon Miss Matched to new state Type Supply");
    EXPECT_EQ(held.weaponSlots.add(supply("b")), -1);
    expectLogged("Equipment type Supply mismatch to Slot Type Weapon");
    // Six slots are numbered 0 to 5, so 6 is just past the end. Both slot calls answer a refusal
    // with -1.
    EXPECT_EQ(held.weaponSlots.upsert(weapon("b"), 6), -1);
    expectLogged("Unable to upsert equipment at index 6 : Out of range");
    EXPECT_EQ(listed(held.getAllEquipmentStates()), "a:1 ");
}

TEST_F(HeldEquipment, AWeaponEvolvesAtItsLastLevelAndIsMaxedThen) {
    using namespace CharacterEquipmentImpl;
    auto& bow = WeaponInfo::manager().get("weapon_bow");
    State evolved, last = weapon("weapon_bow", bow->maxLevel());
    EXPECT_FALSE(isWeaponReadyToEvo_WithoutSupplyCond(*weapon("weapon_bow", bow->maxLevel() - 1), evolved));
    ASSERT_TRUE(isWeaponReadyToEvo_WithoutSupplyCond(*last, evolved));
    // Being at the last level is not being maxed: only the evolved form is, and its level info
    // points straight into the weapon's finalForm.
    EXPECT_TRUE(isMaxed(*evolved) && !isMaxed(*last));
    EXPECT_EQ(evolved->getLevelInfo(), &bow->finalForm[0]);

    for (auto& state : {evolved, weapon("weapon_fire", 2), weapon("weapon_frost", 0)})
        held.addEquipment(*state);
    List<State> upgradable;
    // Appending twice to the same list must not list a weapon twice. The evolved bow is left out
    // as maxed, and the frost because its level is 0.
    for (int twice = 0; twice < 2; ++twice) appendUpgradableEquipments(held, upgradable);
    EXPECT_EQ(listed(upgradable), "weapon_fire:2 ");
}

// Tests requests in a running battle. The first frame lets the team settle before anything is
// asked of it.
struct EquipmentRequests : TeamField {
    EquipmentRequests() {
        field.emplace();
        field->frames();
    }
    UnitEntity lead() { return field->lead().entity; }
    WeaponControlComponent& weapons() { return weaponsOf(field->lead()); }
    // Requests are carried out during a frame, so one has to pass before the held equipment is
    // read.
    std::string heldAfterAFrame() {
        field->frames();
        return listed(lead().getRef<CharacterEquipmentComponentData>().getAllEquipmentStates());
    }
};

TEST_F(EquipmentRequests, TheLastMainWeaponWinsAndInheritsTheLevel) {
    auto bow = weapons().mainWeaponInstance;
    System::createUpgradeRequest(weapon("weapon_bow", 3), lead());
    System::createSetMainWeaponRequest(weapon("weapon_frost"), lead());
    System::createAddRequest(weapon("weapon_storm"), lead());
    System::createSetMainWeaponRequest(weapon("weapon_fire"), lead());
    // Nothing has changed yet, as all four requests are still waiting.
    EXPECT_EQ(weapons().mainWeaponInstance, bow);
    // The upgrade comes first and brings the bow to 3. Of the two main weapon requests only the
    // last counts, and fire takes over both the slot and the level 3, not its own 1. The storm is
    // simply added at level 1.
    EXPECT_EQ(heldAfterAFrame(), "weapon_fire:3 weapon_storm:1 ");
    EXPECT_TRUE(log.has("level up skill weapon_bow to 3"));
    expectLogged("Ignoring current MainWeaponSetRequest weapon_frost");

    // The replaced bow has to give up its skills, or it would go on firing beside the new weapon.
    EXPECT_TRUE(bow->skillDeployerList().empty());
    // The channel tells the main weapon's hits from those of an added weapon.
    EXPECT_EQ(weapons().mainWeaponInstance->hitChannel(),
              HitChannel("weapon_fire", HitChannel::SourceType::MainWeapon));
    EXPECT_EQ(weapons().getRuntimeWeapon("weapon_storm")->hitChannel(),
              HitChannel("weapon_storm", HitChannel::SourceType::Weapon));
}

TEST_F(EquipmentRequests, AWeaponThatReplacesAFinalFormTakesOnItsOwn) {
    field->setWeaponLevel(lead(), EVO_LEVEL);
    System::createSetMainWeaponRequest(weapon("weapon_fire"), lead());
    EXPECT_EQ(heldAfterAFrame(), "weapon_fire:Max ");
    // Fire was asked for at level 1 but inherits the evolved state. Its skills must then come from
    // its own final form, not from the bow's.
    auto& finalSkills = WeaponInfo::manager().get("weapon_fire")->finalForm[0].skills;
    EXPECT_EQ(weapons().mainWeaponInstance->getSkillDeployer(finalSkills[0].id)->currentlevel,
              finalSkills[0].level);
}

TEST_F(EquipmentRequests, WhatMakesNoSenseChangesNothing) {
    System::createAddRequest(nullptr, lead());
    System::createAddRequest(weapon("weapon_fire"), UnitEntity::Null);
    System::createEvolveRequest(supply("boots"), lead());
    System::createSetMainWeaponRequest(weapon("no such"), lead());
    EXPECT_EQ(heldAfterAFrame(), "weapon_bow:1 ");
    expectLogged("Supply equipment cannot be evolved: boots");

    // A request made while the systems are stopped is dropped, not saved up: after the restart the
    // weapon still does not appear.
    UnitSystemManager::instance().stop();
    System::createAddRequest(weapon("weapon_fire"), lead());
    UnitSystemManager::instance().start();
    EXPECT_EQ(heldAfterAFrame(), "weapon_bow:1 ");
}

}
