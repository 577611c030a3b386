#pragma once
// The places in which stages play, and how much experience the levels of one battle take.
#include "data/table/infomanager.h"

namespace Tavik {

struct DungeonInfo : ConfigInfo<std::string, DungeonInfo> {
    static constexpr std::string_view DATA_PREFIX = "Dungeon/DungeonInfo";
    std::string dungeonId;
    std::string worldAssetPath;                            // the scene of the battle
    std::string terrainBackGround;                         // the ground, as the camera shows it
    ZephEngine::NewLineList<std::string> chunkAssetPaths;  // the endless map is built from the first one
    ZephEngine::InlineList<std::string> options;           // not read

    const std::string& _key() const { return dungeonId; }
    void fields(FieldList& f) {
        f("dungeonId", dungeonId)("worldAssetPath", worldAssetPath)("terrainBackGround", terrainBackGround);
        f("chunkAssetPaths", chunkAssetPaths)("options", options);
    }
};

// A level of the main character in a battle; each battle starts at the first one.
struct DungeonLevelInfo : ConfigInfo<std::int32_t, DungeonLevelInfo> {
    static constexpr std::string_view DATA_PREFIX = "Dungeon/DungeonLevelInfo";
    std::int32_t level = 0;
    std::int32_t expToNextLevel = 0;
    std::int32_t cumulativeExp = 0;  // not read

    std::int32_t _key() const { return level; }
    void fields(FieldList& f) {
        f("level", level)("expToNextLevel", expToNextLevel)("cumulativeExp", cumulativeExp);
    }
};

}
