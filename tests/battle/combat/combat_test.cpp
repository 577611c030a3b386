/*
 * Sends hits through the whole of combat: from a TargetingStats to the target's health, the flags
 * it returns, the counters and events, and finally the removal of the dead. Further tests cover
 * healing, slowing and pushing, the scans that find targets, and the pools for buffers and
 * visuals. Time passes only through pass() and frames(), so delays are checked to the frame, and
 * pauses are put in between to show that they do not count.
 */
#include "battle/combat/damagesystem.h"
#include "battle/combat/dungeonrecorder.h"
#include "battle/combat/effectvisual.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/units/gloamrunlayerid.h"
#include "battle/units/trainingground.h"

using namespace Tavik;
using Combat = TrainingGround;
using enum TargetHitFlag;
using Effect = HitEffect::EffectType;

TEST_F(Combat, FromTheFirstHitToTheRemovalOfTheDead) {
    Dummy &hero = addHero(), &rat = addMonster({1, 0}, 60);
    const UnitEntity ratEntity = rat.entity;
    auto& counted = hero.conditionData()->conditionEvent;
    std::vector<UnitEntity> killers;
    auto listening = DungeonEventSystem::instance()->unitEntityEvents().subscribe(
        UnitEntityEvent::Key::Die,
        [&](const UnitEntityEvent& e) { killers.push_back(*e.valueAs<UnitEntity>()); });
    // Longer than any delay in this test, so a timer that ran on during a pause would be caught.
    auto pauseForAWhile = [] {
        DungeonTime::pause(true);
        pass(3);
        DungeonTime::resume();
    };
    rat.setDieDelay(0.5f);

    // A blow of 2 takes 20 health and protects the rat for half a second. The pause does not use
    // that up, so the next blow still finds it invincible, and only the second quarter ends it.
    EXPECT_EQ(rat.takeEffect(blow(hero, 7, 2, 0.5f)), Damaged);
    EXPECT_EQ(rat.stats().health(), 40);
    pass(0.25f);
    pauseForAWhile();
    EXPECT_EQ(rat.takeEffect(blow(hero, 7, 2, 0.5f)), Invincible);
    pass(0.25f);

    // Every hit is now critical and does half as much again: 30 instead of 20, so 40 falls to 10.
    hero.stats().CriticalChance.stat.setBaseValue(1);
    EXPECT_EQ(rat.takeEffect(blow(hero, 7, 2, 0.5f)), Damaged);
    EXPECT_EQ(rat.stats().health(), 10);
    EXPECT_EQ(counted.everyCriticalHitCount.counter, 1);

    TargetingStats twoBlows = blow(hero, 8, 2);
    twoBlows.addDamage(2);
    // The first of the two blows kills and the second adds nothing. The recorder takes the full 30
    // although only 10 health was left: 20 + 30 + 30 = 80.
    EXPECT_EQ(rat.takeEffect(twoBlows), Damaged | LethalHit);
    // Dead but not yet gone: the blow is turned away, and neither the kill nor the event comes
    // twice.
    EXPECT_EQ(rat.takeEffect(blow(hero, 9, 2)), DeadBeforeHit);
    EXPECT_EQ(killers, std::vector{hero.entity});
    EXPECT_EQ(DungeonRecorder::instance().currentCounter().killCount, 1u);
    EXPECT_EQ(DungeonRecorder::instance().getDamageStat("sword"), 80);
    EXPECT_EQ(counted.everyMainWeaponHitCount.counter, 3);
    EXPECT_EQ(counted.everyKillCount.counter, 1);

    // Two frames before the end of the delay there is no death object yet, even after a pause.
    pass(0.5f - 2 * FRAME);
    pauseForAWhile();
    EXPECT_FALSE(rat.death);
    frames(2);
    ASSERT_TRUE(rat.death);
    EXPECT_EQ(rat.death->murderer.orNull(), &hero);

    // The entity outlives the death by one second. After that the target answers Invalid and no
    // longer DeadBeforeHit.
    pass(1 - FRAME);
    pauseForAWhile();
    EXPECT_TRUE(ratEntity.isValid());
    frames();
    EXPECT_FALSE(ratEntity.isValid());
    EXPECT_EQ(rat.takeEffect(blow(hero, 10, 2)), Invalid);
}

TEST_F(Combat, OnlyWhatHeroesKillIsCounted) {
    Dummy &toad = addMonster({}), &rat = addMonster({1, 0}, 5);
    EXPECT_EQ(rat.takeEffect(blow(toad, 1, 1)), Damaged | LethalHit);
    // The death itself is complete; only the count leaves it out, because the killer is a monster.
    EXPECT_TRUE(rat.entity.getRef<DeathComponentData>().isDead);
    EXPECT_EQ(DungeonRecorder::instance().currentCounter().killCount, 0u);
}

