/*
 * Fires projectiles built from small JSON trees and checks how they age, move, hit, bounce and go
 * back to their pool. A test adjusts the shared `shot`, fires it with a list of components, then
 * lets frames pass and looks at the place, the hits and the pool. Changes to `shot` stay for later
 * shots of the same test. The hero is the pivot, so moving or turning him can carry a projectile
 * along. Times are battle time: a pause stops them, and disabling the battle clock takes the
 * projectiles out of the air.
 */
#include "battle/projectiles/projectileextras.h"
#include "battle/projectiles/projectilefollow.h"
#include "battle/projectiles/projectileorbital.h"
#include "battle/skills/shootingrange.h"
#include "battle/units/gloamrunlayerid.h"
#include "runtime/assets/tree.h"

using namespace Tavik;

namespace {

struct Projectiles : ShootingRange {
    Projectiles() {
        shot.speed = 4;
        shot.lifeTime = 2;
        shot.targetingStats = blow(hero, 1, 1, 9);
        shot.hitLayerMask = GloamrunLayerID::LayerID().MonsterAndGhostAndWallMask;
        shot.hitBox = ShapeArea::makeCircle(0.6f);
        shot.destroyCondition = ProjectileDestroyCondition::OnDamage;
        shot.pivot = hero.transformHolder;
        // Counts natural ends; the first test relies on it staying unchanged when the end of a
        // battle takes a projectile away.
        shot.expireCallback = [this](Vec3, Projectile&) { ++expiries; };
    }

    // `components` are those of its root, as a file lists them.
    static ActionEventHolder holderOf(const std::string& components) {
        auto tree =
            runtime::readTree(runtime::Json::parse(R"({"add": [)" + components + "]}"), "Shot", "test");
        ActionEventHolder holder;
        // The pointer shares ownership of the whole tree while pointing at one component of it, so
        // the tree lives as long as the holder does.
        holder.template_ = Ptr<ActionEvent>(tree, &*tree->get<ActionEvent>());
        return holder;
    }
    Projectile& fire(const std::string& components) {
        // A new holder is made by each call, so a test that wants a projectile to come back from
        // its pool has to keep one holder and spawn from it twice.
        return *GloamrunActionEventHandler::active()->spawnProjectile(holderOf(components), shot);
    }
    static bool isNear(const Projectile& projectile, Vec2 place, float within = 0.1f) {
        return distance(projectile.transform().at(), place) < within;
    }

    ProjectileParam shot;
    int expiries = 0;
};

}

TEST_F(Projectiles, AgeByTheBattleAndComeBackAsNew) {
    auto holder = holderOf(R"({"ProjectileDirectional": {"recycleDelay": 0.5}})");
    // At 4 units a second the 3 units are done after 0.75 s, so from then on the arrow waits at
    // (0, 3), its rotation of 90 pointing up.
    shot.travelDistance = 3;
    shot.rotation = 90;
    for (int life = 1; life <= 2; ++life) {
        auto arrow = GloamrunActionEventHandler::active()->spawnProjectile(holder, shot);
        pass(1.5f);
        // The 3 s of pause are longer than the whole life and must not count: 1.5 + 0.5 s make
        // exactly 2 s here, and the expiry comes just after.
        DungeonTime::pause(true);
        pass(3);
        DungeonTime::resume();
        pass(0.5f);
        EXPECT_EQ(expiries, life - 1);
        EXPECT_TRUE(isNear(*arrow, {0, 3}));
        // The delay of 0.5 s is let run except for its last frame: the callback has come, but the
        // arrow is still out. The next frame, 2.5 s after the shot, pools it.
        pass(0.5f - FRAME);
        EXPECT_EQ(expiries, life);
        EXPECT_FALSE(arrow->inPool());
        frames();
        EXPECT_TRUE(arrow->inPool());
        // The generation grows by one with each life, which lets others tell a reused projectile
        // from the one they knew.
        EXPECT_EQ(arrow->transformHolder->generation, life);
    }

    auto last = GloamrunActionEventHandler::active()->spawnProjectile(holder, shot);
    // Ending the battle pools the arrow without calling the expire callback, so the count stays at
    // 2.
    clearTheAir();
    EXPECT_TRUE(last->inPool());
    EXPECT_EQ(expiries, 2);
}

