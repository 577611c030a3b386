/*
 * Plays whole boss fights frame by frame and checks what a player would notice: marks on the
 * ground, hits, movement and what is left after death. Bosses come from the monster pool, either
 * with their own behaviour tree or, through summonWith, with a short sequence of tasks written as
 * JSON. Marks are read from the sprites of the live AreaIndicators, and the same reading steers a
 * hero who dodges. Tests that summon several bosses recycle them between rounds, so that no mark
 * or shot of one reaches the next.
 */
#include <nlohmann/json.hpp>
#include <set>

#include "battle/bosses/bossskills.h"
#include "battle/bosses/bossunit.h"
#include "battle/effects/areaindicator.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/monsters/huntingground.h"
#include "battle/monsters/monstercomponents.h"
#include "battle/monsters/surroundings.h"
#include "battle/projectiles/projectile.h"
#include "runtime/behaviour/behaviourtree.h"
#include "runtime/figures/figurerenderer.h"

using namespace Tavik;
using runtime::BehaviourTree;

namespace {

struct Bosses : HuntingGround {
    static Ref<MonsterUnit> summon(const std::string& id, Vec2 at) {
        MonsterSpawnParam param(true, true, false, false, {});
        param.spawnPos = at;
        return spawn(id, param);
    }
    // An ogre who finds the hero, does what the tasks say, and then rests.
    static Ref<MonsterUnit> summonWith(const std::string& tasks, Vec2 at) {
        auto ogre = summon("monster_ogre", at);
        // The tree he was spawned with has to go, or it would move him alongside the given tasks.
        runtime::destroy(ogre->object().get<BehaviourTree>());
        auto& tree = ogre->object().add<BehaviourTree>();
        // Several tasks in one string need their own commas between them, as TELEPORT and MARK
        // below show. The long pause keeps him where the tasks left him while a test looks.
        auto text = R"({"Sequence": ["GetCharacter", )" + tasks + R"(, {"Pause": {"seconds": 99}}]})";
        tree.behaviour = makePtr<runtime::Behaviour>(
            runtime::Behaviour{makePtr<runtime::Json>(runtime::parseJson(text, "tree"))});
        // Tasks refer to him as "$boss", and this tree has not been told who that is.
        tree.variables.get<Ref<DamageableUnit>>("boss") = ogre;
        // Switched off and on only now, so that whatever enabling starts finds both the behaviour
        // and the variable.
        tree.setEnabled(false);
        tree.setEnabled(true);
        return ogre;
    }

    // Whether a hero who stands there touches a mark on the ground.
    static bool isMarked(Vec2 place) {
        constexpr float HERO = 0.3f, SPARE = 0.1f;
        return std::ranges::any_of(all<AreaIndicator>(), [&](auto& mark) {
            auto sprite = mark->object().template get<SpriteRenderer>();
            Vec2 inside = mark->transform().toLocal(place).xy();
            Rect box = sprite->localBounds();
            if (box.y < 0) return inside.length() < box.width / 2 + HERO + SPARE;
            return Rect::around(box.center(), box.size() + Vec2{2, 2} * (HERO + SPARE)).contains(inside);
        });
    }
    // The nearest place that is not.
    static Vec2 shelterFrom(Vec2 place) {
        for (float far = 0; far < 5; far += 0.1f)
            for (float degrees = 0; degrees < 360; degrees += 15)
                if (Vec2 there = place + Vec2::fromAngle(degrees) * far; !isMarked(there)) return there;
        // With no free place within 5 the answer is the place itself, so a dodging hero stays put.
        return place;
    }
};

// Notes the skills by which it is hurt.
struct Witness : Dummy {
    std::set<std::string> hurtBy;
    // Only effects that did damage count, and the set keeps each skill once however often it hits.
    void onEffectTaken(const TakeEffectResult& result) override {
        if (hasFlag(result.flags, TargetHitFlag::Damaged))
            hurtBy.emplace(result.targetingStats.hitChannel.id);
    }
};

}

