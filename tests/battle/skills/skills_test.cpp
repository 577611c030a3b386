/*
 * Casts skills from small tables made by each test, and at the end from the game's own table, and
 * checks what comes flying and what it does. The rows are loaded first; `arm` then gets a deployer
 * cloned for the skill, brings it to a level and gives it an owner. After that a test either casts
 * at once with `cast` or lets `updateSkill` count the cooldown. Volleys, bounces and sub-emitters
 * play out over the following frames on the battle clock. The manager, the recorder and the log
 * are shared, so tests clear what they have caused.
 */
#include "battle/combat/dungeonrecorder.h"
#include "battle/skills/deployerfactory.h"
#include "battle/skills/projectilebehaviour.h"
#include "battle/skills/shootingrange.h"
#include "battle/skills/skilltemplate.h"

using namespace Tavik;
using Skills = ShootingRange;
using Angles = std::vector<int>;

// Three shots go out one by one, a fan around the nearest foe. The middle one bounces off him and back into
// the monster behind the hero; each of its two hits throws a spark at the next foe, and its end leaves a
// blast.
TEST_F(Skills, AVolleyWithBouncesAndSubEmittersKillsOnTime) {
    loadSkills({
        skillRow("volley", R"("emitCount": 3, "coneAngle": 90, "emitMode": "Sequence", "emitDelay": 0.25,
            "castDelay": 0.25, "directionSpace": "Target", "ricochet": 2, "hitLimit": 2, "lifetime": 3,
            "subEmitter_OnHit": "spark", "subEmitter_OnExpire": "blast", "templatePath": "SkillTemplate/Shard")"),
        skillRow("spark", R"("emitOrigin": "HitTarget", "directionSpace": "Target", "emitRange": 3,
            "damageMultiplier": 0.1)"),
        skillRow("blast", R"row("projectileSpeed": 0, "hitBox": "Circle(4.5)", "hitLimit": 0, "lifetime": 0.1,
            "damageMultiplier": 5)row"),
    });
    Dummy &ahead = addMonster({0, 2.5f}, 10), &behind = addMonster({0, -3}, 10),
          &beside = addMonster({1.5f, -3}, 50);
    auto volley = arm(hero, "volley");
    cast(volley);
    // The cast delay of 0.25 s is 16 frames, so nothing may be out after 15. The cone of 90 around
    // the foe at 90 degrees starts with 90 + 45 = 135, and the others follow at intervals of 0.25
    // s.
    frames(15);
    EXPECT_EQ(angles(), Angles{});
    frames(2);
    EXPECT_EQ(angles(), Angles{135});
    pass(0.25f);
    EXPECT_EQ(angles(), (Angles{135, 90}));
    // The pause is long enough for the third shot many times over, so it proves that the gaps of a
    // volley are counted in battle time.
    DungeonTime::pause(true);
    pass(2);
    DungeonTime::resume();
    EXPECT_EQ(angles(), (Angles{135, 90}));
    pass(0.25f);
    EXPECT_EQ(angles(), (Angles{135, 90, 45}));

    pass(0.375f);  // it has flown 2 units at 4 a second
    // The middle shot left at 0.25 + 0.25 = 0.5 s and needs 0.5 s for its 2 units.
    EXPECT_NEAR(ahead.lastHitAt, 1, 2.5f * FRAME);
    EXPECT_TRUE(ahead.death);
    // The second shot has turned from 90 to 270, and the last entry is the spark it threw at the
    // foe behind the hero.
    EXPECT_EQ(angles(), (Angles{135, 270, 45, 270}));

    pass(1.125f);  // the spark is ahead of it by half a unit
    EXPECT_EQ(behind.hits, 2);
    // From y = 2 back to y = -2.5, where it touches, are 4.5 units, at 4 a second 1.125 s after
    // the first hit at 1 s. The other of the two hits is the spark's.
    EXPECT_NEAR(behind.lastHitAt, 2.125f, 4 * FRAME);
    EXPECT_TRUE(behind.death);
    // The foe at the side is out of the shots' way and dies of what the second hit and the end of
    // the shot set off, so almost at the same moment.
    EXPECT_NEAR(beside.lastHitAt, behind.lastHitAt, 1.5f * FRAME);
    EXPECT_TRUE(beside.death);

    pass(2.5f);
    EXPECT_EQ(all<Projectile>().size(), 0u);
}