TEST_F(Projectiles, HitWithinTheirWindowAndUpToTheirLimit) {
    Dummy* pack[] = {&addMonster({0.7f, 0}), &addMonster({-0.7f, 0}), &addMonster({0, 0.7f})};
    auto hits = [&] { return pack[0]->hits + pack[1]->hits + pack[2]->hits; };
    shot.speed = 0;
    shot.hitBox = ShapeArea::makeCircle(3);
    shot.maxHitCount = 2;
    Projectile& first = fire(R"({"ProjectileDirectionalDamage": {"hitBoxActiveTime": [0.25, 0.5]}})");
    // At exactly 0.25 s the window has not opened yet. One frame later the three foes are in
    // reach, but the limit of 2 is kept within that single frame and the projectile goes.
    pass(0.25f);
    EXPECT_EQ(hits(), 0);
    frames();
    EXPECT_EQ(hits(), 2);
    EXPECT_TRUE(first.inPool());

    Projectile& second = fire(R"("ProjectileDirectionalDamage")");  // two are safe from its number
    pass(1);
    // The third foe is the one left to hit. One hit is below the limit of 2, so the projectile
    // flies on for the rest of its 2 s.
    EXPECT_EQ(hits(), 3);
    EXPECT_FALSE(second.inPool());
}

TEST_F(Projectiles, MayBeRecycledByTheirOwnHit) {
    Dummy &left = addMonster({-0.4f, 0}), &right = addMonster({0.4f, 0});
    // The callback recycles the projectile in the middle of its own hit, while the hit limit of 1
    // asks for the same. The second foe in reach must then be left alone, and no request to
    // recycle may linger for the next life.
    shot.hitCallback = [](Ref<ITargetSceneObject>, Projectile& self) { self.recycle(); };
    shot.maxHitCount = 1;
    Projectile& arrow = fire(R"("ProjectileDirectionalDamage")");
    frames(2);
    EXPECT_EQ(left.hits + right.hits, 1);
    EXPECT_FALSE(arrow.pendingRecycle());
}

TEST_F(Projectiles, GoAlongWithTheirPivotUntilItBeginsAnotherLife) {
    shot.moveTransformationSpace = TransformationSpace::Local;
    shot.emitRangeOffset = 1;
    shot.speed = 2;
    Projectile& cut = fire(R"("ProjectileDirectional")");
    hero.setPosition({0, 5});
    pass(1);
    // It starts 1 unit out and adds 2 units in a second, which makes x = 3, and y = 5 comes from
    // the pivot's move.
    EXPECT_TRUE(isNear(cut, {3, 5}));

    // Switching the transform off and on begins another life of the pivot. The projectile must let
    // go of it and fly on from where it was: half a second adds 1 unit, to (4, 5), and the jump to
    // (9, 9) is not followed.
    hero.transformHolder->setEnabled(false);
    hero.setPosition({9, 9});
    hero.transformHolder->setEnabled(true);
    pass(0.5f);
    EXPECT_TRUE(isNear(cut, {4, 5}));
}

TEST_F(Projectiles, BounceAroundInsideTheView) {
    shot.ricochetType = RicochetType::Bound;
    shot.speed = 30;
    shot.lifeTime = 9;
    Dummy& rat = addMonster({1, 0});
    Projectile& shard = fire(R"("ProjectileDirectionalRicochetDamage")");
    // A frame moves the shard by 30 / 64, about 0.47 units, so it may overshoot an edge by up to
    // that much before it turns. The extra 1.01 gives 0.505 on each side.
    Rect room = Rect::around({}, camera->view().size() + Vec2{1.01f, 1.01f});
    float leftmost = 0, rightmost = 0;
    for (int i = 0; i < 200; ++i, frames()) {
        ASSERT_TRUE(room.contains(shard.transform().at()));
        leftmost = std::min(leftmost, shard.transform().at().x);
        rightmost = std::max(rightmost, shard.transform().at().x);
    }
    EXPECT_EQ(rat.hits, 1);
    // In 200 frames it covers some 94 units, so it must have come close to both sides, not just
    // stayed inside.
    EXPECT_GT(rightmost - leftmost, room.width - 1);
}

