// What must hold for each boss of the game, whatever his tree is like.
#include <map>
#include <set>

#include "battle/bosses/bossskills.h"
#include "battle/combat/dungeonrecorder.h"
#include "battle/effects/areaindicator.h"
#include "battle/monsters/huntingground.h"
#include "battle/projectiles/projectile.h"

using namespace Tavik;

namespace {

constexpr float HERO = 0.3f;  // his radius
constexpr float PACE = 3.2f;  // that of the slowest hero

// What a watchful player sees coming: marks on the ground, and shots that keep their course.
class Lookout {
public:
    // Velocity comes from two looks at the same shot, so one seen for the first time counts as
    // standing still. The pointer is only a key, and a pooled projectile can come back under it:
    // an age that has not grown marks a new flight, and also rules out a division by zero.
    // Building a new map forgets shots that are gone.
    void watch() {
        _marks = EmptyField::all<AreaIndicator>();
        std::map<Projectile*, Shot> shots;
        for (auto& shot : EmptyField::all<Projectile>()) {
            Vec2 at = shot->transform().at();
            auto known = _shots.find(shot.orNull());
            bool isKnown = known != _shots.end() && known->second.age < shot->age();
            Vec2 velocity = isKnown ? (at - known->second.at) / (shot->age() - known->second.age) : Vec2();
            shots[shot.orNull()] = {at, velocity, shot->transform().localScale().x / 2, shot->age()};
        }
        _shots = shots;
    }

    // He stands still, unless another way is safer.
    Vec2 safestWay(Vec2 from) const {
        Vec2 best;
        // Standing still sets the value to beat. Another of the 16 ways must be strictly safer,
        // and the search ends as soon as one is free of danger.
        float least = dangerOf(from, {});
        for (float degrees = 0; degrees < 360 && least > 0; degrees += 22.5f)
            if (float danger = dangerOf(from, Vec2::fromAngle(degrees)); danger < least)
                least = danger, best = Vec2::fromAngle(degrees);
        return best;
    }

private:
    struct Shot {
        Vec2 at, velocity;
        float radius, age;
    };

    // Walks the way in steps of 0.06 seconds up to 0.78 and adds up how deep the hero would be in
    // shots and marks. A shot's overlap is divided by the time, so 0.12 counts 2 at the first step
    // but only 0.2 after 0.6 seconds. Marks weigh the same at each step, and more the deeper he
    // stands, which draws him outwards even if he cannot leave in time.
    float dangerOf(Vec2 from, Vec2 way) const {
        constexpr float SPARE = 0.12f;
        float danger = 0;
        for (float time = 0.06f; time < 0.8f; time += 0.06f) {
            Vec2 place = from + way * (PACE * time);
            for (auto& [projectile, shot] : _shots)
                danger += std::max(0.f, shot.radius + HERO + SPARE -
                                            distance(place, shot.at + shot.velocity * time)) /
                          time;
            for (auto& mark : _marks) danger += std::max(0.f, HERO + SPARE - distanceTo(*mark, place));
        }
        return danger;
    }
    // Below 0 inside of it.
    static float distanceTo(const AreaIndicator& mark, Vec2 place) {
        Rect box = mark.object().get<SpriteRenderer>()->localBounds();
        Vec2 inside = mark.transform().toLocal(place).xy() - box.center();
        bool isDisc = box.y < 0;
        if (isDisc) return inside.length() - box.width / 2;
        // The larger overhang decides. Beyond a corner this is less than the true distance: 3 and
        // 4 over give 4, not 5.
        return std::max(std::abs(inside.x) - box.width / 2, std::abs(inside.y) - box.height / 2);
    }