TEST_F(Skills, ShotsSpreadOverTheCone) {
    const struct {
        const char* cells;
        Angles angles;
    } CASES[] = {
        {R"("emitCount": 4, "coneAngle": 90)", {45, 15, 345, 315}},
        {R"("emitCount": 4, "coneAngle": 360)", {180, 90, 0, 270}},
        {R"("emitCount": 4, "coneAngle": 40)", {20, 7, 354, 341}},
        {R"("coneAngle": 40, "directionSpace": "Local")", {30}},
        {R"("emitCount": 2, "coneAngle": 180, "emitRange": 9, "directionSpace": "TargetAlways")", {45, 135}},
        {R"("emitCount": 0)", {}},
        {R"("orbitType": "None")", {}},
    };
    std::vector<std::string> rows;
    for (auto& c : CASES) rows.push_back(skillRow(toText(rows.size()), c.cells));
    loadSkills(rows);
    addMonster({0, 3});
    hero.transformHolder->angle = 30;
    for (auto& c : CASES) {
        // The index of a case is also the id of its row, as the rows were numbered in the same
        // order above.
        cast(arm(hero, toText(&c - CASES)));
        EXPECT_EQ(angles(), c.angles) << c.cells;
        clearTheAir();
    }
}

TEST_F(Skills, CooldownsStartAgainAfterEveryAttempt) {
    loadSkills({skillRow("sure"), skillRow("lucky", R"("castProbability": 0.3, "lifetime": 0)")});
    auto sure = arm(hero, "sure"), lucky = arm(hero, "lucky");
    std::string casts;
    for (int i = 0; i < 9; ++i) casts += sure->updateSkill(0.3f) ? 'x' : '.';
    // After three steps 0.9 s have passed, after four 1.2 s, so a cast comes at every fourth. The
    // 0.2 s left over are dropped; carried on, they would bring the third cast one step earlier.
    EXPECT_EQ(casts, "x...x...x");
    sure->updateSkill(0.25f);
    EXPECT_EQ(sure->getCurrentCooldownRatio(), 0.25f);

    int won = 0;
    for (int i = 0; i < 600; ++i) won += lucky->updateSkill(0.5f);
    // Two steps of 0.5 s make an attempt, so 600 steps give 300 attempts and about 300 * 0.3 = 90
    // casts. A failed attempt has to wait like a successful one, or there would be many more. The
    // tolerance of 25 is some three standard deviations.
    EXPECT_NEAR(won, 90, 25);
}

