// Stats and their modifiers, health, and the condition of a unit.
#include <gtest/gtest.h>

#include "battle/clock/dungeontime.h"
#include "battle/entities/unitworld.h"
#include "battle/stats/unitconditioncomponentdata.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "runtime/runtime.h"

using namespace Tavik;

namespace {

using Property = UnitStat::PropertyType;
using Apply = UnitStat::Modifier::ApplyType;

// The least that makes the stat data concrete: every lookup goes to the basic stats. Its health
// starts at 100, which the damage figures below rely on.
struct PlainStats : UnitStatComponentData {
    PlainStats() : UnitStatComponentData("Plain", 100, 10, 2, 0) {}
    ModifiableUnitStat& getStatRef(Property type) override { return basicStat(type); }
};

TEST(UnitStats, ModifiersAddUpByTheirKindAndLeaveWhenTheyExpire) {
    // The kinds apply in a fixed order, whatever the order of adding: PercentMult scales the base,
    // FlatAdd is added to that, and PercentAdd scales the sum. So 100 * 1.5 + 20 = 170, and 170 *
    // 1.1 = 187.
    ModifiableUnitStat attack(Property::Attack, 100);
    auto flat = UnitStat::Modifier::create(Property::Attack, Apply::FlatAdd, 20);
    attack.addModifier(flat, true);
    attack.addModifier(UnitStat::Modifier::create(Property::Attack, Apply::PercentMult, 0.5f), true);
    // Added with false, it waits for the next updateModifiers, so the value read next is still
    // 170.
    attack.addModifier(UnitStat::Modifier::create(Property::Attack, Apply::PercentAdd, 0.1f), false);
    EXPECT_FLOAT_EQ(attack, 170);
    attack.updateModifiers(0);
    EXPECT_FLOAT_EQ(attack, 187);
    // Expiring only marks the modifier. The stat keeps 187 until the update drops the 20, leaving
    // 150 * 1.1 = 165.
    flat->expire();
    EXPECT_FLOAT_EQ(attack, 187);
    attack.updateModifiers(0);
    EXPECT_FLOAT_EQ(attack, 165);
    EXPECT_EQ(toText(flat), "Attack,FlatAdd,20");

    // The capture has to exist before the call whose message it is to hold. A kind outside the
    // enum yields no modifier.
    runtime::LogCapture log;
    EXPECT_FALSE(UnitStat::Modifier::create(Property::Attack, Apply(7), 2));
    EXPECT_TRUE(log.has("Stat Modifier Attack Invalid ApplyType 7, apply Value 2"));
}

TEST(UnitStats, HealthStaysWithinItsBoundsAndKillsOnce) {
    PlainStats stats;
    stats.heal(5);
    // 99 leaves a single point, so the next blow kills, and a blow at zero health no longer counts
    // as a hit.
    EXPECT_FALSE(stats.takeDamage(99).killed);
    EXPECT_TRUE(stats.takeDamage(50).killed);
    EXPECT_FALSE(stats.takeDamage(1).hit);
    // A higher maximum does not bring back the dead: health stays 0 until the heal, which then
    // stops at 100 + 20.
    stats.addModifier(UnitStat::Modifier::create(Property::MaxHealth, Apply::FlatAdd, 20));
    stats.addModifier(UnitStat::Modifier::create(Property::GoldGainScaler, Apply::FlatAdd, 20));
    EXPECT_EQ(stats.health(), 0);
    stats.heal(500);
    EXPECT_EQ(stats.health(), 120);
    // Empty is shared by all stats, so a modifier given to one unit must never change it.
    EXPECT_EQ(ModifiableUnitStat::Empty, 0);
}

TEST(UnitStats, AreFoundWhateverTheirClass) {
    UnitWorld world = UnitWorld::create();
    auto stats = makePtr<PlainStats>();
    UnitEntity boss = world.createEntity(UnitEntity::Tag::Boss, stats, makePtr<UnitConditionComponentData>());
    UnitEntity team = world.createEntity(UnitEntity::Tag::Team, makePtr<PlainStats>());
    EXPECT_EQ(UnitStat::getStatOf(boss), stats.get());
    EXPECT_TRUE(UnitStat::getConditionOf(boss));
    boss.destroy();
    // The boss is gone. The team entity still lives and holds stats, yet the lookup gives nothing
    // for it either; it differs from the boss in its tag and in having no condition data.
    for (UnitEntity entity : {boss, team})
        EXPECT_FALSE(UnitStat::getStatOf(entity) || UnitStat::getConditionOf(entity));
}

TEST(UnitCondition, RemembersTheLast64ShotsForTheirTime) {
    UnitConditionComponentData condition;
    HurtState& hurt = condition.hurtState;
    DungeonTime::dungeonScheduler();
    DungeonTime::enable();
    for (int id = 0; id < 64; ++id) hurt.setHurtHistory(0.5f, id);
    hurt.setHurtHistory(9, 0);  // only moves its time: it is still the oldest
    // The history is full, so this pushes out id 0 in spite of its time of 9, and id 0 may hurt
    // again at once.
    hurt.setHurtHistory(9, 64);
    condition.attackState.setAttackCoolDown(0.5f);
    EXPECT_TRUE(hurt.allowHurt(0));
    EXPECT_FALSE(hurt.allowHurt(1) || condition.attackState.allowAttack());
    // Long enough for the times of 0.5 to run out, but not for the 9 of id 64.
    runtime::Runtime::steps(40);
    EXPECT_TRUE(hurt.allowHurt(1) && condition.attackState.allowAttack());
    EXPECT_TRUE(hurt.isInvincibleTo(64));
}

TEST(UnitCondition, CountsFromTheStartForWhoListensLate) {
    DynamicSkillCondition::Event events;
    std::vector<int> counts;
    auto& casts = events.everyCharacterSkillCastCount;
    // Counted although nobody listens yet, so the listener's first call reports 2. Channel 1 keeps
    // its own count.
    casts.fire(2, {});
    auto handle =
        casts.getChannelSubscribeEvent(2).register_([&](auto& param) { counts.push_back(param.int1); });
    casts.fire(1, {});
    casts.fire(2, {});
    // Clears the counters and drops the listeners too: the last cast counts as 1 and reaches
    // nobody, though the handle is still held.
    events.reset();
    casts.fire(2, {});
    EXPECT_EQ(counts, std::vector{2});
    EXPECT_EQ(casts.getChannelEvent(2).counter, 1);
}

}
