#pragma once
// What happens in a stage, and when. Times are seconds of the stage's clock, which stands still in boss
// fights.
#include "data/table/configinfo.h"

namespace Tavik {

// How a spawn places its monsters. The lowest bit marks a wall: its monsters do not move.
NAMED_ENUM(SpawnPattern, std::int32_t, Normal = 0, Wall = 1, Ring = 2, RingWall = 3, Square = 4,
           SquareWall = 5, Horde = 6, DropCenter = 8, Vertical = 10, VerticalWall = 11, Horizontal = 12,
           HorizontalWall = 13, Boss = 14, );

NAMED_ENUM(StageEventType, std::uint8_t, None, MonsterSwarm,
           MiniBoss,          // removes all others
           Boss,              // the same; with the option "final" the stage is won when it dies
           BossWall,          // what cannot be killed, around the place of a boss fight
           DungeonCamera,     // "camera", by how much more the camera shows
           DungeonWarning,    // the warning to show
           DungeonEnd,        // the stage is won
           DungeonIndicator,  // template, size, seconds; then, if need be, two distances to the side
           DungeonMapObject,  // its template
           DungeonDropItem, );

// Whether it brings monsters: their kind is checked, and loaded before the battle.
constexpr bool spawnsMonsters(StageEventType type) {
    using enum StageEventType;
    switch (type) {
        case MonsterSwarm:
        case MiniBoss:
        case Boss:
        case BossWall:
            return true;
        case None:
        case DungeonCamera:
        case DungeonWarning:
        case DungeonEnd:
        case DungeonIndicator:
        case DungeonMapObject:
        case DungeonDropItem:
            return false;
    }
    return false;
}
// Whether these can be killed, and so count and leave something.
constexpr bool spawnsPrey(StageEventType type) {
    return spawnsMonsters(type) && type != StageEventType::BossWall;
}

// A stream of monsters of one kind.
struct WaveInfo {
    std::string waveId;  // unique in the stage
    float startTime = 0, endTime = 0;
    std::string enemy;
    std::int32_t hp = 0, atk = 0;
    float spd = 0;
    std::int32_t exp = 0;
    float interval = 0;                        // from one monster to the next
    float knockBackResist = 0;                 // without effect: all are pushed alike
    std::int32_t totalSpawn = 0;               // not read
    std::int32_t minimum = 0, maximum = 0;     // alive together: more come faster until there are `minimum`
    std::int32_t estimateExp = 0, comExp = 0;  // not read
    SpawnPattern pattern{};
    ZephEngine::InlineList<std::string> movement;  // how they move, and its options; empty: after the player

    void fields(FieldList& f) {
        f("waveId", waveId)("startTime", startTime)("endTime", endTime)("enemy", enemy);
        f("hp", hp)("atk", atk)("spd", spd)("exp", exp)("interval", interval);
        f("knockBackResist", knockBackResist)("totalSpawn", totalSpawn);
        f("minimum", minimum)("maximum", maximum)("estimateExp", estimateExp)("comExp", comExp);
        f("pattern", pattern)("movement", movement);
    }
};

// Something that happens once, or `repeat` times.
struct StageEventInfo {
    std::string eventId;  // unique in the stage
    float startTime = 0;
    StageEventType eventType{};
    std::string enemy;
    ZephEngine::InlineList<std::string> drops;          // pick-ups
    ZephEngine::InlineList<std::string> materialDrops;  // reward box, chance in percent, how often; again ..
    float spawnRadius = 0;                              // also half the width of a boss's arena
    std::int32_t hp = 0, atk = 0;
    float spd = 0;
    std::int32_t exp = 0;
    float interval = 0;                        // between repetitions
    std::int32_t totalSpawn = 0, repeat = 0;   // monsters each time
    float knockBackResist = 0;                 // without effect, as that of a wave
    std::int32_t estimateExp = 0, comExp = 0;  // not read
    SpawnPattern pattern{};
    ZephEngine::InlineList<std::string> movement;
    ZephEngine::InlineList<std::string> options;

    void fields(FieldList& f) {
        f("eventId", eventId)("startTime", startTime)("eventType", eventType)("enemy", enemy);
        f("drops", drops)("materialDrops", materialDrops)("spawnRadius", spawnRadius);
        f("hp", hp)("atk", atk)("spd", spd)("exp", exp)("interval", interval);
        f("totalSpawn", totalSpawn)("repeat", repeat)("knockBackResist", knockBackResist);
        f("estimateExp", estimateExp)("comExp", comExp)("pattern", pattern);
        f("movement", movement)("options", options);
    }
};

// Something that may appear near the player, again and again.
struct MapObjectInfo {
    std::string mapObjectId;  // unique in the stage
    std::string assetPath;
    float interval = 0;       // between two attempts
    float probability = 0;    // of each, in percent
    List<std::string> drops;  // pick-ups, one of which it leaves behind

    void fields(FieldList& f) {
        f("mapObjectId", mapObjectId)("assetPath", assetPath)("interval", interval);
        f("probability", probability)("drops", drops);
    }
};

}
