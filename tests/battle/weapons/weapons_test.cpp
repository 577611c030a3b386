/*
 * Runs weapons on small skill tables of their own and counts the projectiles in the air. A Held
 * states which weapon at which level; the factory makes an instance from it, and a later Held
 * upgrades or evolves that instance. Nothing fires until a test calls update or castSkill.
 */
#include "battle/skills/shootingrange.h"
#include "battle/weapons/weaponfactory.h"
#include "data/battle/weaponinfo.h"

using namespace Tavik;

namespace {

struct Held : IEquipmentSource {
    Held(const std::string& weapon, int atLevel) {
        id = weapon;
        level = atLevel;
    }
    SkillSourceType skillSourceType() const override { return SkillSourceType::Weapon; }
    const IEquipmentLevelInfo* getLevelInfo() const override {
        // What get returns is dereferenced at once, so the id must be in the table.
        auto& weapon = *WeaponInfo::manager().get(id);
        if (level == EVO_LEVEL) return &weapon.finalForm[0];
        return &weapon.getLevelInfo(level);
    }
};

struct Weapons : ShootingRange {
    Weapons() {
        loadSkills(
            {skillRow("ring",
                      R"("level": "1 .. 2", "emitCount": "2, 3", "dismissOnUpgrade": true, "lifetime": 9)"),
             skillRow("dart", R"("castFrequency": 0.25, "lifetime": 0)"), skillRow("star")});
        // The weapon's level is put into "ring;{level}", so a wand of level 1 emits 2 rings and
        // one of level 2 emits 3.
        loadTable<WeaponInfo>(R"([{"weaponId": "wand",
            "levelInfos": [{"level": "1 .. 2", "attackSkills": ["ring;{level}", "dart"]}],
            "finalForm": [{"attackSkills": ["star"]}]}])");
    }
    static Future<Ptr<DungeonWeaponInstance>> create(const Held& state) {
        return DungeonWeaponInstanceFactory::createRuntimeWeapon<CharacterAttackSkillDeployer>(state);
    }
};

}

TEST_F(Weapons, FireByThemselvesAndGrowWithTheirState) {
    auto wand = create({"wand", 1}).value();
    wand->setOwner(hero, Source::Weapon);
    int casts = 0;
    auto listening = wand->weaponCasted.register_([&](DungeonWeaponInstance&) { ++casts; });
    auto fire = [&](int count) {
        for (int i = 0; i < count; ++i, frames()) wand->update(FRAME);
        return all<Projectile>().size();
    };
    // Just the two rings: the darts have a lifetime of 0 and are gone before the count.
    EXPECT_EQ(fire(40), 2u);
    EXPECT_EQ(casts, 1);  // the darts are not its lead

    wand->onUpgradeWeaponState(Held("wand", 2));
    // The first rings have dismissOnUpgrade and vanish with the upgrade itself, before any update.
    EXPECT_EQ(all<Projectile>().size(), 0u);
    EXPECT_EQ(fire(2), 3u);

    wand->onEvolveWeaponState(Held("wand", EVO_LEVEL));
    EXPECT_EQ(fire(2), 4u);  // the ring goes on beside the star
    EXPECT_EQ(wand->getSkillDeployer("star")->hitChannel, HitChannel("wand", Source::Weapon));

    wand->castSkill(0);
    // One cast each for level 1, level 2 and the star, and the fourth by hand.
    EXPECT_EQ(casts, 4);
    wand->clear();
    wand = nullptr;
    clearTheAir();  // its projectiles have outlived it
}

TEST_F(Weapons, WhatABetterOneTakesAwayThrowsNothingAnyMore) {
    loadSkills(
        {skillRow(
             "ring",
             R"("level": "1 .. 2", "dismissOnUpgrade": true, "lifetime": 9, "subEmitter_OnEmit": "note")"),
         skillRow("note", R"("emitCount": 9, "emitMode": "Sequence", "emitDelay": 0.25, "lifetime": 9)"),
         skillRow("dart", R"("castProbability": 0)")});
    auto drum = create({"wand", 1}).value();
    drum->setOwner(hero, Source::Weapon);
    drum->update(FRAME);
    // Notes leave at 0, 0.25 and 0.5 seconds, which makes three, and the ring is the fourth
    // projectile.
    pass(0.625f);
    EXPECT_EQ(all<Projectile>().size(), 4u);
    // Takes away the ring and breaks off its sequence, which would otherwise have sent seven notes
    // by 1.625 seconds. No update follows, so no new ring is cast.
    drum->onUpgradeWeaponState(Held("wand", 2));
    pass(1);
    EXPECT_EQ(all<Projectile>().size(), 3u) << "the notes that are in the air";
}

TEST_F(Weapons, BeginInTheirFinalFormOrNotAtAll) {
    // Made at this level directly, the weapon has the skills of its final form without having
    // passed through the others.
    auto wand = create({"wand", EVO_LEVEL}).value();
    EXPECT_EQ(wand->skillDeployerList().front()->id, "star");
    EXPECT_FALSE(create({"twig", 1}).isSuccess());
    EXPECT_EQ(log.count("Trying to create DungeonWeaponInstance with invalid ID :twig"), 1);
    log.clear();
}
