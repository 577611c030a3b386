/*
 * Plays out how monsters move, bite, dash, shoot, die and return to the pool, in scenes around a
 * hero at the origin. A test spawns monsters with the options of their way, lets time pass and
 * compares places, the hero's hits, and the bands and shots present. Many times are set just
 * before or after a change is due, so they hang together with the speeds and options. The last two
 * tests count heap allocations once the pools are warm.
 */
#include "battle/effects/areaindicator.h"
#include "battle/effects/damagepopupevent.h"
#include "battle/monsters/huntingground.h"
#include "battle/monsters/monsterattack.h"
#include "battle/monsters/monstercomponents.h"
#include "battle/projectiles/projectile.h"
#include "runtime/random.h"

using namespace Tavik;
using Monsters = HuntingGround;
using MovementType = MonsterMoveBehaviorComponent::MovementType;

TEST_F(Monsters, OptionsTellTheWayAndTheWeapon) {
    struct Case {
        List<std::string> options;
        MovementType type;
        // Counts whatever follows the name of the way, weapon and range included: DashShoot has
        // six here, Straight one. Where the way is unknown or not named, nothing is counted.
        std::size_t numbers;
        std::string weapon;  // empty: it does not shoot
        float range;
    };
    const Case cases[] = {
        {{}, MovementType::FollowPlayer, 0, "", 0},
        {{"Sideways", "3"}, MovementType::FollowPlayer, 0, "", 0},
        {{"idle"}, MovementType::Idle, 0, "", 0},
        {{"Straight", "90"}, MovementType::Straight, 1, "", 90},
        {{"9", "spit", "6"}, MovementType::FollowPlayer, 0, "spit", 6},
        {{"DashShoot", "25", "12", "0.5", "0.8", "spit", "7"}, MovementType::Dash, 6, "spit", 7},
    };
    for (auto& [options, type, numbers, weapon, range] : cases) {
        MonsterSpawnParam param(true, false, false, false, options);
        EXPECT_EQ(param.movementType, type);
        EXPECT_EQ(param.movementOptions.size(), numbers);
        EXPECT_EQ(param.shootProjectile ? param.skillId : "", weapon);
        EXPECT_EQ(param.attackRange, range);
    }
}

TEST_F(Monsters, FiveHundredReachTheHeroAndKillHim) {
    hero.stats().setHealth(600);
    for (int i = 0; i < 500; ++i) {
        // The cells form 25 rows of 20. The 26 cells within 3 of the middle are left out, so 474
        // monsters spawn here, and the nearest stand at 3 * 0.33 + 1, about 2 units, from the
        // hero.
        Vec2 cell{float(i % 20) - 9.5f, float(i / 20) - 12};
        if (cell.length() > 3) spawn(cell * 0.33f + cell.normalized());
    }
    auto lost = spawn({40, 0});
    ASSERT_GT(manager.aliveMonsterCount(), 450);
    EXPECT_EQ(hero.hits, 0);
    for (int frame = 0; frame < 640 && !hero.death; ++frame) frames();
    ASSERT_TRUE(hero.death);
    EXPECT_EQ(hero.death->murderer->entity.tag, UnitEntity::Tag::Monster);
    pass(1);
    EXPECT_TRUE(lost->inPool());
}

TEST_F(Monsters, OneThatTouchesStandsAndBitesFiveTimesASecond) {
    // At two units a second the 1.4 units to where it stops take 0.7 seconds, so the rat already
    // bites when the count starts. Two seconds at five bites make the ten.
    auto rat = spawn({2, 0});
    pass(1);
    EXPECT_NEAR(placeOf(rat).x, 0.6f, 0.04f);
    int before = hero.hits;
    pass(2);
    EXPECT_EQ(hero.hits - before, 10);
    EXPECT_EQ(hero.lostHealth(), 5 * float(hero.hits));
}

