// Skill files are small, and so are there at once. Here a worker reads them, and they come a frame later:
// when who has asked for them may be gone.
#include "battle/drops/livefield.h"
#include "battle/dynamicskills/actions.h"
#include "battle/monsters/monsterattack.h"
#include "battle/skills/skilltemplate.h"
#include "battle/weapons/weaponinstance.h"

namespace Tavik {

struct LateSkills : LiveField {
    Ptr<SkillTemplateSO> frost;  // how all skills look here: a worker may not load the tree that a file names

    LateSkills() {
        auto read = [this](const runtime::AssetFile&) { return frost; };
        Assets::addKind<SkillTemplateSO>(".skill.json", read,
                                         Assets::LARGE);  // the game's own comes too late
        Battlefield::loadGame();
        auto path = Assets::root() / "Templates/SkillTemplate/Frost.skill.json";
        frost = runtime::AssetFile{"Frost", "Frost", path}.record<SkillTemplateSO>();
        open();
        letThemArrive();
    }
    static void letThemArrive() {
        Assets::finishLoading();
        Battlefield::frames(2);
    }
};

TEST_F(LateSkills, AWeaponDoesNotReachTheHerosNextLife) {
    WeaponControlComponent& weapons = *field->lead().weaponControlComp;
    weapons.addWeaponFromState({EquipmentType::Weapon, "weapon_frost", 1, -1});
    ASSERT_FALSE(weapons.getRuntimeWeapon("weapon_frost")) << "it was to be still loading";
    weapons.onUnitRecycling();
    weapons.addWeaponFromState({EquipmentType::Weapon, "weapon_storm", 1, -1});
    letThemArrive();
    expectLogged("Reusing");  // several levels wait for the same spark
    ASSERT_EQ(weapons.weapons().size(), 1u);
    EXPECT_EQ(weapons.mainWeaponInstance->id, "weapon_storm");
}

TEST_F(LateSkills, OnlyAnActionThatIsStillHeldCasts) {
    horde->surround({.health = 100000, .speed = 0}, 10, 1, 2);
    auto hurts = [&](DynamicSkill::IAction& action) {
        float before = horde->health();
        action.perform(hero());
        Battlefield::pass(0.5f);
        return horde->health() < before;
    };
    const DynamicSkillAction FROST{DynamicSkillAction::Type::CastAttackSkill,
                                   {"deep_frost", "CharacterSkill2"}};
    DynamicSkill::CastAttackSkillAction held(FROST, "held"), takenAway(FROST, "taken away");
    auto gone = std::make_unique<DynamicSkill::CastAttackSkillAction>(FROST, "gone");
    expectLogged("Reusing");  // so it is still loading
    takenAway.clear(hero());
    gone.reset();

    letThemArrive();
    EXPECT_FALSE(hurts(takenAway));
    EXPECT_TRUE(hurts(held));
    held.clear(hero());
}

TEST_F(LateSkills, OnlyAMonsterThatIsStillThereIsArmed) {
    auto toad = horde->spawn({.speed = 0}, {0, 5});
    auto held = MonsterAttackComponentData::getInstance("weapon_spit", 10, *toad);
    MonsterAttackComponentData::getInstance("weapon_spore", 10, *toad);  // gone at once
    ASSERT_FALSE(held->weaponInstance) << "it was to be still loading";
    letThemArrive();
    EXPECT_TRUE(held->weaponInstance);
    held->reset();
}

}