    // Read live, unlike the copied shots, so watch() should come right before safestWay().
    std::vector<Ref<AreaIndicator>> _marks;
    std::map<Projectile*, Shot> _shots;
};

struct EveryBoss : HuntingGround, testing::WithParamInterface<std::string> {
    // So badly hurt that he shows all that he can do.
    Ref<MonsterUnit> summon() {
        MonsterSpawnParam param(true, true, false, false, {});
        param.spawnPos = hero.targetingPosition() + Vec2{0, 5};
        auto boss = spawn(GetParam(), param);
        strike(boss, 8);
        return boss;
    }
    // Taken from the skills he carries, not from his tree, so a skill that the tree never casts
    // shows up as missing.
    static std::set<std::string> skillsOf(const MonsterUnit& boss) {
        std::set<std::string> skills;
        for (auto& skill : boss.object().getInChildren<MonsterSkillConfigHolder>()->skillConfigs)
            skills.insert(skill->skillId);
        return skills;
    }
    // Only damage recorded under these ids is summed.
    static double damageBy(const std::set<std::string>& skills) {
        double sum = 0;
        for (auto& id : skills) sum += DungeonRecorder::instance().getDamageStat(id);
        return sum;
    }
};

}

TEST_P(EveryBoss, CastsAllHisSkillsAndWarnsFirst) {
    auto boss = summon();
    std::set<std::string> cast;
    // Far enough back that a first shot without any mark before it fails the check.
    double markedAt = -99;
    // Ends early once every skill has been seen. Each look refreshes the time while a mark is
    // visible, so the check measures the gap since the last one, and only for the first shot of a
    // skill.
    for (int frame = 0; frame < 60 * 64 && cast != skillsOf(*boss); frame += 4, frames(4)) {
        if (!all<AreaIndicator>().empty()) markedAt = DungeonTime::time();
        for (auto& shot : all<Projectile>())
            if (cast.emplace(shot->targetingStats.hitChannel.id).second) {
                EXPECT_LT(DungeonTime::time() - markedAt, 1.5) << shot->targetingStats.hitChannel.id;
            }
    }
    EXPECT_EQ(cast, skillsOf(*boss));
    // Gives the last shots time to land on the hero, who has not moved.
    pass(3);
    EXPECT_GT(damageBy(cast), 0);
}

TEST_P(EveryBoss, CanBeDodgedByTheSlowestHero) {
    auto boss = summon();
    Lookout lookout;
    Vec2 way;
    for (int frame = 0; frame < 40 * 64; ++frame, frames()) {
        // He makes up his mind every fourth frame but walks in each, as a person would between two
        // decisions.
        if (frame % 4 == 0) {
            lookout.watch();
            way = lookout.safestWay(hero.targetingPosition());
        }
        hero.setPosition(hero.targetingPosition() + way * (PACE * FRAME));
        Vec2 toBoss = placeOf(boss) - hero.targetingPosition();
        // With nothing to avoid he backs off from a boss closer than 3, to have room for the next
        // attack.
        if (way == Vec2() && toBoss.length() < 3)
            hero.setPosition(hero.targetingPosition() - toBoss.normalized() * (PACE * FRAME));
    }
    // This player sees less than a second ahead and learns nothing, so one heavy hit is forgiven.
    constexpr float HEAVIEST = 9;
    EXPECT_LE(damageBy(skillsOf(*boss)), HEAVIEST * boss->statData()->Attack);
}

TEST_P(EveryBoss, LeavesNothingBehindWheneverHeDies) {
    // From a death on arrival to deaths in the middle of warnings and attacks. Marks must vanish
    // at once, while the boss and his shots get up to 192 frames and two more.
    for (float lifetime : {0.f, 1.5f, 2.1f, 2.9f, 4.4f, 6.3f}) {
        auto boss = summon();
        pass(lifetime);
        kill(boss);
        EXPECT_TRUE(all<AreaIndicator>().empty()) << lifetime;
        for (int frame = 0; frame < 3 * 64 && !boss->inPool(); ++frame) frames();
        frames(2);
        EXPECT_TRUE(boss->inPool()) << lifetime;
        EXPECT_TRUE(all<Projectile>().empty()) << lifetime;
    }
}

// A new boss only has to be added here. The last argument names each test after the boss's id.
INSTANTIATE_TEST_SUITE_P(Bosses, EveryBoss,
                         testing::Values("monster_ogre", "boss_owl", "boss_dragon", "boss_sandman",
                                         "boss_queen", "boss_tollkeeper", "boss_sleepwalker", "boss_gloam"),
                         [](auto& boss) { return boss.param; });