TEST_F(Projectiles, BounceOffFoesOnlyWhereTheShotSaysSo) {
    Dummy& rat = addMonster({2, 0});
    for (RicochetType type : {RicochetType::Wall, RicochetType::Enemy}) {
        shot.ricochetType = type;
        // A foe ignores further hits under the same number, so the second shot needs a new one to
        // hurt the rat again.
        ++shot.targetingStats.takeEffectRequestIdx;
        Projectile& shard = fire(R"("ProjectileDirectionalRicochetDamage")");
        pass(1);
        // Flying straight on for a second leads past the rat to x = 4; turning back at him leaves
        // it below 2.
        EXPECT_EQ(shard.transform().at().x < 2, type == RicochetType::Enemy);
        shard.recycle();
    }
    EXPECT_EQ(rat.hits, 2);
}

TEST_F(Projectiles, OrbitClockwiseAndTurnWithTheirOwner) {
    shot.moveTransformationSpace = TransformationSpace::Local;
    shot.directionSpace = DirectionType::Local;
    shot.inheritPivotRotation = true;
    shot.emitRangeOffset = 2;
    // The speed is read as degrees for an orbit, a quarter turn in this one second: from (2, 0)
    // clockwise to (0, -2), past the rat at -45 degrees.
    shot.speed = 90 * DUNGEON_SCALE;
    Dummy& rat = addMonster(Vec2::fromAngle(-45) * 2);
    Projectile& thorn = fire(R"("ProjectileOrbitalDamage")");
    pass(1);
    EXPECT_TRUE(isNear(thorn, {0, -2}));
    EXPECT_EQ(rat.hits, 1);
    hero.transformHolder->setPositionAndAngle({1, 1}, 180);
    frames();
    // Relative to the hero it is at (0, -2). Half a turn makes that (0, 2), and his new place at
    // (1, 1) adds up to (1, 3).
    EXPECT_TRUE(isNear(thorn, {1, 3}));
}

TEST_F(Projectiles, FollowTheirTargetAndHitItOnce) {
    Dummy& rat = addMonster({-3, 2});
    shot.target = rat;
    // Without this, the time for which a foe is spared could hide a second hit.
    shot.targetingStats.extraInvincibleTime = 0;
    shot.destroyCondition = ProjectileDestroyCondition::OnReached;
    Projectile& wisp = fire(R"("ProjectileFollowDirectDamage")");
    pass(0.25f);
    // The rat jumps to the other side in mid-flight, so a wisp that kept its first course would
    // miss.
    rat.setPosition({2, 2});
    pass(1.5f);
    EXPECT_EQ(rat.hits, 1);
    EXPECT_TRUE(wisp.inPool());
}

// A body that comes back from the pool belongs to somebody else.
TEST_F(Projectiles, LetGoOfATargetThatIsDeadAndGone) {
    Dummy& rat = addMonster({0, 3});
    shot.target = rat;
    Projectile& wisp = fire(R"("ProjectileFollowDirectDamage")");
    frames(2);
    // The same body gets another entity, as reuse from a pool would do, and is set down on the
    // opposite side. Following the body instead of the unit would lead the wisp there and hurt the
    // newcomer.
    rat.clear();
    rat.setEntityRef(world.createEntity(UnitEntity::Tag::Monster,
                                        makePtr<DummyStats>("monster", 1000.0f, ATTACK, 3.0f, 0.0f),
                                        makePtr<UnitConditionComponentData>()));
    rat.setPosition({0, -3});
    pass(1.5f);
    EXPECT_EQ(rat.hits, 0);
    EXPECT_LT(distance(wisp.transform().at(), {0, 3}), 0.7f) << "it hovers where he was";
}

TEST_F(Projectiles, FollowersWithoutATargetStayNearby) {
    for (float angle : {0.0f, 135.0f}) {
        shot.rotation = angle;
        shot.fallbackPos = {100, 0};
        Projectile& wisp = fire(R"("ProjectileFollow")");
        pass(1.5f);
        // In 1.5 s the speed of 4 would carry it 6 units, so being near 4 means that it hovers
        // about there. It also must not set off for the fallback position 100 units away.
        EXPECT_LT(distance(wisp.transform().at(), Vec2::fromAngle(angle) * 4), 0.7f) << angle;
    }
}