TEST_F(Skills, ACastThatWaitsEndsWithItsLevelOrItsOwner) {
    loadSkills(
        {skillRow("slow", R"("castDelay": 0.5)"),
         skillRow("rain", R"("orbitType": "Point", "emitCount": 9, "emitMode": "Sequence", "emitDelay": 0.25,
                    "projectileSpeed": 0, "hitLimit": 0, "lifetime": 9)")});
    auto slow = arm(hero, "slow"), rain = arm(hero, "rain");
    cast(slow);
    cast(rain);  // on nobody
    // The new level comes while the cast still waits for its 0.5 s and drops it. The rain has
    // found nobody, so it sends nothing either.
    slow->setLevel(2);
    pass(1);
    EXPECT_EQ(all<Projectile>().size(), 0u);

    Dummy& rat = addMonster({4, 4});
    cast(rain);
    pass(0.375f);
    cast(slow);
    // Two drops have fallen, at 0 and 0.25 s, and the slow shot is waiting. With the owner
    // inactive neither goes on, but the drops already out stay and have hit the rat once each.
    hero.object().setActive(false);
    pass(1);
    EXPECT_EQ(all<Projectile>().size(), 2u);
    EXPECT_EQ(rat.hits, 2);
}

TEST_F(Skills, NothingFallsWhileTheBattleStands) {
    loadSkills(
        {skillRow("rain", R"("orbitType": "Point", "emitCount": 9, "emitMode": "Sequence", "emitDelay": 0.25,
                    "projectileSpeed": 0, "hitLimit": 0, "lifetime": 9)")});
    addMonster({4, 4});
    auto rain = arm(hero, "rain");
    cast(rain);
    pass(0.375f);
    EXPECT_EQ(all<Projectile>().size(), 2u);
    // This removes the two drops but not the cast, which still has seven to send.
    clearTheAir();
    DungeonTime::disable();  // as the end of a battle does, whose result is shown in running time
    pass(1);
    EXPECT_EQ(all<Projectile>().size(), 0u);
    // Once the clock runs again the waiting cast goes on where it stood, so drops must appear.
    DungeonTime::enable();
    pass(1);
    EXPECT_GT(all<Projectile>().size(), 0u);
}

TEST_F(Skills, ACastForgetsWhoIsDeadAndGone) {
    loadSkills({skillRow("strikes", R"("emitOrigin": "Target", "directionSpace": "Target", "emitCount": 2,
                    "emitMode": "Sequence", "emitDelay": 0.25, "projectileSpeed": 0, "hitLimit": 0, "lifetime": 9)")});
    Dummy& rat = addMonster({0, 3});
    cast(arm(hero, "strikes"));
    frames(2);
    // The entity is taken out before the body is cleared, so that it can still be destroyed on its
    // own.
    UnitEntity next = rat.entity;
    rat.clear();
    next.destroy();
    rat.setEntityRef(world.createEntity(UnitEntity::Tag::Monster,
                                        makePtr<DummyStats>("monster", 1000.0f, ATTACK, 3.0f, 0.0f),
                                        makePtr<UnitConditionComponentData>()));
    rat.setPosition({0, -3});
    pass(0.5f);
    auto strikes = all<Projectile>();
    ASSERT_EQ(strikes.size(), 2u);
    EXPECT_EQ(strikes[0]->transform().at(), Vec2(0, 3));
    // The first strike came down on the living rat. For the second the target no longer exists, so
    // it falls where the hero stands and not on the newcomer who uses the same body at (0, -3).
    EXPECT_EQ(strikes[1]->transform().at(), Vec2(0, 0));
}

TEST_F(Skills, TheSourceOfAHitDecidesWhichStatsCount) {
    loadSkills({skillRow("shot", R"("castFrequency": 2)")});
    auto& stats = hero.entity.getRef<CharacterStatComponentData>();
    stats.CastFrequency.stat.setBaseValue(0.5f);
    stats.MainWeaponCastFrequency.stat.setBaseValue(0.5f);
    stats.ProjectileHitBoxScaler.stat.setBaseValue(2);
    stats.MainWeaponHitBoxScaler.stat.setBaseValue(2);
    stats.MainWeaponExtraEmitCount.stat.setBaseValue(2.5f);
    const struct {
        Source source;
        float cooldown, radius;
        int count;
    } CASES[] = {{Source::Weapon, 1, 1.2f, 1},
                 {Source::MainWeapon, 0.5f, 2.4f, 3},
                 {Source::UltimateSkill, 2, 0.6f, 1}};
    for (auto& c : CASES) {
        // Level 7 is beyond the single level of the row, whose values are used nevertheless.
        auto deployer = arm(hero, "shot", 7, c.source);
        auto& stat = *deployer->skillStat;
        EXPECT_EQ(std::tuple(stat.castFrequency(), stat.hitBox().radius, stat.emitCount()),
                  std::tuple(c.cooldown, c.radius, c.count));
    }
    // This source has no provider of stats, so the deployer does not cast and the log tells why,
    // once.
    EXPECT_FALSE(arm(hero, "shot", 1, Source::PickUpItem)->updateSkill(1));
    EXPECT_EQ(log.count("SkillStatProvider of PickUpItem is not implemented"), 1);
    log.clear();
}

TEST_F(Skills, EachMonsterShootsForItselfAndOnlyAtHeroes) {
    loadSkills({skillRow("spit", R"("directionSpace": "Target")")});
    Dummy &toad = addMonster({3, 0}), &other = addMonster({1.5f, 0});
    auto first = arm<MonsterAttackSkillDeployer>(toad, "spit", 1, Source::Monster);
    // Two deployers of the same skill must not share their state: switching off the one armed
    // later leaves the first with its own owner and able to cast.
    arm<MonsterAttackSkillDeployer>(other, "spit", 1, Source::Monster)->Enabled = false;
    cast(first);
    pass(1);
    EXPECT_EQ(hero.hits, 1);
    // The other monster stands halfway between the shooter and the hero, right in the line of
    // fire, and the shot passes him.
    EXPECT_EQ(other.hits, 0);
}

TEST_F(Skills, WhatIsWrongInTheTableIsTold) {
    loadSkills({skillRow("loop", R"("subEmitter_OnHit": "loop")"),
                skillRow("blob", R"row("hitBox": "Blob(2)")row"),
                skillRow("faceless", R"("templatePath": " SkillTemplate\\Nothing ")"),
                skillRow("square", R"row("hitBox": "rect(2)")row")});
    auto load = [](const std::string& id) {
        return AttackSkillDeployerManager::instance()
            .tryLazyGetClonedSkillDeployer<CharacterAttackSkillDeployer>(id);
    };
    EXPECT_FALSE(load("loop").isSuccess());
    EXPECT_TRUE(log.has("loop circling dependency detected"));
    EXPECT_FALSE(load("nothing").isSuccess());
    EXPECT_TRUE(log.has("nothing could not be found in AttackSkillInfo"));
    EXPECT_THROW(load("blob"), ArgumentException);
    // The second attempt must fail like the first; the broken row may not leave a half-made
    // deployer behind that is handed out next time.
    EXPECT_THROW(load("blob"), ArgumentException);
    EXPECT_FALSE(arm(hero, "faceless")->updateSkill(1));
    // The path is trimmed and its backslash turned into a slash before the lookup, as the logged
    // text shows.
    EXPECT_TRUE(log.has("SkillTemplateSO is missing: SkillTemplate/Nothing"));
    EXPECT_EQ(AttackSkillDeployerFactory::parseAreaCommandString("Circle"), ShapeArea::Empty);
    EXPECT_TRUE(log.has("SkillArea command string is invalid: Circle"));
    log.clear();

    auto square = arm(hero, "square");
    // The name of the shape is read in either case, and one number serves for both sides. As the
    // row names no template, one that fits the shape is chosen.
    EXPECT_EQ(square->skillStat->hitBox(), ShapeArea::makeRect(2, 2));
    EXPECT_EQ(square->templateSO()->actionEventHolder.template_->object().name, "Rect");
}

TEST_F(Skills, EverySkillOfTheGameHurtsAtEachOfItsLevels) {
    loadGameTable<AttackSkillInfo>();
    std::vector<std::pair<Dummy*, Vec2>> monsters;
    // Three rings of six monsters give near and far skills somebody to hit, and the large health
    // keeps them alive through the levels.
    for (float radius : {1.0f, 2.2f, 3.0f})
        for (float angle = 0; angle < 360; angle += 60)
            monsters.emplace_back(&addMonster(Vec2::fromAngle(angle) * radius, 1e6f),
                                  Vec2::fromAngle(angle) * radius);

    for (auto& skill : AttackSkillInfo::manager().values())
        for (int level = 1; level <= skill->getMaxLevel(); ++level) {
            SCOPED_TRACE(skill->skillId + " " + toText(level));
            bool isOfMonsters = skill->skillId == "spit";
            // This one is shot by a monster at the hero, so it needs the other kind of deployer
            // and an owner from the outer ring.
            auto deployer = isOfMonsters ? arm<MonsterAttackSkillDeployer>(
                                               *monsters.back().first, skill->skillId, level, Source::Monster)
                                         : arm(hero, skill->skillId, level);
            auto damage = [&] { return DungeonRecorder::instance().getDamageStat(skill->skillId); };
            // Trying stops at the first recorded damage. A second passes after a successful cast,
            // so that slow or delayed shots can arrive.
            for (int tries = 0; tries < 100 && damage() <= 0; ++tries)  // some cast, or hit, only by chance
                if (deployer->castSkill(CastParam::from(*deployer->owner))) pass(1);
            EXPECT_GT(damage(), 0);
            ASSERT_EQ(log.count(), 0) << log.lines().front().text;

            // The order matters: the sources are stopped first, then the air is cleared, and the
            // recorder is emptied last. A late hit would otherwise count for the next level and
            // let it pass without hurting anybody.
            deployer->Enabled = false;
            hero.object().setActive(false);  // ends what is still being sent out
            clearTheAir();
            hero.object().setActive(true);
            DungeonRecorder::instance().clearData();
            // Hits can push monsters out of place, so the rings are set up again for the next
            // level.
            for (auto [monster, home] : monsters) monster->setPosition(home);
        }
}

// There only under the address sanitizer.
extern "C" [[gnu::weak]] int __sanitizer_install_malloc_and_free_hooks(void (*)(const volatile void*,
                                                                                std::size_t),
                                                                       void (*)(const volatile void*));

TEST_F(Skills, SteadyFireAllocatesNothing) {
    // Static, because the hook below is a plain function pointer: a lambda converts to one only if
    // it captures nothing.
    static int allocations = 0;
    // The weak symbol has a null address when no sanitizer is linked in, so this must be asked
    // before the call.
    if (!__sanitizer_install_malloc_and_free_hooks) GTEST_SKIP() << "Only the sanitizer can count.";
    loadSkills(
        {skillRow("burst", R"("emitCount": 8, "coneAngle": 360, "castFrequency": 0.25, "emitMode": "Sequence",
                    "emitDelay": 0.01, "knockBackRange": 0.001, "subEmitter_OnHit": "spark",
                    "templatePath": "SkillTemplate/Arrow")"),
         skillRow("spark", R"("lifetime": 0.2, "hitLimit": 0)")});
    // The eight shots of the full circle go out 45 degrees apart, one towards each of these
    // monsters, so hits, knockback and sparks are part of what is measured.
    for (float angle = 0; angle < 360; angle += 45) addMonster(Vec2::fromAngle(angle) * 2, 1e6f);
    auto burst = arm(hero, "burst");
    auto fire = [&](int count) {
        for (int i = 0; i < count; ++i, frames()) burst->updateSkill(FRAME);
    };
    // More than nine seconds of fire come first, uncounted, so that pools and buffers grow to the
    // size they need. The 200 frames after that, about three seconds with many casts, have to
    // manage with what is there.
    fire(600);
    __sanitizer_install_malloc_and_free_hooks([](const volatile void*, std::size_t) { ++allocations; },
                                              [](const volatile void*) {});
    fire(200);
    // The plus makes a copy of the count before it is compared, so that memory taken by the check
    // itself cannot alter the number it looks at.
    EXPECT_EQ(+allocations, 0);
}