TEST_F(Monsters, EachWayOfMovingEndsWhereItShould) {
    struct Case {
        List<std::string> movement;
        Vec2 from, afterTwoSeconds;
    };
    // At two units a second a straight way covers four: at 90 degrees up from y -2 to 2, and
    // without an angle from 6 to 2, toward the hero.
    const Case cases[] = {
        {{"Idle"}, {2, 2}, {2, 2}},
        {{"Straight", "90"}, {2, -2}, {2, 2}},
        {{"Straight"}, {0, 6}, {0, 2}},
        {{"Surround", "8"}, {0, -6}, {0, -4.62f}},
    };
    for (auto& [movement, from, end] : cases) {
        auto monster = spawn(from, movement);
        pass(2);
        EXPECT_LT(distance(placeOf(monster), end), 0.1f) << movement[0];
        manager.recycleAll();
    }
}

TEST_F(Monsters, TheyStandAtOnceWhenTheirSpeedIsTakenAway) {
    auto rat = spawn({3, 0});
    pass(0.5f);
    // -1 takes the whole speed away instead of turning the rat round. The exact comparison below
    // does not allow even one frame's step.
    manager.setSpeedMultiplier(-1);
    Vec2 place = placeOf(rat);
    pass(0.5f);
    EXPECT_EQ(placeOf(rat), place);
}

TEST_F(Monsters, TheyWalkAroundWhoStandsInTheWayAndGhostsThroughHim) {
    MonsterSpawnParam wall(false, false, true, true, {});
    wall.spawnPos = {0, 2};
    auto post = spawn("monster_toad", wall), rat = spawn({0, 4}), wisp = spawn({0, 5}, {}, "monster_wisp");
    post->applyKnockBack(1, {});
    float ratAside = 0, wispAside = 0;
    for (int frame = 0; frame < 200; ++frame) {
        frames();
        ratAside = std::max(ratAside, std::abs(placeOf(rat).x));
        wispAside = std::max(wispAside, std::abs(placeOf(wisp).x));
    }
    EXPECT_TRUE(rat->isCollidingPlayer && wisp->isCollidingPlayer);
    EXPECT_GT(ratAside, 0.4f);
    EXPECT_EQ(wispAside, 0);
    EXPECT_EQ(placeOf(post), Vec2(0, 2));
}

TEST_F(Monsters, ADashShowsItsWayFirstAndHurtsWhoStaysOnIt) {
    const List<std::string> dash{"Dash", "12", "24", "0.5", "0.5"};
    // Hits are not reset between the rounds, so the one without hits has to come first. A hero 1.5
    // aside is clear of the band, which reaches 0.33 to either side.
    for (bool stepsAside : {true, false}) {
        hero.setPosition({0, 0});
        auto wolf = spawn({0, 3}, dash, "monster_wolf");
        pass(0.25f);
        auto band = all<AreaIndicator>().at(0)->object().get<SpriteRenderer>();
        // The wolf starts at 3 and the band ends at -1, beyond the hero. The dash covers these
        // four units in half a second, after half a second of warning.
        EXPECT_NEAR(band->bounds().y, -1, 0.01f);
        EXPECT_NEAR(band->bounds().width, 0.66f, 0.01f);
        EXPECT_EQ(placeOf(wolf), Vec2(0, 3));
        if (stepsAside) hero.setPosition({1.5f, 0});
        pass(0.75f);
        EXPECT_TRUE(all<AreaIndicator>().empty());
        EXPECT_NEAR(placeOf(wolf).y, -1, 0.3f);
        EXPECT_EQ(hero.hits > 0, !stepsAside);

        pass(0.25f);
        EXPECT_EQ(all<AreaIndicator>().size(), 1u);
        kill(wolf);
        EXPECT_TRUE(all<AreaIndicator>().empty());
        pass(0.5f);
    }
}

TEST_F(Monsters, ADashWithoutWarningShowsNoBandNotEvenForAFrame) {
    // The third number is the length of the warning, here zero. Looking in each frame catches a
    // band that would be gone by the end.
    auto weed = spawn({0, 6}, {"Dash", "40", "9", "0", "4"}, "monster_tumbleweed");
    for (int frame = 0; frame < 32; ++frame) {
        frames();
        ASSERT_TRUE(all<AreaIndicator>().empty()) << frame;
    }
    EXPECT_LT(placeOf(weed).y, 5);
}