TEST_F(Bosses, OneWarnsAttacksDiesAndComesASecondTime) {
    int disappeared = 0;
    auto listening = DungeonEventSystem::instance()->unitEntityEvents().subscribe(
        UnitEntityEvent::Key::BossDisappear, [&](const UnitEntityEvent&) { ++disappeared; });
    Ref<MonsterUnit> first;
    // The second life must reuse the pooled object of the first and show nothing of it: no expiry
    // left on the entity, no motion still playing, and one BossDisappear for each life.
    for (int life = 1; life <= 2; ++life) {
        auto ogre = summon("monster_ogre", {0, 6});
        if (life == 1) first = ogre;
        ASSERT_EQ(ogre, first);
        EXPECT_FALSE(ogre->entity.has<ExpireComponentData>());
        auto& actor = ogre->object().getInChildren<runtime::FigureRenderer>()->actor;
        EXPECT_FALSE(actor.playing(9));
        int hits = hero.hits;

        // First the warning at the hero's place without a hit, then the attack. He started at y 6,
        // so a place below -1 means that he went past the hero.
        pass(2);
        EXPECT_TRUE(isMarked({})) << life;
        EXPECT_EQ(actor.playing(1)->motion->name, "attack");
        EXPECT_EQ(hero.hits, hits);
        pass(1.2f);
        EXPECT_LT(placeOf(ogre).y, -1);
        EXPECT_GT(hero.hits, hits);

        while (all<AreaIndicator>().empty()) frames();
        // He is killed just after a new mark has appeared, when an attack is under way. The -1
        // shows whether the health bar was told at all, since the last report must be 0.
        float health = -1;
        auto bar = ogre->entity.getRef<BossStatComponentData>().onHpChanged.register_(
            [&](float left, float) { health = left; });
        kill(ogre);
        EXPECT_EQ(health, 0);
        EXPECT_TRUE(all<AreaIndicator>().empty());
        // Long enough for the attack that was announced to land if his death had not called it
        // off.
        hits = hero.hits;
        pass(1.1f);
        EXPECT_EQ(hero.hits, hits);
        EXPECT_EQ(disappeared, life);
        // The next round depends on this: only a boss who is back in the pool can be handed out
        // again.
        EXPECT_TRUE(ogre->inPool());
    }
}

TEST_F(Bosses, EverySkillHitsWhoStaysAndMissesWhoLeavesItsMark) {
    struct Case {
        std::string boss;
        std::set<std::string> skills;
    };
    const Case cases[] = {{"monster_ogre", {"stomp", "rock"}},
                          {"boss_owl", {"feathers", "talons"}},
                          {"boss_dragon", {"breath", "meteor", "tail"}}};
    constexpr float PACE = 3.2f;  // that of the slowest hero
    auto& object = place("Character", {});
    object.add<runtime::CircleCollider>().setRadius(0.3f);
    auto& witness = object.add<Witness>();
    // The witness takes over the hero's entity and becomes the registered target. The hero's own
    // object is switched off, so hits can only land on the one who notes them.
    witness.setEntityRef(hero.entity);
    TargetLookUpTable::registerTarget(witness, object);
    hero.object().setActive(false);
    manager.setTarget(witness);

    for (auto& [id, skills] : cases)
        for (bool dodges : {false, true}) {
            witness.setPosition({0, 0});
            witness.hurtBy.clear();
            summon(id, {0, 5});
            for (int frame = 0; frame < 30 * 64; ++frame, frames()) {
                Vec2 here = witness.targetingPosition();
                // One frame's walk towards shelter, chosen afresh each frame because marks come
                // and go.
                if (dodges)
                    witness.setPosition(here + (shelterFrom(here) - here).normalized() * (PACE * FRAME));
            }
            witness.hurtBy.erase("Monster");  // his touch
            EXPECT_EQ(witness.hurtBy, dodges ? std::set<std::string>() : skills) << id;
            // Without this the next boss would meet the shots and marks of this one.
            manager.recycleAll();
        }
}

TEST_F(Bosses, TheSandmanMarksTheWayOfEachSplinterOfHisFan) {
    summon("boss_sandman", {1, 5});
    std::set<int> marked, flown;  // whole degrees
    for (int frame = 0; frame < 15 * 64 && flown.empty(); ++frame, frames()) {
        // Overwritten as long as bands are visible, so it ends up with the last directions shown
        // before the glass flies.
        if (auto bands = all<AreaIndicator>(); !bands.empty()) {
            marked.clear();
            for (auto& band : bands)
                marked.insert(int(std::lround(band->transform().angle() + 90 + 360)) % 360);
        }
        for (auto& shot : all<Projectile>())
            if (shot->targetingStats.hitChannel.id == "glass")
                flown.insert(int(std::lround(shot->transform().angle() + 360)) % 360);
    }
    // Equal directions would fall together in the set, so this also demands five different ones.
    ASSERT_EQ(flown.size(), 5u);
    for (int way : flown)
        EXPECT_TRUE(std::ranges::any_of(marked, [&](int band) { return std::abs(band - way) <= 1; })) << way;
}

TEST_F(Bosses, AHurtOneHasMoreToShowAndHisShotsGoWithHim) {
    for (auto* id : {"boss_owl", "boss_dragon"}) {
        auto boss = summon(id, {0, 5});
        strike(boss, 6);
        pass(2.3f);
        EXPECT_GE(all<Projectile>().size(), 10u) << id;
        manager.recycleAll();
        // Recycling the boss must take the shots in the air with him.
        EXPECT_TRUE(all<Projectile>().empty());
    }
}