TEST_F(Projectiles, ReactionsRunInTheOrderOfTheirDelaysAndKeepTheirOwnEffects) {
    shot.spawnPos = {1, 1};
    shot.lifeTime = 0.5f;
    fire(R"({"ProjectileStatic": {"onExpireEvents": [{}], "onSpawnEvents": [
        {"delay": 0.25, "template": "Templates/Projectile/Spark", "rotation": 90},
        {"template": "Templates/Projectile/Spark", "offset": [1, 0]},
        {"eventType": "SpawnTargetEffect", "stringData": "Glow"}, {"eventType": "PlaySound"}]}})");
    frames();
    // The spark listed first waits 0.25 s, so the second is alone at first, at (1, 1) + (1, 0).
    EXPECT_EQ(angles(), std::vector{0});
    EXPECT_TRUE(isNear(*all<ProjectileDirectional>()[0], {2, 1}));
    pass(0.75f);
    EXPECT_EQ(angles(), (std::vector{0, 90}));
    // The emitter has ended after its 0.5 s, yet the sparks it threw live on with effects of their
    // own.
    EXPECT_EQ(all<ProjectileStatic>().size(), 0u);
    EXPECT_EQ(all<Projectile>()[1]->targetingStats.effects().size(), 1u);
    // The empty expire event has no template to spawn and the effect has no target; both are told
    // and skipped. Clearing the log afterwards is needed, as the base fixture fails a test that
    // leaves lines in it.
    EXPECT_EQ(log.count("Character holder.template is missing"), 1);
    EXPECT_EQ(log.count("no target for the effect Glow"), 1);
    log.clear();
}

TEST_F(Projectiles, EffectsTurnWithTheirOwnerAndEndWithTheirParticlesOrTheBattle) {
    auto tree = runtime::readTree(runtime::Json::parse(R"({"add": ["ActionEventVisual",
        {"ParticleSystem": {"duration": 0.1, "bursts": [[0, 3]], "life": [0.5], "sprites": ["Effects/Bits[dot]"]}}]})"),
                                  "Glow", "test");
    // The event names its template by text, so a pool of that name has to exist before it is
    // shown.
    ZephEngineBridge::asset::TemplatePoolManager::instance().pools.initialize(
        "Glow", Ptr<ActionEventVisual>(tree, &*tree->get<ActionEventVisual>()), 1, false);
    auto show = [&](float rotation) {
        ActionEventHolder holder{ActionEventType::SpawnEffect, {}, {1, 0}, rotation, "Glow"};
        ActionEventHandler::active().doAction(holder, {3, 0}, 90, shot.targetingStats, nullptr, 1, {}, true);
        return all<ActionEventVisual>().back();
    };
    auto first = show(30);
    // The offset of 1 is taken off the x of 3, and the angle is 90 + 30 = 120.
    EXPECT_EQ(first->transform().at(), (Vec2{2, 0}));
    EXPECT_EQ(first->transform().angle(), 120);
    // Particles are sent out during 0.1 s and live 0.5 s, so a second outlasts them and the effect
    // pools itself.
    pass(1);
    EXPECT_TRUE(first->inPool());

    auto second = show(-30);
    EXPECT_EQ(second->transform().angle(), -30);
    frames(2);
    // After two frames its particles are still alive, so it is the end of the battle that takes it
    // away, and at once, without another frame.
    DungeonTime::disable();
    EXPECT_TRUE(second->inPool());
}

TEST_F(Projectiles, CollidersGrowAndArePutBack) {
    Projectile& wave = fire(
        R"("ProjectileStatic", {"CircleCollider": {"radius": 1}}, {"ScaleCircleCollider": {"scaleSpeed": 2}})");
    auto circle = wave.object().get<runtime::CircleCollider>();
    pass(1);
    // 1 + 2 * 1 s = 3, exact because the frame time is a power of two. The radius must be put back
    // on recycling, or the next life would start with the grown one.
    EXPECT_EQ(circle->radius(), 3);
    wave.recycle();
    EXPECT_EQ(circle->radius(), 1);
}