TEST_F(Monsters, ADasherOnTheHerosVerySpotShowsNoHeapOfBands) {
    spawn({0, 0}, {"Dash", "12", "24", "0.5", "0.5"}, "monster_wolf");
    pass(0.4f);
    EXPECT_LE(all<AreaIndicator>().size(), 1u);
}

TEST_F(Monsters, WithoutAHeroNobodyBitesOrShoots) {
    // The hero stays where he is, and only the manager no longer knows him. The six stand around
    // him at every 60 degrees, 0.6 units away, which is as near as a biting rat comes.
    manager.setTarget(nullptr);
    const List<std::string> ways[] = {{},
                                      {"Idle"},
                                      {"Straight"},
                                      {"Surround", "3"},
                                      {"Dash", "12", "24", "0.2", "0.2"},
                                      {"IdleShoot", "weapon_spit", "7"}};
    float angle = 0;
    for (auto& way : ways) spawn(Vec2::fromAngle(angle += 60) * 0.6f, way);
    pass(4);
    manager.setKnockBackAllEnemy(0.2f);
    pass(0.3f);
    EXPECT_EQ(hero.hits, 0);
}

TEST_F(Monsters, WhoIsNotSeenForTwoSecondsLeaves) {
    // The checks at 1.9 and 2.2 seconds lie on both sides of the limit. The returning one walks
    // from 9 to 5 in two seconds, as near as the seen one, so it comes into view in time.
    auto seen = spawn({0, 5}, {"Idle"}), unseen = spawn({0, 20}, {"Idle"}), returning = spawn({0, 9});
    MonsterSpawnParam wall(false, false, true, true, {});
    wall.spawnPos = {0, 30};
    auto immortal = spawn("monster_rat", wall);
    pass(1.9f);
    EXPECT_FALSE(unseen->inPool());
    pass(0.3f);
    EXPECT_TRUE(unseen->inPool());
    pass(2);
    EXPECT_FALSE(seen->inPool() || returning->inPool() || immortal->inPool());
}

TEST_F(Monsters, TurnsAreSpreadOverFrames) {
    std::vector<Ref<MonsterUnit>> rats;
    for (int slot = 0; slot < 1100; ++slot)
        rats.push_back(
            spawn({float(slot % 33) + 5, float(slot / 33) + 5}, {"Straight", "0"}, "monster_wisp"));
    // Angle 0 leads along x, so a larger x means that the slot has had a turn. Slot 110 has had
    // one after two frames, slot 5 only after three, and slot 120 has to wait longer still.
    auto hasMoved = [&](int slot) { return placeOf(rats[slot]).x > float(slot % 33) + 5; };
    frames(2);
    EXPECT_TRUE(hasMoved(110));
    EXPECT_FALSE(hasMoved(5));
    frames();
    EXPECT_TRUE(hasMoved(5));
    EXPECT_FALSE(hasMoved(120));
}

TEST_F(Monsters, AllAreThrownBackAndDoNothingElseMeanwhile) {
    auto rat = spawn({0.5f, 0});
    pass(0.5f);
    int bites = hero.hits, counter = rat->updatedFrame;
    manager.setKnockBackAllEnemy(0.5f);
    frames(31);
    EXPECT_GT(placeOf(rat).x, 1.4f);
    EXPECT_EQ(hero.hits, bites);
    EXPECT_EQ(rat->updatedFrame, counter);
    // The throw ends within these frames. A touch remembered from before it must not count as a
    // bite now that the rat is far off.
    frames(4);
    EXPECT_EQ(hero.hits, bites) << "a bite from afar";
}

TEST_F(Monsters, TheyAreThrownBackAsFarAtEveryFrameRate) {
    for (int framesASecond : {30, 60, 120, 240}) {
        auto rat = spawn({1, 0}, {"Idle"});
        manager.setKnockBackAllEnemy(0.5f);
        // Half a second at each rate, 15 steps at 30 and 120 steps at 240; the throw has to carry
        // about 1.2 units each time.
        runtime::Runtime::steps(framesASecond / 2, 1.0 / framesASecond);
        EXPECT_NEAR(placeOf(rat).x, 2.2f, 0.05f) << framesASecond;
        manager.recycleAll();
    }
}