TEST_F(Combat, HealsSlowsAndPushes) {
    Dummy &hero = addHero(), &rat = addMonster({1, 0});
    auto send = [](Dummy& from, Dummy& to, Effect type, float value, float seconds = 0) {
        TargetingStats hit = request(from, 1);
        hit.addEffect(type, value, seconds);
        return to.takeEffect(hit);
    };
    float healed = 0;
    auto listening = hero.conditionData()->conditionEvent.OnReceiveHeal.register_(
        [&](const DynamicSkillCondition::Event::Param& event) { healed += event.float1; });

    send(rat, hero, Effect::Damage, 1);
    EXPECT_EQ(send(hero, hero, Effect::Heal, 0), Invalid);
    EXPECT_EQ(send(hero, hero, Effect::Heal, 30), Healed);
    EXPECT_EQ(hero.stats().health(), 100);
    EXPECT_EQ(healed, 30);
    // Healing must not pass for a hit.
    EXPECT_EQ(hero.conditionData()->conditionEvent.everyHitCount.counter, 0);
    EXPECT_EQ(send(rat, hero, Effect::Burn, 5), Invalid);

    EXPECT_EQ(send(rat, hero, Effect::Slow, 0.5f, 1), Slowed);
    // Half of 6 until the last frame of the second, then the full speed again.
    pass(1 - FRAME);
    EXPECT_EQ(hero.stats().MoveSpeed, 3);
    frames();
    EXPECT_EQ(hero.stats().MoveSpeed, 6);
    EXPECT_EQ(send(hero, rat, Effect::Slow, 0.5f, 1), Slowed);
    // The rat cannot carry buffs: the hit still reports Slowed, and the log tells that nothing
    // took it up.
    EXPECT_EQ(log.count("is not a BuffTarget"), 1);
    log.clear();

    // The push of 2 times a weight of 0.5 moves the rat by 1, away from the hero.
    rat.entity.getRef<DummyStats>().weight.stat.setBaseValue(0.5f);
    EXPECT_EQ(send(hero, rat, Effect::KnockBack, 2), KnockedBack);
    frames();
    EXPECT_EQ(rat.position().xy(), (Vec2{2, 0}));
}

TEST_F(Combat, ScansFindBodiesInTheCrowdAndCollidersAlike) {
    addMonster({0, 1.5f});
    addMonster({0.7f, 0.5f}, 1, "Ghost");
    addMonster({0, -0.5f});
    addHero({1.5f, 0});
    auto& layers = GloamrunLayerID::LayerID();
    const LayerMask heroes = runtime::layerMask({"Character"}), all = layers.MonsterAndGhostMask | heroes;
    // Reaches forward from the origin along the direction, so turning it changes who is found.
    // Facing up, the monster at y -0.5 lies behind it. The circles take a diameter: 3 reaches only
    // the ghost and that monster, 4 all of them.
    const auto box = ShapeArea::makeRect(3, 6);
    const struct {
        ShapeArea area;
        Vec2 direction;
        LayerMask layers;
        int found;
    } CASES[] = {
        {box, {0, 1}, all, 2},
        {box, {0, 1}, layers.MonsterAndWallMask, 1},
        {box, {1, 0}, heroes, 1},
        {box, {1, 0}, all, 3},
        {box, {-1, 0}, heroes, 0},
        {ShapeArea::makeCircle(3), {}, all, 2},
        {ShapeArea::makeCircle(4), {}, all, 4},
        {ShapeArea::makeCone(9, 90), {0, 1}, all, 0},
    };
    // Starts too small on purpose and is shared by all cases. It has to grow instead of dropping
    // finds, and keeps its size.
    ColliderBuffer2D buffer(1);
    for (auto& c : CASES)
        EXPECT_EQ(DamageSystem::Util::hitScan(c.area, &buffer, {c.layers, false}, {}, c.direction), c.found)
            << &c - CASES;
    EXPECT_EQ(buffer.size(), 8);
}

TEST_F(Combat, BuffersAndVisualsGoBackToTheirPoolsOnce) {
    auto& buffers = ColliderBufferPool::instance();
    auto large = buffers.getBuffer2D(100, false);
    large->buffer()[0] = camera->object();
    // The second call must do nothing. The pool hands out the emptied large buffer once, and the
    // next request gets a fresh one of 64; had it gone back twice, the same buffer would now have
    // two users.
    large->recycle();
    large->recycle();
    EXPECT_EQ(buffers.getBuffer2D(10, true), large);
    EXPECT_FALSE(large->buffer()[0]);
    EXPECT_EQ(buffers.getBuffer2D(10, true)->size(), 64);

    auto& original = runtime::createObject("glow").add<EffectVisual>();
    // The object owns the component, so this pointer must not delete it.
    auto pool =
        makePtr<TemplatePool<EffectVisual>>("glows", Ptr<EffectVisual>(&original, [](auto*) {}), false);
    auto glow = pool->getTemplateInstance();
    glow->addReference();
    glow->addReference();
    // Two references need two releases: the first only lowers the count, the second returns the
    // visual. One call more is logged and leaves the pool's count at 1.
    EXPECT_FALSE(glow->recycle(false));
    EXPECT_TRUE(glow->recycle(false));
    glow->recycle();
    // The template itself never came out of a pool, so there is none to return it to.
    original.recycle();
    EXPECT_EQ(pool->count(), 1);
    EXPECT_EQ(log.count("already recycled EffectVisual"), 1);
    EXPECT_EQ(log.count("EffectVisual into null pool"), 1);
    log.clear();
}