TEST_F(Bosses, TasksTakeHimWhereTheySay) {
    struct Case {
        std::string tasks;
        Vec2 from, to;
    };
    // Makes a stored position visible: he jumps to what the task before it left in "$aim".
    const std::string TELEPORT = R"(, {"TeleportToPos": {"targetPos": "$aim"}})";
    // Makes success visible: the sequence goes on to this jump only if the task before it
    // succeeded. In the range cases 3.9 is within 4 and he lands on (1, 1), while exactly 4 is not
    // and he stays.
    const std::string MARK = R"(, {"TeleportToPos": {"targetPos": "[1, 1]"}})";
    // The hero stands at the origin. With a relative offset y counts along the boss's way to him
    // and x to the right of it: from (-4, 0) the way is +x, so [1, 2] leads to (2, -1).
    const Case cases[] = {
        {R"({"Dash": {"speed": 30, "passThrough": true}})", {1, 0}, {-0.6665f, 0}},
        {R"({"Dash": {"speed": 30, "extraDistance": 3, "passThrough": true}})", {0, 4}, {0, -1}},
        {R"({"Dash": {"speed": 30, "extraDistance": 30, "passThrough": true, "isClampInsideBossWall": true}})",
         {0, 4},
         {0, -4.45f}},
        {R"({"Dash": {"speed": 12, "extraDistance": 3}})", {0, 3.02f}, {0, 0.895f}},
        {R"({"MoveTowardsPlayer": {"progressTime": 0.5}})", {4, 0}, {3, 0}},
        {R"({"GetCharacterPos": {"storePos": "$aim", "isSetOffset": true, "isOffsetRelativeByDir": true, "offset": "[1, 2]"}})" +
             TELEPORT,
         {-4, 0},
         {2, -1}},
        {R"({"GetCharacterPos": {"storePos": "$aim", "maxDistance": 3}})" + TELEPORT, {4, 0}, {3, 0}},
        {R"({"RangeComparision": {"unit1": "$boss", "unit2": "$player", "range": 4}})" + MARK,
         {3.9f, 0},
         {1, 1}},
        {R"({"RangeComparision": {"unit1": "$boss", "unit2": "$player", "range": 4}})" + MARK,
         {4, 0},
         {4, 0}},
        {R"({"UnitHpCondition": {"targetUnit": "$boss", "operation": "EqualTo", "targetHealth": 0.95}})" +
             MARK,
         {4, 0},
         {1, 1}},
        {R"({"FireProjectile": {"skillId": "juggle"}})" + MARK, {4, 0}, {4, 0}},
    };
    // A wall at y -5 that keeps the whole body inside. The long dash ends at -4.45, which is a
    // radius of 0.55 above it.
    Surroundings::bossWall = [](Vec2 place, float radius) {
        return Vec2{place.x, std::max(place.y, radius - 5)};
    };
    for (auto& [tasks, from, to] : cases) {
        auto ogre = summonWith(tasks, from);
        pass(1.5f);
        EXPECT_LT(distance(placeOf(ogre), to), 0.01f) << tasks;
        manager.recycleAll();
    }
    auto ogre = summonWith(R"({"TeleportTowardsPlayer": {"minDistance": 2, "maxDistance": 3}})", {0, 9});
    frames();
    // Anything from 2 to 3 away from the hero will do, as the task leaves the exact place open.
    EXPECT_NEAR(placeOf(ogre).length(), 2.5f, 0.5f);
}

TEST_F(Bosses, AMarkCanFollowTheHeroAndEndsWithItsTask) {
    summonWith(
        R"({"ShowTargetToUnitAction": {"type": "Line", "toUnit": "$player", "width": 1, "duration": 1}})",
        {0, 4});
    // The task must have begun before the hero moves; otherwise the line would simply start out in
    // the new direction.
    frames();
    hero.setPosition({3, 4});
    pass(0.5f);
    EXPECT_TRUE(isMarked({3, 4}));
    EXPECT_FALSE(isMarked({}));
    pass(0.5f);
    EXPECT_TRUE(all<AreaIndicator>().empty());
}

TEST_F(Bosses, SkillsThatOthersCastHitInTheNameOfTheFirst) {
    auto record = makePtr<UnitSkillConfigSO>();
    record->skillId = "comet";
    record->onHit = makePtr<UnitSkillConfigSO>();
    record->onHit->onExpire = makePtr<UnitSkillConfigSO>();
    record->onHit->onExpire->emitCount = 7;
    // Only the outermost record has a skillId. The skill cast on the expiry of the one cast on a
    // hit still bears "comet" as its channel but keeps its own emit count of 7.
    auto last =
        MonsterSkillDeployerBuilder::BuildDeployer(record, hero)->subDeployer_OnHit->subDeployer_OnExpire;
    EXPECT_EQ(last->hitChannel, HitChannel("comet", HitChannel::SourceType::Boss));
    EXPECT_EQ(last->skillStat->emitCount(), 7);

    EXPECT_FALSE(MonsterSkillDeployerBuilder::BuildDeployer(nullptr, hero));
    EXPECT_TRUE(log.has("Missing Skill Config"));
    log.clear();
}