TEST_F(Monsters, OneThatIsThrownBackShowsItsDashAnew) {
    auto wolf = spawn({0, 1.5f}, {"Dash", "12", "24", "0.5", "0.5"}, "monster_wolf");
    pass(0.25f);
    manager.setKnockBackAllEnemy(0.5f);
    pass(0.5f);
    Vec2 place = placeOf(wolf);
    // Had the old warning gone on, 0.25 and 0.4 seconds would exceed its 0.5, and the wolf would
    // be dashing. A warning begun anew is still running, with one band and the wolf in its place.
    pass(0.4f);
    EXPECT_EQ(all<AreaIndicator>().size(), 1u);
    EXPECT_LT(distance(placeOf(wolf), place), 0.1f);
}

TEST_F(Monsters, OneFromThePoolIsAsNew) {
    auto first = spawn({2, 0});
    UnitEntity firstLife = first->entity;
    EXPECT_EQ(firstLife.getRef<MonsterStatComponentData>().expBase, 3);
    kill(first);
    // The rat is already dead here, and killing all must not replace the hero as its killer.
    manager.killAllMonster();
    EXPECT_EQ(firstLife.getRef<DeathComponentData>().killerUnitEntity, hero.entity);
    pass(0.5f);
    EXPECT_EQ(manager.aliveMonsterCount(), 0);

    auto second = spawn({-2, 0});
    // What follows means something only if the pool gave back the same unit. firstLife still names
    // the entity of its former life, which must have become invalid.
    ASSERT_EQ(second, first);
    pass(1.5f);
    EXPECT_FALSE(firstLife.isValid());
    EXPECT_EQ(second->statData()->health(), 100);
    EXPECT_GT(hero.hits, 0);
}

TEST_F(Monsters, ThoseWhoAreAllKilledBiteNoMore) {
    auto rat = spawn({0.5f, 0});
    pass(0.5f);
    int bites = hero.hits;
    manager.killAllMonster();
    pass(0.25f);
    EXPECT_FALSE(rat->inPool());
    pass(0.25f);
    EXPECT_TRUE(rat->inPool());
    EXPECT_EQ(hero.hits, bites);
}

TEST_F(Monsters, EachToadSpitsForItselfWhileItLivesAndIsInRange) {
    const List<std::string> spitting{"IdleShoot", "weapon_spit", "4"};
    auto doomed = spawn({3, 0}, spitting, "monster_toad");
    spawn({-3, 0}, spitting, "monster_toad");
    spawn({0, 5}, spitting, "monster_toad");
    // Shots come about every three seconds. The toad at distance 5 is beyond its range of 4, so
    // two are in the air. The third hit comes from the second shot of the survivor, after the
    // doomed one has died.
    pass(3.1f);
    EXPECT_EQ(all<Projectile>().size(), 2u);
    pass(2.7f);
    EXPECT_EQ(hero.hits, 2);
    kill(doomed);
    pass(1.5f);
    EXPECT_EQ(hero.hits, 3);

    spawn({2, 2}, {"IdleShoot", "weapon_none", "4"});
    EXPECT_TRUE(log.has("weapon_none"));
    log.clear();
    pass(0.1f);
}

TEST_F(Monsters, AShotOfTheDeadHurtsForAboutASecond) {
    for (auto [wait, hits] : {std::pair(0.3f, 1), std::pair(2.0f, 0)}) {
        auto toad = spawn({0, 5}, {"IdleShoot", "weapon_spit", "20"}, "monster_toad");
        pass(3.1f);
        Ref shot = all<Projectile>().at(0);
        hero.setPosition(Vec2{5, 0});
        kill(toad);
        pass(wait);
        hero.hits = 0;
        hero.setPosition(shot->transform().at());
        pass(0.1f);
        EXPECT_EQ(hero.hits, hits) << wait;
        hero.setPosition(Vec2{0, 0});
        // Lets this shot leave the air, since the next round takes the first projectile it finds.
        pass(4);
    }
}

