// Tells how hard the stages are: what arrives, and what a team can do about it.
//
//   stagebalance build/test              a newcomer's team
//   stagebalance build/test 60 700       heroes with 60 attack and 700 health each, as cards show them
//
// It plays each stage roughly. Three heroes take part; every other level-up goes to their weapons, the rest
// to supplies. Monsters gather around the player on a circle of 5 units, and what a projectile sweeps over is
// hit.
#include <cstdio>
#include <cstdlib>

#include "data/battle/attackskillinfo.h"
#include "data/battle/dungeoninfo.h"
#include "data/battle/stageinfo.h"
#include "data/battle/weaponinfo.h"
#include "data/roster/charactercardinfo.h"
#include "data/roster/characterlevelinfo.h"
#include "data/table/configdataloader.h"
#include "data/table/infoutil.h"

using namespace Tavik;

namespace {

// Lengths from the tables are divided by UNIT before they are compared with the circle of 5, whose
// area is about 78.5.
constexpr float PI = 3.14159f, UNIT = 3, CROWDED_AREA = PI * 5 * 5, TOUCHES_A_SECOND = 5;
// The first one starts with a weapon of level 1; the places match those of the levels in
// damagePerSecond.
constexpr std::string_view TEAM[] = {"character_22", "character_24", "character_26"};

struct Hero {
    float attack, health;
};

// What one cast does with an attack of 1, when so many monsters stand around the player.
float damageOf(const AttackSkillLevelInfo& skill, float monsters) {
    // The first variable of the hit box is its width, or the radius of a circle, and the last its
    // length. With a single variable both are the same.
    auto shape = ZephGameEngine::InfoUtil::parseCommand(skill.hitBox);
    float width = std::strtof(shape.variables[0].c_str(), nullptr) / UNIT;
    float length = std::strtof(shape.variables.back().c_str(), nullptr) / UNIT,
          range = skill.emitRange / UNIT;
    bool isRound = shape.type == "Circle", isAimed = skill.directionSpace != DirectionType::World;
    // Something that keeps to the player's space at a distance, without aiming, is taken to circle
    // around the player.
    bool turns = skill.positionSpace == TransformationSpace::Local && !isAimed && range > 0;

    float area = isRound ? PI * width * width : width * length, times = 1;
    if (turns) {
        // The ring it sweeps: the circumference times the full width of the projectile. Speed
        // counts as degrees a second here, so 180 for 4 seconds makes 2 turns, and each turn hits
        // again.
        area = 2 * PI * range * 2 * width;
        times = skill.projectileSpeed * skill.lifetime / 360;
    } else if (isRound && skill.projectileSpeed > 0) {
        // A flying circle also covers the strip behind it, at most 5 units long because the crowd
        // ends there. Radius 1, speed 6 and 1 second give 2 units of way and an area of 3.14 + 4.
        area += 2 * width * std::min(skill.projectileSpeed / UNIT * skill.lifetime, 5.0f);
    } else if (skill.hitCooldown > 0) {
        // Something that stays hits again after each cooldown: 2 seconds with a cooldown of 0.5
        // make 4 hits, and there is at least one.
        times = std::max(1.0f, std::floor(skill.lifetime / skill.hitCooldown));
    }
    // The crowd is spread evenly, so the share of the area is the share of monsters hit: 7.14 of
    // 78.5 among 20 monsters makes 1.8 hits.
    float hits = monsters * std::min(area / CROWDED_AREA, 1.0f);
    // What is aimed finds at least one target however thin the crowd is. The limit comes
    // afterwards and so has the last word.
    if (isAimed || skill.orbitType == SkillOrbitType::Point) hits = std::max(hits, 1.0f);
    if (skill.hitLimit > 0) hits = std::min(hits, float(skill.hitLimit));

    // Follow-up skills are added once for each projectile, whatever the number of hits. The
    // recursion ends where a skill names no other, so the tables must not hold a circle of them.
    float damage = skill.damageMultiplier * hits * times;
    for (auto* then : {&skill.subEmitter_OnExpire, &skill.subEmitter_OnHit})
        if (!then->isNullOrEmpty())
            damage += damageOf(AttackSkillInfo::manager().get(then->id)->getLevelInfo(then->level), monsters);
    return damage * float(skill.emitCount);
}

// A team after so many level-ups.
float damagePerSecond(Hero hero, int levelUps, float monsters) {
    // An odd level-up goes to the supplies: of 5, 2 are for weapons and 3 for supplies.
    int forWeapons = levelUps / 2, forSupplies = levelUps - forWeapons;
    int levels[] = {1, 0, 0};  // the others join by a level-up; 6 is the final form
    // Raises the lowest weapon, the first among equals: 1 0 0 becomes 1 1 0, then 1 1 1, then 2 1
    // 1.
    for (int i = 0; i < forWeapons; ++i) ++*std::min_element(levels, levels + 3);
    float damage = 0;
    for (int i = 0; i < 3; ++i) {
        auto& weapon =
            WeaponInfo::manager().get(CharacterCardInfo::manager().get(std::string(TEAM[i]))->mainWeaponId);
        auto& skills = levels[i] > 5 ? weapon->finalForm[0].skills : weapon->getLevelInfo(levels[i]).skills;
        for (auto& skill : skills) {
            // A hero who has not joined yet does no damage.
            if (levels[i] == 0) continue;
            auto& level = AttackSkillInfo::manager().get(skill.id)->getLevelInfo(skill.level);
            // Despite its name, castFrequency is used as the seconds between two casts: 2 halves
            // the damage per second.
            damage += damageOf(level, monsters) / level.castFrequency;
        }
    }
    // Of ten supplies, whetstone and hourglass together are worth about 4 percent a level.
    return damage * hero.attack * (1 + 0.04f * float(forSupplies));
}

// The living monsters of one wave, in fractions, and the health they have left together. The
// pointer leads into the stage, which outlives the crowd.
struct Crowd {
    const WaveInfo* wave;
    float count = 0, health = 0;
};

// Goes through the stage second by second: monsters arrive, the team strikes, experience is
// gained, then the events of that second take place. Levels gained from the waves raise the damage
// from the next second on.
void play(const StageInfo& stage, Hero hero) {
    std::printf("\n%s\n  time  level  damage/s  arriving/s  monsters  lives with 3 at the heels\n",
                stage.stageId.c_str());
    // The last event ends the simulation; waves that would go on after it are not played further.
    float end = 0, experience = 0;
    for (auto& event : stage.eventInfos) end = std::max(end, event.startTime);
    int level = 1;
    auto gain = [&](float amount) {
        experience += amount;
        // One gain can lift several levels, and the rest is kept: if the levels need 10 and 15, a
        // gain of 30 leads to level 3 with 5 left. Past the last row of the table the level stays.
        for (Info<DungeonLevelInfo> row;
             DungeonLevelInfo::manager().tryGetValue(level, row) && experience >= float(row->expToNextLevel);
             ++level)
            experience -= float(row->expToNextLevel);
    };

    std::vector<Crowd> crowds;
    for (auto& wave : stage.waveInfos) crowds.push_back({&wave});
    for (int time = 0; time <= int(end); ++time) {
        float monsters = 0, arriving = 0, health = 0, attack = 0;
        for (auto& crowd : crowds) {
            auto& wave = *crowd.wave;
            // The maximum applies to those alive now, so a wave refills as its monsters fall. An
            // interval of 2 adds half a monster and half its health each second.
            if (time >= wave.startTime && time < wave.endTime && crowd.count < float(wave.maximum)) {
                crowd.count += 1 / wave.interval;
                crowd.health += float(wave.hp) / wave.interval;
                arriving += float(wave.hp) / wave.interval;
            }
            monsters += crowd.count;
            health += crowd.health;
            attack = std::max(attack, crowd.count > 0.5f ? float(wave.atk) : 0);
        }
        // The share of all health that falls in this second, taken from every crowd alike. A
        // damage of 300 against 1200 removes a quarter of each. The lower bound of 1 avoids a
        // division by zero on an empty field.
        float damage = damagePerSecond(hero, level - 1, monsters),
              part = std::min(1.0f, damage / std::max(health, 1.0f));
        for (auto& crowd : crowds) {
            gain(crowd.count * part * float(crowd.wave->exp));
            crowd.count *= 1 - part;
            crowd.health *= 1 - part;
        }
        if (time % 30 == 0)
            std::printf("%6d %6d %9.0f %11.0f %9.0f %8.0f s\n", time, level, damage, arriving, monsters,
                        3 * hero.health / std::max(1.0f, 3 * attack * TOUCHES_A_SECOND));
        for (auto& event : stage.eventInfos) {
            // An event belongs to the second in which it starts: 90.5 is played at 90. One without
            // health has nothing to fight.
            if (int(event.startTime) != time || event.hp == 0) continue;
            gain(float(event.exp * event.totalSpawn * std::max(1, event.repeat)));
            // A swarm only brings its experience. Other events clear the field and are fought
            // alone, and the clock does not wait for that fight.
            if (event.eventType == StageEventType::MonsterSwarm) continue;
            for (auto& crowd : crowds) crowd.count = crowd.health = 0;
            float alone = damagePerSecond(hero, level - 1, float(event.totalSpawn));
            std::printf("%6d %6d  %d x %s: %.0f s of fight, lives %.0f s at its side\n", time, level,
                        event.totalSpawn, event.enemy.c_str(), float(event.hp * event.totalSpawn) / alone,
                        3 * hero.health / (float(event.atk) * TOUCHES_A_SECOND));
        }
    }
}

// Fills the tables that the managers read, so it has to run before anything asks them.
void load(const std::string& folder) {
    auto source = [&](const char* root) {
        return makePtr<ByteConfigInfoSource>(folderContent(folder + root), makePtr<BinaryRecordSerializer>());
    };
    OrderedMap<ConfigDataType, Ptr<IConfigInfoSource>> sources;
    sources.add(ConfigDataType::Byte, source("/ConfigData"));
    ConfigDataLoader(gameTables(), {}).loadConfigInfo(sources).value();
}

}

int main(int count, char** arguments) {
    // Attack and health come as a pair, so a single one of them is refused too.
    if (count != 2 && count != 4) {
        std::fputs("usage: stagebalance FOLDER_WITH_COMPILED_TABLES [ATTACK HEALTH]\n", stderr);
        return 1;
    }
    try {
        load(arguments[1]);
        auto& first = CharacterLevelInfo::manager().get(1);
        Hero hero{float(first->levelAttackBase), float(first->levelHealthBase)};
        if (count == 4) hero = {std::strtof(arguments[2], nullptr), std::strtof(arguments[3], nullptr)};
        for (auto& stage : StageInfo::manager().values()) play(*stage, hero);
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
}