TEST_F(Monsters, ADeadToadsWeaponServesTheNextAsANewOneWould) {
    const List<std::string> spitting{"IdleShoot", "weapon_spit", "20"};
    auto weaponOf = [](const Ref<MonsterUnit>& toad) {
        return std::weak_ptr(toad->entity.getRef<MonsterAttackComponentData>().weaponInstance);
    };
    // It spits once, the hero steps aside, and it is gone while the shot flies on.
    auto liveAndDie = [&](const Ref<MonsterUnit>& toad) {
        // Each life draws the same random numbers, so the numbers of their shots can be compared:
        // the heir's must equal the first's, although its weapon has been used before.
        Random::seed(5);
        hero.setPosition(Vec2{0, 0});
        pass(3.1f);
        auto shots = all<Projectile>();
        EXPECT_EQ(shots.size(), 1u);
        int number = shots.at(0)->targetingStats.takeEffectRequestIdx;
        hero.setPosition(Vec2{3, 0});
        kill(toad);
        pass(1.1f);
        return number;
    };
    auto first = spawn({0, 5}, spitting, "monster_toad");
    auto weapon = weaponOf(first);
    int number = liveAndDie(first);

    ASSERT_EQ(all<Projectile>().size(), 1u);
    auto early = spawn({0, 5}, spitting, "monster_toad");
    EXPECT_NE(weaponOf(early).lock(), weapon.lock()) << "its shot is still in the air";
    kill(early);
    pass(3);

    auto heir = spawn({0, 5}, spitting, "monster_toad");
    EXPECT_EQ(weaponOf(heir).lock(), weapon.lock());
    EXPECT_EQ(liveAndDie(heir), number);
}

// There only under the address sanitizer.
extern "C" [[gnu::weak]] int __sanitizer_install_malloc_and_free_hooks(void (*)(const volatile void*,
                                                                                std::size_t),
                                                                       void (*)(const volatile void*));

TEST_F(Monsters, WalkingBitingAndBeingHitAllocateNothing) {
    static int allocations = 0;
    if (!__sanitizer_install_malloc_and_free_hooks) GTEST_SKIP() << "Only the sanitizer can count.";
    DamagePopUpEvent::instance().initialize();
    std::vector<Ref<MonsterUnit>> rats;
    rats.push_back(spawn({1, 0}));
    for (float angle = 0; angle < 360; angle += 9) rats.push_back(spawn(Vec2::fromAngle(angle) * 3));
    auto fight = [&](int count) {
        for (int i = 0; i < count; ++i, frames()) strike(rats[i % rats.size()], 0.1f);
    };
    // The first 200 blows, nearly five for each of the 41 rats, fill the pools before the counting
    // starts.
    fight(200);
    __sanitizer_install_malloc_and_free_hooks([](const volatile void*, std::size_t) { ++allocations; },
                                              [](const volatile void*) {});
    fight(200);
    EXPECT_EQ(+allocations, 0);
}

TEST_F(Monsters, DashersAndShootersFollowTheDeadWithoutAllocating) {
    static int allocations = 0;
    if (!__sanitizer_install_malloc_and_free_hooks) GTEST_SKIP() << "Only the sanitizer can count.";
    __sanitizer_install_malloc_and_free_hooks([](const volatile void*, std::size_t) { ++allocations; },
                                              [](const volatile void*) {});
    const List<std::string> way{"DashShoot", "12", "24", "0.2", "0.2", "weapon_spit", "7"};
    for (int life = 0; life < 2; ++life) {
        kill(spawn({0, 5}, way, "monster_toad"));
        pass(2);
    }
    // Made before the counter is set to zero, so its strings do not count; the param, made
    // afterwards, does. The factory is asked directly because spawn would preload again within the
    // count.
    MonsterConfig config{.monsterId = "monster_toad",
                         .assetPath = MonsterInfo::manager().get("monster_toad")->assetPath,
                         .hpBase = 1};
    allocations = 0;
    MonsterSpawnParam param(true, false, false, true, way);
    UnitEntity toad = MonsterFactory::create(config, param);
    EXPECT_EQ(+allocations, 0);
    EXPECT_TRUE(toad.getRef<MonsterAttackComponentData>().weaponInstance);
}
